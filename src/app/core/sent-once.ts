import { signal } from '@angular/core';
import { defer, filter, finalize, map, type Observable, of } from 'rxjs';
import { entriesOf } from './entries';
import { PendingRequest } from './pending-request';
import { isRefused } from './server-message';
import { storage } from './storage';

export interface RecordWithId {
  _id?: string;
  id?: string | number;
}
const idOf = ({ _id, id }: RecordWithId) => String(_id ?? id);

/**
 * Whether a record is newer than all known ones. Numeric ids are increasing, so one with a lower number is old and just
 * wasn't listed before.
 */
function isNew(id: string, known: readonly string[]): boolean {
  const isNumber = (text: string) => /^\d{1,15}$/.test(text);
  return !known.includes(id) && !(isNumber(id) && known.some(other => isNumber(other) && Number(other) > Number(id)));
}

/** A request that hasn't arrived after this many milliseconds won't arrive any more. */
const MAX_DELAY = 600_000;

/**
 * How to find out whether something that was sent (`S`) has arrived, by the records (`R`) that the server makes of it. `K` are the members
 * of `S` that are stored on the phone.
 */
export interface ArrivalCheck<S, R, K extends keyof S = keyof S> {
  /** Loads the newest records of this kind, or all of them. */
  latest(): Observable<readonly R[]>;
  /** Whether a new record is the one that was sent. */
  isSame(record: R, sent: Pick<S, K>): boolean;
  /** The members that `isSame` needs. Only these are stored, also beyond a sign-out. */
  storedMembers: readonly K[];
  /** When the record was created, if it says so. */
  createdAt?(record: R): string | undefined;
}

/** The result of `send`: the response, or the record of an earlier attempt that has arrived after all. */
type Sent<T, R> =
  | { answer: T; found?: undefined; isOther?: undefined }
  /** `isOther`: the earlier attempt had other content than this one, which wasn't sent. */
  | { answer?: undefined; found: R; isOther: boolean };

/** The ids of the records from before the first attempt, and all attempts since then. */
interface Unanswered<S> {
  known: string[];
  /** `mark`: a hash of everything that was sent, to compare attempts. */
  tries: { sent: S; mark: number }[];
  /** When the last attempt was made. */
  at: number;
}

/** A hash of a text, which doesn't reveal the text. */
const hashOf = (text: string): number => Array.from(text).reduce((mark, sign) => (Math.imul(mark, 33) ^ sign.codePointAt(0)!) >>> 0, 5381);

/** A record created this many milliseconds after the last attempt is a new one, even if the clocks of phone and server differ. */
const CLOCK_TOLERANCE = 86_400_000;

/** After this many milliseconds a stored attempt is deleted. */
const DELETED_AFTER = 30 * 86_400_000;

/**
 * Stores payments and orders whose result is unknown, for one user in one business. They survive a sign-out, but no other user of the
 * phone gets to see them. The key is a hash, too, so that it doesn't reveal whose they are.
 */
export class StoredAttempt<T extends { at: number }> {
  private readonly key: string;

  constructor(...about: string[]) {
    this.key = String(hashOf([storage.text('systemUserId'), storage.record('organization')?._id, ...about].join('/')));
  }
  read(): T | undefined {
    return storage.record('unanswered')?.[this.key] as T | undefined;
  }
  save(sent: T): void {
    storage.setRecord('unanswered', { ...this.others, [this.key]: sent });
  }
  /** Waits while the app is in the background: the phone may close it there before the user has read what became of the payment. */
  remove(): void {
    if (document.hidden) {
      const at = this.read()?.at;
      // A newer attempt stays.
      document.addEventListener('visibilitychange', () => this.read()?.at === at && this.remove(), { once: true });
      return;
    }
    const { others } = this;
    storage.setRecord('unanswered', Object.keys(others).length ? others : undefined);
  }
  private get others(): Record<string, { at: number }> {
    const all = Object.entries(storage.record('unanswered') ?? {});
    return Object.fromEntries(all.filter(([key, { at }]) => key !== this.key && Date.now() - at < DELETED_AFTER));
  }
}

/**
 * Sends payments, and everything else that obliges the user to pay, without ever doing it twice. These requests are never
 * retried automatically. An attempt without a response is stored until its result is known, also when the form is closed
 * or the app restarts, and the next attempt first checks whether it has arrived. Only new records count, so a second
 * payment that equals an earlier one is still sent.
 *
 *   private readonly once = new SentOnce<Body, Row>('RecordPayment', orderId, { latest: () => …, storedMembers: […], isSame: … });
 *   ngOnInit: const before = await this.once.arrived();      // an earlier attempt that has arrived after all
 *   const sent = await this.once.send(body, this.web.save);  // { answer } or { found, isOther }; undefined once the user has left
 *
 * A page that confirms with a one-time code does the same with observables: `deliver` for `[confirm]`, `findArrived` for `[findLostResult]`.
 * It calls `forget` once the user knows the result, because the phone may close the app before that.
 *
 * The stored attempts belong to one user in one business. Add a code or other secrets only in `post`.
 */
