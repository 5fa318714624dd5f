import { Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map } from 'rxjs';
import { PagedList } from '@app/core/paged-list';
import { canSignForLender } from '@app/core/session';
import type { Loan } from '@app/records/credit';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { LoansService } from '@app/services/loans.service';
import { MatrixService } from '@app/services/matrix.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { FaqComponent } from '@app/ui/faq.component';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { LoanRowComponent } from '../loans/loan-row.component';
import { LoanNavigation } from '../loans/loan-navigation';
import { LOAN_STATUS } from '../zg-loan-enum.service';

const PAGE = 'Past Loan List Page';

/** The loans that the business has repaid, each with its chat. */
@Component({
  selector: 'app-past-loan-list',
  imports: [BaseModule, FaqComponent, ListFrameComponent, LoanRowComponent, RefreshComponent],
  styles: `
    .open {
      display: flex;
      flex: 1;
      min-width: 0;
      min-height: 44px;
    }
    .unread {
      min-width: 20px;
      padding: 0 5px;
      border-radius: 10px;
      background: var(--zg-action);
      color: var(--zg-on-dark);
      font: var(--zg-t-xs);
      text-align: center;
    }
  `,
  template: `
    <app-head [title]="'past-loans' | notTranslate" [fallbackPage]="fallbackPage">
      <app-faq (opened)="navigation.openFaq()" />
    </app-head>
    <ion-content>
      <app-refresh (pulled)="pastLoanList.restart()" />
      <app-list-frame
        [list]="pastLoanList"
        icon="cash-outline"
        [emptyTitle]="'no-past-loans' | notTranslate"
        [emptyText]="'no-past-loans-text' | notTranslate"
      >
        <div class="sec list">
          @for (loan of pastLoanList.rows(); track loan.loanId) {
            <div>
              <button class="open" type="button" [disabled]="!viewDetailBtnShow" (click)="loanDetailNavigation(loan)">
                <app-loan-row [loan]="loan" [canOpen]="false" />
              </button>
              @if (loan.roomId; as roomId) {
                <button class="ib" type="button" [attr.aria-label]="'chat-with-the-lender' | notTranslate" (click)="chatNavigation(roomId)">
                  <ion-icon name="chatbubble-outline" aria-hidden="true" />
                  @if (getChatCount(roomId); as count) {
                    <span class="unread">{{ count }}</span>
                  }
                </button>
              }
            </div>
          }
        </div>
      </app-list-frame>
    </ion-content>
  `,
})
export class PastLoanListPage {
  private readonly loans = inject(LoansService);
  private readonly matrix = inject(MatrixService);
  private readonly _aws = inject(AwsEventService);

  /** Changes with each new message, so that the unread messages are counted again. */
  private readonly news = toSignal(this.matrix.unreadChanged, { equal: () => false });
  readonly navigation = inject(LoanNavigation);
  readonly fallbackPage = routingURL.ZgLoanDashboardPage;
  readonly viewDetailBtnShow = canSignForLender();
  readonly pastLoanList = new PagedList<Loan>(
    ({ skip, limit }) =>
      this.loans.getActiveLoanList({ skip, limit, loanKey: 'past-loans' }).pipe(
        // Without a status that the app knows, a past loan would show as overdue.
        map(({ activeLoansLimit, count }) => ({
          data: (activeLoansLimit ?? []).map(loan => ({
            ...loan,
            internalStatus: (loan.internalStatus ?? '') in LOAN_STATUS ? loan.internalStatus : LOAN_STATUS.CLOSED_OBLIGATIONS_MET,
          })),
          count,
        })),
      ),
    30,
  );

  getChatCount(roomId: string): number {
    this.news();
    return this.matrix.unreadCount(roomId) ?? 0;
  }
  loanDetailNavigation(loan: Loan): void {
    this.userActionEvent('View Details');
    this.navigation.openLoan(loan);
  }
  chatNavigation(roomId: string): void {
    this.userActionEvent('Open Chat');
    this.navigation.openChat(roomId);
  }
  private userActionEvent(buttonName: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Zoltra_credit_user_actions, { buttonName, sourcePage: PAGE });
  }
}
