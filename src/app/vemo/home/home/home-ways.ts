import { inject, Injectable, signal } from '@angular/core';
import { BUSINESS_VERIFICATION } from '@app/core/ids';
import type { Slide, Tile } from '@app/records/hosted';
import type { BucketDetails } from '@app/records/people';
import { PagePatience } from '@app/core/patience';
import { isAboveBasic, nextTierKey } from '@app/core/usage-limit';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { HomeOffers } from '@app/vemo/home-v1/offers/home-offers';
import { RequirementActions } from '@app/vemo/requirements/requirement-actions';
import { HomeReminders } from './home-reminders';

/** Where the taps of the older home lead. It opens some forms at once for which the new one goes to their page. */
@Injectable()
export class HomeWays extends HomeOffers {
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);
  private readonly reminders = inject(HomeReminders);
  private readonly requirements = new RequirementActions({ page: 'HomePage' });
  private readonly waiting = new PagePatience();

  readonly serviceSlides = signal<Slide[]>([]);
  readonly isUpgrading = signal(false);
  protected override readonly untitled = '';

  getServiceSlides(): void {
    this.load('service slides', this.voriz.getHowitWorksDetail<Slide[]>('zoltra-services'), slides => this.serviceSlides.set(slides));
  }

  protected override openInside(tile: Tile): void {
    if (tile.tittle_url === 'post-buy-sell-request') void this.createRequirementValidate('');
    else if (tile.tittle_url === 'add-products') this.addProduct();
    else super.openInside(tile);
  }
  protected override isAboutLoans({ tittle_url }: Tile): boolean {
    return tittle_url.replace(/^\//, '') === routingURL.ZoltraGlobalTradesPage;
  }
  slideNavigation({ link_type, slide_url, button_name }: Slide): void {
    if (!this.gate.isSignedIn()) return;
    this.follow(link_type === 'Internal' ? 'Internal' : 'External', slide_url);
    if (button_name) this.homePageButtonEvent(button_name);
  }
  /** A button of the page: where it leads, and its name. "rfq" asks for offers. */
  routerUrl(url: string, buttonName: string | null = null): void {
    if (!this.gate.isSignedIn()) return;
    this.homePageButtonEvent(buttonName);
    if (url === 'rfq') void this.createRequirementValidate('');
    else void this.nav.navigateForward(url);
  }

  // Products

  /** Guests look round among all products first. */
  productDetail(id: string): void {
    if (!this.auth.hasToken()) return this.go('ProductsListTabPage');
    this.report(TraderEventType.Tap_on_product_tile);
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
    return this.requirements.passOn(id, text);
  }
  postBasicUser(tiers?: BucketDetails): void {
    if (!this.gate.isSignedIn()) return;
    if (isAboveBasic(tiers?.current_bucket)) return this.createPost();
    const profileData = this.reminders.profileDetail();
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
      const profile = await this.waiting.answer(this.web.getProfileDetail(this.records.snOrgProfile?._id ?? ''));
      if (profile) await this.util.upgradeToSilver(nextTierKey(), profile.data);
    });
    this.isUpgrading.set(false);
  }
  /** Whoever has gone on isn't taken elsewhere any more. */
  leave(): void {
    this.waiting.leave();
  }

  private homePageButtonEvent(buttonName: string | null): void {
    this.report(TraderEventType.Home_page_banner, { buttonName });
  }
}
