import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { isPhone } from './phone';

interface BackButtonEvent extends Event {
  detail: { register(priority: number, handler: (next: () => void) => void): void };
}

@Injectable({ providedIn: 'root' })
export class AppLife {
  /** The app came back to the foreground; in a browser: its tab shows again. */
  readonly resumed = new Observable<void>(out => {
    if (isPhone()) {
      const handle = import('@capacitor/app').then(({ App }) => App.addListener('resume', () => out.next()));
      return () => void handle.then(h => h.remove());
    }
    const shown = () => {
      if (document.visibilityState === 'visible') out.next();
    };
    document.addEventListener('visibilitychange', shown);
    return () => document.removeEventListener('visibilitychange', shown);
  });

  /**
   * Handles the phone's back button until the returned function is called. The highest priority wins; the handler
   * calls `next` to let the others have it.
   */
  onBack(priority: number, handler: (next: () => void) => void): () => void {
    const listen = (event: Event) => (event as BackButtonEvent).detail.register(priority, handler);
    document.addEventListener('ionBackButton', listen);
    return () => document.removeEventListener('ionBackButton', listen);
  }

  async hideSplash(): Promise<void> {
    if (isPhone()) await (await import('@capacitor/splash-screen')).SplashScreen.hide();
  }
}
