import { signal } from '@angular/core';
import { defer, filter, finalize, map, type Observable, of } from 'rxjs';
import { entriesOf } from './entries';
import { Patience } from './patience';
import { isRefused } from './server-message';
import { storage } from './storage';

export interface Identified {
  _id?: string;
  id?: string | number;
}
const idOf = ({ _id, id }: Identified) => String(_id ?? id);

/** Whether a record came after all those that were there before. Numbers are given in turn: a lower one only came into sight. */
function isNew(id: string, known: readonly string[]): boolean {
  const isNumber = (text: string) => /^\d{1,15}$/.test(text);
  return !known.includes(id) && !(isNumber(id) && known.some(other => isNumber(other) && Number(other) > Number(id)));
}

/** What hasn't arrived after so many milliseconds doesn't come any more. */
const LATEST = 600_000;

/** How the platform's records of one kind are told apart. */
export interface Arrivals<S, R, K extends keyof S = keyof S> {
  /** The newest that the platform has, or all of them. */
  latest(): Observable<readonly R[]>;
  /** Whether a new one is what was sent. */
  isSame(record: R, sent: Pick<S, K>): boolean;
  /** The members by which it is known again. They alone are remembered, also when the user signs out and in again. */
  lasting: readonly K[];
  /** When a record was made, where it says so. */
  madeOn?(record: R): string | undefined;
}

/** What became of a tap on "Send": answered now, or found among what had arrived before. */
export type Sent<T, R> =
  | { answer: T; found?: undefined; isOther?: undefined }
  /** `isOther`: it stands as it was sent then, and something else was to be sent now. */
  | { answer?: undefined; found: R; isOther: boolean };

/** What was there before the first try, and all that has been tried since. */
interface Unanswered<S> {
  known: string[];
  /** `mark` tells it from everything else that could have been sent. */
  tries: { sent: S; mark: number }[];
  /** The last try. */
  at: number;
}

/** A number for a text, which says nothing of what stands in it. */
const markOf = (text: string): number => Array.from(text).reduce((mark, sign) => (Math.imul(mark, 33) ^ sign.codePointAt(0)!) >>> 0, 5381);

/** What was made so many milliseconds later is somebody's next one, even if the clocks of phone and platform differ. */
const NEXT = 86_400_000;

/** After so many milliseconds nobody asks any more what became of it. */
const FORGOTTEN = 30 * 86_400_000;

/**
 * What outlives a sign-out, for one user in one business: money of which nobody knows what became of it. Nobody else on this
 * phone reads it, nor from it who was here: its key is a mark, too.
 */
export class Lasting<T extends { at: number }> {
  private readonly key: string;

  constructor(...about: string[]) {
    this.key = String(markOf([storage.text('systemUserId'), storage.record('organization')?._id, ...about].join('/')));
  }
  read(): T | undefined {
    return storage.record('unanswered')?.[this.key] as T | undefined;
  }
  keep(sent: T): void {
    storage.setRecord('unanswered', { ...this.others, [this.key]: sent });
  }
  drop(): void {
    const { others } = this;
    storage.setRecord('unanswered', Object.keys(others).length ? others : undefined);
  }
  private get others(): Record<string, { at: number }> {
    const all = Object.entries(storage.record('unanswered') ?? {});
    return Object.fromEntries(all.filter(([key, { at }]) => key !== this.key && Date.now() - at < FORGOTTEN));
  }
}

/**
 * Sends money, and whatever binds its user to pay: that never goes out again by itself. What was sent and not answered is
 * remembered until somebody knows what became of it, also when the form is closed or the app starts again, and is looked for
 * before anything else goes out. Only what wasn't there before counts, so that a second thing that looks like an earlier one
 * is still sent.
 *
 *   private readonly once = new SentOnce<Body, Row>('RecordPayment', orderId, { latest: () => …, lasting: […], isSame: … });
 *   ngOnInit: const before = await this.once.arrived();      // what was sent last time is there: whatever comes now is new
 *   const sent = await this.once.send(body, this.web.save);  // { answer } or { found, isOther }; nothing once the user has left
 *
 * A page whose code confirms it goes the same way with streams: `[confirm]` is `deliver`, `[find]` is `look`.
 *
 * It belongs to one user in one business. A code or whatever else is secret is added by `post`.
 */
