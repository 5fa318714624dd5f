import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { map, tap } from 'rxjs';
import { AskAgain } from '@app/core/ask-again';
import { momentText } from '@app/core/dates';
import { Loaded } from '@app/core/loaded';
import { sumText } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { Failure } from '@app/core/server-message';
import { translate } from '@app/core/words';
import { Outside } from '@app/device/outside';
import type { CashTransaction } from '@app/records/wallet';
import { routingURL } from '@app/services/routing-navigation.modal';
import { VorizApiService } from '@app/services/voriz-api.service';
import { BaseModule } from '@app/ui/base.module';
import { CopyListComponent, type CopyValue, inGroups } from '@app/ui/copy-list.component';
import { type Fact, FactsComponent } from '@app/ui/facts.component';
import { FaqComponent } from '@app/ui/faq.component';
import { MoneyComponent } from '@app/ui/money.component';
import { StatusComponent } from '@app/ui/status.component';
import { noteOf } from '@app/zoltra-global-pay/movement/movement';
import { LoanReader } from '../loans/loan-file';
import { isOnItsWay, repaymentStanding } from '../loans/loan-state';
import { LoanWays } from '../loans/loan-ways';

/** One repayment: whether it arrived, how it was made, and what is still owed after it. */
@Component({
  selector: 'app-loan-transaction-faild-detail',
  imports: [BaseModule, CopyListComponent, FactsComponent, FaqComponent, MoneyComponent, StatusComponent],
  styles: 'h1 { font: var(--zg-t-xxl); }',
  template: `
    <app-head [title]="'repayment' | notTranslate" [home]="home">
      <app-faq (asked)="ways.questions()" />
    </app-head>
    <ion-content>
      @if (file.value(); as it) {
        @if (transactionInfo(); as payment) {
          <section class="sec">
            @let now = standingOf(payment);
            <app-status [tone]="now.tone">{{ now.text }}</app-status>
            <h1><app-money [amount]="payment.amount" [currency]="payment.currencyCode || it.loan.currencyDetail?.currency_code" /></h1>
            <p class="dim">{{ explanation() | notTranslate }}</p>
          </section>
          <section class="sec"><app-copy-list [values]="numbers()" /></section>
        } @else {
          <app-empty icon="cash-outline" [title]="'payment-not-listed' | notTranslate" [text]="'payment-not-listed-text' | notTranslate" />
        }
        <section class="sec">
          <div class="sec-h">
            <h2>{{ say('loan-number', { number: it.loan.loanId ?? loanId }) }}</h2>
            <button class="link" type="button" (click)="ways.open(it.loan)">{{ 'see-the-loan' | notTranslate }}</button>
          </div>
          <app-facts [facts]="facts()" />
        </section>
      } @else {
        <app-awaited [of]="file" [list]="home" />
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
  private readonly asked = inject(ActivatedRoute).snapshot.queryParamMap;

  readonly ways = inject(LoanWays);
  readonly home = routingURL.ZgLoanDashboardPage;
  readonly say = translate;
  readonly standingOf = repaymentStanding;
  // Some pages lead here with numbers in place of texts.
  readonly loanId = String(this.asked.get('stxnid') ?? '');
  readonly txnid = String(this.asked.get('txnid') ?? '');
  readonly help = new Loaded(() =>
    this.voriz.vorizZoltraService<{ phone_no: string }>({ type: 'zoltra_pay_help' }).pipe(map(({ value }) => value)),
  );
  readonly file = new Loaded(() =>
    this.reader.read(this.loanId, true).pipe(
      tap(({ payments }) => {
        // Whether it arrived is all that this page is about.
        if (!payments) throw new Failure(500);
        if (payments.some(payment => this.isMeant(payment) && isOnItsWay(payment))) this.asking.start();
      }),
    ),
  );
  private isMeant({ cashTransactionId }: CashTransaction): boolean {
    return String(cashTransactionId) === this.txnid;
  }
  readonly transactionInfo = computed(() => this.file.value()?.payments?.find(payment => this.isMeant(payment)));
  readonly explanation = computed(() => {
    const payment = this.transactionInfo()!;
    if (isOnItsWay(payment)) return 'payment-under-way-text';
    return repaymentStanding(payment).tone === 'good' ? 'payment-received-text' : 'payment-failed-text';
  });
  readonly numbers = computed((): CopyValue[] => {
    const payment = this.transactionInfo()!;
    const { benificiery: to } = this.file.value()?.account ?? {};
    return [
      { label: translate('number-of-payment'), value: String(payment.cashTransactionId) },
      { label: translate('reference-of-bank'), value: noteOf(payment, 'BANK_REFERENCE_NUMBER') },
      { label: translate('paid-by-way'), value: translate(noteOf(payment, 'TOVALO_APP_NAME')), isPlain: true },
      { label: translate('paid-at'), value: momentText(payment.transactionDate), isPlain: true },
      ...(to
        ? [
            { label: translate('lender'), value: to.accountHolderName, isPlain: true },
            { label: translate('account-of-lender'), value: to.accountNumber, shown: inGroups(to.accountNumber) },
          ]
        : []),
    ];
  });
  readonly facts = computed((): Fact[] => {
    const { loan, summary } = this.file.value()!;
    const amount = numberOf(summary?.dueAmount) ?? numberOf(loan.dueAmount);
    return [{ label: translate('still-to-pay'), value: sumText({ amount, currency: loan.currencyDetail?.currency_code ?? '' }) }];
  });

  /** The bank has confirmed it, and the lender has not. */
  private readonly asking = new AskAgain<CashTransaction[]>({
    ask: () => this.reader.payments(this.loanId).pipe(map(payments => (payments.some(isOnItsWay) ? undefined : payments))),
    decided: () => this.file.renew(),
  });

  ionViewWillLeave(): void {
    this.asking.stop();
  }

  call(defaultNumber: string): void {
    this.outside.call(defaultNumber);
  }
}
