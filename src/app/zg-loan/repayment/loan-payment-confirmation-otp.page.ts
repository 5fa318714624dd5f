import { Component, computed, inject, input, type OnInit } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { tellEarlierPayment } from '@app/core/earlier-payment';
import { Failure } from '@app/core/server-message';
import { translate } from '@app/core/words';
import type { CashTransaction } from '@app/records/wallet';
import { LoansService } from '@app/services/loans.service';
import { OtpService } from '@app/services/otp.service';
import { BaseModule } from '@app/ui/base.module';
import { CodeDialogComponent } from '@app/ui/code-dialog.component';
import { repaidOnce } from './repaid-once';
import { MADE, RepaymentStep } from './repayment-step';

/** What was paid back: its number, and how much it was. */
interface Made {
  txnid?: number;
  amount: string;
  /** It had gone out before, and not with this code. */
  isEarlier?: boolean;
}
/** The code with which a loan is paid back from the wallet. */
@Component({
  selector: 'app-loan-payment-confirmation-otp',
  imports: [BaseModule, CodeDialogComponent],
  template: `<app-code-dialog
    [title]="'repay-the-loan' | notTranslate"
    [sums]="[sum]"
    [whom]="whom()"
    [facts]="[{ label: say('loan-id'), value: loanDetail()?.loanId }]"
    [to]="phone()"
    [length]="6"
    [yes]="say('pay-amount', { amount: sumText })"
    [send]="reSendOtp"
    [confirm]="navigateSuccess"
    [find]="findPayment"
    [unsure]="once.isUnsure"
    (done)="finish($event)"
    (closed)="leave($event)"
  />`,
})
export class LoanPaymentConfirmationOtpPage extends RepaymentStep implements OnInit {
  private readonly loans = inject(LoansService);
  private readonly otp = inject(OtpService);
  readonly say = translate;
  /** Where codes go. */
  readonly phone = input('');
  readonly whom = computed(() => translate('you-pay-whom', { name: this.lender }));
  once!: ReturnType<typeof repaidOnce>;
  private hasSent = false;

  ngOnInit(): void {
    // Money whose answer got lost is looked for before any other goes out, also when the app was closed meanwhile.
    this.once = repaidOnce(this.loans, this.loanDetail()!.loanId!);
  }
  readonly reSendOtp = () =>
    this.otp.triggerLoanRepaymentOtp({ input: { contactNumber: this.phone(), amount: this.payingAmount(), resend: true } });
  readonly navigateSuccess = (otp: string): Observable<Made> => {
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
            // The service may refuse in an answer of its own.
            if ((answer as { success?: boolean }).success === false) throw new Failure(400, answer);
            return answer;
          }),
        );
    });
    return transfer.pipe(
      map(sent => (sent.found ? this.madeOf(sent.found) : { txnid: sent.answer?.data?._SELF?.id, amount: this.payingAmount() })),
    );
  };
  readonly findPayment = (): Observable<Made | undefined> => this.once.look().pipe(map(found => found && this.madeOf(found)));

  /** What may have been paid isn't offered again below, neither here nor at the bank: the loan knows what became of it. */
  leave(isUnsure: boolean): void {
    this.dismiss(isUnsure ? MADE : undefined);
  }
  async finish({ txnid, amount: payingAmount, isEarlier }: Made): Promise<void> {
    if (isEarlier) await tellEarlierPayment(this.overlays);
    const inputs = { loanDetail: this.loanDetail(), loanRepaymentAccount: this.loanRepaymentAccount(), payingAmount, txnid };
    await this.overlays.modal('LoanRepaymentSuccessfullyPage', inputs);
    // However the user leaves it: what was paid isn't offered again.
    this.dismiss(MADE);
  }
  private madeOf({ cashTransactionId: txnid, amount }: CashTransaction): Made {
    return { txnid, amount: amount.toFixed(2), isEarlier: !this.hasSent };
  }
}
