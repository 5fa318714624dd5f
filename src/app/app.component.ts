import { Component, inject, Injector, type OnDestroy, type OnInit, signal, viewChild } from '@angular/core';
import { Location } from '@angular/common';
import { NavigationEnd, NavigationError, ResolveEnd, Router } from '@angular/router';
import { IonApp } from '@ionic/angular/ion-app';
import { IonRouterOutlet } from '@ionic/angular/ion-router-outlet';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom, retry, Subscription, timer } from 'rxjs';
import { environment } from '@env';
import { AuthService } from '@app/auth/auth.service';
import { NotLoaded, startAnew } from '@app/core/app-files';
import { Draft } from '@app/core/draft';
import { whenIdle } from '@app/core/idle';
import { INDIA } from '@app/core/ids';
import { OtherWindow } from '@app/core/other-window';
import { Overlays } from '@app/core/overlays';
import { QuietPreloading } from '@app/core/quiet-preloading';
import { storage } from '@app/core/storage';
import { language, translate, useHostedWords } from '@app/core/words';
import { AppLife, BACK } from '@app/device/app-life';
import { DeepLinks } from '@app/device/deep-links';
import { Network } from '@app/device/network';
import { isPhone, PhoneInfo } from '@app/device/phone';
import { BAR, StatusBar } from '@app/device/status-bar';
import { Visits } from '@app/device/visits';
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

/** How long the start may hide the first page. */
const START = 2500;
const DEAD_ENDS = [routingURL.LandingPagePage, routingURL.LoginPage].map(path => `/${path}`);
const after = (ms: number) => new Promise<void>(done => setTimeout(done, ms));

