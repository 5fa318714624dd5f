import { translate } from '@app/core/words';
import type { Data } from '@app/records/app';
import type { OrderAmendmentRecord, OrderDocumentRecord } from '@app/records/orders';
import { type Task, whomOf } from '@app/ui/task.component';

/** Changes, and the second half of an order that ships elsewhere, are agreed to on the order they belong to. */
export function consentOn(entry: OrderAmendmentRecord | OrderDocumentRecord): number {
  if ('Order' in entry) return entry.Order.parentOrderId || entry.Order.orderId;
  return (entry.orderSubType === 'Bill to ship Order' && entry.parentOrderId) || entry.id;
}

/** The changes of trade agreements that can still be agreed to, the newest first. */
export function openChanges({ data }: Partial<Data<OrderAmendmentRecord[] | null>>): OrderAmendmentRecord[] {
  const isOpen = ({ Order }: OrderAmendmentRecord) =>
    Order.orderCategory === 'Trade Agreement' && ['Initialized', 'Confirmed'].includes(Order.documentStatus);
  return (data ?? []).filter(isOpen).reverse();
}

/** A change of an order as a task. */
export const taskOfChange = ({ Order }: OrderAmendmentRecord): Task => ({
  what: translate('order-changed'),
  whom: whomOf(Order),
  number: Order.docNumber ?? translate('order-with-number', { number: Order.orderId }),
});
