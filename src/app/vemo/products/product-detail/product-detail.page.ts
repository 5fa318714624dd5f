import { Component, computed, effect, inject, linkedSignal, signal, untracked } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { map, type Observable, of } from 'rxjs';
import { countryName } from '@app/core/names';
import { Overlays } from '@app/core/overlays';
import { PagedList } from '@app/core/paged-list';
import { pictureAddress } from '@app/core/pictures';
import { isMissing } from '@app/core/server-message';
import { isOwn } from '@app/core/session';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { Page, Paging } from '@app/records/lists';
import type { ItemRecord, RequirementRecord } from '@app/records/market';
import type { BusinessDirectoryRow } from '@app/records/network';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { RequirementsService } from '@app/services/requirements.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UsageGate } from '@app/services/usage-gate.service';
import { UtilService } from '@app/services/util.service';
import type { Fact } from '@app/ui/facts.component';
import { BusinessActions } from '@app/vemo/business/business-actions';
import { RequirementActions } from '@app/vemo/requirements/requirement-actions';
import { enquiryAbout } from '../product-enquiry';
import { ProductActions } from '../product-actions';
import { SellerPrices } from '../seller-prices';
import { BaseModule } from '@app/ui/base.module';
import { BusinessRowComponent } from '@app/vemo/business/business-row.component';
import { FactsComponent } from '@app/ui/facts.component';
import { ListEndComponent } from '@app/ui/list-end.component';
import { MoneyComponent } from '@app/ui/money.component';
import { ProductStripComponent } from '../product-strip.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { RequirementCardComponent } from '@app/vemo/requirements/requirement-card.component';
import { RetryComponent } from '@app/ui/retry.component';
import { SellerPricesComponent } from '../seller-prices.component';
import { StatusComponent } from '@app/ui/status.component';
import { TextComponent } from '@app/ui/text.component';
import { TileComponent } from '@app/ui/tile.component';

const PAGE = 'Product Detail Page';

/** A product with its sellers' prices, the businesses that trade it, and the requirements for it. */
@Component({
  selector: 'app-product-detail',
  imports: [
    BaseModule,
    BusinessRowComponent,
    FactsComponent,
    ListEndComponent,
    MoneyComponent,
    ProductStripComponent,
    RefreshComponent,
    RequirementCardComponent,
    RetryComponent,
    SellerPricesComponent,
    StatusComponent,
    TextComponent,
    TileComponent,
  ],
  templateUrl: './product-detail.page.html',
  styleUrl: './product-detail.page.scss',
})
export class ProductDetailPage {
  private readonly _aws = inject(AwsEventService);
  private readonly gate = inject(UsageGate);
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly requirements = inject(RequirementsService);
  private readonly sheets = inject(ActionSheetController);
  private readonly util = inject(UtilService);

  readonly _id = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';

  readonly listPage = routingURL.ProductsListTabPage;
  readonly isOwnBusiness = isOwn;
  readonly prices = new SellerPrices({
    _id: () => this._id,
    limit: 2,
    countryPicker: 'ViewMarketPriceListPage',
  });
  /** The product. It stays while its prices for another lane load. */
  readonly itemDetail = linkedSignal<ItemRecord | undefined, ItemRecord | undefined>({
    source: this.prices.item.value,
    computation: (item, before) => item ?? (isMissing(this.prices.item.error()) ? undefined : before?.value),
  });
  readonly businesslistData = new PagedList<BusinessDirectoryRow>(
    ({ skip, limit }) => this.requirements.getProductDetailBusinessList(this._id, { skip, limit }),
    10,
  );
  readonly requirementList = new PagedList<RequirementRecord>(part => this.requirements.getProductReq(this._id, part), 10);
  /** Loads after the product, whose category it needs. */
  readonly similarProducts = new PagedList<ItemRecord>(part => this.getSimilar(part), 10).waitForRestart();
  readonly actions = new ProductActions(this._id, () => this.prices.item.reload());
  readonly businessActions = new BusinessActions({ page: PAGE, isForMembers: true });
  readonly requirementActions = new RequirementActions({
    page: PAGE,
    rows: () => this.requirementList.rows,
    hasPublicBusinesses: true,
  });

  constructor() {
    const isThere = computed(() => !!this.itemDetail());
    effect(() => isThere() && untracked(() => this.similarProducts.restart()));
  }
  doRefresh(): void {
    this.itemDetail.set(undefined);
    this.prices.item.restart();
    this.businesslistData.restart();
    this.requirementList.restart();
  }

  /** The other products in the same category. */
  private getSimilar({ skip, limit }: Paging): Observable<Page<ItemRecord>> {
    const item = this.itemDetail();
    const category = item?.item_sub_category?.[0] ?? item?.item_category?.[0];
    if (!category) return of({ data: [], count: 0 });
    return this.requirements
      .getProductsByCategory(category._id, { search: '', skip, limit })
      .pipe(map(({ data, count }) => ({ data: data.filter(item => item._id !== this._id), count })));
  }

