import type { CashTransaction } from '@app/records/wallet';
import { organizations } from '../businesses/organizations';
import { profiles } from '../businesses/profiles';
import { isRunning, orderNumberOf, orders } from '../orders/orders';
import { payableAmountOf, partyOf, pendingAmountOf, settledBy, payableAmountOfRequest } from './ledger';
import { type PaymentRow, payments } from './payments';

const STATUSES: Record<PaymentRow['status'], string> = {
  Requested: 'REQUESTED',
  Initiated: 'PENDING',
  COMPLETED: 'COMPLETED',
  Accepted: 'COMPLETED',
  Rejected: 'REJECTED',
  Declined: 'REJECTED',
  Failed: 'FAILED',
};

/** The status of a payment. For a request it depends on the payments that have settled it. */
function statusOf(payment: PaymentRow): string {
  if (payment.status !== 'Requested' || payableAmountOfRequest(payment) > 0) return STATUSES[payment.status];
  const parts = payments.filter(p => settledBy(p, payment) > 0);
  // The request is pending until all of these payments have arrived.
  const decidingPart = parts.find(({ status }) => status === 'Initiated') ?? parts.at(-1);
  if (decidingPart) return STATUSES[decidingPart.status];
  const order = orders.get(payment.order);
  // The order was closed before this request was paid.
  const isOver = order && !isRunning(order) && payableAmountOf(order) > 0;
  return isOver ? 'REJECTED' : 'COMPLETED';
}

const KINDS: Partial<Record<PaymentRow['kind'], string>> = { repayment: 'LOAN', withdrawal: 'PARTY', 'top-up': 'TOP_UP' };

/** A payment as one of its two sides reads it, with the name of the other. */
export function viewMovement(payment: PaymentRow, reader: string): CashTransaction {
  const isOut = payment.payer === reader;
  const side = isOut ? 'receiver' : 'payer';
  const name = partyOf(payment, side);
  const organization = organizations.get(payment[side]);
  const systemUserId =
    profiles.find(p => !!organization && p.organization === organization._id)?.system_user_id ?? payment.outsider?.systemUserId;
  const order = orders.get(payment.order);
  const { amount, currencyCode, remarks, dueDate } = payment;
  const id = Number(payment._id);
  return {
    id,
    cashTransactionId: id,
    amount: payment.status === 'Requested' ? payableAmountOfRequest(payment) || amount : amount,
    sentAmount: payment.status === 'Requested' ? pendingAmountOf(payment) : undefined,
    currencyCode,
    orderId: order && Number(order._id),
    docNumber: order && orderNumberOf(order),
    isDisputed: order && !!order.dispute,
    createdOrgName: name,
    counterUserCreds: { systemUserId, organizationName: name, realm_id: organization?.realm_identifier },
    currentStatus: { cashTransactionStatusType: statusOf(payment) },
    transactionDate: payment.paymentDate,
    transactionType: isOut ? 'DEBIT' : 'CREDIT',
    transactionRefType: KINDS[payment.kind] ?? (payment.channel === 'outside' ? 'Record_Cash' : 'PAYMENT'),
    transactionRefId: Number(payment.repaidLoan ?? payment.account ?? payment.request ?? payment.order ?? id),
    dueDate,
    remarks,
    additionalDetails: [
      ...(payment.referenceNumber ? [{ name: 'BANK_REFERENCE_NUMBER', value: payment.referenceNumber }] : []),
      { name: 'TOVALO_APP_NAME', value: payment.paymentModeName },
    ],
  };
}

/** The requests that a business still has to pay, the earliest due date first. */
export const requestsTo = (organization: string): PaymentRow[] =>
  payments
    .filter(p => p.status === 'Requested' && p.payer === organization && payableAmountOfRequest(p) > 0)
    .sort((a, b) => (a.dueDate ?? '').localeCompare(b.dueDate ?? ''));
