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
  const begin = Date.parse(steps[0].at) || 0;
  const paid = dayPaid(payment);
  if (payment.settledAt && localDay(payment.settledAt) === paid) return payment.settledAt;
  const day = paid === localDay(new Date(begin - 864e5).toISOString()) ? localDay(steps[0].at) : paid;
  const end = steps.find(({ action, at }) => action === 'closed' && localDay(at) < day);
  const sameDay = end ? [end] : steps.filter(step => localDay(step.at) === day);
  const closing = sameDay.find(({ action }) => action === 'closing' || action === 'closed');
  const next = closing?.at ?? sameDay.at(-1)?.at;
  return next ? new Date(Date.parse(next) + (closing ? -1 : 1)).toISOString() : payment.paymentDate || LAST;
}

/** The steps of an order that are already done. */
export function doneStepsOf(order: OmsOrderDetail): Pick<Step, 'title' | 'text'>[] {
  const { order_data, customer_data, vendor_data, createdAt, steps, payments } = order;
  const name = (id: string) => (id === order.customerOrganizationId ? customer_data : vendor_data).business_name;
  const creator = order_data.tradeType === 'Buy' ? order.customerOrganizationId : order.vendorOrganizationId;
  let last = createdAt ?? '';
  // A step without a time stays after the previous one.
  const past = (steps?.length ? steps : [{ action: 'created' as const, organizationId: creator, at: createdAt }]).map(step => ({
    ...step,
    at: (last = step.at || last),
    day: fullDate(step.at),
  }));
  return [
    ...past.map(({ action, at, day, organizationId }) => ({
      at,
      day,
      title: translate(STEP_TITLES[action] ?? action),
      more: name(organizationId),
    })),
    ...(payments ?? [])
      .filter(({ paymentStatus }) => ['Accepted', 'Rejected'].includes(paymentStatus))
      .map(payment => ({
        at: momentOf(payment, past),
        day: paymentDayText(payment),
        title: translate(payment.paymentStatus === 'Rejected' ? 'payment-not-accepted' : 'payment-made'),
        more: [payment.amount && sumText({ amount: payment.amount, currency: payment.currencyCode }), howPaid(payment)]
          .filter(Boolean)
          .join(' · '),
      })),
  ]
    .sort((a, b) => a.at.localeCompare(b.at))
    .map(({ day, title, more }) => ({ title, text: [day, more].filter(Boolean).join(' · ') }));
}
