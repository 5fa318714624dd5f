import { computed, effect, linkedSignal, signal, untracked } from '@angular/core';
import { defer, finalize, type Observable, retry, throwError, timer } from 'rxjs';
import { Latest } from './latest';
import { Failure, isMissing } from './server-message';
import { whenShownAgain } from './shown-again';

/** What shows stays, also while a part of it loads again. */
export const onceThere = (source: () => boolean) =>
  linkedSignal<boolean, boolean>({ source, computation: (isThere, before) => isThere || !!before?.value });

interface Ways {
  /** Once this changes another record is meant, and nothing of the one before stays. */
  params?: () => unknown;
  /** Once it is there it stays: it fills a form, where no later answer may replace what was typed. */
  once?: boolean;
}

/**
 * One record that a page shows, as a `PagedList` is for many. It is read once its page has its inputs, again when the page shows again,
 * and ends with it. The page makes it in a field:
 *
 *   readonly booking = new Loaded(() => this.orders.getSummaryDetail(this.quotation_id()));
 *
 *   @if (booking.value(); as it) { … } @else { <app-awaited [of]="booking" /> }
 *
 * What shows together is one record (`forkJoin`), what follows from it a `computed`, what each answer sets off a `tap`, and what a deed has
 * made of it is set.
 */
export class Loaded<T extends object> {
  readonly value = signal<T | undefined>(undefined);
  /** Why there is nothing to show. What was there before stays when it can't be read again, unless it is gone. */
  readonly error = signal<unknown>(undefined);
  readonly showLoader = computed(() => !this.value() && !this.error());
  /** It has come or failed once: what stands below it has its place, and shows from now on. */
  readonly isSettled = onceThere(() => !this.showLoader());
  private readonly asking = new Latest();

  constructor(
    private readonly ask: () => Observable<T | null | undefined>,
    { params, once }: Ways = {},
  ) {
    const meant = computed(() => params?.());
    effect(() => {
      meant();
      untracked(() => this.restart());
    });
    whenShownAgain(() => (once && this.value()) || this.read());
  }

  /** Reads it again. What shows stays until the answer is there, and only the newest answer counts. */
  renew(): void {
    this.error.set(undefined);
    this.read();
  }
  /** The same for a button that stays busy until the page shows what its deed has made of it. */
  renewed(): Promise<void> {
    return new Promise(done => this.read(done));
  }
  /** Reads it from nothing: another one than before, or the user has pulled. */
  restart(): void {
    this.value.set(undefined);
    this.renew();
  }

  private read(done?: () => void): void {
    let known = this.value();
    // Nobody sees this failure, so nobody would try again.
    const again = (failure: unknown) => (known && !isMissing(failure) ? timer(2000) : throwError(() => failure));
    const asked = defer(this.ask).pipe(
      retry({ count: 2, delay: again }),
      finalize(() => done?.()),
    );
    this.asking.run = asked.subscribe({
      next: record => {
        // What a deed has made of it meanwhile, this answer may not know.
        if (this.value() !== known) {
          const waiting = done;
          done = undefined;
          return this.read(waiting);
        }
        if (!record) return this.fail(new Failure(404));
        this.value.set((known = record));
        this.error.set(undefined);
      },
      error: (failure: unknown) => this.fail(failure),
    });
  }
  private fail(failure: unknown): void {
    if (isMissing(failure)) this.value.set(undefined);
    if (!this.value()) this.error.set(failure);
  }
}
