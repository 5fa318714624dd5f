import { inject, Injectable, signal } from '@angular/core';
import { BUSINESS_VERIFICATION } from '@app/core/ids';
import type { Slide, Tile } from '@app/records/hosted';
import type { BucketDetails } from '@app/records/people';
import { PagePendingRequest } from '@app/core/pending-request';
import { isAboveBasic, nextTierKey } from '@app/core/usage-limit';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { HomeOffers } from '@app/vemo/home-v1/offers/home-offers';
import { RequirementActions } from '@app/vemo/requirements/requirement-actions';
import { OldHomeChecks } from './old-home-checks';

/** The navigation of the older home. */
@Injectable()
export class OldHomeNavigation extends HomeOffers {
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);
  private readonly checks = inject(OldHomeChecks);
  private readonly requirements = new RequirementActions({ page: 'HomePage' });
  private readonly pendingRequest = new PagePendingRequest();

  readonly serviceSlides = signal<Slide[]>([]);
  readonly isUpgrading = signal(false);
  protected override readonly untitled = '';

  getServiceSlides(): void {
    this.load('service slides', this.voriz.getHowitWorksDetail<Slide[]>('zoltra-services'), slides => this.serviceSlides.set(slides));
  }

  protected override openInternal(tile: Tile): void {
    if (tile.tittle_url === 'post-buy-sell-request') void this.createRequirementValidate('');
    else if (tile.tittle_url === 'add-products') this.addProduct();
    else super.openInternal(tile);
  }
  protected override isAboutLoans({ tittle_url }: Tile): boolean {
    return tittle_url.replace(/^\//, '') === routingURL.ZoltraGlobalTradesPage;
  }
  slideNavigation({ link_type, slide_url, button_name }: Slide): void {
    if (!this.gate.ensureSignedIn()) return;
    this.openLink(link_type === 'Internal' ? 'Internal' : 'External', slide_url);
    if (button_name) this.homePageButtonEvent(button_name);
  }
  /** Handles a button of the page. The URL "rfq" opens the form for a new requirement. */
  routerUrl(url: string, buttonName: string | null = null): void {
    if (!this.gate.ensureSignedIn()) return;
    this.homePageButtonEvent(buttonName);
    if (url === 'rfq') void this.createRequirementValidate('');
    else void this.nav.navigateForward(url);
  }

  // Products

  productDetail(id: string): void {
    if (!this.auth.hasToken()) return this.go('ProductsListTabPage');
    this._aws.triggerTraderEvent(TraderEventType.Tap_on_product_tile);
    this.go('ProductDetailPage', id);
  }
  producttopDetail(id: string): void {
    this.report(TraderEventType.Tap_on_product_line);
    this.go('ProductDetailPage', id);
  }
  productServices(buttonName: string): void {
    this.go('ProductsListTabPage');
    this.report(TraderEventType.Expand_list, { buttonName });
  }
  addProduct(): void {
    void this.overlays.modal('AddProductPage');
  }

  // Requirements and posts

  createRequirementValidate(type: '' | 'Buy' | 'Sell'): Promise<void> {
    return this.requirements.createRequirementValidate(type);
  }
  shareOption(id: string, text?: string): Promise<void> {
    return this.requirements.shareRequirement(id, text);
  }
  /** Opens the form for a post. Basic businesses are told that they need a higher tier. */
  postBasicUser(tiers?: BucketDetails): void {
    if (!this.gate.ensureSignedIn()) return;
    if (isAboveBasic(tiers?.current_bucket)) return this.createPost();
    const profileData = this.checks.profileDetail();
    void this.overlays.dialog('PostCardBasicDialogComponent', { profileData }, { disableClose: true });
  }
  createPost(): void {
    this.report(TraderEventType.Add_post_CTA);
    void this.overlays.modal('CreatePostPage');
  }

  // Services and tiers

  businessVerifications(source_id = BUSINESS_VERIFICATION): void {
    void this.nav.navigateForward(`/${routingURL.BusinessVerificationPage}`, { queryParams: { source_id } });
  }
  openPaymentGuarantee(): void {
    this.report(TraderEventType.Payment_guarantee_CTA, { buttonName: 'Tap On Payment Guarantee' });
    this.go('PaymentGuaranteeLandingPage');
  }
  upgradeSilver(): void {
    void this.overlays.modal('UpgradeSilverModalPage');
  }
  async upgradeSilverBenefits({ current_bucket: tier }: BucketDetails): Promise<void> {
    if (this.isUpgrading()) return;
    this.report(TraderEventType.Business_credibility, { buttonName: `Tap on Become ${tier?.extension?.next_bucket_name ?? ''}` });
    this.isUpgrading.set(true);
    await this.util.once('profile for upgrade', async () => {
      const profile = await this.pendingRequest.send(this.web.getProfileDetail(this.records.snOrgProfile?._id ?? ''));
      if (profile) await this.util.upgradeToSilver(nextTierKey(), profile.data);
    });
    this.isUpgrading.set(false);
  }
  /** The user has left the page, so a late response must not take them elsewhere. */
  leave(): void {
    this.pendingRequest.cancel();
  }

  private homePageButtonEvent(buttonName: string | null): void {
    this._aws.triggerTraderEvent(TraderEventType.Home_page_banner, { buttonName });
  }
}
