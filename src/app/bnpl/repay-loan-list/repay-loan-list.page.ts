import { Component, computed, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map, of, startWith, switchMap } from 'rxjs';
import { Loaded } from '@app/core/loaded';
import { storage } from '@app/core/storage';
import { LoansService } from '@app/services/loans.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { whenMoneyMoves } from '@app/services/util.service';
import { BaseModule } from '@app/ui/base.module';
import { MoneyComponent } from '@app/ui/money.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { StatusComponent } from '@app/ui/status.component';
import { CURRENCY } from '../consent';
import { type Drawing, sortDrawings, STATUS_TONE } from '../drawings';
import { getLoanChildProduct } from '../early-lines';
import { isPaidOutToday } from '../repay-loan-detail/drawing-facts';

/** What a buyer owes the lenders who have paid their sellers, and what is settled. */
@Component({
  selector: 'app-repay-loan-list',
  imports: [BaseModule, MoneyComponent, RefreshComponent, StatusComponent],
  styles: `
    .drawing {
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
    <app-head [title]="'repayments' | notTranslate" [home]="home" />
    <ion-content>
      <app-refresh (pulled)="repaymentLoanList.restart()" />
      <div class="tabs" role="tablist">
        <button [appTab]="type() === 'due'" (click)="type.set('due')">{{ 'to-pay' | notTranslate }}</button>
        <button [appTab]="type() === 'paid'" (click)="type.set('paid')">{{ 'paid' | notTranslate }}</button>
      </div>
      @if (!repaymentLoanList.value()) {
        <app-awaited [of]="repaymentLoanList" [failed]="'repayments-failed' | notTranslate" />
      } @else if (rows.length) {
        <div class="sec">
          <div class="list">
            @for (drawing of rows; track drawing.id) {
              <button class="drawing" type="button" (click)="navigateToRepayDetail(drawing.id)">
                <span class="who">
                  <b class="grow">{{ drawing.sellerDetails?.name || ('loan' | notTranslate) }}</b>
                  <small>{{ drawing.collateralData?.payload?.externalReferenceId || drawing.id }}</small>
                </span>
                <span class="stands">
                  <app-status [tone]="tones[drawing.statusType]">{{ drawing.statusName }}</app-status>
                  @if (drawing.dueAmount && drawing.statusType !== 'inProgress') {
                    <b><app-money [amount]="drawing.dueAmount" [currency]="currency" /></b>
                  }
                </span>
                @if (drawing.buttonName === 'repay' && drawing.statusType !== 'beingBooked' && !isPaidOutToday(drawing)) {
                  <span class="btn slim auto" [class.soft]="drawing.statusType !== 'overDueOn'">{{ 'repay' | notTranslate }}</span>
                } @else {
                  <span class="link">{{ 'view-details' | notTranslate }}</span>
                }
              </button>
            }
          </div>
        </div>
      } @else if (type() === 'due') {
        <app-empty icon="cash-outline" [title]="'nothing-to-repay' | notTranslate" [text]="'nothing-to-repay-text' | notTranslate" />
      } @else {
        <app-empty icon="cash-outline" [title]="'nothing-repaid-yet' | notTranslate" />
      }
    </ion-content>
  `,
})
export class RepayLoanListPage {
  private readonly loans = inject(LoansService);
  private readonly nav = inject(NavController);

  readonly home = routingURL.ZgLoanDashboardPage;
  readonly currency = CURRENCY;
  readonly tones = STATUS_TONE;
  readonly isPaidOutToday = isPaidOutToday;
  readonly type = signal<'due' | 'paid'>('due');
  readonly getRepaymentLoansList = () => {
    const contactNumber = storage.record('user_cred')?.user_phone_number?.phone_number;
    return this.loans.getRepayLoansList({ contactNumber }).pipe(
      switchMap(({ data }) => {
        if (!data) return of(undefined);
        const early = getLoanChildProduct(this.loans, data.locLoans ?? []);
        // What is owed shows at once.
        const all = this.repaymentLoanList.value() ? early : early.pipe(startWith(new Set<number>()));
        return all.pipe(map(lines => sortDrawings(data, lines)));
      }),
    );
  };
  readonly repaymentLoanList: Loaded<ReturnType<typeof sortDrawings>> = new Loaded(() => this.getRepaymentLoansList());
  readonly repaymentDueLoanList = computed(() => this.repaymentLoanList.value()?.due ?? []);
  readonly repaymentPaidLoanList = computed(() => this.repaymentLoanList.value()?.paid ?? []);

  constructor() {
    whenMoneyMoves(() => this.repaymentLoanList.restart());
  }
  get rows(): Drawing[] {
    return this.type() === 'due' ? this.repaymentDueLoanList() : this.repaymentPaidLoanList();
  }

  navigateToRepayDetail(id: number): void {
    void this.nav.navigateForward(`/${routingURL.LoanRepaymentDetailPage}/${id}`);
  }
}
