import { localDay, storedDay, fullDate, fullDay } from '@app/core/dates';
import { sumText } from '@app/core/money';
import { translate } from '@app/core/words';
import type { OmsOrderDetail, OrderPayment, OrderStep } from '@app/records/orders';
import type { Step } from './next-steps';

const STEP_TITLES: Record<OrderStep['action'], string> = {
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

const DAY = 864e5;
/** Sorts after every date. */
const LAST = '9';

/** The day of a payment. For a recorded payment the user chose the day; the gateway and lenders report the exact time. */
export const dayPaid = ({ paymentDate, createdOrgId }: Pick<OrderPayment, 'paymentDate' | 'createdOrgId'>): string =>
  createdOrgId ? storedDay(paymentDate) : localDay(paymentDate ?? '');

/** The date of a rejection is unknown. The text says "Recorded as paid on …", so that the payment's own date isn't taken for it. */
function paymentDayText(payment: OrderPayment): string {
  const date = fullDay(dayPaid(payment));
  return date && payment.paymentStatus === 'Rejected' ? translate('recorded-for', { date }) : date;
}

/** The payment mode. It shows the buyer when a lender has paid, because that money is still owed. */
export const howPaid = ({ paymentModeName }: Pick<OrderPayment, 'paymentModeName'>): string =>
  paymentModeName ? translate(paymentModeName) : '';

/**
 * The time that sorts a payment into the timeline. If only its day is known, it comes after the other steps of that day, but
 * before the closure. Because of time zones, that day may be one before the order's first day or after its last.
 */
function momentOf(payment: OrderPayment, steps: readonly { action: OrderStep['action']; at: string }[]): string {
  const paid = dayPaid(payment);
  if (payment.settledAt && localDay(payment.settledAt) === paid) return payment.settledAt;

  const begin = steps[0].at;
  const dayBefore = localDay((Date.parse(begin) || 0) - DAY);
  const day = paid === dayBefore ? localDay(begin) : paid;
  const earlierClosure = steps.find(({ action, at }) => action === 'closed' && localDay(at) < day);
  const sameDay = earlierClosure ? [earlierClosure] : steps.filter(step => localDay(step.at) === day);

  const closing = sameDay.find(({ action }) => action === 'closing' || action === 'closed');
  if (closing) return shifted(closing.at, -1);
  const lastOfDay = sameDay.at(-1);
  return lastOfDay ? shifted(lastOfDay.at, 1) : payment.paymentDate || LAST;
}
const shifted = (at: string, milliseconds: number): string => new Date(Date.parse(at) + milliseconds).toISOString();

/** The steps of an order that are already done, with its answered payments, the oldest first. */
export function doneStepsOf(order: OmsOrderDetail): Pick<Step, 'title' | 'text'>[] {
  const { order_data, customer_data, vendor_data, createdAt, payments } = order;
  const nameOf = (id: string) => (id === order.customerOrganizationId ? customer_data : vendor_data).business_name;
  const creator = order_data.tradeType === 'Buy' ? order.customerOrganizationId : order.vendorOrganizationId;
  const steps: OrderStep[] = order.steps?.length ? order.steps : [{ action: 'created', organizationId: creator, at: createdAt }];

  // A step without a time stays after the previous one.
  let lastTime = createdAt ?? '';
  const timedSteps = steps.map(step => {
    lastTime = step.at || lastTime;
    return { ...step, at: lastTime, day: fullDate(step.at) };
  });
  const stepEntries = timedSteps.map(({ action, at, day, organizationId }) => ({
    at,
    title: translate(STEP_TITLES[action] ?? action),
    details: [day, nameOf(organizationId)],
  }));
  const answeredPayments = (payments ?? []).filter(({ paymentStatus }) => ['Accepted', 'Rejected'].includes(paymentStatus));
  const paymentEntries = answeredPayments.map(payment => ({
    at: momentOf(payment, timedSteps),
    title: translate(payment.paymentStatus === 'Rejected' ? 'payment-not-accepted' : 'payment-made'),
    details: [
      paymentDayText(payment),
      payment.amount && sumText({ amount: payment.amount, currency: payment.currencyCode }),
      howPaid(payment),
    ],
  }));
  return [...stepEntries, ...paymentEntries]
    .sort((a, b) => a.at.localeCompare(b.at))
    .map(({ title, details }) => ({ title, text: details.filter(Boolean).join(' · ') }));
}
