import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { map, tap } from 'rxjs';
import { Poller } from '@app/core/poller';
import { momentText } from '@app/core/dates';
import { LoadedRecord } from '@app/core/loaded-record';
import { sumText } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { Failure } from '@app/core/server-message';
import { translate } from '@app/core/words';
import { Outside } from '@app/device/outside';
import type { CashTransaction } from '@app/records/wallet';
import { routingURL } from '@app/services/routing-navigation.modal';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { CopyListComponent, type CopyValue, groupDigits } from '@app/ui/copy-list.component';
import { type Fact, FactsComponent } from '@app/ui/facts.component';
import { FaqComponent } from '@app/ui/faq.component';
import { MoneyComponent } from '@app/ui/money.component';
import { StatusComponent } from '@app/ui/status.component';
import { additionalDetailOf } from '@app/zoltra-global-pay/movement/movement';
import { LoanReader } from '../loans/loan-reader';
import { isRepaymentPending, repaymentStatusOf } from '../loans/loan-state';
import { LoanNavigation } from '../loans/loan-navigation';

/** One repayment of a loan, failed or not: whether it arrived, how it was made, and the amount still due. */
@Component({
  selector: 'app-loan-transaction-faild-detail',
  imports: [BaseModule, CopyListComponent, FactsComponent, FaqComponent, MoneyComponent, StatusComponent],
  styles: 'h1 { font: var(--zg-t-xxl); }',
  template: `
    <app-head [title]="'repayment' | notTranslate" [fallbackPage]="fallbackPage">
      <app-faq (opened)="navigation.openFaq()" />
    </app-head>
    <ion-content>
      @if (loanData.value(); as it) {
        @if (transactionInfo(); as payment) {
          <section class="sec">
            @let now = statusOf(payment);
            <app-status [tone]="now.tone">{{ now.text }}</app-status>
            <h1><app-money [amount]="payment.amount" [currency]="payment.currencyCode || it.loan.currencyDetail?.currency_code" /></h1>
            <p class="dim">{{ explanation() | notTranslate }}</p>
          </section>
          <section class="sec"><app-copy-list [values]="paymentValues()" /></section>
        } @else {
          <app-empty icon="cash-outline" [title]="'payment-not-listed' | notTranslate" [text]="'payment-not-listed-text' | notTranslate" />
        }
        <section class="sec">
          <div class="sec-h">
            <h2>{{ translate('loan-number', { number: it.loan.loanId ?? loanId }) }}</h2>
            <button class="link" type="button" (click)="navigation.openLoan(it.loan)">{{ 'see-the-loan' | notTranslate }}</button>
          </div>
          <app-facts [facts]="facts()" />
        </section>
      } @else {
        <app-awaited [record]="loanData" [listPage]="fallbackPage" />
      }
    </ion-content>
    @if (help.value()?.phone_no; as number) {
      <app-act>
        <button class="btn line" type="button" (click)="call(number)">{{ 'call-us' | notTranslate }}</button>
      </app-act>
    }
  `,
})
export class LoanTransactionFaildDetailPage {
  private readonly voriz = inject(VorizApiService);
  private readonly outside = inject(Outside);
  private readonly reader = new LoanReader();
  private readonly query = inject(ActivatedRoute).snapshot.queryParamMap;

  readonly navigation = inject(LoanNavigation);
  readonly fallbackPage = routingURL.ZgLoanDashboardPage;
  readonly translate = translate;
  readonly statusOf = repaymentStatusOf;
  // Ionic passes numbers on as they are, although the type says string.
  readonly loanId = String(this.query.get('stxnid') ?? '');
  readonly txnid = String(this.query.get('txnid') ?? '');
  readonly help = new LoadedRecord(() =>
    this.voriz.vorizZoltraService<{ phone_no: string }>({ type: 'zoltra_pay_help' }).pipe(map(({ value }) => value)),
  );
  readonly loanData = new LoadedRecord(() =>
    this.reader.read(this.loanId, { isDomestic: true }).pipe(
      tap(({ payments }) => {
        // Without the payments, the page has nothing to show.
        if (!payments) throw new Failure(500);
        if (this.isPending(payments)) this.poller.start();
      }),
    ),
  );
  private isThisPayment({ cashTransactionId }: CashTransaction): boolean {
    return String(cashTransactionId) === this.txnid;
  }
  /** A new payment isn't listed yet. */
  private isPending(payments: readonly CashTransaction[]): boolean {
    const payment = payments.find(one => this.isThisPayment(one));
    return !payment || isRepaymentPending(payment);
  }
  readonly transactionInfo = computed(() => this.loanData.value()?.payments?.find(payment => this.isThisPayment(payment)));
  readonly explanation = computed(() => {
    const payment = this.transactionInfo()!;
    if (isRepaymentPending(payment)) return 'payment-under-way-text';
    return repaymentStatusOf(payment).tone === 'good' ? 'payment-received-text' : 'payment-failed-text';
  });
  readonly paymentValues = computed((): CopyValue[] => {
    const payment = this.transactionInfo()!;
    const { benificiery: to } = this.loanData.value()?.account ?? {};
    return [
      { label: translate('number-of-payment'), value: String(payment.cashTransactionId) },
      { label: translate('reference-of-bank'), value: additionalDetailOf(payment, 'BANK_REFERENCE_NUMBER') },
      { label: translate('paid-by-way'), value: translate(additionalDetailOf(payment, 'TOVALO_APP_NAME')), isPlain: true },
      { label: translate('paid-at'), value: momentText(payment.transactionDate), isPlain: true },
      ...(to
        ? [
            { label: translate('lender'), value: to.accountHolderName, isPlain: true },
            { label: translate('account-of-lender'), value: to.accountNumber, shown: groupDigits(to.accountNumber) },
          ]
        : []),
    ];
  });
  readonly facts = computed((): Fact[] => {
    const { loan, summary } = this.loanData.value()!;
    const amount = numberOf(summary?.dueAmount) ?? numberOf(loan.dueAmount);
    return [{ label: translate('still-to-pay'), value: sumText({ amount, currency: loan.currencyDetail?.currency_code ?? '' }) }];
  });

  /** Polls while the bank has confirmed the payment, but the lender hasn't. */
  private readonly poller = new Poller<CashTransaction[]>({
    request: () => this.reader.payments(this.loanId).pipe(map(payments => (this.isPending(payments) ? undefined : payments))),
    onDecision: () => this.loanData.reload(),
  });

  ionViewWillLeave(): void {
    this.poller.stop();
  }

  call(defaultNumber: string): void {
    this.outside.call(defaultNumber);
  }
}
