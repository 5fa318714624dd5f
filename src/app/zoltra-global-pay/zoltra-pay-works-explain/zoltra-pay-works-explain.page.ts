import { Component, inject } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';

/** Explains how the wallet works and what the identity check asks for. */
@Component({
  selector: 'app-zoltra-pay-works-explain',
  imports: [BaseModule],
  template: `
    <app-head [title]="'how-the-wallet-works' | notTranslate" [fallbackPage]="fallbackPage" />
    <ion-content>
      <ul class="sec list">
        @for (step of steps; track step) {
          <li>
            <span>
              <b>{{ step | notTranslate }}</b>
              <small>{{ step + '-text' | notTranslate }}</small>
            </span>
          </li>
        }
      </ul>
    </ion-content>
    <app-act>
      <button class="btn" type="button" (click)="kycVerification()">{{ 'what-the-check-needs' | notTranslate }}</button>
    </app-act>
  `,
})
export class ZoltraPayWorksExplainPage {
  private readonly overlays = inject(Overlays);
  readonly fallbackPage = routingURL.VirtualAccountDetailPage;
  readonly steps = ['wallet-receives', 'wallet-pays', 'wallet-withdraws'];

  kycVerification(): void {
    void this.overlays.modal('KycVerificationPage');
  }
}