export class SentOnce<S, R extends RecordWithId, K extends keyof S = keyof S> {
  private readonly memory: StoredAttempt<Unanswered<Pick<S, K>>>;
  /**
   * The attempts of this window. If another window finds out their result first, it deletes them from the storage, but this
   * window still knows them.
   */
  private readonly own = signal<Unanswered<Pick<S, K>> | undefined>(undefined);

  /** `about`: what this is for, such as an order's id, if the same kind is sent for several things. */
  constructor(
    name: string,
    about: string,
    private readonly arrivals: ArrivalCheck<S, R, K>,
    readonly waiting = new PendingRequest(),
  ) {
    this.memory = new StoredAttempt(name, about);
  }

  private read(): Unanswered<Pick<S, K>> | undefined {
    return this.own() ?? this.memory.read();
  }
  private save(unanswered: Unanswered<Pick<S, K>>): void {
    this.own.set(unanswered);
    this.memory.save(unanswered);
  }
  forget(): void {
    this.own.set(undefined);
    this.memory.remove();
  }

  /**
   * Before the first record some services send no list at all. It becomes an empty one here, because undefined means that
   * the user has left.
   */
  private latest(): Observable<R[]> {
    return this.arrivals.latest().pipe(map(entriesOf));
  }
  /** Whether the result of the last attempt is unknown. */
  get isUnsure(): boolean {
    return !!this.read();
  }

  /** The record of an earlier attempt that has arrived after all. It is returned only once; from then on every record is new. */
  async arrived(): Promise<R | undefined> {
    const found = await this.waiting.send(this.findArrived());
    if (found) this.forget();
    return found;
  }
  /** Like `arrived`, as an observable, but the attempt stays stored until `forget`. */
  findArrived(): Observable<R | undefined> {
    return defer(() => (this.isUnsure ? this.latest().pipe(map(records => this.find(records)?.record)) : of(undefined)));
  }

  /**
   * Fails if the server refuses the request or doesn't respond. In the second case the next attempt first checks whether
   * this one has arrived.
   */
  async send<T>(thing: S, post: (thing: S) => Observable<T>): Promise<Sent<T, R> | undefined> {
    const sent = await this.attempt(thing, post);
    if (sent) this.forget();
    return sent;
  }
  deliver<T>(thing: S, post: (thing: S) => Observable<T>): Observable<Sent<T, R>> {
    return defer(() => this.attempt(thing, post)).pipe(
      filter(sent => sent !== undefined),
      finalize(() => this.waiting.cancel()),
    );
  }
  private async attempt<T>(thing: S, post: (thing: S) => Observable<T>): Promise<Sent<T, R> | undefined> {
    const records = await this.waiting.send(this.latest());
    if (!records) return undefined;
    const mark = hashOf(JSON.stringify(thing));
    const earlier = this.find(records);
    if (earlier) return { found: earlier.record, isOther: earlier.mark !== mark };
    const before = this.read();
    const { known, tries } = before ?? { known: records.map(idOf), tries: [] };
    this.save({ known, tries: [...tries, { sent: this.storedPart(thing), mark }], at: Date.now() });
    try {
      return await this.waiting.send(post(thing).pipe(map(answer => ({ answer }))));
    } catch (failure) {
      if (!isRefused(failure)) throw failure;
      // If a connection breaks, browsers resend the request by themselves. Then the server may have refused only the copy.
      const now = await this.waiting.send(this.latest()).catch(() => undefined);
      const arrived = now && this.find(now);
      if (arrived) return { found: arrived.record, isOther: arrived.mark !== mark };
      // This attempt won't arrive any more, but an earlier one still may.
      if (now && before) this.save(before);
      else if (now) this.forget();
      throw failure;
    }
  }

  /** Excludes a record that was created in another way, so that it isn't taken for an attempt made here. */
  exclude(id: string | number): void {
    const before = this.read();
    if (before) this.save({ ...before, known: [...before.known, String(id)] });
  }

  private storedPart(thing: S): Pick<S, K> {
    const { storedMembers } = this.arrivals;
    return Object.fromEntries(storedMembers.map(member => [member, thing[member]])) as Pick<S, K>;
  }
  /** The record of an attempt that has arrived without a response, and the hash of what was sent. */
  private find(records: readonly R[]): { record: R; mark: number } | undefined {
    const { known, tries, at } = this.read() ?? { known: [], tries: [], at: 0 };
    const isCreatedLater = (record: R) =>
      Date.now() - at > CLOCK_TOLERANCE && Date.parse(this.arrivals.createdAt?.(record) ?? '') - at > CLOCK_TOLERANCE;
    for (const record of records) {
      const tried =
        isNew(idOf(record), known) && !isCreatedLater(record)
          ? tries.findLast(({ sent }) => this.arrivals.isSame(record, sent))
          : undefined;
      if (tried) return { record, mark: tried.mark };
    }
    // Otherwise a similar payment made next week would be taken for this attempt.
    if (Date.now() - at > MAX_DELAY) this.forget();
    return undefined;
  }
}
