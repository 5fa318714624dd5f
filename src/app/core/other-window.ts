import { inject, Injectable } from '@angular/core';
import { NavigationStart, Router } from '@angular/router';
import { exhaustMap, filter, fromEvent, map, merge, type Observable, take } from 'rxjs';
import { AppLife } from '@app/device/app-life';
import { routingURL } from '@app/services/routing-navigation.modal';
import { Overlays } from './overlays';
import { loggedOutElsewhere, switchedElsewhere } from './storage';
import { translate } from './words';

/**
 * Tells the user that they have switched to another business in another window. Until they switch here, too,
 * this window sends no requests, but what they were writing can still be read.
 */
@Injectable({ providedIn: 'root' })
export class OtherWindow {
  private readonly overlays = inject(Overlays);
  private readonly router = inject(Router);
  private readonly life = inject(AppLife);

  /** The business that the user was last told about. The other window keeps storing data, which must not open the dialog again. */
  private announcedBusiness?: string;

  /** Opens the landing page after a logout in another window, so that no data and no embedded module stay open here. */
  private readonly loggedOut: Observable<void> = fromEvent(window, 'storage').pipe(
    filter(loggedOutElsewhere),
    take(1),
    map(() => location.assign(`/${routingURL.LandingPagePage}`)),
  );
  private readonly switchPrompts: Observable<void> = merge(
    fromEvent(window, 'storage').pipe(filter(() => switchedElsewhere()?.now.business !== this.announcedBusiness)),
    this.life.resumed,
    this.router.events.pipe(filter(event => event instanceof NavigationStart)),
  ).pipe(
    filter(() => !document.hidden),
    exhaustMap(() => this.askToSwitch()),
  );
  /** Watches the other windows while there is a subscription. */
  readonly watch = merge(this.loggedOut, this.switchPrompts);

  constructor() {
    // The first call remembers the business of this window.
    switchedElsewhere();
  }

  private async askToSwitch(): Promise<void> {
    const other = switchedElsewhere();
    this.announcedBusiness = other?.now.business;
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
