import { Injectable } from '@angular/core';
import { filter, fromEvent, map, type Observable } from 'rxjs';
import { isAndroid, isPhone, phoneEvents } from './phone';

interface BackButtonEvent extends Event {
  detail: { register(priority: number, handler: (next: () => void) => void): void };
}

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
  }

  /**
   * Handles the phone's back button until the returned function is called. The highest priority wins; the handler
   * calls `next` to let the others have it.
   */
  onBack(priority: number, handler: (next: () => void) => void): () => void {
    const listen = (event: Event) => (event as BackButtonEvent).detail.register(priority, handler);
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
