import { isNamesake } from '@app/core/checked-name';
import type { BesideOrder, SoldGoods } from '@app/records/orders';
import { isAsMuch, isNear, mayBeSameGoods } from '@app/zoltra-oms/same-goods';
import { goodsOf, linesOf } from './order-lines';
import { termsOf } from './order-terms';
import { isMeantBy, isRunning, numberOf, type OrderRow, orders } from './seeds/orders';
import { organizations } from './seeds/organizations';
import type { UserRow } from './seeds/people';
import { refuse, type World } from './world';

/*
 * The other orders between two businesses. Whatever an order is for, and whatever it says to replace or to be a part of, it is owed besides them:
 * whoever is about to agree reads them in a list.
 */

type Side = 'buyer' | 'seller';
type Trade = Pick<OrderRow, Side | 'orderCategory' | 'form'> & { _id?: string; goods: readonly SoldGoods[] };

/** For so many milliseconds after its end somebody may take an order for one that is still to be accepted. */
const LATELY = 30 * 864e5;
const isJustClosed = (world: World, { state, steps }: OrderRow): boolean =>
  state === 'closed' && steps.some(({ action, at = '' }) => action === 'closed' && world.now() - Date.parse(at) < LATELY);
/** "Replaces ZG-5012", or "For the goods of ZG-5012": no order does. */
const isNamed = (trade: Trade, { _id }: OrderRow): boolean =>
  new RegExp(`\\b${_id}\\b`).test([...termsOf(trade, () => ''), trade.goods.map(({ itemName }) => itemName)].flat().join(' '));

/**
 * All that counts between the two, or will once somebody says yes. What this side has sent or agreed to itself comes first, however many the other
 * one sends; of that, what may be the same deal; then the newest.
 */
export function ordersBeside(world: World, trade: Trade, side: Side, reader: UserRow): BesideOrder[] {
  const partner = side === 'buyer' ? 'seller' : 'buyer';
  // Whoever works for two businesses may get the same order for each, and has agreed to it in the other one.
  const isOwn = (id: string) => id === trade[side] || reader.organizations.includes(id);
  const isOpen = (order: OrderRow) =>
    order.state === 'created' || isRunning(order) || isJustClosed(world, order) || (order.state === 'closed' && isNamed(trade, order));
  const isAlike = (order: OrderRow) => isNamed(trade, order) || mayBeSameGoods(trade.goods, linesOf(world, order));
  const weightOf = (order: OrderRow) => 2 * Number(isMeantBy(order, order[side])) + Number(isAlike(order));
  return orders(world)
    .filter(o => o._id !== trade._id && isOwn(o[side]) && o[partner] === trade[partner] && o.orderCategory === trade.orderCategory)
    .filter(isOpen)
    .sort((a, b) => weightOf(b) - weightOf(a) || b.createdAt.localeCompare(a.createdAt))
    .map(order => ({
      number: numberOf(order),
      products: goodsOf(world, order),
      amount: order.grandTotal,
      currency: order.currencyCode,
      business: order[side] === trade[side] ? undefined : organizations(world).need(order[side]).organization_name,
    }));
}
/** The same for whoever is to answer an order. */
export const besidesOf = (world: World, order: OrderRow, side: Side, reader: UserRow): BesideOrder[] =>
  order.state === 'created' && order.by !== side ? ordersBeside(world, { ...order, goods: linesOf(world, order) }, side, reader) : [];

type Deal = Pick<OrderRow, Side | 'orderCategory' | 'currencyCode' | 'grandTotal' | 'lines' | 'goods' | 'quantity' | 'unit'>;
/** What one side has sent or agreed to that may be the very order which it is about to send or to accept. */
export function ordersLike(world: World, deal: Deal, side: Side): OrderRow[] {
  const partner = side === 'buyer' ? 'seller' : 'buyer';
  const nameOfPartner = (order: Pick<OrderRow, Side>) => organizations(world).need(order[partner]).organization_name;
  // Colleagues may both have entered a partner who wasn't here yet.
  const isSamePartner = (own: OrderRow) => own[partner] === deal[partner] || isNamesake(nameOfPartner(own), nameOfPartner(deal));
  const lines = linesOf(world, deal);
  const isAboutAsMuch = (own: OrderRow) => {
    const costsAsMuch = own.currencyCode === deal.currencyCode && isNear(own.grandTotal, deal.grandTotal);
    return (costsAsMuch && mayBeSameGoods(lines, linesOf(world, own))) || isAsMuch(lines, linesOf(world, own));
  };
  return orders(world).filter(
    own =>
      (isRunning(own) || (own.state === 'created' && own.by === side)) &&
      own[side] === deal[side] &&
      own.orderCategory === deal.orderCategory &&
      isAboutAsMuch(own) &&
      isSamePartner(own),
  );
}
/**
 * A colleague may agree on the same deal while this one is being read or confirmed: whoever does so knows nothing of that, and their
 * business would owe both. What was there before they have read of.
 */
export function checkNews(alike: readonly OrderRow[], readAt: number): void {
  const isNews = ({ steps }: OrderRow) =>
    steps.some(({ action, at }) => /^(created|accepted)$/.test(action) && Date.parse(at ?? '') > readAt);
  if (alike.some(isNews)) refuse('An order like this one was just sent or agreed. Please look at your orders before you go on');
}
