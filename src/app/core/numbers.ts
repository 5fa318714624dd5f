const isDigit = (code: number): boolean => /\p{Nd}/u.test(String.fromCodePoint(code));

/** The value of a digit in any script: ४ is 4. Unicode has the ten digits of each script in a row. */
function latin(digit: string): string {
  const code = digit.codePointAt(0)!;
  let before = 0;
  while (isDigit(code - before - 1)) before++;
  return String(before % 10);
}

/** Replaces the digits of all scripts by 0 to 9. */
export const latinDigits = (text: string): string => text.replace(/(?![0-9])\p{Nd}/gu, latin);

/** The part of a text that may be a number, as it was written: "1.234,50" of "€ 1.234,50 / MT". */
export function numberPart(text: string): string {
  const plain = latinDigits(text)
    // Arabic and Chinese keyboards have their own points and commas.
    .replace(/[٫．。]/g, '.')
    .replace(/[،，]/g, ',')
    // The point of "Rs.500" belongs to the word.
    .replace(/[\p{L}\p{M}][.,]+/gu, ' ');
  const part = /[.,]?\d+(?:[.,]+\d+|[\s'’٬]\d{2,3}(?!\d))*[.,]*|[.,]$/.exec(plain)?.[0] ?? '';
  return part.replace(/[^\d.,]/g, '');
}

/** The decimal separator of this phone. Its number keypad may have no other. */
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
 * The numbers that a typed text may mean, in plain digits, the likeliest first: "842350.5" for 8,42,350.5, "1234.50" for
 * 1.234,50. If the text can be read in two ways, such as 12,375, the phone's own decimal separator says which one is likelier.
 */
export function possibleNumbers(text: string, phoneSign = decimalSign()): string[] {
  const written = numberPart(text).replace(/([.,])\1+/g, '$1');
  const typed = written.replace(/[.,]+$/, '');
  const signs = typed.replace(/\d/g, '');
  const lastSign = signs.at(-1) ?? '';
  const whole = digitsOf(typed);
  if (!whole) return [];
  if (!signs) return [whole];
  const withDecimalsFrom = (place: number): string => digitsOf(typed.slice(0, place), typed.slice(place));

  const hasBothSigns = new Set(signs).size > 1;
  if (hasBothSigns) {
    // There may be many group separators, but only one decimal separator.
    const isOnce = signs.indexOf(lastSign) === signs.length - 1;
    const otherSign = lastSign === ',' ? '.' : ',';
    return [withDecimalsFrom(typed.lastIndexOf(isOnce ? lastSign : otherSign))];
  }

  const decimal = withDecimalsFrom(typed.indexOf(lastSign));
  if (signs.length > 1) {
    const isGrouped = /^\d{1,3}([.,]\d{2,3})*[.,]\d{3}$/.test(typed);
    if (isGrouped) return [whole];
    // Either a digit was deleted from a group, or a separator was typed by mistake.
    return /[.,]\d{2}/.test(typed) ? [whole, decimal] : [decimal, whole];
  }

  // There is one separator. In 12,375 it may separate a group or the decimals, in 1234,50 only the decimals.
  const canBeGroup = /^[1-9]\d{0,2}[.,]/.test(typed);
  if (!canBeGroup) return [decimal];
  const isLikeGroup = /[.,]\d{3}$/.test(typed);
  // In "6,450." the point must be the decimal separator, so the comma separates groups.
  const isGroup = isLikeGroup && (lastSign !== phoneSign || (written !== typed && written.at(-1) !== lastSign));
  if (isGroup) return [whole, decimal];
  return isLikeGroup || lastSign !== phoneSign ? [decimal, whole] : [decimal];
}

function digitsOf(whole: string, rest = ''): string {
  const [before, behind] = [whole, rest].map(part => part.replace(/[.,]/g, ''));
  return before || behind ? (before.replace(/^0+(?=\d)/, '') || '0') + (behind && `.${behind}`) : '';
}

/** The likeliest number that a typed text means, in plain digits. Empty if there is none. */
export const readNumber = (text: string, phoneSign?: string): string => possibleNumbers(text, phoneSign)[0] ?? '';

/** A number in plain digits with all its decimals, but without the rounding errors of binary fractions: 0.1 + 0.2 is 0.3. */
export const plainNumber = (value: number): string =>
  fixRounding(value).toLocaleString('en', { useGrouping: false, maximumFractionDigits: 20 });

export const fixRounding = (value: number): number => Number(value.toPrecision(15));

/**
 * A number from a response, which some services send as a text: 200, "200", "1,234.50". Undefined if it is missing or
 * can't be read, because an unknown number isn't 0.
 */
export function numberOf(value: unknown): number | undefined {
  const number = typeof value === 'string' && /\d/.test(value) ? Number(value.replace(/,/g, '')) : value;
  return typeof number === 'number' && Number.isFinite(number) ? number : undefined;
}

/** The last four digits, by which people recognise an account or a phone. Some services send account numbers as numbers. */
export const lastFour = (number: string | number | null | undefined): string => String(number ?? '').slice(-4);

/** The number of rows of a list, whose service may leave out `count`. */
export const countOf = ({ count, data }: { count?: unknown; data?: readonly unknown[] | null }): number =>
  numberOf(count) ?? data?.length ?? 0;
