import { sumsOf, toCoins } from '@app/core/money';
import type { PaymentProof } from '@app/records/orders';
import { routingURL } from '@app/services/routing-navigation.modal';
import type { OrderRow } from '../orders/orders';
import { type Row, table } from '../world';

/** Somebody who has money or wants some, but no business here: a bank, a lender, a shop round the corner. */
export interface Outsider {
  name: string;
  systemUserId?: string;
}

/**
 * Money that goes from one business to another, into a wallet or out of it. The row begins as a request, a checkout or a record,
 * and becomes the entry in the history with the same number. It counts once it is accepted.
 */
export interface PaymentRow extends Row {
  /** What it is for. A "contract" is one that a lender pays without an order, and a "transfer" whatever else businesses pay. */
  kind: 'order' | 'loan' | 'booking' | 'advance' | 'contract' | 'transfer' | 'top-up' | 'withdrawal';
  order?: string;
  loan?: string;
  /** The loan with which a lender pays it for the buyer. */
  drawing?: string;
  /** Where a lender has paid it to, as its receiver reads it. Online payments go to the receiver's present account. */
  paidToAccount?: string;
  /** The lender's money has arrived in the receiver's wallet. */
  isIntoWallet?: boolean;
  /** A request for a service, and the quote that is booked with the payment. */
  booking?: string;
  quote?: string;
  /** What a coupon takes off the price that is booked with it. */
  discount?: number;
  /** The request that a payment outside the wallet settles, at least in part. */
  request?: string;
  /** How much of which requests a payment on the page of its order settles. */
  settles?: Record<string, number>;
  /** Businesses; empty for an outsider. */
  payer: string;
  receiver: string;
  outsider?: Outsider;
  /** The bank account that a withdrawal goes to. */
  account?: string;
  /** The gateway has the money, although it may not have said so yet. */
  taken?: boolean;
  /** When it was accepted or rejected. */
  settledAt?: string;
  /** The user who has paid or asked for it. */
  user?: string;
  /** The business that has recorded it. */
  by: string;
  way: 'wallet' | 'gateway' | 'outside';
  amount: number;
  currencyCode: string;
  /** "COMPLETED" at the gateway becomes "Accepted" seconds later. Both count as arrived. */
  status: 'Requested' | 'Initiated' | 'COMPLETED' | 'Accepted' | 'Rejected' | 'Declined' | 'Failed';
  paymentDate: string;
  paymentModeId: string;
  paymentModeName: string;
  referenceNumber: string;
  media: PaymentProof[];
  /** What a request is for, and until when. */
  remarks?: string;
  dueDate?: string;
}

export const payments = table<PaymentRow>('payment', 97);

export const totalOf = (rows: readonly Pick<PaymentRow, 'amount' | 'currencyCode'>[]): number =>
  sumsOf(rows.map(r => ({ amount: r.amount, currency: r.currencyCode })))[0]?.amount ?? 0;

/** How a lender pays a seller for a buyer. */
export const BY_LENDER = 'Trade credit';

/** Whether the money has arrived. */
export const hasArrived = ({ status }: Pick<PaymentRow, 'status'>): boolean => status === 'Accepted' || status === 'COMPLETED';

/** By the buyer themselves: what a lender pays has an account of its own. */
export const isPaidOnline = (payment: PaymentRow): boolean => payment.way === 'gateway' && !payment.drawing && hasArrived(payment);

type Standing = Pick<PaymentRow, 'status' | 'way' | 'taken'>;
/** Nobody has paid at this checkout yet, or cancelled it. */
export const isOpenCheckout = ({ status, way, taken }: Standing): boolean => status === 'Initiated' && way === 'gateway' && !taken;
/** The payer has sent the money, or says so, and it hasn't arrived yet. */
export const isUnderWay = (payment: Standing): boolean => payment.status === 'Initiated' && !isOpenCheckout(payment);

/** Repayments of a loan that the lender hasn't booked yet. */
export const beingBooked = ({ _id }: { _id: string }): number => totalOf(payments.filter(p => p.loan === _id && isUnderWay(p)));

/** The payments of an order: arrived, on their way or rejected. Without requests, and checkouts that came to nothing. */
export const paymentsOf = (order: OrderRow): PaymentRow[] =>
  payments.filter(p => p.order === order._id && (isUnderWay(p) || hasArrived(p) || p.status === 'Rejected'));

/** The buyer has begun to pay, if only by opening a checkout. */
export const isBeingPaid = (order: OrderRow): boolean =>
  !!payments.find(p => p.order === order._id && p.status === 'Initiated' && !p.drawing);

/** What both sides say has been paid. */
export const paidOf = (order: OrderRow): number => totalOf(paymentsOf(order).filter(hasArrived));

/** What is left of an order's price, or below 0 what was paid too much. */
const restOf = (order: OrderRow): number => toCoins(order.grandTotal - paidOf(order), order.currencyCode);
export const dueOf = (order: OrderRow): number => Math.max(0, restOf(order));
export const overpaidOf = (order: OrderRow): number => Math.max(0, -restOf(order));

/** Where its receiver says whether a payment has arrived. */
export const paymentToCheck = ({ _id }: PaymentRow): string => `${routingURL.OmsMyOrderTransactionDetailPage}?id=${_id}&sourcePage=sale`;
