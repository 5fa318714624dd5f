import { inject, Injectable, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { type Observable, Subscription } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { rememberSession } from '@app/core/session';
import { storage } from '@app/core/storage';
import type { FinancialProductEntry, FinancialProducts } from '@app/records/credit';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { LoansService } from '@app/services/loans.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { WebService } from '@app/services/web.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { ensureUserName } from '../ensure-user-name';
import { HomeRetries } from '../home-retries';
import { HomeRecords } from '../home-records';
import { type MoneyRow, moneyRows } from './money-rows';

interface HomeSettings {
  disablePgOnboarding?: boolean;
  showAddBankAccBanner?: boolean;
}

/** A row with only the fields that the card needs, to be stored on the phone. */
const storedRow = ({ entry: { name, show, transactionStatus }, ...row }: MoneyRow): MoneyRow => ({
  ...row,
  entry: { name, show, transactionStatus },
});

/** The money that the business has or can borrow, for importers and exporters. */
@Injectable()
export class HomeMoney {
  private readonly records = inject(HomeRecords);
  private readonly retries = inject(HomeRetries);
  private readonly web = inject(WebService);
  private readonly loans = inject(LoansService);
  private readonly pay = inject(ZoltraPayService);
  private readonly voriz = inject(VorizApiService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);

  yourMoneyValue: FinancialProductEntry[] = [];
  organizationCurrency: FinancialProducts['organizationCurrency'];
  readonly showCard = signal(false);
  readonly showMoneyLoader = signal(false);
  readonly hasFailed = signal(false);
  readonly rows = signal<MoneyRow[]>([]);
  /** A setting on the server: businesses in India can't apply for a credit line at present. */
  isDisablePGOnboardingFromConfig = true;
  readonly isBankAccountMissing = signal(false);

  private settings: HomeSettings = {};
  private productsRequest = Subscription.EMPTY;
  private readonly otherRequests = new Subscription();

  private get isForTrader(): boolean {
    return ['Importer', 'Exporter'].includes(this.records.snOrgProfile?.trader_type ?? '');
  }
  /** Shows the card with the data of the last visit before anything loads, so that the content below it doesn't move. */
  restoreLastVisit(): void {
    const last = storage.record('homeMoney');
    this.showMoneyLoader.set(this.isForTrader);
    this.showCard.set(this.isForTrader && last?.isShown !== false);
    if (!last) return;
    this.rows.set(last.rows);
    this.isDisablePGOnboardingFromConfig = last.isClosed;
  }
  /** Money has moved, so the old amounts are removed. */
  clearRows(): void {
    this.rows.set([]);
    this.showMoneyLoader.set(this.isForTrader);
  }
  /** The card has rows, current or from the last visit, or it has finished loading without any. */
  get isReady(): boolean {
    return this.rows().length > 0 || !this.showMoneyLoader();
  }
  yourMoney(): void {
    const { isIndia, isMalaysia } = this.records;
    this.showMoneyLoader.set(this.isForTrader);
    if (!this.isForTrader) return this.showCard.set(false);
    this.hasFailed.set(false);
    const isCurrent = rememberSession();
    this.productsRequest.unsubscribe();
    const products: Observable<FinancialProducts> = isMalaysia ? this.loans.getMalaysiaLimit() : this.web.getFinancialMetaDataRes();
    const error = () => {
      this.showMoneyLoader.set(false);
      this.hasFailed.set(true);
    };
    this.productsRequest = products.subscribe({
      next: answer => {
        if (!isCurrent()) return;
        if (!answer?.data) return error();
        this.yourMoneyValue = answer.data;
        this.organizationCurrency = answer.organizationCurrency;
        this.showCard.set(isIndia || this.yourMoneyValue.some(entry => entry.show));
        this.showMoneyLoader.set(false);
        this.showRows();
      },
      error,
    });
  }
  /** The business can't apply for a credit line: applications are closed, and it has no approved one. */
  get isDisablePGOnboarding(): boolean {
    const status = this.yourMoneyValue[0]?.transactionStatus;
    const isOpen = status === null || ['PENDING', 'REJECTED', 'NA'].includes(status ?? '');
    return this.records.isIndia && isOpen && this.isDisablePGOnboardingFromConfig;
  }
  private showRows(): void {
    const currency = this.organizationCurrency ?? storage.record('defaultCurrency');
    this.rows.set(moneyRows(this.yourMoneyValue, currency?.currency_code, this.isDisablePGOnboarding));
    const isClosed = this.isDisablePGOnboardingFromConfig;
    storage.setRecord('homeMoney', { rows: this.rows().map(storedRow), isShown: this.showCard(), isClosed });
  }

  getDisablePGOnboardingStatus(): void {
    const again = this.retries.retryLater('settings', () => this.getDisablePGOnboardingStatus());
    const settings = this.voriz.vorizZoltraService<HomeSettings>({ type: 'home_settings' });
    this.load(
      settings,
      ({ value = {} }) => {
        this.settings = value;
        this.isDisablePGOnboardingFromConfig = value.disablePgOnboarding === true;
        if (this.yourMoneyValue.length) this.showRows();
        this.showAddBankAccBanner();
      },
      again,
    );
  }
  showAddBankAccBanner(): void {
    const { organization, user_cred, snOrgProfile } = this.records;
    if (!this.settings.showAddBankAccBanner || !snOrgProfile) return;
    const accounts = this.pay.getBankAccounts({ orgId: organization()?._id, userId: user_cred()?._id });
    this.load(accounts, answer => this.isBankAccountMissing.set(!answer?.length));
  }
  async addBankAccount(): Promise<void> {
    await this.overlays.modal('InternationalAddBankAccountPage');
    this.showAddBankAccBanner();
  }
  /** Stores the message that other pages show to businesses without an offer for a credit line. */
  getFetchPgError(): void {
    this.load(this.voriz.getFetchPgDetailsError('Fetch_pg_details_error'), ({ value }) => storage.setText('fetchPgErrorMessage', value));
  }

  /** Opens the page of a product: the wallet, the credit line or investing. */
  async navigateToVirtualAccount({ entry, path }: MoneyRow): Promise<void> {
    if (!(await ensureUserName(this.overlays))) return;
    void this.nav.navigateForward(path);
    this.eventCapture(entry);
  }
  private eventCapture({ name, transactionStatus }: FinancialProductEntry): void {
    let type: TraderEventType = TraderEventType.Zoltra_credit_CTA;
    if (/pay/i.test(name)) type = TraderEventType.Zoltra_pay_CTA;
    else if (/invest/i.test(name)) type = TraderEventType.Zoltra_invest_CTA;

    let action = transactionStatus;
    if (!transactionStatus || transactionStatus === 'NA') action = 'Apply Now';
    // The name that the analytics use for an approved product.
    else if (transactionStatus === 'APPROVED') action = 'Under Verification';
    this._aws.triggerTraderEvent(type, { buttonName: `Tap on ${action}`, sourcePage: 'Home Page' });
  }

  private load<T>(request: Observable<T>, onLoad: (answer: T) => void, error = () => undefined as void): void {
    const isCurrent = rememberSession();
    this.otherRequests.add(request.subscribe({ next: answer => isCurrent() && onLoad(answer), error }));
  }
  stop(): void {
    this.productsRequest.unsubscribe();
    this.otherRequests.unsubscribe();
  }
}
