import { Component, computed, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { NavController } from '@ionic/angular/nav-controller';
import type { ActionSheetButton } from '@ionic/core/components';
import { EMPTY, forkJoin, map, type Observable } from 'rxjs';
import { businessPage } from '@app/core/address';
import { AuthService } from '@app/auth/auth.service';
import { LoadedRecord } from '@app/core/loaded-record';
import { countryName } from '@app/core/names';
import { Overlays } from '@app/core/overlays';
import { PendingRequest } from '@app/core/pending-request';
import { logoOf, pictureAddress } from '@app/core/pictures';
import { rememberPage } from '@app/core/remember-page';
import { isOwn } from '@app/core/session';
import { translate } from '@app/core/words';
import type { ItemRecord } from '@app/records/market';
import { ConnectionRequests } from '@app/services/connection-requests.service';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { RequirementsService } from '@app/services/requirements.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UsageGate } from '@app/services/usage-gate.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import type { Fact } from '@app/ui/facts.component';
import { findConnection, type Relation } from '@app/vemo/business/connection-with';
import { ProductActions } from '../product-actions';
import { BaseModule } from '@app/ui/base.module';
import { FactsComponent } from '@app/ui/facts.component';
import { LongTextComponent } from '@app/ui/long-text.component';
import { MoneyComponent } from '@app/ui/money.component';
import { SlidesComponent } from '@app/ui/slides.component';
import { StatusComponent } from '@app/ui/status.component';
import { TierComponent } from '@app/ui/tier.component';
import { TileComponent } from '@app/ui/tile.component';

const PAGE = 'Product Detail Page';
const CONNECT_LABELS: Record<Relation, string> = {
  connected: 'connected',
  waiting: 'Request Sent',
  asked: 'accept-the-request',
  none: 'connect',
};

/** A product in the catalogue of a business: its owner manages it here, others can enquire about it. */
@Component({
  selector: 'app-my-product-detail',
  imports: [BaseModule, FactsComponent, LongTextComponent, MoneyComponent, SlidesComponent, StatusComponent, TierComponent, TileComponent],
  templateUrl: './my-product-detail.page.html',
  styleUrl: './my-product-detail.page.scss',
})
export class MyProductDetailPage {
  private readonly auth = inject(AuthService);
  private readonly connections = inject(ConnectionRequests);
  private readonly _aws = inject(AwsEventService);
  private readonly gate = inject(UsageGate);
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly requirements = inject(RequirementsService);
  private readonly sheets = inject(ActionSheetController);
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);

  readonly _id = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';
  /** Loads the product; undefined if its owner has hidden it from the user. */
  readonly getItems = () =>
    this.requirements.getMyItemDetail(this._id).pipe(map(item => (isOwn(item) || item.status === 'Active' ? item : undefined)));
  readonly itemDetail = new LoadedRecord(this.getItems);
  readonly isConnecting = signal(false);

  readonly listPage = routingURL.ProductListPagePage;
  readonly actions = new ProductActions(this._id, () => this.itemDetail.reload());
  readonly connectLabels = CONNECT_LABELS;

  private readonly seller = computed(() => this.itemDetail.value()?.organization_id?._id);
  /** The connection state between the user's business and the seller. */
  readonly relation = new LoadedRecord(() => this.getRelation(), { params: this.seller });

  /** Read from the user's own lists, because loading the seller's record would count as a visit to their page. */
  private getRelation(): Observable<{ is: Relation }> {
    const seller = this.itemDetail.value()?.organization_id;
    if (!seller || this.isOwn || !this.auth.hasToken()) return EMPTY;
    return forkJoin([findConnection(this.web, seller), this.connections.between(seller._id)]).pipe(
      map(([connection, { sent, received }]) => ({ is: connection ? 'connected' : sent ? 'waiting' : received ? 'asked' : 'none' })),
    );
  }

  get isOwn(): boolean {
    const item = this.itemDetail.value();
    return !!item && isOwn(item);
  }
  readonly pictures = computed(() => (this.itemDetail.value()?.media ?? []).flatMap(entry => pictureAddress(entry) ?? []));
  photoName(index: number): string {
    return translate('photo-of', { at: index + 1, count: this.pictures().length });
  }
  get logo(): string | undefined {
    return logoOf(this.itemDetail.value()!);
  }
  get country(): string {
    return countryName(this.itemDetail.value()?.organization_id?.organization_country);
  }
  readonly facts = computed((): Fact[] => {
    const { item_category, item_sub_category, manufacturing_location, collection_id } = this.itemDetail.value()!;
    return [
      { label: translate('category'), value: item_category?.map(c => translate(c.category_name)).join(', ') },
      { label: translate('sub-category'), value: item_sub_category?.map(c => translate(c.category_name)).join(', ') },
      { label: translate('made-in'), value: manufacturing_location?.map(countryName).join(', ') },
      { label: translate('collection'), value: this.isOwn ? collection_id?.collection_name : '' },
    ];
  });

  // The action sheet

  async productOption(id: string, organizationId = ''): Promise<void> {
    if (!this.gate.ensureSignedIn()) return;
    const reportOrBlock = (action: 'Report' | 'Block') => () => void this.presentModal(id, organizationId, action);
    const isHidden = this.itemDetail.value()?.status === 'Inactive';
    const share: ActionSheetButton = { text: translate('share'), icon: 'share-social-outline', handler: () => void this.shareOption() };
    const buttonsForOthers: ActionSheetButton[] = [
      { text: translate('report'), icon: 'alert-circle-outline', handler: reportOrBlock('Report') },
      { text: translate('block'), icon: 'ban-outline', role: 'destructive', handler: reportOrBlock('Block') },
      share,
    ];
    const buttonsForOwner: ActionSheetButton[] = [
      isHidden
        ? { text: translate('Unhide this Product'), icon: 'eye-outline', handler: () => void this.productStatus(id, 'Active') }
        : { text: translate('Hide this Product'), icon: 'eye-off-outline', handler: () => void this.productStatus(id, 'Inactive') },
      share,
      { text: translate('edit'), icon: 'pencil-outline', handler: () => void this.editProduct() },
      { text: translate('Delete Product'), icon: 'trash-outline', role: 'destructive', handler: () => void this.deleteProduct(id) },
    ];
    const sheet = await this.sheets.create({
      buttons: [...(this.isOwn ? buttonsForOwner : buttonsForOthers), { text: translate('cancel'), icon: 'close', role: 'cancel' }],
    });
    await sheet.present();
  }
  async presentModal(source_id: string, owner_organization_id: string, blockOrReport: 'Report' | 'Block'): Promise<void> {
    const subject = { source_id, owner_organization_id, source_type: 'sn-items' };
    await this.overlays.modal('ReportListPage', { type: 'Items', ...subject, blockOrReport });
  }

  // Actions of the owner

  async productStatus(id: string, status: 'Active' | 'Inactive'): Promise<void> {
    await this.actions.setStatus(id, status);
  }
  async deleteProduct(id: string): Promise<void> {
    const isSure = await this.overlays.ask({
      title: translate('Delete Product'),
      text: translate('Are you sure you want to delete this product?'),
      yes: translate('delete'),
      no: translate('cancel'),
      isDestructive: true,
    });
    if (isSure) await this.deleteProductDetail(id);
  }
  async deleteProductDetail(id: string): Promise<void> {
    await this.util.once(
      'delete product',
      async () => {
        const isHere = rememberPage();
        await new PendingRequest().send(this.requirements.deleteProductDetail(id));
        void this.util.presentToast(translate('product-deleted'));
        if (!isHere()) return;
        if (!(await this.nav.pop())) await this.nav.navigateBack(`/${this.listPage}`);
      },
      translate('Delete Product'),
    );
  }
  async editProduct(): Promise<void> {
    await this.overlays.modal('AddProductPage', { editId: this._id });
    this.itemDetail.reload();
  }
  async addProducts(): Promise<void> {
    await this.overlays.modal('AddProductPage');
  }

  // Actions for everybody

  async shareOption(): Promise<void> {
    if (!this.gate.ensureSignedIn()) return;
    this._aws.triggerTraderEvent('Share');
    await this.actions.share(this.itemDetail.value()!);
  }
  async productPreview(media: ItemRecord['media'], at: number): Promise<void> {
    await this.overlays.modal('PostDetailViewPage', { media, at });
  }
  profileDetail(id = '', eventType: TraderEventType, name = ''): void {
    if (this.auth.hasToken()) this._aws.triggerTraderEvent(eventType, { sourcePage: PAGE });
    void this.nav.navigateForward(businessPage(id, name));
  }

  /** Doesn't check the tier's limit: the platform rejects requests beyond it. */
  async createcConnection(organizationId = ''): Promise<void> {
    const report = () => {
      this.isConnecting.set(true);
      this._aws.triggerTraderEvent('Seller_detail_connect', { sourcePage: PAGE });
    };
    const status = await this.gate.connect(organizationId, report, false);
    this.isConnecting.set(false);
    if (!status) return;
    this.relation.value.set({ is: status === 'Connected' ? 'connected' : 'waiting' });
    this.itemDetail.reload();
  }
  async sendEnquiry(): Promise<void> {
    if (!this.gate.ensureSignedIn()) return;
    const { _id, item_name, item_type, item_sales_info, media: pictures, organization_id, org_detail } = this.itemDetail.value()!;
    const { bucket, trader_type, media } = org_detail ?? {};
    const business = { business_name: organization_id?.organization_name, bucket, trader_type, media, _id: org_detail?._id };
    const seller = {
      organization_name: org_detail?.organization_name,
      organization_country: organization_id?.organization_country,
      _id: business,
    };
    await this.gate.enquire({
      productValue: { item_name, item_type, manufacturing_location: null, _id, item_sales_info, media: pictures },
      productDetails: { organization_id: seller },
      productOraganizationId: organization_id?._id,
      enquiryType: 'product',
    });
  }
}
