const isDigit = (code: number): boolean => /\p{Nd}/u.test(String.fromCodePoint(code));

/** Every script has its ten digits in a row: ४ is 4. */
function latin(digit: string): string {
  const code = digit.codePointAt(0)!;
  let before = 0;
  while (isDigit(code - before - 1)) before++;
  return String(before % 10);
}

/** What of a text may be a number, as it was written: "1.234,50" of "€ 1.234,50 / MT", nothing of what stands around it. */
export function numberPart(text: string): string {
  const plain = text.replace(/(?![0-9])\p{Nd}/gu, latin).replace(/٫/g, '.');
  return (/\d[\d.,\s'’]*|[.,]\d*$|[.,]\d+/.exec(plain)?.[0] ?? '').replace(/[^\d.,]/g, '');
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
 * The number that somebody means with a text, in plain digits: "842350.5" for 8,42,350.5, "1234.50" for 1.234,50 and for
 * 1234,50. Empty when there is none. Only where a text can be read in two ways, as 12,375, the phone's own sign decides.
 */
export function readNumber(text: string, sign = decimalSign()): string {
  const typed = numberPart(text).replace(/[.,]+$/, '');
  const marks = typed.replace(/\d/g, '');
  const last = marks.at(-1) ?? '';
  const isGrouped =
    marks.length > 1
      ? marks.split(last).length > 2 && /^\d{1,3}([.,]\d{2,3})*[.,]\d{3}$/.test(typed)
      : last !== sign && /^[1-9]\d{0,2}[.,]\d{3}$/.test(typed);
  // Of two different signs the last one leads the decimals, of several equal ones that are no groups the first.
  const at = isGrouped || !marks ? typed.length : new Set(marks).size > 1 ? typed.lastIndexOf(last) : typed.indexOf(last);
  const [whole, rest] = [typed.slice(0, at), typed.slice(at)].map(part => part.replace(/[.,]/g, ''));
  if (!whole && !rest) return '';
  return (whole.replace(/^0+(?=\d)/, '') || '0') + (rest && `.${rest}`);
}

/** A number in plain digits, all that it has, and without the dust of binary fractions: 0.1 + 0.2 is 0.3. */
export const plainNumber = (value: number): string => clean(value).toLocaleString('en', { useGrouping: false, maximumFractionDigits: 20 });

export const clean = (value: number): number => Number(value.toPrecision(15));
