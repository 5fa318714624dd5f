import { dayAt, dayOf, fullDate, fullDay, isOver } from '@app/core/dates';
import { sumsOf, sumText } from '@app/core/money';
import { translate } from '@app/core/words';
import type { OmsOrderDetail, OrderPayment, OrderStep } from '@app/records/orders';
import { type Side, SIDES } from '../order-sides';
import { deliveryOf } from './delivery';

/** One stop on the way of an order: what happened, what waits, what comes. */
export interface Stop {
  state: 'done' | 'now' | 'next';
  title: string;
  text: string;
  /** The goods are there, which is for their buyer to say: no reminder is about that. */
  isDelivery?: boolean;
  /** The reader can say that the goods are there, also when nobody has announced them. */
  isReceivable?: boolean;
  /** The app itself can pay it. */
  isPayable?: boolean;
}

const DONE: Record<OrderStep['action'], string> = {
  created: 'order-sent',
  accepted: 'order-accepted',
  rejected: 'order-rejected',
  withdrawn: 'order-withdrawn',
  cancelled: 'order-cancelled',
  delivered: 'goods-received',
  closing: 'closure-asked',
  kept: 'order-kept-open',
  closed: 'order-closed',
  changed: 'change-accepted',
  unchanged: 'change-rejected',
  debited: 'debit-note-accepted',
  undebited: 'debit-note-ended',
  arrived: 'goods-arrived',
};

/** What waits, by how the order stands for the reader, and what will come after it. */
const NOW: Record<string, [title: string, text: string]> = {
  'Order Initiated': ['wait-for-answer', 'wait-for-answer-text'],
  'Order Pending': ['answer-the-order', 'answer-the-order-text'],
  'Closure Initiated': ['wait-for-closure', 'wait-for-closure-text'],
  'Closure Pending': ['confirm-the-closure', 'confirm-the-closure-text'],
  'Amendment Pending': ['decide-the-change', 'decide-the-change-text'],
};

/** A carrier's order can't be taken back, so that nobody is told that it could. */
const NOW_OF_TRANSPORT: typeof NOW = {
  'Order Initiated': ['wait-for-answer', 'wait-for-carrier-text'],
  'Order Pending': ['answer-the-order', 'answer-the-transport-text'],
};

/** Who closes an order that isn't paid doesn't say that nothing is left to do. */
const NOW_UNPAID: typeof NOW = {
  'Closure Initiated': ['wait-for-closure', 'wait-for-closure-unpaid'],
  'Closure Pending': ['confirm-the-closure', 'confirm-the-closure-unpaid'],
};

/** Behind every date. */
const LAST = '9';

const CHANGE_IS_WITH_PARTNER = ['wait-for-change', 'wait-for-change-text'];

/** Agreed and not closed: goods can arrive, and money can be paid. */
export const isRunning = (status: string): boolean =>
  ['Order Confirmed', 'Amendment Pending', 'Closure Initiated', 'Closure Pending'].includes(status);

/** Payments that one side has recorded and the other one hasn't answered yet, by whose turn it is. */
export function waitingPayments({ payments, customerOrganizationId, vendorOrganizationId }: OmsOrderDetail, side: Side) {
  const own = side === 'purchase' ? customerOrganizationId : vendorOrganizationId;
  const waiting = (payments ?? []).filter(payment => payment.paymentStatus === 'Initiated');
  const toDecide = waiting.filter(payment => !!payment.createdOrgId && payment.createdOrgId !== own);
  return { waiting, toDecide, withPartner: waiting.filter(payment => !toDecide.includes(payment)) };
}
/** What is still to pay after all that is under way. */
export function openAmount({ order_data, payments }: OmsOrderDetail): number {
  const { currencyCode: currency, paymentDueAmount: amount } = order_data;
  const underWay = (payments ?? []).filter(payment => payment.paymentStatus === 'Initiated');
  const left = sumsOf([{ amount, currency }, ...underWay.map(payment => ({ amount: -(payment.amount ?? 0), currency }))]);
  return Math.max(0, left[0]?.amount ?? 0);
}

/** Who records a payment chooses its day. Of all others, through the gateway or from a lender, the moment is known. */
export const dayPaid = ({ paymentDate, createdOrgId }: Pick<OrderPayment, 'paymentDate' | 'createdOrgId'>): string =>
  createdOrgId ? dayOf(paymentDate) : dayAt(paymentDate ?? '');

