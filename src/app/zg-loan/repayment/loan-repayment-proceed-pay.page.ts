import { Component, computed, inject, type OnInit, signal } from '@angular/core';
import { forkJoin, map, tap } from 'rxjs';
import { showEarlierPayment } from '@app/core/earlier-payment';
import { GATEWAY_MINIMUM, roundAmount } from '@app/core/money';
import { PagePendingRequest } from '@app/core/pending-request';
import { Sending } from '@app/core/sending';
import { notPaidMessage, serverMessage, tapMessage } from '@app/core/server-message';
import { translate } from '@app/core/words';
import type { RepaymentInitiation } from '@app/records/credit';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { type GatewayResult, GatewayService } from '@app/services/gateway.service';
import { LoansService } from '@app/services/loans.service';
import { OtpService } from '@app/services/otp.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { BaseModule } from '@app/ui/base.module';
import { FaqComponent } from '@app/ui/faq.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { SheetComponent } from '@app/ui/sheet.component';
import { hasNoWallet, WalletState } from '@app/zoltra-global-pay/wallet-state';
import { LoanReader } from '../loans/loan-reader';
import { wasRepaid } from '../loans/loan-state';
import { owedOf } from './amount';
import { idempotentRepayment } from './idempotent-repayment';
import { REPAID, RepaymentStep } from './repayment-step';

const PAGE = 'Loan Repayment Proceed Popup';

/** The parameters of a call, which the server prescribes. */
interface StaticContent {
  initiateRepaymentLoan: { provider: string; flow: string };
}

/** Selects how a repayment is made: from the wallet, with a one-time code, or through the gateway. */
@Component({
  selector: 'app-loan-repayment-proceed-pay',
  imports: [BaseModule, FaqComponent, MoneyComponent, OutcomeComponent, SheetComponent],
  templateUrl: './loan-repayment-proceed-pay.page.html',
  providers: [WalletState],
  styles: '.two-ends { display: flex; align-items: center; justify-content: space-between; gap: 12px; margin-bottom: 8px; }',
})
export class LoanRepaymentProceedPayPage extends RepaymentStep implements OnInit {
  private readonly loans = inject(LoansService);
  private readonly otp = inject(OtpService);
  private readonly pay = inject(ZoltraPayService);
  private readonly voriz = inject(VorizApiService);
  private readonly gateway = inject(GatewayService);
  private readonly util = inject(UtilService);
  private readonly wallet = inject(WalletState);
  private readonly _aws = inject(AwsEventService);
  private readonly reader = new LoanReader();
  private readonly waiting = new PagePendingRequest();
  readonly paying = new Sending({ messageFor: notPaidMessage, waiting: this.waiting });
  readonly translate = translate;

  readonly staticContent = signal<StaticContent | undefined>(undefined);
  lenderId = '';
  readonly showZoltraPayOption = signal(false);
  readonly showNetBankingOption = signal(false);
  readonly zoltraPayActive = signal(false);
  readonly netBankingActive = signal(false);
  readonly error = signal<unknown>(undefined);
  /** A checkout result that could not be reported to the lender yet. */
  readonly unreported = signal<GatewayResult['checkout']>(undefined);
  readonly isPaid = computed(() => 'paid' in (this.unreported()?.outcome ?? {}));

  ngOnInit(): void {
    if (this.loanDetail()) void this.load();
  }

  async load(): Promise<void> {
    this.error.set(undefined);
    const isOffered = (way: string) => this.pay.configurePayment(way).pipe(map(all => !!all[way]?.visibilityStatus));
    try {
      const known = await this.waiting.send(
        forkJoin({
          content: this.voriz.vorizZoltraService<StaticContent>({ type: 'Api_static_content' }),
          lender: this.loans.getLenderIdBySystemConfig('payment-lender-id'),
          wallet: isOffered('zoltra-pay'),
          netBanking: isOffered('net-banking'),
        }),
      );
      if (!known) return;
      this.staticContent.set(known.content.value);
      this.lenderId = known.lender.value;
      // The wallet is in rupees.
      this.showZoltraPayOption.set(known.wallet && this.sum.currency === 'INR');
      this.showNetBankingOption.set(known.netBanking);
      // Preselects the gateway when it is the only option.
      if (!this.showZoltraPayOption()) this.netBankingActive.set(this.showNetBankingOption() && !this.showNetBankingError);
    } catch (error) {
      this.error.set(error);
    }
  }

