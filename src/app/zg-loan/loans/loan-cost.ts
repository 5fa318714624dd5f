import { lenderDay } from '@app/core/dates';
import { toCoins } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { Failure } from '@app/core/server-message';
import { translate } from '@app/core/words';
import type { FinancialProductEntry, LoanTerms } from '@app/records/credit';

export interface LoanCost {
  amount: number;
  /** In per cent of the amount, however long the loan runs. */
  rate: number;
  interest: number;
  charges: { name?: string; amount: number }[];
  repay: number;
  /** The day by which it is paid back, if it is paid out today. */
  due: string;
}

/** What the lender asks for, in numbers. Without one of them nobody can say what the loan costs, and the page says so. */
export function termsOf(sent: LoanTerms): LoanTerms {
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

/** What a loan costs and when it is due. The page shows it, checks it and sends it, so that all three are the same. */
export function costOfLoan(
  { interestAmount, additionalCharges }: Pick<LoanTerms, 'interestAmount' | 'additionalCharges'>,
  { amount, days, currency }: { amount: number; days: number; currency: string },
  now = Date.now(),
): LoanCost {
  // The lender counts in whole per cent.
  const rate = Math.trunc(Number(interestAmount)) || 0;
  const charges = additionalCharges ?? [];
  const interest = toCoins((amount * rate) / 100, currency);
  const parts = [amount, interest, ...charges.map(charge => charge.amount)];
  // Whoever is east of the lender has their next day already, and would be late on the one that they read.
  const due = lenderDay(now + days * 864e5);
  return { amount, rate, interest, charges, repay: totalOf(parts, currency), due };
}

/** What being late costs, as far as the lender has said it. */
export const lateText = ({ additionalData }: Pick<LoanTerms, 'additionalData'>): string => {
  const rate = numberOf(additionalData?.overduePenaltyPct);
  return rate === undefined ? translate('charges-may-be-added') : translate('late-rate', { rate: String(rate) });
};

/** What amounts in one currency come to, in whole cents. */
export const totalOf = (amounts: readonly (number | string | null | undefined)[], currency?: string): number =>
  toCoins(
    amounts.reduce<number>((sum, amount) => sum + (numberOf(amount) ?? 0), 0),
    currency,
  );

export interface NextLoan {
  /** 1 for a business that has had none. */
  number: number;
  /** The most that it may be; missing when nobody has set it. */
  most?: number;
}

/** How much the next loan of a business may be: each of the first three has a limit of its own. */
export function nextLoan(entry: FinancialProductEntry | undefined, taken: number | undefined): NextLoan {
  const number = Number(taken) + 1;
  const { one, two, three } = entry?.loansLimit ?? {};
  const { tfAmount, limit } = entry?.transcationDetail ?? {};
  if (number > 3) return { number, most: tfAmount === undefined ? limit : Math.min(tfAmount, limit ?? tfAmount) };
  return { number, most: { 1: one, 2: two, 3: three }[number] ?? tfAmount };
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

/** What the form begins with. */
export const firstAmount = ({ additionalData }: LoanTerms, { most }: Bounds, currency: string): number =>
  Math.max(100, toCoins((most * (additionalData?.defaultRequestePercentageForSlider ?? 100)) / 100, currency));
