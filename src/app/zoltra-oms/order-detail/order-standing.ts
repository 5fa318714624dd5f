import { fullDate, fullDay, isOver } from '@app/core/dates';
import { sumsOf, toCoins } from '@app/core/money';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { OmsOrderDetail, OrderDispute, OrderPayment } from '@app/records/orders';
import { type Side, SIDES } from '../order-sides';

/** How a lender pays a seller for a buyer. */
const BY_LENDER = 'Trade credit';

export const statusOf = ({ order_data }: OmsOrderDetail, side: Side): string => order_data[SIDES[side].status];
export const partnerOf = (order: OmsOrderDetail, side: Side): string => order[SIDES[side].partner].business_name ?? '';

/** A carrier's order has no documents, reminders and disputes, and nobody records here what the carrier gets. */
export const isTransport = ({ orderCategory }: Pick<OmsOrderDetail, 'orderCategory'>): boolean =>
  !!orderCategory && orderCategory !== 'Trade Agreement';

/** Agreed and not closed: goods can arrive, and money can be paid. */
export const isRunning = (status: string): boolean =>
  ['Order Confirmed', 'Amendment Pending', 'Closure Initiated', 'Closure Pending'].includes(status);
/** Nobody owes anything for what was never agreed, or called off. */
export const isAgreed = (status: string): boolean => isRunning(status) || status === 'Order Closed';

// Money

/** Payments that one side has recorded and the other one hasn't answered yet, by whose turn it is. */
export function waitingPayments({ payments, customerOrganizationId, vendorOrganizationId }: OmsOrderDetail, side: Side) {
  const own = side === 'purchase' ? customerOrganizationId : vendorOrganizationId;
  const waiting = (payments ?? []).filter(payment => payment.paymentStatus === 'Initiated');
  const toDecide = waiting.filter(payment => !!payment.createdOrgId && payment.createdOrgId !== own);
  return { waiting, toDecide, withPartner: waiting.filter(payment => !toDecide.includes(payment)) };
}
export const paidOf = ({ payments }: OmsOrderDetail): OrderPayment[] =>
  (payments ?? []).filter(({ paymentStatus }) => paymentStatus === 'Accepted');

/** What is still to pay after all that is under way; for one side without what waits for its own word. */
export function openAmount(order: OmsOrderDetail, side?: Side): number {
  const { currencyCode: currency, paymentDueAmount: amount } = order.order_data;
  const { waiting, withPartner } = waitingPayments(order, side ?? 'purchase');
  const underWay = side ? withPartner : waiting;
  const left = sumsOf([{ amount, currency }, ...underWay.map(payment => ({ amount: -(payment.amount ?? 0), currency }))]);
  return Math.max(0, left[0]?.amount ?? 0);
}
export const amountUnderWay = (order: OmsOrderDetail, side: Side): number =>
  toCoins((order.order_data.paymentDueAmount ?? 0) - openAmount(order, side), order.order_data.currencyCode);

/** Something of it is to be paid, and this is kept here. */
export const isDue = (order: OmsOrderDetail, side: Side): boolean =>
  (order.order_data.paymentDueAmount ?? 0) > 0 && isRunning(statusOf(order, side)) && !isTransport(order);
/** Something of it is neither paid nor under way. */
export const canRecord = (order: OmsOrderDetail, side: Side): boolean =>
  isDue(order, side) && !!order.order_data.currencyCode && openAmount(order) > 0;
/** Of a transport only where payments for it are recorded: a colleague would pay once more what is called open. */
export const isPaidHere = (order: OmsOrderDetail): boolean => !isTransport(order) || !!order.payments?.length;
/** Closing ends no debt, but the order takes no payment any more. */
export const isClosedUnpaid = (order: OmsOrderDetail, side: Side): boolean =>
  statusOf(order, side) === 'Order Closed' && !isTransport(order) && openAmount(order) > 0;

export const dueName = (side: Side): string => (side === 'purchase' ? 'still-to-pay' : 'still-to-get');
export function dueBy({ order_data: { paymentDueDate: day } }: OmsOrderDetail): string {
  const date = fullDay(day);
  return date && translate(isOver(day) ? 'was-due-on' : 'due-by', { date });
}

/** What the guarantee still means, if the order has one, as a key of the words. It ends with the order. */
export function guaranteeText(order: OmsOrderDetail, side: Side): string {
  if (!order.requestPaymentGuarentee) return '';
  const status = statusOf(order, side);
  const isOffered = ['Order Initiated', 'Order Pending'].includes(status);
  if (isOffered || isDue(order, side)) return side === 'purchase' ? 'guaranteed-for-buyer' : 'guaranteed-for-seller';
  if (status === 'Order Closed' && (order.order_data.paymentDueAmount ?? 0) > 0) return 'guarantee-is-over';
  // Nothing is left to pay to the seller, and whoever reads only that forgets the lender.
  const isLent = side === 'purchase' && paidOf(order).some(({ paymentModeName }) => paymentModeName === BY_LENDER);
  return isLent ? 'lender-has-paid-for-you' : '';
}

// Disputes

/** Whoever waits for us to look into an order may think that nobody is paid until then. */
export const disputeLimit = (order: OmsOrderDetail, side: Side): string =>
  guaranteeText(order, side) === 'guaranteed-for-buyer' ? translate('dispute-stops-no-lender') : '';

export function disputeText(order: OmsOrderDetail, side: Side, { by, at }: OrderDispute): string {
  const isOwn = by === storage.record('organization')?._id;
  const about = { name: partnerOf(order, side), date: fullDate(at) };
  const raised = by && at ? translate(isOwn ? 'you-raised-a-dispute' : 'they-raised-a-dispute', about) : translate('dispute-is-open');
  return [raised, disputeLimit(order, side)].join(' ').trim();
}
