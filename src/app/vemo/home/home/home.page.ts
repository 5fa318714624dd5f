import { Component, computed, inject, type OnDestroy, type OnInit, signal, viewChild } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { EMPTY, map, Subscription } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { firstPicture } from '@app/core/pictures';
import { storage } from '@app/core/storage';
import { nextTierLabel } from '@app/core/usage-limit';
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
import { HomeTasks } from '@app/vemo/home-v1/desk/home-tasks';
import { HomePrompts } from '@app/vemo/home-v1/home-prompts';
import { HomeRetries } from '@app/vemo/home-v1/home-retries';
import { HomeRecords } from '@app/vemo/home-v1/home-records';
import { HomeSearchComponent } from '@app/vemo/home-v1/home-search.component';
import { HomeTerms } from '@app/vemo/home-v1/home-terms';
import { loginStep, type NextStep, tasksStep } from '@app/vemo/home-v1/next-step';
import { HeaderComponent } from '@app/vemo/layouts/header/header.component';
import { OldHomeChecks } from './old-home-checks';
import { OldHomeNavigation } from './old-home-navigation';
import { localLog } from './local-log';
import { BaseModule } from '@app/ui/base.module';
import { HomeMarketLinksComponent } from '@app/vemo/home-v1/home-market-links.component';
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

