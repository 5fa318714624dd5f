import {
  afterNextRender,
  Component,
  computed,
  inject,
  Injector,
  linkedSignal,
  type OnDestroy,
  type OnInit,
  signal,
  viewChild,
  viewChildren,
} from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Subscription } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { whenDrawn, whenIdle } from '@app/core/idle';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { AppLife } from '@app/device/app-life';
import { Place } from '@app/device/place';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { InTurnDirective, Turns } from '@app/ui/in-turn.directive';
import type { WaitingCards } from '@app/ui/waiting-cards';
import { TrendingDemandsCardSlideComponent } from '@app/vemo/home/trending-demands-card-slide/trending-demands-card-slide.component';
import { BusinessQrcardComponent } from '@app/vemo/my-services/business-qrcard/business-qrcard.component';
import { HeaderComponent } from '@app/vemo/layouts/header/header.component';
import { LoanInfoCardComponent } from '@app/zg-loan/loan-info-card/loan-info-card.component';
import { HomeChecks } from './checks/home-checks';
import { HomeDesk } from './desk/home-desk';
import { HomeMissed } from './home-missed';
import { HomePrompts } from './home-prompts';
import { HomeQuiet } from './home-quiet';
import { HomeRecords } from './home-records';
import { HomeSearchComponent } from './home-search.component';
import { HOME_STEPS } from './home-steps';
import { HomeTerms } from './home-terms';
import { HomeMoney } from './money/home-money';
import { lateStep, loginStep, type NextStep, nextSteps, type Step, tasksStep, unsureStep } from './next-step';
import { HomeOffers } from './offers/home-offers';
import { BaseModule } from '@app/ui/base.module';
import { DeliveryNoteListPage } from '../delivery-note/delivery-note-list/delivery-note-list.page';
import { HomeChecksComponent } from './checks/home-checks.component';
import { HomeManagerComponent } from './desk/home-manager.component';
import { HomeMoneyComponent } from './money/home-money.component';
import { HomeNextComponent } from './home-next.component';
import { HomePlacesComponent } from './home-places.component';
import { HomeSlidesComponent } from './offers/home-slides.component';
import { HomeTilesComponent } from './offers/home-tiles.component';
import { HomeVideosComponent } from './offers/home-videos.component';
import { IDNListPage } from '../IDN/idn-list/idn-list.page';
import { RefreshComponent } from '@app/ui/refresh.component';
import { ToComeComponent } from '@app/ui/to-come.component';
import { TpaListComponent } from '@app/tpa/tpa-list/tpa-list.component';

const NOTHING = { tasks: false, contracts: false, papers: false, news: false, check: false };

interface Outlook {
  /** What there is to do, in words. The page puts the first into its one dark block. */
  steps: NextStep[];
  /** All that could be due is known, failed to load, or took too long. */
  isKnown: boolean;
  greeting: 'waiting-for-you' | 'what-is-new' | 'welcome';
}

