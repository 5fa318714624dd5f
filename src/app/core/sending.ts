import { DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { type Observable, Subject } from 'rxjs';
import { UtilService } from '@app/services/util.service';
import { PagePatience, type Patience } from './patience';
import { serverMessage } from './server-message';
import { whenBack } from './shown-again';

interface Ways {
  /** What to say of a failure, where that isn't `serverMessage`. */
  say?: (failure: unknown) => string;
  /** The page says it in a way of its own, so no toast does. */
  isQuiet?: boolean;
  /** A plain `Patience` for what goes on when its page closes. */
  waiting?: Patience;
}

/** So many milliseconds a toast shows, too. */
const READ = 2000;

/** Something is being sent, so what was said of earlier tries is past. */
const sent = new Subject<void>();

/**
 * What a tap sends: whether it is on its way, and why nothing came of it. For a field of its page:
 *
 *   readonly saving = new Sending();
 *   if (await this.saving.send(this.web.save(…))) this.way.done();
 *
 *   <app-outcome [of]="saving" /> <button [appBusy]="saving.isBusy()" (click)="save()">…</button>
 *
 * Where no `app-outcome` says why nothing came of it, or goes before that was read, a toast does. It is past once something else is
 * sent, or the user comes back from another page.
 */
export class Sending {
  readonly isBusy = signal(false);
  readonly failure = signal('');
  readonly waiting: Patience;
  /** Every `app-outcome` that tells of it. */
  private readonly outcomes = new Set<Element>();
  private refusedAt = 0;
  private readonly util = inject(UtilService);
  private readonly page = inject(DestroyRef);

  constructor(private readonly ways: Ways = {}) {
    this.waiting = ways.waiting ?? new PagePatience();
    const forget = () => this.isBusy() || this.failure.set('');
    sent.pipe(takeUntilDestroyed()).subscribe(forget);
    whenBack(forget);
  }

  /** Nothing when it is under way already, was refused, which the user has read by then, or they have left. */
  async send<T>(work: Observable<T> | (() => Promise<T>)): Promise<T | undefined> {
    if (this.isBusy()) return undefined;
    this.isBusy.set(true);
    this.failure.set('');
    sent.next();
    try {
      return await (typeof work === 'function' ? work() : this.waiting.answer(work));
    } catch (failure) {
      this.refuse((this.ways.say ?? serverMessage)(failure));
      return undefined;
    } finally {
      this.isBusy.set(false);
    }
  }

  /** Says why nothing comes of it. */
  refuse(why: string): void {
    this.failure.set(why);
    this.refusedAt = Date.now();
    this.say(why);
  }
  private say(why: string): void {
    const isSaid = [...this.outcomes].some(place => !place.closest('.ion-page-hidden'));
    if (!this.ways.isQuiet && !isSaid) void this.util.presentToast(why);
  }

  /** An `app-outcome` tells of it. Answers what to call when that goes. */
  toldAt(place: Element): () => void {
    this.outcomes.add(place);
    return () => {
      this.outcomes.delete(place);
      const isUnread = this.failure() && Date.now() - this.refusedAt < READ;
      // It may go with its whole page, which is known only afterwards.
      if (isUnread) queueMicrotask(() => this.page.destroyed || this.say(this.failure()));
    };
  }
}
