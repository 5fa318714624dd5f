import { clean, numberOf } from './numbers';

/** Currencies whose countries write 8,42,350. */
const LAKH = new Set(['INR', 'NPR', 'BDT', 'BTN']);

interface AmountLook {
  /** Drops ".00" and keeps all other digits, as prices per unit and limits do; sums of money are whole cents. */
  short?: boolean;
  /** Keeps the small digits of what is worth less than 1, as rates of exchange do. */
  exact?: boolean;
}

/**
 * An amount as its currency groups it, without the currency; empty when there is none. A quantity, which has no currency,
 * and a price per unit (`short`) keep every digit that was typed.
 */
export function amountText(amount: unknown, currency?: string | null, { short = false, exact = false }: AmountLook = {}): string {
  const value = numberOf(amount);
  if (value === undefined) return '';
  const locale = LAKH.has(currency ?? '') ? 'en-IN' : 'en-US';
  const digits = currency ? minorDigits(currency) : 0;
  if (short || !currency) return format(locale, Number.isInteger(value) ? 0 : digits, 20).format(clean(value));
  if (exact) return format(locale, digits, Math.abs(value) < 1 ? 6 : Math.max(digits, 2)).format(value);
  return format(locale, digits, digits).format(toCoins(value, currency));
}

/** Plain digits as the currency groups them, each one kept: "1234.50" as "1,234.50". */
export function grouped(digits: string, currency?: string | null): string {
  const [whole, ...rest] = digits.split('.');
  return [whole.replace(LAKH.has(currency ?? '') ? /\B(?=(\d{2})*\d{3}$)/g : /\B(?=(\d{3})+$)/g, ','), ...rest].join('.');
}

/** The same so that nobody takes it for another number, whichever sign leads his decimals: "12,375.00", "12.3750". */
export function clearly(digits: string, currency?: string | null): string {
  const [whole, rest = ''] = digits.split('.');
  const decimals = rest.replace(/0+$/, '').padEnd(2, '0');
  return grouped(`${whole}.${decimals.length === 3 ? decimals + '0' : decimals}`, currency);
}

/** The least that the gateway takes, in rupees. */
export const GATEWAY_LEAST = 100;

/** An amount in the currency's smallest coins: cents for most, none below one yen. */
const coinsIn = (amount: number, currency?: string | null): number => Math.round(clean(amount * 10 ** minorDigits(currency ?? '')));

/** The nearest amount that can be paid. */
export const toCoins = (amount: number, currency?: string | null): number => coinsIn(amount, currency) / 10 ** minorDigits(currency ?? '');

/** Whether two amounts, typed or on record, are the same to the smallest coin. */
export const isSameAmount = (one: unknown, other: unknown, currency?: string | null): boolean =>
  toCoins(numberOf(one) ?? NaN, currency) === toCoins(numberOf(other) ?? NaN, currency);

export interface Sum {
  amount: number;
  currency: string;
}

/** As services send it, who may leave out either. */
interface SumSent {
  amount?: number | string | null;
  currency?: string | null;
}

/** "USD 1,720.00", inside a sentence or on a button, where no line ends between the two. Empty when the amount isn't known. */
export function sumText({ amount, currency }: SumSent): string {
  const text = amountText(amount, currency);
  return text && [currency, text].filter(Boolean).join('\u00a0');
}

/**
 * An amount that was converted, in four digits, since a rate of the day makes no more of them true: "INR 3,65,400". Above 1
 * it has no parts of a cent either: whoever writes a decimal comma would read "6.002" as six thousand.
 */
export function aboutText({ amount, currency }: Sum): string {
  const about = Number(amount.toPrecision(4));
  return [currency, amountText(Math.abs(about) < 1 ? about : toCoins(about, currency), currency, { short: true })].join('\u00a0');
}

/** What several amounts come to: a sum for each currency, in the order in which they come up. */
export function sumsOf(amounts: readonly SumSent[]): Sum[] {
  const sums = new Map<string, number>();
  for (const { amount, currency } of amounts) {
    const value = numberOf(amount);
    // Whole coins are added, so that the lines of an order come to its total, and 0.1 and 0.2 to 0.3.
    if (value) sums.set(currency ?? '', (sums.get(currency ?? '') ?? 0) + coinsIn(value, currency));
  }
  return [...sums].map(([currency, coins]) => ({ amount: coins / 10 ** minorDigits(currency), currency }));
}

/** The same for what is agreed to or owed: nothing where one amount isn't known, since the rest would read as all of it. */
export const wholeSumsOf: typeof sumsOf = amounts => (amounts.every(({ amount }) => numberOf(amount) !== undefined) ? sumsOf(amounts) : []);

/** Keeps what was worked out: making a format takes far longer than using it, and lists use few of them often. */
function once<A extends unknown[], R>(make: (...args: A) => R): (...args: A) => R {
  const made = new Map<string, R>();
  return (...args) => {
    const key = args.join();
    if (!made.has(key)) made.set(key, make(...args));
    return made.get(key)!;
  };
}
const format = once(
  (locale: string, minimumFractionDigits: number, maximumFractionDigits: number) =>
    new Intl.NumberFormat(locale, { minimumFractionDigits, maximumFractionDigits }),
);
/** Currencies that have no smaller coin, and those that have a thousand of them; all others have a hundred. */
const WHOLE = new Set('BIF CLP DJF GNF ISK JPY KMF KRW PYG RWF UGX UYI VND VUV XAF XOF XPF'.split(' '));
const THOUSANDTHS = new Set('BHD IQD JOD KWD LYD OMR TND'.split(' '));
/**
 * How many decimals a sum has. Phones don't agree on that, each by the year of its browser: the total of one would be refused by the
 * platform, or not be found again after a lost answer.
 */
export const minorDigits = (currency: string): number => (WHOLE.has(currency) ? 0 : THOUSANDTHS.has(currency) ? 3 : 2);
