import { inject, type Signal, signal } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { Overlays } from '@app/core/overlays';
import { phoneText } from '@app/core/phone-text';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { Outside } from '@app/device/outside';
import type { BusinessDirectoryRow, ReportCredits } from '@app/records/network';
import type { Profile } from '@app/records/people';
import { AwsEventService, type EventDetails } from '@app/services/event/aws-event.service';
import type { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL, type RouteKey } from '@app/services/routing-navigation.modal';
import { UsageGate } from '@app/services/usage-gate.service';
import { UtilService } from '@app/services/util.service';
import { BusinessActions } from '@app/vemo/business/business-actions';
import { ReportAccess } from '@app/vemo/business/report-access';
import type { PhotoKind } from './photos';

const PAGE = 'Profile Detail Page';
const sourcePage = 'Profile Detail';

/** What `ProfileActions` needs from the page. */
interface ProfileHost {
  readonly profileDetail: Signal<Profile | undefined>;
  readonly loadedProfile: { reload(): void; reloadAndWait(): Promise<void> };
}

/** The actions on a business page, for visitors and for the owner. */
export class ProfileActions {
  private readonly _aws = inject(AwsEventService);
  private readonly gate = inject(UsageGate);
  private readonly nav = inject(NavController);
  private readonly outside = inject(Outside);
  private readonly overlays = inject(Overlays);
  private readonly reports = new ReportAccess();
  private readonly sheets = inject(ActionSheetController);
  private readonly util = inject(UtilService);

  readonly businessActions = new BusinessActions({ page: PAGE, sourcePage, limitsContacts: true });

  constructor(private readonly host: ProfileHost) {}

  private get profile(): Profile {
    return this.host.profileDetail()!;
  }
  private get business(): BusinessDirectoryRow {
    return { _id: this.profile._id, organization_id: this.profile.organization_id! };
  }

  // Visitors

  readonly isChanging = signal(false);
  /** Sends a connection request, or accepts the one that the business has sent. */
  async createcConnectionValidate(): Promise<void> {
    this.isChanging.set(true);
    await this.businessActions.connect(this.business);
    // Reloads even after a failure: the other side may have acted first, or only the response was lost.
    await this.host.loadedProfile.reloadAndWait();
    this.isChanging.set(false);
  }
  get isOpeningChat(): boolean {
    return this.businessActions.openingChatIds().length > 0;
  }
  chat(): void {
    void this.businessActions.chat(this.business);
  }
  /** Opens the contact details, which the page shows from then on. */
  async contact(): Promise<void> {
    await this.businessActions.showContactDetails(this.business);
    this.host.loadedProfile.reload();
  }
  async createRequirementValidate(): Promise<void> {
    if (!(await this.gate.allows('create_rfq')) || !this.gate.ensureSignedIn()) return;
    this._aws.triggerTraderEvent('Add_requirements_CTA', { sourcePage: 'Profile Page' });
    await this.overlays.modal('RequirementsCreatePage', { data: { disableTitle: false } });
    this.util.getBucketDetails();
  }

  async profileOption(): Promise<void> {
    const isConnected = this.profile.connection_status?.connection_status === 'Connected';
    const reportOrBlock = (blockOrReport: 'Report' | 'Block') => () => void this.presentModal(blockOrReport);
    const sheet = await this.sheets.create({
      buttons: [
        ...(isConnected
          ? [{ text: translate('Remove Connection'), icon: 'person-remove-outline', handler: () => void this.removeConnection() }]
          : []),
        { text: translate('report'), icon: 'alert-circle-outline', handler: reportOrBlock('Report') },
        { text: translate('block'), icon: 'ban-outline', role: 'destructive', handler: reportOrBlock('Block') },
        { text: translate('close'), icon: 'close', role: 'cancel' },
      ],
    });
    await sheet.present();
  }
  private async removeConnection(): Promise<void> {
    if (await this.businessActions.removeConnection(this.business)) this.host.loadedProfile.reload();
  }
  private async presentModal(blockOrReport: 'Report' | 'Block'): Promise<void> {
    if (!this.gate.ensureSignedIn()) return;
    const subject = {
      source_id: this.profile._id,
      owner_organization_id: this.profile.organization_id?._id,
      source_type: 'sn-org-profile',
    };
    await this.overlays.modal('ReportListPage', { type: 'Account', ...subject, blockOrReport });
  }

  dialPhone(): void {
    this.report('Tap_on_phone');
    this.outside.call(phoneText(this.profile.organization_id?.organization_phone_number));
  }
  profileEmail(): void {
    this.report('Tap_on_email');
    this.outside.mail(this.profile.organization_id?.organization_email?.email ?? '');
  }
  connectionMove(): void {
    if (!this.gate.ensureSignedIn()) return;
    this.report('Connections');
    this.go('ConnectionsListPage', this.profile.organization_id!._id);
  }
  productCollection(): void {
    this.report('Tap_on_view_shop');
    this.go('ProductCollectionListPage', this.profile.organization_id!._id);
  }
  navigateToPhotosList(type: PhotoKind): void {
    this.report('Business_profile_tab');
    void this.nav.navigateForward(`/${routingURL.GalleryPictureListPage}`, { queryParams: { id: this.profile._id, type } });
  }

  viewReport(credits?: ReportCredits): void {
    void this.reports.open(credits, this.profile.organization_id!._id, this.profile._id);
  }

  // The owner

  editprofile(section?: 'photos'): void {
    this.report('Edit_profile_CTA', { buttonName: 'Edit' });
    const { legalTypeId, organization_id } = this.profile;
    if (legalTypeId?._id)
      storage.setText('EditProfileBusinessType', JSON.stringify({ task_key: legalTypeId.legal_type_key, businessTypeId: legalTypeId._id }));
    const page = [`/${routingURL.EditProfilePage}`, this.profile._id, organization_id!._id];
    void this.nav.navigateForward(page, { queryParams: { section } });
  }
  profileCover(): void {
    this.report('Upload_profile_image', { buttonName: 'Upload Cover Image' });
    if (this.gate.ensureSignedIn()) this.go('CoverImgEditPage', this.profile._id);
  }
  addShopImage(): void {
    this.report('Add_cover_image');
    this.go('CoverImgEditPage', this.profile._id);
  }
  async addProducts(): Promise<void> {
    this.report('Add_products_CTA');
    await this.overlays.modal('AddProductPage');
    this.host.loadedProfile.reload();
  }
  verifyAccount(): void {
    this.report('Verify_account');
    this.go('ProfileVerificationPage');
  }
  paymentAssured(): void {
    this.report('Profile_payment_assured_CTA');
    this.go('PaymentAssuredPage');
  }

  // Analytics

  report(type: TraderEventType, details?: EventDetails): void {
    this._aws.triggerTraderEvent(type, { sourcePage, ...details });
  }
  onPostReported(): void {
    this._aws.triggerTraderEvent('Report');
  }
  /** Three of the tabs have additional events. */
  onTabOpened(tab: string): void {
    if (tab === 'products') this.report('Tap_on_profile_products');
    if (tab === 'requirements') this._aws.triggerTraderEvent('Business_profile_requirement');
    if (tab === 'reviews') this._aws.triggerTraderEvent('Business_profile_reviews');
  }
  private go(page: RouteKey, ...ids: string[]): void {
    void this.nav.navigateForward([`/${routingURL[page]}`, ...ids]);
  }
}
