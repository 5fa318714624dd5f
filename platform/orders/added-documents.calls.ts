// The documents of an order, and adding one.

import { businessOf } from '../callers';
import type { Area, Call } from '../endpoint';
import { readFileUrl } from '../files';
import { readText, UNREADABLE } from '../read-input';
import { refuse } from '../world';
import { ownOrder, sideOf, notifyOtherSide } from './orders';
import { papersOf } from './papers';
import { addedDocuments } from './shipment-documents';

const area: Area = {
  'GET OMS/order/documents/:id': call => papersOf(call, ownOrder(call, call.params['id'])),
  'POST OMS/order/documents/:id': addDocument,
};
export default area;

function addDocument(call: Call<'omsDetailDocUpload'>) {
  const { caller, body, params } = call;
  const documentType = readText(body.documentType);
  const order = ownOrder(call, params['id']);
  const by = businessOf(caller);
  if (!documentType) refuse(UNREADABLE);
  addedDocuments.add({
    order: order._id,
    by,
    documentType,
    mediaUrl: readFileUrl(call, body.mediaUrl),
    mediaId: readText(body.mediaId),
    status: readText(body.status),
    visibility: 'Public',
  });
  notifyOtherSide(order, sideOf(order, by), {
    title: 'New document',
    says: '{name} has added a document to {order}.',
    part: '?tab=documents',
  });
  return {};
}
