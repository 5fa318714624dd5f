import { nameOf } from '../businesses/organizations';
import { businessOf } from '../callers';
import type { Call } from '../endpoint';
import { fillSentence, type Sentence } from './notice-words';
import { notify } from './notices';

interface BusinessNotice {
  title: Sentence;
  /** What the business `{name}` did. */
  says: Sentence;
  goods?: string;
  /** The page that the notification opens. */
  page?: string;
}

/** Notifies another business of what the caller's business has done. */
export function notifyBusiness({ caller }: Pick<Call, 'caller'>, to: string, { title, says, goods = '', page }: BusinessNotice): void {
  const own = businessOf(caller);
  if (to !== own) notify(to, title, fillSentence(says, { name: nameOf(own), goods }), page);
}
