import { fixRounding, numberOf } from './numbers';

/** Currencies whose amounts are grouped like 8,42,350. */
const LAKH = new Set(['INR', 'NPR', 'BDT', 'BTN']);

interface AmountFormat {
  /** Drops ".00" and keeps all other decimals, for unit prices and limits. Other amounts are rounded to cents. */
  short?: boolean;
  /** Keeps up to six decimals of an amount below 1, for exchange rates. */
  exact?: boolean;
}

/**
 * An amount with the digit groups of its currency, but without the currency. Empty if there is no amount. Quantities,
 * which have no currency, and unit prices (`short`) keep every digit that was typed.
 */
export function amountText(amount: unknown, currency?: string | null, { short = false, exact = false }: AmountFormat = {}): string {
  const value = numberOf(amount);
  if (value === undefined) return '';
  const locale = LAKH.has(currency ?? '') ? 'en-IN' : 'en-US';
  const digits = currency ? minorDigits(currency) : 0;
  if (short || !currency) return format(locale, Number.isInteger(value) ? 0 : digits, 20).format(fixRounding(value));
  if (exact) return format(locale, digits, Math.abs(value) < 1 ? 6 : Math.max(digits, 2)).format(value);
  return format(locale, digits, digits).format(roundAmount(value, currency));
}

/** Groups plain digits as the currency does, without changing any: "1234.50" becomes "1,234.50". */
export function grouped(digits: string, currency?: string | null): string {
  const [whole, ...rest] = digits.split('.');
  return [whole.replace(LAKH.has(currency ?? '') ? /\B(?=(\d{2})*\d{3}$)/g : /\B(?=(\d{3})+$)/g, ','), ...rest].join('.');
}

/** Like `grouped`, but clear also to readers who use a decimal comma, since there are never three decimals: "12,375.00", "12.3750". */
export function unambiguousDigits(digits: string, currency?: string | null): string {
  const [whole, rest = ''] = digits.split('.');
  const decimals = rest.replace(/0+$/, '').padEnd(2, '0');
  return grouped(`${whole}.${decimals.length === 3 ? decimals + '0' : decimals}`, currency);
}

/** The smallest payment that the payment gateway accepts, in rupees. */
export const GATEWAY_MINIMUM = 100;

/** An amount in the smallest unit of its currency: in cents for most, in whole yen for JPY. */
const toSmallestUnit = (amount: number, currency?: string | null): number =>
  Math.round(fixRounding(amount * 10 ** minorDigits(currency ?? '')));

/** Rounds an amount to the smallest unit of its currency. */
export const roundAmount = (amount: number, currency?: string | null): number =>
  toSmallestUnit(amount, currency) / 10 ** minorDigits(currency ?? '');

/** Whether two amounts, typed or stored, are the same in the smallest unit of their currency. */
export const isSameAmount = (one: unknown, other: unknown, currency?: string | null): boolean =>
  roundAmount(numberOf(one) ?? NaN, currency) === roundAmount(numberOf(other) ?? NaN, currency);

export interface Sum {
  amount: number;
  currency: string;
}

/** A sum from a response, where either part may be missing. */
interface PartialSum {
  amount?: number | string | null;
  currency?: string | null;
}

/** "USD 1,720.00", with a non-breaking space, so that no line ends inside it. Empty if the amount isn't known. */
export function sumText({ amount, currency }: PartialSum): string {
  const text = amountText(amount, currency);
  return text && [currency, text].filter(Boolean).join('\u00a0');
}

/**
 * A converted amount with four significant digits, since a daily exchange rate isn't more exact: "INR 3,65,400". Above 1
 * it has no fractions of a cent, because a reader who uses a decimal comma would take "6.002" for six thousand.
 */
export function approximateText({ amount, currency }: Sum): string {
  const about = Number(amount.toPrecision(4));
  return [currency, amountText(Math.abs(about) < 1 ? about : roundAmount(about, currency), currency, { short: true })].join('\u00a0');
}

/** Adds up amounts: one sum for each currency, in the order in which the currencies first appear. */
export function sumsOf(amounts: readonly PartialSum[]): Sum[] {
  const sums = new Map<string, number>();
  for (const { amount, currency } of amounts) {
    const value = numberOf(amount);
    // Adds whole cents, so that the lines of an order add up to its total, and 0.1 and 0.2 to 0.3.
    if (value) sums.set(currency ?? '', (sums.get(currency ?? '') ?? 0) + toSmallestUnit(value, currency));
  }
  return [...sums].map(([currency, cents]) => ({ amount: cents / 10 ** minorDigits(currency), currency }));
}

/** Like `sumsOf`, but empty if any amount is unknown: for debts and agreements, where a part would be taken for the whole. */
export const completeSumsOf: typeof sumsOf = amounts =>
  amounts.every(({ amount }) => numberOf(amount) !== undefined) ? sumsOf(amounts) : [];

/** Caches the results of a function: creating a format takes far longer than using it, and lists use the same few often. */
function cached<A extends unknown[], R>(make: (...args: A) => R): (...args: A) => R {
  const made = new Map<string, R>();
  return (...args) => {
    const key = args.join();
    if (!made.has(key)) made.set(key, make(...args));
    return made.get(key)!;
  };
}
const format = cached(
  (locale: string, minimumFractionDigits: number, maximumFractionDigits: number) =>
    new Intl.NumberFormat(locale, { minimumFractionDigits, maximumFractionDigits }),
);
/** Currencies without decimals, and those with three. All others have two. */
const WITHOUT_DECIMALS = new Set('BIF CLP DJF GNF ISK JPY KMF KRW PYG RWF UGX UYI VND VUV XAF XOF XPF'.split(' '));
const WITH_THREE_DECIMALS = new Set('BHD IQD JOD KWD LYD OMR TND'.split(' '));
/**
 * The number of decimals of a currency. The browser's own data isn't used, because it differs with the browser's age: the
 * server could refuse a total, or the app might not find a payment again after a lost response.
 */
export const minorDigits = (currency: string): number => (WITHOUT_DECIMALS.has(currency) ? 0 : WITH_THREE_DECIMALS.has(currency) ? 3 : 2);
