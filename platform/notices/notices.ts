import { staffOf } from '../people/people';
import { type Row, table, world } from '../world';
import { say, type Sentence, type Text } from './notice-words';

interface NoticeRow extends Row {
  user: string;
  /** The business that it concerns. */
  organization?: string;
  title: Text;
  description: Text;
  created_at: string;
  notification_url: string;
  is_read: boolean;
  /** Arrived since the bell was last opened. */
  is_new: boolean;
}

export const notices = table<NoticeRow>('notice', 8);

/** Everybody who works for a business, or some people by their ids. */
type Readers = string | readonly string[];
const peopleOf = (to: Readers): readonly string[] => (typeof to === 'string' ? staffOf(to) : to);

const textOf = (said: Sentence | Text): Text => (typeof said === 'string' ? say(said) : said);

/** Tells them that something happened, and leads them to its page. What has values comes from `say`. */
export function notify(to: Readers, title: Sentence | Text, description: Sentence | Text, path = ''): void {
  const organization = typeof to === 'string' ? to : undefined;
  for (const user of peopleOf(to))
    notices.add({
      user,
      organization,
      title: textOf(title),
      description: textOf(description),
      created_at: world.isoNow(),
      notification_url: path && `/${path}`,
      is_read: false,
      is_new: true,
    });
}

/** They have read or dealt with what stands on that page: its notifications count as read. */
export function settleNotices(readers: Readers, path: string): void {
  const people = peopleOf(readers);
  // The page of number 921 isn't that of number 9210.
  const isThere = (url: string) => url.startsWith(`/${path}`) && !/\w/.test(url.charAt(path.length + 1));
  for (const notice of notices.filter(n => people.includes(n.user) && isThere(n.notification_url)))
    Object.assign(notice, { is_new: false, is_read: true });
}
