import { Component, computed, inject, signal, viewChild, type OnInit } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { distinctUntilChanged, map } from 'rxjs';
import { entriesOf } from '@app/core/entries';
import { Overlays } from '@app/core/overlays';
import { PagedList } from '@app/core/paged-list';
import type { OmsOrderRecord } from '@app/records/orders';
import { AwsEventService, type EventDetails } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { LogisticsCardListComponent } from '../logistics-card-list/logistics-card-list.component';
import type { OrderFilter } from '../oms-my-order-filter/oms-my-order-filter.page';
import { type Side, sideOf, SIDES } from '../order-sides';
import { BaseModule } from '@app/ui/base.module';
import { ListEndComponent } from '@app/ui/list-end.component';
import { OrderRowComponent } from '../order-row.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { SwitchComponent } from '@app/ui/switch.component';

const PAGE = 'OMS My Order List';

/** The orders of the business, bought and sold. */
@Component({
  selector: 'app-oms-my-order-list',
  imports: [BaseModule, ListEndComponent, LogisticsCardListComponent, OrderRowComponent, RefreshComponent, SwitchComponent],
  templateUrl: './oms-my-order-list.page.html',
  styleUrl: './oms-my-order-list.page.scss',
})
export class OmsMyOrderListPage implements OnInit {
  private readonly orders = inject(OrdersService);
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly route = inject(ActivatedRoute);
  private readonly queryParams = toSignal(this.route.queryParamMap);

  /** Exists only while its segment is selected. */
  private readonly transportList = viewChild(LogisticsCardListComponent);

  readonly segment = signal<'myOrder' | 'logistics'>('myOrder');
  readonly filter = signal<OrderFilter>({ orderValue: '', paymentValue: '' });
  readonly request_payment_guarentee = signal(false);
  readonly isAddOrderDisabled = signal(false);
  /** A link can limit the list to purchases or sales. This is true once the user wants to see both. */
  readonly isAllSides = signal(false);
  private lastOpened?: OmsOrderRecord;

  readonly list = new PagedList<OmsOrderRecord>(({ skip, limit }) => {
    const { orderValue: order_status, paymentValue: payment_status } = this.filter();
    const request_payment_guarentee = this.request_payment_guarentee();
    const all = this.orders.omsMyOrderList({ skip, limit, order_status, payment_status, request_payment_guarentee });
    const { onlySide } = this;
    // The service can't filter by side.
    return onlySide ? all.pipe(map(page => ({ ...page, data: entriesOf(page.data).filter(order => sideOf(order) === onlySide) }))) : all;
  }, 10);

  constructor() {
    // The query parameters arrive after this and before `ngOnInit`, and again, unchanged, when the user returns from an order.
    this.route.queryParamMap
      .pipe(
        map(params => params.get('show')),
        distinctUntilChanged(),
        takeUntilDestroyed(),
      )
      .subscribe(show => this.segment.set(show === 'transport' ? 'logistics' : 'myOrder'));
    // The list reloads when the user returns. Until then an order that they have paid or answered must not show its old status.
    const withoutStatus = (row: OmsOrderRecord) => (row === this.lastOpened ? { ...row, buyerStatus: '', sellerStatus: '' } : row);
    inject(UtilService)
      .isVirtualPage.pipe(takeUntilDestroyed())
      .subscribe(() => this.list.rows.update(rows => rows.map(withoutStatus)));
  }
  ngOnInit(): void {
    // Only some of the loaded orders show, so more are loaded at once.
    if (this.onlySide) this.list.limit = 50;
  }
  ionViewWillEnter(): void {
    this.isAddOrderDisabled.set(false);
  }

  get onlySide(): Side | undefined {
    const side = this.queryParams()?.get('side');
    return this.isAllSides() ? undefined : ({ placed: 'purchase', received: 'sale' } as const)[side ?? ''];
  }
  /** Transport orders have a list of their own. */
  readonly rows = computed(() => this.list.rows().filter(order => order.productKey !== 'logistics'));
  get isEmpty(): boolean {
    return this.list.state() === 'ready' && !this.list.hasMore && !this.rows().length;
  }
  /** The active filters. A tap on one removes it. */
  readonly chips = computed(() => {
    const { orderValue, paymentValue } = this.filter();
    const chips: { name: string; remove: () => void }[] = [];
    if (this.onlySide) {
      const name = this.onlySide === 'purchase' ? 'orders-placed' : 'orders-received';
      chips.push({ name, remove: () => this.showAllSides() });
    }
    if (orderValue) chips.push({ name: orderValue, remove: () => this.filterBy({ orderValue: '', paymentValue }) });
    if (paymentValue) chips.push({ name: paymentValue, remove: () => this.filterBy({ orderValue, paymentValue: '' }) });
    return chips;
  });

  // Actions

  segmentChanged(segment: 'myOrder' | 'logistics'): void {
    if (segment === this.segment()) return;
    this.segment.set(segment);
    const buttonName = `Tap on ${segment === 'myOrder' ? 'Commerce Order' : 'Logistics Order'}`;
    this.report(TraderEventType.Order_tab_click, { buttonName });
  }
  toggleChange(isOn: boolean): void {
    if (isOn === this.request_payment_guarentee()) return;
    this.request_payment_guarentee.set(isOn);
    this.report(TraderEventType.PG_order_toggle);
    this.list.restart();
  }
  refresh(): void {
    (this.transportList()?.list ?? this.list).restart();
  }
  async openFilter(): Promise<void> {
    const transport = this.transportList();
    if (transport) return transport.openFilter();
    const inputs = { ...this.filter(), sourcePage: 'OMS My Order Filter Page' };
    const chosen = await this.overlays.modal<OrderFilter | false>('OmsMyOrderFilterPage', inputs);
    if (chosen) this.filterBy(chosen);
  }
  filterBy(filter: OrderFilter): void {
    this.filter.set(filter);
    this.list.restart();
  }
  private showAllSides(): void {
    this.isAllSides.set(true);
    this.list.restart();
  }
  showAll(): void {
    this.isAllSides.set(true);
    this.request_payment_guarentee.set(false);
    this.filterBy({ orderValue: '', paymentValue: '' });
  }

  /** The search is among the trade documents, which include all orders. */
  searchOrders(): void {
    void this.nav.navigateForward(`/${routingURL.OrdersListPage}/all/SO,PO`);
  }
  addOrder(): void {
    this.report(TraderEventType.Add_order_CTA, { sourcePage: 'Oms My Order List Page' });
    this.isAddOrderDisabled.set(true);
    void this.nav.navigateForward(`/${routingURL.OmsBusinessListPage}`);
  }
  openOrder(order: OmsOrderRecord): void {
    const side = sideOf(order);
    const id = side === 'purchase' ? order.puchase_order?.id : order.sale_order?.id;
    if (!id) return;
    this.lastOpened = order;
    this.report(TraderEventType.View_order_details, { sourcePage: 'My Orders List Page' });
    void this.nav.navigateForward(['/' + routingURL[SIDES[side].route], id]);
  }

  private report(type: TraderEventType, details?: EventDetails): void {
    this._aws.triggerTraderEvent(type, { sourcePage: PAGE, ...details });
  }
}
