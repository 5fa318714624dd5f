import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import { routingURL } from '@app/services/routing-navigation.modal';
import { PipeModule } from '@app/pipe.module';
import { SuccessComponent } from '@app/ui/success.component';

/**
 * Leads on to what moved. Anybody can pass its address on, so that it must not say that something was paid: a seller would
 * take it for the proof.
 */
@Component({
  selector: 'app-payment-successfully',
  imports: [PipeModule, SuccessComponent],
  template: `<app-success
    [title]="'payments-stand-there' | notTranslate"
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
