import { computed, effect, linkedSignal, signal, untracked } from '@angular/core';
import { defer, finalize, type Observable, retry, throwError, timer } from 'rxjs';
import { LatestRequest } from './latest-request';
import { Failure, isMissing } from './server-message';
import { whenShownAgain } from './shown-again';

/** Stays true once `source` has been true, so that visible content stays while a part of it loads again. */
export const onceTrue = (source: () => boolean) =>
  linkedSignal<boolean, boolean>({ source, computation: (isThere, before) => isThere || !!before?.value });

interface LoadOptions {
  /** What identifies the record. When it changes, the old record is cleared and the new one loads. */
  params?: () => unknown;
  /** Doesn't reload the record when the page shows again, because it fills a form and would overwrite what the user has typed. */
  once?: boolean;
}

/**
 * Loads a single record for a page, as a `PagedList` does for many. It loads once the page has its inputs, reloads when
 * the page shows again, and ends when the page is destroyed. Create it in a field:
 *
 *   readonly booking = new LoadedRecord(() => this.orders.getSummaryDetail(this.quotation_id()));
 *
 *   @if (booking.value(); as it) { … } @else { <app-awaited [record]="booking" /> }
 *
 * Combine records that show together with `forkJoin`, derive other values with `computed`, and put side effects of a
 * response into a `tap`. After an action that has changed the record, set `value`.
 */
export class LoadedRecord<T extends object> {
  readonly value = signal<T | undefined>(undefined);
  /** Why there is nothing to show. If a reload fails, the old record stays, unless it no longer exists. */
  readonly error = signal<unknown>(undefined);
  readonly showLoader = computed(() => !this.value() && !this.error());
  /** Whether the record has loaded or failed once. What is below it on the page can show from then on, because it won't move any more. */
  readonly isSettled = onceTrue(() => !this.showLoader());
  private readonly loading = new LatestRequest();

  constructor(
    private readonly load: () => Observable<T | null | undefined>,
    { params, once }: LoadOptions = {},
  ) {
    const currentParams = computed(() => params?.());
    effect(() => {
      currentParams();
      untracked(() => this.restart());
    });
    whenShownAgain(() => {
      const hasFilledForm = once && this.value();
      if (!hasFilledForm) this.read();
    });
  }

  /** Reloads the record. The old one stays until the response arrives, and only the newest response counts. */
  reload(): void {
    this.error.set(undefined);
    this.read();
  }
  /** Reloads the record and resolves when that is done, for a button that stays busy until the page shows the result of its action. */
  reloadAndWait(): Promise<void> {
    return new Promise(done => this.read(done));
  }
  /** Clears the record and loads it: for a different one, or when the user pulls to refresh. */
  restart(): void {
    this.value.set(undefined);
    this.reload();
  }

  private read(done?: () => void): void {
    let known = this.value();
    // Retries a failed reload, because the page doesn't show that failure and the user wouldn't try again.
    const again = (failure: unknown) => (known && !isMissing(failure) ? timer(2000) : throwError(() => failure));
    const asked = defer(this.load).pipe(
      retry({ count: 2, delay: again }),
      finalize(() => done?.()),
    );
    this.loading.latest = asked.subscribe({
      next: record => {
        // An action has changed the record since the request was sent, so this response may be outdated. `done` waits for the next one.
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
