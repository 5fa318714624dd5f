import { Injectable } from '@angular/core';
import { filter, map, type Observable, of } from 'rxjs';
import { parseUrl } from './outside';
import { isNativeApp, pluginEvents } from './phone';

/** Links that open the app. A phone keeps the link that started the app until something subscribes. In a browser it is the only link. */
@Injectable({ providedIn: 'root' })
export class DeepLinks {
  /** `start` is the address at which a browser opened the app. */
  opened(start: string): Observable<URL> {
    const links = isNativeApp()
      ? pluginEvents<string>(async tell => (await import('@capacitor/app')).App.addListener('appUrlOpen', event => tell(event.url)))
      : of(start);
    return links.pipe(
      map(parseUrl),
      filter(address => !!address),
    );
  }
}
