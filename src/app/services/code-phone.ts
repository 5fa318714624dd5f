import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { routingURL } from './routing-navigation.modal';

/** The phone to which a user's codes go. Whoever joined a business by an invitation may have none here yet. */
@Injectable({ providedIn: 'root' })
export class CodePhone {
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);

  get isMissing(): boolean {
    return !storage.record('user_cred')?.user_phone_number?.phone_number;
  }
  /** Asked before any code goes out. Without a phone the user is led to where it is added. */
  async isKnown(): Promise<boolean> {
    if (this.isMissing) await this.change();
    return !this.isMissing;
  }
  /** To the page that adds or corrects it, which leads back to the present one. */
  async change(): Promise<void> {
    this.overlays.clear();
    await this.nav.navigateForward(`/${routingURL.NewUserOnboardingPage}`, { queryParams: { for: 'phone' } });
  }
}
