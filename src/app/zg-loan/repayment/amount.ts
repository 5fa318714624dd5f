import { sumText, toCoins } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { Failure } from '@app/core/server-message';
import { translate } from '@app/core/words';
import type { LoanSummaryRecord } from '@app/records/credit';

/** What an amount may be, and what is said when it is more or less. */
export interface Bound {
  least?: number | string;
  most?: number | string;
  word: string;
}

/** What is still owed. A lender who doesn't say it hasn't said that nothing is. */
export function owedOf({ dueAmount }: LoanSummaryRecord): number {
  const owed = numberOf(dueAmount);
  if (owed === undefined) throw new Failure(500);
  return owed;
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
