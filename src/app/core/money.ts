/** Currencies whose countries write 8,42,350. */
const LAKH = new Set(['INR', 'NPR', 'BDT', 'BTN']);

export interface AmountLook {
  /** Drops ".00", as prices per unit and limits do; sums of money keep it. */
  short?: boolean;
  /** Keeps the small digits of what is worth less than 1, as rates do. */
  exact?: boolean;
}

/** An amount as its currency groups it, without the currency; empty when there is none. */
export function amountText(amount: unknown, currency?: string | null, { short = false, exact = false }: AmountLook = {}): string {
  const value = typeof amount === 'string' ? Number(amount.replace(/,/g, '') || NaN) : amount;
  if (typeof value !== 'number' || !Number.isFinite(value)) return '';
  const digits = currency ? minorDigits(currency) : 0;
  const plain = short ? Number.isInteger(value) : !currency;
  const most = exact && Math.abs(value) < 1 ? 6 : Math.max(digits, 2);
  return format(LAKH.has(currency ?? '') ? 'en-IN' : 'en-US', plain ? 0 : digits, most).format(value);
}

export interface Sum {
  amount: number;
  currency: string;
}

/** What several amounts come to: a sum for each currency, in the order in which they come up. */
export function sumsOf(amounts: readonly { amount?: number | string | null; currency?: string | null }[]): Sum[] {
  const sums = new Map<string, number>();
  for (const { amount, currency } of amounts) {
    const value = Number(amount);
    // Whole cents are added, so that 0.1 and 0.2 come to 0.3.
    if (value) sums.set(currency ?? '', (sums.get(currency ?? '') ?? 0) + Math.round(value * 10 ** minorDigits(currency ?? '')));
  }
  return [...sums].map(([currency, amount]) => ({ amount: amount / 10 ** minorDigits(currency), currency }));
}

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
const minorDigits = once((currency: string): number => {
  try {
    return new Intl.NumberFormat('en', { style: 'currency', currency }).resolvedOptions().maximumFractionDigits ?? 2;
  } catch {
    return 2;
  }
});
