import { dayOf, lenderDay } from '@app/core/days';
import { toCoins } from '@app/core/money';
import type { PaymentRow } from '../money/payments';
import { world } from '../world';

/** Who lends here: its name, and the number by which the app knows it. */
export const LENDER = 'Verdalis Capital';
export const LENDER_ID = 18;

/** What a loan for a trade costs: per cent of it, and a fee for each. The price list and the papers say the same. */
export const TERMS = { INR: { interest: 3, fee: 1500, least: 10000 }, USD: { interest: 4, fee: 40, least: 500 } };
/** Per cent a month of what is late, of every loan. */
export const LATE = 2;

/** Whether a due day is over in India, where the lender is. Without a day nothing is late. */
export const isPast = (due: string | undefined): boolean => !!due && dayOf(due) < lenderDay(world.now());

/** What being late has cost so far. It grows with each day on which something of the debt itself is left. */
export function lateCharge(debt: number, due: string, repaid: readonly PaymentRow[], currency: string): number {
  const dayNo = (time: string | number) => Date.parse(lenderDay(time)) / 864e5;
  const lateSince = (time: string) => Math.max(0, dayNo(world.now()) - Math.max(dayNo(time), dayNo(due)));
  let left = debt;
  let late = left * lateSince(due);
  for (const { amount, paymentDate } of repaid) {
    const part = Math.min(left, amount);
    left -= part;
    late -= part * lateSince(paymentDate);
  }
  return toCoins((late * LATE) / 100 / 30, currency);
}