/** What waits for the business, how its money stands, and the ways into the market. */
@Component({
  selector: 'app-home-v1',
  imports: [
    BaseModule,
    BusinessQrcardComponent,
    DeliveryNoteListPage,
    HeaderComponent,
    HomeChecksComponent,
    HomeManagerComponent,
    HomeMoneyComponent,
    HomeNextComponent,
    HomePlacesComponent,
    HomeSearchComponent,
    HomeSlidesComponent,
    HomeTilesComponent,
    HomeVideosComponent,
    IDNListPage,
    InTurnDirective,
    LoanInfoCardComponent,
    RefreshComponent,
    ToComeComponent,
    TpaListComponent,
    TrendingDemandsCardSlideComponent,
  ],
  templateUrl: './home-v1.page.html',
  styleUrl: './home-v1.page.scss',
  providers: [Turns, HomeMissed, HomeRecords, HomePrompts, HomeTerms, HomeChecks, HomeDesk, HomeMoney, HomeOffers, HomeQuiet],
})
export class HomeV1Page implements OnInit, OnDestroy {
  readonly turns = inject(Turns);
  readonly missed = inject(HomeMissed);
  readonly records = inject(HomeRecords);
  readonly prompts = inject(HomePrompts);
  readonly terms = inject(HomeTerms);
  readonly checks = inject(HomeChecks);
  readonly desk = inject(HomeDesk);
  readonly money = inject(HomeMoney);
  readonly offers = inject(HomeOffers);
  readonly quiet = inject(HomeQuiet);
  private readonly auth = inject(AuthService);
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);
  private readonly place = inject(Place);
  private readonly nav = inject(NavController);
  private readonly injector = inject(Injector);
  private readonly life = inject(AppLife);

  private readonly header = viewChild(HeaderComponent);
  // By their names in the template: a class that they only extend finds none.
  private readonly waiting = viewChildren<WaitingCards>('consents, notes, deliveries, loans');
  private readonly consents = viewChild(TpaListComponent);
  readonly demands = viewChild(TrendingDemandsCardSlideComponent);
  readonly sellerLoans = viewChild(LoanInfoCardComponent);
  readonly card = viewChild(BusinessQrcardComponent);
  private readonly search = viewChild(HomeSearchComponent);

  /** False while a refresh runs. Then what waits for consent is asked for again. */
  readonly tpaListDoRefresh = signal(true);
  /** What stands below the next step and the ways into the market. It comes once those are drawn: a cheap phone shows them sooner. */
  readonly hasMore = signal(false);
  /** The lower half is there too, as soon as nothing more urgent is to do. */
  readonly hasRest = signal(false);
  readonly outlook = computed(() => this.findSteps());
  /** What was once known goes on showing while it is asked for again. */
  private readonly known = linkedSignal<typeof NOTHING, typeof NOTHING>({
    source: () => ({
      tasks: !this.desk.isLoading,
      contracts: !this.desk.isLoadingContracts,
      papers: !this.desk.isLoadingPapers,
      news: !this.quiet.isLoading,
      check: this.hasMore() && !this.checks.isLoading,
    }),
    computation: (now, before) => {
      const was = before?.value ?? NOTHING;
      return {
        tasks: was.tasks || now.tasks,
        contracts: was.contracts || now.contracts,
        papers: was.papers || now.papers,
        news: was.news || now.news,
        check: was.check || now.check,
      };
    },
  });

  private readonly watches = new Subscription();
  private timers: ReturnType<typeof setTimeout>[] = [];
  private isAway = false;
  /** Money has moved since the home was read. */
  private isOutdated = false;
  /** As a business that the app serves. */
  private isEntered = false;
  private isGone = false;

  ngOnInit(): void {
    this.records.read();
    this.money.keepRoom();
    this.watches.add(
      this.util.isKycFormResume.subscribe(() => {
        this.checks.kycLoader = true;
        this.enter();
      }),
    );
    this.watches.add(this.util.isVirtualPage.subscribe(() => this.forgetMoney()));
    // Much may have come while the phone lay aside with the home open.
    this.watches.add(this.life.resumed.subscribe(() => !this.isAway && this.begin(true)));
    this.beginToLook();
    this.run('start');
    whenDrawn(() => this.showMore());
    this.after(2000, () => this.run('later'));
  }
  private beginToLook(): void {
    this.known.set(NOTHING);
    this.turns.wait();
  }
  private forgetMoney(): void {
    this.money.forget();
    this.desk.lateRepayments.set(undefined);
    this.quiet.turns.set([]);
    this.isOutdated = true;
  }
  private lookAgain(): void {
    this.beginToLook();
    this.run('back');
    this.run('entry');
  }
  private showMore(): void {
    if (this.isGone) return;
    this.hasMore.set(true);
    this.run('drawn');
    if (this.isEntered) this.run('entry');
    whenIdle(() => this.showRest());
  }
  private showRest(): void {
    if (this.isGone) return;
    this.hasRest.set(true);
    this.run('rest');
  }
  ngOnDestroy(): void {
    this.isGone = true;
    this.watches.unsubscribe();
    this.timers.forEach(clearTimeout);
    for (const part of [this.checks, this.desk, this.money, this.offers, this.quiet]) part.stop();
  }

  ionViewWillEnter(): void {
    this.search()?.play();
    this.begin(this.isAway);
  }
  private begin(isBack: boolean): void {
    this.header()?.refresh();
    this.waiting().forEach(list => list.begin());
    // The turns go by what the lists show now.
    if (isBack) afterNextRender(() => this.comeBack(), { injector: this.injector });
    else this.turns.begin();
    this.isAway = false;
    this.enter();
  }
  private comeBack(): void {
    this.turns.begin();
    if (this.isOutdated) this.beginToLook();
    this.isOutdated = false;
    this.run('back');
  }
  ionViewDidEnter(): void {
    if (this.auth.hasToken()) this.auth.openWanted();
  }
  /** Also while another page shows, when a KYC has gone on there. */
  private enter(): void {
    this.records.read();
    if (this.records.token()) whenDrawn(() => this.util.getBucketDetails());
    const { snOrgProfile } = this.records;
    if (!snOrgProfile) return this.money.yourMoney();
    if (!this.auth.isServed(snOrgProfile))
      return void this.nav.navigateRoot(`/${routingURL.WebAppNavigateModalPage}`, { replaceUrl: true });
    if (!this.isAway) this.prompts.enter();
    this.isEntered = true;
    if (this.hasMore()) this.run('entry');
  }
  ionViewWillLeave(): void {
    this.isAway = true;
    this.prompts.leave();
    this.search()?.rest();
  }
  doRefresh(): void {
    this.turns.renew();
    this.tpaListDoRefresh.set(false);
    if (this.records.token()) this.util.getBucketDetails();
    this.run('refresh');
    this.after(2000, () => this.tpaListDoRefresh.set(true));
  }
  /** Has all lists of what waits load again, now. */
  renewWaiting(): void {
    for (const list of this.waiting()) list.load();
  }

  /** A task was dealt with on the home itself: others wait now, and what it was about is no longer news. */
  answered(how: 'answered' | 'read'): void {
    if (how === 'answered') this.desk.dropTask();
    this.desk.getPendingTasks();
    if (this.records.token()) this.quiet.load();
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
    this.header()?.refresh();
  }
  /** Tells the platform once where the app was started. Nobody is asked for their place when it can't be sent anyway. */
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
    const who = { userId: user_cred()?._id, orgId: organization()?._id, profileId: snOrgProfile?._id };
    const session = { ...who, location, ipv4, ipv6, userAgent: {} };
    this.web.getUserSession(session).subscribe({ error: () => undefined });
  }

  // Where the user goes from here

  readonly go = (page: RouteKey): void => void this.nav.navigateForward(`/${routingURL[page]}`);

  private findSteps(): Outlook {
    const { desk, checks } = this;
    const [known, isLate] = [this.known(), this.turns.isLate()];
    const when = <T>(isKnown: boolean, value: T) => (isKnown || isLate ? value : undefined);
    const [turns, asked] = [this.quiet.turnsOf('now'), this.quiet.turnsOf('open')];
    const { steps: due, isWhole: isComplete } = nextSteps({
      isGuest: !this.records.token(),
      tasks: desk.pending_tasks || when(known.tasks, 0),
      late: when(known.contracts, !!desk.lateRepayments()),
      contracts: when(known.contracts, desk.pendingContractCount()),
      papers: when(known.papers, desk.showDocExpired()),
      turns: when(known.news, !!turns.length),
      news: when(known.news, this.quiet.hasNews),
      check: when(known.check, !!checks.nextCheck),
      asked: when(known.news, !!asked.length),
    });
    // News leads when nothing more urgent does; it is no further task, which mostly stands there already.
    const steps = due.filter((step, i) => step !== 'news' || !i);
    const isQuiet = isComplete && !steps.length;
    const isWhole = isComplete && (!isQuiet || this.quiet.isKnown || isLate);
    const isKnown = Object.values(known).every(Boolean);
    const isSure = isKnown && !desk.isUnsure && !this.quiet.isUnsure();
    const quiet = () => (isSure ? this.quiet.step : unsureStep(() => this.lookAgain()));
    // A trade that has time still comes before what is only good for the business itself.
    const begun = steps[0] === 'check' ? this.quiet.turnsOf('later').slice(0, 1) : [];
    const all = [...begun, ...steps.flatMap(step => (step === 'turns' ? turns : step === 'asked' ? asked : this.inWords(step)))];
    // What is up to the user may be news, too.
    const once = all.filter(({ path }, i) => !path || all.findIndex(other => other.path === path) === i);
    return {
      steps: isQuiet && isWhole ? [quiet()] : once,
      isKnown: isKnown || isLate,
      greeting: steps[0] === 'news' ? 'what-is-new' : steps.length ? 'waiting-for-you' : 'welcome',
    };
  }
  private inWords(step: Exclude<Step, 'turns' | 'asked'>): NextStep {
    switch (step) {
      case 'login':
        return loginStep(this.go);
      case 'tasks': {
        const { pending_tasks, onlyTask } = this.desk;
        const tasks = tasksStep(pending_tasks, this.go, onlyTask);
        if (!onlyTask) return tasks;
        const { path } = tasks;
        const open = () => (path ? this.nav.navigateForward(path) : this.consents()?.naviagteToGive('document', onlyTask));
        return { ...tasks, button: translate('see-details'), open };
      }
      case 'late':
        return lateStep(this.desk.lateRepayments()!, this.go);
      case 'contracts': {
        const count = this.desk.pendingContractCount();
        return {
          title: translate(count === 1 ? 'one-contract-needs-your-consent' : 'contracts-need-your-consent', { count }),
          text: translate('contracts-text'),
          button: translate('open-contracts'),
          open: () => this.go('ZgLoanDashboardPage'),
        };
      }
      case 'papers': {
        const isUnsigned = this.desk.isUnsigned();
        return {
          title: translate(isUnsigned ? 'sign-for-credit' : 'lender-wants-papers'),
          text: translate(isUnsigned ? 'sign-for-credit-text' : 'lender-wants-papers-text'),
          button: translate(isUnsigned ? 'see-what-to-sign' : 'see-the-papers'),
          open: () => this.go('LoanDocumentCompleteList'),
        };
      }
      case 'news':
        return this.quiet.step;
      case 'check':
        return this.checks.nextCheck!;
    }
  }
}
