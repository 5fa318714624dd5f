import { Component, computed, inject, input, linkedSignal, type OnInit, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { NavController } from '@ionic/angular/nav-controller';
import { map, type Observable, switchMap } from 'rxjs';
import { environment } from '@env';
import { sumText } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { Failure, moneyMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { CheckoutLimits, DrawingRepayment, RepaymentInitiation } from '@app/records/credit';
import { GatewayService, NoCheckout } from '@app/services/gateway.service';
import { LoansService } from '@app/services/loans.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { AmountFieldComponent } from '@app/ui/amount-field.component';
import { BaseModule } from '@app/ui/base.module';
import { FieldComponent } from '@app/ui/field.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { SheetComponent } from '@app/ui/sheet.component';
import { type Bound, brokenBound, inParts } from '@app/zg-loan/repayment/amount';
import { CURRENCY } from '../consent';
import { isBeingBooked } from '../drawings';
import { paymentStatusOf } from '../loan-repayment-status/transaction-facts';
import { owedOf } from '../repay-loan-detail/drawing-facts';

interface RepaymentDetails {
  summary: NonNullable<DrawingRepayment['summary']>;
  totalExpectedRepayment?: number;
}
type Way = 'full' | 'custom';

/** How much of a drawing is paid back, and the gateway that takes it. Closes with true once the checkout has ended. */
@Component({
  selector: 'app-choose-repay-loan',
  imports: [AmountFieldComponent, BaseModule, FieldComponent, FormsModule, MoneyComponent, OutcomeComponent, SheetComponent],
  templateUrl: './choose-repay-loan.page.html',
  styles: 'app-field { margin-top: 16px; }',
})
export class ChooseRepayLoanPage implements OnInit {
  private readonly loans = inject(LoansService);
  private readonly gateway = inject(GatewayService);
  private readonly overlays = inject(Overlays);
  private readonly util = inject(UtilService);
  private readonly nav = inject(NavController);
  readonly paying = new Sending({ say: moneyMessage });

  readonly repaymentDetails = input.required<RepaymentDetails>();
  readonly due = linkedSignal(() => Number(this.repaymentDetails().totalExpectedRepayment));
  readonly currency = CURRENCY;
  readonly loanRepayList: { type: Way; name: string }[] = [
    { type: 'full', name: 'Pay Full Amount' },
    { type: 'custom', name: 'Pay a custom amount' },
  ];
  readonly selectedType = signal<Way>('full');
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
      const answer = await this.paying.waiting.answer(this.loans.getRazorPayLimits({ input: { loanId } }));
      if (!answer) return;
      // Without its bounds an amount can't be checked.
      if (numberOf(answer.data?.AMOUNTS?.MAX_AMOUNT) === undefined) throw new Failure(500);
      this.repaymentLimits.set(answer.data);
      // Only one way is left, and the fewest payments are those that are as large as they may be.
      if (this.isFullDisabled) {
        this.selectedLoanRepayType('custom');
        this.customAmount.set(this.most);
      }
    } catch (error) {
      this.error.set(error);
    }
  }

  /** The most that one payment may be. */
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
    return inParts(this.due(), this.most);
  }
  /** What is shown on the button, checked and sent. An empty field means all that is due. */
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
  /** How much can be paid at once: what the gateway takes, and no more than is due. */
  readonly limits = computed(() => {
    const [least, most] = [this.least, Math.max(this.least, Math.min(this.most, this.due()))].map(amount =>
      sumText({ amount, currency: CURRENCY }),
    );
    return translate('between-amounts', { least, most });
  });
  /** Why this amount can't be paid. */
  readonly refusal = computed(() => {
    if (!this.repaymentLimits()) return '';
    const broken = brokenBound(this.repaymentAmount, this.bounds);
    return broken ? (broken.word === 'between-amounts' ? this.limits() : translate(broken.word)) : '';
  });
  get continueBtnDisable(): boolean {
    return !this.repaymentLimits() || !!this.refusal();
  }
  /** Before anything is typed there is nothing wrong with it. */
  get isUntyped(): boolean {
    return this.selectedType() === 'custom' && this.customAmount() === null;
  }
  get payText(): string {
    return !(this.isUntyped && this.refusal())
      ? translate('pay-amount', { amount: sumText({ amount: this.repaymentAmount, currency: CURRENCY }) })
      : translate('pay');
  }

  selectedLoanRepayType(type: Way): void {
    this.selectedType.set(type);
    this.paying.failure.set('');
  }

  private get loanId(): number {
    return Number(this.repaymentDetails().summary.id);
  }

  async openRazorPay(): Promise<void> {
    if (this.continueBtnDisable) return;
    await this.paying.send(async () => {
      try {
        // Whatever the checkout says, only the platform knows what became of the money: the next page asks it.
        const ended = await this.gateway.pay(this.debt, this.paying.waiting);
        if (ended && !(ended.now && 'closed' in ended.now.outcome)) await this.showStatus(ended.id);
      } catch (failure) {
        if (!(failure instanceof NoCheckout)) throw failure;
        void this.util.presentToast(translate('Razorpay SDK failed to load. Are you online?'));
      }
    });
  }
  private get debt(): Parameters<GatewayService['pay']>[0] {
    const { loanId, repaymentAmount } = this;
    return {
      about: `loan ${loanId}`,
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
          .pipe(map(({ data }) => paymentStatusOf(data) === 'Successful')),
    };
  }
  /** A colleague may have repaid the same part since this was opened. */
  private checkOwed(): Observable<void> {
    return this.loans.getLoanRepaymentDetails({ input: { loanId: String(this.loanId), calculateRepaymentDetails: true } }).pipe(
      map(({ data }) => {
        // One that was closed in the checkout may have gone through.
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
      look: {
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
    await this.overlays.close(true);
    const { loanId } = this;
    const queryParams = { repaymentTransactionId, loanId };
    await this.nav.navigateForward(`/${routingURL.LoanRepaymentStatusPage}`, { queryParams });
  }
  dismiss(): void {
    if (!this.paying.isBusy()) void this.overlays.close();
  }
}
