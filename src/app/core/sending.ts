import { inject, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { UtilService } from '@app/services/util.service';
import { PagePatience, type Patience } from './patience';
import { serverMessage } from './server-message';

interface Ways {
  /** What to say of a failure, where that isn't `serverMessage`. */
  say?: (failure: unknown) => string;
  /** Only the page says it, without a toast. */
  isQuiet?: boolean;
  /** A plain `Patience` for what goes on when its page closes. */
  waiting?: Patience;
}

/**
 * What a tap sends: whether it is on its way, and why nothing came of it. For a field of its page:
 *
 *   readonly saving = new Sending();
 *   if (await this.saving.send(this.web.save(…))) this.way.done();
 *
 *   <app-outcome [of]="saving" /> <button [appBusy]="saving.isBusy()" (click)="save()">…</button>
 */
export class Sending {
  readonly isBusy = signal(false);
  readonly failure = signal('');
  readonly waiting: Patience;
  private readonly util = inject(UtilService);

  constructor(private readonly ways: Ways = {}) {
    this.waiting = ways.waiting ?? new PagePatience();
  }

  /** Nothing when it is under way already, was refused, which the user has read by then, or they have left. */
  async send<T>(work: Observable<T> | (() => Promise<T>)): Promise<T | undefined> {
    if (this.isBusy()) return undefined;
    this.isBusy.set(true);
    this.failure.set('');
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
    if (!this.ways.isQuiet) void this.util.presentToast(why);
  }
}
