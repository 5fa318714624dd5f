import { afterNextRender, Component, computed, type ElementRef, inject, Injector, signal, viewChild } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { EMPTY } from 'rxjs';
import { AuthService } from '@app/auth/auth.service';
import { slug } from '@app/core/address';
import { INDIA } from '@app/core/ids';
import { LoadedRecord } from '@app/core/loaded-record';
import { lastFour } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { personName } from '@app/core/person';
import { phoneText } from '@app/core/phone-text';
import { firstPicture } from '@app/core/pictures';
import { whenBack } from '@app/core/shown-again';
import { storage } from '@app/core/storage';
import { nextTierKey } from '@app/core/usage-limit';
import { language, translate } from '@app/core/words';
import type { Organization, Profile, User } from '@app/records/people';
import { OtpPhoneNumber } from '@app/services/otp-phone-number';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { RequirementsService } from '@app/services/requirements.service';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';
import { Terms } from '@app/services/terms.service';
import { TpaService } from '@app/services/tpa.service';
import { TradesSession } from '@app/services/trades-session';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { TAB_PAGES, TabBarComponent, type TabName } from '@app/ui/tab-bar.component';
import { KycNavigation } from './kyc-navigation';
import { nextAccountStep } from './account-step';
import { OwnBankAccounts } from './own-bank-accounts';
import { BaseModule } from '@app/ui/base.module';
import { StatusComponent } from '@app/ui/status.component';
import { TierComponent } from '@app/ui/tier.component';
import { TileComponent } from '@app/ui/tile.component';

const PAGE = 'Menu Page';

interface MenuEntry {
  /** The key of the title's translation, which also identifies the entry. */
  menu_title: string;
  icon: string;
  open(): void;
  /** A short status beside the title, such as a count. */
  note?(): string | number;
  /** Highlights the note, because somebody is waiting for the user's response. */
  isWaiting?: boolean;
  /** Links to parts of the entry's page. */
  parts?: { title: string; open(): void }[];
}

