import { Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { forkJoin, map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { sumText } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { orElse } from '@app/core/pending-request';
import { canSignForLender } from '@app/core/session';
import { translate } from '@app/core/words';
import type { ChildLoan, Loan } from '@app/records/credit';
import { LoansService } from '@app/services/loans.service';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { type Fact, FactsComponent } from '@app/ui/facts.component';
import { MoneyComponent } from '@app/ui/money.component';
import { RetryComponent } from '@app/ui/retry.component';

type LoanDetail = ChildLoan & Pick<Loan, 'interestAmount' | 'currencyDetail'>;

/** One loan of the credit line, with its purpose and its costs. */
@Component({
  selector: 'app-pg-loan-detail',
  imports: [BaseModule, FactsComponent, MoneyComponent, RetryComponent],
  styles: 'h1 { font: var(--zg-t-xxl); }',
  template: `
    <app-head [title]="'loan' | notTranslate" [fallbackPage]="fallbackPage" />
    <ion-content>
      @if (loanData.value(); as loan) {
        <section class="sec">
          <p class="dim">{{ 'you-borrowed' | notTranslate }}</p>
          <h1><app-money [amount]="loan.approvedPrincipal" [currency]="currency" /></h1>
        </section>
        <section class="sec">
          <app-facts [facts]="facts()" />
          @if (!isInterestKnown) {
            <app-retry (retry)="loanData.reload()" />
          }
        </section>
      } @else {
        <app-awaited [record]="loanData" [listPage]="fallbackPage" />
      }
    </ion-content>
    @if (loanData.value()) {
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

  readonly fallbackPage = routingURL.PgDashboardPage;
  readonly isPrimary = canSignForLender();
  private readonly queryParams = toSignal(inject(ActivatedRoute).queryParamMap);
  private readonly loanId = computed(() => this.queryParams()?.get('loanId') ?? '');
  readonly getLoanDetail = () =>
    forkJoin({
      loan: this.loans.getLoan(this.loanId()),
      // The loan shows without this rate, but then its interest is unknown, not 0.
      percentage: orElse(this.orders.getAdvanceAmount('loan-interest-percentage'), { value: undefined }),
    }).pipe(
      map(({ loan: { success, data }, percentage }) =>
        success ? { ...(data.data as LoanDetail), percentage: Number(percentage.value ?? NaN) } : undefined,
      ),
    );
  readonly loanData = new LoadedRecord(this.getLoanDetail, { params: this.loanId });
  readonly loanInterestPercentage = computed(() => this.loanData.value()?.percentage ?? NaN);

  get isInterestKnown(): boolean {
    return this.interest !== undefined || !isNaN(this.loanInterestPercentage());
  }
  get currency(): string {
    return this.loanData.value()?.currencyDetail?.currency_code ?? 'INR';
  }
  /** The interest from the loan itself. If it is missing, the usual rate applies. */
  private get interest(): number | undefined {
    return numberOf(this.loanData.value()?.interestAmount);
  }
  private getInterestValue(percentage: number): number {
    return (Number(this.loanData.value()?.approvedPrincipal ?? NaN) * percentage) / 100;
  }
  readonly facts = computed<Fact[]>(() => {
    const number = { label: translate('number-of-loan'), value: this.loanId() };
    const percentage = this.loanInterestPercentage();
    if (!this.isInterestKnown) return [number];
    const { interest, currency } = this;
    if (interest !== undefined) return [number, { label: translate('interest'), value: sumText({ amount: interest, currency }) }];
    const amount = this.getInterestValue(percentage);
    return [number, { label: translate('interest-at', { percentage }), value: sumText({ amount, currency }) }];
  });

  navigatePayLoanStep(): void {
    void this.nav.navigateForward(`/${routingURL.PgPayLoanStepsGuidenessPage}`);
  }
  /** Opens the page where the loan can be repaid. */
  openLoan(): void {
    void this.nav.navigateForward(`/${routingURL.LoanDetailPage}`, { queryParams: { loanId: this.loanId(), isDomestic: true } });
  }
}