/** Nobody knows when a payment was denied, so its own day doesn't look like that. */
function dayLine(payment: OrderPayment): string {
  const date = fullDay(dayPaid(payment));
  return date && payment.paymentStatus === 'Rejected' ? translate('recorded-for', { date }) : date;
}

/** What a lender has paid is still owed, so that it doesn't look like one's own money. */
export const howPaid = ({ paymentModeName }: Pick<OrderPayment, 'paymentModeName'>): string =>
  paymentModeName ? translate(paymentModeName) : '';

/**
 * Where only its day is known, a payment came after what was done on that, but before the order was closed. Where the other side lives, the order's
 * first day may still have been the day before, and its last one the day after.
 */
function momentOf(payment: OrderPayment, steps: readonly { action: OrderStep['action']; at: string }[]): string {
  const begin = Date.parse(steps[0].at) || 0;
  const paid = dayPaid(payment);
  if (payment.countedAt && dayAt(payment.countedAt) === paid) return payment.countedAt;
  const day = paid === dayAt(new Date(begin - 864e5).toISOString()) ? dayAt(steps[0].at) : paid;
  const end = steps.find(({ action, at }) => action === 'closed' && dayAt(at) < day);
  const sameDay = end ? [end] : steps.filter(step => dayAt(step.at) === day);
  const closing = sameDay.find(({ action }) => action === 'closing' || action === 'closed');
  const next = closing?.at ?? sameDay.at(-1)?.at;
  return next ? new Date(Date.parse(next) + (closing ? -1 : 1)).toISOString() : payment.paymentDate || LAST;
}

/** The road of an order from its first day to its closure, as one side reads it. `hasAnswered` when a change is up to the other. */
export function stopsOf(detail: OmsOrderDetail, side: Side, hasAnswered = false): Stop[] {
  const { order_data, customer_data, vendor_data, createdAt, steps, payments } = detail;
  const status = order_data[SIDES[side].status];
  const name = (id: string) => (id === detail.customerOrganizationId ? customer_data : vendor_data).business_name;
  const creator = order_data.tradeType === 'Buy' ? detail.customerOrganizationId : detail.vendorOrganizationId;
  let last = createdAt ?? '';
  // A step without a time stays behind the one before it.
  const past = (steps?.length ? steps : [{ action: 'created' as const, organizationId: creator, at: createdAt }]).map(step => ({
    ...step,
    at: (last = step.at || last),
    day: fullDate(step.at),
  }));
  const isTransport = !!detail.orderCategory && detail.orderCategory !== 'Trade Agreement';
  const happened = [
    ...past.map(({ action, at, day, organizationId }) => ({
      at,
      day,
      title: translate(DONE[action] ?? action),
      more: name(organizationId),
    })),
    ...(payments ?? [])
      .filter(({ paymentStatus }) => ['Accepted', 'Rejected'].includes(paymentStatus))
      .map(payment => ({
        at: momentOf(payment, past),
        day: dayLine(payment),
        title: translate(payment.paymentStatus === 'Rejected' ? 'payment-not-accepted' : 'payment-made'),
        more: [amountLine(payment.amount, payment.currencyCode), howPaid(payment)].filter(Boolean).join(' · '),
      })),
  ].sort((a, b) => a.at.localeCompare(b.at));
  const stops: Stop[] = happened.map(({ day, title, more }) => ({
    state: 'done',
    title,
    text: [day, more].filter(Boolean).join(' · '),
  }));

  if (detail.orderAgain) {
    const text = translate('order-again-text', { name: partnerOf(detail, side) });
    stops.push({ state: 'now', title: translate('order-again'), text });
  }

  const { paymentDueAmount: due, currencyCode } = order_data;
  const isPaid = due !== undefined && due <= 0;
  const open = isTransport ? due : openAmount(detail);
  const special = (isTransport && NOW_OF_TRANSPORT[status]) || (!!open && NOW_UNPAID[status]);
  const now = hasAnswered ? CHANGE_IS_WITH_PARTNER : special || NOW[status];
  const isConfirmed = !now && status === 'Order Confirmed';
  const about = { name: partnerOf(detail, side), amount: amountLine(open, currencyCode) };
  // What came is confirmed first; the money may have time, and so may a change or the closure.
  const delivery = deliveryOf(detail);
  const isDelivery = isRunning(status) && delivery === 'arrived';
  if (isDelivery) {
    const [title, text] =
      side === 'purchase' ? ['confirm-delivery', 'they-say-goods-came'] : ['wait-for-delivery', 'wait-for-delivery-text'];
    stops.push({ state: 'now', title: translate(title), text: translate(text, about), isDelivery, isReceivable: side === 'purchase' });
  }
  const state = isDelivery ? 'next' : 'now';
  const goodsStop = (state: Stop['state']): Stop => {
    const [title, text] = side === 'purchase' ? ['wait-for-goods', 'wait-for-goods-text'] : ['deliver-goods', 'deliver-goods-text'];
    return { state, title: translate(title), text: translate(text, about), isReceivable: detail.deliveryNote !== undefined };
  };
  if (now) stops.push({ state, title: translate(now[0]), text: translate(now[1], about) });
  else if (isConfirmed && isPaid) {
    const isToCome = delivery === 'open';
    if (isToCome) stops.push(goodsStop(state));
    stops.push({ state: isToCome ? 'next' : state, title: translate('close-the-order'), text: translate('both-sides-close') });
  } else if (isConfirmed) stops.push({ ...moneyStop(detail, side), state });
  // What was agreed is due all the same while a change of it is talked about.
  if (status === 'Amendment Pending' && !isPaid && !isTransport) stops.push({ ...moneyStop(detail, side), state: 'next' });
  // The goods often come before the money, or while a change is talked about. Once the order is closed nobody can say that they are there.
  const mayComeLater = (isConfirmed && !isPaid) || status === 'Amendment Pending' || status.startsWith('Closure');
  if (delivery === 'open' && mayComeLater) stops.push(goodsStop('next'));
  if (detail.debitNote && isRunning(status)) {
    const sum = { name: about.name, amount: amountLine(detail.debitNote.amount, currencyCode) };
    const text = side === 'purchase' ? 'debit-note-asked' : 'debit-note-waits';
    stops.push({ state: 'next', title: translate('open-debit-note'), text: translate(text, sum) });
  }
  if ((now && !status.startsWith('Closure')) || (isConfirmed && !isPaid))
    stops.push({ state: 'next', title: translate('order-closed'), text: translate('both-sides-close') });
  return stops;
}