  readonly gatewayMinimum = { amount: GATEWAY_MINIMUM };
  get showNetBankingError(): boolean {
    return this.sum.currency === 'INR' && this.sum.amount < GATEWAY_MINIMUM;
  }
  get balance(): number | undefined {
    return this.wallet.free;
  }
  /** Whether the wallet has enough money, as far as that is known. */
  get showAvailableBal(): boolean {
    return this.balance === undefined || this.sum.amount <= this.balance;
  }
  get showAddMoneyBtn(): boolean {
    return this.zoltraPayActive() && !this.showAvailableBal;
  }

  /** A second tap deselects the wallet. */
  async selectZoltraPay(): Promise<void> {
    this.zoltraPayActive.set(!this.zoltraPayActive());
    this.netBankingActive.set(false);
    this.paying.failure.set('');
    if (this.zoltraPayActive()) await this.getAccBalance();
  }
  selectNetBanking(): void {
    this._aws.triggerTraderEvent(TraderEventType.Loan_repayment_choose_payment_method, { sourcePage: 'Loan Detail Page' });
    this.zoltraPayActive.set(false);
    this.netBankingActive.set(!this.netBankingActive() || !this.showZoltraPayOption());
    this.paying.failure.set('');
  }
  private async getAccBalance(): Promise<void> {
    this.paying.failure.set('');
    try {
      await this.waiting.send(this.wallet.getBalance());
    } catch (failure) {
      if (!this.zoltraPayActive()) return;
      // The business has no wallet, so this deselects it.
      if (hasNoWallet(failure)) this.zoltraPayActive.set(false);
      this.paying.showFailure(serverMessage(failure));
    }
  }
  /** Shows the bank account for adding money to the wallet. */
  async navigateZoltraPay(): Promise<void> {
    this._aws.triggerTraderEvent(TraderEventType.Loan_repayment_choose_payment_method, { sourcePage: PAGE });
    await this.overlays.modal('LoanZoltraPayDetailPage', { loanDetail: this.loanDetail() });
    await this.getAccBalance();
  }

  /** Pays in the selected way. */
  async navigateOtp(): Promise<void> {
    if (this.paying.isBusy()) return;
    this._aws.triggerTraderEvent(TraderEventType.Loan_repayment_pay_now, { buttonName: 'Pay Now', sourcePage: PAGE });
    await this.paying.send(async () => {
      const earlier = await this.findEarlierPayment();
      if (earlier) return this.openEarlierPayment(earlier);
      if (earlier === undefined || !(await this.isDueAmountUnchanged())) return;
      await (this.zoltraPayActive() ? this.payFromWallet() : this.initiateRepaymentLoan());
    });
  }
  /** The ID of an earlier payment that went through after all; `false` if there is none, `undefined` once the user has left. */
  private async findEarlierPayment(): Promise<string | false | undefined> {
    const once = idempotentRepayment(this.reader, this.loanId);
    const fromWallet = await this.waiting.send(once.findArrived().pipe(map(found => ({ found }))));
    if (!fromWallet?.found) return fromWallet && this.gateway.findEarlierPayment(this.debt, this.waiting);
    await showEarlierPayment(this.overlays, { ...this.sum, amount: fromWallet.found.amount });
    once.forget();
    return String(fromWallet.found.cashTransactionId);
  }
  /** Asks for a one-time code. */
  private async payFromWallet(): Promise<void> {
    if (!(await this.wallet.canPay())) return;
    const payingAmount = this.payingAmount();
    // Not the number in storage: the phone may have been verified after that was stored.
    const contactNumber = this.wallet.phone()?.phone_number ?? '';
    const isSent = await this.waiting.send(
      this.otp.triggerLoanRepaymentOtp({ input: { contactNumber, amount: payingAmount, resend: false } }),
    );
    if (isSent === undefined) return;
    const inputs = {
      loanDetail: this.loanDetail(),
      loanRepaymentAccount: this.loanRepaymentAccount(),
      loanSummaryDetail: this.loanSummaryDetail(),
      payingAmount,
      phone: contactNumber,
    };
    if ((await this.overlays.modal('LoanPaymentConfirmationOtpPage', inputs)) === REPAID) this.dismiss(REPAID);
  }

