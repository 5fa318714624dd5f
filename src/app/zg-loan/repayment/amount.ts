import { sumText, toCoins } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { translate } from '@app/core/words';

/** What an amount may be, and what is said when it is more or less. */
export interface Bound {
  least?: number | string;
  most?: number | string;
  word: string;
}

/** How many payments it takes when one may not be as large as all that is due. */
export const inParts = (due: number, most: number, currency = 'INR'): string =>
  translate('repaid-in-parts', { most: sumText({ amount: most, currency }), count: Math.ceil(due / most) });

/** Both kinds of repayment show, check and send the amount that this lets through. The first bound that it breaks counts. */
export function brokenBound(amount: number, bounds: readonly Bound[], currency = 'INR'): Bound | undefined {
  const coins = toCoins(amount, currency);
  // What can't be paid to the last digit isn't rounded without a word.
  if (coins !== amount) return { word: 'too-many-decimals' };
  return bounds.find(({ least, most }) => coins > (numberOf(most) ?? Infinity) || coins < (numberOf(least) ?? -Infinity));
}
