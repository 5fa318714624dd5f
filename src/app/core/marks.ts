/** Marks that a text from others may have. They come without any attribute. */
const KNOWN = ['b', 'strong', 'i', 'em', 'u', 'br', 'p', 'ul', 'ol', 'li'];
/** In "a<b and c>d" nothing is a mark: what follows the name of one has a value. */
const TAG = /<(\/?)([a-z][a-z\d]*)(?:\s[^<>=]*=[^<>]*|\s*\/?)>/gi;
const SIGNS: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' };

/** A text as one part of markup. */
export const escaped = (text: string): string => text.replace(/[&<>"']/g, sign => SIGNS[sign]);

const isElement = (name: string): boolean => !(document.createElement(name) instanceof HTMLUnknownElement);
/** What an editor has written as a sign of markup is one already. */
const asText = (text: string): string => escaped(text).replace(/&amp;(#\d+|[a-z]+);/gi, '&$1;');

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

/** The same without any mark: what the words say. */
export function wordsOf(text: string | null | undefined): string {
  if (!/[<&]/.test(text ?? '')) return text ?? '';
  // A document of its own runs nothing and loads nothing.
  const { body } = document.implementation.createHTMLDocument();
  body.innerHTML = onlyMarks(text).replace(/<br>|<\/(p|li)>/g, '\n');
  return body.textContent;
}
