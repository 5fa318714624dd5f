import { toCoins } from '@app/core/money';

/** What an amount may be, and what is said when it is more or less. */
export interface Bound {
  least?: number | string;
  most?: number | string;
  word: string;
}

/** Both kinds of repayment show, check and send the amount that this lets through. The first bound that it breaks counts. */
export function brokenBound(amount: number, bounds: readonly Bound[], currency = 'INR'): Bound | undefined {
  const coins = toCoins(amount, currency);
  return bounds.find(({ least, most }) => (most !== undefined && coins > Number(most)) || (least !== undefined && coins < Number(least)));
}