/** Starts the app, keeps the session's records fresh and watches the network. It lives as long as the app runs. */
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
  private readonly visits = inject(Visits);
  private readonly statusBar = inject(StatusBar);
  private readonly injector = inject(Injector);
  private readonly watches = new Subscription();

  translateList: Word[] = [];
  /** A page of a lender shows, which names the partner behind it. */
  readonly showDiv = signal(false);
  readonly say = translate;
  readonly isIndiaOrg = signal(false);
  private version = '';
  readonly isStarting = signal(true);

  private readonly startAddress = document.URL;
  private firstPageShown!: () => void;
  private readonly firstPage = new Promise<void>(done => (this.firstPageShown = done));
  private readonly started = Promise.race([this.firstPage, after(START)]);

  constructor() {
    this.watches.add(this.router.events.subscribe(event => this.navigated(event)));
    void this.initializeApp();
    void this.presentLoading();
    this.watches.add(this.network.lost.subscribe(() => void this.overlays.modal('NoInternetPage')));
    if (!storage.has('userMode')) storage.setText('userMode', 'Direct');
    document.documentElement.lang = language();
    this.watches.add(this.life.resumed.subscribe(() => void this.getUserDataByRealm()));
    this.watches.add(inject(OtherWindow).watch.subscribe());
    this.watches.add(this.overlays.notLoaded.subscribe(() => this.sayNotOpened()));
  }

  /** What the first page can do without doesn't delay it. */
  async ngOnInit(): Promise<void> {
    await this.started;
    this.getTranslate();
    this.terms.address().subscribe({ error: () => undefined });
  }

  ngOnDestroy(): void {
    this.watches.unsubscribe();
    this.chat.closeSocketConnection();
  }

  async initializeApp(): Promise<void> {
    if (this.auth.hasToken()) this.chat.enableSocketConnection();
    void this.getUserDataByRealm();
    if (isPhone()) void this.checkVersion().catch(() => undefined);

    const opened = this.openFirstPage();
    // Before the first page shows, which sets the colour that it wants itself.
    this.util.getStatusBar(BAR.brand);
    this.util.getStatusBartext();
    await opened;
    this.setupDeepLinks();
    this.watches.add(this.life.onBack(BACK.noPage, () => this.backFromFirstPage()));
    this.watches.add(this.life.onBack(BACK.coming, next => this.stayHere(next)));
    if (isPhone()) void this.initializeClarity();
    this.visits.count(environment.pixel_id);
    whenIdle(() => void this.sendWaiting().catch(() => undefined));
  }

  /** What was said in a chat without a network goes out, even if its writer opens no chat now. */
  private async sendWaiting(): Promise<void> {
    if (!this.auth.hasToken() || !new Draft('ChatDetailPage').read()) return;
    const { ChatOutbox } = await import('@app/vemo/chat/chat-outbox');
    this.injector.get(ChatOutbox).attend();
  }

  /** Covers the screen until there is something to see. */
  async presentLoading(): Promise<void> {
    await this.started;
    this.isStarting.set(false);
    void this.life.hideSplash();
  }

  /** A page has been shown: the others may load now. */
  pageShown(): void {
    this.firstPageShown();
    this.preloading.start();
  }

  /** The page that the address names, as after the return from a partner's page; else the landing page. */
  private async openFirstPage(): Promise<void> {
    this.router.setUpLocationChangeListener();
    // Whom the landing page would send on needn't wait for it.
    const start = this.auth.hasToken() ? routingURL.HomePage : routingURL.LandingPagePage;
    const asked = this.location.path(true) || `/${start}`;
    await this.router.navigateByUrl(asked, { replaceUrl: true });
    // Who has gone on before the first page came is on their way already.
    if (!this.router.navigated && !this.router.currentNavigation())
      await this.router.navigateByUrl(`/${routingURL.LandingPagePage}`, { replaceUrl: true });
  }

  private navigated(event: unknown): void {
    if (event instanceof ResolveEnd) {
      // The next page is about to show. Where it wants another colour it says so as it enters.
      this.statusBar.plain();
    } else if (event instanceof NavigationEnd) {
      this.showDiv.set(event.urlAfterRedirects.includes('/zg-loan') || event.urlAfterRedirects.includes('/bnpl/'));
      // Here the session has ended, or a guest has to log in first, and nothing may lie over that.
      if (DEAD_ENDS.includes(event.urlAfterRedirects.split('?')[0])) this.overlays.clear();
    } else if (event instanceof NavigationError) {
      // An address without a page is the mistake of whoever wrote the link; all else is a page that could not be loaded.
      if ((event.error as { code?: number } | undefined)?.code === 4002) return console.warn('No page at', event.url);
      void this.notOpened(event);
    }
  }

  private sayNotOpened(): void {
    void this.util.presentToast(translate('This page could not be opened. Check your connection and try again.'));
  }
  private async notOpened({ url, error }: NavigationError): Promise<void> {
    if (!(error instanceof NotLoaded)) console.error('The page could not be opened', error);
    else if (this.router.navigated && (await startAnew(this.location.prepareExternalUrl(url)))) return;
    this.sayNotOpened();
  }

  /** Fetches the user's records again, unless the sign-in has not got as far as having them. The first page shows the stored ones. */
  async getUserDataByRealm(): Promise<void> {
    this.isIndiaOrg.set(storage.record('organization')?.organization_country?._id === INDIA);
    await this.started;
    if (this.auth.hasToken() && storage.record('organization')?._id && storage.record('sn-org-profile')?._id) this.util.getUserData();
  }

  getTranslate(): void {
    // Until it comes, the app's own words serve, with the list of the last start over them.
    const list = this.voriz.getTranslate().pipe(retry({ delay: (_, times) => timer(Math.min(5 * 2 ** times, 300) * 1000) }));
    this.watches.add(
      list.subscribe(words => {
        if (!Array.isArray(words)) return;
        this.translateList = words;
        useHostedWords(words);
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
    this.watches.add(this.links.opened(this.startAddress).subscribe(link => void this.follow(link)));
  }
  private async follow(link: URL): Promise<void> {
    const target = await linkTarget(link, async id => this.web.getOrgNameById(id));
    if (target) await this.nav.navigateForward(target.commands, { queryParams: target.queryParams });
  }

  async initializeClarity(): Promise<void> {
    try {
      console.log('Clarity initialized successfully: ' + (await this.visits.record(environment.clarity_project_id)));
    } catch (failure) {
      console.error('Clarity initialization failed: ' + (failure as Error).message);
    }
  }

  /** Who wants back while the next page still loads wants to stay on this one. */
  private stayHere(next: () => void): void {
    const coming = this.router.currentNavigation();
    if (coming) coming.abort();
    else next();
  }
  /** The router goes back by itself as long as there is a page to go to. */
  private backFromFirstPage(): void {
    if (this.outlet().canGoBack()) return;
    const isWayOut = [routingURL.HomePage, routingURL.LandingPagePage].some(path => this.router.url.split('?')[0] === `/${path}`);
    if (isWayOut) void this.life.leave();
    else void this.nav.navigateRoot(`/${routingURL.HomePage}`);
  }
}
