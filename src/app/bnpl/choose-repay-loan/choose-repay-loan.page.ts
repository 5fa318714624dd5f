import { Component, computed, inject, input, linkedSignal, type OnInit, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { NavController } from '@ionic/angular/nav-controller';
import { map, type Observable, switchMap } from 'rxjs';
import { environment } from '@env';
import { AmountDraft } from '@app/core/draft';
import { sumText } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { Failure, notPaidMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { CheckoutLimits, DrawdownRepayment, RepaymentInitiation } from '@app/records/credit';
import { GatewayService, CheckoutNotShown } from '@app/services/gateway.service';
import { LoansService } from '@app/services/loans.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { AmountFieldComponent } from '@app/ui/amount-field.component';
import { BaseModule } from '@app/ui/base.module';
import { FieldComponent } from '@app/ui/field.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { SheetComponent } from '@app/ui/sheet.component';
import { type Bound, brokenBound, partsText } from '@app/zg-loan/repayment/amount';
import { CURRENCY } from '../consent';
import { isBeingBooked } from '../drawdowns';
import { drawdownPaymentStatusOf } from '../loan-repayment-status/transaction-facts';
import { owedOf } from '../repay-loan-detail/drawdown-facts';

interface RepaymentDetails {
  summary: NonNullable<DrawdownRepayment['summary']>;
  totalExpectedRepayment?: number;
}
type RepaymentType = 'full' | 'custom';

/** Asks how much of a drawdown to repay, then pays it through the gateway. Closes with `true` once the checkout has ended. */
@Component({
  selector: 'app-choose-repay-loan',
  imports: [AmountFieldComponent, BaseModule, FieldComponent, FormsModule, MoneyComponent, OutcomeComponent, SheetComponent],
  templateUrl: './choose-repay-loan.page.html',
  styles: 'app-field { margin-top: 16px; } .list :disabled::before { visibility: hidden; }',
})
export class ChooseRepayLoanPage implements OnInit {
  private readonly loans = inject(LoansService);
  private readonly gateway = inject(GatewayService);
  private readonly overlays = inject(Overlays);
  private readonly util = inject(UtilService);
  private readonly nav = inject(NavController);
  readonly paying = new Sending({ messageFor: notPaidMessage });

  readonly repaymentDetails = input.required<RepaymentDetails>();
  readonly due = linkedSignal(() => Number(this.repaymentDetails().totalExpectedRepayment));
  readonly currency = CURRENCY;
  readonly loanRepayList: { type: RepaymentType; name: string }[] = [
    { type: 'full', name: 'Pay Full Amount' },
    { type: 'custom', name: 'Pay a custom amount' },
  ];
  readonly selectedType = signal<RepaymentType>('full');
  readonly customAmount = signal<number | null>(null);
  readonly repaymentLimits = signal<CheckoutLimits | undefined>(undefined);
  readonly error = signal<unknown>(undefined);

  ngOnInit(): void {
    void this.getRazorpayLimit();
  }

  async getRazorpayLimit(): Promise<void> {
    this.error.set(undefined);
    try {
      const loanId = this.repaymentDetails().summary.id!;
      const answer = await this.paying.waiting.send(this.loans.getRazorPayLimits({ input: { loanId } }));
      if (!answer) return;
      // The amount can't be validated without its limits.
      if (numberOf(answer.data?.AMOUNTS?.MAX_AMOUNT) === undefined) throw new Failure(500);
      this.repaymentLimits.set(answer.data);
      const typed = this.draft.amountOf(this.due());
      // If only a partial repayment is possible, the highest amount is preselected, so that the user needs as few payments as possible.
      if (typed || this.isFullDisabled) {
        this.selectedLoanRepayType('custom');
        this.customAmount.set(typed ?? this.most);
      }
    } catch (error) {
      this.error.set(error);
    }
  }

  /** The highest amount of one payment. */
  private get most(): number {
    return numberOf(this.repaymentLimits()?.AMOUNTS?.MAX_AMOUNT) ?? NaN;
  }
  private get least(): number {
    return numberOf(this.repaymentLimits()?.AMOUNTS?.MIN_AMOUNT) ?? 0;
  }
  get isFullDisabled(): boolean {
    return this.most < this.due();
  }
  get inParts(): string {
    return partsText(this.due(), this.most);
  }
  /** The amount that the button shows and that is checked and sent. An empty field means the full amount due. */
  get repaymentAmount(): number {
    return this.selectedType() === 'custom' ? (this.customAmount() ?? this.due()) : this.due();
  }
  private get bounds(): Bound[] {
    const { least, most } = this;
    return [
      { most: this.due(), word: 'This is more than is due' },
      { least, most, word: 'between-amounts' },
    ];
  }
  /** The limits of one payment: those of the gateway, and at most the amount due. */
  readonly limits = computed(() => {
    const most = Math.max(this.least, Math.min(this.most, this.due()));
    const text = (amount: number) => sumText({ amount, currency: CURRENCY });
    return translate('between-amounts', { least: text(this.least), most: text(most) });
  });
  /** Why this amount can't be paid, or '' if it can. */
  readonly refusal = computed(() => {
    if (!this.repaymentLimits()) return '';
    const broken = brokenBound(this.repaymentAmount, this.bounds);
    if (!broken) return '';
    return broken.word === 'between-amounts' ? this.limits() : translate(broken.word);
  });
  get continueBtnDisable(): boolean {
    return !this.repaymentLimits() || !!this.refusal();
  }
  /** An empty field shows no error yet. */
  get isAmountEmpty(): boolean {
    return this.selectedType() === 'custom' && this.customAmount() === null;
  }
  get payText(): string {
    if (this.isAmountEmpty && this.refusal()) return translate('pay');
    return translate('pay-amount', { amount: sumText({ amount: this.repaymentAmount, currency: CURRENCY }) });
  }

  selectedLoanRepayType(type: RepaymentType): void {
    this.selectedType.set(type);
    if (type === 'full') this.draft.remove();
    this.paying.failure.set('');
  }

  private get loanId(): number {
    return Number(this.repaymentDetails().summary.id);
  }
  get draft(): AmountDraft {
    return new AmountDraft('ChooseRepayLoanPage', String(this.loanId));
  }

  async openRazorPay(): Promise<void> {
    if (this.continueBtnDisable) return;
    await this.paying.send(async () => {
      try {
        // The checkout's result isn't reliable, so the next page asks the server what became of the payment.
        const ended = await this.gateway.pay(this.gatewayPayment, this.paying.waiting);
        if (ended && !(ended.checkout && 'closed' in ended.checkout.outcome)) await this.showStatus(ended.id);
      } catch (failure) {
        if (!(failure instanceof CheckoutNotShown)) throw failure;
        void this.util.presentToast(translate('Razorpay SDK failed to load. Are you online?'));
      }
    });
  }
  private get gatewayPayment(): Parameters<GatewayService['pay']>[0] {
    const { loanId, repaymentAmount } = this;
    return {
      about: `loan ${loanId}`,
      sum: { amount: repaymentAmount, currency: CURRENCY },
      begin: () =>
        this.checkOwed().pipe(
          switchMap(() => this.loans.getTfLoanRepayment({ input: { loanId, repaymentAmount, providerId: 'ZOLTRA_ONE' } })),
          map(({ data }) => {
            if (!data?.partnerOrderId) throw new Failure(0, { message: 'Something went wrong' });
            return this.checkoutOf(data);
          }),
        ),
      wasPaid: transactionId =>
        this.loans
          .getRepayTransactions({ input: { transactionId, loanId: String(loanId) } })
          .pipe(map(({ data }) => ({ Successful: true, Failed: false, Pending: null })[drawdownPaymentStatusOf(data)])),
    };
  }
  /** Checks the amount due again, because a colleague may have repaid since the sheet was opened. */
  private checkOwed(): Observable<void> {
    return this.loans.getLoanRepaymentDetails({ input: { loanId: String(this.loanId), calculateRepaymentDetails: true } }).pipe(
      map(({ data }) => {
        // An earlier payment may have gone through although the user closed its checkout.
        if (isBeingBooked(data)) throw new Failure(409, { message: translate('repayment-being-booked') });
        const owed = owedOf(data);
        if (owed === undefined || owed === this.due()) return;
        this.due.set(owed);
        throw new Failure(409, { message: translate('owed-has-changed') });
      }),
    );
  }
  private checkoutOf({ partnerOrderId, repaymentTransactionId, razorpayKeyId, lenderName, amount }: RepaymentInitiation) {
    const display = this.repaymentLimits()?.config?.display as { preferences?: object } | undefined;
    const user = storage.text('systemUserId');
    return {
      id: repaymentTransactionId,
      order: { partnerOrderId, partnerKeyId: razorpayKeyId, partnerKeyName: lenderName, cashTransactionId: repaymentTransactionId },
      options: {
        amount: String(Math.round(amount * 100)),
        description: '',
        color: '#60a744',
        prefill: {
          email: `${user}_retailer@${environment.razorpay_prefill_email_domain}`,
          contact: storage.record('user_cred')?.user_phone_number?.phone_number,
        },
        ...(display && { display: { ...display, preferences: { ...display.preferences, show_default_blocks: false } } }),
      },
    };
  }
  private async showStatus(repaymentTransactionId: string): Promise<void> {
    this.draft.remove();
    await this.overlays.close(true);
    // Query parameters are text, but `navigateForward` would hand a number to the next page as it is.
    const queryParams = { repaymentTransactionId, loanId: String(this.loanId) };
    await this.nav.navigateForward(`/${routingURL.LoanRepaymentStatusPage}`, { queryParams });
  }
  dismiss(): void {
    if (!this.paying.isBusy()) void this.overlays.close();
  }
}
