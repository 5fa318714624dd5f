import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { BaseModule } from '@app/ui/base.module';

/** Follows the preparation for the identity check. Nothing has been verified yet: the check itself starts here. */
@Component({
  selector: 'app-kyc-verification-success',
  imports: [BaseModule],
  template: `
    <app-head [title]="'what-the-check-needs' | notTranslate" />
    <ion-content>
      <div class="ask below">
        <h1>{{ 'now-start-the-check' | notTranslate }}</h1>
        <p>{{ 'now-start-the-check-text' | notTranslate }}</p>
        <button class="link" type="button" (click)="kycVerified()">{{ 'what-comes-after-check' | notTranslate }}</button>
      </div>
    </ion-content>
    <app-act>
      <button class="btn" type="button" (click)="begin()">{{ 'start' | notTranslate }}</button>
    </app-act>
  `,
})
export class KycVerificationSuccessPage {
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly util = inject(UtilService);

  /** Explains what the wallet can do after the check. */
  kycVerified(): void {
    void this.overlays.modal('KycVerifiedSuccessPage');
  }
  begin(): void {
    const status = storage.record('user_cred')?.user_kyc_status;
    // Users who have been checked, or are being checked, don't need to submit anything again.
    if (status === 'Approved') return void this.util.presentToast(translate('identity-is-confirmed'));
    if (status === 'Pending') return void this.overlays.dialog('KycUnderVerificationDialogComponent');
    void this.nav.navigateForward(`/${routingURL.PgOverviewStepsPage}`, { queryParams: { fromPage: 'zoltraPayments' } });
  }
}
