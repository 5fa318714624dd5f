import { Injectable } from '@angular/core';
import { filter, fromEvent, map, type Observable } from 'rxjs';
import { isOnTop } from '@app/core/overlay-order';
import { isAndroid, isIphone, isNativeApp, pluginEvents } from './phone';

interface BackButtonEvent extends Event {
  detail: { register(priority: number, handler: (next: () => void) => void): void };
}

/**
 * The priorities of handlers for the phone's back button; the highest runs first. The router, which goes back one page,
 * has 0. Ionic, which closes a modal without asking its page, has 100.
 */
export const BACK_PRIORITY = {
  noPage: -1,
  page: 1,
  belowToast: 99,
  header: 101,
  step: 102,
  loadingPage: 103,
  overlay: 104,
  top: 105,
} as const;

/** Whether the app is in front, and what the phone's back button does. */
@Injectable({ providedIn: 'root' })
export class AppLife {
  /** The app came back to the foreground; in a browser: its tab shows again. */
  readonly resumed: Observable<void> = isNativeApp()
    ? pluginEvents(async tell => (await import('@capacitor/app')).App.addListener('resume', () => tell()))
    : fromEvent(document, 'visibilitychange').pipe(
        filter(() => document.visibilityState === 'visible'),
        map(() => undefined),
      );

  constructor() {
    // Without a listener, Android goes back in the web view's own history, past everything that is open.
    if (isAndroid()) void import('@capacitor/app').then(({ App }) => App.addListener('backButton', () => undefined));
    if (isIphone()) goBackBySwipe();
  }

  /**
   * Handles the phone's back button until the returned function is called. The handler with the highest priority runs
   * first, and calls `next` to pass the event on. A handler for an element `within` a page or modal runs only while
   * that is in front.
   */
  onBack(priority: number, handler: (next: () => void) => void, within?: Element): () => void {
    const handle = (next: () => void) => (!within || isOnTop(within) ? void handler(next) : next());
    const listen = (event: Event) => (event as BackButtonEvent).detail.register(priority, handle);
    document.addEventListener('ionBackButton', listen);
    return () => document.removeEventListener('ionBackButton', listen);
  }

  /** Puts the app in the background, as the back button does on the first page of any app. */
  async sendToBackground(): Promise<void> {
    if (isAndroid()) await (await import('@capacitor/app')).App.minimizeApp();
  }

  async hideSplash(): Promise<void> {
    if (isNativeApp()) await (await import('@capacitor/splash-screen')).SplashScreen.hide();
  }
}

/** How close to the left edge a swipe must begin, and how long it must be, in pixels. */
const EDGE = 24;
const SWIPE = 50;

/** iPhones have no back button, so a swipe from the left edge takes its place. */
function goBackBySwipe(): void {
  let from: { x: number; y: number } | undefined;
  const begin = ({ target, touches: [{ clientX: x, clientY: y }, second] }: TouchEvent) => {
    // A slider may be dragged from there too.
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
