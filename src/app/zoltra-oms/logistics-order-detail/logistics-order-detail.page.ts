import { Component, computed, inject } from '@angular/core';
import type { ActionSheetButton } from '@ionic/core/components';
import { EMPTY, map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import type { OmsOrderDetail } from '@app/records/orders';
import type { EventDetails } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { PgService } from '@app/services/pg.service';
import type { OrderContext } from '../order-status-updater';
import { ORDER_DETAIL_IMPORTS, OrderDetailPage, type SubTab } from '../order-detail/order-detail.page';
import type { Control, StatusAction } from '../status-actions';
import { type Side, SIDES } from '../order-sides';

const PAGE = 'Logistics Orders Detail Page';
const EVENTS: Partial<Record<Control, TraderEventType>> = {
  acceptBtn: TraderEventType.Logistics_accept_CTA,
  rejectBtn: TraderEventType.Logistics_reject_CTA,
  closeOrderBtn: TraderEventType.Logistics_close_order,
};

/** The page of a transport order, for the business that placed it or the one that carries it out. */
@Component({
  selector: 'app-logistics-order-detail',
  imports: [ORDER_DETAIL_IMPORTS],
  templateUrl: '../order-detail/order-detail.page.html',
  styleUrls: ['../order-detail/order-detail.page.scss', '../order-detail/ends.scss'],
})
export class LogisticsOrderDetailPage extends OrderDetailPage {
  private readonly pg = inject(PgService);

  override readonly side: Side = this.routeSnapshot.paramMap.get('type') === 'PO' ? 'purchase' : 'sale';
  override readonly tabs: readonly SubTab[] = ['basic', 'items', 'payments'];
  protected override readonly loanKind = 'logistics';
  private readonly id = computed(() => this.loaded.value()?.data.order_data.id);
  /** The service doesn't send the payments of a transport order with it. */
  override readonly payments = new LoadedRecord(
    () => (this.id() ? this.orders.getOrderPayments(this.id()!).pipe(map(({ data }) => data)) : EMPTY),
    { params: this.id },
  );
  override readonly detail = computed(() => {
    const order = this.loaded.value()?.data;
    return order && { ...order, payments: order.payments ?? this.payments.value() };
  });

  protected override get context(): OrderContext {
    return { ...super.context, corePage: 'LogisticsOrderDetail' };
  }
  protected override readLoan(): void {
    super.readLoan();
    // If the credit line names no product, the consent shows the first one that is enabled for the business.
    const product = this.pg.fetchPgProductList();
    product.subscribe({
      next: ({ data }) => (this.loan.creditLineProduct ??= data?.pgEnabledLoanProducts?.[0]?.name),
      error: () => undefined,
    });
  }

  protected override menuButtons(detail: OmsOrderDetail): ActionSheetButton[] {
    const complain = (blockOrReport: 'Report' | 'Block', type: TraderEventType) =>
      this.complaintButton(blockOrReport, detail[SIDES[this.side].partner].organization_id._id, 'order', () => this.report(type));
    return [
      complain('Report', TraderEventType.Logistics_report_action),
      complain('Block', TraderEventType.Logistics_block_action_CTA),
      { ...this.cancelButton(), cssClass: 'delete' },
    ];
  }

  // Analytics

  /** Transport orders have no documents to reload, and no event for tabs. */
  override tabChange(tab: SubTab): void {
    this.tab.set(tab);
  }
  protected override reportAction({ control }: StatusAction): void {
    const type = EVENTS[control];
    if (type) this.report(type);
  }
  override report(type: TraderEventType, details?: EventDetails): void {
    if (this.detail()) this._aws.triggerTraderEvent(type, { ...details, sourcePage: PAGE });
  }
}
