import { Component, computed, inject, type OnInit, signal } from '@angular/core';
import { forkJoin, map, tap } from 'rxjs';
import { tellEarlierPayment } from '@app/core/earlier-payment';
import { GATEWAY_LEAST, toCoins } from '@app/core/money';
import { PagePatience } from '@app/core/patience';
import { Sending } from '@app/core/sending';
import { moneyMessage, serverMessage, tapMessage } from '@app/core/server-message';
import { translate } from '@app/core/words';
import type { RepaymentInitiation } from '@app/records/credit';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { type GatewayEnd, GatewayService } from '@app/services/gateway.service';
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
import { LoanReader } from '../loans/loan-file';
import { repaymentStanding } from '../loans/loan-state';
import { owedOf } from './amount';
import { repaidOnce } from './repaid-once';
import { MADE, RepaymentStep } from './repayment-step';

const PAGE = 'Loan Repayment Proceed Popup';

interface StaticContent {
  initiateRepaymentLoan: { provider: string; flow: string };
}

/** Through which a repayment is made: the wallet, with a code, or the gateway. */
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
  private readonly waiting = new PagePatience();
  readonly paying = new Sending({ say: moneyMessage, waiting: this.waiting });
  readonly say = translate;

  readonly staticContent = signal<StaticContent | undefined>(undefined);
  lenderId = '';
  readonly showZoltraPayOption = signal(false);
  readonly showNetBankingOption = signal(false);
  readonly zoltraPayActive = signal(false);
  readonly netBankingActive = signal(false);
  readonly error = signal<unknown>(undefined);
  /** The end of a checkout that the lender hasn't heard of. */
  readonly unreported = signal<GatewayEnd['now']>(undefined);
  readonly isPaid = computed(() => 'paid' in (this.unreported()?.outcome ?? {}));

  ngOnInit(): void {
    if (this.loanDetail()) void this.load();
  }

  async load(): Promise<void> {
    this.error.set(undefined);
    const isOffered = (way: string) => this.pay.configurePayment(way).pipe(map(all => !!all[way]?.visibilityStatus));
    try {
      const known = await this.waiting.answer(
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
      // The wallet holds rupees.
      this.showZoltraPayOption.set(known.wallet && this.sum.currency === 'INR');
      this.showNetBankingOption.set(known.netBanking);
      // The only way there is needs no choice.
      if (!this.showZoltraPayOption()) this.netBankingActive.set(this.showNetBankingOption() && !this.showNetBankingError);
    } catch (error) {
      this.error.set(error);
    }
  }

  readonly least = { amount: GATEWAY_LEAST };
  get showNetBankingError(): boolean {
    return this.sum.currency === 'INR' && this.sum.amount < GATEWAY_LEAST;
  }
  /** What is in the wallet, once it was asked for. */
  get balance(): number | undefined {
    return this.wallet.free;
  }
  get showAvailableBal(): boolean {
    return this.balance === undefined || this.sum.amount <= this.balance;
  }
  get showAddMoneyBtn(): boolean {
    return this.zoltraPayActive() && !this.showAvailableBal;
  }

  /** A second tap takes the choice back, where there is one. */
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
      await this.waiting.answer(this.wallet.getBalance());
    } catch (failure) {
      if (!this.zoltraPayActive()) return;
      // There is nothing to pay from, so the choice is open again.
      if (hasNoWallet(failure)) this.zoltraPayActive.set(false);
      this.paying.refuse(serverMessage(failure));
    }
  }
  async navigateZoltraPay(): Promise<void> {
    this._aws.triggerTraderEvent(TraderEventType.Loan_repayment_choose_payment_method, { sourcePage: PAGE });
    await this.overlays.modal('LoanZoltraPayDetailPage', { loanDetail: this.loanDetail() });
    await this.getAccBalance();
  }

  async navigateOtp(): Promise<void> {
    if (this.paying.isBusy()) return;
    this._aws.triggerTraderEvent(TraderEventType.Loan_repayment_pay_now, { buttonName: 'Pay Now', sourcePage: PAGE });
    await this.paying.send(() => (this.zoltraPayActive() ? this.payFromWallet() : this.initiateRepaymentLoan()));
  }
  private async payFromWallet(): Promise<void> {
    if (!(await this.wallet.mayPay())) return;
    const earlier = await this.gateway.earlier(this.debt, this.waiting);
    if (earlier === undefined) return;
    if (earlier) return this.showPaid(earlier, this.loanSummaryDetail()!.id);
    const loanDetail = this.loanDetail()!;
    const payingAmount = this.payingAmount();
    // What went out unheard changes it too, and is found with the code.
    if (!repaidOnce(this.loans, loanDetail.loanId!).isUnsure && !(await this.isOwedAsRead())) return;
    // The phone may have been confirmed since this app last read who it works for.
    const contactNumber = this.wallet.phone()?.phone_number ?? '';
    const isSent = await this.waiting.answer(
      this.otp.triggerLoanRepaymentOtp({ input: { contactNumber, amount: payingAmount, resend: false } }),
    );
    if (isSent === undefined) return;
    const inputs = {
      loanDetail,
      loanRepaymentAccount: this.loanRepaymentAccount(),
      loanSummaryDetail: this.loanSummaryDetail(),
      payingAmount,
      phone: contactNumber,
    };
    if ((await this.overlays.modal('LoanPaymentConfirmationOtpPage', inputs)) === MADE) this.dismiss(MADE);
  }

  /** The same part may have been paid in another window: then its user chooses anew how much, with what is owed now before them. */
  private async isOwedAsRead(): Promise<boolean> {
    const { loanId } = this.loanDetail()!;
    const now = await this.waiting.answer(this.loans.getLoanSummary({ input: { loanId: loanId! } }));
    if (!now) return false;
    const owed = owedOf(now.data.data);
    if (owed === owedOf(this.loanSummaryDetail()!)) return true;
    if (owed) void this.util.presentToast(translate('owed-has-changed'));
    this.dismiss('amountChange');
    return false;
  }

  /** At the gateway. What goes through it is none of the wallet's payments. */
  private get debt(): Parameters<GatewayService['pay']>[0] {
    const { id } = this.loanSummaryDetail()!;
    const { amount } = this.sum;
    return {
      about: `loan ${id}`,
      begin: () =>
        this.loans
          .initiateLoanRepayment({
            sourceTransactionId: id,
            amount,
            ...this.staticContent()!.initiateRepaymentLoan,
            repaymentType: toCoins(owedOf(this.loanSummaryDetail()!), this.sum.currency) > amount ? 'PARTIAL' : 'FULL',
            lenderId: this.lenderId,
          })
          .pipe(
            tap(({ repaymentTransactionId }) => repaidOnce(this.loans, id).leaveOut(repaymentTransactionId)),
            map(made => this.checkoutOf(made)),
          ),
      wasPaid: txnid =>
        this.reader
          .payments(id)
          .pipe(map(payments => payments.some(p => String(p.cashTransactionId) === txnid && repaymentStanding(p).tone === 'good'))),
    };
  }
  private async initiateRepaymentLoan(): Promise<void> {
    const { id } = this.loanSummaryDetail()!;
    const earlier = await this.waiting.answer(
      repaidOnce(this.loans, id)
        .look()
        .pipe(map(found => ({ found }))),
    );
    if (!earlier) return;
    if (earlier.found) {
      await tellEarlierPayment(this.overlays);
      return this.showPaid(String(earlier.found.cashTransactionId), id);
    }
    const before = await this.gateway.earlier(this.debt, this.waiting);
    if (before === undefined) return;
    if (before) return this.showPaid(before, id);
    if (!(await this.isOwedAsRead())) return;
    const ended = await this.gateway.pay(this.debt, this.waiting);
    if (!ended) return;
    if (!ended.now) return this.showPaid(ended.id, id);
    if ('closed' in ended.now.outcome) return;
    this.unreported.set(ended.now);
    await this.razorpayCallBackURL();
  }
  /** What was paid is shown, and not paid a second time. */
  private async showPaid(txnid: string, stxnid: number): Promise<void> {
    await this.overlays.close(MADE);
    await this.nav.navigateForward(`/${routingURL.LoanTransactionFaildDetailPage}`, { queryParams: { stxnid, txnid } });
  }
  private checkoutOf({ partnerOrderId, repaymentTransactionId: cashTransactionId, razorpayKeyId, amount }: RepaymentInitiation) {
    return {
      id: cashTransactionId,
      order: { partnerOrderId, cashTransactionId, partnerKeyId: razorpayKeyId, partnerKeyName: this.lender },
      // The amount comes in the unit of the checkout.
      look: { amount, currency: this.sum.currency, description: '' },
    };
  }
  async lookAgain(): Promise<void> {
    await this.paying.send(() => this.razorpayCallBackURL());
  }
  /** The lender hears how it ended, and says where it goes on. What was paid is never asked for again meanwhile. */
  private async razorpayCallBackURL(): Promise<void> {
    const { order, outcome } = this.unreported()!;
    // The browser's Back closes this, and not the checkout.
    if (this.waiting.isOver) return this.gateway.reportQuietly(order, outcome);
    try {
      const page = await this.waiting.answer(this.gateway.report(order, outcome));
      if (page === undefined) return;
      await this.overlays.close(MADE);
      if (page) await this.nav.navigateForward(`/${page.replace(/^\//, '')}`);
    } catch (failure) {
      this.paying.refuse('paid' in outcome ? tapMessage(failure) : translate('repayment-failed-text'));
      if (!('paid' in outcome)) this.unreported.set(undefined);
    }
  }

  /** Over the repayment, which stays as it is. */
  navigateFAQ(): void {
    void this.overlays.modal('UpgradeSilverFaqPage', { faq_type: 'Trade_Finance_faq' });
  }
  /** Once the bank has the money, the page below has to look again. */
  leave(): void {
    if (!this.paying.isBusy()) this.dismiss(this.isPaid() ? MADE : undefined);
  }
}
