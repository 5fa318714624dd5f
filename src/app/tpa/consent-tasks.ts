import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { Data } from '@app/records/app';
import type { OrderAmendmentRecord, OrderDocumentRecord } from '@app/records/orders';
import { routingURL } from '@app/services/routing-navigation.modal';
import { type Task, taskOf, whomOf } from '@app/ui/task.component';
import { type Side, SIDES } from '@app/zoltra-oms/order-sides';

// The trade documents and order changes that wait for the user's answer.

/**
 * The id of the order that the consent sheet (`TpaDetailBottomSheetPage`) opens. For changes, and for the second part of a bill-to-ship
 * order, that is the parent order.
 */
function consentOrderId(entry: OrderAmendmentRecord | OrderDocumentRecord): number {
  if ('Order' in entry) return entry.Order.parentOrderId || entry.Order.orderId;
  return (entry.orderSubType === 'Bill to ship Order' && entry.parentOrderId) || entry.id;
}

/** The documents that are answered on a page of their own, by status, with the label of their action. All others open in the consent sheet. */
const ACTION_LABELS: Record<string, string> = { 'Closure Pending': 'confirm-the-closure', 'Payment Pending': 'check-the-payment' };
export const actionLabel = ({ documentStatus = '' }: OrderDocumentRecord): string => ACTION_LABELS[documentStatus] ?? 'read-and-accept';

/**
 * A document as a task. For a payment to check, it shows the amount of the payment instead of the order's, and no date, because the order's
 * date would look like the payment's.
 */
export const taskOfDocument = (document: OrderDocumentRecord): Task => ({
  ...taskOf(document),
  ...(document.documentStatus === 'Payment Pending' && { amount: document.paymentToCheck?.amount, date: undefined }),
});

/** The user's own record of an order: the buyer and the seller have one each. */
export interface OwnOrder {
  side: Side;
  id: number;
}
export function orderOf(entry: OrderAmendmentRecord | OrderDocumentRecord): OwnOrder | undefined {
  const { customerDetails } = 'Order' in entry ? entry.Order : entry;
  // Without the buyer, the side isn't known.
  if (!customerDetails) return undefined;
  const side = customerDetails.customerOrganizationId === storage.record('organization')?._id ? 'purchase' : 'sale';
  if ('Order' in entry) return { side, id: consentOrderId(entry) };
  const id = side === 'purchase' ? entry.purchaseOrderId : entry.saleOrderId;
  return id ? { side, id } : undefined;
}
export const ownOrderPath = ({ side, id }: OwnOrder): string => `/${routingURL[SIDES[side].route]}/${id}`;

/** The path of the page where a closure or a payment is answered. Undefined for entries that open in the consent sheet. */
export function pageToDecide(entry: OrderAmendmentRecord | OrderDocumentRecord): string | undefined {
  if ('Order' in entry || !ACTION_LABELS[entry.documentStatus ?? '']) return undefined;
  const { documentStatus, paymentToCheck } = entry;
  if (documentStatus === 'Payment Pending' && paymentToCheck)
    return `/${routingURL.OmsMyOrderTransactionDetailPage}?id=${paymentToCheck.id}`;
  const order = orderOf(entry);
  return order && ownOrderPath(order);
}

/** The inputs of the consent sheet. A new order is accepted there with a one-time code, or rejected. */
export function consentInputs(entry: OrderAmendmentRecord | OrderDocumentRecord) {
  const isNewOrder = !('Order' in entry) && ['SO', 'PO'].includes(entry.documentType);
  return { tpaOrderId: consentOrderId(entry), order: orderOf(entry), isNewOrder };
}

/** The changes of trade agreements that still need consent, the newest first. */
export function openChanges({ data }: Partial<Data<OrderAmendmentRecord[] | null>>): OrderAmendmentRecord[] {
  // Entries may be null or lack their order; there is nothing to consent to then.
  const isOpen = (entry?: Partial<OrderAmendmentRecord> | null) =>
    entry?.Order?.orderCategory === 'Trade Agreement' && ['Initialized', 'Confirmed'].includes(entry.Order.documentStatus);
  return (data ?? []).filter(isOpen).reverse();
}

export const taskOfChange = ({ Order }: OrderAmendmentRecord): Task => ({
  what: translate('order-changed'),
  whom: whomOf(Order),
  number: Order.docNumber ?? translate('order-with-number', { number: Order.orderId }),
});
