import { fullDate, fullDay, isDayPast, shortDay } from '@app/core/dates';
import { sumsOf, roundAmount } from '@app/core/money';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { AmendmentDecision, OmsAmendmentRecord, OmsOrderDetail, OrderDispute, OrderParties, OrderPayment } from '@app/records/orders';
import { LENDER_PAYMENT_MODE, needsDecision, type Side, SIDES } from '../order-sides';

export const statusOf = ({ order_data }: OmsOrderDetail, side: Side): string => order_data[SIDES[side].status];
export const partnerOf = (order: OmsOrderDetail, side: Side): string => order[SIDES[side].partner].business_name ?? '';

const organizationOf = (parties: Partial<OrderParties>, side: Side): string | undefined =>
  side === 'purchase' ? parties.customerOrganizationId : parties.vendorOrganizationId;

/** Transport orders have no documents, reminders or disputes, and the user can't record payments for them. */
export const isTransport = ({ orderCategory }: Pick<OmsOrderDetail, 'orderCategory'>): boolean =>
  !!orderCategory && orderCategory !== 'Trade Agreement';

/** Agreed and not closed: goods can arrive, and money can be paid. */
export const isRunning = (status: string): boolean =>
  ['Order Confirmed', 'Amendment Pending', 'Closure Initiated', 'Closure Pending'].includes(status);
/** Agreed, and either running or closed. Nothing is owed for orders that were never accepted or were called off. */
export const isAgreed = (status: string): boolean => isRunning(status) || status === 'Order Closed';

// Changes

/** The decision of one side about a change of the order, which may still be pending. */
export function decisionOf({ amendmentData, amendmentRequestStatusData }: OmsAmendmentRecord, side: Side): AmendmentDecision | undefined {
  const own = organizationOf(amendmentData.previousValue, side);
  return amendmentRequestStatusData.find(decision => decision.organizationId === own);
}
/** Whether that side has yet to accept or reject the change, which it can do only once. */
export const isUndecided = ({ status = '' }: AmendmentDecision): boolean => !['Approved', 'Rejected'].includes(status);

// Money

/** The payments that wait for confirmation, grouped by which side has to answer. */
export function waitingPayments(order: OmsOrderDetail, side: Side) {
  const waiting = (order.payments ?? []).filter(payment => payment.paymentStatus === 'Initiated');
  const toDecide = waiting.filter(payment => needsDecision(payment, side));
  return { waiting, toDecide, withPartner: waiting.filter(payment => !toDecide.includes(payment)) };
}
export const acceptedPayments = ({ payments }: OmsOrderDetail): OrderPayment[] =>
  (payments ?? []).filter(({ paymentStatus }) => paymentStatus === 'Accepted');

/** What is left to pay once all unconfirmed payments count. With `side`, those that this side has yet to confirm don't count. */
export function openAmount(order: OmsOrderDetail, side?: Side): number {
  const { currencyCode: currency, paymentDueAmount: amount } = order.order_data;
  const { waiting, withPartner } = waitingPayments(order, side ?? 'purchase');
  const underWay = side ? withPartner : waiting;
  const left = sumsOf([{ amount, currency }, ...underWay.map(payment => ({ amount: -(payment.amount ?? 0), currency }))]);
  return Math.max(0, left[0]?.amount ?? 0);
}
export const unconfirmedAmount = (order: OmsOrderDetail, side: Side): number =>
  roundAmount((order.order_data.paymentDueAmount ?? 0) - openAmount(order, side), order.order_data.currencyCode);

/** Whether something is due that is paid or recorded in the app. */
export const isDue = (order: OmsOrderDetail, side: Side): boolean =>
  (order.order_data.paymentDueAmount ?? 0) > 0 && isRunning(statusOf(order, side)) && !isTransport(order);
/** Whether part of the amount due is neither paid nor covered by an unconfirmed payment. */
export const canRecord = (order: OmsOrderDetail, side: Side): boolean =>
  isDue(order, side) && !!order.order_data.currencyCode && openAmount(order) > 0;
/**
 * Whether to show the open amount. Carriers are often paid outside the app, so a transport order without payments may be paid already,
 * and an open amount could make a colleague pay again.
 */
export const canShowOpenAmount = (order: OmsOrderDetail): boolean => !isTransport(order) || !!order.payments?.length;
/** The amount is still owed after the closure, but the order accepts no more payments. */
export const isClosedUnpaid = (order: OmsOrderDetail, side: Side): boolean =>
  statusOf(order, side) === 'Order Closed' && !isTransport(order) && openAmount(order) > 0;

export const dueLabel = (side: Side): string => (side === 'purchase' ? 'still-to-pay' : 'still-to-get');
export function dueText({ order_data: { paymentDueDate: day, partDueDate: part } }: OmsOrderDetail): string {
  const date = fullDay(day);
  if (part) return translate('due-in-parts', { part: shortDay(part), date });
  return date && translate(isDayPast(day) ? 'was-due-on' : 'due-by', { date });
}

/** The translation key of the text about the payment guarantee, if the order has one. The guarantee ends with the order. */
export function guaranteeText(order: OmsOrderDetail, side: Side): string {
  if (!order.requestPaymentGuarentee) return '';
  const status = statusOf(order, side);
  const isOffered = ['Order Initiated', 'Order Pending'].includes(status);
  if (isOffered || isDue(order, side)) return side === 'purchase' ? 'guaranteed-for-buyer' : 'guaranteed-for-seller';
  if (status === 'Order Closed' && (order.order_data.paymentDueAmount ?? 0) > 0) return 'guarantee-is-over';
  // Nothing is left to pay to the seller, but the buyer still owes the lender.
  const isLent = side === 'purchase' && acceptedPayments(order).some(({ paymentModeName }) => paymentModeName === LENDER_PAYMENT_MODE);
  return isLent ? 'lender-has-paid-for-you' : '';
}

// Disputes

/** Tells the buyer that a dispute doesn't stop the lender from paying the seller. */
export const lenderDisputeNote = (order: OmsOrderDetail, side: Side): string =>
  guaranteeText(order, side) === 'guaranteed-for-buyer' ? translate('dispute-stops-no-lender') : '';

export function disputeText(order: OmsOrderDetail, side: Side, { by, at }: OrderDispute): string {
  const isOwn = by === storage.record('organization')?._id;
  const about = { name: partnerOf(order, side), date: fullDate(at) };
  const raised = by && at ? translate(isOwn ? 'you-raised-a-dispute' : 'they-raised-a-dispute', about) : translate('dispute-is-open');
  return [raised, lenderDisputeNote(order, side)].join(' ').trim();
}
