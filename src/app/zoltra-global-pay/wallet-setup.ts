import { inject, Injectable } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { routingURL } from '@app/services/routing-navigation.modal';

const STEPS = [routingURL.PhoneNumberConfirmationPage, routingURL.VanConsentVerifyPage, routingURL.KycVerificationStatusPage];
const isStep = (address: string): boolean => STEPS.some(step => address.startsWith(`/${step}`));

/** Guides the user through the pages for opening a wallet, and remembers the page to return to afterwards. */
@Injectable({ providedIn: 'root' })
export class WalletSetup {
  private readonly nav = inject(NavController);
  private readonly router = inject(Router);
  private returnUrl?: string;
  /** The user may not have accepted the wallet's terms: the request that would tell has failed. */
  mayLackConsent = false;

  constructor() {
    this.router.events.subscribe(event => {
      // The user has left these pages, so the return page is forgotten.
      if (event instanceof NavigationEnd && !isStep(event.urlAfterRedirects)) this.returnUrl = undefined;
    });
  }

  /** Opens the first unfinished step. After the last one, the user returns to the current page. */
  start(): void {
    this.returnUrl = this.router.url;
    void this.nav.navigateForward(`/${routingURL.PhoneNumberConfirmationPage}`);
  }
  /** Opens the remembered page, or the wallet. It replaces the last step, so that Back doesn't lead there again. */
  finish(): void {
    void this.nav.navigateForward(this.returnUrl ?? `/${routingURL.VirtualAccountDetailPage}`, { replaceUrl: isStep(this.router.url) });
  }
}
