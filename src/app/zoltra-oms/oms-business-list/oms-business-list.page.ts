import { Component, inject, type OnDestroy, type OnInit, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { placeName } from '@app/core/names';
import { Overlays } from '@app/core/overlays';
import { PagedList } from '@app/core/paged-list';
import { firstPicture } from '@app/core/pictures';
import { isAbroad } from '@app/core/session';
import { Outside } from '@app/device/outside';
import type { Slide } from '@app/records/hosted';
import type { Counterparty, NewBusiness } from '@app/records/orders';
import { AwsEventService, type EventDetails } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { fromNewBusiness, fromPartner, type OmsCounterpartyRecord } from './counterparty';
import { BaseModule } from '@app/ui/base.module';
import { CardStripComponent } from '@app/ui/card-strip.component';
import { ChoicesComponent } from '@app/ui/choices.component';
import { ListEndComponent } from '@app/ui/list-end.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { TierComponent } from '@app/ui/tier.component';
import { TileComponent } from '@app/ui/tile.component';

const SIZE = 20;
const PAGE = 'Oms Business List';

/** The first page of a new order: the user chooses whether to buy or sell, and with which business. */
@Component({
  selector: 'app-oms-business-list',
  imports: [BaseModule, CardStripComponent, ChoicesComponent, ListEndComponent, SearchFieldComponent, TierComponent, TileComponent],
  templateUrl: './oms-business-list.page.html',
  styleUrl: './oms-business-list.page.scss',
})
export class OmsBusinessListPage implements OnDestroy, OnInit {
  private readonly orders = inject(OrdersService);
  private readonly util = inject(UtilService);
  private readonly voriz = inject(VorizApiService);
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly outside = inject(Outside);

  readonly fallbackPage = routingURL.OmsMyOrderListPage;
  readonly logo = firstPicture;
  readonly types = ['buy', 'sell'].map(category_name => ({ _id: category_name, category_name }));
  readonly orderType = signal<'buy' | 'sell'>(this.util.getSnOrgProfile()?.trader_type === 'Importer' ? 'buy' : 'sell');
  readonly isAddnewBusinessBtnDisabled = signal(false);
  readonly isAbroad = isAbroad;
  /** The slide that explains the payment guarantee. */
  readonly knowMore = new LoadedRecord(
    () => {
      const type = this.orderType() === 'buy' ? 'Payment_Guarantee_Importer' : 'Payment_Guarantee_Exporter';
      return this.voriz.vorizZoltraService<Slide[]>({ type }).pipe(map(({ value }) => value[0]));
    },
    { params: this.orderType },
  );

  readonly search = signal('');
  private typing?: ReturnType<typeof setTimeout>;
  readonly connections = this.businesses('connection');
  /** Businesses without a connection, which only appear in search results. */
  readonly others = this.businesses('others').waitForRestart();
  /** The businesses that the user's business has bought from, or sold to. */
  readonly partners = new PagedList<Counterparty>(({ skip, limit }) => {
    const search = this.search().trim();
    return this.orderType() === 'buy'
      ? this.orders.omsGetVendorList({ pageNumber: skip / limit + 1, pageSize: limit, search })
      : this.orders.omsGetCustomerList({ limit, skip, search });
  }, SIZE);

  ngOnInit(): void {
    this.confirm(this.orderType());
  }
  ionViewWillEnter(): void {
    this.isAddnewBusinessBtnDisabled.set(false);
  }
  ngOnDestroy(): void {
    clearTimeout(this.typing);
  }

  private businesses(businessMode: 'connection' | 'others') {
    return new PagedList<Counterparty>(({ skip, limit }) => {
      const orderType = this.orderType();
      return this.orders.omsBusinessList({ limit, skip, search: this.search().trim(), businessMode, orderType });
    }, SIZE);
  }

  /** Takes the choice between buying and selling, and loads the lists for it. */
  confirm(type: string): void {
    this.orderType.set(type === 'buy' ? 'buy' : 'sell');
    this.report(TraderEventType.Add_order_type);
    this.load();
  }
  private load(): void {
    this.connections.restart();
    this.partners.restart();
    if (this.search()) this.others.restart();
    else this.others.stop();
  }
  /** Searches all lists of this page. */
  searchBusinessList(text: string, wait = 1000): void {
    this.search.set(text);
    for (const list of [this.partners, this.connections, this.others]) list.state.set('first');
    clearTimeout(this.typing);
    this.typing = setTimeout(() => this.load(), wait);
  }
  /** Whether all lists above this one have loaded. Otherwise a late response would move this list while the user is tapping. */
  areListsAboveLoaded(list: PagedList<Counterparty>): boolean {
    const lists = [this.partners, this.connections, this.others];
    return lists.slice(0, lists.indexOf(list)).every(above => above.state() !== 'first');
  }
  get isNobodyFound(): boolean {
    return !!this.search() && this.connections.isEmpty && this.partners.isEmpty && this.others.isEmpty;
  }

  // Choosing the other business

  /** Asks before an order with a business that isn't connected, then opens the order form. */
  async Openpermission(business: Counterparty): Promise<void> {
    const isStranger = business.connection_detail?.connection_status === 'Not Connected';
    if (isStranger) {
      const isConfirmed = await this.overlays.dialog<boolean>('ProceedConfirmationDialogComponent', business, { disableClose: true });
      if (!isConfirmed) return;
    }
    this.reportChoice();
    await this.omsOrderCreate(business);
  }
  async omsOrderCreateByVendor(vendor: Counterparty): Promise<void> {
    this.reportChoice();
    await this.omsOrderCreate(fromPartner(vendor));
  }
  async omsOrderCreateByCustomer(customer: Counterparty): Promise<void> {
    this.reportChoice();
    await this.omsOrderCreate(fromPartner(customer));
  }
  selectPartner(partner: Counterparty): void {
    void (this.orderType() === 'buy' ? this.omsOrderCreateByVendor(partner) : this.omsOrderCreateByCustomer(partner));
  }

  async newBusinessCreate(): Promise<void> {
    if (this.isAddnewBusinessBtnDisabled()) return;
    this.isAddnewBusinessBtnDisabled.set(true);
    this.report(TraderEventType.Add_new_business_action, { userAction: 'Tap on Add New Business' });
    const added = await this.overlays.modal<NewBusiness>('NewBusinessCreatePage', { traderType: this.orderType() });
    this.isAddnewBusinessBtnDisabled.set(false);
    if (!added) return;
    await this.omsOrderCreate(fromNewBusiness(added));
  }

  async omsOrderCreate(receivedUserData: OmsCounterpartyRecord): Promise<void> {
    this.isAddnewBusinessBtnDisabled.set(true);
    await this.overlays.modal('OmsOrderCreatePage', { receivedUserData, orderType: this.orderType() });
    this.isAddnewBusinessBtnDisabled.set(false);
    // There may be a new partner now.
    for (const list of this.search() ? [this.partners, this.connections, this.others] : [this.partners, this.connections]) list.reload();
  }

  navigatePgKnowMore({ slide_url: link, link_type }: Slide): void {
    this.report(TraderEventType.Know_more_FAQ, { userAction: 'Tap on Know More' });
    if (link_type === 'Internal') void this.nav.navigateForward(link);
    else this.outside.open(link);
  }

  placeOf({ organization_id, vendor_organization_id, customer_organization_id }: Counterparty): string {
    const { organization_city, organization_country } = organization_id ?? vendor_organization_id ?? customer_organization_id ?? {};
    return placeName(organization_city, organization_country);
  }

  private reportChoice(): void {
    this.report(TraderEventType.Add_order_business, { userAction: 'Tab on Order Create' });
  }
  private report(type: TraderEventType, details?: EventDetails): void {
    this._aws.triggerTraderEvent(type, { sourcePage: `${PAGE} Page`, ...details });
  }
}
