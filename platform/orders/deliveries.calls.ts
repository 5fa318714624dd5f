import type { DeliveryNoteRecord } from '@app/records/orders';
import { type Area, type Call, page } from '../area';
import { nameOf, organizations } from '../businesses/organizations';
import { businessOf } from '../callers';
import { addressOf, PACKING_LIST_PDF, SAMPLE_PDF } from '../files';
import { settleNotices } from '../notices/notices';
import { text } from '../sent';
import { notFound, refuse } from '../world';
import { notePage } from './moves';
import { sendOrderCode, takeOrderCode } from './order-codes';
import { cameWith, happened, isToReceive, numberOf, type OrderRow, orders, ownOrder, tellOther } from './orders';
import { goodsOf } from './orders.view';
import { papersAddedTo } from './shipment-documents';

/** The note that comes with the goods of an order. It has the number of the order. */
function viewDelivery(order: OrderRow): DeliveryNoteRecord {
  return {
    id: Number(order._id),
    createdAt: cameWith(order)?.at,
    Order: {
      id: Number(order._id),
      docNumber: numberOf(order),
      customerDetails: { customerEmail: organizations.need(order.buyer).organization_email.email },
      vendorOrganizationName: nameOf(order.seller),
      products: goodsOf(order),
    },
  };
}

/** Only the buyer has a delivery note. */
function ownNote(call: Call, id: string): OrderRow {
  const order = ownOrder(call, id);
  if (order.buyer !== businessOf(call.caller) || (order.deliveryPending === undefined && !isToReceive(order)))
    notFound('This record does not exist');
  return order;
}

const area: Area = {
  'GET OMS/delivery-notes': ({ caller, query }) => {
    const waiting = orders.filter(o => o.buyer === businessOf(caller) && !!o.deliveryPending);
    return page(
      waiting.map(order => viewDelivery(order)),
      query,
    );
  },
  'GET OMS/delivery-notes/:id': call => {
    const order = ownNote(call, call.params['id']);
    const file = (id: string, visibility: string) => ({ media_url: addressOf(call, id), media_id: id, visibility });
    const added = papersAddedTo(order)
      .filter(({ by }) => by === order.seller)
      .map(({ mediaUrl: media_url, mediaId: media_id, visibility }) => ({ media_url, media_id, visibility }));
    const written = order.hasInvoice ? [file(SAMPLE_PDF, 'Private'), file(PACKING_LIST_PDF, 'Public')] : [];
    return { data: { ...viewDelivery(order), attachments: [...written, ...added] } };
  },
  'POST OMS/otp/create-otp': (call: Call<'omsOtpTrigger'>) => {
    sendOrderCode(call, text(call.body.actionType), call.body.orderId);
    return { message: 'Sent' };
  },
  'POST OMS/delivery-notes': (call: Call<'createDeliveryNote'>) => {
    const { body, caller } = call;
    const order = ownOrder(call, body.id);
    if (order.buyer !== businessOf(caller)) refuse('Only the buyer can confirm this');
    if (!isToReceive(order)) refuse('This delivery is confirmed already');
    takeOrderCode(call, 'Delivery', order._id, body.otp);
    order.deliveryPending = false;
    happened(order, 'buyer', 'delivered');
    settleNotices(order.buyer, notePage(order));
    tellOther(order, 'buyer', { title: 'Delivery confirmed', says: '{name} has received the goods of {order}.' });
    return {};
  },
};
export default area;
