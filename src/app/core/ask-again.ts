import { DestroyRef, inject, signal } from '@angular/core';
import { defaultIfEmpty, defer, type Observable, type Subscription, take, throwError, timeout } from 'rxjs';
import { AppLife } from '@app/device/app-life';
import { SILENCE } from './patience';
import { Failure } from './server-message';

interface Question<T> {
  /** Nothing as long as it isn't decided. A failure decides nothing either. */
  ask: () => Observable<T | null | undefined>;
  decided: (answer: T) => void;
  /** Milliseconds between two questions. */
  every?: number;
  /** For so many milliseconds; without it for as long as the page is there. */
  within?: number;
  /** The time is up, and a last question hasn't decided it. */
  over?: () => void;
}

/**
 * Asks again and again until something is decided elsewhere: in a payment app, at a bank, by a lender. It asks at once when
 * the phone wakes, since its timers slept, too, and ends with its page, which makes it in a field:
 *
 *   readonly asking = new AskAgain({ ask: () => this.pay.fetchPaymentStatus(…), decided: status => this.goOn(status) });
 *   ionViewWillEnter() { this.asking.start(); }   ionViewWillLeave() { this.asking.stop(); }
 */
export class AskAgain<T> {
  /** How many seconds are left. */
  readonly left = signal(0);
  readonly isAsking = signal(false);
  private end = Infinity;
  private next = 0;
  private ticker?: ReturnType<typeof setInterval>;
  private run?: Subscription;

  constructor(private readonly question: Question<T>) {
    const waking = inject(AppLife).resumed.subscribe(() => this.now());
    inject(DestroyRef).onDestroy(() => {
      waking.unsubscribe();
      this.stop();
    });
  }

  /** `since`: when the waiting began, for a page that opens again. */
  start(since = Date.now()): void {
    this.stop();
    const { every = 5000, within = Infinity } = this.question;
    this.end = since + within;
    this.next = Date.now() + every;
    this.ticker = setInterval(() => this.tick(), 1000);
    this.tell();
  }
  /** Asks at once: the user wants to know, or the page shows again. */
  now(): void {
    if (!this.ticker) return;
    this.run?.unsubscribe();
    this.next = Date.now() + (this.question.every ?? 5000);
    const isLast = Date.now() >= this.end;
    const silence = { each: SILENCE, with: () => throwError(() => new Failure(0)) };
    const goOn = () => {
      this.isAsking.set(false);
      if (!isLast) return;
      this.stop();
      this.question.over?.();
    };
    this.isAsking.set(true);
    this.run = defer(this.question.ask)
      .pipe(timeout(silence), take(1), defaultIfEmpty(undefined))
      .subscribe({
        next: answer => {
          if (answer === undefined || answer === null) return goOn();
          this.stop();
          this.question.decided(answer);
        },
        error: goOn,
      });
  }
  stop(): void {
    clearInterval(this.ticker);
    this.ticker = undefined;
    this.run?.unsubscribe();
    this.isAsking.set(false);
  }

  private tick(): void {
    this.tell();
    // A question under way is waited for, however slow the line.
    if (!this.isAsking() && Date.now() >= Math.min(this.next, this.end)) this.now();
  }
  private tell(): void {
    this.left.set(this.end === Infinity ? 0 : Math.max(0, Math.round((this.end - Date.now()) / 1000)));
  }
}
