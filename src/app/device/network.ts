import { Injectable } from '@angular/core';
import { distinctUntilChanged, EMPTY, filter, fromEvent, map, merge, type Observable, share, switchMap, timer } from 'rxjs';
import { isPhone, phoneEvents } from './phone';

export interface Connection {
  connected: boolean;
  /** "wifi", "cellular", "none" or "unknown". */
  type: string;
}

/** Lifts and tunnels cut the network for a moment; nobody should lose their page for that. */
export const SHORT_GAP = 3000;

@Injectable({ providedIn: 'root' })
export class Network {
  /** Tells every change, not the state at the start. */
  readonly changes: Observable<Connection> = (isPhone()
    ? phoneEvents<Connection>(async tell => {
        const { Network: phone } = await import('@capacitor/network');
        return phone.addListener('networkStatusChange', s => tell({ connected: s.connected, type: s.connectionType }));
      })
    : merge(fromEvent(window, 'online'), fromEvent(window, 'offline')).pipe(map(browserState))
  ).pipe(share());

  /** The network has been gone for longer than a short gap. */
  readonly lost: Observable<unknown> = this.changes.pipe(
    map(state => state.connected),
    distinctUntilChanged(),
    switchMap(connected => (connected ? EMPTY : timer(SHORT_GAP))),
  );
  readonly returned: Observable<Connection> = this.changes.pipe(filter(state => state.connected));

  async current(): Promise<Connection> {
    if (!isPhone()) return browserState();
    const { connected, connectionType } = await (await import('@capacitor/network')).Network.getStatus();
    return { connected, type: connectionType };
  }
}

/** Every browser knows whether there is a network, only some know which. */
function browserState(): Connection {
  const { type = 'unknown' } = (navigator as { connection?: { type?: string } }).connection ?? {};
  return { connected: navigator.onLine, type: navigator.onLine ? type : 'none' };
}
