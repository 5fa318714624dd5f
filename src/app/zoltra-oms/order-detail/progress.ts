import { dayAt, dayOf, fullDate, fullDay } from '@app/core/dates';
import { sumText } from '@app/core/money';
import { translate } from '@app/core/words';
import type { OmsOrderDetail, OrderPayment, OrderStep } from '@app/records/orders';
import type { Step } from './next-of';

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

/** Behind every date. */
const LAST = '9';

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
  if (payment.settledAt && dayAt(payment.settledAt) === paid) return payment.settledAt;
  const day = paid === dayAt(new Date(begin - 864e5).toISOString()) ? dayAt(steps[0].at) : paid;
  const end = steps.find(({ action, at }) => action === 'closed' && dayAt(at) < day);
  const sameDay = end ? [end] : steps.filter(step => dayAt(step.at) === day);
  const closing = sameDay.find(({ action }) => action === 'closing' || action === 'closed');
  const next = closing?.at ?? sameDay.at(-1)?.at;
  return next ? new Date(Date.parse(next) + (closing ? -1 : 1)).toISOString() : payment.paymentDate || LAST;
}

/** What has happened to an order from its first day on. */
export function pastOf(order: OmsOrderDetail): Pick<Step, 'title' | 'text'>[] {
  const { order_data, customer_data, vendor_data, createdAt, steps, payments } = order;
  const name = (id: string) => (id === order.customerOrganizationId ? customer_data : vendor_data).business_name;
  const creator = order_data.tradeType === 'Buy' ? order.customerOrganizationId : order.vendorOrganizationId;
  let last = createdAt ?? '';
  // A step without a time stays behind the one before it.
  const past = (steps?.length ? steps : [{ action: 'created' as const, organizationId: creator, at: createdAt }]).map(step => ({
    ...step,
    at: (last = step.at || last),
    day: fullDate(step.at),
  }));
  return [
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
        more: [payment.amount && sumText({ amount: payment.amount, currency: payment.currencyCode }), howPaid(payment)]
          .filter(Boolean)
          .join(' · '),
      })),
  ]
    .sort((a, b) => a.at.localeCompare(b.at))
    .map(({ day, title, more }) => ({ title, text: [day, more].filter(Boolean).join(' · ') }));
}