  // Details

  get isOwn(): boolean {
    const item = this.itemDetail();
    return !!item && isOwn(item);
  }
  readonly pictures = computed(() => (this.itemDetail()?.media ?? []).flatMap(entry => pictureAddress(entry) ?? []));
  readonly seller = computed((): BusinessDirectoryRow | undefined => {
    const { organization_id, org_detail } = this.itemDetail() ?? {};
    if (!organization_id || !org_detail) return undefined;
    const { _id, bucket, trader_type, media } = org_detail;
    return { _id, organization_id, bucket, trader_type, media };
  });
  readonly facts = computed((): Fact[] => {
    const { item_category, item_sub_category, manufacturing_location, item_codes } = this.itemDetail()!;
    const facts: [string, (string | undefined)[] | undefined][] = [
      ['category', item_category?.map(c => translate(c.category_name))],
      ['sub-category', item_sub_category?.map(c => translate(c.category_name))],
      ['country-of-origin', manufacturing_location?.map(countryName)],
      ['hs-code', item_codes?.map(code => code.value)],
    ];
    return facts.map(([label, values]) => ({ label: translate(label), value: values?.filter(Boolean).join(', ') }));
  });
  async productPreview(at: number): Promise<void> {
    await this.overlays.modal('PostDetailViewPage', { media: this.itemDetail()?.media, at });
  }

  // Sellers

  get allPricesLabel(): string {
    const count = this.prices.item.value()?.seller_prices_count ?? 0;
    return count > 2 ? translate('see-count-prices', { count }) : translate('see-all-prices');
  }
  /** Opens the list of all prices. A lane chosen there applies here too. */
  async openSellerPrices(): Promise<void> {
    const lane = signal(this.prices.lane());
    await this.overlays.modal('ProductSellerPricesListPage', { _id: this._id, typesellerprices: lane().typesellerprices, lane });
    this.prices.lane.set(lane());
  }

  relatedBuyer(type: 'Buy' | 'Sell', buttonName: string): void {
    this._aws.triggerTraderEvent('Expand_list', { buttonName, sourcePage: PAGE });
    storage.setRecord('itemDetailForReltedBusiness', this.itemDetail());
    const address = [`/${routingURL.RelatedBusinessListPage}`, this._id, 'related-business', type];
    void this.nav.navigateForward(address, { queryParams: { id: this._id } });
  }
  openRelatedRequirements(): void {
    void this.nav.navigateForward([`/${routingURL.RelatedRequirementsListPage}`, this._id]);
  }
  enquiryLabel({ organization_id }: BusinessDirectoryRow): string {
    return translate('ask-name', { name: organization_id.organization_name });
  }
  async sendEnquiry(business: BusinessDirectoryRow): Promise<void> {
    await this.gate.enquire(enquiryAbout(this.itemDetail()!, business));
  }

  // Requirements

  /** Creates a requirement for any product. Guests can see the form too. */
  async createRequirement(): Promise<void> {
    if (!(await this.gate.allows('create_rfq'))) return;
    await this.overlays.modal('RequirementsCreatePage');
    this.util.getBucketDetails();
  }
  /** Creates a requirement for this product. */
  async createRFQ(req_type: 'Buy' | 'Sell'): Promise<void> {
    if (!this.gate.ensureSignedIn() || !(await this.gate.allows('create_rfq'))) return;
    this._aws.triggerTraderEvent('Add_requirements_CTA', { sourcePage: PAGE });
    await this.overlays.modal('RequirementsCreatePage', { data: { disableTitle: true, req_type, product: this.itemDetail() } });
    this.util.getBucketDetails();
  }

  productDetail({ _id }: ItemRecord): void {
    void this.nav.navigateForward([`/${routingURL.ProductDetailPage}`, _id]);
  }

  // Actions on the product

  async productOptionDetail(): Promise<void> {
    if (!this.gate.ensureSignedIn()) return;
    const sheet = await this.sheets.create({
      buttons: [
        { text: translate('share'), icon: 'share-social-outline', handler: () => void this.shareOption() },
        { text: translate('cancel'), icon: 'close', role: 'cancel' },
      ],
    });
    await sheet.present();
  }
  async shareOption(): Promise<void> {
    const item = this.itemDetail();
    if (!item || !this.gate.ensureSignedIn()) return;
    this._aws.triggerTraderEvent('Share');
    await this.actions.share(item);
  }
  async editProduct(): Promise<void> {
    await this.overlays.modal('AddProductPage', { editId: this._id });
    this.prices.item.reload();
  }
  async productStatus(id: string, status: 'Active' | 'Inactive'): Promise<void> {
    await this.actions.setStatus(id, status);
  }
}
