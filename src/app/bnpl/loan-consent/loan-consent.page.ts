import { Component, computed, effect, inject, linkedSignal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { EMPTY, filter, map, switchMap } from 'rxjs';
import { Poller } from '@app/core/poller';
import { fullDay } from '@app/core/dates';
import { LoadedRecord } from '@app/core/loaded-record';
import { lastFour } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { Sending } from '@app/core/sending';
import { isMissing } from '@app/core/server-message';
import { isPrimaryUser } from '@app/core/session';
import { translate } from '@app/core/words';
import type { LoanConsentKfsRecord, LoanConsentRecord } from '@app/records/credit';
import { OtpPhoneNumber } from '@app/services/otp-phone-number';
import { LoansService } from '@app/services/loans.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { WebService } from '@app/services/web.service';
import { UtilService } from '@app/services/util.service';
import { BaseModule } from '@app/ui/base.module';
import { FactsComponent } from '@app/ui/facts.component';
import { FaqComponent } from '@app/ui/faq.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { StatusComponent } from '@app/ui/status.component';
import { LOAN_STATUS, LOANS_APPROVAL_STATUS } from '@app/zg-loan/zg-loan-enum.service';
import {
  buyerApprovalOf,
  chargesOf,
  CURRENCY,
  hasOfferEnded,
  isComplete,
  orderFactsOf,
  penaltyOf,
  penaltyText,
  waitsForPayment,
} from '../consent';

const statusOf = (record?: LoanConsentRecord) => record?.loanDetails?.data?.loanStatus;
/** Whether the lender has paid the seller. */
const isPaidOut = (record?: LoanConsentRecord): boolean =>
  [LOAN_STATUS.ACTIVE, LOAN_STATUS.CLOSED_OBLIGATIONS_MET].some(status => status === statusOf(record));

/** A contract under which a lender pays the seller now and the buyer repays the lender later. The buyer accepts or rejects it. */
@Component({
  selector: 'app-loan-consent',
  imports: [BaseModule, FactsComponent, FaqComponent, MoneyComponent, OutcomeComponent, StatusComponent],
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
  private readonly util = inject(UtilService);
  private readonly nav = inject(NavController);
  private readonly phone = inject(OtpPhoneNumber);
  readonly fallbackPage = routingURL.ZgLoanDashboardPage;
  readonly currency = CURRENCY;
  readonly say = translate;
  readonly day = fullDay;
  readonly orderFactsOf = orderFactsOf;
  readonly penaltyText = penaltyText;

  private readonly queryParams = toSignal(inject(ActivatedRoute).queryParamMap);
  readonly contractId = computed(() => this.queryParams()?.get('contractId') ?? '');
  readonly loanConsentApi = () =>
    this.web
      .loanConsentDetail({ input: { contractId: this.contractId() } })
      .pipe(map(({ data }) => (data?.contractDetails ? data : undefined)));
  readonly loanConsent = new LoadedRecord(this.loanConsentApi, { params: this.contractId });
  readonly buyerApproval = computed(() => buyerApprovalOf(this.loanConsent.value()));
  readonly penaltyChargeData = computed(() => penaltyOf(chargesOf(this.loanConsent.value())));
  readonly getPaymentMilestoneAndOrderDetails = () =>
    this.loanConsent.value()
      ? this.loans.getPaymentMilestoneAndOrderDetails(this.contractId()).pipe(map(({ data }) => data?.data?.Order?.ItemDocuments))
      : EMPTY;
  readonly goods = new LoadedRecord(this.getPaymentMilestoneAndOrderDetails, { params: () => !!this.loanConsent.value() });
  /** The names of the goods. They load after the contract, which shows without them. */
  readonly product = computed(() => {
    if (isMissing(this.goods.error())) return '';
    const goods = this.goods.value();
    return goods ? goods.map(({ itemName }) => itemName).join(', ') : '…';
  });
  loanConsentKfs?: LoanConsentKfsRecord;
  readonly isRejected = linkedSignal({ source: this.contractId, computation: () => false });
  readonly loadingStatement = new Sending();
  /** Polls until the lender has paid the seller, shortly after the consent, or until the buyer's own payment is settled. */
  private readonly poller = new Poller({
    request: () => this.loanConsentApi().pipe(filter(record => (this.isAccepted ? isPaidOut(record) : !waitsForPayment(record)))),
    onDecision: record => this.loanConsent.value.set(record),
    stopAfter: 120_000,
  });

  constructor() {
    effect(() => this.ionViewWillEnter()); // Also starts polling once the contract has loaded.
  }
  ionViewWillEnter(): void {
    if ((this.isAccepted && !this.isPaidOut) || this.isWaiting) this.poller.start();
  }
  /** Stops polling, and cancels the request for the statement so that it can't open over another page. */
  ionViewWillLeave(): void {
    this.poller.stop();
    this.loadingStatement.waiting.cancel();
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
  get isPaidOut(): boolean {
    return this.isAccepted && isPaidOut(this.loanConsent.value());
  }
  get isRepaid(): boolean {
    return this.isAccepted && statusOf(this.loanConsent.value()) === LOAN_STATUS.CLOSED_OBLIGATIONS_MET;
  }
  get isWaiting(): boolean {
    return this.isOpen && waitsForPayment(this.loanConsent.value());
  }
  get canDecide(): boolean {
    return this.isOpen && !this.isWaiting && isComplete(this.loanConsent.value());
  }
  get hasOfferEnded(): boolean {
    return hasOfferEnded(this.loanConsent.value());
  }
  get lastAccountDigits(): string {
    return lastFour(this.loanConsent.value()?.loanDetails?.data?.loanDisbursementAccount?.accountNumber);
  }

  /** Loads the key fact statement, which the buyer must read before accepting. */
  async openAcceptConsent(): Promise<void> {
    const contractId = this.contractId();
    const loanConsent = this.loanConsent.value();
    if (!loanConsent || !this.canDecide) return;
    // The one-time code goes to the business's primary user, so only they need a phone number here.
    if (isPrimaryUser() && !(await this.phone.ensureKnown())) return;
    const input = { contractId, loanId: loanConsent.loanDetails!.data!.id! };
    // Part of the order may have been paid since the page loaded. The next steps must show the same amount as the statement.
    const both = this.web
      .loanConsentKfsData({ input })
      .pipe(switchMap(({ data: statement }) => this.loanConsentApi().pipe(map(record => ({ statement, record })))));
    const answer = await this.loadingStatement.send(both);
    if (!answer) return;
    if (!answer.record || !answer.statement?.kfsId) return this.loadingStatement.showFailure(translate('Something went wrong'));
    this.loanConsent.value.set(answer.record);
    const loanConsentKfs = (this.loanConsentKfs = answer.statement);
    if (!this.canDecide) return;
    // A tap beside the sheet doesn't close it, so that the buyer doesn't leave these steps by accident.
    void this.overlays.modal('LoanConsentAcceptModalPage', { loanConsentKfs, loanConsent: this.loanConsent.value(), contractId }, 'sheet', {
      backdropDismiss: false,
    });
  }
  async openRejectedConsent(): Promise<void> {
    const closed = await this.overlays.modal<{ isRejected?: boolean; isOutdated?: boolean }>('LoanConsentRejectedConfirmModalPage', {
      loanConsent: this.loanConsent.value(),
      contractId: this.contractId(),
    });
    if (closed?.isRejected) {
      this.isRejected.set(true);
      this.util.isVirtualPage.next(true);
    } else if (closed?.isOutdated) this.loanConsent.reload();
  }
  openKnowMoreModal(): void {
    void this.overlays.modal('KnowMoreModalPage', { contractId: this.contractId(), chargesData: chargesOf(this.loanConsent.value()) });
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
