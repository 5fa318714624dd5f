import { Component, input } from '@angular/core';
import { translate } from '@app/core/words';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { SuccessComponent } from '@app/ui/success.component';
import { RepaymentStep } from './repayment-step';

/** Confirms a repayment from the wallet and links to it. */
@Component({
  selector: 'app-loan-repayment-successfully',
  imports: [BaseModule, SuccessComponent],
  template: `@if (loanDetail()) {
    <app-success
      [title]="'payment-successfully' | notTranslate"
      [text]="text"
      [buttonText]="'view-details' | notTranslate"
      (go)="navigateTransaction()"
      [close]="() => dismiss()"
    />
  }`,
})
export class LoanRepaymentSuccessfullyPage extends RepaymentStep {
  readonly txnid = input<number>();

  get text(): string {
    return translate('payment-has-been-made', { amount: this.sumText, name: this.lender });
  }
  async navigateTransaction(): Promise<void> {
    const queryParams = { stxnid: this.loanDetail()?.loanId, txnid: this.txnid() };
    // Despite its name, this page shows any repayment.
    await this.nav.navigateForward(`/${routingURL.LoanTransactionFaildDetailPage}`, { queryParams });
    this.dismiss();
  }
}
