import { DestroyRef, effect, inject, Injectable, signal } from '@angular/core';
import { map, type Observable, type Subscription, tap, timeout } from 'rxjs';
import { sumText, roundAmount } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { orElse, PagePendingRequest, REQUEST_TIMEOUT } from '@app/core/pending-request';
import { Failure, serverMessage } from '@app/core/server-message';
import { translate } from '@app/core/words';
import type { PhoneOfWallet, WalletAccount } from '@app/records/wallet';
import { UtilService, whenMoneyMoves } from '@app/services/util.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { WalletSetup } from './wallet-setup';
import { KycStart, type KycStatus, kycStatusOf } from './wallet-kyc';

/** The currency of every wallet. Not read from storage, which may be outdated if a colleague has opened the wallet. */
export const RUPEES = 'INR';

/** The server's error message for a business without a wallet. It is in English, whatever the user's language. */
const NO_WALLET = 'You have no wallet yet';
export const hasNoWallet = (failure: unknown): boolean =>
  (failure as { error?: { message?: string } } | null)?.error?.message === NO_WALLET;

/** How long a page waits for data that it can do without, in milliseconds. */
export const OPTIONAL_TIMEOUT = 5000;

const fail = (failure: Failure): never => {
  throw failure;
};

/**
 * The state of the wallet, and whether money can leave it. A page that shows the balance or pays from it provides its own:
 *
 *   providers: [WalletState]
 *   readonly request = new LoadedRecord(() => { this.wallet.load(); return … });
 *   async pay() { if (await this.wallet.canPay()) … }
 *
 * `<app-wallet-frame [wallet]="wallet">…</app-wallet-frame>` shows its content once the balance has loaded.
 */
