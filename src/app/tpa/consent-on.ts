import type { OrderAmendmentRecord, OrderDocumentRecord } from '@app/records/orders';

/** Changes, and the second half of an order that ships elsewhere, are agreed to on the order they belong to. */
export function consentOn(entry: OrderAmendmentRecord | OrderDocumentRecord): number {
  if ('Order' in entry) return entry.Order.parentOrderId || entry.Order.orderId;
  return (entry.orderSubType === 'Bill to ship Order' && entry.parentOrderId) || entry.id;
}
