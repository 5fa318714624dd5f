import { Component, computed, inject, signal } from '@angular/core';
import { FormControl, FormsModule } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { finalize, map, type Observable, timeout } from 'rxjs';
import { Draft } from '@app/core/draft';
import { Loaded } from '@app/core/loaded';
import { toCoins } from '@app/core/money';
import { Sending } from '@app/core/sending';
import { isDropped, moneyMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { Outside } from '@app/device/outside';
import type { Guide } from '@app/records/hosted';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { accountsOf } from '../accounts';
import { accountValues } from '../bank-account-list/bank-account-list.page';
import { newestOf, newestQuery } from '../history-query';
import { isUpiId, localTime, upiLink, type UpiRequest, upiRequest } from '../upi';
import { WalletReport } from '../wallet-report';
import { BRIEF, WalletState } from '../wallet-state';
import { AmountFieldComponent } from '@app/ui/amount-field.component';
import { BaseModule } from '@app/ui/base.module';
import { CopyListComponent } from '@app/ui/copy-list.component';
import { FieldComponent } from '@app/ui/field.component';
import { FORMS } from '@app/ui/forms';
import { HostedGuideComponent } from '@app/ui/hosted-guide.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { RetryComponent } from '@app/ui/retry.component';
import { StatusComponent } from '@app/ui/status.component';
import { type FramedWallet, WalletFrameComponent } from '../wallet-frame.component';

const PAGE = 'Add Money Page';
const READY: FramedWallet = { state: () => 'ready' };
/** So many milliseconds after it was sent, money is there at last. */
const LATEST = 2 * 3_600_000;

/** Money comes into the wallet by a bank transfer to its account, or by a request that the user approves in their UPI app. */
@Component({
  selector: 'app-your-wallet',
  imports: [
    AmountFieldComponent,
    BaseModule,
    CopyListComponent,
    FieldComponent,
    FORMS,
    FormsModule,
    HostedGuideComponent,
    MoneyComponent,
    OutcomeComponent,
    RetryComponent,
    StatusComponent,
    WalletFrameComponent,
  ],
  providers: [WalletState],
  templateUrl: './your-wallet.page.html',
  styles: `
    .balance {
      min-height: 44px;
      padding-bottom: 6px;
      justify-content: space-between;
    }
  `,
})
export class YourWalletPage {
  private readonly pay = inject(ZoltraPayService);
  private readonly voriz = inject(VorizApiService);
  private readonly util = inject(UtilService);
  private readonly nav = inject(NavController);
  private readonly outside = inject(Outside);
  private readonly report = inject(WalletReport);
  readonly home = routingURL.VirtualAccountDetailPage;
  readonly wallet = inject(WalletState);

  /** The most that one request may ask for. */
  readonly maximumAmountAllowed = 100_000;
  readonly dialogContent = () => this.voriz.vorizZoltraService<Guide>({ type: 'Payments_add_money_steps' });
  /** The request that nobody approved. */
  private readonly before = inject(ActivatedRoute).snapshot.queryParamMap.has('again') ? upiRequest().read() : undefined;
  readonly way = signal<'transfer' | 'upi'>(this.before ? 'upi' : 'transfer');
  readonly accounts = new Loaded(() => {
    this.wallet.load();
    return this.pay.selfBankAccountList().pipe(map(accounts => accountsOf(accounts).wallet));
  });
  /** For a payment app of this phone. A bank transfer needs nothing of it. */
  readonly virtualDetails = new Loaded(() =>
    this.pay.fetchAccountDetails().pipe(map(all => all.find(({ accountType }) => accountType === 'VIRTUAL'))),
  );
  readonly valuesOf = accountValues;
  readonly ways = new Loaded(() =>
    this.pay.configurePayment('upi-payment').pipe(
      timeout(BRIEF),
      finalize(() => this.isWaySettled.set(true)),
    ),
  );
  readonly isconfigure = computed(() => !!this.ways.value()?.['upi-payment']?.vibilityStatus);
  /** The second way takes place above the account, whose buttons stand still once they show. */
  readonly isWaySettled = signal(false);
  readonly asking = new Sending();
  readonly isBalChecked = signal(false);

  readonly upiData = new FormControl(this.before?.upi ?? '', { nonNullable: true });
  readonly upiAmount = new FormControl(this.before?.amount ?? null);
  /** The ID that was found, and whose it is. Another one has to be checked again. */
  readonly verified = signal<{ vpa: string; name: string } | undefined>(undefined);
  readonly checking = new Sending();
  readonly adding = new Sending({ say: moneyMessage });
  /** What a payment app of this phone was to send. Nobody hears whether it did, and its money takes a while. */
  private readonly handedOver = new Draft<{ amount: number; at: number }>('YourWalletPage');
  readonly hint = signal('');

  ionViewWillEnter(): void {
    this.tellWhatComes();
  }

  /** Money can come in whatever is there. */
  get frame(): FramedWallet {
    return this.accounts.value() || this.wallet.state() === 'failed' ? READY : this.wallet;
  }
  async getBalance(): Promise<void> {
    this.report.tell(TraderEventType.Payments_check_balance, PAGE);
    if (await this.asking.send(this.wallet.getBalance())) this.isBalChecked.set(true);
  }

  get isVerifiedUPI(): boolean {
    const verified = this.verified();
    return !!verified && verified.vpa === this.upiData.value.trim();
  }
  get addText(): string {
    const { value } = this.upiAmount;
    return value && this.isAmountRight ? translate('add-this-much', { amount: this.wallet.text(value) }) : translate('add-money');
  }
  get mostText(): string {
    return translate('at-most-at-a-time', { amount: this.wallet.text(this.maximumAmountAllowed) });
  }
  private get isAmountRight(): boolean {
    const amount = toCoins(this.upiAmount.value ?? 0, this.wallet.currency);
    return amount > 0 && amount <= this.maximumAmountAllowed;
  }

  async verfiyUPI(): Promise<void> {
    const vpa = this.upiData.value.trim();
    if (!isUpiId(vpa)) return void this.util.presentToast(translate('Enter Valid UPI ID'));
    if (this.checking.isBusy()) return;
    this.report.tell(TraderEventType.Payments_verify_upi, PAGE);
    const answer = await this.checking.send(this.pay.verifyUpiDetails({ vpa }));
    if (answer?.data.status === 'success') this.verified.set({ vpa, name: answer.data.name_as_per_bank ?? '' });
    else if (answer) void this.util.presentToast(translate('Invalid UPI ID'));
  }

  async requesUPI(): Promise<void> {
    const amount = toCoins(this.upiAmount.value ?? 0, this.wallet.currency);
    if (!this.isAmountRight) return void this.util.presentToast(translate('Enter Valid Amount'));
    if (!this.isVerifiedUPI) return void this.util.presentToast(translate('Please Verify UPI ID'));
    if (this.adding.isBusy()) return;
    this.report.tell(TraderEventType.Payments_add_money_upi, PAGE);
    const upi = this.verified()!.vpa;
    const input = { upi, amount, remarks: 'Adding money to trader AC', providerId: 1, vendorName: 'Tovalo' } as const;
    await this.adding.send(async () => {
      // Only what comes after it is this request's: an earlier one may have had the same amount.
      const newest = await this.adding.waiting.answer(this.pay.getTransactionHistory(newestQuery()).pipe(map(newestOf)));
      if (newest === undefined) return;
      const answer = await this.send(this.pay.requestUpiPayment({ input }));
      if (!answer) return;
      if (!answer.success) throw new Error('Refused');
      await this.openWaiting({ upi, amount, timeStamp: localTime(new Date()), newest }, answer.isUnsure);
    });
  }
  /** A request whose answer got lost may lie in the payment app: it is waited for, and not sent again. */
  private async send(request: Observable<{ success: boolean }>): Promise<{ success: boolean; isUnsure?: true } | undefined> {
    try {
      return await this.adding.waiting.answer(request);
    } catch (failure) {
      if (isDropped(failure)) return { success: true, isUnsure: true };
      throw failure;
    }
  }
  private async openWaiting(request: UpiRequest, isUnsure?: true): Promise<void> {
    const user = storage.text('systemUserId');
    upiRequest().keep(request);
    const { amount, timeStamp } = request;
    const queryParams = { fromUser: user, toUser: user, amount, timeStamp, ...(isUnsure && { isUnsure }) };
    await this.nav.navigateForward(`/${routingURL.UpiWaitingPaymentPage}`, { queryParams, replaceUrl: true });
    if (!isUnsure) void this.util.presentToast(translate('Request triggered successfully'));
  }

  /** Whoever doesn't find their money at once would send it again. */
  private tellWhatComes(): void {
    const { amount, at } = this.handedOver.read() ?? { amount: 0, at: 0 };
    this.hint.set(
      Date.now() - at < LATEST ? translate('paid-in-upi-app', { amount: this.wallet.text(amount) }) : translate('approve-in-upi-app'),
    );
  }
  /** Hands the payment over to a payment app of this phone. Its money arrives like a bank transfer. */
  payWithUPI(): void {
    if (!this.isAmountRight) return void this.util.presentToast(translate('Enter Valid Amount'));
    const account = this.virtualDetails.value();
    if (!account) {
      this.virtualDetails.renew();
      return void this.util.presentToast(translate('did-not-load'));
    }
    const { wallet } = this;
    const amount = toCoins(this.upiAmount.value!, wallet.currency);
    // The phone may close this app behind the other one.
    this.handedOver.keep({ amount, at: Date.now() });
    this.tellWhatComes();
    this.outside.payByUpi(upiLink(account, amount, wallet.currency));
  }
}
