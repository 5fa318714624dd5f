import { Component, computed, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map, switchMap } from 'rxjs';
import { AskAgain } from '@app/core/ask-again';
import { fullDay } from '@app/core/dates';
import { lastFour } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { PagePatience } from '@app/core/patience';
import { Sending } from '@app/core/sending';
import { Failure, isMissing } from '@app/core/server-message';
import { isPrimaryUser } from '@app/core/session';
import { translate } from '@app/core/words';
import type { LoanConsentKfsRecord, LoanConsentRecord } from '@app/records/credit';
import { CodePhone } from '@app/services/code-phone';
import { LoansService } from '@app/services/loans.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { FactsComponent } from '@app/ui/facts.component';
import { FaqComponent } from '@app/ui/faq.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { RetryComponent } from '@app/ui/retry.component';
import { StatusComponent } from '@app/ui/status.component';
import { LOAN_STATUS, LOANS_APPROVAL_STATUS } from '@app/zg-loan/zg-loan-enum.service';
import { buyerApprovalOf, chargesOf, chargeText, CURRENCY, isOver, isWhole, orderFactsOf, penaltyOf, waitsForPayment } from '../consent';

const statusOf = (record?: LoanConsentRecord) => record?.loanDetails?.data?.loanStatus;
/** The lender has paid the seller. */
const isPaidOut = (record?: LoanConsentRecord): boolean =>
  [LOAN_STATUS.ACTIVE, LOAN_STATUS.CLOSED_OBLIGATIONS_MET].some(status => status === statusOf(record));

