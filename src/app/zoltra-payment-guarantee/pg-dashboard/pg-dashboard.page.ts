import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { forkJoin, map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { numberOf } from '@app/core/numbers';
import { PagedList } from '@app/core/paged-list';
import { orElse } from '@app/core/pending-request';
import { Failure } from '@app/core/server-message';
import { whenShownAgain } from '@app/core/shown-again';
import { storage } from '@app/core/storage';
import { WholeList } from '@app/core/whole-list';
import type { Loan } from '@app/records/credit';
import type { OmsOrderRecord } from '@app/records/orders';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { PgService } from '@app/services/pg.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { whenMoneyMoves } from '@app/services/util.service';
import { BaseModule } from '@app/ui/base.module';
import { FaqComponent } from '@app/ui/faq.component';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { MoneyComponent } from '@app/ui/money.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { LoanRowComponent } from '@app/zg-loan/loans/loan-row.component';
import { OrderRowComponent } from '@app/zoltra-oms/order-row.component';
import { SIDES, sideOf } from '@app/zoltra-oms/order-sides';
import { CreditOffers } from '../credit-line/credit-offer';

const PAGE = 'Pg Dashboard Page';
type Tab = 'Purchase' | 'Loans';

/** A credit line in use: its free amount, the orders that it guarantees, and its loans. */
@Component({
  selector: 'app-pg-dashboard',
  imports: [BaseModule, FaqComponent, ListFrameComponent, LoanRowComponent, MoneyComponent, OrderRowComponent, RefreshComponent],
  templateUrl: './pg-dashboard.page.html',
  styles: `
    app-head {
      background: #b6f69f;
      --ion-toolbar-background: #b6f69f;
    }
    .limit {
      display: block;
      min-height: 168px;
      padding: 8px 16px 16px;
      background: #b6f69f;
      h1 {
        font: var(--zg-t-xxl);
      }
      .row {
        flex-wrap: wrap;
        justify-content: space-between;
        gap: 4px 12px;
      }
    }
    .meter {
      height: 10px;
      margin: 12px 0 8px;
      border: 1px solid var(--zg-line-field);
      border-radius: 5px;
      background: var(--zg-page);
      overflow: hidden;
      i {
        display: block;
        height: 100%;
        background: var(--zg-ink-2);
      }
    }
  `,
})
export class PgDashboardPage {
  private readonly pg = inject(PgService);
  private readonly orders = inject(OrdersService);
  private readonly offers = inject(CreditOffers);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);

  readonly fallbackPage = routingURL.MenuPage;
  readonly tabs: readonly Tab[] = ['Purchase', 'Loans'];
  /** The tab that shows. */
  readonly tabChanged = signal<Tab>('Purchase');
  /** The limit of the line, the used amount and the free amount. */
  readonly offer = new LoadedRecord(() =>
    forkJoin({
      offer: this.offers.readLine(),
      consumed: orElse(this.pg.getUserPgDetails(storage.record('sn-org-profile')?._id ?? ''), undefined),
    }).pipe(
      map(({ offer, consumed }) => {
        const whole = numberOf(offer.line?.allowedLimit);
        // Loans use the line, too, but `pgConsumed` may count only orders.
        const used = numberOf(whole! - numberOf(offer.line?.availableLimit)!) ?? numberOf(consumed?.pgConsumed);
        if (whole !== undefined && used !== undefined) return { ...offer, use: { whole, used, free: Math.max(0, whole - used) } };
        // An unreadable limit is an error, not a limit of 0.
        if (!offer.refusal) throw new Failure(500);
        return { ...offer, use: undefined };
      }),
    ),
  );
  readonly orderLists = new PagedList<OmsOrderRecord>(
    ({ skip, limit }) => this.orders.omsMyOrderList({ skip, limit, order_status: '', payment_status: '', request_payment_guarentee: true }),
    10,
  );
  readonly loanListData = new WholeList<Loan & { id: number }>(() =>
    this.pg.getAllLoans().pipe(
      map(({ success, data }) => {
        if (!success) throw new Failure(500);
        return data.data.map(loan => ({ ...loan, loanId: loan.id }));
      }),
    ),
  );

  constructor() {
    whenShownAgain(() => this.loanListData.reload());
    whenMoneyMoves(() => this.doRefresh());
  }

  doRefresh(): void {
    this.offer.restart();
    this.orderLists.restart();
    this.loanListData.clearAndRestart();
  }

  buttonChange(tab: Tab): void {
    this.tabChanged.set(tab);
    this.report(TraderEventType.PG_tab_click);
  }
  navigateLanding(): void {
    this._aws.triggerTraderEvent(TraderEventType.Expand_list, { buttonName: 'Tap On FAQ', sourcePage: 'PG Dashboard' });
    void this.nav.navigateForward(`/${routingURL.PaymentGuaranteeLandingPage}`, { queryParams: { fromPage: 'Dashboard' } });
  }
  openRepayments(): void {
    void this.nav.navigateForward(`/${routingURL.LoanRepaymentListPage}`);
  }
  addOrder(): void {
    void this.nav.navigateForward(`/${routingURL.OmsBusinessListPage}`);
    this.report(TraderEventType.Add_order_CTA);
  }
  orderDetail(order: OmsOrderRecord): void {
    const side = sideOf(order);
    const id = (side === 'purchase' ? order.puchase_order : order.sale_order)?.id;
    if (order.productKey === 'logistics') {
      void this.nav.navigateForward([`/${routingURL.LogisticsOrderDetailPage}`, id, SIDES[side].order_type]);
      return;
    }
    this.report(TraderEventType.View_order_details, 'My Orders List Page');
    void this.nav.navigateForward([`/${routingURL[SIDES[side].route]}`, id]);
  }
  loanDetailPage({ id: loanId }: { id: number }): void {
    this.report(TraderEventType.View_order_details, 'My Orders List Page');
    void this.nav.navigateForward(`/${routingURL.PgLoanDetailPage}`, { queryParams: { loanId } });
  }

  private report(type: TraderEventType, sourcePage = PAGE): void {
    this._aws.triggerTraderEvent(type, { sourcePage });
  }
}
