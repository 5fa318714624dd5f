import type { Call } from './area';
import { businessOf } from './callers';
import { nameOf, notify } from './seeds/notices';

interface News {
  title: string;
  /** What the business of that name did. */
  says: (name: string) => string;
  /** Where it leads. */
  page?: string;
}

/** Tells another business what the caller's own has done. */
export function tellBusiness({ world, caller }: Pick<Call, 'world' | 'caller'>, to: string, { title, says, page }: News): void {
  const own = businessOf(caller);
  // Under whatever name it does the same again.
  const topic = [own, title, says(''), page].join(' ');
  if (to !== own) notify(world, to, title, says(nameOf(world, own, to)), page, to, { topic });
}
