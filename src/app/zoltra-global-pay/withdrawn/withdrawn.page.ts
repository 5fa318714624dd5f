import { Component, computed, effect, inject, linkedSignal, signal, untracked } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormControl, FormsModule } from '@angular/forms';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { Draft } from '@app/core/draft';
import { LoadedRecord } from '@app/core/loaded-record';
import { roundAmount } from '@app/core/money';
import { Overlays } from '@app/core/overlays';
import { orElse } from '@app/core/pending-request';
import { Sending } from '@app/core/sending';
import { notPaidMessage } from '@app/core/server-message';
import { translate } from '@app/core/words';
import type { BankAccount } from '@app/records/wallet';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OtpService } from '@app/services/otp.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { accountsOf } from '../accounts';
import { WalletEvents } from '../wallet-events';
import { WalletState } from '../wallet-state';
import { maskAccountNumber } from './mask-account-number';
import { type WithdrawalRequest, Withdrawals } from './withdrawal';
import { AmountFieldComponent } from '@app/ui/amount-field.component';
import { BaseModule } from '@app/ui/base.module';
import { FieldComponent } from '@app/ui/field.component';
import { FORM_DIRECTIVES } from '@app/ui/forms';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { WalletFrameComponent } from '../wallet-frame.component';

const PAGE = 'Payments Withdraw Page';

/** Withdraws money from the wallet to one of the business's bank accounts. */
@Component({
  selector: 'app-withdrawn',
  imports: [
    AmountFieldComponent,
    BaseModule,
    FieldComponent,
    FORM_DIRECTIVES,
    FormsModule,
    MoneyComponent,
    OutcomeComponent,
    WalletFrameComponent,
  ],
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
  private readonly events = inject(WalletEvents);
  readonly fallbackPage = routingURL.VirtualAccountDetailPage;
  readonly wallet = inject(WalletState);

  readonly enteredAmount = new FormControl<number | null>(null);
  readonly withdrawing = new Sending({ messageFor: notPaidMessage });
  readonly accounts = new LoadedRecord(() => {
    this.wallet.load();
    return this.pay.selfBankAccountList().pipe(map(accountsOf));
  });
  readonly bankList = computed(() => this.accounts.value()?.banks);
  /** The account that was just added, or else the one that the user has selected. */
  readonly selectedBank = linkedSignal<BankAccount[] | undefined, BankAccount | undefined>({
    source: this.bankList,
    computation: (banks, before) => {
      const added = before?.source && banks?.find(({ id }) => !before.source?.some(known => known.id === id));
      return added ?? banks?.find(({ id }) => id === (before?.value?.id ?? this.lastBank.read())) ?? banks?.[0];
    },
  });
  /** The wallet's own account. */
  readonly account_VAN = computed(() => this.accounts.value()?.wallet);
  readonly invalidAmount = signal(false);
  /** Keeps the amount after a reload and while the user adds an account. Leaving the page in any other way clears it. */
  private readonly draft = new Draft<number>('WithdrawnPage');
  /** The ID of the account in use. If the phone closes the app, the amount must not go to another one. */
  private readonly lastBank = new Draft<number>('WithdrawnPage', 'bank');
  private isAddingAccount = false;

  constructor() {
    this.enteredAmount.valueChanges.pipe(takeUntilDestroyed()).subscribe(amount => {
      if (amount === null) this.draft.remove();
      else this.draft.save(amount);
    });
    effect(() => {
      const bank = this.selectedBank();
      if (bank) untracked(() => this.lastBank.save(bank.id));
    });
  }
  ionViewWillEnter(): void {
    this.isAddingAccount = false;
    this.enteredAmount.setValue(this.draft.read() ?? null);
    // A withdrawal that arrived before the phone closed the app isn't offered again.
    void this.withdrawing.send(orElse(this.withdrawals.earlier(), false)).then(hasArrived => hasArrived && this.enteredAmount.reset());
  }
  ionViewWillLeave(): void {
    if (!this.isAddingAccount) this.enteredAmount.reset();
  }

  get maskedNumber(): string {
    return maskAccountNumber(this.wallet.account()?.account?.accountNumber);
  }
  get amountError(): string {
    const isTooMuch = this.invalidAmount() && this.wallet.isBalanceBelow(this.enteredAmount.value ?? 0);
    return isTooMuch ? translate('withdraw-at-most', { amount: this.wallet.sumText(this.wallet.free!) }) : '';
  }
  get button(): string {
    const amount = this.enteredAmount.value;
    return amount ? translate('withdraw-this-much', { amount: this.wallet.sumText(amount) }) : translate('withdraw-money');
  }

  async openBankAccList(): Promise<void> {
    this.events.report(TraderEventType.Payments_change_bank, PAGE);
    const inputs = { bankList: this.bankList(), selectedBank: this.selectedBank() };
    const chosen = await this.overlays.modal<BankAccount>('BankAccountListBottomsheetPage', inputs);
    if (!chosen) return;
    // Adds a new account to the list. Otherwise the next reload would treat it as just added and replace the user's later selection.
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
    // Rounded to the paisa, as on the button: after a lost response, the withdrawal is found by its exact amount.
    const amount = typed === null ? null : roundAmount(typed, this.wallet.currency);
    if (this.withdrawing.isBusy()) return;
    if (amount !== null && !(amount >= 1)) return void this.util.presentToast(translate('Enter Valid Amount'));
    this.events.report(TraderEventType.Payments_withdraw_proceed, PAGE);
    this.invalidAmount.set(this.wallet.isBalanceBelow(amount ?? 0));
    if (this.invalidAmount()) return;
    if (amount === null) return void this.util.presentToast(translate('Enter Valid Amount'));
    await this.withdrawing.send(async () => {
      if (!(await this.wallet.canPay())) return;
      const hasArrived = await this.withdrawing.waiting.send(this.withdrawals.earlier());
      if (hasArrived === undefined) return;
      const isDone = hasArrived || (await this.confirm(amount));
      this.accounts.reload();
      // Clears the amount, so that the same withdrawal isn't sent again by accident.
      if (isDone) this.enteredAmount.reset();
    });
  }
  /** Requests the one-time code and opens the page for it. */
  private async confirm(amount: number): Promise<boolean | undefined> {
    const selectedBank = this.selectedBank();
    const virtualBank = this.account_VAN();
    const phoneNumberValue = this.wallet.phone();
    if (!selectedBank || !virtualBank || !phoneNumberValue) return undefined;
    const input = { contactNumber: phoneNumberValue.phone_number, accountNumSuffix: this.maskedNumber, amount, resend: false };
    if (!(await this.withdrawing.waiting.send(this.otp.withdrawnOtpTrigger({ input })))) return undefined;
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
