import type { Profile } from '@app/records/people';

/** Under which name and number a business is known, or was when its papers were checked. */
export interface KnownAs {
  organization_name?: string;
  /** Its registration as an importer or exporter. */
  ie_number?: string | null;
}

/** A digit of any script, such as "२", as a Latin one: they stand in rows of ten. */
function latinDigit(digit: string): string {
  let value = 0;
  while (/^\p{Nd}$/u.test(String.fromCodePoint(digit.codePointAt(0)! - value - 1))) value++;
  return String(value % 10);
}

/** Capitals, spaces, punctuation and the script of digits make no other name, and nor does what nobody sees. */
export const plain = (text: string | null | undefined): string =>
  (text ?? '')
    .normalize('NFKC')
    .toLowerCase()
    .replace(/\p{Nd}/gu, latinDigit)
    .replace(/[\p{P}\p{Z}\p{C}\p{Default_Ignorable_Code_Point}\u2800]/gu, '');

/** Each letter before those of other alphabets, and the digits, that look like it, be it as a capital. */
const LOOKS = [
  'aаαɑ',
  'bвβ',
  'cс',
  'dԁđ',
  'eеε',
  'hнһη',
  'il1|ıłіӏι',
  'jј',
  'kкκ',
  'mмμ',
  'oо0øο',
  'pрρ',
  'rгʀ',
  'sѕ5',
  'tтτ',
  'vѵν',
  'xхχ',
  'yуγ',
  'zζƶᴢꮓꓜ',
];
const SHAPES = new Map(LOOKS.flatMap(([letter, ...others]) => others.map(other => [other, letter] as const)));
const shapesOf = (name: string): string =>
  [...name]
    .map(letter => SHAPES.get(letter) ?? letter)
    .join('')
    .replace(/rn/g, 'm')
    .replace(/vv/g, 'w');
/** What a business is by law. Its own papers name it, and everybody else leaves it out. */
const LEGAL_FORM =
  /^(pvt|private|ltd|limited|pvtltd|coltd|llc|llp|plc|inc|incorporated|corp|corporation|co|company|sdn|bhd|berhad|sdnbhd|pte|pteltd|gmbh|cokg|ag|kg|ug|fze|fzco|fzc|wll|jsc|sarl)$/;
/** "Selat Maju" is no other business than "Selat Maju Sdn Bhd", whose paper whoever looks at it would take for that of both. */
export function withoutLegalForm(name: string): string {
  const words = name.trim().split(/[\s,]+/);
  const isForm = (word: string): boolean => !plain(word) || LEGAL_FORM.test(plain(word));
  while (words.length > 1 && isForm(words.at(-1)!)) words.pop();
  return words.join(' ');
}
/** A name as it looks at first sight: "ZoItra", with a capital I, is "Zoltra". */
export const atFirstSight = (name: string): string => shapesOf(plain(withoutLegalForm(name)).normalize('NFD').replace(/\p{M}/gu, ''));

/** Whether two names can't be told apart by reading them. An accent, or a vowel sign, makes another one. */
export const isAlike = (a: string | null | undefined, b: string | null | undefined): boolean =>
  !!a && !!b && shapesOf(plain(a)) === shapesOf(plain(b));
/** What says only which kind of company it is: people leave it out, and write it in several ways. */
const KINDS = 'p ltd limited pvt private co company corp corporation inc llc llp plc pte sdn bhd gmbh fze fzc fzco'.split(' ');
/** Nobody remembers whether a partner was called "Exports" or "Exporters". */
const TRADES = /^(export|import|trad|industr|enterpris)(s|es?|ers?|ing|y|ies)?$/;
/** Nor whether it was "Kaveri Exports" or "Kaveri International Exports". */
const FILLERS = 'international global general group the and of'.split(' ').map(atFirstSight);
/** What a name is remembered by: an "s" more or less makes no other one. */
function wordsIn(name: string): string[] {
  const words = name
    .split(/[^\p{L}\p{M}\p{N}]+/u)
    .filter(word => word && !KINDS.includes(word.toLowerCase()))
    .map(word =>
      atFirstSight(word)
        .replace(TRADES, '$1')
        .replace(/(?<=...)s$/, ''),
    );
  const said = words.filter(word => !FILLERS.includes(word));
  return said.length > 1 ? said : words;
}
/** A long name in which one letter is another one, missing or added, or two have changed places, is read like the right one. */
export function isMisread(a: string, b: string, least = 10): boolean {
  const shorter = Math.min(a.length, b.length);
  if (shorter < least) return false;
  let [begin, end] = [0, 0];
  while (begin < shorter && a[begin] === b[begin]) begin++;
  while (end < shorter - begin && a.at(-1 - end) === b.at(-1 - end)) end++;
  const [one, other] = [a, b].map(name => name.slice(begin, name.length - end));
  return Math.max(one.length, other.length) < 2 || (one.length === 2 && one === [...other].reverse().join(''));
}
/** Whether one of two names passes for the other: "M/s Kaveri Exports Pvt. Ltd.", or "Kaveri Exports of Chennai", for "Kaveri Exports". */
export function isNamesake(a: string, b: string): boolean {
  const [short, long] = [wordsIn(a), wordsIn(b)].sort((one, other) => one.length - other.length);
  if (isMisread(atFirstSight(a), atFirstSight(b)) || atFirstSight(a) === atFirstSight(b) || short.join('') === long.join('')) return true;
  const isTurned = short.length === long.length && short.every(word => long.includes(word)) && long.every(word => short.includes(word));
  return short.length > 1 && (isTurned || ` ${long.join(' ')} `.includes(` ${short.join(' ')} `));
}
/** In which names are written. */
const ALPHABETS =
  'Latin Greek Cyrillic Armenian Georgian Hebrew Arabic Ethiopic Thaana Devanagari Bengali Gurmukhi Gujarati Oriya Tamil Telugu Kannada ' +
  'Malayalam Sinhala Tibetan Thai Lao Khmer Myanmar Han Bopomofo Hiragana Katakana Hangul Common Inherited';
