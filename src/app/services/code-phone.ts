import { inject, Injectable } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { routingURL } from './routing-navigation.modal';

/** Codes go to the phone of whoever acts. Who joined a business by an invitation may have none here yet. */
@Injectable({ providedIn: 'root' })
export class CodePhone {
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);

  get isMissing(): boolean {
    return !storage.record('user_cred')?.user_phone_number?.phone_number;
  }
  /** Whether a code can arrive. If not, the user has read what is missing, and may be on the way to add it. */
  async isKnown(): Promise<boolean> {
    if (!this.isMissing) return true;
    const adds = await this.overlays.ask({
      title: translate('add-your-phone'),
      text: translate('code-needs-phone'),
      yes: translate('add-your-phone'),
      no: translate('not-now'),
    });
    if (adds) await this.add();
    return false;
  }
  /** To the page that adds it, which leads back to the present one. */
  async add(): Promise<void> {
    this.overlays.clear();
    await this.nav.navigateForward(`/${routingURL.NewUserOnboardingPage}`);
  }
}
