import { firstValueFrom, type Observable, Subject, takeUntil } from 'rxjs';

/** After so many milliseconds without an answer there is none. */
export const SILENCE = 30_000;

/** Whether it may be what was sent a moment ago; the clocks of phone and platform may differ a little. */
export const isJustSent = ({ created_at }: { created_at?: string }): boolean => Date.now() - Date.parse(created_at ?? '') < 600_000;

/**
 * For what a page asks while its user waits:
 *
 *   readonly waiting = new Patience();
 *   const answer = await this.waiting.answer(this.web.save(…));
 *   ionViewWillLeave() { this.waiting.leave(); }
 */
export class Patience {
  /** The answer takes long, which the page then says. */
  isSlow = false;
  private readonly left = new Subject<void>();

  /** Nothing when the user has gone on meanwhile. Fails like a lost connection when no answer comes at all. */
  async answer<T>(request: Observable<T>): Promise<T | undefined> {
    const slow = setTimeout(() => (this.isSlow = true), 5000);
    let silent: ReturnType<typeof setTimeout> | undefined;
    const silence = new Promise<never>((_, fail) => (silent = setTimeout(() => fail({ status: 0 }), SILENCE)));
    try {
      return await Promise.race([firstValueFrom(request.pipe(takeUntil(this.left)), { defaultValue: undefined }), silence]);
    } finally {
      clearTimeout(slow);
      clearTimeout(silent);
      this.isSlow = false;
    }
  }

  /** A late answer must not change anything any more. */
  leave(): void {
    this.left.next();
  }
}
