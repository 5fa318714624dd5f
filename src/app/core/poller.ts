import { DestroyRef, inject, signal } from '@angular/core';
import { defaultIfEmpty, defer, type Observable, type Subscription, take, throwError, timeout } from 'rxjs';
import { AppLife } from '@app/device/app-life';
import { REQUEST_TIMEOUT } from './pending-request';
import { Failure } from './server-message';

interface PollOptions<T> {
  /** Requests the state. An empty response or an error means that nothing is decided yet. */
  request: () => Observable<T | null | undefined>;
  onDecision: (answer: T) => void;
  /** The milliseconds between two requests. */
  every?: number;
  /** Stops after this many milliseconds. By default it continues as long as the page exists. */
  stopAfter?: number;
  /** Called if the time is up and a last request hasn't brought a decision. */
  onTimeUp?: () => void;
}

/**
 * Polls until something is decided elsewhere: in a payment app, at a bank, by a lender. It polls at once when the app comes
 * back to the foreground, since timers stop in the background, and ends when the page is destroyed. Create it in a field:
 *
 *   readonly poller = new Poller({ request: () => this.pay.fetchPaymentStatus(…), onDecision: status => this.goOn(status) });
 *   ionViewWillEnter() { this.poller.start(); }   ionViewWillLeave() { this.poller.stop(); }
 */
export class Poller<T> {
  readonly secondsLeft = signal(0);
  readonly isPolling = signal(false);
  private endTime = Infinity;
  private nextTime = 0;
  private ticker?: ReturnType<typeof setInterval>;
  private subscription?: Subscription;

  constructor(private readonly options: PollOptions<T>) {
    const waking = inject(AppLife).resumed.subscribe(() => this.pollNow());
    inject(DestroyRef).onDestroy(() => {
      waking.unsubscribe();
      this.stop();
    });
  }

  /** `since`: when the waiting began, if the page is opened again. */
  start(since = Date.now()): void {
    this.stop();
    const { every = 5000, stopAfter = Infinity } = this.options;
    this.endTime = since + stopAfter;
    this.nextTime = since + every;
    this.ticker = setInterval(() => this.tick(), 1000);
    this.updateSecondsLeft();
  }
  /** Polls at once, when the user asks for it or the page shows again. */
  pollNow(): void {
    if (!this.ticker) return;
    this.subscription?.unsubscribe();
    this.nextTime = Date.now() + (this.options.every ?? 5000);
    const isLast = Date.now() >= this.endTime;
    const noResponse = { each: REQUEST_TIMEOUT, with: () => throwError(() => new Failure(0)) };
    const onUndecided = () => {
      this.isPolling.set(false);
      if (!isLast) return;
      this.stop();
      this.options.onTimeUp?.();
    };
    this.isPolling.set(true);
    this.subscription = defer(this.options.request)
      .pipe(timeout(noResponse), take(1), defaultIfEmpty(undefined))
      .subscribe({
        next: answer => {
          if (answer === undefined || answer === null) return onUndecided();
          this.stop();
          this.options.onDecision(answer);
        },
        error: onUndecided,
      });
  }
  stop(): void {
    clearInterval(this.ticker);
    this.ticker = undefined;
    this.subscription?.unsubscribe();
    this.isPolling.set(false);
  }

  private tick(): void {
    this.updateSecondsLeft();
    // In the background the phone may close the app before the user has read the decision.
    if (document.hidden) return;
    // Waits for a request that is under way, however slow the connection is.
    if (!this.isPolling() && Date.now() >= Math.min(this.nextTime, this.endTime)) this.pollNow();
  }
  private updateSecondsLeft(): void {
    this.secondsLeft.set(this.endTime === Infinity ? 0 : Math.max(0, Math.round((this.endTime - Date.now()) / 1000)));
  }
}
