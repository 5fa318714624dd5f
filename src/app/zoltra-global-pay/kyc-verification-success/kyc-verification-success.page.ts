import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import { routingURL } from '@app/services/routing-navigation.modal';

/** What comes after the preparation: the check itself, which begins here. */
@Component({
  selector: 'app-kyc-verification-success',
  standalone: false,
  template: `
    <app-head [title]="'what-the-check-needs' | notTranslate" />
    <ion-content>
      <div class="ask">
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

  kycVerified(): void {
    void this.overlays.modal('KycVerifiedSuccessPage');
  }
  begin(): void {
    void this.nav.navigateForward(`/${routingURL.PgOverviewStepsPage}`, { queryParams: { fromPage: 'zoltraPayments' } });
  }
}
