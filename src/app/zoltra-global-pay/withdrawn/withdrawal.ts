import { inject, Injectable } from '@angular/core';
import { map, type Observable, tap } from 'rxjs';
import { showEarlierPayment } from '@app/core/earlier-payment';
import { isSameAmount } from '@app/core/money';
import { Overlays } from '@app/core/overlays';
import { SentOnce } from '@app/core/sent-once';
import { Failure } from '@app/core/server-message';
import { translate } from '@app/core/words';
import type { Data } from '@app/records/app';
import type { BankAccount, CashTransaction, PhoneOfWallet, Withdrawal } from '@app/records/wallet';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { OtpService } from '@app/services/otp.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { newestQuery } from '../history-query';
import { toneOf } from '@app/ui/tone';
import type { Transfer } from '../otp-verification/transfers';

export interface WithdrawalRequest {
  sourcePage: 'amntWidthdrawnPage';
  phoneNumberValue: PhoneOfWallet;
  widrawnOtpBody: Parameters<OtpService['withdrawnOtpTrigger']>[0];
  selectedBank: BankAccount;
  virtualBank: BankAccount;
}
/** A withdrawal request without its one-time code. */
type WithdrawalBody = Omit<Withdrawal, 'otp'>;
/** The data that the confirmation shows. */
export type MadeWithdrawal = Pick<WithdrawalBody, 'amount' | 'bankName'> & Partial<WithdrawalBody>;
/** A service that names neither the kind nor the account of a transaction leaves only its amount to compare. */
const isSame = (moved: CashTransaction, { amount, toAccountId }: Pick<WithdrawalBody, 'amount' | 'toAccountId'>): boolean =>
  (moved.transactionRefType ?? 'PARTY') === 'PARTY' &&
  isSameAmount(moved.amount, amount, moved.currencyCode) &&
  String(moved.transactionRefId ?? toAccountId) === String(toAccountId);
/** An earlier withdrawal from the transaction history, which names the bank but not the account. */
const madeOf = ({ amount, createdOrgName: bankName }: CashTransaction): MadeWithdrawal => ({ amount, bankName });

/** The ID of the withdrawal. A response without one leaves the result unknown. */
function idOf(answer: Partial<Data<{ _SELF?: { id?: number } }>> | null): number {
  const id = answer?.data?._SELF?.id;
  if (!id) throw new Failure(0, answer);
  return id;
}

/** Withdrawals to the business's own banks. After a lost response, a retry finds the earlier one instead of sending money twice. */
@Injectable({ providedIn: 'root' })
export class Withdrawals {
  private readonly pay = inject(ZoltraPayService);
  private readonly otp = inject(OtpService);
  private readonly overlays = inject(Overlays);

  /** Remembers a withdrawal on the phone until its result is known. */
  private once() {
    return new SentOnce<WithdrawalBody, CashTransaction, 'amount' | 'toAccountId'>('Withdrawal', '', {
      storedMembers: ['amount', 'toAccountId'],
      createdAt: ({ transactionDate }) => transactionDate,
      latest: () => this.pay.getTransactionHistory(newestQuery()).pipe(map(({ data }) => data)),
      isSame: (moved, sent) => isSame(moved, sent) && toneOf(moved.currentStatus?.cashTransactionStatusType) !== 'bad',
    });
  }

  /** Whether an earlier withdrawal went through although its response was lost. If so, this shows it. */
  earlier(): Observable<boolean> {
    const once = this.once();
    const showEarlier = async (earlier: CashTransaction) => {
      await showEarlierPayment(this.overlays, { amount: earlier.amount, currency: 'INR' });
      once.forget();
      this.show(madeOf(earlier), earlier.id);
    };
    return once.findArrived().pipe(
      tap(earlier => earlier && void showEarlier(earlier)),
      map(earlier => !!earlier),
    );
  }
  private show(sent: MadeWithdrawal, refId: number | string): void {
    void this.overlays.modal('WithdrawalSuccessfulPage', { withdrawsuccess: { input: sent }, refId });
  }

  /** The texts and requests of a withdrawal for the code page. */
  transfer({ phoneNumberValue: phone, widrawnOtpBody, selectedBank: bank, virtualBank: wallet }: WithdrawalRequest): Transfer {
    const once = this.once();
    const { amount } = widrawnOtpBody.input;
    const wanted: WithdrawalBody = {
      accountHolderName: bank.accountHolderName,
      accountNumber: bank.accountNumber,
      action: 'VERIFY',
      amount,
      bankCode: bank.bankCode,
      bankName: bank.bankName,
      contactNumber: phone.phone_number,
      fromAccountId: wallet.id,
      toAccountId: bank.id,
      paymentMode: 'BANK',
      providerId: bank.providerId,
      receiver: bank.accountHolderName,
      transactionRefType: 'PARTY',
      transactionRefId: bank.id,
      vendorName: wallet.bankName,
    };
    // Replaced if an earlier withdrawal turns up instead.
    let made: MadeWithdrawal = wanted;
    const useEarlier = (earlier: CashTransaction): number => {
      made = isSame(earlier, wanted) ? wanted : madeOf(earlier);
      return earlier.id;
    };
    return {
      digits: 6,
      title: 'withdraw-money',
      yes: 'withdraw-money',
      amount: Number(amount),
      whom: translate('from-wallet-to-bank', { bank: bank.bankName, end: bank.accountNumber.slice(-4) }),
      unknownText: translate('finding-out-withdrawal'),
      reports: [
        TraderEventType.Payments_OTP_withdraw,
        'Withdrawn OTP Page',
        TraderEventType.Payments_resend_OTP_withdraw,
        'Widthdrawn OTP Page',
      ],
      sendCode: () => this.otp.withdrawnOtpTrigger({ input: { ...widrawnOtpBody.input, resend: true } }),
      confirm: otp =>
        once
          .deliver(wanted, input => this.pay.getWithdrawAmount({ input: { ...input, otp } }).pipe(map(idOf)))
          .pipe(map(sent => (sent.found ? useEarlier(sent.found) : sent.answer))),
      find: () => once.findArrived().pipe(map(found => found && useEarlier(found))),
      openNextPage: refId => {
        once.forget();
        this.show(made, refId);
      },
    };
  }
}
