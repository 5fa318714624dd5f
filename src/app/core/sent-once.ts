import { defer, filter, finalize, map, type Observable, of } from 'rxjs';
import { Draft } from './draft';
import { Patience } from './patience';
import { isRefused } from './server-message';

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
export interface Arrivals<S, R> {
  /** The newest that the platform has, or all of them. */
  latest(): Observable<readonly R[]>;
  /** Whether a new one is what was sent. */
  isSame(record: R, sent: S): boolean;
}

/** What has arrived unheard, and how it was sent. */
export interface Arrived<S, R> {
  record: R;
  sent: S;
}
/** What became of a tap on "Send": answered now, or found among what had arrived before. */
export type Sent<T, R, S = unknown> =
  | { answer: T; found?: undefined; isOther?: undefined; sent?: undefined }
  /** `isOther`: it stands as it was `sent` then, and something else was to be sent now. */
  | { answer?: undefined; found: R; isOther: boolean; sent: S };

/** What was there before the first try, and all that has been tried since. */
interface Unanswered<S> {
  known: string[];
  tries: S[];
  /** The last try. */
  at: number;
}

/**
 * Sends things that must not exist twice. What was sent and not answered is remembered until somebody knows what became of
 * it, also when the form is closed or the app starts again, and is looked for before anything else goes out. Only what
 * wasn't there before counts, so that a second thing that looks like an earlier one is still sent.
 *
 *   private readonly once = new SentOnce<Body, Row>('RecordPayment', orderId, { latest: () => …, isSame: (row, sent) => … });
 *   ngOnInit: const before = await this.once.arrived();      // what was sent last time is there: whatever comes now is new
 *   const sent = await this.once.send(body, this.web.save);  // { answer } or { found, isOther }; nothing once the user has left
 *
 * A page whose code confirms it goes the same way with streams: `[confirm]` is `deliver`, `[find]` is `look`.
 *
 * Like a draft it belongs to one user in one business and goes when they sign out. What is sent is kept as it is: a code or
 * whatever else is secret is added by `post`.
 */
export class SentOnce<S, R extends Identified> {
  private readonly memory: Draft<Unanswered<S>>;

  /** `about`: what it is for, where the same kind is sent for several things. */
  constructor(
    name: string,
    about: string,
    private readonly arrivals: Arrivals<S, R>,
    readonly waiting = new Patience(),
  ) {
    this.memory = new Draft(`Sent${name}`, about);
  }

  /** Nobody knows what became of the last try. */
  get isUnsure(): boolean {
    return !!this.memory.read();
  }

  /** What was sent before and did arrive. It is told once: from then on everything is new. */
  async arrived(): Promise<R | undefined> {
    return (await this.waiting.answer(this.look()))?.record;
  }
  /** The same for whoever waits with a stream. What nobody waits for any more isn't forgotten. */
  look(): Observable<Arrived<S, R> | undefined> {
    return defer(() => (this.isUnsure ? this.arrivals.latest().pipe(map(records => this.find(records))) : of(undefined)));
  }

  /** Fails as the platform refuses it, or when nobody answers: then the next try begins by looking. */
  async send<T>(thing: S, post: (thing: S) => Observable<T>): Promise<Sent<T, R, S> | undefined> {
    const records = await this.waiting.answer(this.arrivals.latest());
    if (!records) return undefined;
    const earlier = this.find(records);
    if (earlier) {
      const isOther = JSON.stringify(earlier.sent) !== JSON.stringify(thing);
      return { found: earlier.record, isOther, sent: earlier.sent };
    }
    const before = this.memory.read();
    const { known, tries } = before ?? { known: records.map(idOf), tries: [] };
    this.memory.keep({ known, tries: [...tries, thing], at: Date.now() });
    try {
      const answered = await this.waiting.answer(post(thing).pipe(map(answer => ({ answer }))));
      if (answered) this.memory.drop();
      return answered;
    } catch (failure) {
      // This one will not come any more, but one before it still may.
      if (isRefused(failure)) {
        if (before) this.memory.keep(before);
        else this.memory.drop();
      }
      throw failure;
    }
  }
  deliver<T>(thing: S, post: (thing: S) => Observable<T>): Observable<Sent<T, R, S>> {
    return defer(() => this.send(thing, post)).pipe(
      filter(sent => sent !== undefined),
      finalize(() => this.waiting.leave()),
    );
  }

  private find(records: readonly R[]): Arrived<S, R> | undefined {
    const { known, tries, at } = this.memory.read() ?? { known: [], tries: [], at: 0 };
    for (const record of records) {
      const sent = isNew(idOf(record), known) ? tries.findLast(thing => this.arrivals.isSame(record, thing)) : undefined;
      if (sent === undefined) continue;
      this.memory.drop();
      return { record, sent };
    }
    // Or what somebody does next week would be taken for it.
    if (Date.now() - at > LATEST) this.memory.drop();
    return undefined;
  }
}
