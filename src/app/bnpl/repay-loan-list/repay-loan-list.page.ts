import { Component, computed, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map, of, startWith, switchMap } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { sumsOf } from '@app/core/money';
import { storage } from '@app/core/storage';
import { LoansService } from '@app/services/loans.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { whenMoneyMoves } from '@app/services/util.service';
import { BaseModule } from '@app/ui/base.module';
import { MoneyComponent } from '@app/ui/money.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { StatusComponent } from '@app/ui/status.component';
import { CURRENCY } from '../consent';
import { type Drawdown, sortDrawdowns, STATUS_TONE } from '../drawdowns';
import { getLoanChildProduct } from '../prepayment-lines';
import { isPaidOutToday } from '../repay-loan-detail/drawdown-facts';

/** What the buyer owes the lenders who have paid their sellers, and the settled drawdowns. */
@Component({
  selector: 'app-repay-loan-list',
  imports: [BaseModule, MoneyComponent, RefreshComponent, StatusComponent],
  styles: `
    .drawdown {
      flex-wrap: wrap;
      gap: 4px 12px;
      text-align: start;
    }
    .who {
      display: flex;
      flex: 1 1 100%;
      flex-wrap: wrap;
      gap: 0 12px;
      min-width: 0;
    }
    .who b {
      flex-basis: 7.5em;
    }
    .who small {
      max-width: 100%;
      overflow-wrap: anywhere;
    }
    /* What doesn't fit beside the name or the status stands below it. */
    .stands {
      flex: 1 1 8.5em;
      min-width: 0;
    }
    .btn {
      pointer-events: none;
    }
    .link {
      min-height: 28px;
    }
  `,
  template: `
    <app-head [title]="'repayments' | notTranslate" [fallbackPage]="fallbackPage" />
    <ion-content>
      <app-refresh (pulled)="repaymentLoanList.restart()" />
      <div class="tabs" role="tablist">
        <button [appTab]="type() === 'due'" (click)="type.set('due')">{{ 'to-pay' | notTranslate }}</button>
        <button [appTab]="type() === 'paid'" (click)="type.set('paid')">{{ 'paid' | notTranslate }}</button>
      </div>
      @if (!repaymentLoanList.value()) {
        <app-awaited [record]="repaymentLoanList" [errorTitle]="'repayments-failed' | notTranslate" />
      } @else if (rows.length) {
        <div class="sec">
          @if (type() === 'due') {
            <p class="row">
              <b class="grow">{{ 'total' | notTranslate }}</b>
              <b><app-money [amount]="total()" [currency]="currency" /></b>
            </p>
            <p class="hint">{{ 'only-paid-to-sellers-counted' | notTranslate }}</p>
            <button class="link" type="button" (click)="openLoans()">{{ 'active-loans' | notTranslate }}</button>
          }
          <div class="list">
            @for (drawdown of rows; track drawdown.id) {
              <button class="drawdown" type="button" (click)="navigateToRepayDetail(drawdown.id)">
                <span class="who">
                  <b class="grow">{{ drawdown.sellerDetails?.name || ('loan' | notTranslate) }}</b>
                  <small>{{ drawdown.collateralData?.payload?.externalReferenceId || drawdown.id }}</small>
                </span>
                <span class="stands">
                  <app-status [tone]="tones[drawdown.statusType]">{{ drawdown.statusName }}</app-status>
                  @if (amountOf(drawdown); as amount) {
                    <b><app-money [amount]="amount" [currency]="currency" /></b>
                  }
                </span>
                @if (drawdown.buttonName === 'repay' && drawdown.statusType !== 'beingBooked' && !isPaidOutToday(drawdown)) {
                  <span class="btn slim auto" [class.soft]="drawdown.statusType !== 'overDueOn'">{{ 'repay' | notTranslate }}</span>
                } @else {
                  <span class="link">{{ 'view-details' | notTranslate }}</span>
                }
              </button>
            }
          </div>
        </div>
      } @else if (type() === 'due') {
        <app-empty icon="cash-outline" [title]="'nothing-to-repay' | notTranslate" [text]="'nothing-to-repay-text' | notTranslate">
          <button class="btn line" type="button" (click)="openLoans()">{{ 'active-loans' | notTranslate }}</button>
        </app-empty>
      } @else {
        <app-empty icon="cash-outline" [title]="'nothing-repaid-yet' | notTranslate" />
      }
    </ion-content>
  `,
})
export class RepayLoanListPage {
  private readonly loans = inject(LoansService);
  private readonly nav = inject(NavController);

  readonly fallbackPage = routingURL.ZgLoanDashboardPage;
  readonly currency = CURRENCY;
  readonly tones = STATUS_TONE;
  readonly isPaidOutToday = isPaidOutToday;
  /** Nothing is owed yet while the lender is still checking. */
  readonly amountOf = ({ dueAmount, statusType }: Drawdown): number => (statusType === 'inProgress' ? 0 : dueAmount);
  readonly type = signal<'due' | 'paid'>('due');
  readonly getRepaymentLoansList = () => {
    const contactNumber = storage.record('user_cred')?.user_phone_number?.phone_number;
    return this.loans.getRepayLoansList({ contactNumber }).pipe(
      switchMap(({ data }) => {
        if (!data) return of(undefined);
        const lineIds = getLoanChildProduct(this.loans, data.locLoans ?? []);
        // On the first load, the amounts due show before it is known which of them can be repaid early.
        const isFirstLoad = !this.repaymentLoanList.value();
        const shown = isFirstLoad ? lineIds.pipe(startWith(new Set<number>())) : lineIds;
        return shown.pipe(map(ids => sortDrawdowns(data, ids)));
      }),
    );
  };
  readonly repaymentLoanList: LoadedRecord<ReturnType<typeof sortDrawdowns>> = new LoadedRecord(() => this.getRepaymentLoansList());
  readonly repaymentDueLoanList = computed(() => this.repaymentLoanList.value()?.due ?? []);
  readonly repaymentPaidLoanList = computed(() => this.repaymentLoanList.value()?.paid ?? []);

  /** What the rows add up to. */
  readonly total = computed(
    () => sumsOf(this.repaymentDueLoanList().map(due => ({ amount: this.amountOf(due), currency: CURRENCY })))[0]?.amount ?? 0,
  );

  constructor() {
    whenMoneyMoves(() => this.repaymentLoanList.restart());
  }
  get rows(): Drawdown[] {
    return this.type() === 'due' ? this.repaymentDueLoanList() : this.repaymentPaidLoanList();
  }

  openLoans(): void {
    void this.nav.navigateForward(`/${this.fallbackPage}`);
  }
  navigateToRepayDetail(id: number): void {
    void this.nav.navigateForward(`/${routingURL.LoanRepaymentDetailPage}/${id}`);
  }
}