/** The account menu: the business's trade, its data, the settings and the logout. */
@Component({
  selector: 'app-menu',
  imports: [BaseModule, StatusComponent, TabBarComponent, TierComponent, TileComponent],
  templateUrl: './menu.page.html',
  styleUrl: './menu.page.scss',
})
export class MenuPage {
  readonly util = inject(UtilService);
  private readonly auth = inject(AuthService);
  private readonly phone = inject(OtpPhoneNumber);
  private readonly tpa = inject(TpaService);
  private readonly terms = inject(Terms);
  private readonly requirements = inject(RequirementsService);
  private readonly web = inject(WebService);
  private readonly _aws = inject(AwsEventService);
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly trades = inject(TradesSession);
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);

  private readonly bankAccounts = viewChild<ElementRef<HTMLElement>>('bankAccounts');
  readonly snOrgProfile = signal<Profile | undefined>(undefined);
  readonly organization = signal<Organization | undefined>(undefined);
  readonly userCred = signal<User | undefined>(undefined);
  readonly showLoader = signal(true);
  private readonly application = new LoadedRecord(
    () => {
      const tier = storage.record('organization') && nextTierKey();
      return tier ? this.web.getTasksDetails(tier) : EMPTY;
    },
    { params: () => nextTierKey() },
  );
  readonly nextStep = computed(() => nextAccountStep(this.application.value()?.task_response_data?.task_status === 'Submitted'));
  readonly trade = signal<MenuEntry[]>([]);
  readonly business = signal<MenuEntry[]>([]);
  readonly settings = signal<MenuEntry[]>([]);

  readonly kyc = new KycNavigation();
  readonly accounts = new OwnBankAccounts();
  readonly lastFour = lastFour;
  // Optional: if a count fails to load, its entry shows none.
  private readonly unconfirmedOrders = new LoadedRecord(() => {
    const one = { skip: 0, limit: 1, documentStatus: 'Initialized', documentType: ['SO', 'PO'] };
    return storage.record('organization') ? this.tpa.getOrderList(one) : EMPTY;
  });
  readonly ordersToConfirm = computed(() => this.unconfirmedOrders.value()?.count ?? 0);
  private readonly receivedEnquiries = new LoadedRecord(() =>
    storage.record('organization') ? this.requirements.enquiryReceivedList({ skip: 0, limit: 1 }) : EMPTY,
  );
  readonly enquiriesReceived = computed(() => this.receivedEnquiries.value()?.count ?? 0);
  readonly isLoggingOut = signal(false);

  constructor() {
    // The user may have accepted some of the orders, so the old number mustn't show until the new one is there.
    whenBack(() => this.unconfirmedOrders.restart());
  }
  ionViewWillEnter(): void {
    // Refreshes the stored profile in the background. Changes show on the next visit.
    if (this.auth.hasToken()) void this.auth.getOrgProfile().catch(() => undefined);
    this.snOrgProfile.set(this.util.getSnOrgProfile());
    this.organization.set(storage.record('organization'));
    this.userCred.set(storage.record('user_cred'));
    this.buildMenu();
    this.showLoader.set(false);
  }
  /** Scrolls to the bank accounts for users who were asked to add one (`?show=bank-accounts`). */
  ionViewDidEnter(): void {
    if (this.router.parseUrl(this.router.url).queryParams['show'] !== 'bank-accounts') return;
    afterNextRender(() => this.bankAccounts()?.nativeElement.scrollIntoView(), { injector: this.injector });
  }
  ionViewWillLeave(): void {
    this.kyc.leave();
  }

  get userName(): string {
    return personName(this.userCred());
  }
  get picture(): string | undefined {
    return firstPicture(this.snOrgProfile()?.media, 'display_picture');
  }

  // The entries

  private buildMenu(): void {
    const entry = (menu_title: string, icon: string, open: () => void, more?: Partial<MenuEntry>) => ({ menu_title, icon, open, ...more });
    const to = (page: RouteKey) => () => this.go(page);

    const demands = entry('my-demands', 'globe-outline', to('ImporterDemandsListPage'));
    const languages = entry('language-settings', 'language-outline', () => this.selectLanguage(), {
      note: () => new Intl.DisplayNames(language(), { type: 'language' }).of(language()) ?? '',
    });
    const information = [
      entry('safety-guidelines', 'shield-outline', to('SafetyGuidelinesPage')),
      entry('about-us', 'information-circle-outline', to('AboutZoltraGlobalPage')),
      entry('terms-conditions', 'document-text-outline', () => void this.terms.open()),
    ];
    const organization = this.organization();
    if (!organization) {
      this.trade.set([demands]);
      this.business.set([]);
      this.settings.set([languages, ...information]);
      return;
    }

    const isAbroad = organization.organization_country?._id !== INDIA;
    const isImporter = this.snOrgProfile()?.trader_type === 'Importer';
    const isExporter = this.snOrgProfile()?.trader_type === 'Exporter';
    this.trade.set([
      entry('my-orders', 'cube-outline', () => this.myOrders(), {
        note: () => this.ordersToConfirm() && translate('count-to-accept', { count: this.ordersToConfirm() }),
        isWaiting: true,
        parts: [
          { title: 'orders-placed', open: () => this.orderPlaced() },
          { title: 'orders-received', open: () => this.orderReceived() },
        ],
      }),
      entry('my-requirements', 'megaphone-outline', () => this.myRequirement()),
      entry('my-products', 'list-outline', () => this.go('ProductCollectionListPage', organization._id)),
      entry('my-proposals', 'paper-plane-outline', () => this.myProposal()),
      entry('enquiries-for-products', 'mail-unread-outline', to('EnquiryReceivedProductsListPage'), { note: this.enquiriesReceived }),
      entry('my-enquiries-for-products', 'mail-outline', to('MyEnquiryProductsListPage')),
      demands,
      entry('my-services', 'construct-outline', () => this.myServices()),
      entry('what-you-owe', 'wallet-outline', to('PaymentsListPage')),
      // Importers and exporters find their wallet on the home.
      ...(isAbroad || isImporter || isExporter ? [] : [entry('wallet', 'cash-outline', to('PhoneNumberConfirmationPage'))]),
      entry('trade-documents', 'documents-outline', () => this.go('TransactionsPage', isImporter ? 'Purchase' : 'Sale')),
      ...(isAbroad ? [entry('finance-requests', 'cash-outline', to('malaysiaRequestedLoanList'))] : []),
    ]);
    this.business.set([
      entry('business-details', 'business-outline', () => this.go('EditProfilePage', this.snOrgProfile()?._id ?? '', organization._id)),
      entry('who-viewed-your-profile', 'eye-outline', () => this.whoViewedProfile()),
      entry('directors-partners', 'people-outline', () => this.kyc.selectDirector()),
      entry('invite-users', 'person-add-outline', to('UserInviteListPage')),
    ]);
    this.settings.set([
      entry('your-phone-number', 'call-outline', () => void this.phone.change(), {
        note: () => phoneText(this.userCred()?.user_phone_number),
      }),
      languages,
      entry('currency-converter', 'swap-horizontal-outline', () => this.currencyConvert()),
      entry('ask-for-a-feature', 'bulb-outline', () => this.requestForFeature()),
      ...information,
    ]);
  }

  choose(entry: MenuEntry): void {
    this.menuTabsEvent(entry);
    entry.open();
  }

  profileDetail(id: string, name: string): void {
    this._aws.triggerTraderEvent(TraderEventType.See_your_profile);
    this.go('ProfileDetailPage', id, slug(name));
  }
  private myOrders(): void {
    const isCarrier = ['FF', 'CHA', 'Local transporter'].includes(this.snOrgProfile()?.trader_type ?? '');
    // For a carrier, "my orders" means transport orders.
    void this.nav.navigateForward(`/${routingURL.OmsMyOrderListPage}`, isCarrier ? { queryParams: { show: 'transport' } } : {});
  }
  myRequirement(): void {
    this._aws.triggerTraderEvent(TraderEventType.Requirement_sub_tab, { sourcePage: PAGE });
    this.go('MyRequirementsListPage');
  }
  myProposal(): void {
    this.go('MyProposalListPage');
  }
  myServices(): void {
    this.go('MyServiceListPage');
  }
  orderPlaced(): void {
    this._aws.triggerTraderEvent(TraderEventType.Order_placed, { sourcePage: PAGE });
    void this.nav.navigateForward('/order-placed');
  }
  orderReceived(): void {
    this._aws.triggerTraderEvent(TraderEventType.Order_received, { sourcePage: PAGE });
    void this.nav.navigateForward('/order-received');
  }
  whoViewedProfile(): void {
    this._aws.triggerTraderEvent(TraderEventType.Viewed_profiles);
    this.go('WhoViewProfilePage');
  }
  requestForFeature(): void {
    this._aws.triggerTraderEvent(TraderEventType.Request_feature_CTA);
    this.go('RequestFeaturePage');
  }
  selectLanguage(): void {
    this._aws.triggerTraderEvent(TraderEventType.App_language, { sourcePage: PAGE });
    // `ChooseLanguagePage` loads the business again after the choice, and guests have none.
    if (this.organization()) void this.nav.navigateRoot(`/${routingURL.ChooseLanguagePage}`);
    else this.go('SelectLanguagePage');
  }
  currencyConvert(): void {
    this._aws.triggerTraderEvent(TraderEventType.Forex_converter, { sourcePage: PAGE });
    this.go('CurrencyConvertListPage');
  }
  support(): void {
    this.userProfileActionEvents('Talk to us');
    void this.overlays.modal('HelpSupportPage');
  }
  goTo(tab: TabName): void {
    if (tab !== 'profile') void this.nav.navigateForward(TAB_PAGES[tab]);
  }
  private go(page: RouteKey, ...segments: string[]): void {
    void this.nav.navigateForward([`/${routingURL[page]}`, ...segments]);
  }

  openBankAccount(id: string): void {
    this.go('YourBankAccountDetailPage', id);
  }
  async addBankAccount(): Promise<void> {
    this.userProfileActionEvents('Add Bank Account');
    await this.overlays.modal('InternationalAddBankAccountPage');
    this.accounts.bankAcccountshow.reload();
  }

  // Logout

  doLogout(): void {
    this.isLoggingOut.set(true);
    this._aws.triggerTraderEvent(TraderEventType.Logout);
    // Stored, so that the logout counts even if the app closes before the trades module has ended its session.
    storage.setText('isLoggingOut', 'true');
    void this.trades.end();
    setTimeout(() => this.util.clearCookie(), 2000);
  }

  // Analytics

  menuTabsEvent({ menu_title }: Pick<MenuEntry, 'menu_title'>): void {
    const sourcePage = PAGE;
    switch (menu_title) {
      case 'my-orders':
        return this._aws.triggerTraderEvent(TraderEventType.My_orders_section, { sourcePage });
      case 'enquiries-for-products':
        return this._aws.triggerTraderEvent(TraderEventType.Enquiries_received, { sourcePage });
      case 'my-enquiries-for-products':
        return this._aws.triggerTraderEvent(TraderEventType.Enquiry_for_products, { sourcePage });
      case 'my-proposals':
      case 'my-demands':
        return this._aws.triggerTraderEvent(TraderEventType.Requirement_sub_tab, { sourcePage });
      case 'my-services':
        return this._aws.triggerTraderEvent(TraderEventType.View_all_services, { sourcePage });
      case 'who-viewed-your-profile':
        return this.newMenuEvents('Who viewed your profile');
      case 'directors-partners':
        return this.newMenuEvents('Directors/Partners');
      case 'language-settings':
        return this.newMenuEvents('Language Settings');
      case 'invite-users':
        return this.newMenuEvents('Invite Users');
    }
  }
  newMenuEvents(action: string): void {
    this.userProfileActionEvents(`Tap on ${action}`);
  }
  userProfileActionEvents(buttonName: string): void {
    this._aws.triggerTraderEvent(TraderEventType.User_profile_actions, { sourcePage: PAGE, buttonName });
  }
}
