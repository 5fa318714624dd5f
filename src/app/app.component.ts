import { Component, computed, inject, Injector, type OnDestroy, type OnInit, signal, viewChild } from '@angular/core';
import { Location } from '@angular/common';
import { NavigationEnd, NavigationError, ResolveEnd, Router } from '@angular/router';
import { IonApp } from '@ionic/angular/ion-app';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom, retry, Subscription, timer } from 'rxjs';
import { environment } from '@env';
import { AuthService } from '@app/auth/auth.service';
import { NotLoaded, reloadAppAt } from '@app/core/load-part';
import { Draft } from '@app/core/draft';
import { whenIdle } from '@app/core/idle';
import { INDIA } from '@app/core/ids';
import { OtherWindow } from '@app/core/other-window';
import { Overlays } from '@app/core/overlays';
import { QuietPreloading } from '@app/core/quiet-preloading';
import { storage } from '@app/core/storage';
import { language, translate, storeHostedWords } from '@app/core/words';
import { AppLife, BACK_PRIORITY } from '@app/device/app-life';
import { DeepLinks } from '@app/device/deep-links';
import { Network } from '@app/device/network';
import { isNativeApp, PhoneInfo } from '@app/device/phone';
import { GREEN, StatusBar } from '@app/device/status-bar';
import { UsageStatistics } from '@app/device/usage-statistics';
import type { Word } from '@app/records/lists';
import { ChatService } from '@app/services/chat.service';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { Terms } from '@app/services/terms.service';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { WebService } from '@app/services/web.service';
import { linkTarget } from './app.links';

/** How long the start screen may cover the first page, in milliseconds. */
const START_TIMEOUT = 2500;
const SIGN_IN_PAGES = [routingURL.LandingPagePage, routingURL.LoginPage].map(path => `/${path}`);
const after = (ms: number) => new Promise<void>(done => setTimeout(done, ms));

/** Starts the app, keeps the session's records up to date and watches the network. It exists as long as the app runs. */
@Component({
  selector: 'app-root',
  imports: [IonApp, IonRouterOutlet],
  templateUrl: './app.component.html',
  styleUrl: './app.component.scss',
})
export class AppComponent implements OnInit, OnDestroy {
  readonly outlet = viewChild.required(IonRouterOutlet);

  private readonly util = inject(UtilService);
  private readonly auth = inject(AuthService);
  private readonly chat = inject(ChatService);
  private readonly web = inject(WebService);
  private readonly voriz = inject(VorizApiService);
  private readonly terms = inject(Terms);
  private readonly _aws = inject(AwsEventService);
  private readonly nav = inject(NavController);
  private readonly router = inject(Router);
  private readonly location = inject(Location);
  private readonly overlays = inject(Overlays);
  private readonly preloading = inject(QuietPreloading);
  private readonly life = inject(AppLife);
  private readonly network = inject(Network);
  private readonly phone = inject(PhoneInfo);
  private readonly links = inject(DeepLinks);
  private readonly statistics = inject(UsageStatistics);
  private readonly statusBar = inject(StatusBar);
  private readonly injector = inject(Injector);
  private readonly subscriptions = new Subscription();

  translateList: Word[] = [];
  /** The current page is about a loan, so the footer names the partner behind it. */
  readonly showDiv = signal(false);
  readonly translate = translate;
  readonly isIndiaOrg = computed(() => storage.record('organization')?.organization_country?._id === INDIA);
  private version = '';
  readonly isStarting = signal(true);

  private readonly startAddress = document.URL;
  private resolveFirstPage!: () => void;
  private readonly firstPage = new Promise<void>(done => (this.resolveFirstPage = done));
  private readonly started = Promise.race([this.firstPage, after(START_TIMEOUT)]);

  constructor() {
    this.subscriptions.add(this.router.events.subscribe(event => this.onRouterEvent(event)));
    void this.initializeApp();
    void this.presentLoading();
    this.subscriptions.add(this.network.lost.subscribe(() => void this.overlays.modal('NoInternetPage')));
    if (!storage.has('userMode')) storage.setText('userMode', 'Direct');
    document.documentElement.lang = language();
    this.subscriptions.add(this.life.resumed.subscribe(() => void this.getUserDataByRealm()));
    this.subscriptions.add(inject(OtherWindow).watch.subscribe());
    this.subscriptions.add(this.overlays.notLoaded.subscribe(() => this.showNotOpenedToast()));
  }

  /** Requests what the first page doesn't need only after that page is shown. */
  async ngOnInit(): Promise<void> {
    await this.started;
    this.getTranslate();
    this.terms.address().subscribe({ error: () => undefined });
  }

  ngOnDestroy(): void {
    this.subscriptions.unsubscribe();
    this.chat.closeSocketConnection();
  }

  async initializeApp(): Promise<void> {
    if (this.auth.hasToken()) this.chat.enableSocketConnection();
    void this.getUserDataByRealm();
    if (isNativeApp()) void this.checkVersion().catch(() => undefined);

    this.statusBar.setColour(GREEN);
    await this.openFirstPage();
    this.setupDeepLinks();
    this.subscriptions.add(this.life.onBack(BACK_PRIORITY.noPage, () => this.backFromFirstPage()));
    this.subscriptions.add(this.life.onBack(BACK_PRIORITY.loadingPage, next => this.cancelNavigation(next)));
    if (isNativeApp()) void this.initializeClarity();
    this.statistics.count(environment.pixel_id);
    whenIdle(() => void this.sendUnsentMessages().catch(() => undefined));
  }

