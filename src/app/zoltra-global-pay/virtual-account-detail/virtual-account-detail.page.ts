import { Component, computed, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map, tap, timeout } from 'rxjs';
import { Loaded } from '@app/core/loaded';
import { Overlays } from '@app/core/overlays';
import { PagedList } from '@app/core/paged-list';
import { PagePatience, SILENCE } from '@app/core/patience';
import { translate } from '@app/core/words';
import type { CashTransaction } from '@app/records/wallet';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService, whenMoneyMoves } from '@app/services/util.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { inGroups } from '@app/ui/copy-list.component';
import { accountsOf } from '../accounts';
import { newestQuery } from '../history-query';
import { dueText, RequestRowComponent } from '../request-row.component';
import { kycCall, KycStart } from '../wallet-kyc';
import { WalletReport } from '../wallet-report';
import { BRIEF, WalletState } from '../wallet-state';
import { WalletSheets } from './wallet-sheets';
import { BaseModule } from '@app/ui/base.module';
import { FaqComponent } from '@app/ui/faq.component';
import { ListEndComponent } from '@app/ui/list-end.component';
import { MoneyComponent } from '@app/ui/money.component';
import { MovementComponent } from '../movement/movement.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { RetryComponent } from '@app/ui/retry.component';
import { StatusComponent } from '@app/ui/status.component';
import { TileComponent } from '@app/ui/tile.component';
import { WalletFrameComponent } from '../wallet-frame.component';

const PAGE = 'Payments Homepage';

/** The wallet at a glance: how much is there, who wants something from it, and what moved last. */
@Component({
  selector: 'app-virtual-account-detail',
  imports: [
    BaseModule,
    FaqComponent,
    ListEndComponent,
    MoneyComponent,
    MovementComponent,
    RefreshComponent,
    RequestRowComponent,
    RetryComponent,
    StatusComponent,
    TileComponent,
    WalletFrameComponent,
  ],
  providers: [WalletState, WalletSheets],
  templateUrl: './virtual-account-detail.page.html',
  styleUrl: './virtual-account-detail.page.scss',
})
export class VirtualAccountDetailPage {
  private readonly pay = inject(ZoltraPayService);
  private readonly util = inject(UtilService);
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly kyc = inject(KycStart);
  private readonly report = inject(WalletReport);
  private readonly sheets = inject(WalletSheets);
  readonly wallet = inject(WalletState);
  /** Hardly any balance takes more room. */
  readonly longest = 9_999_999.99;

  private readonly patience = new PagePatience();
  readonly requests = new PagedList<CashTransaction>(
    ({ skip, limit }) => this.pay.singlePaymentList({ skip, limit }).pipe(tap(({ totalPayable }) => this.totalPayAmount.set(totalPayable))),
    10,
  );
  readonly inGroups = inGroups;
  readonly totalPayAmount = signal<number | undefined>(undefined);
  readonly accounts = new Loaded(() => {
    this.wallet.load();
    return this.pay.selfBankAccountList().pipe(map(accountsOf));
  });
  /** The account into which others pay. */
  readonly ownAccount = computed(() => this.accounts.value()?.wallet);
  /** Where money can be withdrawn to; unknown as long as nobody has answered. */
  readonly nonVANAccount = computed(() => this.accounts.value()?.banks);
  /** Nothing to tap shows below the last movement before its height is known, but for a few seconds at most. */
  readonly history: Loaded<CashTransaction[]> = new Loaded(() =>
    this.pay.getTransactionHistory(newestQuery()).pipe(
      timeout(this.history.isSettled() ? SILENCE : BRIEF),
      map(({ data }) => data),
    ),
  );
  readonly newest = computed(() => this.history.value()?.[0]);
  /** Whether several requests can be paid at once. */
  private readonly configureBulkPay = () =>
    this.pay.configurePayment('bulk-payment').pipe(map(answer => ({ isOffered: !!answer['bulk-payment']?.vibilityStatus })));
  private readonly bulkPay = new Loaded(this.configureBulkPay, { once: true });
  readonly isChoosing = signal(false);
  readonly isKYCBannerDisabled = signal(false);
  readonly kycCall = kycCall;

  constructor() {
    whenMoneyMoves(() => {
      for (const part of [this.accounts, this.history, this.requests]) part.restart();
    });
  }
  ionViewWillEnter(): void {
    this.util.getStatusBar('#aeef96');
  }

