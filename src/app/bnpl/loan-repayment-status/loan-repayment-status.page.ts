import { Component, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map, tap } from 'rxjs';
import { Poller } from '@app/core/poller';
import type { Sum } from '@app/core/money';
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
import { isClosed, isRepaid } from '../drawdowns';
import { factsOfRepayment, type PaymentStatus, drawdownPaymentStatusOf } from './transaction-facts';

/** The result of repaying a drawdown through the gateway. The page polls until the lender has confirmed it. */
@Component({
  selector: 'app-loan-repayment-status',
  imports: [BaseModule, FactsComponent, MoneyComponent, StatusComponent, UnknownComponent],
  styles: 'h1 { margin: 8px 0 4px; font: var(--zg-t-xxl); }',
  template: `
    @let isFailed = paymentStatus() === 'Failed';
    @if ((isFailed || paymentStatus() === 'Successful') && facts(); as facts) {
      <app-head [title]="'your-repayment' | notTranslate" [fallbackPage]="fallbackPage" />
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
        [lastStep]="'you-paid-at-gateway' | notTranslate"
        [reason]="(transactionDetails() ? 'bank-confirms-later' : '') | notTranslate"
        [since]="paidAt"
        [resultPlace]="'repayments' | notTranslate"
        [isPolling]="poller.isPolling()"
        [secondButton]="'repayments' | notTranslate"
        (again)="checkAgain()"
        (secondButtonTap)="openList()"
        (closed)="openList()"
      />
    }
  `,
})
export class LoanRepaymentStatusPage {
  private readonly loans = inject(LoansService);
  private readonly nav = inject(NavController);
  private readonly util = inject(UtilService);

  readonly fallbackPage = routingURL.LoanRepaymentListPage;
  readonly currency = CURRENCY;
  repaymentTransactionId = '';
  loanId = '';
  readonly since = signal(Date.now());
  readonly paymentStatus = signal<PaymentStatus | ''>('');
  readonly transactionDetails = signal<RepaymentTransaction | undefined>(undefined);
  readonly facts = signal<ReturnType<typeof factsOfRepayment> | undefined>(undefined);
  /** The user has left the page. Polling continues when they come back. */
  private hasLeft = false;
  readonly poller = new Poller({
    request: () => this.getRepaymentTransaction(),
    onDecision: () => undefined,
  });

  constructor() {
    inject(ActivatedRoute)
      .queryParamMap.pipe(takeUntilDestroyed())
      .subscribe(params => {
        this.repaymentTransactionId = params.get('repaymentTransactionId') ?? '';
        this.loanId = params.get('loanId') ?? '';
        this.paymentStatus.set('');
        this.transactionDetails.set(undefined);
        this.since.set(Date.now());
        this.begin();
      });
  }
  ionViewWillEnter(): void {
    if (this.hasLeft && !['Successful', 'Failed'].includes(this.paymentStatus())) this.begin();
    this.hasLeft = false;
  }
  ionViewWillLeave(): void {
    this.hasLeft = true;
    this.poller.stop();
    this.util.isVirtualPage.next(true);
  }

  get sums(): Sum[] {
    const { transaction, etm } = this.transactionDetails() ?? {};
    const amount = etm?.[0]?.amount || transaction?.[0]?.amount;
    return amount ? [{ amount, currency: CURRENCY }] : [];
  }
  /** When the user paid, which may be long before they open this page. */
  get paidAt(): string | number {
    return this.transactionDetails()?.transaction?.[0]?.transactionDate ?? this.since();
  }
  /** Whether the loan is fully repaid, even if the lender hasn't closed it yet. */
  get isSettled(): boolean {
    const { loan } = this.transactionDetails() ?? {};
    return !!loan && (isClosed(loan) || isRepaid(loan));
  }
  private begin(): void {
    this.poller.stop();
    if (!this.repaymentTransactionId) return;
    this.poller.start();
    this.poller.pollNow();
  }
  private getRepaymentTransaction() {
    const { repaymentTransactionId: transactionId, loanId } = this;
    return this.loans.getRepayTransactions({ input: { transactionId, loanId } }).pipe(
      tap(({ data }) => {
        this.transactionDetails.set(data);
        this.facts.set(factsOfRepayment(data));
        this.paymentStatus.set(drawdownPaymentStatusOf(data));
      }),
      map(() => (this.paymentStatus() === 'Pending' ? undefined : this.paymentStatus())),
    );
  }
  /** Checks the payment again. Without a payment ID, it opens the list of repayments instead. */
  checkAgain(): void {
    if (this.repaymentTransactionId) this.poller.pollNow();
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
