import { Injectable } from '@angular/core';
import { filter, fromEvent, map, type Observable } from 'rxjs';
import { isOnTop } from '@app/core/overlay-order';
import { isAndroid, isIphone, isPhone, phoneEvents } from './phone';

interface BackButtonEvent extends Event {
  detail: { register(priority: number, handler: (next: () => void) => void): void };
}

/**
 * Whom the phone's back button asks first: the highest. The router, which goes one page back, has 0; Ionic, which closes
 * a modal without asking its page, has 100.
 */
export const BACK = { noPage: -1, page: 1, covered: 99, head: 101, step: 102, coming: 103, over: 104, tour: 105 } as const;

@Injectable({ providedIn: 'root' })
export class AppLife {
  /** The app came back to the foreground; in a browser: its tab shows again. */
  readonly resumed: Observable<void> = isPhone()
    ? phoneEvents(async tell => (await import('@capacitor/app')).App.addListener('resume', () => tell()))
    : fromEvent(document, 'visibilitychange').pipe(
        filter(() => document.visibilityState === 'visible'),
        map(() => undefined),
      );

  constructor() {
    // Without a listener the phone would go back in the web view's own history, past everything that is open.
    if (isAndroid()) void import('@capacitor/app').then(({ App }) => App.addListener('backButton', () => undefined));
    if (isIphone()) goBackBySwipe();
  }

  /**
   * Handles the phone's back button until the returned function is called. The highest priority wins; the handler
   * calls `next` to let the others have it. What stands `within` a page or a modal handles it only while the user has that
   * before them.
   */
  onBack(priority: number, handler: (next: () => void) => void, within?: Element): () => void {
    const handle = (next: () => void) => (!within || isOnTop(within) ? void handler(next) : next());
    const listen = (event: Event) => (event as BackButtonEvent).detail.register(priority, handle);
    document.addEventListener('ionBackButton', listen);
    return () => document.removeEventListener('ionBackButton', listen);
  }

  /** Puts the app away, as the back button does on the first page of every app. */
  async leave(): Promise<void> {
    if (isAndroid()) await (await import('@capacitor/app')).App.minimizeApp();
  }

  async hideSplash(): Promise<void> {
    if (isPhone()) await (await import('@capacitor/splash-screen')).SplashScreen.hide();
  }
}

/** How far from the left edge a swipe begins, and how long it is. */
const EDGE = 24;
const SWIPE = 50;

/** An iPhone has no back button. Its owner swipes from the left edge instead. */
function goBackBySwipe(): void {
  let from: { x: number; y: number } | undefined;
  const begin = ({ target, touches: [{ clientX: x, clientY: y }, second] }: TouchEvent) => {
    // A slider is drawn from there, too.
    const isSwipe = x < EDGE && !second && !(target as Element).matches?.('[type=range]');
    from = isSwipe ? { x, y } : undefined;
  };
  const move = ({ touches: [{ clientX, clientY }] }: TouchEvent) => {
    if (!from || clientX - from.x < SWIPE) return;
    if (Math.abs(clientY - from.y) < SWIPE) document.dispatchEvent(new Event('backbutton'));
    from = undefined;
  };
  document.addEventListener('touchstart', begin, { passive: true });
  document.addEventListener('touchmove', move, { passive: true });
}
