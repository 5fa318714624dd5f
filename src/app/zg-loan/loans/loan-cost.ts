import { lenderDay } from '@app/core/dates';
import { roundAmount } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { Failure } from '@app/core/server-message';
import { translate } from '@app/core/words';
import type { FinancialProductEntry, LoanTerms } from '@app/records/credit';

export interface LoanCost {
  amount: number;
  /** The interest as a percentage of the amount, whatever the duration. */
  rate: number;
  interest: number;
  charges: { name?: string; amount: number }[];
  repay: number;
  /** The due date, if the loan is paid out today. */
  due: string;
}

/** The lender's terms with all values as numbers. If one of them is missing, the cost is unknown and the page shows an error. */
export function normalizeTerms(sent: LoanTerms): LoanTerms {
  const number = (value: unknown): number => {
    const known = numberOf(value);
    if (known === undefined) throw new Failure(500);
    return known;
  };
  return {
    ...sent,
    minPrincipal: number(sent.minPrincipal),
    maxCap: number(sent.maxCap),
    minDurationInDays: number(sent.minDurationInDays),
    maxDurationInDays: number(sent.maxDurationInDays),
    interestAmount: number(sent.interestAmount),
    additionalCharges: sent.additionalCharges?.map(charge => ({ ...charge, amount: number(charge.amount) })),
  };
}

/** The cost and due date of a loan. The same result is shown, checked and sent. */
export function costOfLoan(
  { interestAmount, additionalCharges }: Pick<LoanTerms, 'interestAmount' | 'additionalCharges'>,
  { amount: typed, days, currency }: { amount: number; days: number; currency: string },
  now = Date.now(),
): LoanCost {
  const amount = roundAmount(typed, currency);
  // The lender ignores fractions of a per cent.
  const rate = Math.trunc(Number(interestAmount)) || 0;
  const charges = additionalCharges ?? [];
  const interest = roundAmount((amount * rate) / 100, currency);
  const parts = [amount, interest, ...charges.map(charge => charge.amount)];
  // In the lender's time zone. Further east it is already the next day, and a repayment on that date would be late.
  const due = lenderDay(now + days * 864e5);
  return { amount, rate, interest, charges, repay: totalOf(parts, currency), due };
}

/** The cost of a late repayment, as far as the lender has specified it. */
export const lateFeeText = ({ additionalData }: Pick<LoanTerms, 'additionalData'>): string => {
  const rate = numberOf(additionalData?.overduePenaltyPct);
  return rate === undefined ? translate('charges-may-be-added') : translate('late-rate', { rate: String(rate) });
};

/** The sum of amounts in one currency, rounded to its smallest unit. */
export const totalOf = (amounts: readonly (number | string | null | undefined)[], currency?: string): number =>
  roundAmount(
    amounts.reduce<number>((sum, amount) => sum + (numberOf(amount) ?? 0), 0),
    currency,
  );

export interface NextLoan {
  /** 1 for a business that has not had a loan yet. */
  number: number;
  /** The highest possible amount; missing when no limit is set. */
  most?: number;
}

/** The number and the highest amount of the business's next loan. Each of the first three loans has its own limit. */
export function nextLoan(credit: FinancialProductEntry | undefined, taken: number | undefined): NextLoan {
  const number = Number(taken) + 1;
  const { one, two, three } = credit?.loansLimit ?? {};
  // `tfAmount` is the part of the limit that trade loans may use.
  const { tfAmount, limit } = credit?.transcationDetail ?? {};
  if (number > 3) return { number, most: tfAmount === undefined ? limit : Math.min(tfAmount, limit ?? tfAmount) };
  return { number, most: [one, two, three][number - 1] ?? tfAmount };
}

export interface Bounds {
  least: number;
  most: number;
}
export const boundsOf = ({ minPrincipal, maxCap }: LoanTerms, most: number | undefined): Bounds => ({
  least: minPrincipal,
  most: most !== undefined && most < maxCap ? most : maxCap,
});
export const isWithin = (amount: number | null | undefined, { least, most }: Bounds): boolean =>
  !!amount && amount >= least && amount <= most;

/** The initial amount in the form: the lender's usual share of the highest amount, but at least 100. */
export function initialAmount({ additionalData }: LoanTerms, { least, most }: Bounds, currency: string): number {
  const share = additionalData?.defaultRequestePercentageForSlider ?? 100;
  const usual = roundAmount((most * share) / 100, currency);
  return Math.min(most, Math.max(100, least, usual));
}
