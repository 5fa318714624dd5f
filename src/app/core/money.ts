/** Currencies whose countries write 8,42,350. */
const LAKH = new Set(['INR', 'NPR', 'BDT', 'BTN']);

export interface AmountLook {
  /** Drops ".00", as prices per unit and limits do; sums of money keep it. */
  short?: boolean;
}

/** An amount as its currency groups it, without the currency; empty when there is none. */
export function amountText(amount: unknown, currency?: string | null, { short = false }: AmountLook = {}): string {
  const value = typeof amount === 'string' ? Number(amount.replace(/,/g, '') || NaN) : amount;
  if (typeof value !== 'number' || !Number.isFinite(value)) return '';
  const digits = currency ? minorDigits(currency) : 0;
  const plain = short ? Number.isInteger(value) : !currency;
  return new Intl.NumberFormat(LAKH.has(currency ?? '') ? 'en-IN' : 'en-US', {
    minimumFractionDigits: plain ? 0 : digits,
    maximumFractionDigits: Math.max(digits, 2),
  }).format(value);
}

function minorDigits(currency: string): number {
  try {
    return new Intl.NumberFormat('en', { style: 'currency', currency }).resolvedOptions().maximumFractionDigits ?? 2;
  } catch {
    return 2;
  }
}
