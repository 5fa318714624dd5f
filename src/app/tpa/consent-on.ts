import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { Data } from '@app/records/app';
import type { OrderAmendmentRecord, OrderDocumentRecord } from '@app/records/orders';
import { routingURL } from '@app/services/routing-navigation.modal';
import { type Task, taskOf, whomOf } from '@app/ui/task.component';
import { type Side, SIDES } from '@app/zoltra-oms/order-sides';

/** Changes, and the second half of an order that ships elsewhere, are agreed to on the order they belong to. */
export function consentOn(entry: OrderAmendmentRecord | OrderDocumentRecord): number {
  if ('Order' in entry) return entry.Order.parentOrderId || entry.Order.orderId;
  return (entry.orderSubType === 'Bill to ship Order' && entry.parentOrderId) || entry.id;
}

const VERBS: Record<string, string> = { 'Closure Pending': 'confirm-the-closure', 'Payment Pending': 'check-the-payment' };
/** What a tap on a document leads to. */
export const verbOf = ({ documentStatus = '' }: OrderDocumentRecord): string => VERBS[documentStatus] ?? 'read-and-accept';

/**
 * A document as a task. Whoever checks a payment compares its own amount with what has arrived, not that of the order, whose
 * day would look like that of the payment.
 */
export const taskOfDocument = (document: OrderDocumentRecord): Task => ({
  ...taskOf(document),
  ...(document.documentStatus === 'Payment Pending' && { amount: document.paymentToCheck?.amount, date: undefined }),
});

/** An order as the business itself sees it: the buyer and the seller have a record each. */
export interface OwnOrder {
  side: Side;
  id: number;
}
function orderOf(entry: OrderAmendmentRecord | OrderDocumentRecord): OwnOrder | undefined {
  const { customerDetails } = 'Order' in entry ? entry.Order : entry;
  const side = customerDetails?.customerOrganizationId === storage.record('organization')?._id ? 'purchase' : 'sale';
  const id = 'Order' in entry ? consentOn(entry) : side === 'purchase' ? entry.purchaseOrderId : entry.saleOrderId;
  return id ? { side, id } : undefined;
}
export const pageOfOrder = ({ side, id }: OwnOrder): string => `/${routingURL[SIDES[side].route]}/${id}`;

/** The page on which a closure or a payment is decided. Nothing for what is agreed to elsewhere. */
export function pageToDecide(entry: OrderAmendmentRecord | OrderDocumentRecord): string | undefined {
  if ('Order' in entry || !VERBS[entry.documentStatus ?? '']) return undefined;
  const { documentStatus, paymentToCheck } = entry;
  if (documentStatus === 'Payment Pending' && paymentToCheck)
    return `/${routingURL.OmsMyOrderTransactionDetailPage}?id=${paymentToCheck.id}`;
  const order = orderOf(entry);
  return order && pageOfOrder(order);
}

/** What the sheet needs in which something is agreed to. A new order is accepted there with a code, or rejected. */
export function consentTo(entry: OrderAmendmentRecord | OrderDocumentRecord) {
  const isNewOrder = !('Order' in entry) && ['SO', 'PO'].includes(entry.documentType);
  return { tpaOrderId: consentOn(entry), order: orderOf(entry), isNewOrder };
}

/** The changes of trade agreements that can still be agreed to, the newest first. */
export function openChanges({ data }: Partial<Data<OrderAmendmentRecord[] | null>>): OrderAmendmentRecord[] {
  // Some entry may be empty, or name no order: there is nothing to agree to.
  const isOpen = (entry?: Partial<OrderAmendmentRecord> | null) =>
    entry?.Order?.orderCategory === 'Trade Agreement' && ['Initialized', 'Confirmed'].includes(entry.Order.documentStatus);
  return (data ?? []).filter(isOpen).reverse();
}

/** A change of an order as a task. */
export const taskOfChange = ({ Order }: OrderAmendmentRecord): Task => ({
  what: translate('order-changed'),
  whom: whomOf(Order),
  number: Order.docNumber ?? translate('order-with-number', { number: Order.orderId }),
});
