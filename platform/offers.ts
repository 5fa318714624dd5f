import { clean } from '@app/core/numbers';
import { priceIn, quantityIn } from '@app/core/units';
import type { AgreedOffer, OmsOrderDetail, OrderLine, OtherPrice } from '@app/records/orders';
import { writtenTerms } from '@app/zoltra-oms/order-terms';
import { mayBeSameGoods } from '@app/zoltra-oms/same-goods';
import { linesOf } from './order-lines';
import { answers, type StoredAnswer } from './seeds/answers';
import { currencies } from './seeds/currencies';
import { choices } from './seeds/master-lists';
import { isMeantBy, isOff, type OrderRow, orders } from './seeds/orders';
import { ports } from './seeds/ports';
import { requirements } from './seeds/requirements';
import { units } from './seeds/units';
import { newestFirst, type World } from './world';

/*
 * The offers that were accepted, and the orders for them. An order is for the offer that it names, else for the only one that was accepted
 * for goods of the same name. Price, quantity and terms are held against that one. Whoever reads the order finds all others in a list.
 */

type Sides = Pick<OrderRow, 'buyer' | 'seller'>;
const offersBetween = (world: World, { buyer, seller }: Sides): StoredAnswer[] =>
  answers(world).filter(a => a.kind !== 'enquiry' && a.organization === seller && a.to === buyer);

const unitCodeOf = (world: World, unit?: string): string => units(world).get(unit)?.unit_code ?? '';
export const goodsOffered = (world: World, { source, item, quantity, unit }: StoredAnswer) => ({
  itemName: requirements(world).get(source)?.title ?? item?.item_name ?? '',
  quantity,
  unitCode: unitCodeOf(world, unit),
});

/** Something of an accepted offer is still to be ordered. A container may hold a little less than was agreed. */
export function isToOrder(world: World, { _id, status, unit, quantity }: StoredAnswer): boolean {
  const placed = orders(world).filter(o => o.answer?._id === _id && !isOff(o));
  const ordered = quantityIn(
    unitCodeOf(world, unit),
    placed.flatMap(o => linesOf(world, o)),
  );
  return ['Accepted', 'Ordered'].includes(status) && (ordered ?? quantity) < quantity * 0.8;
}

const wordsOf = (name: string): string[] => name.toLowerCase().match(/[\p{L}\p{M}\p{N}]+/gu) ?? [];
/** "Cumin seed" may be "Cumin seed, 99% purity", but no mustard seed. */
function isSameName(...names: [string, string]): boolean {
  const [shorter, longer] = names.map(wordsOf).sort((a, b) => a.length - b.length);
  return shorter.length > 0 && shorter.every(word => longer.includes(word));
}
/** The offer that a new order is for, though it doesn't name it. */
export function offerFor(world: World, { lines, ...sides }: Sides & { lines: readonly OrderLine[] }): StoredAnswer | undefined {
  const isForIt = (offer: StoredAnswer) => lines.every(({ itemName }) => isSameName(itemName, goodsOffered(world, offer).itemName));
  const [offer, another] = offersBetween(world, sides).filter(one => isToOrder(world, one) && isForIt(one));
  return another ? undefined : offer;
}

/** All other offers of which something is still to be ordered, the newest first, for whoever is to answer an order. */
export function offersBesides(world: World, order: OrderRow, side: keyof Sides): AgreedOffer[] {
  if (order.state !== 'created' || order.by === side) return [];
  return offersBetween(world, order)
    .filter(offer => offer._id !== order.answer?._id && isToOrder(world, offer))
    .sort(newestFirst)
    .map(offer => {
      const goods = goodsOffered(world, offer);
      const currency = currencies(world).get(offer.currency)?.currency_code ?? order.currencyCode;
      const unit = unitCodeOf(world, offer.rate_unit) || goods.unitCode;
      return { ...goods, price: offer.rate ? { amount: offer.rate, currency, unit } : undefined };
    });
}

/**
 * Since an offer was made its buyer has ordered, or agreed to, some of its goods, or what may be those by another name. Their home asks nobody to
 * order them once more; where the offer stands it can still be ordered.
 */
