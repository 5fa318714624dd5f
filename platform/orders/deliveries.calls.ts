// Delivery notes, with which buyers confirm that the goods have arrived.

import type { DeliveryNoteRecord } from '@app/records/orders';
import { nameOf, organizations } from '../businesses/organizations';
import { businessOf } from '../callers';
import { type Area, type Call, pageOf } from '../endpoint';
import { fileUrl } from '../files';
import { settleNotices } from '../notices/notices';
import { requireValues } from '../read-input';
import { notFound, refuse } from '../world';
import { deliveryNotePage } from './transitions';
import { verifyOrderCode } from './order-codes';
import {
  arrivalStep,
  recordStep,
  canConfirmDelivery,
  deliveryNoteId,
  orderNumberOf,
  type OrderRow,
  orders,
  ownOrder,
  notifyOtherSide,
} from './orders';
import { goodsOf } from './orders.view';
import { addedDocumentsOf, deliveryDocumentsOf } from './shipment-documents';

/** The delivery note of an order. */
function viewDelivery(order: OrderRow): DeliveryNoteRecord {
  return {
    id: deliveryNoteId(order),
    createdAt: arrivalStep(order)?.at,
    Order: {
      id: Number(order._id),
      docNumber: orderNumberOf(order),
      customerDetails: { customerEmail: organizations.need(order.buyer).organization_email.email },
      vendorOrganizationName: nameOf(order.seller),
      products: goodsOf(order),
    },
  };
}

/** The order behind a delivery note; refuses everybody but the buyer. */
function ownNote(call: Call, id: string): OrderRow {
  const order = ownOrder(call, id);
  if (order.buyer !== businessOf(call.caller) || (order.deliveryPending === undefined && !canConfirmDelivery(order)))
    notFound('This record does not exist');
  return order;
}

const area: Area = {
  'GET OMS/delivery-notes': ({ caller, query }) => {
    const waiting = orders.filter(o => o.buyer === businessOf(caller) && !!o.deliveryPending);
    return pageOf(
      waiting.map(order => viewDelivery(order)),
      query,
    );
  },
  'GET OMS/delivery-notes/:id': call => {
    const order = ownNote(call, call.params['id']);
    const added = addedDocumentsOf(order)
      .filter(({ by }) => by === order.seller)
      .map(({ mediaUrl: media_url, mediaId: media_id, visibility }) => ({ media_url, media_id, visibility }));
    const own = deliveryDocumentsOf(order).map(({ file, visibility }) => ({ media_url: fileUrl(call, file), media_id: file, visibility }));
    return { data: { ...viewDelivery(order), attachments: [...own, ...added] } };
  },
  'POST OMS/delivery-notes': (call: Call<'createDeliveryNote'>) => {
    const { body, caller } = call;
    const order = ownOrder(call, body.id);
    if (order.buyer !== businessOf(caller)) refuse('Only the buyer can confirm this');
    if (!canConfirmDelivery(order)) refuse('This delivery is confirmed already');
    requireValues(body, { id: deliveryNoteId(order) });
    verifyOrderCode(call, 'Delivery', order._id, body.otp);
    order.deliveryPending = false;
    recordStep(order, 'buyer', 'delivered');
    settleNotices(order.buyer, deliveryNotePage(order));
    notifyOtherSide(order, 'buyer', { title: 'Delivery confirmed', says: '{name} has received the goods of {order}.' });
    return {};
  },
};
export default area;
