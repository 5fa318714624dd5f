import { Component, computed, inject, signal } from '@angular/core';
import { FormControl, FormsModule } from '@angular/forms';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { finalize, map, timeout } from 'rxjs';
import { Draft } from '@app/core/draft';
import { LoadedRecord } from '@app/core/loaded-record';
import { roundAmount } from '@app/core/money';
import { Sending } from '@app/core/sending';
import { isDropped, notPaidMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { Outside } from '@app/device/outside';
import type { Guide } from '@app/records/hosted';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { accountValues } from '../bank-account-list/bank-account-list.page';
import { latestTransactionId, newestQuery } from '../history-query';
import { isUpiId, localTime, upiLink, type UpiRequest, upiRequestDraft } from '../upi';
import { WalletEvents } from '../wallet-events';
import { OPTIONAL_TIMEOUT, WalletState } from '../wallet-state';
import { AmountFieldComponent } from '@app/ui/amount-field.component';
import { BaseModule } from '@app/ui/base.module';
import { CopyListComponent } from '@app/ui/copy-list.component';
import { FieldComponent } from '@app/ui/field.component';
import { FORM_DIRECTIVES } from '@app/ui/forms';
import { HostedGuideComponent } from '@app/ui/hosted-guide.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { RetryComponent } from '@app/ui/retry.component';
import { StatusComponent } from '@app/ui/status.component';
import { type FramedWallet, WalletFrameComponent } from '../wallet-frame.component';

const PAGE = 'Add Money Page';
const READY: FramedWallet = { state: () => 'ready' };
/** The longest time that a payment from a UPI app takes to arrive, in milliseconds. */
const UPI_DELAY = 2 * 3_600_000;

/** Adds money to the wallet, by a bank transfer to its account or by a request that the user approves in their UPI app. */
@Component({
  selector: 'app-your-wallet',
  imports: [
    AmountFieldComponent,
    BaseModule,
    CopyListComponent,
    FieldComponent,
    FORM_DIRECTIVES,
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
  private readonly events = inject(WalletEvents);
  readonly fallbackPage = routingURL.VirtualAccountDetailPage;
  readonly wallet = inject(WalletState);

  /** The highest amount of one request. */
  readonly maximumAmountAllowed = 100_000;
  readonly dialogContent = () => this.voriz.vorizZoltraService<Guide>({ type: 'Payments_add_money_steps' });
  /** The last request, if the user hasn't approved it and tries again. */
  private readonly lastRequest = inject(ActivatedRoute).snapshot.queryParamMap.has('again') ? upiRequestDraft().read() : undefined;
  readonly method = signal<'transfer' | 'upi'>(this.lastRequest ? 'upi' : 'transfer');
  /** The wallet's own account, to which the user can transfer money. */
  readonly virtualDetails = new LoadedRecord(() => {
    this.wallet.load();
    return this.pay.fetchAccountDetails().pipe(map(all => all.find(({ accountType }) => accountType === 'VIRTUAL')));
  });
  readonly valuesOf = accountValues;
  readonly upiSetting = new LoadedRecord(() =>
    this.pay.configurePayment('upi-payment').pipe(
      timeout(OPTIONAL_TIMEOUT),
      finalize(() => this.isMethodKnown.set(true)),
    ),
  );
  readonly isconfigure = computed(() => !!this.upiSetting.value()?.['upi-payment']?.vibilityStatus);
  /** Whether it is known if UPI is offered. The account details wait for this, because the choice shows above them and moves them. */
  readonly isMethodKnown = signal(false);
  readonly loadingBalance = new Sending();
  readonly isBalChecked = signal(false);

  readonly upiData = new FormControl(this.lastRequest?.upi ?? '', { nonNullable: true });
  readonly upiAmount = new FormControl(this.lastRequest?.amount ?? null);
  /** The checked UPI ID and its owner. A changed ID has to be checked again. */
  readonly verified = signal<{ vpa: string; name: string } | undefined>(undefined);
  readonly checking = new Sending();
  readonly adding = new Sending({ messageFor: notPaidMessage });
  /** The last payment passed to a UPI app on this phone. This app never learns whether it was made, and the money takes a while. */
  private readonly upiAppPayment = new Draft<{ amount: number; at: number }>('YourWalletPage');
  readonly hint = signal('');

  ionViewWillEnter(): void {
    this.explainDelay();
    // The phone may have closed this app while the user approved the request in another one.
    const sent = upiRequestDraft().read();
    if (sent?.awaitedUntil && Date.now() < sent.awaitedUntil) void this.openWaiting(sent);
  }

  /** Money can be added even if the balance doesn't load. */
  get frame(): FramedWallet {
    return this.virtualDetails.value() || this.wallet.state() === 'failed' ? READY : this.wallet;
  }
  async getBalance(): Promise<void> {
    this.events.report(TraderEventType.Payments_check_balance, PAGE);
    if (await this.loadingBalance.send(this.wallet.getBalance())) this.isBalChecked.set(true);
  }

  get isVerifiedUPI(): boolean {
    const verified = this.verified();
    return !!verified && verified.vpa === this.upiData.value.trim();
  }
  get buttonText(): string {
    const { value } = this.upiAmount;
    return value && this.isAmountValid ? translate('add-this-much', { amount: this.wallet.sumText(value) }) : translate('add-money');
  }
  get limitText(): string {
    return translate('at-most-at-a-time', { amount: this.wallet.sumText(this.maximumAmountAllowed) });
  }
  private get isAmountValid(): boolean {
    const amount = roundAmount(this.upiAmount.value ?? 0, this.wallet.currency);
    return amount > 0 && amount <= this.maximumAmountAllowed;
  }

  async verfiyUPI(): Promise<void> {
    const vpa = this.upiData.value.trim();
    if (!isUpiId(vpa)) return void this.util.presentToast(translate('Enter Valid UPI ID'));
    if (this.checking.isBusy()) return;
    this.events.report(TraderEventType.Payments_verify_upi, PAGE);
    const answer = await this.checking.send(this.pay.verifyUpiDetails({ vpa }));
    if (answer?.data.status === 'success') this.verified.set({ vpa, name: answer.data.name_as_per_bank ?? '' });
    else if (answer) void this.util.presentToast(translate('Invalid UPI ID'));
  }

  async requesUPI(): Promise<void> {
    const amount = roundAmount(this.upiAmount.value ?? 0, this.wallet.currency);
    if (!this.isAmountValid) return void this.util.presentToast(translate('Enter Valid Amount'));
    if (!this.isVerifiedUPI) return void this.util.presentToast(translate('Please Verify UPI ID'));
    if (this.adding.isBusy()) return;
    this.events.report(TraderEventType.Payments_add_money_upi, PAGE);
    const upi = this.verified()!.vpa;
    const input = { upi, amount, remarks: 'Adding money to trader AC', providerId: 1, vendorName: 'Tovalo' } as const;
    await this.adding.send(async () => {
      // Only later transactions can belong to this request: an earlier one may have had the same amount.
      const newest = await this.adding.waiting.send(this.pay.getTransactionHistory(newestQuery()).pipe(map(latestTransactionId)));
      if (newest === undefined) return;
      const draft = upiRequestDraft();
      const remember = (isUnsure?: true): UpiRequest => {
        const request = { upi, amount, timeStamp: localTime(new Date()), newest, isUnsure, awaitedUntil: Date.now() + UPI_DELAY };
        draft.save(request);
        return request;
      };
      // Before the response arrives, the phone may close this app.
      remember(true);
      let isUnsure: true | undefined;
      try {
        const answer = await this.adding.waiting.send(this.pay.requestUpiPayment({ input }));
        if (!answer) return;
        if (!answer.success) throw new Error('Refused');
      } catch (failure) {
        if (!isDropped(failure)) {
          draft.remove();
          throw failure;
        }
        // The request may have reached the UPI app, so this waits for it instead of sending another one.
        isUnsure = true;
      }
      // The service looks for the payment by the time of its response.
      await this.openWaiting(remember(isUnsure));
      if (!isUnsure) void this.util.presentToast(translate('Request triggered successfully'));
    });
  }
  private async openWaiting({ amount, timeStamp }: UpiRequest): Promise<void> {
    const user = storage.text('systemUserId');
    const queryParams = { fromUser: user, toUser: user, amount, timeStamp };
    await this.nav.navigateForward(`/${routingURL.UpiWaitingPaymentPage}`, { queryParams, replaceUrl: true });
  }

  /** Tells the user that money from the UPI app takes a while, so that they don't send it again. */
  private explainDelay(): void {
    const { amount, at } = this.upiAppPayment.read() ?? { amount: 0, at: 0 };
    this.hint.set(
      Date.now() - at < UPI_DELAY ? translate('paid-in-upi-app', { amount: this.wallet.sumText(amount) }) : translate('approve-in-upi-app'),
    );
  }
  /** Passes the payment to a UPI app on this phone. The money arrives like a bank transfer. */
  payWithUPI(): void {
    if (!this.isAmountValid) return void this.util.presentToast(translate('Enter Valid Amount'));
    const account = this.virtualDetails.value();
    if (!account) {
      this.virtualDetails.reload();
      return void this.util.presentToast(translate('did-not-load'));
    }
    const { wallet } = this;
    const amount = roundAmount(this.upiAmount.value!, wallet.currency);
    // Stored first, because the phone may close this app while the UPI app is open.
    this.upiAppPayment.save({ amount, at: Date.now() });
    this.explainDelay();
    this.outside.payByUpi(upiLink(account, amount, wallet.currency));
  }
}
