import { ChangeDetectorRef, Component, type DoCheck, inject, type OnDestroy, type OnInit, ViewChild } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Subscription } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { addIcons } from '@app/core/icons';
import { whenIdle } from '@app/core/idle';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { Place } from '@app/device/place';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { TrendingDemandsCardSlideComponent } from '@app/vemo/home/trending-demands-card-slide/trending-demands-card-slide.component';
import { HeaderComponent } from '@app/vemo/layouts/header/header.component';
import chevronForwardOutline from '@icons/chevron-forward-outline.svg';
import headsetOutline from '@icons/headset-outline.svg';
import navigateOutline from '@icons/navigate-outline.svg';
import { HomeChecks } from './checks/home-checks';
import { HomeDesk } from './desk/home-desk';
import { HomePrompts } from './home-prompts';
import { HomeRecords } from './home-records';
import { HomeSearchComponent } from './home-search.component';
import { HOME_STEPS } from './home-steps';
import { HomeTerms } from './home-terms';
import { HomeMoney } from './money/home-money';
import { loginStep, type NextStep, nextSteps, type Step, tasksStep } from './next-step';
import { HomeOffers } from './offers/home-offers';

/** How long the home may keep room for a next step that isn't known yet. */
const PATIENCE = 5000;

/** What waits for the business, how its money stands, and the ways into the market. */
@Component({
  selector: 'app-home-v1',
  standalone: false,
  templateUrl: './home-v1.page.html',
  styleUrl: './home-v1.page.scss',
  providers: [HomeRecords, HomePrompts, HomeTerms, HomeChecks, HomeDesk, HomeMoney, HomeOffers],
})
export class HomeV1Page implements OnInit, DoCheck, OnDestroy {
  readonly records = inject(HomeRecords);
  readonly prompts = inject(HomePrompts);
  readonly terms = inject(HomeTerms);
  readonly checks = inject(HomeChecks);
  readonly desk = inject(HomeDesk);
  readonly money = inject(HomeMoney);
  readonly offers = inject(HomeOffers);
  private readonly auth = inject(AuthService);
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);
  private readonly place = inject(Place);
  private readonly nav = inject(NavController);
  private readonly changes = inject(ChangeDetectorRef);

  @ViewChild(HeaderComponent) private readonly header?: HeaderComponent;
  @ViewChild(TrendingDemandsCardSlideComponent) readonly demands?: TrendingDemandsCardSlideComponent;
  @ViewChild(HomeSearchComponent) private readonly search?: HomeSearchComponent;

  /** False while a refresh runs. Then what waits for consent is asked for again. */
  tpaListDoRefresh = true;
  /** Everything that could be the next step is known; or there was none last time, so no room is kept for one. */
  isSettled = storage.text('homeNextStep') === 'none';
  /** The lower half is there too. It comes once the upper one stands, so that a cheap phone shows that sooner. */
  isWhole = false;

  private readonly watches = new Subscription();
  private timers: ReturnType<typeof setTimeout>[] = [];
  private isAway = false;
  private isGone = false;

  constructor() {
    addIcons({
      chevronForwardOutline,
      headsetOutline,
      navigateOutline,
    });
  }

  ngOnInit(): void {
    this.records.read();
    this.money.keepRoom();
    this.watches.add(
      this.util.isKycFormResume.subscribe(() => {
        this.checks.kycLoader = true;
        this.enter();
      }),
    );
    this.run('start');
    whenIdle(() => this.showRest());
    this.after(2000, () => this.run('later'));
    this.after(PATIENCE, () => this.rememberSteps());
  }
  private showRest(): void {
    if (this.isGone) return;
    this.isWhole = true;
    this.run('rest');
  }
  ngDoCheck(): void {
    this.isSettled ||= !this.desk.isLoading && !this.checks.isLoading;
  }
  ngOnDestroy(): void {
    this.isGone = true;
    this.watches.unsubscribe();
    this.timers.forEach(clearTimeout);
    for (const part of [this.checks, this.desk, this.money, this.offers]) part.stop();
  }

  ionViewWillEnter(): void {
    this.util.getStatusBar('#fff');
    this.util.getStatusBartextDark();
    this.header?.refresh();
    this.search?.play();
    if (this.isAway) this.run('back');
    this.isAway = false;
    this.enter();
  }
  /** Also while another page shows, when a KYC has gone on there. */
  private enter(): void {
    this.records.read();
    if (this.records.token) this.util.getBucketDetails();
    if (!this.records.snOrgProfile) return;
    if (!this.auth.checkAllowedTraderTypes(this.records.snOrgProfile.trader_type))
      return void this.nav.navigateRoot(`/${routingURL.WebAppNavigateModalPage}`);
    if (!this.isAway) this.prompts.enter();
    this.run('entry');
  }
  ionViewWillLeave(): void {
    this.isAway = true;
    this.prompts.leave();
    this.search?.rest();
    if (this.isSettled) this.rememberSteps();
  }
  /** The next start keeps room for a next step only if there was one. */
  private rememberSteps(): void {
    this.isSettled = true;
    storage.setText('homeNextStep', this.steps.length ? '' : 'none');
  }

  doRefresh(): void {
    this.tpaListDoRefresh = false;
    this.run('refresh');
    this.after(2000, () => (this.tpaListDoRefresh = true));
  }
  /** Has all lists of what waits load again, now. */
  renewWaiting(): void {
    this.tpaListDoRefresh = false;
    this.changes.detectChanges();
    this.tpaListDoRefresh = true;
  }

  private run(moment: keyof typeof HOME_STEPS): void {
    for (const step of HOME_STEPS[moment]) step(this);
  }
  private after(ms: number, work: () => void): void {
    this.timers.push(setTimeout(work, ms));
  }

  // Steps of the page itself

  /** Records that came not longer ago than this, in milliseconds, do. */
  async refreshRecords(age = 0): Promise<void> {
    // What is stored goes on serving when this fails.
    if (!this.web.isUserDataNew(age)) await this.auth.getOrgProfile().catch(() => undefined);
    this.records.read();
    this.header?.refresh();
  }
  /** Tells the platform once where the app was started. Nobody is asked for his place when it can't be sent anyway. */
  async getUserLocation(): Promise<void> {
    if (storage.text('locationStatus') === 'User denied Geolocation') return;
    try {
      const address = await this.place.networkAddress('carrier').catch(() => this.place.networkAddress('wifi'));
      const { latitude, longitude } = await this.place.find();
      this.userSession({ lat: latitude, long: longitude }, address.ip, address.subnet);
    } catch (failure) {
      if ((failure as Error).message === 'denied') storage.setText('locationStatus', 'User denied Geolocation');
      else console.debug('The start is not reported', failure);
    }
  }
  private userSession(location: { lat: number; long: number }, ipv4: string, ipv6: string): void {
    const { user_cred, organization, snOrgProfile } = this.records;
    const session = { userId: user_cred?._id, orgId: organization?._id, profileId: snOrgProfile?._id, location, ipv4, ipv6, userAgent: {} };
    this.web.getUserSession(session).subscribe({ error: () => undefined });
  }

  // Where the user goes from here

  readonly go = (page: RouteKey): void => void this.nav.navigateForward(`/${routingURL[page]}`);

  /** What there is to do, in words. The page puts the first into its one dark block. */
  get steps(): NextStep[] {
    const { pending_tasks: tasks, pendingContractCount: contracts, showDocExpired: papers } = this.desk;
    const steps = nextSteps({ isGuest: !this.records.token, tasks, contracts, papers, check: !!this.checks.nextCheck });
    return steps.map(step => this.inWords(step));
  }
  private inWords(step: Step): NextStep {
    switch (step) {
      case 'login':
        return loginStep(this.go);
      case 'tasks':
        return tasksStep(this.desk.pending_tasks, this.go);
      case 'contracts': {
        const count = this.desk.pendingContractCount;
        return {
          title: translate(count === 1 ? 'one-contract-needs-your-consent' : 'contracts-need-your-consent', { count }),
          text: translate('contracts-text'),
          button: translate('open-contracts'),
          open: () => this.go('ZgLoanDashboardPage'),
        };
      }
      case 'papers':
        return {
          title: translate('lender-wants-papers'),
          text: translate('lender-wants-papers-text'),
          button: translate('see-the-papers'),
          open: () => this.go('LoanDocumentCompleteList'),
        };
      case 'check':
        return this.checks.nextCheck!;
    }
  }
}
