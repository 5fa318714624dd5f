import { Component, computed, inject, type OnDestroy, type OnInit, signal, viewChild } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { EMPTY, map, Subscription } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { Loaded } from '@app/core/loaded';
import { Overlays } from '@app/core/overlays';
import { firstPicture } from '@app/core/pictures';
import { storage } from '@app/core/storage';
import { becomeNextTier } from '@app/core/usage-limit';
import { translate } from '@app/core/words';
import type { Announcement } from '@app/records/hosted';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';
import { UnreadService } from '@app/services/unread.service';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { WebService } from '@app/services/web.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { TAB_PAGES, TabBarComponent, type TabName } from '@app/ui/tab-bar.component';
import { TourComponent } from '@app/ui/tour.component';
import { TrendingDemandsCardSlideComponent } from '@app/vemo/home/trending-demands-card-slide/trending-demands-card-slide.component';
import { HomeDesk } from '@app/vemo/home-v1/desk/home-desk';
import { HomePrompts } from '@app/vemo/home-v1/home-prompts';
import { HomeMissed } from '@app/vemo/home-v1/home-missed';
import { HomeRecords } from '@app/vemo/home-v1/home-records';
import { HomeSearchComponent } from '@app/vemo/home-v1/home-search.component';
import { HomeTerms } from '@app/vemo/home-v1/home-terms';
import { loginStep, type NextStep, tasksStep } from '@app/vemo/home-v1/next-step';
import { HeaderComponent } from '@app/vemo/layouts/header/header.component';
import { HomeReminders } from './home-reminders';
import { HomeWays } from './home-ways';
import { localLog } from './local-log';
import { BaseModule } from '@app/ui/base.module';
import { HomePlacesComponent } from '@app/vemo/home-v1/home-places.component';
import { HomeSlidesComponent } from '@app/vemo/home-v1/offers/home-slides.component';
import { HomeTilesComponent } from '@app/vemo/home-v1/offers/home-tiles.component';
import { HomeVideosComponent } from '@app/vemo/home-v1/offers/home-videos.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { RetryComponent } from '@app/ui/retry.component';
import { HideHeaderDirective } from '@app/directives/hide-header.directive';
import { BusinessQrcardComponent } from '@app/vemo/my-services/business-qrcard/business-qrcard.component';
import { PostListCardComponent } from '@app/vemo/post/post-list-card/post-list-card.component';

type Segment = 'Home' | 'Feed';
interface Row {
  icon: string;
  title: string;
  text?: string;
  open(): unknown;
}