@Injectable()
export class WalletState {
  private readonly pay = inject(ZoltraPayService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly kyc = inject(KycStart);
  private readonly walletSetup = inject(WalletSetup);
  private readonly waiting = new PagePendingRequest();
  private loading?: Subscription;

  readonly currency = RUPEES;
  readonly state = signal<'first' | 'ready' | 'failed' | 'none'>('first');
  readonly error = signal<unknown>(undefined);
  readonly account = signal<WalletAccount | undefined>(undefined);
  /** The phone number that receives the one-time codes. */
  readonly phone = signal<PhoneOfWallet | undefined>(undefined);
  readonly kycStatus = signal<KycStatus | undefined>(undefined);
  /** The request for the state of the identity check has finished, even if it failed. */
  readonly isKycKnown = signal(false);

  constructor() {
    inject(DestroyRef).onDestroy(() => {
      this.loading?.unsubscribe();
      this.waiting.cancel();
    });
    effect(() => this.waiting.isSlow() && void this.util.presentToast(translate('The connection is slow. We are still trying.')));
    // After a payment, the old balance must not show any more.
    whenMoneyMoves(() => {
      this.account.set(undefined);
      this.state.set('first');
      this.load();
    });
  }

  /** The full balance, including money that is already on its way out. */
  get total(): number | undefined {
    return numberOf(this.account()?.balances?.totalAmount);
  }
  /** The balance that is available now. */
  get free(): number | undefined {
    return numberOf(this.account()?.amount);
  }
  get held(): number {
    const { total, free } = this;
    return total === undefined || free === undefined ? 0 : roundAmount(total - free, this.currency);
  }
  /** Whether the balance is known to be lower than this amount. */
  isBalanceBelow(amount: number): boolean {
    return this.free !== undefined && amount > this.free;
  }
  /** "You have INR 8,42,350.00", or the available part if that is less. */
  get balanceText(): string {
    if (this.state() === 'failed') return translate('wallet-failed');
    if (!this.account()) return '…';
    if (this.free === undefined) return translate('balance-not-known');
    return translate(this.held ? 'you-can-spend' : 'you-have', { amount: this.sumText(this.free) });
  }
  /** "INR 8,42,350.00" */
  sumText(amount: number): string {
    return sumText({ amount, currency: this.currency });
  }
  get phoneEnd(): string {
    return (this.phone()?.phone_number ?? '').replace(/\D/g, '').slice(-4);
  }

  /** Reloads the wallet. The old data stay until the responses arrive. */
  load(): void {
    this.loading?.unsubscribe();
    this.error.set(undefined);
    if (this.state() === 'failed') this.state.set('first');
    // The balance shows without the identity check and the phone number. If they are missing, `canPay` tells the user.
    const markKnown = () => this.isKycKnown.set(true);
    if (this.kycStatus() !== 'ALLOWED')
      this.getKycStatus().pipe(timeout(OPTIONAL_TIMEOUT)).subscribe({ next: markKnown, error: markKnown });
    this.getPhone().subscribe({ error: () => undefined });
    this.loading = this.getBalance()
      .pipe(timeout(REQUEST_TIMEOUT))
      .subscribe({
        next: () => this.state.set('ready'),
        error: (failure: unknown) => {
          this.error.set(failure);
          if (hasNoWallet(failure)) return this.state.set('none');
          // A balance that loaded before stays.
          if (this.account()) return this.state.set('ready');
          // Services refuse this in their own words. Without consent to the terms there is no wallet.
          const consent = orElse(this.pay.getVanConsentStatusV1({ key: 'van-creation-version' }), undefined, OPTIONAL_TIMEOUT);
          this.loading = consent.subscribe(terms => this.state.set(!terms || terms.isApproved ? 'failed' : 'none'));
        },
      });
  }

  getBalance(): Observable<WalletAccount> {
    return this.pay.getVANAccBalance().pipe(
      map(({ data }) => data?.account_balance_response?.data),
      map(account => account ?? fail(new Failure(500))),
      tap(account => this.account.set(account)),
    );
  }
  private getPhone(): Observable<unknown> {
    return this.pay
      .userPhoneNoStatus()
      .pipe(tap(({ organization }) => this.phone.set(organization?.organization_transaction_phone_number)));
  }
  private getKycStatus(): Observable<KycStatus> {
    return this.pay.getKycVerificationStatus({ userTypeId: 8 }).pipe(
      map(({ data }) => kycStatusOf(data)),
      tap(status => this.kycStatus.set(status)),
    );
  }

  /**
   * Checks all conditions before money leaves the wallet. If one isn't met, this explains what to do and how long it takes, and resolves to
   * `false`.
   */
  async canPay(): Promise<boolean> {
    let kycStatus = this.kycStatus();
    try {
      // The check may have been completed since the page opened.
      if (kycStatus !== 'ALLOWED') kycStatus = await this.waiting.send(this.getKycStatus());
      // Without a phone number, no code can be sent.
      if (kycStatus === 'ALLOWED' && !this.phone() && !(await this.waiting.send(this.getPhone()))) return false;
      if (this.walletSetup.mayLackConsent) {
        const consent = await this.waiting.send(this.pay.getVanConsentStatusV1({ key: 'van-creation-version' }));
        if (!consent) return false;
        this.walletSetup.mayLackConsent = !consent.isApproved;
      }
    } catch (failure) {
      void this.util.presentToast(serverMessage(failure));
      return false;
    }
    // The phone number is no longer verified when the colleague who confirmed it has left the business.
    if (this.walletSetup.mayLackConsent || (kycStatus === 'ALLOWED' && !this.phone()?.verification)) {
      this.walletSetup.start();
      return false;
    }
    // Without a status, the user has left the page meanwhile.
    if (!kycStatus) return false;
    if (kycStatus === 'ALLOWED') return true;
    const isConfirmed = await this.overlays.dialog<boolean>('AccountAddSucessfullyDialogPage', { kycStatus });
    if (isConfirmed && kycStatus === 'NULL') {
      await this.kyc.begin();
      this.getKycStatus().subscribe({ error: () => undefined });
    }
    return false;
  }
}