const OTHERS = new RegExp(`[^${ALPHABETS.replace(/(\w+) ?/g, '\\p{Script_Extensions=$1}')}]`, 'u');
/** Signs of phonetics, and small letters in the shape of capitals. A few languages write some of them. */
const PHONETIC = /(?![əɓɔɖɗɛɣɲʋ])[\u01c0-\u01c3\u0250-\u02af\u1d00-\u1dbf\ua720-\ua7ff]/;
/** Only Greek signs and what is written without spaces stand in one word with Latin letters. Two Arabic alefs would be "ll". */
const UNMIXED = new RegExp(
  `[^${'Latin Greek Han Bopomofo Hiragana Katakana Hangul Common Inherited '.replace(/(\w+) /g, '\\p{Script=$1}')}]`,
  'u',
);
/**
 * No word is written in two alphabets but to pass for another one: "Kаveri" with a Cyrillic "а". Of the Greek letters some do. Nor is one
 * in letters that nobody is called by: "ꓗꓮꓦꓰꓣꓲ" is Lisu, and "ꪜ" no tick.
 */
export const imitatesLetters = (name: string): boolean =>
  [OTHERS, PHONETIC].some(signs => signs.test(name.normalize('NFKC'))) ||
  (name.normalize('NFKC').match(/[\p{L}\p{M}]+/gu) ?? []).some(
    word => /\p{Script=Latin}/u.test(word) && (/[ΑΒΕΖΗΙΚΜΝΟΡΤΥΧαγικνορτυχ]/u.test(word) || UNMIXED.test(word)),
  );

/** In a number some letters look like a digit that no name would take them for. */
const DIGITS: Record<string, string> = { b: '8', g: '6', z: '2' };
const digitsOf = (number: string | null | undefined): string => plain(number).replace(/[bgz]/g, letter => DIGITS[letter]);
/** Whether both name the same registration, however it is written: whoever looks at a paper takes an "O" for its "0", or a "B" for its "8". */
export const isSameNumber = (a: KnownAs, b: KnownAs): boolean => isAlike(digitsOf(a.ie_number), digitsOf(b.ie_number));

const shorterFirst = (...texts: string[]): string[] => texts.sort((one, other) => one.length - other.length);
/** The longest row of digits, in which an "O" may stand for a "0". */
const digitsIn = (text: string): string => shorterFirst(...(plain(text).replace(/o/g, '0').match(/\d+/g) ?? [])).at(-1) ?? '';
/** Whether the number of a payment stands in what somebody has written, or most of it. So many digits are no coincidence. */
export function sharesNumber(a: string, b: string): boolean {
  const [short, long] = shorterFirst(digitsIn(a), digitsIn(b));
  return !!short && (short.length > 7 ? long.includes(short) : long === short);
}
/** Whether both name one account: an IBAN ends with its number. Whoever names some digits of a number keeps nobody from naming theirs. */
export function isSameAccount(a: string, b: string): boolean {
  const numberOf = (account: string) => digitsIn(account).replace(/^0+/, '');
  const endsWith = (iban: string, number: string) => /\p{L}/u.test(iban) && number.length > 7 && digitsIn(iban).endsWith(number);
  return numberOf(a) === numberOf(b) || endsWith(a, numberOf(b)) || endsWith(b, numberOf(a));
}
/** Whether two people may have written down the same transfer, one of them with more of what its bank says, or only with its last digits. */
export function isSameReference(a: string | null | undefined, b: string | null | undefined): boolean {
  const [short, long] = shorterFirst(...[a, b].map(reference => shapesOf(digitsOf(reference))));
  const areNumbers = [a, b].every(reference => /[\do]{4}$/.test(plain(reference)));
  return short.length > 5 ? long.includes(short) : areNumbers && long.endsWith(short);
}

/** Whether papers that were checked for one name speak for another one, too. A number says nothing where there is only one. */
export function isSameBusiness(checked: KnownAs, now: KnownAs): boolean {
  // Nobody has seen a paper with its name yet.
  if (!checked.organization_name) return false;
  const [before, number] = [plain(checked.ie_number), plain(now.ie_number)];
  return plain(checked.organization_name) === plain(now.organization_name) && (!before || !number || before === number);
}

/** Whether others see that a business is verified, as it is or would be under another name. */
export function isVerified(profile: Profile, now: KnownAs = { ...profile.organization_id, ie_number: profile.ie_number }): boolean {
  return profile.kycStatus === 'Approved' && (!profile.checked_as || isSameBusiness(profile.checked_as, now));
}
