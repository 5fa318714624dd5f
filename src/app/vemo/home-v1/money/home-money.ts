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
import { hasName } from '../ask-name';
import { HomeMissed } from '../home-missed';
import { HomeRecords } from '../home-records';
import { type MoneyRow, moneyRows } from './money-rows';

interface HomeSettings {
  disablePgOnboarding?: boolean;
  showAddBankAccBanner?: boolean;
}

/** What the card needs of a row: the papers of its loans stay with the service. */
const brief = ({ entry: { name, show, transactionStatus, tittle_url }, ...row }: MoneyRow): MoneyRow => ({
  ...row,
  entry: { name, show, transactionStatus, tittle_url },
});

/** What money the business has and may get, for importers and exporters. */
@Injectable()
export class HomeMoney {
  private readonly records = inject(HomeRecords);
  private readonly missed = inject(HomeMissed);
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
  /** The operators let nobody in India apply for the credit line now. Until they have said, it counts as so. */
  isDisablePGOnboardingFromConfig = true;
  /** The business has yet to say on which account it wants to be paid. */
  readonly isBankAccountMissing = signal(false);

  private settings: HomeSettings = {};
  private money = Subscription.EMPTY;
  private readonly others = new Subscription();

  private get isForTrader(): boolean {
    return ['Importer', 'Exporter'].includes(this.records.snOrgProfile?.trader_type ?? '');
  }
  /** The card has its place before anything is asked, so that what stands below it never moves, and shows what was last so. */
  keepRoom(): void {
    const last = storage.record('homeMoney');
    this.showMoneyLoader.set(this.isForTrader);
    this.showCard.set(this.isForTrader && last?.isShown !== false);
    if (!last) return;
    this.rows.set(last.rows);
    this.isDisablePGOnboardingFromConfig = last.isClosed;
  }
  /** Money has moved: nobody shall read what there was before. */
  forget(): void {
    this.rows.set([]);
    this.showMoneyLoader.set(this.isForTrader);
  }
  /** Its rows are there, from now or from last time, or there are none. */
  get isKnown(): boolean {
    return this.rows().length > 0 || !this.showMoneyLoader();
  }
  yourMoney(): void {
    const { isIndia, isMalaysia } = this.records;
    this.showMoneyLoader.set(this.isForTrader);
    if (!this.isForTrader) return this.showCard.set(false);
    this.hasFailed.set(false);
    const isCurrent = rememberSession();
    this.money.unsubscribe();
    const products: Observable<FinancialProducts> = isMalaysia ? this.loans.getMalaysiaLimit() : this.web.getFinancialMetaDataRes();
    const error = () => {
      this.showMoneyLoader.set(false);
      this.hasFailed.set(true);
    };
    this.money = products.subscribe({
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
  /** Nobody can apply for the credit line: the operators have closed it, and this business has no approved one. */
  get isDisablePGOnboarding(): boolean {
    const status = this.yourMoneyValue[0]?.transactionStatus;
    const isOpen = status === null || ['PENDING', 'REJECTED', 'NA'].includes(status ?? '');
    return this.records.isIndia && isOpen && this.isDisablePGOnboardingFromConfig;
  }
  private showRows(): void {
    const currency = this.organizationCurrency ?? storage.record('defaultCurrency');
    this.rows.set(moneyRows(this.yourMoneyValue, currency?.currency_code, this.isDisablePGOnboarding));
    const isClosed = this.isDisablePGOnboardingFromConfig;
    storage.setRecord('homeMoney', { rows: this.rows().map(brief), isShown: this.showCard(), isClosed });
  }

  getDisablePGOnboardingStatus(): void {
    const again = this.missed.note('settings', () => this.getDisablePGOnboardingStatus());
    const settings = this.voriz.vorizZoltraService<HomeSettings>({ type: 'home_settings' });
    this.load(
      settings,
      ({ value }) => {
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
  /** What the pages of the credit line say when it can't be reached, which they can't ask for then. */
  getFetchPgError(): void {
    this.load(this.voriz.getFetchPgDetailsError('Fetch_pg_details_error'), ({ value }) => storage.setText('fetchPgErrorMessage', value));
  }

  async navigateToVirtualAccount(entry: FinancialProductEntry): Promise<void> {
    if (!entry.tittle_url || !(await hasName(this.overlays))) return;
    void this.nav.navigateForward(entry.tittle_url);
    this.eventCapture(entry);
  }
  private eventCapture({ name, transactionStatus }: FinancialProductEntry): void {
    const type = /pay/i.test(name)
      ? TraderEventType.Zoltra_pay_CTA
      : /invest/i.test(name)
        ? TraderEventType.Zoltra_invest_CTA
        : TraderEventType.Zoltra_credit_CTA;
    const isNew = !transactionStatus || transactionStatus === 'NA';
    const action = isNew ? 'Apply Now' : transactionStatus === 'APPROVED' ? 'Under Verification' : transactionStatus;
    this._aws.triggerTraderEvent(type, { buttonName: `Tap on ${action}`, sourcePage: 'Home Page' });
  }

  private load<T>(request: Observable<T>, take: (answer: T) => void, error = () => undefined as void): void {
    const isCurrent = rememberSession();
    this.others.add(request.subscribe({ next: answer => isCurrent() && take(answer), error }));
  }
  stop(): void {
    this.money.unsubscribe();
    this.others.unsubscribe();
  }
}
