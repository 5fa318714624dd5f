import { Component, inject } from '@angular/core';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { HostedGuideComponent } from '@app/ui/hosted-guide.component';

/** Explains what "payments assured" means for a business. */
@Component({
  selector: 'app-payment-assured-detail',
  imports: [BaseModule, HostedGuideComponent],
  template: `
    <app-head [title]="'payments-assured' | notTranslate" />
    <ion-content><app-hosted-guide [load]="paymentAssured" /></ion-content>
  `,
})
export class PaymentAssuredDetailPage {
  private readonly voriz = inject(VorizApiService);

  readonly paymentAssured = () => this.voriz.getPaymentAssured('payment');
}
