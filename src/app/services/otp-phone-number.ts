import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { routingURL } from './routing-navigation.modal';

/** The phone number that receives the user's one-time codes, if there is one. */
@Injectable({ providedIn: 'root' })
export class OtpPhoneNumber {
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);

  get isMissing(): boolean {
    return !storage.record('user_cred')?.user_phone_number?.phone_number;
  }
  /** Call this before sending a code. Without a phone number it opens the page where the user adds one. */
  async ensureKnown(): Promise<boolean> {
    if (this.isMissing) await this.change();
    return !this.isMissing;
  }
  /** Opens the page that adds or corrects the phone number. */
  async change(): Promise<void> {
    this.overlays.closeAll();
    await this.nav.navigateForward(`/${routingURL.NewUserOnboardingPage}`, { queryParams: { for: 'phone' } });
  }
}
