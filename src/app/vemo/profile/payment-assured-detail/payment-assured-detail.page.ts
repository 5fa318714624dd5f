import { Component, inject } from '@angular/core';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';

/** What it means that the payments of a business are assured. */
@Component({
  selector: 'app-payment-assured-detail',
  standalone: false,
  template: `
    <app-head [title]="'payments-assured' | notTranslate" />
    <ion-content><app-hosted-guide [load]="paymentAssured" /></ion-content>
  `,
})
export class PaymentAssuredDetailPage {
  private readonly voriz = inject(VorizApiService);
  private readonly util = inject(UtilService);

  readonly paymentAssured = () => this.voriz.getPaymentAssured('payment');

  ionViewWillEnter(): void {
    this.util.getStatusBar('#fff');
    this.util.getStatusBartextDark();
  }
  ionViewWillLeave(): void {
    this.ionViewWillEnter();
  }
}
