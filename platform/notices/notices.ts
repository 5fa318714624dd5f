import { staffOf } from '../people/people';
import { type Row, table, world } from '../world';
import { fillSentence, type Sentence, type Text } from './notice-words';

interface NoticeRow extends Row {
  user: string;
  /** The business that the notification is about. */
  organization?: string;
  title: Text;
  description: Text;
  created_at: string;
  notification_url: string;
  is_read: boolean;
  /** Whether it arrived since the user last opened the list of notifications. */
  is_new: boolean;
}

export const notices = table<NoticeRow>('notice', 8);

/** A business, which means everybody who works for it, or the ids of users. */
type Readers = string | readonly string[];
const peopleOf = (to: Readers): readonly string[] => (typeof to === 'string' ? staffOf(to) : to);

const textOf = (text: Sentence | Text): Text => (typeof text === 'string' ? fillSentence(text) : text);

/** Sends a notification that opens the page at `path`. Use `fillSentence` for texts with values. */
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

/** Marks the notifications that lead to this page as read, because its readers have seen or dealt with it. */
export function settleNotices(readers: Readers, path: string): void {
  const people = peopleOf(readers);
  // The path of number 921 must not match that of number 9210.
  const isThere = (url: string) => url.startsWith(`/${path}`) && !/\w/.test(url.charAt(path.length + 1));
  for (const notice of notices.filter(n => people.includes(n.user) && isThere(n.notification_url)))
    Object.assign(notice, { is_new: false, is_read: true });
}
