import { map, type Observable } from 'rxjs';
import { platformNow } from './clock';
import { entriesOf } from './entries';
import type { Overlays } from './overlays';
import type { Patience } from './patience';
import type { Identified } from './sent-once';
import { isDropped, serverMessage } from './server-message';
import { translate } from './words';

/** A record that was chosen is the same, whatever else is said of it by now. */
const identity = (_: string, value: unknown): unknown => (value as { _id?: string } | null)?._id ?? value;
export const isSame = (one: unknown, other: unknown): boolean =>
  JSON.stringify(one ?? null, identity) === JSON.stringify(other ?? null, identity);

/** What colleagues have changed in a record since it filled a form, but for what the user of the form has changed, too. */
export function newsFor<T extends object>(typed: T, before: T, now: T): Partial<T> | undefined {
  const names = Object.keys(now) as (keyof T)[];
  const changed = names.filter(name => !isSame(now[name], before[name]) && !isSame(now[name], typed[name]));
  if (!changed.length) return undefined;
  const untouched = changed.filter(name => isSame(typed[name], before[name]));
  return Object.fromEntries(untouched.map(name => [name, now[name]])) as Partial<T>;
}

/** An album as its user has left it, with the pictures that colleagues have added to it meanwhile, and without those that they have removed. */
export function withTheirs<P extends { media_id?: unknown }>(typed: readonly P[], before: readonly P[], now: readonly P[]): P[] {
  const isIn = (list: readonly P[], { media_id }: P) => list.some(other => other.media_id === media_id);
  const kept = typed.filter(item => isIn(now, item) || !isIn(before, item));
  return [...kept, ...now.filter(item => !isIn(typed, item) && !isIn(before, item))];
}

interface RecordForm<V extends object, R> {
  typed(): V;
  /** How the record would fill the form. */
  valuesOf(record: R): V;
  take(news: Partial<V>, record: R): void;
  newsFor?: typeof newsFor<V>;
}

/**
 * A form sends all of its fields. Whoever has it open while a colleague saves the same record would quietly take back what that
 * one has changed, be it the number of the account on which the business is paid. So right before it saves, a form asks for the
 * record again:
 *
 *   readonly opened = new OpenRecord({ typed: () => …, valuesOf: record => …, take: news => … });
 *   this.opened.before = …;                                     // once it is filled
 *   if (!(await this.opened.isCurrent(asked, why => …))) return;
 *
 * What has changed is in the form then, and its user looks at it before it goes out. What they have changed themselves is
 * theirs to decide, and isn't among the news.
 */
export class OpenRecord<V extends object, R = V> {
  /** What the form was filled with. */
  before: V;

  constructor(private readonly form: RecordForm<V, R>) {
    this.before = form.typed();
  }

  /** Whether the form may save. `say` is told why not, unless the user has gone on and nothing was answered. */
  async isCurrent(
    asked: Promise<R | undefined>,
    say: (why: string) => void,
    wordsFor: (failure: unknown) => string = serverMessage,
  ): Promise<boolean> {
    const { form, before } = this;
    try {
      const record = await asked;
      if (!record) return false;
      const now = form.valuesOf(record);
      const news = (form.newsFor ?? newsFor)(form.typed(), before, now);
      this.before = now;
      if (!news) return true;
      form.take(news, record);
      say(translate('changed-by-colleague'));
    } catch (failure) {
      say(wordsFor(failure));
    }
    return false;
  }
}

/** So many milliseconds later a colleague may still do the same without knowing of it: on a Tuesday what was done on a Friday. */
const STILL_UNHEARD = 4 * 864e5;
/** Whether something is so new that a colleague of whoever did it may not have heard of it. */
export const mayBeUnheard = (date: string | undefined, within = STILL_UNHEARD): boolean => platformNow() - Date.parse(date ?? '') < within;
/** So many milliseconds later nobody takes what they have done themselves for what they are about to do: they do the same every day. */
export const STILL_MEANT = 432e5;
/**
 * Whether somebody needn't be asked about what is there, since they have done it themselves: they mean the next one, unless theirs is of
 * today and for the same.
 */
export const isOwnBefore = (
  reader: string | undefined,
  by: string | null | undefined,
  date: string | undefined,
  isForSame: boolean,
): boolean => !!by && by === reader && !(isForSame && mayBeUnheard(date, STILL_MEANT));
/** For so many milliseconds what nobody has answered yet may be the very thing that a colleague is about to send. */
export const STILL_OPEN = 14 * 864e5;
/**
 * So many milliseconds later an order may fall due that somebody has paid without naming it. Nothing has lowered what is due there, so that
 * a colleague would pay it once more.
 */
export const STILL_UNNAMED = 45 * 864e5;
/** Which records are looked through for one like it: a business that pays many bills has twenty newer ones within an hour. */
export const NEWEST = { skip: 0, limit: 100 } as const;
/**
 * Asks whether something is meant besides one like it that is there already, and that a colleague may have sent: the business would
 * have it twice. Nothing is asked where nobody can tell; nothing is answered once the user has left. Fails like a lost connection.
 *
 *   if (!(await isAnother(this.overlays, this.waiting, this.latest(), isLike, like => ({ title: …, text: … })))) return;
 */
export async function isAnother<R>(
  overlays: Overlays,
  waiting: Patience,
  latest: Observable<readonly R[]>,
  isLike: (record: R) => boolean,
  question: (like: R) => Parameters<Overlays['ask']>[0],
): Promise<boolean> {
  const looked = latest.pipe(map(records => entriesOf(records).filter(isLike)));
  const told = new Set<string | number>();
  for (;;) {
    const found = await waiting.answer(looked).catch((failure: unknown): R[] => {
      // A line that is gone now may hold again a moment later, when it goes out.
      if (isDropped(failure)) throw failure;
      return [];
    });
    const like = found?.find(record => !told.has(markOf(record)));
    if (!like) return !!found;
    if (!(await overlays.ask(question(like)))) return false;
    // The question may have stood there for hours, in which a colleague has sent the next one.
    for (const record of found!) told.add(markOf(record));
  }
}
/** What stays the same of a record, however it stands by now. */
const markOf = (record: unknown): string | number => {
  const { _id, id } = record as Identified;
  return _id ?? id ?? JSON.stringify(record);
};
