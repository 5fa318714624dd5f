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
import { PhoneLocation } from '@app/device/phone-location';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { InTurnDirective, PageParts } from '@app/ui/in-turn.directive';
import type { TaskCards } from '@app/ui/task-cards';
import { TrendingDemandsCardSlideComponent } from '@app/vemo/home/trending-demands-card-slide/trending-demands-card-slide.component';
import { BusinessQrcardComponent } from '@app/vemo/my-services/business-qrcard/business-qrcard.component';
import { HeaderComponent } from '@app/vemo/layouts/header/header.component';
import { LoanInfoCardComponent } from '@app/zg-loan/loan-info-card/loan-info-card.component';
import { HomeChecks } from './checks/home-checks';
import { HomeTasks } from './desk/home-tasks';
import { HomeRetries } from './home-retries';
import { HomePrompts } from './home-prompts';
import { HomeSuggestions } from './home-suggestions';
import { HomeRecords } from './home-records';
import { HomeSearchComponent } from './home-search.component';
import { HOME_LOADERS } from './home-loaders';
import { HomeTerms } from './home-terms';
import { HomeMoney } from './money/home-money';
import { lateStep, loginStep, type NextStep, nextSteps, type StepKind, tasksStep, loadFailedStep } from './next-step';
import { HomeOffers } from './offers/home-offers';
import { BaseModule } from '@app/ui/base.module';
import { DeliveryNoteListPage } from '../delivery-note/delivery-note-list/delivery-note-list.page';
import { HomeChecksComponent } from './checks/home-checks.component';
import { HomeManagerComponent } from './desk/home-manager.component';
import { HomeMoneyComponent } from './money/home-money.component';
import { HomeNextComponent } from './home-next.component';
import { HomeMarketLinksComponent } from './home-market-links.component';
import { HomeSlidesComponent } from './offers/home-slides.component';
import { HomeTilesComponent } from './offers/home-tiles.component';
import { HomeVideosComponent } from './offers/home-videos.component';
import { IDNListPage } from '../IDN/idn-list/idn-list.page';
import { RefreshComponent } from '@app/ui/refresh.component';
import { ToComeComponent } from '@app/ui/to-come.component';
import { TpaListComponent } from '@app/tpa/tpa-list/tpa-list.component';

const NOTHING_LOADED = { tasks: false, contracts: false, papers: false, news: false, check: false };

interface DueSteps {
  /** What the user has to do. The first step shows in the dark block at the top. */
  steps: NextStep[];
  /** All data about due steps has loaded, failed or taken too long. */
  isReady: boolean;
  greeting: 'waiting-for-you' | 'what-is-new' | 'your-business';
}

function greetingFor(firstStep: StepKind | undefined): DueSteps['greeting'] {
  if (!firstStep) return 'your-business';
  return firstStep === 'news' ? 'what-is-new' : 'waiting-for-you';
}

