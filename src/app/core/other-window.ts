import { inject, Injectable } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { exhaustMap, filter, fromEvent, map, merge, type Observable, take } from 'rxjs';
import { AppLife } from '@app/device/app-life';
import { routingURL } from '@app/services/routing-navigation.modal';
import { Overlays } from './overlays';
import { loggedOutElsewhere, workedElsewhere } from './storage';
import { translate } from './words';

/**
 * Says in this window that another one has chosen another business. Until the user goes on nothing is sent from here, but what
 * they were writing can still be read.
 */
@Injectable({ providedIn: 'root' })
export class OtherWindow {
  private readonly overlays = inject(Overlays);
  private readonly router = inject(Router);
  private readonly life = inject(AppLife);

  /** The business about which this window has asked. The other one goes on storing what it loads, which is no news. */
  private told?: string;

  /** Whoever logs out leaves nothing to read in other windows, and no module there that still works in their name. */
  private readonly loggedOut: Observable<void> = fromEvent(window, 'storage').pipe(
    filter(loggedOutElsewhere),
    take(1),
    map(() => location.assign(`/${routingURL.LandingPagePage}`)),
  );
  private readonly asked: Observable<void> = merge(
    fromEvent(window, 'storage').pipe(filter(() => workedElsewhere()?.now.business !== this.told)),
    this.life.resumed,
    this.router.events.pipe(filter(event => event instanceof NavigationStart)),
  ).pipe(
    filter(() => !document.hidden),
    exhaustMap(() => this.tell()),
  );
  /** As long as somebody listens. */
  readonly watch = merge(this.loggedOut, this.asked);

  constructor() {
    workedElsewhere();
  }

  private async tell(): Promise<void> {
    const other = workedElsewhere();
    this.told = other?.now.business;
    if (!other) return;
    const names = { before: other.here.name ?? '', name: other.now.name ?? '' };
    const isReady = await this.overlays.ask({
      title: translate('other-window', names),
      text: translate('other-window-text', names),
      yes: translate('other-window-go-on'),
      no: translate('stay'),
    });
    if (isReady) location.assign(`/${routingURL.HomePage}`);
  }
}
