import { DestroyRef, inject, signal } from '@angular/core';
import { catchError, firstValueFrom, map, merge, type Observable, of, Subject, takeUntil, timeout } from 'rxjs';
import { Failure, isDropped, isRefused } from './server-message';

/** After so many milliseconds without an answer there is none. */
export const SILENCE = 30_000;

/** So many bytes go in a millisecond over a line that is hardly one. */
const SLOWEST = 20;
/** Files may take longer, by their size. */
export const sendingTime = (files: readonly { size?: number }[]): number =>
  SILENCE + files.reduce((sum, { size = 0 }) => sum + size, 0) / SLOWEST;

/**
 * For what a page can do without: a failure of it is `otherwise`, and so is its silence, long before the user gives up
 * waiting for the rest.
 */
export const orElse = <T, O>(request: Observable<T>, otherwise: O, patience = SILENCE / 3): Observable<T | O> =>
  request.pipe(
    timeout({ first: patience }),
    catchError(() => of(otherwise)),
  );

/**
 * For what a page asks while its user waits:
 *
 *   readonly waiting = new PagePatience();
 *   const answer = await this.waiting.answer(this.web.save(…));
 *
 * What loses its answer goes out once more by itself. For money, which doesn't, there is `outcome`.
 */
export class Patience {
  /** The answer takes long, which the page then says. */
  readonly isSlow = signal(false);
  /** What was sent may have been done, though nobody has heard so. */
  readonly isUnsure = signal(false);
  private readonly left = new Subject<void>();

  /** Nothing when the user has gone on meanwhile. Fails like a lost connection when no answer comes at all. */
  async answer<T>(request: Observable<T>, patience = SILENCE): Promise<T | undefined> {
    const slow = setTimeout(() => this.isSlow.set(true), 5000);
    let silent: ReturnType<typeof setTimeout> | undefined;
    const over = new Subject<void>();
    const silence = new Promise<never>((_, fail) => {
      silent = setTimeout(() => {
        fail(new Failure(0));
        // An answer that came now would be heard by nobody.
        over.next();
      }, patience);
    });
    try {
      return await Promise.race([firstValueFrom(request.pipe(takeUntil(merge(this.left, over))), { defaultValue: undefined }), silence]);
    } finally {
      clearTimeout(slow);
      clearTimeout(silent);
      this.isSlow.set(false);
    }
  }

  /**
   * Like `answer`, but a failure counts only when `find` doesn't know better: this try may have come through, or one
   * before it. `find` brings what the answer would have said, or nothing.
   */
  async outcome<T>(request: Observable<T>, find: () => Observable<T | undefined>): Promise<T | undefined> {
    // Nothing at all once the user has gone on.
    const look = () => this.answer(find().pipe(map(found => ({ found }))));
    const earlier = this.isUnsure() ? await look() : { found: undefined };
    if (!earlier || earlier.found !== undefined) return earlier?.found;
    try {
      return await this.answer(request);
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

  /** A late answer must not change anything any more. */
  leave(): void {
    this.left.next();
  }
}

/**
 * Ends with its page, which makes it in a field. Nothing goes out from a page that its user has closed, whatever it was still waiting for,
 * such as a file on its way. What has to go on when its page closes takes a plain `Patience`.
 */
export class PagePatience extends Patience {
  /** The page is gone. */
  isOver = false;

  constructor() {
    super();
    inject(DestroyRef).onDestroy(() => {
      this.isOver = true;
      this.leave();
    });
  }
  override async answer<T>(request: Observable<T>, patience?: number): Promise<T | undefined> {
    return this.isOver ? undefined : super.answer(request, patience);
  }
}