/** The home: the next steps and the money of the business, and the links to the market. */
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
    HomeMarketLinksComponent,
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
  providers: [PageParts, HomeRetries, HomeRecords, HomePrompts, HomeTerms, HomeChecks, HomeTasks, HomeMoney, HomeOffers, HomeSuggestions],
})
export class HomeV1Page implements OnInit, OnDestroy {
  readonly pageParts = inject(PageParts);
  readonly retries = inject(HomeRetries);
  readonly records = inject(HomeRecords);
  readonly prompts = inject(HomePrompts);
  readonly terms = inject(HomeTerms);
  readonly checks = inject(HomeChecks);
  readonly tasks = inject(HomeTasks);
  readonly money = inject(HomeMoney);
  readonly offers = inject(HomeOffers);
  readonly suggestions = inject(HomeSuggestions);
  private readonly auth = inject(AuthService);
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);
  private readonly place = inject(PhoneLocation);
  private readonly nav = inject(NavController);
  private readonly injector = inject(Injector);
  private readonly life = inject(AppLife);

  private readonly header = viewChild(HeaderComponent);
  // Queried by template names, since Angular finds no component by the base class that it extends.
  private readonly taskLists = viewChildren<TaskCards>('consents, notes, deliveries, loans');
  private readonly consents = viewChild(TpaListComponent);
  readonly demands = viewChild(TrendingDemandsCardSlideComponent);
  readonly sellerLoans = viewChild(LoanInfoCardComponent);
  readonly card = viewChild(BusinessQrcardComponent);
  private readonly search = viewChild(HomeSearchComponent);

  /** False during a refresh. When it turns true again, the lists of tasks reload. */
  readonly tpaListDoRefresh = signal(true);
  /** The content below the next step and the market buttons. It renders after them, so that cheap phones show those sooner. */
  readonly isMiddleShown = signal(false);
  /** The lower half of the page, which renders once the browser is idle. */
  readonly isBottomShown = signal(false);
  readonly dueSteps = computed(() => this.findSteps());
  /** One banner scrolls to the money card, which not everybody has. */
  readonly adBanners = computed(() => this.offers.adBanners().filter(({ link_type }) => link_type !== 'Scroll' || this.money.showCard()));
  /** Which data has loaded at least once. It stays visible while it reloads. */
  private readonly loaded = linkedSignal<typeof NOTHING_LOADED, typeof NOTHING_LOADED>({
    source: () => ({
      tasks: !this.tasks.isLoading,
      contracts: !this.tasks.isLoadingContracts,
      papers: !this.tasks.isLoadingPapers,
      news: !this.suggestions.isLoading,
      check: this.isMiddleShown() && !this.checks.isLoading,
    }),
    computation: (now, before) => {
      const was = before?.value ?? NOTHING_LOADED;
      return {
        tasks: was.tasks || now.tasks,
        contracts: was.contracts || now.contracts,
        papers: was.papers || now.papers,
        news: was.news || now.news,
        check: was.check || now.check,
      };
    },
  });

  private readonly subscriptions = new Subscription();
  private timers: ReturnType<typeof setTimeout>[] = [];
  private isAway = false;
  /** Money has moved since the home last loaded, so what its steps say is hidden until they have reloaded. */
  readonly isOutdated = signal(false);
  /** The app supports the business that has opened the home. */
  private isSupported = false;
  private isDestroyed = false;

  ngOnInit(): void {
    this.records.read();
    this.money.restoreLastVisit();
    this.subscriptions.add(
      this.util.isKycFormResume.subscribe(() => {
        this.checks.kycLoader = true;
        this.enter();
      }),
    );
    this.subscriptions.add(this.util.isVirtualPage.subscribe(() => this.clearMoney()));
    // The home may have been open for hours while the phone was asleep.
    this.subscriptions.add(this.life.resumed.subscribe(() => !this.isAway && this.startVisit(true)));
    this.resetLoaded();
    this.run('start');
    whenDrawn(() => this.showMiddle());
    this.after(2000, () => this.run('later'));
  }
  private resetLoaded(): void {
    this.loaded.set(NOTHING_LOADED);
    this.pageParts.startLoading();
  }
  private clearMoney(): void {
    this.money.clearRows();
    this.tasks.firstTask.set(undefined);
    for (const list of this.taskLists()) list.restart();
    this.isOutdated.set(true);
    // Only a modal lies over the home, so no return will reload it.
    if (!this.isAway) this.startVisit(true);
  }
  private reloadSteps(): void {
    this.resetLoaded();
    this.run('back');
    this.run('entry');
  }
  private showMiddle(): void {
    if (this.isDestroyed) return;
    this.isMiddleShown.set(true);
    this.run('drawn');
    if (this.isSupported) this.run('entry');
    whenIdle(() => this.showBottom());
  }
  private showBottom(): void {
    if (this.isDestroyed) return;
    this.isBottomShown.set(true);
    this.run('rest');
  }
  ngOnDestroy(): void {
    this.isDestroyed = true;
    this.subscriptions.unsubscribe();
    this.timers.forEach(clearTimeout);
    for (const part of [this.checks, this.tasks, this.money, this.offers, this.suggestions]) part.stop();
  }

  ionViewWillEnter(): void {
    this.search()?.play();
    this.startVisit(this.isAway);
  }
  private startVisit(isBack: boolean): void {
    this.header()?.refresh();
    this.taskLists().forEach(list => list.startVisit());
    // The place of each part depends on what the lists show, so they must render first.
    if (isBack) afterNextRender(() => this.comeBack(), { injector: this.injector });
    else this.pageParts.startVisit();
    this.isAway = false;
    this.enter();
  }
  private comeBack(): void {
    this.pageParts.startVisit();
    if (this.isOutdated()) {
      this.tasks.lateRepayments.set(undefined);
      this.suggestions.tradeTasks.set([]);
      this.loaded.update(loaded => ({ ...loaded, tasks: false, contracts: false, news: false }));
      this.pageParts.startLoading();
      this.isOutdated.set(false);
    }
    this.run('back');
  }
  ionViewDidEnter(): void {
    if (this.auth.hasToken()) this.auth.openRememberedPage();
  }
  /** Also runs while another page is open, when the user has continued their KYC there. */
  private enter(): void {
    this.records.read();
    if (this.records.token()) whenDrawn(() => this.util.getBucketDetails());
    const { snOrgProfile } = this.records;
    if (!snOrgProfile) return this.money.yourMoney();
    if (!this.auth.isServed(snOrgProfile))
      return void this.nav.navigateRoot(`/${routingURL.WebAppNavigateModalPage}`, { replaceUrl: true });
    if (!this.isAway) this.prompts.enter();
    this.isSupported = true;
    if (this.isMiddleShown()) this.run('entry');
  }
  ionViewWillLeave(): void {
    this.isAway = true;
    this.prompts.leave();
    this.search()?.pause();
  }
  doRefresh(): void {
    this.pageParts.allowNewParts();
    this.tpaListDoRefresh.set(false);
    if (this.records.token()) this.util.getBucketDetails();
    this.run('refresh');
    this.after(2000, () => this.tpaListDoRefresh.set(true));
  }
  reloadTaskLists(): void {
    for (const list of this.taskLists()) list.load();
  }

  /** The user has handled a task on the home itself. The other tasks reload, and the news, which may be about that task. */
  onTaskChange(change: 'answered' | 'read'): void {
    if (change === 'answered') {
      this.tasks.dropTask();
      // A guaranteed order brings a contract.
      this.tasks.contractTransactionHistory();
    }
    this.tasks.getPendingTasks();
    if (this.records.token()) this.suggestions.load();
  }

  private run(moment: keyof typeof HOME_LOADERS): void {
    for (const step of HOME_LOADERS[moment]) step(this);
  }
  private after(ms: number, work: () => void): void {
    this.timers.push(setTimeout(work, ms));
  }

  // The user's records and location

  /** Reloads the records of the user and their business, unless they have loaded within the last `age` milliseconds. */
  async refreshRecords(age = 0): Promise<void> {
    // If this fails, the stored records stay in use.
    if (!this.web.isUserDataNew(age)) await this.auth.getOrgProfile().catch(() => undefined);
    this.records.read();
    this.header()?.refresh();
  }
  /** Reports where the app was started. Asks for the location only if the network address, which the report needs, can be read. */
  async getUserLocation(): Promise<void> {
    if (storage.text('locationStatus') === 'User denied Geolocation') return;
    try {
      const address = await this.place.networkAddress('carrier').catch(() => this.place.networkAddress('wifi'));
      const { latitude, longitude } = await this.place.getPosition();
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

  // Navigation

  readonly go = (page: RouteKey): void => void this.nav.navigateForward(`/${routingURL[page]}`);

  private findSteps(): DueSteps {
    const { tasks, checks, suggestions } = this;
    const loaded = this.loaded();
    const isTimeUp = this.pageParts.isTimeUp();
    // Undefined while the data is loading. Once the time is up, what is known so far counts.
    const when = <T>(isLoaded: boolean, value: T) => (isLoaded || isTimeUp ? value : undefined);
    const urgentTrades = suggestions.tradeSteps('now');
    const openTrades = suggestions.tradeSteps('open');
    const { steps: due, isFinal } = nextSteps({
      isGuest: !this.records.token(),
      tasks: tasks.pending_tasks || when(loaded.tasks, 0),
      late: when(loaded.contracts, !!tasks.lateRepayments()),
      contracts: when(loaded.contracts, tasks.pendingContractCount()),
      papers: when(loaded.papers, tasks.showDocExpired()),
      urgentTrades: when(loaded.news, !!urgentTrades.length),
      news: when(loaded.news, suggestions.hasNews),
      check: when(loaded.check, !!checks.nextCheck),
      openTrades: when(loaded.news, !!openTrades.length),
    });
    // News shows only as the first step. Further down it would mostly repeat a task.
    const steps = due.filter((step, i) => step !== 'news' || i === 0);
    const hasLoaded = Object.values(loaded).every(Boolean);
    const result = { isReady: hasLoaded || isTimeUp, greeting: greetingFor(steps[0]) };

    const isNothingDue = isFinal && !steps.length;
    if (isNothingDue && (suggestions.isReady || isTimeUp)) {
      const isSure = hasLoaded && !tasks.hasFailed && !suggestions.hasFailed();
      return { ...result, steps: [isSure ? suggestions.step : loadFailedStep(() => this.reloadSteps())] };
    }

    const all = steps.flatMap(step => {
      if (step === 'urgentTrades') return urgentTrades;
      if (step === 'openTrades') return openTrades;
      // A trade comes before a missing check even if it isn't urgent, since a check only helps the business itself.
      if (step === 'check') return [...suggestions.tradeSteps('later').slice(0, 1), this.toNextStep(step)];
      return this.toNextStep(step);
    });
    // Leaves out the steps of a trade that the only task or the news is about already.
    const told = all.filter((step, i) => step.isTasks || (i === 0 && steps[0] === 'news'));
    return { ...result, steps: all.filter(step => !step.path || told.includes(step) || !told.some(({ path }) => path === step.path)) };
  }
  private toNextStep(step: Exclude<StepKind, 'urgentTrades' | 'openTrades'>): NextStep {
    switch (step) {
      case 'login':
        return loginStep(this.go);
      case 'tasks': {
        const { pending_tasks, onlyTask } = this.tasks;
        const tasks = tasksStep(pending_tasks, this.go, onlyTask);
        if (!onlyTask) return tasks;
        const { path } = tasks;
        const open = async () => {
          if (path) return this.nav.navigateForward(path);
          await this.consents()?.naviagteToGive('document', onlyTask);
          // It may have been a debit note, which has a list of its own.
          return this.reloadTaskLists();
        };
        return { ...tasks, button: translate('see-details'), open };
      }
      case 'late':
        return lateStep(this.tasks.lateRepayments()!, this.go);
      case 'contracts': {
        const count = this.tasks.pendingContractCount();
        return {
          title: translate(count === 1 ? 'one-lender-offer' : 'lender-offers', { count }),
          text: translate('lender-offers-text'),
          button: translate('see-the-offers'),
          open: () => this.go('ZgLoanDashboardPage'),
        };
      }
      case 'papers': {
        const isUnsigned = this.tasks.isUnsigned();
        return {
          title: translate(isUnsigned ? 'sign-for-credit' : 'lender-wants-papers'),
          text: translate(isUnsigned ? 'sign-for-credit-text' : 'lender-wants-papers-text'),
          button: translate(isUnsigned ? 'see-what-to-sign' : 'see-the-papers'),
          open: () => this.go('LoanDocumentCompleteList'),
        };
      }
      case 'news':
        return this.suggestions.step;
      case 'check':
        return this.checks.nextCheck!;
    }
  }
}
