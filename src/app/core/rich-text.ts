/** The tags that texts from other users may contain. Attributes are removed. */
const ALLOWED_TAGS = ['b', 'strong', 'i', 'em', 'u', 'br', 'p', 'ul', 'ol', 'li'];
/** Matches a tag only if attributes with values follow its name, or nothing: "a<b and c>d" contains no tag. */
const TAG = /<(\/?)([a-z][a-z\d]*)(?:\s[^<>=]*=[^<>]*|\s*\/?)>/gi;
const ENTITIES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' };

export const escapeHtml = (text: string): string => text.replace(/[&<>"']/g, sign => ENTITIES[sign]);

const isElement = (name: string): boolean => !(document.createElement(name) instanceof HTMLUnknownElement);
/** Escapes a text, except for entities such as `&amp;` that an editor has already written. */
const escapeText = (text: string): string => escapeHtml(text).replace(/&amp;(#\d+|[a-z]+);/gi, '&$1;');

/**
 * Sanitises a rich text from another user: only bold, italic, underlined, paragraphs and lists stay. Other tags are
 * removed, but not the text in them. A "<" that doesn't begin a tag is escaped.
 */
export function sanitiseRichText(text: string | null | undefined): string {
  let shown = '';
  let end = 0;
  for (const tag of (text ?? '').matchAll(TAG)) {
    const [whole, slash, written] = tag;
    const name = written.toLowerCase();
    shown += escapeText(text!.slice(end, tag.index));
    if (ALLOWED_TAGS.includes(name)) shown += `<${slash}${name}>`;
    else if (!isElement(name)) shown += escapeText(whole);
    end = tag.index + whole.length;
  }
  return shown + escapeText((text ?? '').slice(end));
}

export function plainTextOf(text: string | null | undefined): string {
  if (!/[<&]/.test(text ?? '')) return text ?? '';
  // A separate document runs no scripts and loads no resources.
  const { body } = document.implementation.createHTMLDocument();
  body.innerHTML = sanitiseRichText(text).replace(/<br>|<\/(p|li)>/g, '\n');
  return body.textContent;
}
