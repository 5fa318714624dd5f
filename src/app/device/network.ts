import { Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { isPhone } from './phone';

export interface Connection {
  connected: boolean;
  /** "wifi", "cellular", "none" or "unknown". */
  type: string;
}

@Injectable({ providedIn: 'root' })
export class Network {
  /** Tells every change, not the state at the start. */
  readonly changes = new Observable<Connection>(out => {
    if (isPhone()) {
      const handle = import('@capacitor/network').then(({ Network: phone }) =>
        phone.addListener('networkStatusChange', s => out.next({ connected: s.connected, type: s.connectionType })),
      );
      return () => void handle.then(h => h.remove());
    }
    const tell = () => out.next({ connected: navigator.onLine, type: navigator.onLine ? 'unknown' : 'none' });
    window.addEventListener('online', tell);
    window.addEventListener('offline', tell);
    return () => {
      window.removeEventListener('online', tell);
      window.removeEventListener('offline', tell);
    };
  });
}