/** The home as it was before the new one: what is traded most, and the ways to offers and services. No page leads here. */
@Component({
  selector: 'app-home',
  imports: [
    BaseModule,
    BusinessQrcardComponent,
    HeaderComponent,
    HomePlacesComponent,
    HomeSearchComponent,
    HomeSlidesComponent,
    HomeTilesComponent,
    HomeVideosComponent,
    PostListCardComponent,
    RefreshComponent,
    RetryComponent,
    HideHeaderDirective,
    TabBarComponent,
    TourComponent,
    TrendingDemandsCardSlideComponent,
  ],
  templateUrl: './home.page.html',
  styleUrl: './home.page.scss',
  providers: [HomeMissed, HomeRecords, HomePrompts, HomeTerms, HomeReminders, HomeDesk, HomeWays],
})
export class HomePage implements OnInit, OnDestroy {
  readonly records = inject(HomeRecords);
  readonly desk = inject(HomeDesk);
  readonly ways = inject(HomeWays);
  readonly unread = inject(UnreadService);
  private readonly prompts = inject(HomePrompts);
  private readonly terms = inject(HomeTerms);
  private readonly reminders = inject(HomeReminders);
  private readonly auth = inject(AuthService);
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);
  private readonly pay = inject(ZoltraPayService);
  private readonly voriz = inject(VorizApiService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);

  private readonly header = viewChild(HeaderComponent);
  private readonly search = viewChild(HomeSearchComponent);
  readonly demands = viewChild(TrendingDemandsCardSlideComponent);
  private readonly tour = viewChild.required(TourComponent);

  readonly segments: { tab: Segment; name: TabName }[] = [
    { tab: 'Home', name: 'home' },
    { tab: 'Feed', name: 'feed' },
  ];
  readonly showPostList = signal(true);
  readonly homeTab = signal<Segment>('Home');
  readonly gethomeActivity = () => {
    const country = this.records.token()
      ? this.records.organization()?.organization_country
      : storage.record('guestConfiguration')?.country;
    return this.web.gethomeActivity({ country_id: country?._id });
  };
  readonly useractivity = new Loaded(this.gethomeActivity);
  private readonly getJoyRideSteps = () => this.web.dynamicContent('footer-menu').pipe(map(({ configValue }) => configValue.joyRideSteps));
  /** What the footer shows a newcomer. */
  readonly joyRideSteps = new Loaded(this.getJoyRideSteps);
  /** "Become Silver"; nothing for guests and for who has the highest tier. */
  readonly becomeSilver = signal<string | undefined>(undefined);
  /** The wallet waits for its phone number to be confirmed. */
  readonly isPhoneOpen = computed(
    () => this.phoneStatus.value()?.organization?.organization_transaction_phone_number?.verification === false,
  );
  private readonly userPhoneNoStatus = () => (this.auth.hasToken() ? this.pay.userPhoneNoStatus() : EMPTY);
  private readonly phoneStatus = new Loaded(this.userPhoneNoStatus);

  readonly routes = routingURL;
  readonly firstPicture = firstPicture;
  readonly general = 'assets/goods/general.svg';
  private readonly watches = new Subscription();
  private timers: ReturnType<typeof setTimeout>[] = [];
  private isAway = false;

  constructor() {
    const query = inject(ActivatedRoute).queryParamMap;
    this.watches.add(query.subscribe(asked => this.homeTab.set(asked.get('activeTab') === 'Feed' ? 'Feed' : 'Home')));
    this.watches.add(this.util.tierRefreshed.subscribe(() => this.getBecomeSilverBusiness()));
  }

  ngOnInit(): void {
    this.records.read();
    // Nothing is asked of whom the page doesn't serve, and that turns out when it shows.
    this.prompts.leave();
    this.load();
    this.unread.checkForNewFeed();
    this.ways.testimonialVideo();
    this.ways.getServiceSlides();
    this.postLocalLogData();
    // What the business has to do itself comes first.
    this.after(3000, () => this.getAnnouncements());
  }
  ngOnDestroy(): void {
    this.watches.unsubscribe();
    this.timers.forEach(clearTimeout);
    for (const part of [this.reminders, this.desk, this.ways]) part.stop();
  }

  ionViewWillEnter(): void {
    this.records.read();
    this.header()?.refresh();
    this.search()?.play();
    if (this.isAway) this.unread.getNotificationMeta();
    this.isAway = false;
    const profile = this.records.snOrgProfile;
    if (!profile) return;
    if (!['Importer', 'Exporter'].includes(profile.trader_type ?? ''))
      return void this.nav.navigateRoot(`/${routingURL.WebAppNavigateModalPage}`, { replaceUrl: true });
    this.prompts.enter();
    this.util.getBucketDetails();
    this.reminders.getUserProfile();
    if (!this.auth.hasToken()) return;
    this.unread.getUnreadCount();
    this.desk.getPendingTasks();
  }
  ionViewWillLeave(): void {
    this.isAway = true;
    this.prompts.leave();
    this.search()?.rest();
    this.ways.leave();
  }

  doRefresh(): void {
    this.load();
    this.useractivity.renew();
    // The list of posts comes anew.
    this.showPostList.set(false);
    this.after(2000, () => this.showPostList.set(true));
    this.demands()?.requirementList.renew();
    if (!this.auth.hasToken()) return;
    this.desk.getPendingTasks();
    this.reminders.getUserProfile();
  }
  /** What the start and each refresh have in common. */
  private load(): void {
    this.ways.homeCommerce();
    this.ways.getTopSilderBannerImg();
    this.ways.homePageInitialEvent();
    if (!this.auth.hasToken()) return;
    void this.refreshRecords();
    this.terms.getTermsStatus(hasAccepted => {
      if (hasAccepted) this.HomePageTour();
      else this.after(2000, () => this.HomePageTour());
    });
    this.getBecomeSilverBusiness();
  }
  private after(ms: number, work: () => void): void {
    this.timers.push(setTimeout(work, ms));
  }

  private async refreshRecords(): Promise<void> {
    // What is stored goes on serving when this fails.
    await this.auth.getOrgProfile().catch(() => undefined);
    this.records.read();
    this.header()?.refresh();
    this.importerpopupOpen();
  }
  /** Which tier the business could have next. */
  getBecomeSilverBusiness(): void {
    this.records.BucketDetails.set(storage.record('BucketDetails'));
    this.becomeSilver.set(this.records.snOrgProfile && becomeNextTier());
  }
  private postLocalLogData(): void {
    this.web.postLoggerError(localLog()).subscribe({ error: () => undefined });
  }

  // What the page asks and tells on its own account

  /** Whoever both imports and exports chooses one of the two, and the app begins anew with it. */
  importerpopupOpen(): void {
    if (this.records.snOrgProfile?.trader_type !== 'Both') return;
    this.prompts.offer('trader-type', async () => {
      if (!(await this.overlays.dialog<boolean>('ImporterExporterPopupComponent', undefined, { disableClose: true }))) return;
      storage.remove('isTour');
      location.reload();
    });
  }
  private HomePageTour(): void {
    this.prompts.offer('tour', () => this.tour().start(this.joyRideSteps.value() ?? []));
  }
  /** Until the user has closed them once. */
  private getAnnouncements(): void {
    if (!this.records.snOrgProfile || storage.has('homeInitial')) return;
    const answer = this.voriz.vorizServicePopup<{ data?: Announcement[] }>({ type: 'popup' }).subscribe({
      next: news => {
        if (news?.data?.length) this.prompts.offer('news', () => this.overlays.dialog('HomeInitailDialogComponent'));
      },
      error: () => undefined,
    });
    this.watches.add(answer);
  }

  // What takes a line of its own

  /** The most urgent thing to do; until it is known whether tasks wait, none. */
  readonly next = computed((): (NextStep & { greeting?: string }) | undefined => {
    const { pending_tasks: count, isLoading } = this.desk;
    if (!this.records.token()) return { greeting: translate('welcome'), ...loginStep(this.go) };
    if (count) return { greeting: translate('waiting-for-you'), ...tasksStep(count, this.go) };
    const tiers = this.records.BucketDetails();
    const becomeSilver = this.becomeSilver();
    if (isLoading || !tiers || !becomeSilver) return undefined;
    return {
      title: becomeSilver,
      text: translate('become-tier-text'),
      button: translate('see-the-steps'),
      open: () => this.ways.upgradeSilverBenefits(tiers),
    };
  });
  readonly aboutDemands = computed((): Row[] => {
    const ask: Row = {
      icon: 'megaphone-outline',
      title: translate('ask-for-offers'),
      text: translate('ask-for-offers-text'),
      open: () => this.ways.routerUrl('rfq', 'Post requirement'),
    };
    const newest = this.demands()?.requirementList.rows()[0];
    if (!newest) return [ask];
    const { _id, title: text, description } = newest;
    const open = () => this.ways.shareOption(_id, description);
    return [ask, { icon: 'share-social-outline', title: translate('pass-this-demand-on'), text, open }];
  });
  readonly aboutServices = computed((): Row[] => {
    const activity = this.useractivity.value();
    const rows: [Row, unknown][] = [
      [
        {
          icon: 'shield-checkmark-outline',
          title: translate('get-verified'),
          text: translate('get-verified-text'),
          open: () => this.ways.businessVerifications(),
        },
        activity?.verification_status !== false,
      ],
      [
        {
          icon: 'umbrella-outline',
          title: translate('payment-guarantee'),
          text: translate('payment-guarantee-text'),
          open: () => this.ways.openPaymentGuarantee(),
        },
        activity?.payment_assured !== false,
      ],
      [
        {
          icon: 'wallet-outline',
          title: translate('wallet'),
          text: translate('wallet-phone-is-open'),
          open: () => this.go('PhoneNumberConfirmationPage'),
        },
        this.isPhoneOpen(),
      ],
    ];
    return rows.filter(([, isShown]) => isShown).map(([row]) => row);
  });
  readonly last = computed((): Row[] => {
    const help: Row = { icon: 'headset-outline', title: translate('talk-to-us'), open: () => this.ways.helpSupport() };
    const tiers: Row = { icon: 'ribbon-outline', title: translate('compare-tiers'), open: () => this.ways.upgradeSilver() };
    return this.records.token() ? [tiers, help] : [help];
  });

  // Where the user goes from here

  buttonChange(tab: Segment): void {
    this.homeTab.set(tab);
    this.unread.show_new_feed_batch.set(false);
    this._aws.triggerTraderEvent(TraderEventType.Home_page_banner, { buttonName: tab });
  }
  goTo(tab: TabName): void {
    void this.nav.navigateForward(TAB_PAGES[tab]);
  }
  readonly go = (page: RouteKey): void => void this.nav.navigateForward(`/${routingURL[page]}`);
}
