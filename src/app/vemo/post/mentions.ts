import { escapeHtml, plainTextOf } from '@app/core/rich-text';
import { slug } from '@app/core/address';
import type { SnMentionTag } from '@app/records/feed';
import { routingURL } from '@app/services/routing-navigation.modal';

/** A comment being written, with the positions of its mentions in the text. */
export interface CommentDraft {
  text: string;
  tags: readonly SnMentionTag[];
}
/** A business that a comment can mention. */
export type Mentioned = Pick<SnMentionTag, '_id' | 'organization_id' | 'organization_name'>;

/** A possible mention: the position of its "@", its end, and the name to search for. */
export interface PossibleMention {
  at: number;
  end: number;
  query: string;
}

/** A longer text after an "@" is never taken for the name of a business. */
const LONGEST_NAME = 60;

/** The end of a mention without the space that follows it. */
const endOf = (tag: SnMentionTag): number => tag.endIndex - 1;
const moved = (tag: SnMentionTag, by: number): SnMentionTag => ({ ...tag, index: tag.index + by, endIndex: tag.endIndex + by });

function commonLength(a: string, b: string, max: number): number {
  let count = 0;
  while (count < max && a[count] === b[count]) count++;
  return count;
}
const reversed = (text: string): string => text.split('').reverse().join('');

/** The lengths of the text that an edit left unchanged before and after it. `max`: the maximum for the part after it. */
function unchanged(old: string, text: string, max: number): { before: number; after: number } {
  const shorter = Math.min(old.length, text.length);
  const after = commonLength(reversed(old), reversed(text), Math.min(shorter, max));
  return { before: commonLength(old, text, shorter - after), after };
}

/**
 * The comment after an edit, which may be a letter, a whole word, a correction or a deletion. Mentions after the edit move; one that it
 * changed becomes plain text. `cursor`: the cursor's position after the edit.
 */
export function applyEdit({ text: old, tags }: CommentDraft, text: string, cursor: number): CommentDraft {
  const atCursor = unchanged(old, text, text.length - cursor);
  // Keyboards also correct earlier words, while the cursor stays where it is.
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

/** The possible mentions at the cursor, the most likely first: a name can contain spaces and even an "@". */
export function possibleMentions({ text, tags }: CommentDraft, cursor: number, isDeletion = false): PossibleMention[] {
  // Deleting the space after a mention means that the user wants to replace the mention.
  const taken = isDeletion && text[cursor] !== ' ' && tags.find(tag => endOf(tag) === cursor);
  if (taken) return [{ at: taken.index, end: cursor, query: taken.organization_name }];
  const found: PossibleMention[] = [];
  for (let at = text.indexOf('@'); at >= 0 && at < cursor; at = text.indexOf('@', at + 1)) {
    const query = text.slice(at + 1, cursor);
    if (/^\s|\n/.test(query) || query.length > LONGEST_NAME || tags.some(tag => at < endOf(tag) && tag.index < cursor)) continue;
    found.push({ at, end: cursor, query });
    // In the text of a mention, an underscore replaces the first space of the name.
    if (query.includes('_')) found.push({ at, end: cursor, query: query.replace('_', ' ') });
  }
  return found;
}

/** Inserts a mention in place of the text that was searched for, and moves the cursor behind it. */
export function insertMention(
  { text, tags }: CommentDraft,
  { at, end }: PossibleMention,
  business: Mentioned,
): CommentDraft & { cursor: number } {
  const protal_name = business.organization_name.replace(' ', '_');
  const cursor = at + protal_name.length + 2;
  const rest = text.slice(end).replace(/^ /, '');
  const oldRestStart = text.length - rest.length;
  const { _id, organization_id, organization_name } = business;
  return {
    text: `${text.slice(0, at)}@${protal_name} ${rest}`,
    tags: [
      ...tags.filter(tag => endOf(tag) <= at),
      ...tags.filter(tag => tag.index >= end).map(tag => moved(tag, cursor - oldRestStart)),
      { protal_name, organization_name, organization_id, _id, index: at, endIndex: cursor },
    ],
    cursor,
  };
}

const PROFILE = `/${routingURL.ProfileDetailPage}/`;
const CLASS = 'text-primary not-text-weight-600 mention';

/** The text as it is stored, with each mention as a link to its business. */
export function constructAnchorTag({ text, tags }: CommentDraft): string {
  let marked = '';
  let end = 0;
  for (const tag of [...tags].sort((a, b) => a.index - b.index)) {
    const link = escapeHtml(`${PROFILE}${tag._id}/${slug(tag.organization_name).replace(/[/?#;]/g, '-')}`);
    marked += `${text.slice(end, tag.index)}<a class="${CLASS}" routerLink="${link}">@${escapeHtml(tag.organization_name)}</a>`;
    end = endOf(tag);
  }
  return marked + text.slice(end);
}

/** A piece of a stored comment: plain text, or a mention with the route to its business. */
interface CommentPiece {
  text: string;
  link?: string[];
}
const ANCHOR = /<a\b([^<>]*)>([^<>]*)<\/a>/gi;

/** Splits a stored comment into text and mentions. Any other markup has no effect, because the comment comes from other users. */
export function commentPieces(rich_text: string | null | undefined): CommentPiece[] {
  const text = rich_text ?? '';
  const found: CommentPiece[] = [];
  let end = 0;
  const add = (text: string, link?: string[]) => text && found.push({ text, link });
  for (const anchor of text.matchAll(ANCHOR)) {
    add(plainTextOf(text.slice(end, anchor.index)));
    add(plainTextOf(anchor[2]), profileLink(anchor[1]));
    end = anchor.index + anchor[0].length;
  }
  add(plainTextOf(text.slice(end)));
  return found;
}

/** Only links to pages of businesses are allowed. */
function profileLink(attributes: string): string[] | undefined {
  const address = /\brouterlink\s*=\s*"([^"]*)"/i.exec(attributes)?.[1];
  if (!address?.startsWith(PROFILE)) return undefined;
  const [id, name = ''] = plainTextOf(address.slice(PROFILE.length)).split('/');
  return /^[\w-]+$/.test(id) ? [PROFILE.slice(0, -1), id, name] : undefined;
}
