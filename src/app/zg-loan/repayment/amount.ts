import { sumText, roundAmount } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { Failure } from '@app/core/server-message';
import { translate } from '@app/core/words';
import type { LoanSummaryRecord } from '@app/records/credit';

/** A limit of an amount. `word` is the translation key of the error message, or a name for which the page writes its own. */
export interface Bound {
  least?: number | string;
  most?: number | string;
  word: string;
}

/** The amount due. Throws when the lender's response lacks it, because unknown doesn't mean 0. */
export function owedOf({ dueAmount }: LoanSummaryRecord): number {
  const owed = numberOf(dueAmount);
  if (owed === undefined) throw new Failure(500);
  return owed;
}

/** Says how many payments are needed when the amount due exceeds the limit of one payment. */
export const partsText = (due: number, most: number, currency = 'INR'): string =>
  translate('repaid-in-parts', { most: sumText({ amount: most, currency }), count: Math.ceil(due / most) });

/** The first limit that an amount violates. */
export function brokenBound(amount: number, bounds: readonly Bound[], currency = 'INR'): Bound | undefined {
  const rounded = roundAmount(amount, currency);
  // An amount with too many decimals is refused, because rounding it would change it unnoticed.
  if (rounded !== amount) return { word: 'too-many-decimals' };
  return bounds.find(({ least, most }) => amount > (numberOf(most) ?? Infinity) || amount < (numberOf(least) ?? -Infinity));
}
