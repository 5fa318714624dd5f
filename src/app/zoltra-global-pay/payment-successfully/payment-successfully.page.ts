import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import { routingURL } from '@app/services/routing-navigation.modal';

/** Says that a payment was made. Opened by its address, it leads on to what moved. */
@Component({
  selector: 'app-payment-successfully',
  standalone: false,
  template: `<app-success
    [title]="('payment-initiation-successful' | notTranslate) + '!'"
    [next]="'view-transactions' | notTranslate"
    (go)="navigateToVirtualAccountPage()"
  />`,
})
export class PaymentSuccessfullyPage {
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);

  async navigateToVirtualAccountPage(): Promise<void> {
    await this.overlays.close();
    void this.nav.navigateForward(`/${routingURL.TransactionListPage}`, { replaceUrl: true });
  }
}
