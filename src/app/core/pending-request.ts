import { DestroyRef, inject, signal } from '@angular/core';
import { catchError, firstValueFrom, map, merge, type Observable, of, Subject, takeUntil, timeout } from 'rxjs';
import { Failure, isDropped, isRefused } from './server-message';

/** The timeout of a request, in milliseconds. */
export const REQUEST_TIMEOUT = 30_000;

/** The speed of a very bad connection, in bytes per millisecond. */
const MIN_SPEED = 20;
/** The timeout for sending files, which grows with their size. */
export const sendTimeout = (files: readonly { size?: number }[]): number =>
  REQUEST_TIMEOUT + files.reduce((sum, { size = 0 }) => sum + size, 0) / MIN_SPEED;

/** For data that a page can do without: emits `otherwise` when the request fails or takes too long. */
export const orElse = <T, O>(request: Observable<T>, otherwise: O, maxTime = REQUEST_TIMEOUT / 3): Observable<T | O> =>
  request.pipe(
    timeout({ first: maxTime }),
    catchError(() => of(otherwise)),
  );

/**
 * Sends a request while the user waits for the response:
 *
 *   readonly waiting = new PagePendingRequest();
 *   const answer = await this.waiting.send(this.web.save(…));
 *
 * If the connection drops, `retryInterceptor` retries the request, but no payments; for these use `SentOnce`.
 */
export class PendingRequest {
  /** The response is taking long, and the page says so. */
  readonly isSlow = signal(false);
  /** The request may have succeeded although no response arrived. */
  readonly isUnsure = signal(false);
  private readonly cancelled = new Subject<void>();

  /** Resolves to the response, or to undefined if the user has left meanwhile. A timeout fails like a lost connection. */
  async send<T>(request: Observable<T>, maxTime = REQUEST_TIMEOUT): Promise<T | undefined> {
    const slowTimer = setTimeout(() => this.isSlow.set(true), 5000);
    let timeoutTimer: ReturnType<typeof setTimeout> | undefined;
    const timedOut = new Subject<void>();
    const timeoutFailure = new Promise<never>((_, fail) => {
      timeoutTimer = setTimeout(() => {
        fail(new Failure(0));
        // Cancels the request: nothing would use a late response.
        timedOut.next();
      }, maxTime);
    });
    try {
      return await Promise.race([
        firstValueFrom(request.pipe(takeUntil(merge(this.cancelled, timedOut))), { defaultValue: undefined }),
        timeoutFailure,
      ]);
    } finally {
      clearTimeout(slowTimer);
      clearTimeout(timeoutTimer);
      this.isSlow.set(false);
    }
  }

  /**
   * Like `send`, but a failure counts only if `find` doesn't show that this attempt or an earlier one has succeeded all
   * the same. `find` emits what the response would have been, or undefined.
   */
  async sendOrFind<T>(request: Observable<T>, find: () => Observable<T | undefined>): Promise<T | undefined> {
    // Wraps the result, because a plain undefined means that the user has left.
    const look = () => this.send(find().pipe(map(found => ({ found }))));
    const earlier = this.isUnsure() ? await look() : { found: undefined };
    if (!earlier || earlier.found !== undefined) return earlier?.found;
    try {
      return await this.send(request);
    } catch (failure) {
      if (isDropped(failure)) this.isUnsure.set(true);
      const now = await look().catch(() => {
        if (!isRefused(failure)) this.isUnsure.set(true);
        return { found: undefined };
      });
      if (now && now.found === undefined) throw failure;
      return now?.found;
    }
  }

  /** Cancels the request, so that a late response doesn't change anything. */
  cancel(): void {
    this.cancelled.next();
  }
}

/**
 * A `PendingRequest` that ends when its page is destroyed. Create it in a field. A page that the user has closed sends nothing more,
 * even if it was still waiting for something, such as an upload. For requests that must continue use a plain `PendingRequest`.
 */
export class PagePendingRequest extends PendingRequest {
  /** The page has been destroyed. */
  isDestroyed = false;

  constructor() {
    super();
    inject(DestroyRef).onDestroy(() => {
      this.isDestroyed = true;
      this.cancel();
    });
  }
  override async send<T>(request: Observable<T>, maxTime?: number): Promise<T | undefined> {
    return this.isDestroyed ? undefined : super.send(request, maxTime);
  }
}
