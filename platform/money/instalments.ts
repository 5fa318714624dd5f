import { roundAmount } from '@app/core/money';
import type { OrderRow } from '../orders/orders';
import { payableAmountOf } from './ledger';
import { unpaidAmountOf } from './payments';

const DAY = 864e5;

/** The instalments of an order: what of each is in progress (`sent`) and still to pay (`open`). Payments fill the earliest first. */
export function instalmentsOf(order: OrderRow) {
  const { grandTotal, currencyCode: currency, paymentDueDate, isInHalves } = order;
  // Without an agreed day, nothing is late.
  const last = Date.parse(paymentDueDate ?? '');
  const half = roundAmount(grandTotal / 2, currency);
  const parts = isInHalves
    ? [
        { amount: half, at: last - 10 * DAY },
        { amount: roundAmount(grandTotal - half, currency), at: last },
      ]
    : [{ amount: grandTotal, at: last }];
  const fill = (money: number) =>
    parts.map(({ amount }) => {
      const part = Math.min(amount, money);
      money = roundAmount(money - part, currency);
      return part;
    });
  const paid = fill(roundAmount(grandTotal - unpaidAmountOf(order), currency));
  const sentOrPaid = fill(roundAmount(grandTotal - payableAmountOf(order), currency));
  return parts.map(({ amount, at }, i) => ({
    amount,
    paidAmount: paid[i],
    sent: roundAmount(sentOrPaid[i] - paid[i], currency),
    open: roundAmount(amount - sentOrPaid[i], currency),
    paymentDueDate: at ? new Date(at).toISOString() : undefined,
  }));
}

/** The due day of the next part of an order, if the rest is due later. */
export function partDueDateOf(order: OrderRow): string | undefined {
  const open = instalmentsOf(order).filter(part => part.open > 0);
  return open.length > 1 ? open[0].paymentDueDate : undefined;
}
