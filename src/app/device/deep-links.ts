import { Injectable } from '@angular/core';
import { concat, defer, EMPTY, filter, from, map, type Observable, of } from 'rxjs';
import { readAddress } from './outside';
import { isPhone, phoneEvents } from './phone';

/**
 * Links into the app: the one that started it, then every further one. In a browser only the address that was opened
 * can be such a link.
 */
@Injectable({ providedIn: 'root' })
export class DeepLinks {
  private readonly later = isPhone()
    ? phoneEvents<string>(async tell => (await import('@capacitor/app')).App.addListener('appUrlOpen', event => tell(event.url)))
    : EMPTY;

  /** `start` is the address at which a browser opened the app. */
  opened(start: string): Observable<URL> {
    const first = isPhone() ? defer(() => from(launchAddress())) : of(start);
    return concat(first, this.later).pipe(
      map(readAddress),
      filter(address => !!address),
    );
  }
}

const launchAddress = async (): Promise<string> => (await (await import('@capacitor/app')).App.getLaunchUrl())?.url ?? '';
