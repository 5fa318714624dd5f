import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map, tap } from 'rxjs';
import { AskAgain } from '@app/core/ask-again';
import type { Sum } from '@app/core/money';
import { translate } from '@app/core/words';
import type { RepaymentTransaction } from '@app/records/credit';
import { LoansService } from '@app/services/loans.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { BaseModule } from '@app/ui/base.module';
import { FactsComponent } from '@app/ui/facts.component';
import { MoneyComponent } from '@app/ui/money.component';
import { StatusComponent } from '@app/ui/status.component';
import { UnknownComponent } from '@app/ui/unknown.component';
import { CURRENCY } from '../consent';
import { isClosed, isRepaid } from '../drawings';
import { factsOfRepayment, type PaymentStatus, paymentStatusOf } from './transaction-facts';

/** What became of a repayment through the gateway. Until the lender has it the page goes on asking. */
@Component({
  selector: 'app-loan-repayment-status',
  imports: [BaseModule, FactsComponent, MoneyComponent, StatusComponent, UnknownComponent],
  styles: 'h1 { margin: 8px 0 4px; font: var(--zg-t-xxl); }',
  template: `
    @let isFailed = paymentStatus() === 'Failed';
    @if ((isFailed || paymentStatus() === 'Successful') && facts(); as facts) {
      <app-head [title]="'your-repayment' | notTranslate" [home]="home" />
      <ion-content>
        <section class="sec" role="status">
          <app-status [tone]="isFailed ? 'bad' : 'good'">
            {{ (isFailed ? 'not-paid' : 'paid') | notTranslate }}
          </app-status>
          <h1><app-money [amount]="sums[0]?.amount" [currency]="currency" /></h1>
          <p>{{ (isFailed ? 'repayment-failed-text' : 'repayment-arrived') | notTranslate }}</p>
        </section>
        <section class="sec">
          <h2>{{ 'the-loan' | notTranslate }}</h2>
          <app-facts [facts]="facts.loanDetails" />
        </section>
        <section class="sec">
          <h2>{{ 'who-was-paid' | notTranslate }}</h2>
          <app-facts [facts]="facts.disbursalDetails" />
        </section>
      </ion-content>
      <app-act>
        <button class="btn" type="button" (click)="navigateToDetail()">
          {{ (isSettled ? 'see-the-loan' : 'see-what-is-left') | notTranslate }}
        </button>
      </app-act>
    } @else {
      <app-unknown
        [title]="'finding-out-repayment' | notTranslate"
        [sums]="sums"
        [did]="'you-paid-at-gateway' | notTranslate"
        [why]="(transactionDetails() ? 'bank-confirms-later' : '') | notTranslate"
        [since]="paidAt"
        [where]="'repayments' | notTranslate"
        [isAsking]="asking.isAsking()"
        [other]="'repayments' | notTranslate"
        (again)="look()"
        (elsewhere)="openList()"
        (closed)="openList()"
      />
    }
  `,
})
export class LoanRepaymentStatusPage {
  private readonly loans = inject(LoansService);
  private readonly nav = inject(NavController);
  private readonly util = inject(UtilService);

  readonly home = routingURL.LoanRepaymentListPage;
  readonly currency = CURRENCY;
  readonly say = translate;
  repaymentTransactionId = '';
  loanId = '';
  readonly since = signal(Date.now());
  readonly paymentStatus = signal<PaymentStatus | ''>('');
  readonly transactionDetails = signal<RepaymentTransaction | undefined>(undefined);
  readonly facts = signal<ReturnType<typeof factsOfRepayment> | undefined>(undefined);
  /** Whoever comes back goes on waiting for the answer. */
  private isLeft = false;
  readonly asking = new AskAgain({
    ask: () => this.getRepaymentTransaction(),
    decided: () => undefined,
  });

  constructor() {
    inject(ActivatedRoute)
      .queryParamMap.pipe(takeUntilDestroyed())
      .subscribe(asked => {
        this.repaymentTransactionId = asked.get('repaymentTransactionId') ?? '';
        this.loanId = asked.get('loanId') ?? '';
        this.paymentStatus.set('');
        this.transactionDetails.set(undefined);
        this.since.set(Date.now());
        this.begin();
      });
  }
  ionViewWillEnter(): void {
    if (this.isLeft && !['Successful', 'Failed'].includes(this.paymentStatus())) this.begin();
    this.isLeft = false;
  }
  ionViewWillLeave(): void {
    this.isLeft = true;
    this.asking.stop();
    this.util.isVirtualPage.next(true);
  }

  get sums(): Sum[] {
    const { transaction, etm } = this.transactionDetails() ?? {};
    const amount = etm?.[0]?.amount || transaction?.[0]?.amount;
    return amount ? [{ amount, currency: CURRENCY }] : [];
  }
  /** Whoever comes back later paid when they did, not when they look. */
  get paidAt(): string | number {
    return this.transactionDetails()?.transaction?.[0]?.transactionDate ?? this.since();
  }
  /** It was the last one, also as long as the lender hasn't closed the loan. */
  get isSettled(): boolean {
    const { loan } = this.transactionDetails() ?? {};
    return !!loan && (isClosed(loan) || isRepaid(loan));
  }
  private begin(): void {
    this.asking.stop();
    if (!this.repaymentTransactionId) return;
    this.asking.start();
    this.asking.now();
  }
  private getRepaymentTransaction() {
    const { repaymentTransactionId: transactionId, loanId } = this;
    return this.loans.getRepayTransactions({ input: { transactionId, loanId } }).pipe(
      tap(({ data }) => {
        this.transactionDetails.set(data);
        this.facts.set(factsOfRepayment(data));
        this.paymentStatus.set(paymentStatusOf(data));
      }),
      map(() => (this.paymentStatus() === 'Pending' ? undefined : this.paymentStatus())),
    );
  }
  /** Without a payment to ask for, the list says how things stand. */
  look(): void {
    if (this.repaymentTransactionId) this.asking.now();
    else this.openList();
  }

  navigateToDetail(): void {
    const id = this.transactionDetails()?.loan?.id ?? this.loanId;
    void this.nav.navigateBack(`/${routingURL.LoanRepaymentDetailPage}/${id}`);
  }
  openList(): void {
    void this.nav.navigateBack(`/${routingURL.LoanRepaymentListPage}`);
  }
}
