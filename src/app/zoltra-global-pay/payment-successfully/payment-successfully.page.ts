import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import { routingURL } from '@app/services/routing-navigation.modal';
import { PipeModule } from '@app/pipe.module';
import { SuccessComponent } from '@app/ui/success.component';

/**
 * Links to the transactions. No page leads here, but anyone can share the URL, so it must not claim that something was paid: a seller might
 * take it for a proof.
 */
@Component({
  selector: 'app-payment-successfully',
  imports: [PipeModule, SuccessComponent],
  template: `<app-success
    [title]="'payments-stand-there' | notTranslate"
    [buttonText]="'view-transactions' | notTranslate"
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
