import { named, quoted } from '@app/core/marks';
import { amountText } from '@app/core/money';
import { routingURL } from '@app/services/routing-navigation.modal';
import { type Area, type Call, once, one, page } from '../area';
import { businessOf } from '../callers';
import { codeFor, sendCode, takeCode } from '../codes';
import { deed } from '../heard';
import { goodsOf } from '../order-lines';
import { calledInOrder, happened, isOfBoth, isToReceive, OF_BOTH, ownOrder, tellOther, vouch } from '../orders';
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
      vendorOrganizationName: calledInOrder(world, order, 'seller', order.buyer),
      products: goodsOf(world, order),
    },
  };
}

/** The note is for whoever gets the goods. It tells how to reach them, which an order alone tells no seller. */
function ownNote(call: Call, id: string): OrderRow {
  const order = ownOrder(call, id);
  if (order.buyer !== businessOf(call.caller) || (order.deliveryPending === undefined && !isToReceive(order)))
    throw new Refusal(404, 'This record does not exist');
  return order;
}

const quantityText = ({ quantity, unitCode }: { quantity: number; unitCode: string }) => `${amountText(quantity)} ${unitCode}`;

/** The goods of an order are there, and its buyer is asked to confirm that. */
export function arrive(world: World, order: OrderRow): void {
  if (!isRunning(order) || cameWith(order)) return;
  order.deliveryPending = true;
  happened(world, order, 'seller', 'arrived');
  const [first, ...more] = goodsOf(world, order).map(({ itemName, ...goods }) => ({ name: quoted(itemName), amount: quantityText(goods) }));
  const goods = [first.name, ...more.map(({ name, amount }) => `${amount} ${name}`)].join(' + ');
  // Nobody has seen them: the days of their forwarder are over, and a paper says that they were handed over.
  const text = `${first.amount} of ${goods} from ${named(calledInOrder(world, order, 'seller', order.buyer))} should be there by now. Confirm it only once you have the goods.`;
  notify(world, order.buyer, 'Delivery note', text, notePage(order));
}
/**
 * Codes for orders go to whoever asks for them, or to the address of their business: nobody has one sent to a stranger. Anybody can give their
 * business the address of somebody else, though, whose own codes nobody uses up, or locks, by what they ask for and mistype there.
 */
function ownAddress({ world, caller, body }: Call): string {
  const address = String(body.deliveredTo).trim().toLowerCase();
  const own = businessOf(caller);
  if (address === caller.user.user_email.email) return address;
  const isOffice = address === organizations(world).need(own).organization_email.email.toLowerCase();
  return isOffice ? `${address} of ${own}` : refuse('Codes go to your own address only');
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
    const file = (id: string, visibility: string, documentType: string) => ({
      media_url: addressOf(call, id),
      media_id: id,
      visibility,
      documentType,
    });
    const added = documents(call.world)
      .filter(d => d.order === order._id && d.by === order.seller)
      .map(({ mediaUrl: media_url, mediaId: media_id, visibility, documentType }) => ({ media_url, media_id, visibility, documentType }));
    // Only seeded goods came with papers that nobody has added.
    const attachments = order.lines
      ? added
      : [file(SAMPLE_PDF, 'Private', 'Certificate of origin'), file(PACKING_LIST_PDF, 'Public', 'Packing list'), ...added];
    return { data: { ...viewDelivery(call, order), attachments } };
  },
  'POST OMS/otp/create-otp': call => {
    const { world, body } = call;
    const address = ownAddress(call);
    checkPhone(call);
    sendCode(world, codeFor(body.actionType, body.orderId), address);
    return { message: 'Sent' };
  },
  'POST OMS/delivery-notes': once(
    deed(
      ({ body }) => ({ order: String(body.id), part: 'goods' }),
      call => {
        const { world, body, caller } = call;
        const order = ownOrder(call, body.id);
        if (order.buyer !== businessOf(caller)) refuse('Only the buyer can confirm this');
        if (!isToReceive(order)) refuse('This delivery is confirmed already');
        // Nobody could complain any more about goods that never came.
        if (isOfBoth(world, caller, order.seller)) refuse(OF_BOTH);
        takeCode(world, codeFor('Delivery', order._id), ownAddress(call), body.otp);
        order.deliveryPending = false;
        happened(world, order, 'buyer', 'delivered');
        vouch(call, order, 'goods');
        settleNotices(world, staffOf(world, order.buyer), notePage(order));
        tellOther(call, order, 'buyer', { title: 'Delivery confirmed', done: 'has received the goods of' });
        return {};
      },
    ),
    'by a code',
  ),
};
export default area;
