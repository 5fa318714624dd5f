import { DestroyRef, effect, inject, signal, untracked } from '@angular/core';
import { concatMap, map, type Observable, range, type Subscription, toArray } from 'rxjs';
import type { OpenPage } from '@app/records/lists';
import { entriesOf } from './entries';
import { numberOf } from './numbers';
import { whenShownAgain } from './shown-again';

export interface Scroll {
  target: { complete(): Promise<void> } | EventTarget | null;
}
const complete = (event?: Scroll) => void (event?.target as { complete?(): Promise<void> } | null)?.complete?.();

/** How many rows a service is asked for at once, at most. */
const AT_ONCE = 500;

/**
 * A list that loads page by page: search, pull to refresh, endless scrolling. A restart drops whatever an older run
 * still has under way, so no row comes twice and none from an older search. It reads its rows again when its page shows again, and
 * ends with it. It begins once its page has its inputs. The page makes it in a field:
 *
 *   list = new PagedList<Country>(q => this.web.getCountry(q), 500);
 */
export class PagedList<T> {
  readonly rows = signal<T[]>([]);
  readonly count = signal(0);
  readonly search = signal('');
  /** "first": nothing to show yet; "more": the next page is under way; "failed": the last load failed. */
  readonly state = signal<'first' | 'ready' | 'more' | 'failed'>('first');
  readonly error = signal<unknown>(undefined);

  /** Counts what was asked for, not what came: a service may leave rows out of a page. */
  private readonly next = signal(0);
  /** The service doesn't say how many there are: there may be more as long as a page comes full. */
  private readonly isOpen = signal(false);
  private run?: Subscription;
  private typing?: ReturnType<typeof setTimeout>;
  private scroll?: Scroll;
  private readonly beginning = effect(() => untracked(() => this.run || this.restart()));

  /** `wait`: how long after the last keystroke a search begins. */
  constructor(
    private readonly load: (query: { search: string; skip: number; limit: number }) => Observable<OpenPage<T>>,
    /** Another one counts from the next restart on. */
    public limit: number,
    private readonly wait = 1000,
  ) {
    inject(DestroyRef).onDestroy(() => this.stop());
    whenShownAgain(() => this.lookAgain());
  }

  /** It waits for its first `restart()`. Say why where it is made. */
  later(): this {
    this.beginning.destroy();
    return this;
  }

  get isEmpty(): boolean {
    return this.state() === 'ready' && !this.rows().length;
  }
  get hasMore(): boolean {
    return this.isOpen() || this.next() < this.count();
  }

  /** From the top. What is shown stays until the answer is there, unless the search changed. */
  restart(event?: Scroll): void {
    this.stop();
    if (!event) {
      this.rows.set([]);
      this.next.set(0);
      this.count.set(0);
    }
    this.fetch(0, event);
  }

  /** Reads all that is shown again, so that nobody loses their place. Without an answer it stays as it is. */
  renew(): void {
    if (this.state() === 'first') return this.restart();
    // What stands in the place of rows stays, too, until there are some.
    if (!this.rows().length) return this.restart({ target: null });
    this.stop();
    const search = this.search();
    const rows = this.rows();
    // In few equal parts: page by page the last row of a long list would be a minute late. One that comes whole is one part.
    const parts = this.limit === Infinity ? 1 : Math.ceil(this.next() / AT_ONCE);
    const limit = Math.ceil(this.next() / parts);
    // In turn: where a part begins may hang on the one before it.
    const answers = range(parts).pipe(
      concatMap(part => this.load({ search, skip: part && part * limit, limit })),
      toArray(),
    );
    this.run = answers.subscribe({
      next: pages => {
        this.rows.set(pages.flatMap(page => entriesOf(page.data)));
        this.next.set(parts * limit);
        this.countAll(pages[0], pages.at(-1), limit);
        this.state.set('ready');
      },
      error: () => {
        // As a new list, so that its end looks again whether more is wanted.
        this.rows.set([...rows]);
        this.state.set('ready');
      },
    });
  }

  /** What was asked for before the phone slept may never come. */
  protected lookAgain(): void {
    if (this.run) this.renew();
  }

  /** Takes a row out that is gone on the platform, too: what followed it has moved up there. */
  remove(row: T): void {
    const rows = this.rows();
    if (!rows.includes(row)) return;
    this.rows.set(rows.filter(other => other !== row));
    this.count.update(now => now - 1);
    this.next.update(now => now - 1);
  }

  /** Puts a row first that has come up on the platform, too; `known` is its record so far, if it was shown. */
  putFirst(row: T, known?: T): void {
    this.rows.set([row, ...this.rows().filter(other => other !== known)]);
    if (!known) this.next.update(now => now + 1);
  }

  type(search: string | null | undefined): void {
    this.stop();
    this.search.set(search ?? '');
    this.state.set('first');
    this.typing = setTimeout(() => this.restart(), this.wait);
  }

  more(event?: Scroll): void {
    if ((this.run && !this.run.closed) || this.state() === 'first' || !this.hasMore) return complete(event);
    this.fetch(this.next(), event);
  }

  retry(): void {
    if (this.rows().length) this.fetch(this.next());
    else this.restart();
  }

  /** Drops what is under way. */
  stop(): void {
    clearTimeout(this.typing);
    this.run?.unsubscribe();
    complete(this.scroll);
    this.scroll = undefined;
  }

  private fetch(skip: number, event?: Scroll, limit = this.limit): void {
    this.scroll = event;
    if (!event || skip) this.state.set(skip ? 'more' : 'first');
    const asked = this.load({ search: this.search(), skip, limit });
    // An answer that holds no list has failed, too.
    const read = map((page: OpenPage<T>) => ({ page, rows: entriesOf(page.data) }));
    this.run = asked.pipe(read).subscribe({
      next: ({ page, rows }) => {
        this.next.set(skip + limit);
        this.rows.set(skip ? [...this.rows(), ...rows] : rows);
        this.countAll(page, page, limit);
        // What the reader may not see, or doesn't want to, is left out, sometimes a whole page of it. Then more comes at once.
        if (!rows.length && this.hasMore) this.fetch(this.next(), event, Math.max(limit, Math.min(limit * 10, AT_ONCE)));
        else this.end('ready');
      },
      error: (error: unknown) => {
        this.error.set(error);
        this.end('failed');
      },
    });
  }

  private countAll(page: OpenPage<T>, last: OpenPage<T> | undefined, asked: number): void {
    const count = numberOf(page.count);
    this.isOpen.set(count === undefined && (last?.data?.length ?? 0) >= asked);
    this.count.set(count ?? this.rows().length);
  }

  private end(state: 'ready' | 'failed'): void {
    this.state.set(state);
    complete(this.scroll);
    this.scroll = undefined;
  }
}