export function isTakenUp(world: World, offer: StoredAnswer): boolean {
  const isSince = ({ steps }: OrderRow) =>
    steps.some(({ action, at = '' }) => /^(created|accepted)$/.test(action) && at > offer.created_at);
  const isForIt = (order: OrderRow) =>
    order.answer
      ? order.answer._id === offer._id
      : order.by === 'seller' || mayBeSameGoods(linesOf(world, order), [goodsOffered(world, offer)]);
  const isBetween = ({ buyer, seller }: OrderRow) => buyer === offer.to && seller === offer.organization;
  return !!orders(world).find(o => isBetween(o) && isMeantBy(o, o.buyer) && !isOff(o) && isSince(o) && isForIt(o));
}

/** What both had agreed on with the offer that an order is for, as far as the order says something else and still waits for its answer. */
export function agreedOtherwise(world: World, order: OrderRow): Pick<OmsOrderDetail, 'otherPrice' | 'otherQuantity' | 'otherTerms'> {
  const { state, answer } = order;
  // An offer that was open until it was ordered nobody had agreed to.
  const isOurs = state === 'created' && !!answer && answer.status !== 'Open';
  const offer = isOurs ? offersBetween(world, order).find(({ _id }) => _id === answer._id) : undefined;
  if (!offer) return {};
  const { quantity, unitCode } = goodsOffered(world, offer);
  const isOtherQuantity = !!quantity && !!unitCode && quantityIn(unitCode, linesOf(world, order)) !== quantity;
  return {
    otherPrice: otherPrice(world, offer, order),
    otherQuantity: isOtherQuantity ? { itemName: '', quantity, unitCode } : undefined,
    otherTerms: otherTerms(world, offer, order),
  };
}

function otherPrice(world: World, offer: StoredAnswer, order: OrderRow): OtherPrice | undefined {
  if (!offer.rate) return undefined;
  const lines = linesOf(world, order);
  const currency = currencies(world).get(offer.currency)?.currency_code ?? order.currencyCode;
  const per = unitCodeOf(world, offer.rate_unit ?? offer.unit);
  const agreedIn = (unit: string) => priceIn(offer.rate!, per || unit, unit);
  // Each line counts: a first one at the price that was agreed would else hide what the rest of the goods are to cost.
  const other = lines.find(({ rate, unitCode }) => agreedIn(unitCode) !== clean(rate) || currency !== order.currencyCode);
  // The same sum is another price where somebody else pays for the way.
  const term = choices(world).get(offer.incoterm)?.category_name;
  const ordered = order.form?.shipping_details?.incoterms?.category_name;
  const incoterm = term && ordered && term !== ordered ? term : undefined;
  if (!other && !incoterm) return undefined;
  const { unitCode: unit } = other ?? lines[0];
  const amount = agreedIn(unit);
  return { ...(amount === undefined ? { amount: offer.rate, unit: per || unit } : { amount, unit }), currency, incoterm };
}

/**
 * An answer may have marks, which the forms for its order take away, and nobody agrees on a comma. A number is another one with a digit more, or
 * without its point: "15% moisture" holds neither "5%" nor "1.5%".
 */
const bare = (text: string): string =>
  text
    .replace(/<[^<>]*>|&#?\w+;/g, '')
    .match(/\d+(?:[.,]\d+)*|[\p{L}\p{M}\p{N}%]/gu)
    ?.map(part => (/^\d/.test(part) ? ` ${part.replace(/[.,](?=\d{3}(?!\d))/g, '').replace(',', '.')} ` : part))
    .join('')
    .toLowerCase() ?? '';
/** Paid in advance, or half a year after the goods came; and in which quality. */
function otherTerms(world: World, offer: StoredAnswer, order: OrderRow): string | undefined {
  const { order_details: terms } = order.form ?? {};
  const said = bare([writtenTerms(terms), terms?.quality_description].join(' '));
  const missing = [offer.terms, offer.description].filter(agreed => !!agreed && !said.includes(bare(agreed)));
  return [...missing, otherPort(world, offer, order)].filter(Boolean).join(' · ') || undefined;
}
/** Where the goods were to arrive for the price that was agreed, if the order brings them to another country. */
function otherPort(world: World, { kind, enquiry, source }: StoredAnswer, order: OrderRow): string | undefined {
  const to = ports(world).get(order.form?.shipping_details?.port_of_arrival?.[0]?._id);
  const asked = kind === 'proposal' ? requirements(world).get(source)?.ports : [answers(world).get(enquiry)?.destination_port];
  const agreed = (asked ?? []).flatMap(id => ports(world).get(id) ?? []);
  const isOther = !!to && agreed.length > 0 && agreed.every(({ country }) => country !== to.country);
  return isOther ? agreed.map(({ name }) => name).join(', ') : undefined;
}
