import { Component, inject, type OnInit } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { storage } from '@app/core/storage';
import type { SellerLoanOrder } from '@app/records/orders';
import { AwsEventService, NOBODY } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import type { Tone } from '@app/ui/status.component';
import { LOAN_STATUS } from '../zg-loan-enum.service';

const PAGE = 'Home Page';

const STATUS: Partial<Record<string, { tone: Tone; word: string }>> = {
  [LOAN_STATUS.DRAFT]: { tone: 'wait', word: 'buyer-has-to-agree' },
  [LOAN_STATUS.SUBMITTED_AND_PENDING_APPROVAL]: { tone: 'info', word: 'lender-is-checking' },
  [LOAN_STATUS.BLOCKED]: { tone: 'good', word: 'loan-approved' },
  [LOAN_STATUS.APPROVED]: { tone: 'good', word: 'loan-approved' },
};

/** Orders that a seller's buyers pay with a loan, to swipe through. Without any there is no section. */
@Component({
  selector: 'app-loan-info-card',
  standalone: false,
  host: { '[class.sec]': 'sellerLoanOrdersList.length' },
  templateUrl: './loan-info-card.component.html',
  styleUrl: './loan-info-card.component.scss',
})
export class LoanInfoCardComponent implements OnInit {
  private readonly orders = inject(OrdersService);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);

  sellerLoanOrdersList: SellerLoanOrder[] = [];
  readonly slideOptMainSlide = { slidesPerView: 1.1 };
  readonly status = STATUS;

  ngOnInit(): void {
    if (storage.has('organization')) this.getSellerOrderDetails();
  }

  getSellerOrderDetails(): void {
    this.orders.getSellerLoanOrders().subscribe({
      next: answer => (this.sellerLoanOrdersList = answer?.loans ?? []),
      error: () => undefined, // Nobody waits for it.
    });
  }

  chatNavigation(roomId: string): void {
    const sourceTraderType = storage.record('sn-org-profile')?.trader_type;
    const details = { buttonName: 'Open Chat', sourcePage: PAGE, sourceTraderType };
    this._aws.triggerTraderEvent(TraderEventType.Zoltra_credit_user_actions, details, undefined, PAGE, NOBODY);
    const queryParams = { roomId, type: 'loan', isLoanOrderApproval: true };
    void this.nav.navigateForward(`/${routingURL.ZoltraGlobalTradesPage}`, { queryParams });
  }
}
