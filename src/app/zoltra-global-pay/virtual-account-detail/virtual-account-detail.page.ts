import { Component, computed, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { map, tap, timeout } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { PagedList } from '@app/core/paged-list';
import { PagePendingRequest, REQUEST_TIMEOUT } from '@app/core/pending-request';
import { translate } from '@app/core/words';
import type { CashTransaction } from '@app/records/wallet';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { whenMoneyMoves } from '@app/services/util.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { groupDigits } from '@app/ui/copy-list.component';
import { accountsOf } from '../accounts';
import { newestQuery } from '../history-query';
import { dueStatus, RequestRowComponent } from '../request-row.component';
import { kycPrompt, KycStart } from '../wallet-kyc';
import { WalletEvents } from '../wallet-events';
import { OPTIONAL_TIMEOUT, WalletState } from '../wallet-state';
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

/** The wallet's home page: the balance, the open payment requests and the latest transaction. */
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
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly kyc = inject(KycStart);
  private readonly events = inject(WalletEvents);
  private readonly sheets = inject(WalletSheets);
  readonly wallet = inject(WalletState);
  /** A sample balance that reserves room for the text: hardly any real one is longer. */
  readonly longestBalance = 9_999_999.99;

  private readonly pendingRequest = new PagePendingRequest();
  readonly requests = new PagedList<CashTransaction>(
    ({ skip, limit }) => this.pay.singlePaymentList({ skip, limit }).pipe(tap(({ totalPayable }) => this.totalPayAmount.set(totalPayable))),
    10,
  );
  readonly groupDigits = groupDigits;
  readonly totalPayAmount = signal<number | undefined>(undefined);
  readonly accounts = new LoadedRecord(() => {
    this.wallet.load();
    return this.pay.selfBankAccountList().pipe(map(accountsOf));
  });
  /** The wallet's own account, into which others pay. */
  readonly ownAccount = computed(() => this.accounts.value()?.wallet);
  /** The bank accounts for withdrawals; `undefined` until they have loaded. */
  readonly nonVANAccount = computed(() => this.accounts.value()?.banks);
  /** Nothing shows below the latest transaction until it has loaded, so that buttons don't move. Hence the short timeout. */
  readonly history: LoadedRecord<CashTransaction[]> = new LoadedRecord(() =>
    this.pay.getTransactionHistory(newestQuery()).pipe(
      timeout(this.history.isSettled() ? REQUEST_TIMEOUT : OPTIONAL_TIMEOUT),
      map(({ data }) => data),
    ),
  );
  readonly newest = computed(() => this.history.value()?.[0]);
  /** Loads whether several requests can be paid together. */
  private readonly configureBulkPay = () =>
    this.pay.configurePayment('bulk-payment').pipe(map(answer => ({ isOffered: !!answer['bulk-payment']?.vibilityStatus })));
  private readonly bulkPay = new LoadedRecord(this.configureBulkPay, { once: true });
  readonly isCheckingBulkPay = signal(false);
  readonly isKYCBannerDisabled = signal(false);
  readonly kycPrompt = kycPrompt;

  constructor() {
    whenMoneyMoves(() => {
      for (const part of [this.history, this.requests]) part.restart();
    });
  }

  ionViewWillLeave(): void {
    this.pendingRequest.cancel();
  }

  /** Reloads everything; the old data stay visible until then. */
  load(): void {
    for (const part of [this.accounts, this.history, this.requests]) part.reload();
  }
  refresh(): void {
    this.events.report(TraderEventType.Payments_wallet_refresh, PAGE);
    this.load();
  }

  /** "3 payment requests, the first due tomorrow" */
  get requestsText(): string {
    const count = this.requests.count();
    const rows = this.requests.rows();
    const requests = translate(count === 1 ? 'one-payment-request' : '{count} payment requests', { count });
    const due = dueStatus(rows[0]?.dueDate);
    return due ? translate(`first-${due.key}`, { requests, date: due.date }) : requests;
  }

  // Paying and withdrawing

  async withdraw(): Promise<void> {
    this.events.report(TraderEventType.Payments_withdraw_money, PAGE);
    if (!(await this.wallet.canPay())) return;
    if (this.nonVANAccount()?.length === 0) await this.addAccount();
    else void this.nav.navigateForward(`/${routingURL.WithdrawnPage}`);
  }
  async addAccount(): Promise<void> {
    if (await this.overlays.modal<boolean>('AddAccountPage')) void this.nav.navigateForward(`/${routingURL.WithdrawnPage}`);
  }
  async payOne({ id }: CashTransaction): Promise<void> {
    this.events.report(TraderEventType.Payments_single_pay, PAGE);
    if (await this.wallet.canPay()) void this.nav.navigateForward([`/${routingURL.PayMoneyPaymentDetailsPage}`, id]);
  }
  async paySeveral(): Promise<void> {
    const [first] = this.requests.rows();
    if (this.requests.count() === 1) return this.payOne(first);
    if (!(await this.canPaySeveral())) return;
    this.events.report(TraderEventType.Payments_bulk_pay, PAGE);
    if (await this.wallet.canPay()) void this.nav.navigateForward(`/${routingURL.BulkPaymentsListPage}`);
  }
  /** Whether several requests can be paid together. If not, this opens the list of requests instead. */
  private async canPaySeveral(): Promise<boolean> {
    if (this.isCheckingBulkPay()) return false;
    this.isCheckingBulkPay.set(true);
    // `undefined` once the user has left the page.
    const bulkPay = this.bulkPay.value() ?? (await this.pendingRequest.send(this.configureBulkPay()).catch(() => ({ isOffered: false })));
    this.isCheckingBulkPay.set(false);
    if (bulkPay?.isOffered === false) this.openRequests();
    return !!bulkPay?.isOffered;
  }
  async paymentdecline(paymentDetail: CashTransaction): Promise<void> {
    this.events.report(TraderEventType.Payments_pay_decline, PAGE);
    if (!(await this.overlays.dialog('PaymentDeclineDialogComponent', { paymentDetail }, { disableClose: true }))) return;
    this.requests.remove(paymentDetail);
    // Only the server knows the new total, because two requests may be for the same order.
    this.totalPayAmount.set(undefined);
    this.load();
  }

  /** Starts the identity check, without which no money can leave the wallet. */
  async kycVerification(): Promise<void> {
    this.isKYCBannerDisabled.set(true);
    await this.kyc.begin();
    this.isKYCBannerDisabled.set(false);
    this.load();
  }

  // Other pages

  addMoney(): void {
    this.events.report(TraderEventType.Payments_add_money, PAGE);
    void this.nav.navigateForward(`/${routingURL.YourWalletPage}`);
  }
  openRequests(): void {
    void this.nav.navigateForward(`/${routingURL.MyPaymentRequestListPage}`);
  }
  openMovement({ cashTransactionId: refId }: CashTransaction): void {
    void this.nav.navigateRoot(`/${routingURL.TransactionListPage}`, { queryParams: { refId }, animated: false });
  }
  faqEvent(): void {
    this.events.report(TraderEventType.Payments_help, PAGE);
    this.sheets.openFaq();
  }
  myVirtualActionSheet(): void {
    const ownAccount = this.ownAccount();
    if (ownAccount) void this.sheets.share(ownAccount);
  }
  userMoreActionSheet(): void {
    void this.sheets.openMenu();
  }
  /** Goes to the home page, because the previous page is the wallet's entry, which would redirect here again. */
  leave(): void {
    void this.nav.navigateBack(`/${routingURL.HomePage}`);
  }
}
