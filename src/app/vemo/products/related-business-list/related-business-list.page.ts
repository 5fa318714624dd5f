import { Component, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { firstValueFrom } from 'rxjs';
import { PagedList } from '@app/core/paged-list';
import { isOwn } from '@app/core/session';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { BusinessDirectoryRow } from '@app/records/network';
import { RequirementsService } from '@app/services/requirements.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UsageGate } from '@app/services/usage-gate.service';
import { UtilService } from '@app/services/util.service';
import { BusinessActions } from '@app/vemo/business/business-actions';
import { enquiryAbout } from '../product-enquiry';
import { BaseModule } from '@app/ui/base.module';
import { BusinessRowComponent } from '@app/vemo/business/business-row.component';
import { ConnectButtonComponent } from '@app/vemo/business/connect-button.component';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { StatusComponent } from '@app/ui/status.component';

const PAGE = 'Related Business list Page';

/** The businesses that buy or sell a product, with ways to contact them. */
@Component({
  selector: 'app-related-business-list',
  imports: [
    BaseModule,
    BusinessRowComponent,
    ConnectButtonComponent,
    ListFrameComponent,
    RefreshComponent,
    SearchFieldComponent,
    StatusComponent,
  ],
  templateUrl: './related-business-list.page.html',
  styles: `
    .two {
      margin-top: 12px;
    }
  `,
})
export class RelatedBusinessListPage {
  private readonly gate = inject(UsageGate);
  private readonly requirements = inject(RequirementsService);
  private readonly route = inject(ActivatedRoute).snapshot.paramMap;
  private readonly sheets = inject(ActionSheetController);
  private readonly util = inject(UtilService);

  readonly _id = this.route.get('id') ?? '';
  readonly type = this.route.get('type') ?? '';
  readonly fallbackPage = `${routingURL.ProductDetailPage}/${this._id}`;
  private readonly storedItem = storage.record('itemDetailForReltedBusiness');
  /** The product as its page has stored it; undefined if the user came here by a link. */
  readonly itemDetail = signal(this.storedItem?._id === this._id ? this.storedItem : undefined);

  readonly businessList = new PagedList<BusinessDirectoryRow>(
    ({ skip, limit, search }) => this.requirements.getProductDetailBusinessList(this._id, { skip, limit, type: this.type, search }),
    10,
    300,
  );
  readonly actions = new BusinessActions({ page: PAGE, isConnectionList: true });
  readonly visitActions = new BusinessActions({ page: PAGE, sourcePage: 'Related Business List Page' });
  readonly isOwnBusiness = isOwn;

  ionViewWillLeave(): void {
    this.util.getBucketDetails();
  }
  /** Keeps the shown rows until the response arrives. */
  doRefresh(): void {
    this.businessList.restart({ keepsRows: true });
  }
  applyFilter(text: string): void {
    this.businessList.searchFor(text);
  }

  async createcConnectionValidate(business: BusinessDirectoryRow): Promise<void> {
    if (await this.actions.connect(business)) this.businessList.reload();
  }
  async sendEnquiry(business: BusinessDirectoryRow): Promise<void> {
    if (!this.gate.ensureSignedIn()) return;
    await this.util.once('product enquiry', async () => {
      const item = this.itemDetail() ?? (await firstValueFrom(this.requirements.getMyItemDetail(this._id)));
      this.itemDetail.set(item);
      void this.gate.enquire(enquiryAbout(item, business));
    });
  }

  async more(business: BusinessDirectoryRow): Promise<void> {
    const { organization_name, organization_phone_number, organization_email } = business.organization_id;
    const sheet = await this.sheets.create({
      header: organization_name,
      buttons: [
        { text: translate('contact-details'), icon: 'call-outline', handler: () => void this.actions.showContactDetails(business) },
        ...(organization_phone_number?.phone_number
          ? [{ text: translate('call'), icon: 'call-outline', handler: () => this.actions.dialPhone(business) }]
          : []),
        ...(organization_email?.email
          ? [{ text: translate('write-an-email'), icon: 'mail-outline', handler: () => this.actions.emailEvent(business) }]
          : []),
        ...(business.connect_status === 'Connected'
          ? [
              {
                text: translate('Remove Connection'),
                icon: 'person-remove-outline',
                role: 'destructive',
                handler: () => void this.removeConnection(business),
              },
            ]
          : []),
        { text: translate('cancel'), icon: 'close', role: 'cancel' },
      ],
    });
    await sheet.present();
  }
  async removeConnection(business: BusinessDirectoryRow): Promise<void> {
    if (await this.actions.removeConnection(business)) this.businessList.reload();
  }
}
