import { Injectable } from '@angular/core';
import type { PreloadingStrategy, Route } from '@angular/router';
import { catchError, EMPTY, finalize, type Observable, Subject } from 'rxjs';
import type { RouteKey } from '@app/services/routing-navigation.modal';
import { whenIdle } from './idle';
import { toasts } from './toasts';

/** What a lost network needs, then what a user most likely opens next. All else follows in the order of the route table. */
const FIRST: readonly (RouteKey | undefined)[] = ['NoInternetPage', 'TabsPage', 'FeedPage', 'HomePage', 'LoginPage', 'OtpPage', 'MenuPage'];

/**
 * Loads the other pages once the first one has shown: in idle moments and one at a time, so that a cheap phone
 * never waits for a page that nobody asked for.
 */
@Injectable({ providedIn: 'root' })
export class QuietPreloading implements PreloadingStrategy {
  private waiting: { order: number; run: () => void }[] = [];
  private shown = false;
  private busy = false;

  start(): void {
    // The browser tests ask for this: each opens few pages, and all others took a third of its time.
    this.shown = !sessionStorage.getItem('load-nothing-ahead');
    whenIdle(() => Promise.all([toasts(), import('./modals')]).catch(() => undefined));
    this.next();
  }

  preload(route: Route, load: () => Observable<unknown>): Observable<unknown> {
    const loaded = new Subject<unknown>();
    const place = FIRST.indexOf(route.data?.['page'] as RouteKey);
    this.waiting.push({
      order: place < 0 ? FIRST.length : place,
      run: () =>
        load()
          .pipe(
            catchError(() => EMPTY),
            finalize(() => this.free()),
          )
          .subscribe(loaded),
    });
    // A frame reports the pages in it before its loading completes.
    this.free();
    return loaded;
  }

  private free(): void {
    this.busy = false;
    this.next();
  }

  private next(): void {
    if (!this.shown || this.busy || !this.waiting.length) return;
    // A browser never asks again for what it could not load.
    if (!navigator.onLine) return addEventListener('online', () => this.next(), { once: true });
    this.busy = true;
    whenIdle(() =>
      this.waiting
        .sort((a, b) => a.order - b.order)
        .shift()
        ?.run(),
    );
  }
}