  ionViewWillLeave(): void {
    this.patience.leave();
  }

  /** Asks for everything anew; what shows stays until it is there. */
  load(): void {
    for (const part of [this.accounts, this.history, this.requests]) part.renew();
  }
  refresh(): void {
    this.report.tell(TraderEventType.Payments_wallet_refresh, PAGE);
    this.load();
  }

  /** "3 payment requests, the first due tomorrow" */
  get waiting(): string {
    const count = this.requests.count();
    const rows = this.requests.rows();
    const requests = translate(count === 1 ? 'one-payment-request' : '{count} payment requests', { count });
    const due = dueText(rows[0]?.dueDate);
    return due ? translate(`first-${due.key}`, { requests, date: due.date }) : requests;
  }

  // Money goes out

  async withdraw(): Promise<void> {
    this.report.tell(TraderEventType.Payments_withdraw_money, PAGE);
    if (!(await this.wallet.mayPay())) return;
    if (this.nonVANAccount()?.length === 0) await this.addAccount();
    else void this.nav.navigateForward(`/${routingURL.WithdrawnPage}`);
  }
  async addAccount(): Promise<void> {
    if (await this.overlays.modal<boolean>('AddAccountPage')) void this.nav.navigateForward(`/${routingURL.WithdrawnPage}`);
  }
  async payOne({ id }: CashTransaction): Promise<void> {
    this.report.tell(TraderEventType.Payments_single_pay, PAGE);
    if (await this.wallet.mayPay()) void this.nav.navigateForward([`/${routingURL.PayMoneyPaymentDetailsPage}`, id]);
  }
  async paySeveral(): Promise<void> {
    const [first] = this.requests.rows();
    if (this.requests.count() === 1) return this.payOne(first);
    if (!(await this.mayPaySeveral())) return;
    this.report.tell(TraderEventType.Payments_bulk_pay, PAGE);
    if (await this.wallet.mayPay()) void this.nav.navigateForward(`/${routingURL.BulkPaymentsListPage}`);
  }
  /** Where only one request can be paid at a time, their list opens instead. */
  private async mayPaySeveral(): Promise<boolean> {
    if (this.isChoosing()) return false;
    this.isChoosing.set(true);
    // Nothing once the user has gone on.
    const bulkPay = this.bulkPay.value() ?? (await this.patience.answer(this.configureBulkPay()).catch(() => ({ isOffered: false })));
    this.isChoosing.set(false);
    if (bulkPay?.isOffered === false) this.openRequests();
    return !!bulkPay?.isOffered;
  }
  async paymentdecline(paymentDetail: CashTransaction): Promise<void> {
    this.report.tell(TraderEventType.Payments_pay_decline, PAGE);
    if (!(await this.overlays.dialog('PaymentDeclineDialogComponent', { paymentDetail }, { disableClose: true }))) return;
    this.requests.remove(paymentDetail);
    // What the others come to only the platform knows: two may be about the same order.
    this.totalPayAmount.set(undefined);
    this.load();
  }

  /** Has the identity checked, without which no money goes out. */
  async kycVerification(): Promise<void> {
    this.report.tell(TraderEventType.Payments_KYC_banner, PAGE);
    this.isKYCBannerDisabled.set(true);
    await this.kyc.begin();
    this.isKYCBannerDisabled.set(false);
    this.load();
  }

  // Other ways

  addMoney(): void {
    this.report.tell(TraderEventType.Payments_add_money, PAGE);
    void this.nav.navigateForward(`/${routingURL.YourWalletPage}`);
  }
  openRequests(): void {
    void this.nav.navigateForward(`/${routingURL.MyPaymentRequestListPage}`);
  }
  openMovement({ cashTransactionId: refId }: CashTransaction): void {
    void this.nav.navigateRoot(`/${routingURL.TransactionListPage}`, { queryParams: { refId }, animated: false });
  }
  faqEvent(): void {
    this.report.tell(TraderEventType.Payments_help, PAGE);
    this.sheets.openQuestions();
  }
  myVirtualActionSheet(): void {
    const ownAccount = this.ownAccount();
    if (ownAccount) void this.sheets.share(ownAccount);
  }
  userMoreActionSheet(): void {
    void this.sheets.more();
  }
  /** The page before is the door, which would lead here again. */
  leave(): void {
    void this.nav.navigateBack(`/${routingURL.HomePage}`);
  }
}
