import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormsModule } from '@angular/forms';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { Draft } from '@app/core/draft';
import { Loaded } from '@app/core/loaded';
import { toCoins } from '@app/core/money';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { moneyMessage } from '@app/core/server-message';
import { translate } from '@app/core/words';
import { BAR } from '@app/device/status-bar';
import type { BankAccount } from '@app/records/wallet';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OtpService } from '@app/services/otp.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { accountsOf } from '../accounts';
import { WalletReport } from '../wallet-report';
import { WalletState } from '../wallet-state';
import { masked } from './masked';
import { type WithdrawalRequest, Withdrawals } from './withdrawal';
import { AmountFieldComponent } from '@app/ui/amount-field.component';
import { BaseModule } from '@app/ui/base.module';
import { FieldComponent } from '@app/ui/field.component';
import { FORMS } from '@app/ui/forms';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { WalletFrameComponent } from '../wallet-frame.component';

const PAGE = 'Payments Withdraw Page';

/** Money goes from the wallet to one of the business's bank accounts. */
@Component({
  selector: 'app-withdrawn',
  imports: [AmountFieldComponent, BaseModule, FieldComponent, FORMS, FormsModule, MoneyComponent, OutcomeComponent, WalletFrameComponent],
  providers: [WalletState],
  templateUrl: './withdrawn.page.html',
  styleUrl: './withdrawn.page.scss',
})
export class WithdrawnPage {
  private readonly pay = inject(ZoltraPayService);
  private readonly otp = inject(OtpService);
  private readonly util = inject(UtilService);
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly withdrawals = inject(Withdrawals);
  private readonly report = inject(WalletReport);
  readonly home = routingURL.VirtualAccountDetailPage;
  readonly wallet = inject(WalletState);

  readonly enteredAmount = new FormControl<number | null>(null);
  readonly withdrawing = new Sending({ say: moneyMessage });
  readonly accounts = new Loaded(() => {
    this.wallet.load();
    return this.pay.selfBankAccountList().pipe(map(accountsOf));
  });
  readonly bankList = computed(() => this.accounts.value()?.banks);
  /** One that was just added, else the one that was chosen. */
  readonly selectedBank = linkedSignal<BankAccount[] | undefined, BankAccount | undefined>({
    source: this.bankList,
    computation: (banks, before) => {
      const added = before?.source && banks?.find(({ id }) => !before.source?.some(known => known.id === id));
      return added ?? banks?.find(({ id }) => id === before?.value?.id) ?? banks?.[0];
    },
  });
  /** The wallet's own account. */
  readonly account_VAN = computed(() => this.accounts.value()?.wallet);
  readonly invalidAmount = signal(false);
  /** The amount, for a page that loads anew and for the way back from adding an account. Whoever leaves otherwise begins anew. */
  private readonly draft = new Draft<number>('WithdrawnPage');
  private isAddingAccount = false;

  constructor() {
    this.enteredAmount.valueChanges.pipe(takeUntilDestroyed()).subscribe(amount => {
      if (amount === null) this.draft.drop();
      else this.draft.keep(amount);
    });
  }
  ionViewWillEnter(): void {
    this.util.getStatusBar(BAR.wallet);
    this.isAddingAccount = false;
    this.enteredAmount.setValue(this.draft.read() ?? null);
  }
  ionViewWillLeave(): void {
    if (!this.isAddingAccount) this.enteredAmount.reset();
  }

  get maskedNumber(): string {
    return masked(this.wallet.account()?.account?.accountNumber);
  }
  get tooMuch(): string {
    const isTooMuch = this.invalidAmount() && this.wallet.lacks(this.enteredAmount.value ?? 0);
    return isTooMuch ? translate('withdraw-at-most', { amount: this.wallet.text(this.wallet.free!) }) : '';
  }
  get button(): string {
    const amount = this.enteredAmount.value;
    return amount ? translate('withdraw-this-much', { amount: this.wallet.text(amount) }) : translate('withdraw-money');
  }

  async openBankAccList(): Promise<void> {
    this.report.tell(TraderEventType.Payments_change_bank, PAGE);
    const inputs = { bankList: this.bankList(), selectedBank: this.selectedBank() };
    const chosen = await this.overlays.modal<BankAccount>('BankAccountListBottomsheetPage', inputs);
    if (!chosen) return;
    // One that was added there is known from now on, or it would replace a later choice when the accounts load again.
    if (!this.bankList()?.some(({ id }) => id === chosen.id))
      this.accounts.value.update(known => known && { ...known, banks: [...known.banks, chosen] });
    this.selectedBank.set(chosen);
  }
  navigateToAddAccount(): void {
    this.isAddingAccount = true;
    void this.nav.navigateForward(`/${routingURL.AddAccountPage}`);
  }

  async navigateToOTPVerificationPage(): Promise<void> {
    const typed = this.enteredAmount.value;
    // To the paisa, as the button says it: by its amount a withdrawal is found again whose answer gets lost.
    const amount = typed === null ? null : toCoins(typed, this.wallet.currency);
    if (this.withdrawing.isBusy()) return;
    if (amount !== null && !(amount >= 1)) return void this.util.presentToast(translate('Enter Valid Amount'));
    this.report.tell(TraderEventType.Payments_withdraw_proceed, PAGE);
    this.invalidAmount.set(this.wallet.lacks(amount ?? 0));
    if (this.invalidAmount()) return;
    if (amount === null) return void this.util.presentToast(translate('Enter Valid Amount'));
    await this.withdrawing.send(async () => {
      if (!(await this.wallet.mayPay())) return;
      const hasArrived = await this.withdrawing.waiting.answer(this.withdrawals.earlier());
      if (hasArrived === undefined) return;
      const isDone = hasArrived || (await this.confirm(amount));
      this.accounts.renew();
      // It must not stand there ready to go out once more.
      if (isDone) this.enteredAmount.reset();
    });
  }
  /** Has the code sent, and opens its page. */
  private async confirm(amount: number): Promise<boolean | undefined> {
    const selectedBank = this.selectedBank();
    const virtualBank = this.account_VAN();
    const phoneNumberValue = this.wallet.phone();
    if (!selectedBank || !virtualBank || !phoneNumberValue) return undefined;
    const input = { contactNumber: phoneNumberValue.phone_number, accountNumSuffix: this.maskedNumber, amount, resend: false };
    if (!(await this.withdrawing.waiting.answer(this.otp.withdrawnOtpTrigger({ input })))) return undefined;
    const data: WithdrawalRequest = {
      sourcePage: 'amntWidthdrawnPage',
      phoneNumberValue,
      widrawnOtpBody: { input },
      selectedBank,
      virtualBank,
    };
    return this.overlays.modal<boolean>('OtpVerificationPage', { data });
  }
}
