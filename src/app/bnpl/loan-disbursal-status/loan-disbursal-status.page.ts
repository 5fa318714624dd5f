import { Component, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { SuccessComponent } from '@app/ui/success.component';

/** Says that the lender is paying the seller. Not in use: once the buyer has accepted a contract, the contract's own page opens. */
@Component({
  selector: 'app-loan-disbursal-status',
  imports: [BaseModule, SuccessComponent],
  template: `<app-success
    [title]="'seller-is-being-paid' | notTranslate"
    [text]="'seller-is-being-paid-text' | notTranslate"
    [buttonText]="'all-your-trade-credit' | notTranslate"
    (go)="leave()"
  />`,
})
export class LoanDisbursalStatusPage {
  private readonly nav = inject(NavController);
  readonly loanConsentDetails = input<unknown>();

  leave(): void {
    void this.nav.navigateForward(`/${routingURL.ZgLoanDashboardPage}`, { replaceUrl: true });
  }
}
