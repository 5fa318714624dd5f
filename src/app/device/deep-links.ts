import { Injectable } from '@angular/core';
import { filter, map, type Observable, of } from 'rxjs';
import { readAddress } from './outside';
import { isPhone, phoneEvents } from './phone';

/** Links into the app. A phone keeps the one that started it until somebody listens; in a browser it is the only one. */
@Injectable({ providedIn: 'root' })
export class DeepLinks {
  /** `start` is the address at which a browser opened the app. */
  opened(start: string): Observable<URL> {
    const links = isPhone()
      ? phoneEvents<string>(async tell => (await import('@capacitor/app')).App.addListener('appUrlOpen', event => tell(event.url)))
      : of(start);
    return links.pipe(
      map(readAddress),
      filter(address => !!address),
    );
  }
}
