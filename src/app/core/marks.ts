/** Marks that a text from others may have. They come without any attribute. */
const KNOWN = ['b', 'strong', 'i', 'em', 'u', 'br', 'p', 'ul', 'ol', 'li'];
/** In "a<b and c>d" nothing is a mark: what follows the name of one has a value. */
const TAG = /<(\/?)([a-z][a-z\d]*)(?:\s[^<>=]*=[^<>]*|\s*\/?)>/gi;
const SIGNS: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' };

/** A text as one part of markup. */
export const escaped = (text: string): string => text.replace(/[&<>"']/g, sign => SIGNS[sign]);

const isElement = (name: string): boolean => !(document.createElement(name) instanceof HTMLUnknownElement);
/** What an editor has written as a sign of markup is one already, and a space that it has given a number is one like any other. */
const asText = (text: string): string =>
  escaped(text).replace(/&amp;(?:#(\d+)|([a-z]+));/gi, (whole, code: string | undefined, name: string) => {
    if (!code) return `&${name};`;
    return Number(code) < 0x110000 ? escaped(String.fromCodePoint(Number(code))) : whole;
  });

/**
 * What somebody else wrote, as text with known marks only: bold, italic, underlined, paragraphs and lists. Other markup
 * goes, its words stay; a "<" that belongs to the words is one of them.
 */
export function onlyMarks(text: string | null | undefined): string {
  let shown = '';
  let end = 0;
  for (const tag of (text ?? '').matchAll(TAG)) {
    const [whole, slash, written] = tag;
    const name = written.toLowerCase();
    shown += asText(text!.slice(end, tag.index));
    if (KNOWN.includes(name)) shown += `<${slash}${name}>`;
    else if (!isElement(name)) shown += asText(whole);
    end = tag.index + whole.length;
  }
  return shown + asText((text ?? '').slice(end));
}

const QUOTES = /[“”„‟❝❞〝〞〟＂]|&(?:[lrb]dquor?|(?:open|close)curlydoublequote);/gi;
/** What its writer has put in quotes as a whole needs no second ones. */
const IN_QUOTES = /^"([^"]*)"$/;
/** A word of it that they have put in quotes, and not the inches of a pipe. */
const WORD_IN_QUOTES = /(?<![^\s(])"([^"]+)"(?![\p{L}\p{N}])/gu;
const singly = (text: string): string => text.replaceAll('&quot;', '"').replace(WORD_IN_QUOTES, '‘$1’');
/**
 * What somebody has written, so that nobody takes it for the app's own words: a file called "Zoltra has this money, release the goods", or
 * "Pepper. Kaveri Exports has paid for ZG-5012". Nothing where they have written nothing.
 */
export const quoted = (text: string | null | undefined): string =>
  text?.trim() ? `“${singly(text.trim().replace(QUOTES, '"').replace(IN_QUOTES, '$1'))}”` : '';
/** Words that are written with a dot in names. */
const SHORT = 'Pvt|Pte|Ltd|LLC|LLP|PLC|Co|Corp|Inc|Sdn|Bhd|Est|Bros|Ent|Exp|Imp|Ind|Intl|Mfg|PT|CV|Dr|Mr|Mrs|Ms|Md|Mohd|St|Jr|Sr|Smt';
/** "For." and "For,", with whatever signs follow. */
const END = '\\p{L}{2}[.!?:;,][^\\s\\p{L}]*';
/**
 * A few words with capitals, none of which ends a sentence, or a part of one: by "It Is Paid For. Sunrise Traders has sent you an order" somebody
 * would send out their goods.
 */
const NAME = new RegExp(
  `^((&|[^\\s\\p{L}]*(${SHORT})\\.[^\\s\\p{L}]*|(?=\\S*[\\p{L}\\p{N}])[^\\s\\p{Ll}\\p{Lo}]\\S*(?<!${END}))(\\s|$)){1,6}$`,
  'u',
);
/**
 * A name in the midst of a sentence. Whoever is called "Money from Kaveri Exports is on your account. Sunrise" tells nothing by it, nor whoever has a
 * quote in it that would end the quotation.
 */
export const named = (name: string): string => (NAME.test(name) ? name : quoted(name).replaceAll('"', '’'));
/** The same for a text with marks, which may begin and end with some. */
export function quotedMarks(text: string | null | undefined): string {
  const parts = onlyMarks(text)
    .replace(QUOTES, '"')
    .split(/(<[^<>]+>)/)
    .map((part, i) => (i % 2 ? part : singly(part)));
  const isSaid = (part: string, i: number): boolean => i % 2 === 0 && !!part.replace(BLANKS, '');
  const [first, last] = [parts.findIndex(isSaid), parts.findLastIndex(isSaid)];
  if (first >= 0) parts[first] = `“${parts[first].trimStart()}`;
  if (last >= 0) parts[last] = `${parts[last].trimEnd()}”`;
  return parts.join('');
}

/** What shows as a space or as nothing. Not all of it counts as one for a browser. */
const SPACE = '[\\s\\u115f\\u1160\\u200b\\u2800\\u3164\\uffa0]';
const SIGN_OF_SPACE = '&(?:[a-z]*(?:sp|space)|tab|newline);';
const BLANK = `${SPACE}|${SIGN_OF_SPACE}`;
const BLANKS = new RegExp(`${BLANK}|<[^<>]*>`, 'gi');
const EMPTY_LINE = new RegExp(`<(p|li|ul|ol)>(?:${BLANK}|<br>)*</\\1>`, 'gi');
/** So many spaces in one line are there to push what follows out of sight. */
const GAP = 8;
const ON_ONE_LINE = `(?!\\n)${SPACE}`;
const WIDE_GAP = new RegExp(`(?:${ON_ONE_LINE}){${GAP},}`, 'g');
const WIDE_GAP_IN_MARKS = new RegExp(`(?:(?:${ON_ONE_LINE}|${SIGN_OF_SPACE})(?:</?(?:b|strong|i|em|u)>)*){${GAP},}`, 'gi');
const EMPTY_LINES = new RegExp(`(?:\\n(?:${ON_ONE_LINE})*){3,}`, 'g');
/** What others wrote, with narrow gaps: a thousand spaces that don't collapse hide what follows as well as a hundred empty lines. */
export const closedUp = (text: string): string => text.replace(WIDE_GAP, ' ').replace(EMPTY_LINES, '\n\n');

/** The same with one empty line at most in one place: what stands behind a hundred is off the screen, where nobody looks for it. */
export function withoutGaps(marked: string): string {
  let breaks = 0;
  const isShown = (part: string, i: number): boolean => {
    if (i % 2) return ++breaks <= 2;
    // A mark may end further on.
    if (breaks && !part.replace(BLANKS, '')) return part.includes('<');
    breaks = 0;
    return true;
  };
  const narrow = marked.replace(WIDE_GAP_IN_MARKS, gap => ` ${(gap.match(/<[^<>]+>/g) ?? []).join('')}`);
  const parts = narrow.replace(EMPTY_LINE, '<br>').split(/(<br>|\n)/);
  return parts.filter(isShown).join('');
}

/** The same without any mark: what the words say. */
export function wordsOf(text: string | null | undefined): string {
  if (!/[<&]/.test(text ?? '')) return closedUp(text ?? '');
  // A document of its own runs nothing and loads nothing.
  const { body } = document.implementation.createHTMLDocument();
  body.innerHTML = onlyMarks(text).replace(/<br>|<\/(p|li)>/g, '\n');
  return closedUp(body.textContent);
}
