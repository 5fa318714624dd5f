import { inject, Injectable } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { routingURL } from '@app/services/routing-navigation.modal';

const STEPS = [routingURL.PhoneNumberConfirmationPage, routingURL.VanConsentVerifyPage, routingURL.KycVerificationStatusPage];
const isStep = (address: string): boolean => STEPS.some(step => address.startsWith(`/${step}`));

/** Opening a wallet leads over several pages. This knows where its user wanted to go. */
@Injectable({ providedIn: 'root' })
export class WalletDoor {
  private readonly nav = inject(NavController);
  private readonly router = inject(Router);
  private wanted?: string;
  /** Nobody could say whether the business has agreed to the terms. */
  isUnsure = false;

  constructor() {
    this.router.events.subscribe(event => {
      // Whoever has gone elsewhere has given it up.
      if (event instanceof NavigationEnd && !isStep(event.urlAfterRedirects)) this.wanted = undefined;
    });
  }

  /** To the step that is still open, and from there back to this page. */
  enter(): void {
    this.wanted = this.router.url;
    void this.nav.navigateForward(`/${routingURL.PhoneNumberConfirmationPage}`);
  }
  /** All is done: to the wallet, or to what the user wanted there. Back leads past the door, which would lead here again. */
  goOn(): void {
    void this.nav.navigateForward(this.wanted ?? `/${routingURL.VirtualAccountDetailPage}`, { replaceUrl: isStep(this.router.url) });
  }
}
