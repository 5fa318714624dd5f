import type { Call } from '../area';
import { nameOf } from '../businesses/organizations';
import { businessOf } from '../callers';
import { notify } from './notices';

interface News {
  title: string;
  /** What the business of that name did. */
  says: (name: string) => string;
  /** Where it leads. */
  page?: string;
}

/** Tells another business what the caller's own has done. */
export function tellBusiness({ caller }: Pick<Call, 'caller'>, to: string, { title, says, page }: News): void {
  const own = businessOf(caller);
  if (to !== own) notify(to, title, says(nameOf(own)), page);
}
