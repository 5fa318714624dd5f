import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { WholeList } from '@app/core/whole-list';
import type { SellerLoanOrder } from '@app/records/orders';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { TaskCards } from '@app/ui/task-cards';
import { LOAN_STATUS } from '../zg-loan-enum.service';
import { CardStripComponent } from '@app/ui/card-strip.component';
import { MoneyComponent } from '@app/ui/money.component';
import { PipeModule } from '@app/pipe.module';
import { StatusComponent } from '@app/ui/status.component';
import { toneOf } from '@app/ui/tone';

const PAGE = 'Home Page';

const STATUS: Partial<Record<string, string>> = {
  [LOAN_STATUS.DRAFT]: 'buyer-has-to-agree',
  [LOAN_STATUS.SUBMITTED_AND_PENDING_APPROVAL]: 'lender-is-checking',
  [LOAN_STATUS.BLOCKED]: 'lender-will-pay-you',
  [LOAN_STATUS.APPROVED]: 'lender-will-pay-you',
};

/** Cards on a seller's home page: the guaranteed orders that the buyer's lender is about to pay. Hidden when there are none. */
@Component({
  selector: 'app-loan-info-card',
  imports: [CardStripComponent, MoneyComponent, PipeModule, StatusComponent],
  templateUrl: './loan-info-card.component.html',
})
export class LoanInfoCardComponent extends TaskCards {
  private readonly orders = inject(OrdersService);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);

  protected readonly name = 'loan-orders';
  /** `TaskCards` starts the loading, and only for businesses: guests have no orders. */
  readonly list = new WholeList<SellerLoanOrder>(() => this.getSellerOrderDetails()).waitForRestart();
  readonly status = STATUS;
  readonly toneOf = toneOf;

  get sellerLoanOrdersList(): SellerLoanOrder[] {
    return this.list.rows();
  }
  getSellerOrderDetails() {
    return this.orders.getSellerLoanOrders().pipe(map(answer => answer?.loans));
  }

  chatNavigation(roomId: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Zoltra_credit_user_actions, { buttonName: 'Open Chat', sourcePage: PAGE });
    const queryParams = { roomId, type: 'loan', isLoanOrderApproval: 'true' };
    void this.nav.navigateForward(`/${routingURL.ZoltraGlobalTradesPage}`, { queryParams });
  }
}