/** What is next with the money of an order that isn't paid in full. */
function moneyStop(detail: OmsOrderDetail, side: Side): Stop {
  const { toDecide, withPartner } = waitingPayments(detail, side);
  const stop = (title: string, text: string): Stop => ({ state: 'now', title: translate(title), text });
  const about = (text: string, [{ amount, currencyCode }]: OrderPayment[]) =>
    translate(text, { name: partnerOf(detail, side), amount: amountLine(amount, currencyCode) });
  if (toDecide.length) return stop('check-the-payment', about('check-the-payment-text', toDecide));
  const recorded = withPartner.filter(({ createdOrgId }) => !!createdOrgId);
  if (withPartner.length && !openAmount(detail)) {
    if (recorded.length) return stop('wait-for-payment-answer', about('wait-for-payment-answer-text', recorded));
    // Nobody is asked about what a gateway or a lender pays.
    return stop('wait-for-the-money', about('wait-for-the-money-text', withPartner));
  }
  const { orderCategory, order_data } = detail;
  const { paymentDueDate, currencyCode } = order_data;
  if (order_data.paymentDueAmount === undefined) return stop('balance-unknown', translate('balance-unknown-text'));
  const date = fullDay(paymentDueDate);
  const by = date && translate(isOver(paymentDueDate) ? 'was-due-on' : 'due-by', { date });
  if (side === 'sale') return stop('wait-for-payment', by);
  // What carriers get isn't kept here.
  const isTransport = !!orderCategory && orderCategory !== 'Trade Agreement';
  const how = translate(isTransport ? 'pay-the-carrier-text' : 'pay-the-balance-text', { name: partnerOf(detail, side) });
  // The gateway takes only rupees.
  const isPayable = currencyCode === 'INR' && !isTransport;
  if (isPayable) return { ...stop('pay-the-balance', [by, translate('pay-here-or-record')].filter(Boolean).join(' · ')), isPayable };
  return stop('pay-the-balance', [by, how].filter(Boolean).join(' · '));
}

const partnerOf = (detail: OmsOrderDetail, side: Side): string | undefined => detail[SIDES[side].partner].business_name;
const amountLine = (amount?: number, currency = ''): string => (amount ? sumText({ amount, currency }) : '');
