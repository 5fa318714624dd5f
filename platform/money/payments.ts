import { sumsOf, roundAmount } from '@app/core/money';
import type { PaymentProof } from '@app/records/orders';
import { routingURL } from '@app/services/routing-navigation.modal';
import type { OrderRow } from '../orders/orders';
import { type Row, table } from '../world';

/** Somebody who pays or is paid but has no business on this platform: a bank, a lender, a local shop. */
export interface Outsider {
  name: string;
  systemUserId?: string;
}

/**
 * Money that goes from one business to another, into a wallet or out of it. It counts once it has arrived. A request, a checkout or a record
 * keeps its number when it becomes an entry in the history.
 */
export interface PaymentRow extends Row {
  /** The purpose. A "contract" is paid by a lender without an order, a "transfer" is any other payment. */
  kind: 'order' | 'repayment' | 'booking' | 'advance' | 'contract' | 'transfer' | 'top-up' | 'withdrawal';
  order?: string;
  /** The loan of any kind that this repays. */
  repaidLoan?: string;
  /** The loan with which a lender pays this for the buyer. */
  fundingLoan?: string;
  /** The account into which a lender has paid, as the receiver reads it. Online payments show the receiver's current account instead. */
  paidToAccount?: string;
  /** The lender paid into the receiver's wallet. */
  isIntoWallet?: boolean;
  /** A service request, and its quote that is booked with this payment. */
  booking?: string;
  quote?: string;
  /** The discount of the coupon that was used for the booking. */
  discount?: number;
  // `request` belongs to a payment for one request, `settles` to one for an order, which may have several.
  /** The request that a payment outside the wallet settles, at least in part. */
  request?: string;
  /** How much of each request for the same order this payment settles, by the request's id. */
  settles?: Record<string, number>;
  /** The ids of businesses; empty for an outsider. */
  payer: string;
  receiver: string;
  outsider?: Outsider;
  /** The bank account that a withdrawal goes to. */
  account?: string;
  /** The gateway has taken the money, although it may not have confirmed the payment yet. */
  isMoneyTaken?: boolean;
  /** When it arrived or was rejected. */
  settledAt?: string;
  /** The user who made or recorded it. */
  user?: string;
  /** The business that recorded it. */
  recordedBy: string;
  /** How the money moves. A payment "outside" was made elsewhere and is only recorded here. */
  channel: 'wallet' | 'gateway' | 'outside';
  amount: number;
  currencyCode: string;
  /** "COMPLETED" at the gateway becomes "Accepted" seconds later. Both count as arrived. */
  status: 'Requested' | 'Initiated' | 'COMPLETED' | 'Accepted' | 'Rejected' | 'Declined' | 'Failed';
  paymentDate: string;
  paymentModeId: string;
  paymentModeName: string;
  referenceNumber: string;
  media: PaymentProof[];
  /** The purpose and the due day of a request. */
  remarks?: string;
  dueDate?: string;
}

export const payments = table<PaymentRow>('payment', 97);

/** The sum of payments in one currency: those in others are left out. */
export const totalOf = (rows: readonly Pick<PaymentRow, 'amount' | 'currencyCode'>[]): number =>
  sumsOf(rows.map(r => ({ amount: r.amount, currency: r.currencyCode })))[0]?.amount ?? 0;

/** The payment mode when a lender pays a seller for a buyer. */
export const BY_LENDER = 'Trade credit';

export const hasArrived = ({ status }: Pick<PaymentRow, 'status'>): boolean => status === 'Accepted' || status === 'COMPLETED';

/** Whether the buyer has paid this online, and not a lender for them. */
export const isPaidOnline = (payment: PaymentRow): boolean => payment.channel === 'gateway' && !payment.fundingLoan && hasArrived(payment);

type PaymentState = Pick<PaymentRow, 'status' | 'channel' | 'isMoneyTaken'>;
/** Whether a checkout is still open: neither paid nor cancelled. */
export const isOpenCheckout = ({ status, channel, isMoneyTaken }: PaymentState): boolean =>
  status === 'Initiated' && channel === 'gateway' && !isMoneyTaken;
/** Whether the payer has sent the money, or says so, and it hasn't arrived yet. */
export const isUnderWay = (payment: PaymentState): boolean => payment.status === 'Initiated' && !isOpenCheckout(payment);

/** The sum of the repayments of a loan that the lender hasn't booked yet. */
export const unbookedRepaymentAmount = ({ _id }: { _id: string }): number =>
  totalOf(payments.filter(p => p.repaidLoan === _id && isUnderWay(p)));

/** The payments of an order that have arrived, are in progress or were rejected. Without requests and unfinished checkouts. */
export const paymentsOf = (order: OrderRow): PaymentRow[] =>
  payments.filter(p => p.order === order._id && (isUnderWay(p) || hasArrived(p) || p.status === 'Rejected'));

/** Whether the buyer has begun to pay, even if only by opening a checkout. */
export const isBeingPaid = (order: OrderRow): boolean =>
  !!payments.find(p => p.order === order._id && p.status === 'Initiated' && !p.fundingLoan);

/** The part of an order's price that has arrived. */
export const paidAmountOf = (order: OrderRow): number => totalOf(paymentsOf(order).filter(hasArrived));

/** Negative if too much was paid. */
const restOf = (order: OrderRow): number => roundAmount(order.grandTotal - paidAmountOf(order), order.currencyCode);
/** What the seller hasn't received yet of an order's price. `payableAmountOf` also subtracts the payments on their way. */
export const unpaidAmountOf = (order: OrderRow): number => Math.max(0, restOf(order));
export const overpaidAmountOf = (order: OrderRow): number => Math.max(0, -restOf(order));

/** The page where the receiver confirms or rejects a payment. */
export const paymentCheckPage = ({ _id }: PaymentRow): string => `${routingURL.OmsMyOrderTransactionDetailPage}?id=${_id}&sourcePage=sale`;
