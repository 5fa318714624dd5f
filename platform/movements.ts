import type { CashTransaction } from '@app/records/wallet';
import { deniedOf, paidLately, unnamedOf } from './debts';
import { askedBy, nameOf, openOf, partOf } from './ledger';
import { isRunning, numberOf, orders } from './seeds/orders';
import { organizations } from './seeds/organizations';
import { counts, type PaymentRow, payments } from './seeds/payments';
import { colleagueName, users } from './seeds/people';
import { profiles } from './seeds/profiles';
import type { World } from './world';

const STATUSES: Record<PaymentRow['status'], string> = {
  Requested: 'REQUESTED',
  Initiated: 'PENDING',
  COMPLETED: 'COMPLETED',
  Accepted: 'COMPLETED',
  Rejected: 'REJECTED',
  Declined: 'REJECTED',
  Failed: 'FAILED',
};

/** What became of a request, also when something else has settled it. */
function statusOf(world: World, payment: PaymentRow): string {
  if (payment.status !== 'Requested' || askedBy(world, payment) > 0) return STATUSES[payment.status];
  const parts = payments(world).filter(p => partOf(p, payment) > 0);
  // It isn't paid before each part of it has come.
  const record = parts.find(({ status }) => status === 'Initiated') ?? parts.at(-1);
  const order = orders(world).get(payment.order);
  // What an order lacks that takes no money any more was never paid.
  const isOver = order && !isRunning(order) && openOf(world, order._id) > 0;
  return record ? STATUSES[record.status] : isOver ? 'REJECTED' : 'COMPLETED';
}

function kindOf(payment: PaymentRow): string {
  if (payment.loan) return 'LOAN';
  if (payment.account) return 'PARTY';
  if (payment.way === 'outside') return 'Record_Cash';
  return payment.payer ? 'PAYMENT' : 'TOP_UP';
}

/** A movement as the wallet and the loans of one of its two sides show it. The other side is named, whoever reads. */
export function viewMovement(world: World, payment: PaymentRow, reader: string): CashTransaction {
  const isOut = payment.payer === reader;
  const side = isOut ? 'receiver' : 'payer';
  const name = nameOf(world, payment, side, reader);
  const organization = organizations(world).get(payment[side]);
  const systemUserId =
    profiles(world).find(p => !!organization && p.organization === organization._id)?.system_user_id ?? payment.outsider?.systemUserId;
  const order = orders(world).get(payment.order);
  const { amount, currencyCode, dueDate } = payment;
  const id = Number(payment._id);
  // Whoever was asked for money has sent it; its request is the other side's.
  const isOwn = payment.by === reader || (isOut && payment.way === 'wallet' && counts(payment));
  const sender = isOwn ? users(world).get(payment.user) : undefined;
  return {
    id,
    cashTransactionId: id,
    amount: payment.status === 'Requested' ? askedBy(world, payment) || amount : amount,
    currencyCode,
    orderId: order && Number(order._id),
    docNumber: order && numberOf(order),
    isDisputed: order && !!order.dispute,
    deniedAmount: !isOut ? 0 : order ? deniedOf(world, order) : payment.status === 'Requested' ? (payment.denied ?? 0) : 0,
    unnamedAmount: order && isOut && payment.status === 'Requested' ? unnamedOf(world, order) : 0,
    paidSinceAmount: !order && isOut && payment.status === 'Requested' ? paidLately(world, payment, Date.parse(payment.paymentDate)) : 0,
    createdOrgName: name,
    counterUserCreds: { systemUserId, organizationName: name, realm_id: organization?.realm_identifier },
    userCreds: sender && { systemUserId: sender.registry_user_id, name: colleagueName(sender) },
    currentStatus: { cashTransactionStatusType: statusOf(world, payment) },
    transactionDate: payment.paymentDate,
    transactionType: isOut ? 'DEBIT' : 'CREDIT',
    transactionRefType: kindOf(payment),
    transactionRefId: Number(payment.loan ?? payment.account ?? payment.request ?? payment.order ?? id),
    dueDate,
    recordedPaymentId: payment.way === 'outside' && !order && !isOut ? id : undefined,
    // What was paid elsewhere is for what the request has said.
    remarks: payment.remarks ?? payments(world).get(payment.request)?.remarks,
    additionalDetails: [
      ...(payment.referenceNumber ? [{ name: 'BANK_REFERENCE_NUMBER', value: payment.referenceNumber }] : []),
      { name: 'TOVALO_APP_NAME', value: payment.paymentModeName },
    ],
  };
}

/** What a business is still asked to pay, the first due first. */
export const requestsTo = (world: World, organization: string): PaymentRow[] =>
  payments(world)
    .filter(p => p.status === 'Requested' && p.payer === organization && askedBy(world, p) > 0)
    .sort((a, b) => (a.dueDate ?? '').localeCompare(b.dueDate ?? ''));
