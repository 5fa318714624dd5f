const isDigit = (code: number): boolean => /\p{Nd}/u.test(String.fromCodePoint(code));

/** Every script has its ten digits in a row: ४ is 4. */
function latin(digit: string): string {
  const code = digit.codePointAt(0)!;
  let before = 0;
  while (isDigit(code - before - 1)) before++;
  return String(before % 10);
}

/** Digits of every script as 0 to 9. */
export const latinDigits = (text: string): string => text.replace(/(?![0-9])\p{Nd}/gu, latin);

/** What of a text may be a number, as it was written: "1.234,50" of "€ 1.234,50 / MT", nothing of what stands around it. */
export function numberPart(text: string): string {
  const plain = latinDigits(text)
    // Keyboards for Arabic and Chinese have signs of their own.
    .replace(/[٫．。]/g, '.')
    .replace(/[،，]/g, ',')
    // The point of "Rs.500" belongs to the word.
    .replace(/[\p{L}\p{M}][.,]+/gu, ' ');
  const part = /[.,]?\d+(?:[.,]+\d+|[\s'’٬]\d{2,3}(?!\d))*[.,]*|[.,]$/.exec(plain)?.[0] ?? '';
  return part.replace(/[^\d.,]/g, '');
}

/** The decimal sign of this phone, and of its keypad, which may have no other. */
export function decimalSign(): string {
  const own = typeof navigator === 'undefined' ? undefined : navigator.language;
  try {
    const sign = new Intl.NumberFormat(own).formatToParts(1.5).find(part => part.type === 'decimal')?.value;
    return sign === ',' ? ',' : '.';
  } catch {
    return '.';
  }
}

/**
 * What somebody may mean with a text, in plain digits, the likeliest first: "842350.5" for 8,42,350.5, "1234.50" for 1.234,50.
 * The whole text decides. Only where it can be read in two ways, as 12,375, the phone's own sign says which one is likelier.
 */
export function readings(text: string, sign = decimalSign()): string[] {
  const written = numberPart(text).replace(/([.,])\1+/g, '$1');
  const typed = written.replace(/[.,]+$/, '');
  const signs = typed.replace(/\d/g, '');
  const last = signs.at(-1) ?? '';
  const whole = digitsOf(typed);
  if (!whole) return [];
  if (!signs) return [whole];
  const from = (place: number): string => digitsOf(typed.slice(0, place), typed.slice(place));
  if (new Set(signs).size > 1) {
    // Groups may be many, the decimals begin once.
    const isOnce = signs.indexOf(last) === signs.length - 1;
    return [from(typed.lastIndexOf(isOnce ? last : last === ',' ? '.' : ','))];
  }
  const decimal = from(typed.indexOf(last));
  if (signs.length > 1) {
    if (/^\d{1,3}([.,]\d{2,3})*[.,]\d{3}$/.test(typed)) return [whole];
    // Groups of which a digit was taken away, or a sign that slipped in.
    return /[.,]\d{2}/.test(typed) ? [whole, decimal] : [decimal, whole];
  }
  if (!/^[1-9]\d{0,2}[.,]/.test(typed)) return [decimal];
  const isLikeGroup = /[.,]\d{3}$/.test(typed);
  // In "6,450." the point has its own meaning, so the comma has the other one.
  const isGroup = isLikeGroup && (last !== sign || (written !== typed && written.at(-1) !== last));
  if (isGroup) return [whole, decimal];
  return isLikeGroup || last !== sign ? [decimal, whole] : [decimal];
}

function digitsOf(whole: string, rest = ''): string {
  const [before, behind] = [whole, rest].map(part => part.replace(/[.,]/g, ''));
  return before || behind ? (before.replace(/^0+(?=\d)/, '') || '0') + (behind && `.${behind}`) : '';
}

/** The number that somebody means with a text, in plain digits. Empty when there is none. */
export const readNumber = (text: string, sign?: string): string => readings(text, sign)[0] ?? '';

/** A number in plain digits, all that it has, and without the dust of binary fractions: 0.1 + 0.2 is 0.3. */
export const plainNumber = (value: number): string => clean(value).toLocaleString('en', { useGrouping: false, maximumFractionDigits: 20 });

export const clean = (value: number): number => Number(value.toPrecision(15));

/**
 * A number of a record, which some services send as a text: 200, "200", "1,234.50". Nothing when there is none or it can't
 * be read; then it isn't known, which is something else than 0.
 */
export function numberOf(value: unknown): number | undefined {
  const number = typeof value === 'string' && /\d/.test(value) ? Number(value.replace(/,/g, '')) : value;
  return typeof number === 'number' && Number.isFinite(number) ? number : undefined;
}

/** The end by which people know an account or a phone. Some services send the number of an account as a number. */
export const lastFour = (number: string | number | null | undefined): string => String(number ?? '').slice(-4);

/** How many rows a list has, whose service may leave the number out. */
export const countOf = ({ count, data }: { count?: unknown; data?: readonly unknown[] | null }): number =>
  numberOf(count) ?? data?.length ?? 0;
