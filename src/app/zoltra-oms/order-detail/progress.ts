import { fullDate } from '@app/core/dates';
import { amountText } from '@app/core/money';
import { translate } from '@app/core/words';
import type { OmsOrderDetail, OrderStep } from '@app/records/orders';
import { type Side, SIDES } from '../order-sides';

/** One stop on the way of an order: what happened, what waits, what comes. */
export interface Stop {
  state: 'done' | 'now' | 'next';
  title: string;
  text: string;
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
};

/** What waits, by how the order stands for the reader, and what will come after it. */
const NOW: Record<string, [title: string, text: string]> = {
  'Order Initiated': ['wait-for-answer', 'wait-for-answer-text'],
  'Order Pending': ['answer-the-order', 'answer-the-order-text'],
  'Closure Initiated': ['wait-for-closure', 'wait-for-closure-text'],
  'Closure Pending': ['confirm-the-closure', 'confirm-the-closure-text'],
  'Amendment Pending': ['decide-the-change', 'decide-the-change-text'],
};

/** The road of an order from its first day to its closure, as one side reads it. */
export function stopsOf(detail: OmsOrderDetail, side: Side): Stop[] {
  const { order_data, customer_data, vendor_data, createdAt, steps, payments } = detail;
  const status = order_data[SIDES[side].status];
  const name = (id: string) => (id === detail.customerOrganizationId ? customer_data : vendor_data).business_name;
  const creator = order_data.tradeType === 'Buy' ? detail.customerOrganizationId : detail.vendorOrganizationId;
  const past = steps?.length ? steps : [{ action: 'created' as const, organizationId: creator, at: createdAt }];
  const happened = [
    ...past.map(({ action, at, organizationId }) => ({ at, title: translate(DONE[action]), more: name(organizationId) })),
    ...(payments ?? [])
      .filter(payment => payment.paymentStatus === 'Accepted')
      .map(({ paymentDate, amount, currencyCode }) => ({
        at: paymentDate ?? '',
        title: translate('payment-made'),
        more: amountLine(amount, currencyCode),
      })),
  ].sort((a, b) => a.at.localeCompare(b.at));
  const stops: Stop[] = happened.map(({ at, title, more }) => ({
    state: 'done',
    title,
    text: [fullDate(at), more].filter(Boolean).join(' · '),
  }));

  const now = NOW[status];
  const isDue = (order_data.paymentDueAmount ?? 0) > 0;
  if (now) stops.push({ state: 'now', title: translate(now[0]), text: translate(now[1], { name: partnerOf(detail, side) }) });
  else if (status === 'Order Confirmed' && isDue) {
    const by = order_data.paymentDueDate && translate('by {date}', { date: fullDate(order_data.paymentDueDate) });
    stops.push({ state: 'now', title: translate(side === 'purchase' ? 'pay-the-balance' : 'wait-for-payment'), text: by || '' });
  } else if (status === 'Order Confirmed')
    stops.push({ state: 'now', title: translate('close-the-order'), text: translate('both-sides-close') });
  const isOpen = !!now || status === 'Order Confirmed';
  if (isOpen && stops.at(-1)!.title !== translate('close-the-order') && !status.startsWith('Closure'))
    stops.push({ state: 'next', title: translate('order-closed'), text: translate('both-sides-close') });
  return stops;
}

const partnerOf = (detail: OmsOrderDetail, side: Side): string => detail[SIDES[side].partner].business_name;
const amountLine = (amount?: number, currency?: string): string => (amount ? [currency, amountText(amount, currency)].join(' ') : '');