/** A contract under which a lender pays the seller now, and the buyer pays the lender later: the buyer agrees or not. */
@Component({
  selector: 'app-loan-consent',
  imports: [BaseModule, FactsComponent, FaqComponent, MoneyComponent, OutcomeComponent, RetryComponent, StatusComponent],
  templateUrl: './loan-consent.page.html',
  styles: `
    .sum {
      display: flex;
      margin: 8px 0 4px;
      font: var(--zg-t-xxl);
    }
    ol {
      margin-top: 20px;
    }
    .others {
      border-top: var(--zg-hair);
    }
  `,
})
export class LoanConsentPage {
  private readonly web = inject(WebService);
  private readonly loans = inject(LoansService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly route = inject(ActivatedRoute);

  private readonly phone = inject(CodePhone);
  readonly home = routingURL.ZgLoanDashboardPage;
  readonly currency = CURRENCY;
  readonly say = translate;
  readonly day = fullDay;
  readonly orderFactsOf = orderFactsOf;
  readonly chargeText = chargeText;
  private readonly loading = new PagePatience();

  readonly contractId = signal('');
  readonly loanConsent = signal<LoanConsentRecord | undefined>(undefined);
  readonly buyerApproval = computed(() => buyerApprovalOf(this.loanConsent()));
  readonly penaltyChargeData = computed(() => penaltyOf(chargesOf(this.loanConsent())));
  /** The goods of its order. */
  readonly product = signal('');
  readonly areGoodsMissing = signal(false);
  loanConsentKfs?: LoanConsentKfsRecord;
  readonly isRejected = signal(false);
  readonly showLoader = signal(true);
  readonly error = signal<unknown>(undefined);
  /** The statement of its costs is being written. */
  readonly asking = new Sending();
  /** The lender pays the seller a little after the consent, and a payment of the buyer's own settles by itself. */
  private readonly paying = new AskAgain({
    ask: () =>
      this.web
        .loanConsentDetail({ input: { contractId: this.contractId() } })
        .pipe(map(({ data }) => ((this.isAccepted ? isPaidOut(data) : !waitsForPayment(data)) ? data : undefined))),
    decided: record => this.show(record),
    within: 120_000,
  });

  /** It may have been decided since it was last shown, here or by a colleague; and the page may be shown for another contract. */
  ionViewWillEnter(): void {
    const contractId = this.route.snapshot.queryParamMap.get('contractId') ?? '';
    if (contractId !== this.contractId()) {
      this.loanConsent.set(undefined);
      this.product.set('');
      this.isRejected.set(false);
    }
    this.contractId.set(contractId);
    void this.loanConsentApi();
  }
  /** A statement that comes late must not open over another page, and nobody asks for what isn't seen. */
  ionViewWillLeave(): void {
    this.loading.leave();
    this.paying.stop();
    this.asking.waiting.leave();
  }

  get status(): string {
    return this.isRejected() ? LOANS_APPROVAL_STATUS.REJECTED : (this.buyerApproval()?.status ?? '');
  }
  get isOpen(): boolean {
    return this.status === LOANS_APPROVAL_STATUS.PENDING;
  }
  get isAccepted(): boolean {
    return this.status === LOANS_APPROVAL_STATUS.APPROVED;
  }
  /** The lender has paid the seller. */
  get isPaidOut(): boolean {
    return this.isAccepted && isPaidOut(this.loanConsent());
  }
  get isRepaid(): boolean {
    return this.isAccepted && statusOf(this.loanConsent()) === LOAN_STATUS.CLOSED_OBLIGATIONS_MET;
  }
  get isWaiting(): boolean {
    return this.isOpen && waitsForPayment(this.loanConsent());
  }
  get canDecide(): boolean {
    return this.isOpen && !this.isWaiting && isWhole(this.loanConsent());
  }
  get isOver(): boolean {
    return isOver(this.loanConsent());
  }
  get accountEnd(): string {
    return lastFour(this.loanConsent()?.loanDetails?.data?.loanDisbursementAccount?.accountNumber);
  }

  async loanConsentApi(): Promise<void> {
    this.loading.leave();
    this.paying.stop();
    this.showLoader.set(!this.loanConsent());
    this.error.set(undefined);
    const contractId = this.contractId();
    try {
      const answer = await this.loading.answer(this.web.loanConsentDetail({ input: { contractId } }));
      if (!answer) return;
      if (!answer.data?.contractDetails) throw new Failure(404);
      this.show(answer.data);
      await this.getPaymentMilestoneAndOrderDetails();
    } catch (error) {
      console.warn('Error in loanConsentDetail:', error);
      this.error.set(error);
      this.showLoader.set(false);
    }
  }
  private show(record: LoanConsentRecord): void {
    this.loanConsent.set(record);
    if ((this.isAccepted && !this.isPaidOut) || this.isWaiting) this.paying.start();
  }
  /** The goods can be missing: the contract doesn't depend on them. */
  async getPaymentMilestoneAndOrderDetails(): Promise<void> {
    this.areGoodsMissing.set(false);
    try {
      const answer = await this.loading.answer(this.loans.getPaymentMilestoneAndOrderDetails(this.contractId()));
      const items = answer?.data?.data?.Order?.ItemDocuments;
      if (items) this.product.set(items.map(({ itemName }) => itemName).join(', '));
    } catch (error) {
      console.warn('Error fetching payment milestone and order details:', error);
      this.areGoodsMissing.set(!this.product() && !isMissing(error));
    }
    this.showLoader.set(false);
  }

  /** Nothing can be accepted before there is a statement of what it costs. */
  async openAcceptConsent(): Promise<void> {
    const contractId = this.contractId();
    const loanConsent = this.loanConsent();
    if (!loanConsent || !this.canDecide) return;
    // The code goes to whoever signs for the business.
    if (isPrimaryUser() && !(await this.phone.isKnown())) return;
    const input = { contractId, loanId: loanConsent.loanDetails!.data!.id! };
    // The order may have been paid in part since the page has loaded: all that follows names the sum of the statement.
    const both = this.web
      .loanConsentKfsData({ input })
      .pipe(
        switchMap(({ data: statement }) =>
          this.web.loanConsentDetail({ input: { contractId } }).pipe(map(({ data: record }) => ({ statement, record }))),
        ),
      );
    const answer = await this.asking.send(both);
    if (answer) this.show(answer.record);
    this.loanConsentKfs = answer?.statement;
    const { loanConsentKfs } = this;
    if (!loanConsentKfs || !this.canDecide) return;
    // The way to the signature is left by its cross only, and never by accident.
    void this.overlays.modal('LoanConsentAcceptModalPage', { loanConsentKfs, loanConsent: this.loanConsent(), contractId }, 'sheet', {
      backdropDismiss: false,
    });
  }
  async openRejectedConsent(): Promise<void> {
    const closed = await this.overlays.modal<{ isRejected?: boolean; isOutdated?: boolean }>('LoanConsentRejectedConfirmModalPage', {
      loanConsent: this.loanConsent(),
      contractId: this.contractId(),
    });
    if (closed?.isRejected) this.isRejected.set(true);
    else if (closed?.isOutdated) void this.loanConsentApi();
  }
  openKnowMoreModal(): void {
    void this.overlays.modal('KnowMoreModalPage', { contractId: this.contractId(), chargesData: chargesOf(this.loanConsent()) });
  }
  navigateFAQ(): void {
    void this.nav.navigateForward(`/${routingURL.UpgradeSilverFaqPage}`, { queryParams: { faq_type: 'Trade_Finance_faq' } });
  }
  navigateToDashboard(): void {
    void this.nav.navigateForward(`/${routingURL.ZgLoanDashboardPage}`);
  }
  openRepayments(): void {
    void this.nav.navigateForward(`/${routingURL.LoanRepaymentListPage}`);
  }
}
