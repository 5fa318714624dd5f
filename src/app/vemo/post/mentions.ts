import { escaped, wordsOf } from '@app/core/marks';
import { slug } from '@app/core/address';
import type { SnMentionTag } from '@app/records/feed';
import { routingURL } from '@app/services/routing-navigation.modal';

/** A comment while it is written: its mentions know where in the text they stand. */
export interface Written {
  text: string;
  tags: readonly SnMentionTag[];
}
/** A business that a comment can mention. */
export type Mentioned = Pick<SnMentionTag, '_id' | 'organization_id' | 'organization_name'>;

/** What may become a mention: the place of its "@", where it ends, and what to look for. */
export interface Search {
  at: number;
  end: number;
  query: string;
}

/** No business has a longer name, so what follows an "@" is a sentence by then. */
const LONGEST_NAME = 60;

/** A mention without the blank that follows it. */
const endOf = (tag: SnMentionTag): number => tag.endIndex - 1;
const moved = (tag: SnMentionTag, by: number): SnMentionTag => ({ ...tag, index: tag.index + by, endIndex: tag.endIndex + by });

function common(a: string, b: string, most: number): number {
  let count = 0;
  while (count < most && a[count] === b[count]) count++;
  return count;
}
const reversed = (text: string): string => text.split('').reverse().join('');

/** How much of a text an edit has left alone before and behind it, the part behind being so long at most. */
function unchanged(old: string, text: string, most: number): { before: number; after: number } {
  const shorter = Math.min(old.length, text.length);
  const after = common(reversed(old), reversed(text), Math.min(shorter, most));
  return { before: common(old, text, shorter - after), after };
}

/**
 * The comment after an edit, whatever the keyboard did: one letter, a whole word, a correction or a deletion. Mentions
 * behind it move, one that it changed is plain text from now on. `cursor`: where the cursor stands now.
 */
export function edited({ text: old, tags }: Written, text: string, cursor: number): Written {
  const atCursor = unchanged(old, text, text.length - cursor);
  // A keyboard corrects earlier words, too, while the cursor stays where it is.
  const anywhere = unchanged(old, text, text.length);
  const { before, after } = anywhere.before + anywhere.after > atCursor.before + atCursor.after ? anywhere : atCursor;
  return {
    text,
    tags: tags.flatMap(tag => {
      if (endOf(tag) <= before) return tag;
      return tag.index >= old.length - after ? moved(tag, text.length - old.length) : [];
    }),
  };
}

/** What the cursor may be writing, the likeliest first: a name can hold blanks, and even an "@". */
export function searches({ text, tags }: Written, cursor: number, isDeletion = false): Search[] {
  // Whoever deletes the blank behind a mention wants another one in its place.
  const taken = isDeletion && text[cursor] !== ' ' && tags.find(tag => endOf(tag) === cursor);
  if (taken) return [{ at: taken.index, end: cursor, query: taken.organization_name }];
  const found: Search[] = [];
  for (let at = text.indexOf('@'); at >= 0 && at < cursor; at = text.indexOf('@', at + 1)) {
    const query = text.slice(at + 1, cursor);
    if (/^\s|\n/.test(query) || query.length > LONGEST_NAME || tags.some(tag => at < endOf(tag) && tag.index < cursor)) continue;
    found.push({ at, end: cursor, query });
    // What is left of a mention has its first blank in disguise.
    if (query.includes('_')) found.push({ at, end: cursor, query: query.replace('_', ' ') });
  }
  return found;
}

/** Puts a mention where it was looked for; the cursor then stands behind it. */
export function mention({ text, tags }: Written, { at, end }: Search, business: Mentioned): Written & { cursor: number } {
  const protal_name = business.organization_name.replace(' ', '_');
  const cursor = at + protal_name.length + 2;
  const rest = text.slice(end).replace(/^ /, '');
  const by = text.length - rest.length;
  const { _id, organization_id, organization_name } = business;
  return {
    text: `${text.slice(0, at)}@${protal_name} ${rest}`,
    tags: [
      ...tags.filter(tag => endOf(tag) <= at),
      ...tags.filter(tag => tag.index >= end).map(tag => moved(tag, cursor - by)),
      { protal_name, organization_name, organization_id, _id, index: at, endIndex: cursor },
    ],
    cursor,
  };
}

const PROFILE = `/${routingURL.ProfileDetailPage}/`;
const CLASS = 'text-primary not-text-weight-600 mention';

/** The text as it is stored, with each mention as a link to its business. */
export function constructAnchorTag({ text, tags }: Written): string {
  let marked = '';
  let end = 0;
  for (const tag of [...tags].sort((a, b) => a.index - b.index)) {
    const link = escaped(`${PROFILE}${tag._id}/${slug(tag.organization_name).replace(/[/?#;]/g, '-')}`);
    marked += `${text.slice(end, tag.index)}<a class="${CLASS}" routerLink="${link}">@${escaped(tag.organization_name)}</a>`;
    end = endOf(tag);
  }
  return marked + text.slice(end);
}

/** A piece of a stored comment: words, or a mention with the way to its business. */
export interface Piece {
  text: string;
  link?: string[];
}
const ANCHOR = /<a\b([^<>]*)>([^<>]*)<\/a>/gi;

/** What somebody else's comment says: words and mentions. Nothing else that stands in it has any effect. */
export function pieces(rich_text: string | null | undefined): Piece[] {
  const text = rich_text ?? '';
  const found: Piece[] = [];
  let end = 0;
  const add = (words: string, link?: string[]) => words && found.push({ text: words, link });
  for (const anchor of text.matchAll(ANCHOR)) {
    add(wordsOf(text.slice(end, anchor.index)));
    add(wordsOf(anchor[2]), profileLink(anchor[1]));
    end = anchor.index + anchor[0].length;
  }
  add(wordsOf(text.slice(end)));
  return found;
}

/** Only the pages of businesses can be linked to. */
function profileLink(attributes: string): string[] | undefined {
  const address = /\brouterlink\s*=\s*"([^"]*)"/i.exec(attributes)?.[1];
  if (!address?.startsWith(PROFILE)) return undefined;
  const [id, name = ''] = wordsOf(address.slice(PROFILE.length)).split('/');
  return /^[\w-]+$/.test(id) ? [PROFILE.slice(0, -1), id, name] : undefined;
}
