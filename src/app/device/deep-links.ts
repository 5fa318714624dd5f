import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { isPhone } from './phone';

/** Links that the phone hands to the app, also the one that started it. A browser has none: there the address is the page. */
@Injectable({ providedIn: 'root' })
export class DeepLinks {
  readonly opened = new Observable<URL>(out => {
    if (!isPhone()) return undefined;
    const tell = (address: string | undefined) => address && URL.canParse(address) && out.next(new URL(address));
    const handle = import('@capacitor/app').then(async ({ App }) => {
      tell((await App.getLaunchUrl())?.url);
      return App.addListener('appUrlOpen', event => tell(event.url));
    });
    return () => void handle.then(h => h.remove());
  });
}
