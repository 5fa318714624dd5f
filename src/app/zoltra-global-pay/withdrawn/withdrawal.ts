import { inject, Injectable } from '@angular/core';
import { map, type Observable, tap } from 'rxjs';
import { tellEarlierPayment } from '@app/core/earlier-payment';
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
import type { Transfer } from '../otp-verification/transfers';

export interface WithdrawalRequest {
  sourcePage: 'amntWidthdrawnPage';
  phoneNumberValue: PhoneOfWallet;
  widrawnOtpBody: Parameters<OtpService['withdrawnOtpTrigger']>[0];
  selectedBank: BankAccount;
  virtualBank: BankAccount;
}
/** As it goes out, but for its code. */
type Sent = Omit<Withdrawal, 'otp'>;
/** What is told of it once it is on its way. */
export type MadeWithdrawal = Pick<Sent, 'amount' | 'bankName'> & Partial<Sent>;
const isSame = (moved: CashTransaction, { amount, toAccountId }: Pick<Sent, 'amount' | 'toAccountId'>): boolean =>
  moved.transactionRefType === 'PARTY' &&
  isSameAmount(moved.amount, amount, moved.currencyCode) &&
  String(moved.transactionRefId) === String(toAccountId);
/** One that was found again. Its history names the bank, and not the account. */
const madeOf = ({ amount, createdOrgName: bankName }: CashTransaction): MadeWithdrawal => ({ amount, bankName });

/** An answer that names no withdrawal leaves open whether there is one. */
function idOf(answer: Partial<Data<{ _SELF?: { id?: number } }>> | null): number {
  const id = answer?.data?._SELF?.id;
  if (!id) throw new Failure(0, answer);
  return id;
}

/** Money to the business's own bank. What went out without an answer is found again, or the same money could go twice. */
@Injectable({ providedIn: 'root' })
export class Withdrawals {
  private readonly pay = inject(ZoltraPayService);
  private readonly otp = inject(OtpService);
  private readonly overlays = inject(Overlays);

  private once() {
    return new SentOnce<Sent, CashTransaction, 'amount' | 'toAccountId'>('Withdrawal', '', {
      lasting: ['amount', 'toAccountId'],
      madeOn: ({ transactionDate }) => transactionDate,
      latest: () => this.pay.getTransactionHistory(newestQuery()).pipe(map(({ data }) => data)),
      isSame: (moved, sent) => isSame(moved, sent) && !['FAILED', 'REJECTED'].includes(moved.currentStatus?.cashTransactionStatusType),
    });
  }

  /** Whether the one before has arrived after all, though nobody heard so. It is shown then. */
  earlier(): Observable<boolean> {
    const found = this.once().look();
    return found.pipe(
      tap(earlier => earlier && void this.showEarlier(earlier)),
      map(earlier => !!earlier),
    );
  }
  private async showEarlier(earlier: CashTransaction): Promise<void> {
    await tellEarlierPayment(this.overlays);
    this.show(madeOf(earlier), earlier.id);
  }
  private show(sent: MadeWithdrawal, refId: number | string): void {
    void this.overlays.modal('WithdrawalSuccessfulPage', { withdrawsuccess: { input: sent }, refId });
  }

  /** What the code page needs to know of it. */
  transfer({ phoneNumberValue: phone, widrawnOtpBody, selectedBank: bank, virtualBank: wallet }: WithdrawalRequest): Transfer {
    const once = this.once();
    const { amount } = widrawnOtpBody.input;
    const wanted: Sent = {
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
    // An earlier one may turn up in its place.
    let made: MadeWithdrawal = wanted;
    const known = (earlier: CashTransaction): number => {
      made = isSame(earlier, wanted) ? wanted : madeOf(earlier);
      return earlier.id;
    };
    return {
      digits: 6,
      title: 'withdraw-money',
      yes: 'withdraw-money',
      amount: Number(amount),
      whom: translate('from-wallet-to-bank', { bank: bank.bankName, end: bank.accountNumber.slice(-4) }),
      unknown: translate('finding-out-withdrawal'),
      reports: [
        TraderEventType.Payments_OTP_withdraw,
        'Withdrawn OTP Page',
        TraderEventType.Payments_resend_OTP_withdraw,
        'Widthdrawn OTP Page',
      ],
      send: () => this.otp.withdrawnOtpTrigger({ input: { ...widrawnOtpBody.input, resend: true } }),
      confirm: otp =>
        once
          .deliver(wanted, input => this.pay.getWithdrawAmount({ input: { ...input, otp } }).pipe(map(idOf)))
          .pipe(map(sent => (sent.found ? known(sent.found) : sent.answer))),
      find: () => once.look().pipe(map(found => found && known(found))),
      next: refId => this.show(made, refId),
    };
  }
}
