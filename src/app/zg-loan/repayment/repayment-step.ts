import { Directive, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { type Sum, sumText } from '@app/core/money';
import { Overlays } from '@app/core/overlays';
import type { Loan, LoanSummaryRecord, RepaymentAccountRecord } from '@app/records/credit';
import { routingURL } from '@app/services/routing-navigation.modal';

/** With this a step closes once a repayment is made, and those below it close, too. */
export const MADE = 'navTransaction';

export const currencyOf = (loan?: Loan): string => loan?.currencyDetail?.currency_code ?? 'INR';

/** What the steps of a repayment hand on. */
@Directive()
export abstract class RepaymentStep {
  protected readonly overlays = inject(Overlays);
  protected readonly nav = inject(NavController);

  readonly loanDetail = input<Loan>();
  readonly loanRepaymentAccount = input<RepaymentAccountRecord>();
  readonly loanSummaryDetail = input<LoanSummaryRecord>();
  /** The amount as it is shown, checked and sent. */
  readonly payingAmount = input('');

  get sum(): Sum {
    return { amount: Number(this.payingAmount()), currency: currencyOf(this.loanDetail()) };
  }
  get sumText(): string {
    return sumText(this.sum);
  }
  get lender(): string {
    return this.loanRepaymentAccount()?.benificiery.accountHolderName ?? '';
  }
  /** Opened by its address there is no loan to repay: all of them stand on the dashboard. */
  ionViewDidEnter(): void {
    if (!this.loanDetail()) void this.nav.navigateRoot(`/${routingURL.ZgLoanDashboardPage}`, { replaceUrl: true });
  }
  dismiss(value?: string): void {
    void this.overlays.close(value);
  }
}