  /** Whether the amount due is unchanged. If it was partly paid in another window, the user selects the amount again. */
  private async isDueAmountUnchanged(): Promise<boolean> {
    const now = await this.waiting.send(this.loans.getLoanSummary({ input: { loanId: this.loanId } }));
    if (!now) return false;
    const owed = owedOf(now.data.data);
    if (owed === owedOf(this.loanSummaryDetail()!)) return true;
    if (owed) void this.util.presentToast(translate('owed-has-changed'));
    this.dismiss('amountChange');
    return false;
  }

  private get loanId(): number {
    return this.loanDetail()!.loanId!;
  }
  /** The debt for the gateway. `exclude` keeps its payments from being taken for wallet payments. */
  private get debt(): Parameters<GatewayService['pay']>[0] {
    const { loanId, sum } = this;
    const { amount } = sum;
    return {
      about: `loan ${loanId}`,
      sum,
      begin: () =>
        this.loans
          .initiateLoanRepayment({
            sourceTransactionId: this.loanSummaryDetail()!.id,
            amount,
            ...this.staticContent()!.initiateRepaymentLoan,
            repaymentType: roundAmount(owedOf(this.loanSummaryDetail()!), this.sum.currency) > amount ? 'PARTIAL' : 'FULL',
            lenderId: this.lenderId,
          })
          .pipe(
            tap(({ repaymentTransactionId }) => idempotentRepayment(this.reader, loanId).exclude(repaymentTransactionId)),
            map(made => this.checkoutOf(made)),
          ),
      wasPaid: txnid =>
        this.reader.payments(loanId).pipe(map(payments => wasRepaid(payments.find(p => String(p.cashTransactionId) === txnid)))),
    };
  }
  private async initiateRepaymentLoan(): Promise<void> {
    const ended = await this.gateway.pay(this.debt, this.waiting);
    if (!ended) return;
    if (!ended.checkout) return this.openEarlierPayment(ended.id);
    if ('closed' in ended.checkout.outcome) return;
    this.unreported.set(ended.checkout);
    await this.razorpayCallBackURL();
  }
  /** Opens the payment that was already made, instead of paying again. */
  private async openEarlierPayment(txnid: string): Promise<void> {
    await this.overlays.close(REPAID);
    await this.nav.navigateForward(`/${routingURL.LoanTransactionFaildDetailPage}`, { queryParams: { stxnid: this.loanId, txnid } });
  }
  private checkoutOf({ partnerOrderId, repaymentTransactionId: cashTransactionId, razorpayKeyId, amount }: RepaymentInitiation) {
    return {
      id: cashTransactionId,
      order: { partnerOrderId, cashTransactionId, partnerKeyId: razorpayKeyId, partnerKeyName: this.lender },
      // The checkout expects this amount in the unit in which the server sends it.
      options: { amount, currency: this.sum.currency, description: '' },
    };
  }
  async reportAgain(): Promise<void> {
    await this.paying.send(() => this.razorpayCallBackURL());
  }
  /** Reports the checkout's result to the lender and opens the page that the response names. The user can't pay again until then. */
  private async razorpayCallBackURL(): Promise<void> {
    const { order, outcome } = this.unreported()!;
    // The sheet may be gone by now, for example after the session has ended.
    if (this.waiting.isDestroyed) return this.gateway.reportQuietly(order, outcome);
    try {
      const page = await this.waiting.send(this.gateway.report(order, outcome));
      if (page === undefined) return;
      await this.overlays.close(REPAID);
      if (page) await this.nav.navigateForward(`/${page.replace(/^\//, '')}`);
    } catch (failure) {
      this.paying.showFailure('paid' in outcome ? tapMessage(failure) : translate('repayment-failed-text'));
      if (!('paid' in outcome)) this.unreported.set(undefined);
    }
  }

  /** Opens above the repayment, which stays unchanged. */
  navigateFAQ(): void {
    void this.overlays.modal('UpgradeSilverFaqPage', { faq_type: 'Trade_Finance_faq' });
  }
  /** After a successful payment, the page below has to reload. */
  leave(): void {
    if (!this.paying.isBusy()) this.dismiss(this.isPaid() ? REPAID : undefined);
  }
}
