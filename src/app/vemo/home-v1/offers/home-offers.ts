import { inject, Injectable, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { finalize, type Observable } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { slug } from '@app/core/address';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { Outside, webAddress } from '@app/device/outside';
import type { Hosted, HostedVideo, LinkType, Slide, Tile } from '@app/records/hosted';
import { AwsEventService, type EventDetails } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';
import { UsageGate } from '@app/services/usage-gate.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { HomeRetries } from '../home-retries';
import { HomeRecords } from '../home-records';
import { RunningRequests } from '../running-requests';

const PAGE = 'Home Page';

/** The shortcuts, banners and videos on the home. They come from the server, each with its link. */
@Injectable()
export class HomeOffers {
  protected readonly records = inject(HomeRecords);
  private readonly retries = inject(HomeRetries);
  protected readonly voriz = inject(VorizApiService);
  protected readonly auth = inject(AuthService);
  protected readonly nav = inject(NavController);
  protected readonly overlays = inject(Overlays);
  protected readonly outside = inject(Outside);
  protected readonly gate = inject(UsageGate);
  protected readonly _aws = inject(AwsEventService);

  /** The shortcuts. Undefined until they have loaded. */
  readonly homeCommerceValue = signal<Tile[] | undefined>(undefined);
  readonly showHomeLoader = signal(true);
  readonly topBanners = signal<Slide[]>([]);
  readonly adBanners = signal<Slide[]>([]);
  readonly videos = signal<HostedVideo[]>([]);
  private readonly requests = new RunningRequests();
  /** The name of a banner without a title in analytics events. */
  protected readonly untitled: string = 'KYC Banner';

  /** Loads the shortcuts. */
  homeCommerce(): void {
    const country = this.records.organization()?.organization_country?._id;
    const isOffered = ({ tittle, country_id }: Tile) =>
      (!country_id || country_id === country) && (tittle !== 'apply-for-funding' || this.isFundingSocietyShow());
    this.showHomeLoader.set(true);
    this.loadService<Tile[]>(
      'home_tiles',
      tiles => this.homeCommerceValue.set(tiles.filter(isOffered)),
      () => this.showHomeLoader.set(false),
    );
  }
  getTopSilderBannerImg(): void {
    this.loadService<Slide[]>('home_top_banners', slides => this.topBanners.set(slides));
  }
  getAdBannerImg(): void {
    this.loadService<Slide[]>('home_ad_banners', slides => this.adBanners.set(slides));
  }
  testimonialVideo(): void {
    this.loadService<HostedVideo[]>('home_videos', videos => this.videos.set(videos));
  }
  /** The partner that funds importers in Malaysia accepts selected users only. */
  isFundingSocietyShow(): boolean {
    return this.records.isMalaysia && this.records.user_cred()?.isEnabledFS === true;
  }

  // Navigation

  searchPage(): void {
    if (!this.auth.hasToken()) return this.go('LoginPage');
    this._aws.triggerTraderEvent(TraderEventType.Search);
    this.go('SearchHistoryPage');
  }
  /** Opens the page of a shortcut. Guests have to log in first. */
  commerceNavigation(tile: Tile): void {
    this.tapOnCommerceEvent(tile);
    if (!this.auth.hasToken()) {
      if (tile.tittle_url.startsWith('/')) this.auth.rememberReturnPage(tile.tittle_url);
      return this.go('LoginPage');
    }
    if (tile.link_type === 'Internal') this.openInternal(tile);
    else this.openLink(tile.link_type, tile.tittle_url);
  }
  protected openInternal(tile: Tile): void {
    const { snOrgProfile, organization } = this.records;
    if (tile.tittle_url === 'my-profile')
      return this.go('ProfileDetailPage', snOrgProfile?._id ?? '', slug(organization()?.organization_name));
    if (tile.tittle_url === `/${routingURL.RequirementsCreatePage}`) return void this.postRequirement();
    void this.nav.navigateForward(tile.tittle_url, this.isAboutLoans(tile) ? { queryParams: { type: 'loan' } } : {});
  }
  async postRequirement(): Promise<void> {
    if (await this.gate.allows('create_rfq')) this.go('RequirementsCreatePage');
  }
  protected isAboutLoans({ tittle }: Tile): boolean {
    return tittle === 'loans';
  }
  /** Opens the link of a banner. */
  frieghtPriceNavigation(slide: Slide): void {
    this.homePageBannerEvent(slide);
    this.openLink(slide.link_type, slide.slide_url);
  }
  openVideo(video: HostedVideo): void {
    this.testimonialVideoOpenEvent(video);
    void this.overlays.modal('BottomSheetVideoPlayerPage', { video_Url: video.video_url });
  }
  helpSupport(): void {
    if (!this.auth.hasToken()) return this.go('LoginPage');
    this.report(TraderEventType.Need_help_CTA, { buttonName: 'Tap On Talk To Us' });
    void this.overlays.modal('HelpSupportPage');
  }
  trackShipment(): void {
    this.shipmentBannerEvent();
    if (!this.auth.hasToken()) return this.go('LoginPage');
    this.go('ZoltraGlobalTradesPage');
  }

  protected openLink(type: LinkType, url: string): void {
    if (type === 'Scroll') document.getElementById(url)?.scrollIntoView({ behavior: 'smooth', inline: 'end' });
    else if (type === 'Internal') void this.nav.navigateForward(url);
    else if (type !== 'Iframe') this.outside.open(url);
    else if (webAddress(url)) {
      storage.setText('IframeUrl', url);
      this.go('ZgIframeLoaderPage');
    }
  }
  protected go(page: RouteKey, ...segments: string[]): void {
    void this.nav.navigateForward([`/${routingURL[page]}`, ...segments]);
  }

  // Analytics

  homePageInitialEvent(): void {
    this._aws.triggerTraderEvent(TraderEventType.Home_page_load);
  }
  tapOnCommerceEvent({ tittle }: Tile): void {
    if (tittle === 'post-demand') return;
    if (tittle === 'add-products') return this.report(TraderEventType.Add_products_CTA);
    const type = tittle === 'add-your-orders' ? TraderEventType.Add_order_CTA : TraderEventType.Home_page_banner;
    this.report(type, { buttonName: `Tap on ${tittle}` });
  }
  homePageBannerEvent({ slide_tittle }: Slide): void {
    this._aws.triggerTraderEvent(TraderEventType.Home_page_banner, { buttonName: `Tap On ${slide_tittle || this.untitled}` });
  }
  testimonialVideoOpenEvent({ video_tittle }: HostedVideo): void {
    this.report(TraderEventType.Business_credibility_action, { userAction: `Tap on ${video_tittle} Commerce Success Stories Video` });
  }
  shipmentBannerEvent(): void {
    this.report(TraderEventType.Track_shipment, { buttonName: 'Tap On TRACKING UNLEASHED Banner' });
  }
  protected report(type: TraderEventType, details?: EventDetails): void {
    this._aws.triggerTraderEvent(type, { sourcePage: PAGE, ...details });
  }

  private loadService<T>(type: string, onLoad: (value: T) => void, done?: () => void): void {
    this.load(type, this.voriz.vorizZoltraService<T>({ type }), onLoad, done);
  }
  /** A failed request is kept for a retry. */
  protected load<T>(key: string, hosted: Observable<Hosted<T>>, onLoad: (value: T) => void, done: () => void = () => undefined): void {
    const answer = hosted.pipe(finalize(done));
    const error = this.retries.retryLater(key, () => this.load(key, hosted, onLoad, done));
    this.requests.track(key, answer.subscribe({ next: ({ value }) => value && onLoad(value), error }));
  }
  isLoading(key: string): boolean {
    return this.requests.isRunning(key);
  }
  stop(): void {
    this.requests.stop();
  }
}
