import type { Call } from '../area';
import { nameOf } from '../businesses/organizations';
import { businessOf } from '../callers';
import { say, type Sentence } from './notice-words';
import { notify } from './notices';

interface News {
  title: Sentence;
  /** What the business `{name}` did. */
  says: Sentence;
  goods?: string;
  /** Where it leads. */
  page?: string;
}

/** Tells another business what the caller's own has done. */
export function tellBusiness({ caller }: Pick<Call, 'caller'>, to: string, { title, says, goods = '', page }: News): void {
  const own = businessOf(caller);
  if (to !== own) notify(to, title, say(says, { name: nameOf(own), goods }), page);
}
