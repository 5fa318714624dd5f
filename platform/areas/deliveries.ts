import { amountText } from '@app/core/money';
import { routingURL } from '@app/services/routing-navigation.modal';
import { type Area, type Call, one, page } from '../area';
import { businessOf } from '../callers';
import { codeFor, sendCode, takeCode } from '../codes';
import { goodsOf, happened, isToReceive, ownOrder, tellOther } from '../orders';
import { addressOf, PACKING_LIST_PDF, SAMPLE_PDF } from '../seeds/files';
import { notify, settleNotices } from '../seeds/notices';
import { cameWith, isRunning, numberOf, type OrderRow, orders } from '../seeds/orders';
import { organizations } from '../seeds/organizations';
import { staffOf } from '../seeds/people';
import { Refusal, refuse, type World } from '../world';
import { documents } from './orders';

/** The note that comes with the goods of an order. It has the number of the order. */
function viewDelivery({ world }: Call, order: OrderRow) {
  return {
    id: Number(order._id),
    // Nobody has said yet that they are there.
    createdAt: cameWith(order)?.at,
    Order: {
      id: Number(order._id),
      docNumber: numberOf(order),
      customerDetails: { customerEmail: organizations(world).need(order.buyer).organization_email.email },
      vendorOrganizationName: organizations(world).need(order.seller).organization_name,
      products: goodsOf(world, order),
    },
  };
}

/** Only whoever gets the goods has a note. */
function ownNote(call: Call, id: string): OrderRow {
  const order = ownOrder(call, id);
  if (order.buyer !== businessOf(call.caller) || (order.deliveryPending === undefined && !isToReceive(order)))
    throw new Refusal(404, 'This record does not exist');
  return order;
}

/** The goods of an order are there, and its buyer is asked to confirm that. */
export function arrive(world: World, order: OrderRow): void {
  if (!isRunning(order) || cameWith(order)) return;
  order.deliveryPending = true;
  happened(world, order, 'seller', 'arrived');
  const { organization_name } = organizations(world).need(order.seller);
  const goods = goodsOf(world, order).map(({ itemName, quantity, unitCode }) => `${amountText(quantity)} ${unitCode} of ${itemName}`);
  const text = `${organization_name} delivered ${goods.join(' + ')}. Please confirm.`;
  notify(world, order.buyer, 'Delivery note', text, notePage(order));
}
/** Codes for orders go to whoever asks for them, or to the address of their business: nobody has one sent to a stranger. */
function ownAddress({ world, caller, body }: Call): string {
  const address = String(body.deliveredTo).trim().toLowerCase();
  const own = [caller.user.user_email.email, organizations(world).need(businessOf(caller)).organization_email.email];
  return own.some(one => one.toLowerCase() === address) ? address : refuse('Codes go to your own address only');
}
/** The code arrives on a phone, which somebody who has joined by an invitation may not have named yet. */
export function checkPhone({ caller }: Pick<Call, 'caller'>): void {
  if (!caller.user.user_phone_number?.phone_number) refuse('We have no phone number of yours yet. Add it to get a code');
}
const notePage = (order: OrderRow): string => `${routingURL.DeliveryNoteListPage}/${order._id}`;

const area: Area = {
  'GET OMS/delivery-notes': call => {
    const { world, caller, query } = call;
    const isPending = one(query['deliveryStatus']) !== 'Delivered';
    const own = orders(world).filter(o => o.buyer === businessOf(caller) && o.deliveryPending === isPending);
    return page(
      own.map(order => viewDelivery(call, order)),
      query,
    );
  },
  'GET OMS/delivery-notes/:id': call => {
    const order = ownNote(call, call.params['id']);
    const file = (id: string, visibility: string) => ({ media_url: addressOf(call, id), media_id: id, visibility });
    const added = documents(call.world)
      .filter(d => d.order === order._id && d.by === order.seller)
      .map(({ mediaUrl: media_url, mediaId: media_id, visibility }) => ({ media_url, media_id, visibility }));
    // Only seeded goods came with papers that nobody has added.
    const attachments = order.lines ? added : [file(SAMPLE_PDF, 'Private'), file(PACKING_LIST_PDF, 'Public'), ...added];
    return { data: { ...viewDelivery(call, order), attachments } };
  },
  'POST OMS/otp/create-otp': call => {
    const { world, body } = call;
    const address = ownAddress(call);
    checkPhone(call);
    sendCode(world, codeFor(body.actionType, body.orderId), address);
    return { message: 'Sent' };
  },
  'POST OMS/delivery-notes': call => {
    const { world, body, caller } = call;
    const order = ownOrder(call, body.id);
    if (order.buyer !== businessOf(caller)) refuse('Only the buyer can confirm this');
    if (!isToReceive(order)) refuse('This delivery is confirmed already');
    takeCode(world, codeFor('Delivery', order._id), ownAddress(call), body.otp);
    order.deliveryPending = false;
    happened(world, order, 'buyer', 'delivered');
    settleNotices(world, staffOf(world, order.buyer), notePage(order));
    tellOther(call, order, 'buyer', { title: 'Delivery confirmed', done: 'has received the goods of' });
    return {};
  },
};
export default area;
