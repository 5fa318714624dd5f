import { Injectable } from '@angular/core';
import type { PreloadingStrategy, Route } from '@angular/router';
import { catchError, EMPTY, finalize, type Observable, Subject } from 'rxjs';
import type { RouteKey } from '@app/services/routing-navigation.modal';
import { whenIdle } from './idle';
import { loadToastController } from './toasts';

/** The pages to load first: the one for a lost connection, then those that users most likely open next. The rest follow in route order. */
const FIRST_PAGES: readonly (RouteKey | undefined)[] = [
  'NoInternetPage',
  'TabsPage',
  'FeedPage',
  'HomePage',
  'LoginPage',
  'OtpPage',
  'MenuPage',
];

/**
 * Preloads all other pages after the first one has rendered, one at a time and only while the browser is idle, so that a
 * cheap phone never waits for a page that the user didn't open.
 */
@Injectable({ providedIn: 'root' })
export class QuietPreloading implements PreloadingStrategy {
  private waiting: { order: number; run: () => void }[] = [];
  private isEnabled = false;
  private isBusy = false;

  start(): void {
    // The browser tests turn preloading off, because each opens only a few pages.
    this.isEnabled = !sessionStorage.getItem('load-nothing-ahead');
    whenIdle(() => Promise.all([loadToastController(), import('./modals')]).catch(() => undefined));
    this.next();
  }

  preload(route: Route, load: () => Observable<unknown>): Observable<unknown> {
    const loaded = new Subject<unknown>();
    const place = FIRST_PAGES.indexOf(route.data?.['page'] as RouteKey);
    this.waiting.push({
      order: place < 0 ? FIRST_PAGES.length : place,
      run: () =>
        load()
          .pipe(
            catchError(() => EMPTY),
            finalize(() => this.continueLoading()),
          )
          .subscribe(loaded),
    });
    // The router reports the child routes of a page before that page's own loading completes, so this doesn't wait for it.
    this.continueLoading();
    return loaded;
  }

  private continueLoading(): void {
    this.isBusy = false;
    this.next();
  }

  private next(): void {
    if (!this.isEnabled || this.isBusy || !this.waiting.length) return;
    // A browser never retries an import that failed.
    if (!navigator.onLine) return addEventListener('online', () => this.next(), { once: true });
    this.isBusy = true;
    whenIdle(() =>
      this.waiting
        .sort((a, b) => a.order - b.order)
        .shift()
        ?.run(),
    );
  }
}
