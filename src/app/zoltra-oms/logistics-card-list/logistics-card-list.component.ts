import { Component, computed, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import { PagedList } from '@app/core/paged-list';
import { WholeList } from '@app/core/whole-list';
import type { OmsOrderRecord } from '@app/records/orders';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import type { OrderFilter } from '../oms-my-order-filter/oms-my-order-filter.page';
import { sideOf, SIDES } from '../order-sides';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { OrderRowComponent } from '../order-row.component';
import { SwitchComponent } from '@app/ui/switch.component';

const PAGE = 'Logistics Orders List Page';
/** The status filters that are used most. The empty one shows all orders. */
const USUAL_STATUSES = ['', 'Order Confirmed', 'Order Withdrawn', 'Order Pending', 'Order Rejected', 'Order Initiated', 'Order Cancelled'];

/** The transport orders that the business has placed or carries out. */
@Component({
  selector: 'app-logistics-card-list',
  imports: [BaseModule, ListFrameComponent, OrderRowComponent, SwitchComponent],
  templateUrl: './logistics-card-list.component.html',
  styles: `
    app-switch {
      padding: 8px 16px 0;
    }
    .paid {
      padding-top: 0;
    }
  `,
})
export class LogisticsCardListComponent {
  private readonly orders = inject(OrdersService);
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);

  readonly filter = signal<OrderFilter>({ orderValue: '', paymentValue: '' });
  readonly isGuaranteedOnly = signal(false);

  readonly list = new PagedList<OmsOrderRecord>(({ skip, limit }) => {
    const { orderValue: order_status, paymentValue: payment_status } = this.filter();
    const request_payment_guarentee = this.isGuaranteedOnly();
    return this.orders.omsMyOrderList({ skip, limit, order_status, payment_status, request_payment_guarentee, productKey: 'logistics' });
  }, 10);
  readonly orderStatusList = new WholeList(() => this.orders.omsMyOrderFilter({ skip: 0, limit: 100, type: 'sale-order' }));

  /** The usual filters keep their places. All other statuses of the platform follow them. */
  readonly chips = computed(() => [
    ...new Set([...USUAL_STATUSES, ...this.orderStatusList.rows().map(status => status.stateName), this.filter().orderValue]),
  ]);
  get isFiltered(): boolean {
    const { orderValue, paymentValue } = this.filter();
    return !!orderValue || !!paymentValue || this.isGuaranteedOnly();
  }

  openServices(): void {
    void this.nav.navigateForward('/' + routingURL.MyServiceListPage);
  }
  statusChip(orderValue: string): void {
    this.filterBy({ ...this.filter(), orderValue });
  }
  async openFilter(): Promise<void> {
    const inputs = { ...this.filter(), sourcePage: 'Logistics My Order Filter Page' };
    const chosen = await this.overlays.modal<OrderFilter | false>('OmsMyOrderFilterPage', inputs);
    if (chosen) this.filterBy(chosen);
  }
  filterBy(filter: OrderFilter): void {
    this.filter.set(filter);
    this.list.restart();
  }
  toggleChange(isOn: boolean): void {
    if (isOn === this.isGuaranteedOnly()) return;
    this.isGuaranteedOnly.set(isOn);
    this.report(TraderEventType.Logistics_pg_toggle);
    this.list.restart();
  }
  showAll(): void {
    this.isGuaranteedOnly.set(false);
    this.filterBy({ orderValue: '', paymentValue: '' });
  }

  openOrder(order: OmsOrderRecord): void {
    // Not every row says that it is a transport order, but this list has no others.
    const side = sideOf({ ...order, productKey: 'logistics' });
    const id = side === 'purchase' ? order.puchase_order?.id : order.sale_order?.id;
    if (!id) return;
    this.report(TraderEventType.Logistics_view_order);
    void this.nav.navigateForward([`/${routingURL.LogisticsOrderDetailPage}`, id, SIDES[side].order_type]);
  }

  private report(type: TraderEventType): void {
    this._aws.triggerTraderEvent(type, { sourcePage: PAGE });
  }
}
