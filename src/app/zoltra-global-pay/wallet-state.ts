import { DestroyRef, inject, Injectable, signal } from '@angular/core';
import { map, type Observable, type Subscription, tap, timeout } from 'rxjs';
import { sumText, toCoins } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { PagePatience, SILENCE } from '@app/core/patience';
import { Failure, serverMessage } from '@app/core/server-message';
import { translate } from '@app/core/words';
import type { PhoneOfWallet, WalletAccount } from '@app/records/wallet';
import { UtilService, whenMoneyMoves } from '@app/services/util.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { WalletDoor } from './wallet-door';
import { KycStart, type KycStatus, kycStatusOf } from './wallet-kyc';

/** What a wallet holds, whatever else its business trades in: this phone may not have heard yet that a colleague has opened one. */
export const RUPEES = 'INR';

/** What the platform says to a business that has none: in English, though its user reads another language. */
const NO_WALLET = 'You have no wallet yet';
export const hasNoWallet = (failure: unknown): boolean =>
  (failure as { error?: { message?: string } } | null)?.error?.message === NO_WALLET;

/** So many milliseconds the rest of a page waits for what it can do without. */
export const BRIEF = 5000;

const fail = (failure: Failure): never => {
  throw failure;
};

/**
 * How the wallet stands, and whether money may leave it. Each page that shows or moves money provides its own:
 *
 *   providers: [WalletState]
 *   readonly request = new Loaded(() => { this.wallet.load(); return … });
 *   async pay() { if (await this.wallet.mayPay()) … }
 *
 * `<app-wallet-frame [wallet]="wallet">…</app-wallet-frame>` shows its content once the balance is there.
 */
@Injectable()
export class WalletState {
  private readonly pay = inject(ZoltraPayService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly kyc = inject(KycStart);
  private readonly door = inject(WalletDoor);
  private readonly waiting = new PagePatience();
  private loading?: Subscription;

  readonly currency = RUPEES;
  readonly state = signal<'first' | 'ready' | 'failed' | 'none'>('first');
  readonly error = signal<unknown>(undefined);
  readonly account = signal<WalletAccount | undefined>(undefined);
  /** Where codes go. */
  readonly phone = signal<PhoneOfWallet | undefined>(undefined);
  readonly kycStatus = signal<KycStatus | undefined>(undefined);
  /** It has answered, or can't. */
  readonly isKycKnown = signal(false);

  constructor() {
    inject(DestroyRef).onDestroy(() => {
      this.loading?.unsubscribe();
      this.waiting.leave();
    });
    // Nobody shall read what was there before their own payment.
    whenMoneyMoves(() => {
      this.account.set(undefined);
      this.state.set('first');
      this.load();
    });
  }

  /** All that is in the wallet, also what is on its way out. */
  get total(): number | undefined {
    return numberOf(this.account()?.balances?.totalAmount);
  }
  /** What can leave it now. */
  get free(): number | undefined {
    return numberOf(this.account()?.amount);
  }
  get held(): number {
    const { total, free } = this;
    return total === undefined || free === undefined ? 0 : toCoins(total - free, this.currency);
  }
  /** It is known not to hold that much. */
  lacks(amount: number): boolean {
    return this.free !== undefined && amount > this.free;
  }
  /** "You have INR 8,42,350.00", or how much can be spent where that is less. */
  get has(): string {
    if (this.state() === 'failed') return translate('wallet-failed');
    if (!this.account()) return '…';
    if (this.free === undefined) return translate('balance-not-known');
    return translate(this.held ? 'you-can-spend' : 'you-have', { amount: this.text(this.free) });
  }
  /** "INR 8,42,350.00" */
  text(amount: number): string {
    return sumText({ amount, currency: this.currency });
  }
  get phoneEnd(): string {
    return (this.phone()?.phone_number ?? '').replace(/\D/g, '').slice(-4);
  }

  /** Asks anew. What is known stays until the answers are there. */
  load(): void {
    this.loading?.unsubscribe();
    this.error.set(undefined);
    if (this.state() === 'failed') this.state.set('first');
    // Neither this nor the phone keeps the balance from showing: whoever taps is told then.
    const isKnown = () => this.isKycKnown.set(true);
    if (this.kycStatus() !== 'ALLOWED') this.getKycStatus().pipe(timeout(BRIEF)).subscribe({ next: isKnown, error: isKnown });
    this.getPhone().subscribe({ error: () => undefined });
    this.loading = this.getBalance()
      .pipe(timeout(SILENCE))
      .subscribe({
        next: () => this.state.set('ready'),
        error: (failure: unknown) => {
          this.error.set(failure);
          this.state.set(hasNoWallet(failure) ? 'none' : this.account() ? 'ready' : 'failed');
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
   * The one gate before money leaves the wallet. Who may not pay yet sees why, what to do and how long it takes; the answer
   * is then false.
   */
  async mayPay(): Promise<boolean> {
    let kycStatus = this.kycStatus();
    try {
      // It may have been decided since the page opened.
      if (kycStatus !== 'ALLOWED') kycStatus = await this.waiting.answer(this.getKycStatus());
      // Without it no code can be sent.
      if (kycStatus === 'ALLOWED' && !this.phone()) await this.waiting.answer(this.getPhone());
      if (this.door.isUnsure) {
        const consent = await this.waiting.answer(this.pay.getVanConsentStatusV1({ key: 'van-creation-version' }));
        if (!consent) return false;
        this.door.isUnsure = !consent.isApproved;
      }
    } catch (failure) {
      void this.util.presentToast(serverMessage(failure));
      return false;
    }
    const phone = this.phone();
    // Whoever had confirmed it has left the business.
    if (this.door.isUnsure || (kycStatus === 'ALLOWED' && phone?.verification === false)) {
      this.door.enter();
      return false;
    }
    if (!kycStatus || kycStatus === 'ALLOWED') return !!kycStatus && !!phone;
    const goesOn = await this.overlays.dialog<boolean>('AccountAddSucessfullyDialogPage', { kycStatus });
    if (goesOn && kycStatus === 'NULL') {
      await this.kyc.begin();
      this.getKycStatus().subscribe({ error: () => undefined });
    }
    return false;
  }
}
