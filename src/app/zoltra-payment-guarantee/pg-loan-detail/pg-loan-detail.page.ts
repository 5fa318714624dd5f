import { Component, computed, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { forkJoin } from 'rxjs';
import { sumText } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { orElse, PagePatience } from '@app/core/patience';
import { Failure } from '@app/core/server-message';
import { isPrimaryUser } from '@app/core/session';
import { translate } from '@app/core/words';
import type { ChildLoan, Loan } from '@app/records/credit';
import { LoansService } from '@app/services/loans.service';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { type Fact, FactsComponent } from '@app/ui/facts.component';
import { MoneyComponent } from '@app/ui/money.component';
import { RetryComponent } from '@app/ui/retry.component';

/** One loan under the credit line: what it is for, and what it costs. */
@Component({
  selector: 'app-pg-loan-detail',
  imports: [BaseModule, FactsComponent, MoneyComponent, RetryComponent],
  styles: 'h1 { font: var(--zg-t-xxl); }',
  template: `
    <app-head [title]="'loan' | notTranslate" [home]="home" />
    <ion-content>
      @if (loanData(); as loan) {
        <section class="sec">
          <p class="dim">{{ 'you-borrowed' | notTranslate }}</p>
          <h1><app-money [amount]="loan.approvedPrincipal" [currency]="currency" /></h1>
        </section>
        <section class="sec">
          <app-facts [facts]="facts()" />
          @if (!isInterestKnown) {
            <app-retry (retry)="getLoanDetail()" />
          }
        </section>
      } @else if (error()) {
        <app-error [error]="error()" [list]="home" (retry)="getLoanDetail()" />
      } @else {
        <app-skeleton class="sec" [count]="3" />
      }
    </ion-content>
    @if (loanData()) {
      <app-act>
        <button class="btn line" type="button" (click)="navigatePayLoanStep()">{{ 'how-to-repay' | notTranslate }}</button>
        @if (isPrimary) {
          <button class="btn" type="button" (click)="openLoan()">{{ 'see-the-loan' | notTranslate }}</button>
        }
      </app-act>
    }
  `,
})
export class PgLoanDetailPage {
  private readonly loans = inject(LoansService);
  private readonly orders = inject(OrdersService);
  private readonly nav = inject(NavController);
  private readonly waiting = new PagePatience();

  readonly home = routingURL.PgDashboardPage;
  readonly isPrimary = isPrimaryUser();
  private readonly loanId = signal('');
  readonly loanData = signal<(ChildLoan & Pick<Loan, 'interestAmount' | 'currencyDetail'>) | undefined>(undefined);
  readonly loanInterestPercentage = signal(0);
  readonly error = signal<unknown>(undefined);

  constructor() {
    inject(ActivatedRoute)
      .queryParamMap.pipe(takeUntilDestroyed())
      .subscribe(asked => {
        this.waiting.leave();
        this.loanId.set(asked.get('loanId') ?? '');
        this.loanData.set(undefined);
        void this.getLoanDetail();
      });
  }

  async getLoanDetail(): Promise<void> {
    this.error.set(undefined);
    try {
      const answer = await this.waiting.answer(
        forkJoin({
          loan: this.loans.getLoan(this.loanId()),
          // Without it the loan shows all the same, but never as one that costs nothing.
          percentage: orElse(this.orders.getAdvanceAmount('loan-interest-percentage'), { value: undefined }),
        }),
      );
      if (!answer) return;
      if (!answer.loan.success) throw new Failure(404);
      this.loanInterestPercentage.set(Number(answer.percentage.value ?? NaN));
      this.loanData.set(answer.loan.data.data);
    } catch (error) {
      this.error.set(error);
    }
  }
  get isInterestKnown(): boolean {
    return this.interest !== undefined || !isNaN(this.loanInterestPercentage());
  }
  get currency(): string {
    return this.loanData()?.currencyDetail?.currency_code ?? 'INR';
  }
  /** As the loan itself says. Only without it the usual rate tells. */
  private get interest(): number | undefined {
    return numberOf(this.loanData()?.interestAmount);
  }
  private getInterestValue(percentage: number): number {
    return (Number(this.loanData()?.approvedPrincipal ?? NaN) * percentage) / 100;
  }
  readonly facts = computed<Fact[]>(() => {
    const number = { label: translate('number-of-loan'), value: this.loanId() };
    const percentage = this.loanInterestPercentage();
    if (!this.isInterestKnown) return [number];
    const { interest: amount = this.getInterestValue(percentage), currency } = this;
    const label = this.interest === undefined ? translate('interest-at', { percentage }) : translate('interest');
    return [number, { label, value: sumText({ amount, currency }) }];
  });

  navigatePayLoanStep(): void {
    void this.nav.navigateForward(`/${routingURL.PgPayLoanStepsGuidenessPage}`);
  }
  /** There it can be repaid. */
  openLoan(): void {
    void this.nav.navigateForward(`/${routingURL.LoanDetailPage}`, { queryParams: { loanId: this.loanId(), isDomestic: true } });
  }
}
