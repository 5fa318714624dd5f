import { Component, computed, inject, input, type OnInit } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { showEarlierPayment } from '@app/core/earlier-payment';
import { Failure } from '@app/core/server-message';
import { translate } from '@app/core/words';
import type { CashTransaction } from '@app/records/wallet';
import { LoansService } from '@app/services/loans.service';
import { OtpService } from '@app/services/otp.service';
import { BaseModule } from '@app/ui/base.module';
import { CodeDialogComponent } from '@app/ui/code-dialog.component';
import { LoanReader } from '../loans/loan-reader';
import { idempotentRepayment } from './idempotent-repayment';
import { REPAID, RepaymentStep } from './repayment-step';

/** A repayment that has reached the lender, now or on an earlier try. */
interface MadeRepayment {
  txnid?: number;
  amount: string;
  /** The repayment was made on an earlier try, not with this code. */
  isEarlier?: boolean;
}
/** Confirms a repayment from the wallet with a one-time code. */
@Component({
  selector: 'app-loan-payment-confirmation-otp',
  imports: [BaseModule, CodeDialogComponent],
  template: `<app-code-dialog
    [title]="'repay-the-loan' | notTranslate"
    [sums]="[sum]"
    [whom]="whom()"
    [facts]="[{ label: translate('loan-id'), value: loanDetail()?.loanId }]"
    [phoneNumber]="phone()"
    [length]="6"
    [yes]="translate('pay-amount', { amount: sumText })"
    [sendCode]="reSendOtp"
    [confirm]="navigateSuccess"
    [findLostResult]="findPayment"
    [isResultUnknown]="once.isUnsure"
    (done)="finish($event)"
    (closed)="leave($event)"
  />`,
})
export class LoanPaymentConfirmationOtpPage extends RepaymentStep implements OnInit {
  private readonly loans = inject(LoansService);
  private readonly reader = new LoanReader();
  private readonly otp = inject(OtpService);
  readonly translate = translate;
  /** The phone number that receives the code. */
  readonly phone = input('');
  readonly whom = computed(() => translate('you-pay-whom', { name: this.lender }));
  once!: ReturnType<typeof idempotentRepayment>;
  /** Whether a repayment was sent with a code typed here. */
  private hasSent = false;

  ngOnInit(): void {
    // Finds an earlier repayment whose response was lost before making a new one, even if the app was closed in between.
    this.once = idempotentRepayment(this.reader, this.loanDetail()!.loanId!);
  }
  readonly reSendOtp = () =>
    this.otp.triggerLoanRepaymentOtp({ input: { contactNumber: this.phone(), amount: this.payingAmount(), resend: true } });
  /** Makes the repayment. */
  readonly navigateSuccess = (otp: string): Observable<MadeRepayment> => {
    const { accountHolderName, ...account } = this.loanRepaymentAccount()!.benificiery;
    const transfer = this.once.deliver({ amount: this.payingAmount() }, ({ amount }) => {
      this.hasSent = true;
      return this.loans
        .validateLoanRepayment({
          input: {
            contactNumber: this.phone(),
            otp,
            action: 'VERIFY',
            paymentMode: 'BANK',
            providerId: account.providerId,
            payeeUserId: account.payeeUserId,
            accountNumber: account.accountNumber,
            amount,
            accountHolderName,
            bankCode: account.bankCode,
            bankName: account.bankName,
            otherPartyContactNumber: null,
            receiver: accountHolderName,
            vendorName: accountHolderName,
            referenceType: 'LOAN',
            referenceTypeId: account.referenceTypeId,
            isLoanRepayment: true,
          },
        })
        .pipe(
          map(answer => {
            // The service may report a failure in a successful response.
            if ((answer as { success?: boolean }).success === false) throw new Failure(400, answer);
            return answer;
          }),
        );
    });
    return transfer.pipe(
      map(sent => (sent.found ? this.madeOf(sent.found) : { txnid: sent.answer?.data?._SELF?.id, amount: this.payingAmount() })),
    );
  };
  readonly findPayment = (): Observable<MadeRepayment | undefined> =>
    this.once.findArrived().pipe(map(found => found && this.madeOf(found)));

  /** If the payment may have gone through, the sheets below close, too, so that the user doesn't pay again. The loan shows the result. */
  leave(isUnsure: boolean): void {
    this.dismiss(isUnsure ? REPAID : undefined);
  }
  async finish({ txnid, amount: payingAmount, isEarlier }: MadeRepayment): Promise<void> {
    if (isEarlier) await showEarlierPayment(this.overlays, { ...this.sum, amount: Number(payingAmount) });
    this.once.forget();
    const inputs = { loanDetail: this.loanDetail(), loanRepaymentAccount: this.loanRepaymentAccount(), payingAmount, txnid };
    // The sheets below always close, so that the user doesn't pay the same amount again.
    this.dismiss(REPAID);
    await this.overlays.whenAllClosed();
    void this.overlays.modal('LoanRepaymentSuccessfullyPage', inputs);
  }
  private madeOf({ cashTransactionId: txnid, amount }: CashTransaction): MadeRepayment {
    return { txnid, amount: amount.toFixed(2), isEarlier: !this.hasSent };
  }
}
