import { DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { type Observable, Subject } from 'rxjs';
import { UtilService } from '@app/services/util.service';
import { PagePendingRequest, type PendingRequest } from './pending-request';
import { serverMessage } from './server-message';
import { whenBack } from './shown-again';

interface SendingOptions {
  /** The message for a failure, if not that of `serverMessage`. */
  messageFor?: (failure: unknown) => string;
  /** The page shows the message in its own way, so no toast does. */
  isQuiet?: boolean;
  /** A plain `PendingRequest`, for requests that continue when the page closes. */
  waiting?: PendingRequest;
}

/** The milliseconds that a user needs to read a message. A toast shows as long. */
const READING_TIME = 2000;

/** Emits when any `Sending` sends a request, which clears the messages of earlier ones. */
const sent = new Subject<void>();

/**
 * Sends the request of a button, and knows whether it is under way and why it failed. Create it in a field of the page:
 *
 *   readonly saving = new Sending();
 *   if (await this.saving.send(this.web.save(…))) this.exit.done();
 *
 *   <app-outcome [sending]="saving" /> <button [appBusy]="saving.isBusy()" (click)="save()">…</button>
 *
 * A failure shows in `app-outcome`, or in a toast if there is none or if it disappears before the user could read it. The
 * message is cleared when something else is sent or the user comes back from another page.
 */
export class Sending {
  readonly isBusy = signal(false);
  readonly failure = signal('');
  readonly waiting: PendingRequest;
  /** The `app-outcome` elements that show the message. */
  private readonly outcomes = new Set<Element>();
  private failedAt = 0;
  private readonly util = inject(UtilService);
  private readonly destroyRef = inject(DestroyRef);

  constructor(private readonly options: SendingOptions = {}) {
    this.waiting = options.waiting ?? new PagePendingRequest();
    const forget = () => this.isBusy() || this.failure.set('');
    sent.pipe(takeUntilDestroyed()).subscribe(forget);
    whenBack(forget);
  }

  /** Resolves to the response, or to undefined if the request failed, another one is still under way or the user has left. */
  async send<T>(work: Observable<T> | (() => Promise<T>)): Promise<T | undefined> {
    if (this.isBusy()) return undefined;
    this.isBusy.set(true);
    this.failure.set('');
    sent.next();
    try {
      return await (typeof work === 'function' ? work() : this.waiting.send(work));
    } catch (failure) {
      this.showFailure((this.options.messageFor ?? serverMessage)(failure));
      return undefined;
    } finally {
      this.isBusy.set(false);
    }
  }

  showFailure(message: string): void {
    this.failure.set(message);
    this.failedAt = Date.now();
    this.showToast(message);
  }
  private showToast(message: string): void {
    const isVisible = [...this.outcomes].some(place => !place.closest('.ion-page-hidden'));
    if (!this.options.isQuiet && !isVisible) void this.util.presentToast(message);
  }

  /** Registers an `app-outcome` that shows the message. Returns the function to call when that element is destroyed. */
  registerOutcome(place: Element): () => void {
    this.outcomes.add(place);
    return () => {
      this.outcomes.delete(place);
      const isUnread = this.failure() && Date.now() - this.failedAt < READING_TIME;
      // Only afterwards is it known whether the whole page is being destroyed, in which case no toast appears.
      if (isUnread) queueMicrotask(() => this.destroyRef.destroyed || this.showToast(this.failure()));
    };
  }
}
