import { Directive, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { type Sum, sumText } from '@app/core/money';
import { Overlays } from '@app/core/overlays';
import type { Loan, LoanSummaryRecord, RepaymentAccountRecord } from '@app/records/credit';
import { routingURL } from '@app/services/routing-navigation.modal';

/** A step closes with this value after a repayment; the steps below it then close, too. */
export const REPAID = 'navTransaction';

export const currencyOf = (loan?: Loan): string => loan?.currencyDetail?.currency_code ?? 'INR';

/** The base class of the repayment steps, with the inputs that all of them share. */
@Directive()
export abstract class RepaymentStep {
  protected readonly overlays = inject(Overlays);
  protected readonly nav = inject(NavController);

  readonly loanDetail = input<Loan>();
  readonly loanRepaymentAccount = input<RepaymentAccountRecord>();
  readonly loanSummaryDetail = input<LoanSummaryRecord>();
  /** The same string is shown, checked and sent. */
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
  /** Without a loan, the step was opened by its URL, so this opens the dashboard with all loans. */
  ionViewDidEnter(): void {
    if (!this.loanDetail()) void this.nav.navigateRoot(`/${routingURL.ZgLoanDashboardPage}`, { replaceUrl: true });
  }
  dismiss(value?: string): void {
    void this.overlays.close(value);
  }
}