  /** Sends chat messages that were written without a network, even if the user doesn't open a chat now. */
  private async sendUnsentMessages(): Promise<void> {
    if (!this.auth.hasToken() || !new Draft('ChatDetailPage').read()) return;
    const { ChatOutbox } = await import('@app/vemo/chat/chat-outbox');
    this.injector.get(ChatOutbox).attachSocket();
  }

  /** Removes the start screen once there is something to see. */
  async presentLoading(): Promise<void> {
    await this.started;
    this.isStarting.set(false);
    void this.life.hideSplash();
  }

  /** A page is visible, so the others can be preloaded. */
  pageShown(): void {
    this.resolveFirstPage();
    this.preloading.start();
  }

  /** Opens the page in the address, as after the return from a partner's page. Otherwise opens the home or the landing page. */
  private async openFirstPage(): Promise<void> {
    this.router.setUpLocationChangeListener();
    // The landing page would redirect signed-in users anyway.
    const start = this.auth.hasToken() ? routingURL.HomePage : routingURL.LandingPagePage;
    const asked = this.location.path(true) || `/${start}`;
    await this.router.navigateByUrl(asked, { replaceUrl: true });
    // If the first page could not be opened, falls back to the landing page, unless the user has already gone on.
    if (!this.router.navigated && !this.router.currentNavigation())
      await this.router.navigateByUrl(`/${routingURL.LandingPagePage}`, { replaceUrl: true });
  }

  private onRouterEvent(event: unknown): void {
    if (event instanceof ResolveEnd) {
      // The next page is about to show.
      let route = event.state.root;
      while (route.firstChild) route = route.firstChild;
      this.statusBar.showFor(route.data['page']);
    } else if (event instanceof NavigationEnd) {
      this.showDiv.set(event.urlAfterRedirects.includes('/zg-loan') || event.urlAfterRedirects.includes('/bnpl/'));
      // On these pages the session has ended or a guest has to log in, so nothing may lie above them.
      if (SIGN_IN_PAGES.includes(event.urlAfterRedirects.split('?')[0])) this.overlays.closeAll();
    } else if (event instanceof NavigationError) {
      // Error 4002 is a wrong link to a page that doesn't exist. Any other error means that the page could not be loaded.
      if ((event.error as { code?: number } | undefined)?.code === 4002) return console.warn('No page at', event.url);
      void this.onNavigationError(event);
    }
  }

  private showNotOpenedToast(): void {
    void this.util.presentToast(translate('This page could not be opened. Check your connection and try again.'));
  }
  private async onNavigationError({ url, error }: NavigationError): Promise<void> {
    if (!(error instanceof NotLoaded)) console.error('The page could not be opened', error);
    else if (this.router.navigated && (await reloadAppAt(this.location.prepareExternalUrl(url)))) return;
    this.showNotOpenedToast();
  }

  /** Reloads the user's records if the sign-in was completed. The first page shows the stored ones. */
  async getUserDataByRealm(): Promise<void> {
    await this.started;
    if (this.auth.hasToken() && storage.record('organization')?._id && storage.record('sn-org-profile')?._id) this.util.getUserData();
  }

  getTranslate(): void {
    // Until the list arrives, the app uses its own texts, overridden by the list of the last start.
    const list = this.voriz.getTranslate().pipe(retry({ delay: (_, times) => timer(Math.min(5 * 2 ** times, 300) * 1000) }));
    this.subscriptions.add(
      list.subscribe(words => {
        if (!Array.isArray(words)) return;
        this.translateList = words;
        storeHostedWords(words);
      }),
    );
  }

  private async checkVersion(): Promise<void> {
    this.version = await this.phone.version();
    const { name, platform, id } = await this.phone.describe();
    const { version } = this;
    storage.setText('appVersion', version);
    storage.setText('deviceName', name);
    storage.setText('platform', platform);
    storage.setText('deviceId', id);
    const offered = await firstValueFrom(this.web.getAppVersion({ device: 'mobile', os: platform, version }));
    if (offered.available_version_no !== version && offered.is_mandatory) this.appVersionAlert(offered.update_location);
  }
  appVersionAlert(appLink: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Pop_up_action, { sourcePage: 'App Component', userAction: 'Tap on App Version  Update' });
    void this.overlays.dialog('AppVersionUpdatePopupComponent', appLink, { disableClose: true });
  }

  setupDeepLinks(): void {
    this.subscriptions.add(this.links.opened(this.startAddress).subscribe(link => void this.follow(link)));
  }
  private async follow(link: URL): Promise<void> {
    const target = await linkTarget(link, async id => this.web.getOrgNameById(id));
    if (target) await this.nav.navigateForward(target.commands, { queryParams: target.queryParams });
  }

  async initializeClarity(): Promise<void> {
    try {
      console.log('Clarity initialized successfully: ' + (await this.statistics.record(environment.clarity_project_id)));
    } catch (failure) {
      console.error('Clarity initialization failed: ' + (failure as Error).message);
    }
  }

  /** Going back while the next page is still loading cancels that navigation. */
  private cancelNavigation(next: () => void): void {
    const coming = this.router.currentNavigation();
    if (coming) coming.abort();
    else next();
  }
  /** Handles the back button when there is no previous page. Otherwise the router goes back by itself. */
  private backFromFirstPage(): void {
    if (this.outlet().canGoBack()) return;
    const isStartPage = [routingURL.HomePage, routingURL.LandingPagePage].some(path => this.router.url.split('?')[0] === `/${path}`);
    if (isStartPage) void this.life.sendToBackground();
    else void this.nav.navigateRoot(`/${routingURL.HomePage}`);
  }
}
