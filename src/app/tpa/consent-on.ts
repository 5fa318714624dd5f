import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { Data } from '@app/records/app';
import type { OrderAmendmentRecord, OrderDocumentRecord } from '@app/records/orders';
import { routingURL } from '@app/services/routing-navigation.modal';
import { type Task, taskOf, whomOf } from '@app/ui/task.component';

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
  ...(document.documentStatus === 'Payment Pending' && { amount: document.paymentToCheck, date: undefined }),
});

/** The page on which the business sees the order of an entry. */
function orderOf(entry: OrderAmendmentRecord | OrderDocumentRecord): string | undefined {
  const { customerDetails } = 'Order' in entry ? entry.Order : entry;
  const isBuyer = customerDetails?.customerOrganizationId === storage.record('organization')?._id;
  const id = 'Order' in entry ? consentOn(entry) : isBuyer ? entry.purchaseOrderId : entry.saleOrderId;
  return id ? `/${routingURL[isBuyer ? 'OmsMyPurchaseOrderDetailPage' : 'OmsMySalesOrderDetailPage']}/${id}` : undefined;
}

/** That page, where a closure or a payment waits: there is the decision. Nothing for what is agreed to elsewhere. */
export const orderToDecide = (entry: OrderAmendmentRecord | OrderDocumentRecord): string | undefined =>
  !('Order' in entry) && VERBS[entry.documentStatus ?? ''] ? orderOf(entry) : undefined;

/** What the sheet is told in which something is agreed to. An order or its change can also be rejected, on the order's page. */
export function consentTo(entry: OrderAmendmentRecord | OrderDocumentRecord) {
  const isOrder = !('Order' in entry) && ['SO', 'PO'].includes(entry.documentType);
  return { tpaOrderId: consentOn(entry), order: orderOf(entry), isRejectable: isOrder || 'Order' in entry, needsCode: isOrder };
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