export class SentOnce<S, R extends Identified, K extends keyof S = keyof S> {
  private readonly memory: Lasting<Unanswered<Pick<S, K>>>;
  /** What was sent from here: a second window that finds it first forgets it for all that open later, but not for this one. */
  private readonly own = signal<Unanswered<Pick<S, K>> | undefined>(undefined);

  /** `about`: what it is for, where the same kind is sent for several things. */
  constructor(
    name: string,
    about: string,
    private readonly arrivals: Arrivals<S, R, K>,
    readonly waiting = new Patience(),
  ) {
    this.memory = new Lasting(name, about);
  }

  private read(): Unanswered<Pick<S, K>> | undefined {
    return this.own() ?? this.memory.read();
  }
  private keep(unanswered: Unanswered<Pick<S, K>>): void {
    this.own.set(unanswered);
    this.memory.keep(unanswered);
  }
  private drop(): void {
    this.own.set(undefined);
    this.memory.drop();
  }

  /** Where nothing was ever sent, some services have no list at all: that isn't the silence of a user who has left. */
  private latest(): Observable<R[]> {
    return this.arrivals.latest().pipe(map(entriesOf));
  }
  /** Nobody knows what became of the last try. */
  get isUnsure(): boolean {
    return !!this.read();
  }

  /** What was sent before and did arrive. It is told once: from then on everything is new. */
  async arrived(): Promise<R | undefined> {
    return this.waiting.answer(this.look());
  }
  /** The same for whoever waits with a stream. What nobody waits for any more isn't forgotten. */
  look(): Observable<R | undefined> {
    return defer(() => (this.isUnsure ? this.latest().pipe(map(records => this.find(records)?.record)) : of(undefined)));
  }

  /** Fails as the platform refuses it, or when nobody answers: then the next try begins by looking. */
  async send<T>(thing: S, post: (thing: S) => Observable<T>): Promise<Sent<T, R> | undefined> {
    const records = await this.waiting.answer(this.latest());
    if (!records) return undefined;
    const mark = markOf(JSON.stringify(thing));
    const earlier = this.find(records);
    if (earlier) return { found: earlier.record, isOther: earlier.mark !== mark };
    const before = this.read();
    const { known, tries } = before ?? { known: records.map(idOf), tries: [] };
    this.keep({ known, tries: [...tries, { sent: this.remembered(thing), mark }], at: Date.now() });
    try {
      const answered = await this.waiting.answer(post(thing).pipe(map(answer => ({ answer }))));
      if (answered) this.drop();
      return answered;
    } catch (failure) {
      if (!isRefused(failure)) throw failure;
      // Browsers send again by themselves what a broken connection left unanswered. Then only the copy was refused.
      const now = await this.waiting.answer(this.latest()).catch(() => undefined);
      const arrived = now && this.find(now);
      if (arrived) return { found: arrived.record, isOther: arrived.mark !== mark };
      // This one will not come any more, but one before it still may.
      if (now && before) this.keep(before);
      else if (now) this.drop();
      throw failure;
    }
  }
  deliver<T>(thing: S, post: (thing: S) => Observable<T>): Observable<Sent<T, R>> {
    return defer(() => this.send(thing, post)).pipe(
      filter(sent => sent !== undefined),
      finalize(() => this.waiting.leave()),
    );
  }

  /** This record was made in another way: it is nothing of what was sent here. */
  leaveOut(id: string | number): void {
    const before = this.read();
    if (before) this.keep({ ...before, known: [...before.known, String(id)] });
  }

  private remembered(thing: S): Pick<S, K> {
    const { lasting } = this.arrivals;
    return Object.fromEntries(lasting.map(member => [member, thing[member]])) as Pick<S, K>;
  }
  /** What has arrived unheard, and the mark of how it was sent. */
  private find(records: readonly R[]): { record: R; mark: number } | undefined {
    const { known, tries, at } = this.read() ?? { known: [], tries: [], at: 0 };
    const isNext = (record: R) => Date.now() - at > NEXT && Date.parse(this.arrivals.madeOn?.(record) ?? '') - at > NEXT;
    for (const record of records) {
      const tried =
        isNew(idOf(record), known) && !isNext(record) ? tries.findLast(({ sent }) => this.arrivals.isSame(record, sent)) : undefined;
      if (!tried) continue;
      this.drop();
      return { record, mark: tried.mark };
    }
    // Or what somebody does next week would be taken for it.
    if (Date.now() - at > LATEST) this.drop();
    return undefined;
  }
}
