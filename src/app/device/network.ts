import { Injectable } from '@angular/core';
import { distinctUntilChanged, EMPTY, filter, fromEvent, map, merge, type Observable, share, switchMap, timer } from 'rxjs';
import { isNativeApp, pluginEvents } from './phone';

interface Connection {
  connected: boolean;
  /** "wifi", "cellular", "none" or "unknown". */
  type: string;
}

/** Lifts and tunnels interrupt the network for a moment, which must not cover the user's page. In milliseconds. */
export const OFFLINE_DELAY = 3000;

/** Whether the phone has a network. */
@Injectable({ providedIn: 'root' })
export class Network {
  /** Emits every change, but not the initial state. */
  readonly changes: Observable<Connection> = (isNativeApp()
    ? pluginEvents<Connection>(async tell => {
        const { Network: phone } = await import('@capacitor/network');
        return phone.addListener('networkStatusChange', s => tell({ connected: s.connected, type: s.connectionType }));
      })
    : merge(fromEvent(window, 'online'), fromEvent(window, 'offline')).pipe(map(browserState))
  ).pipe(share());

  /** Emits when the network has been gone for longer than a short gap. */
  readonly lost: Observable<unknown> = this.changes.pipe(
    map(state => state.connected),
    distinctUntilChanged(),
    switchMap(connected => (connected ? EMPTY : timer(OFFLINE_DELAY))),
  );
  readonly returned: Observable<Connection> = this.changes.pipe(filter(state => state.connected));

  async current(): Promise<Connection> {
    if (!isNativeApp()) return browserState();
    const { connected, connectionType } = await (await import('@capacitor/network')).Network.getStatus();
    return { connected, type: connectionType };
  }
}

/** Every browser knows whether there is a network, but only some know its type. */
function browserState(): Connection {
  const { type = 'unknown' } = (navigator as { connection?: { type?: string } }).connection ?? {};
  return { connected: navigator.onLine, type: navigator.onLine ? type : 'none' };
}
