import { DestroyRef, effect, inject, signal, untracked } from '@angular/core';
import { concatMap, map, type Observable, range, type Subscription, toArray } from 'rxjs';
import type { UncountedPage } from '@app/records/lists';
import { entriesOf } from './entries';
import { numberOf } from './numbers';
import { whenShownAgain } from './shown-again';

/** The maximum number of rows in one request. */
const MAX_LIMIT = 500;

/**
 * A list that loads page by page, with search, pull to refresh and infinite scrolling. A restart cancels earlier requests,
 * so no row comes twice and none from an earlier search. The list loads once its page has its inputs, reloads when the
 * page shows again, and ends when the page is destroyed. Create it in a field:
 *
 *   list = new PagedList<Country>(q => this.web.getCountry(q), 500);
 */
export class PagedList<T> {
  readonly rows = signal<T[]>([]);
  readonly count = signal(0);
  readonly search = signal('');
  /** "first": nothing to show yet; "more": the next page is loading; "failed": the last request failed. */
  readonly state = signal<'first' | 'ready' | 'more' | 'failed'>('first');
  readonly error = signal<unknown>(undefined);

  /** The offset of the next page. It counts the requested rows, not the received ones, because a service may leave rows out. */
  private readonly nextOffset = signal(0);
  /** The service sends no total, and the last page was full, so there may be more. */
  private readonly canHaveMore = signal(false);
  private subscription?: Subscription;
  private searchTimer?: ReturnType<typeof setTimeout>;
  private readonly autoStart = effect(() => untracked(() => this.subscription || this.restart()));

  /** `searchDelay`: the milliseconds between the last keystroke and the search. */
  constructor(
    private readonly load: (query: { search: string; skip: number; limit: number }) => Observable<UncountedPage<T>>,
    /** The page size. A new value applies from the next request on. */
    public limit: number,
    private readonly searchDelay = 1000,
  ) {
    inject(DestroyRef).onDestroy(() => this.stop());
    whenShownAgain(() => this.onShownAgain());
  }

  /** Makes the list wait for its first `restart()`. */
  waitForRestart(): this {
    this.autoStart.destroy();
    return this;
  }

  get isEmpty(): boolean {
    return this.state() === 'ready' && !this.rows().length;
  }
  get hasMore(): boolean {
    return this.canHaveMore() || this.nextOffset() < this.count();
  }

  /** Loads the list from the top. With `keepsRows` the old rows stay until the response arrives. */
  restart({ keepsRows = false } = {}): void {
    this.stop();
    if (!keepsRows) {
      this.rows.set([]);
      this.nextOffset.set(0);
      this.count.set(0);
    }
    this.fetch(0, { keepsRows });
  }

  /** Reloads all visible rows, so that the user keeps their place in the list. If that fails, the old rows stay. */
  reload(): void {
    if (this.state() === 'first') return this.restart();
    // An empty list shows a message, which stays until the response arrives.
    if (!this.rows().length) return this.restart({ keepsRows: true });
    this.stop();
    const search = this.search();
    const rows = this.rows();
    // Loads few large parts of equal size: page by page, the last row of a long list would come a minute late. A list without
    // pages is one part.
    const parts = this.limit === Infinity ? 1 : Math.ceil(this.nextOffset() / MAX_LIMIT);
    const limit = Math.ceil(this.nextOffset() / parts);
    // Loads one part after another, because the offset of a part may depend on the one before it.
    const answers = range(parts).pipe(
      concatMap(part => this.load({ search, skip: part && part * limit, limit })),
      toArray(),
    );
    this.subscription = answers.subscribe({
      next: pages => {
        this.rows.set(pages.flatMap(page => entriesOf(page.data)));
        this.nextOffset.set(parts * limit);
        this.updateCount(pages[0], pages.at(-1), limit);
        this.state.set('ready');
      },
      error: () => {
        // Sets a new array, so that the end of the list checks again whether more rows are needed.
        this.rows.set([...rows]);
        this.state.set('ready');
      },
    });
  }

  /** Reloads the list when the page or the app shows again. A request from before the phone slept may never get a response. */
  protected onShownAgain(): void {
    if (this.subscription) this.reload();
  }

  /** Removes a row that was also removed on the server, where all later rows have moved up. */
  remove(row: T): void {
    const rows = this.rows();
    if (!rows.includes(row)) return;
    this.rows.set(rows.filter(other => other !== row));
    this.count.update(now => now - 1);
    this.nextOffset.update(now => now - 1);
  }

  /** Puts a row first that is now first on the server, too. `known` is its previous version, if the list had it. */
  putFirst(row: T, known?: T): void {
    this.rows.set([row, ...this.rows().filter(other => other !== known)]);
    if (known) return;
    this.count.update(now => now + 1);
    this.nextOffset.update(now => now + 1);
  }

  searchFor(search: string | null | undefined): void {
    this.stop();
    this.search.set(search ?? '');
    this.state.set('first');
    this.searchTimer = setTimeout(() => this.restart(), this.searchDelay);
  }

  loadMore(): void {
    if ((this.subscription && !this.subscription.closed) || this.state() === 'first' || !this.hasMore) return;
    this.fetch(this.nextOffset());
  }

  retry(): void {
    if (this.rows().length) this.fetch(this.nextOffset());
    else this.restart();
  }

  /** Cancels the current request, and a search that is about to begin. */
  stop(): void {
    clearTimeout(this.searchTimer);
    this.subscription?.unsubscribe();
  }

  private fetch(skip: number, { keepsRows = false, limit = this.limit } = {}): void {
    if (!keepsRows || skip) this.state.set(skip ? 'more' : 'first');
    const asked = this.load({ search: this.search(), skip, limit });
    // Throws if the response is unreadable, which then counts as a failure.
    const read = map((page: UncountedPage<T>) => ({ page, rows: entriesOf(page.data) }));
    this.subscription = asked.pipe(read).subscribe({
      next: ({ page, rows }) => {
        this.nextOffset.set(skip + limit);
        this.rows.set(skip ? [...this.rows(), ...rows] : rows);
        this.updateCount(page, page, limit);
        // The server leaves out rows that the user may not or doesn't want to see, sometimes all of a page. Then a larger page
        // follows at once.
        if (!rows.length && this.hasMore) this.fetch(this.nextOffset(), { limit: Math.max(limit, Math.min(limit * 10, MAX_LIMIT)) });
        else this.state.set('ready');
      },
      error: (error: unknown) => {
        this.error.set(error);
        this.state.set('failed');
      },
    });
  }

  private updateCount(page: UncountedPage<T>, last: UncountedPage<T> | undefined, limit: number): void {
    const count = numberOf(page.count);
    this.canHaveMore.set(count === undefined && (last?.data?.length ?? 0) >= limit);
    this.count.set(count ?? this.rows().length);
  }
}