/** The older home, with popular products and links to requirements and services. No page links to it. */
@Component({
  selector: 'app-home',
  imports: [
    BaseModule,
    BusinessQrcardComponent,
    HeaderComponent,
    HomeMarketLinksComponent,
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
  providers: [HomeRetries, HomeRecords, HomePrompts, HomeTerms, OldHomeChecks, HomeTasks, OldHomeNavigation],
})
export class HomePage implements OnInit, OnDestroy {
  readonly records = inject(HomeRecords);
  readonly tasks = inject(HomeTasks);
  readonly navigation = inject(OldHomeNavigation);
  readonly unread = inject(UnreadService);
  private readonly prompts = inject(HomePrompts);
  private readonly terms = inject(HomeTerms);
  private readonly checks = inject(OldHomeChecks);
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
  readonly useractivity = new LoadedRecord(this.gethomeActivity);
  private readonly getJoyRideSteps = () => this.web.dynamicContent('footer-menu').pipe(map(({ configValue }) => configValue.joyRideSteps));
  /** The tour through the tab bar for new users. */
  readonly joyRideSteps = new LoadedRecord(this.getJoyRideSteps);
  /** "Become Silver". Undefined for guests, and if no higher tier is available. */
  readonly becomeSilver = signal<string | undefined>(undefined);
  /** The phone number for the wallet has not been confirmed yet. */
  readonly isPhoneUnconfirmed = computed(
    () => this.phoneStatus.value()?.organization?.organization_transaction_phone_number?.verification === false,
  );
  private readonly userPhoneNoStatus = () => (this.auth.hasToken() ? this.pay.userPhoneNoStatus() : EMPTY);
  private readonly phoneStatus = new LoadedRecord(this.userPhoneNoStatus);

  readonly routes = routingURL;
  readonly firstPicture = firstPicture;
  readonly defaultPicture = 'assets/goods/general.svg';
  private readonly subscriptions = new Subscription();
  private timers: ReturnType<typeof setTimeout>[] = [];
  private isAway = false;

  constructor() {
    const query = inject(ActivatedRoute).queryParamMap;
    this.subscriptions.add(query.subscribe(queryParams => this.homeTab.set(queryParams.get('activeTab') === 'Feed' ? 'Feed' : 'Home')));
    this.subscriptions.add(this.util.tierRefreshed.subscribe(() => this.getBecomeSilverBusiness()));
  }

  ngOnInit(): void {
    this.records.read();
    // Holds back all prompts until `ionViewWillEnter` has checked that the page supports this kind of business.
    this.prompts.leave();
    this.load();
    this.unread.checkForNewFeed();
    this.navigation.testimonialVideo();
    this.navigation.getServiceSlides();
    this.postLocalLogData();
    // The announcements come later, so that more important prompts open first.
    this.after(3000, () => this.getAnnouncements());
  }
  ngOnDestroy(): void {
    this.subscriptions.unsubscribe();
    this.timers.forEach(clearTimeout);
    for (const part of [this.checks, this.tasks, this.navigation]) part.stop();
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
    this.checks.getUserProfile();
    if (!this.auth.hasToken()) return;
    this.unread.getUnreadCount();
    this.tasks.getPendingTasks();
  }
  ionViewWillLeave(): void {
    this.isAway = true;
    this.prompts.leave();
    this.search()?.pause();
    this.navigation.leave();
  }

  doRefresh(): void {
    this.load();
    this.useractivity.reload();
    // Removes the list of posts and adds it again, so that it starts with the newest ones.
    this.showPostList.set(false);
    this.after(2000, () => this.showPostList.set(true));
    this.demands()?.requirementList.reload();
    if (!this.auth.hasToken()) return;
    this.tasks.getPendingTasks();
    this.checks.getUserProfile();
  }
  /** Runs at the start and on each refresh. */
  private load(): void {
    this.navigation.homeCommerce();
    this.navigation.getTopSilderBannerImg();
    this.navigation.homePageInitialEvent();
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
    // If this fails, the stored records stay in use.
    await this.auth.getOrgProfile().catch(() => undefined);
    this.records.read();
    this.header()?.refresh();
    this.importerpopupOpen();
  }
  /** Updates the tier that the business can reach next. */
  getBecomeSilverBusiness(): void {
    this.records.BucketDetails.set(storage.record('BucketDetails'));
    this.becomeSilver.set(this.records.snOrgProfile && nextTierLabel());
  }
  private postLocalLogData(): void {
    this.web.postLoggerError(localLog()).subscribe({ error: () => undefined });
  }

  // Dialogs that open by themselves

  /** A business that both imports and exports chooses one of the two, and the app reloads with that choice. */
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
  /** Shows the announcements, unless the user has already closed them. */
  private getAnnouncements(): void {
    if (!this.records.snOrgProfile || storage.has('homeInitial')) return;
    const answer = this.voriz.vorizServicePopup<{ data?: Announcement[] }>({ type: 'popup' }).subscribe({
      next: news => {
        if (news?.data?.length) this.prompts.offer('news', () => this.overlays.dialog('HomeInitailDialogComponent'));
      },
      error: () => undefined,
    });
    this.subscriptions.add(answer);
  }

  // The content of the page

  /** The most urgent step, if one is known. */
  readonly next = computed((): (NextStep & { greeting?: string }) | undefined => {
    const { pending_tasks: count, isLoading } = this.tasks;
    if (!this.records.token()) return { greeting: translate('welcome'), ...loginStep(this.go) };
    if (count) return { greeting: translate('waiting-for-you'), ...tasksStep(count, this.go) };
    const tiers = this.records.BucketDetails();
    const becomeSilver = this.becomeSilver();
    if (isLoading || !tiers || !becomeSilver) return undefined;
    return {
      title: becomeSilver,
      text: translate('become-tier-text'),
      button: translate('see-the-steps'),
      open: () => this.navigation.upgradeSilverBenefits(tiers),
    };
  });
  readonly aboutDemands = computed((): Row[] => {
    const ask: Row = {
      icon: 'megaphone-outline',
      title: translate('ask-for-offers'),
      text: translate('ask-for-offers-text'),
      open: () => this.navigation.routerUrl('rfq', 'Post requirement'),
    };
    const newest = this.demands()?.requirementList.rows()[0];
    if (!newest) return [ask];
    const { _id, title: text, description } = newest;
    const open = () => this.navigation.shareOption(_id, description);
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
          open: () => this.navigation.businessVerifications(),
        },
        activity?.verification_status !== false,
      ],
      [
        {
          icon: 'umbrella-outline',
          title: translate('payment-guarantee'),
          text: translate('payment-guarantee-text'),
          open: () => this.navigation.openPaymentGuarantee(),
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
        this.isPhoneUnconfirmed(),
      ],
    ];
    return rows.filter(([, isShown]) => isShown).map(([row]) => row);
  });
  readonly bottomRows = computed((): Row[] => {
    const help: Row = { icon: 'headset-outline', title: translate('talk-to-us'), open: () => this.navigation.helpSupport() };
    const tiers: Row = { icon: 'ribbon-outline', title: translate('compare-tiers'), open: () => this.navigation.upgradeSilver() };
    return this.records.token() ? [tiers, help] : [help];
  });

  // Navigation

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
