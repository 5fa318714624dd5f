import { Component, computed, effect, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { EMPTY, firstValueFrom, map, of } from 'rxjs';
import { Poller } from '@app/core/poller';
import { fullDate, fullDay } from '@app/core/dates';
import { LoadedRecord } from '@app/core/loaded-record';
import { lastFour, numberOf } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { isMissing } from '@app/core/server-message';
import { canSignForLender } from '@app/core/session';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { fileName } from '@app/device/files';
import type { TitledText } from '@app/records/hosted';
import type { LogisticsOrder, OrderDocument } from '@app/records/orders';
import type { CashTransaction } from '@app/records/wallet';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { LoansService } from '@app/services/loans.service';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { VorizApiService } from '@app/services/voriz-api.service';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { BillComponent, type BillLine } from '@app/ui/bill.component';
import { type Fact, FactsComponent } from '@app/ui/facts.component';
import { FaqComponent } from '@app/ui/faq.component';
import { MoneyComponent } from '@app/ui/money.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { RetryComponent } from '@app/ui/retry.component';
import { StatusComponent } from '@app/ui/status.component';
import { TextComponent } from '@app/ui/text.component';
import { totalOf } from '../loans/loan-cost';
import { type LoanData, LoanReader } from '../loans/loan-reader';
import { type LoanPaper, LoanPapersComponent } from '../loans/loan-papers.component';
import { blocksRepayment, loanDay, repaymentStatusOf, loanStatusOf, sumsOfLoan } from '../loans/loan-state';
import { LoanNavigation } from '../loans/loan-navigation';
import { REPAID } from '../repayment/repayment-step';

const PAGE = 'Loan Detail Page';

/** A loan or a loan request: the amount due and its parts, the payments, and the documents. */
@Component({
  selector: 'app-loan-detail',
  imports: [
    BaseModule,
    BillComponent,
    FactsComponent,
    FaqComponent,
    LoanPapersComponent,
    MoneyComponent,
    RefreshComponent,
    RetryComponent,
    StatusComponent,
    TextComponent,
  ],
  templateUrl: './loan-detail.page.html',
  styles: `
    .top {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: 12px;
      margin-bottom: 8px;
    }
    .failed {
      color: var(--zg-ink-2);
    }
    app-loan-papers {
      border-top: var(--zg-hair);
    }
    summary {
      min-height: 56px;
      padding: 16px 0;
      font-weight: 600;
    }
  `,
})
export class LoanDetailPage {
  private readonly loans = inject(LoansService);
  private readonly orders = inject(OrdersService);
  private readonly voriz = inject(VorizApiService);
  private readonly web = inject(WebService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);
  private readonly reader = new LoanReader();
  private readonly query = inject(ActivatedRoute).snapshot.queryParamMap;

  // Ionic passes numbers and booleans on as they are, although the type says string.
  readonly loanId = String(this.query.get('loanId') ?? '');
  private readonly isDomestic = String(this.query.get('isDomestic')) === 'true';
  readonly navigation = inject(LoanNavigation);
  readonly fallbackPage = routingURL.ZgLoanDashboardPage;
  readonly isPrimary = canSignForLender();
  readonly translate = translate;
  readonly paymentStatusOf = repaymentStatusOf;
  readonly dateOf = ({ transactionDate }: CashTransaction): string => fullDate(transactionDate);
  readonly loanData: LoadedRecord<LoanData> = new LoadedRecord(() =>
    this.isPrimary ? this.reader.read(this.loanId, { isDomestic: this.isDomestic, isLoanFirst: !this.loanData.value() }) : EMPTY,
  );
  readonly repaymentTermsConditions = new LoadedRecord(
    () => this.voriz.vorizZoltraService<TitledText>({ type: 'Repayment_terms_and_conditions' }).pipe(map(({ value }) => value)),
    { once: true },
  );
  /** Polls while a payment is confirmed by the bank but not yet by the lender. Until then, the user can't pay again. */
  readonly poller = new Poller<CashTransaction[]>({
    request: () =>
      this.reader
        .payments(this.loanData.value()!.loan.loanId!)
        .pipe(map(payments => (payments.some(blocksRepayment) ? undefined : payments))),
    onDecision: () => this.loanData.reload(),
  });

  constructor() {
    effect(() => this.ionViewWillEnter()); // Also starts polling when a pending repayment loads after the page has opened.
  }
  ionViewWillEnter(): void {
    if (this.pendingRepayment()) this.poller.start();
  }
  ionViewWillLeave(): void {
    this.poller.stop();
  }
  doRefresh(): void {
    this.loanData.restart();
    this.retryDocuments();
  }

  readonly bill = computed((): BillLine[] => {
    const { loan, summary } = this.loanData.value()!;
    const { borrowed, interest, charges, repay } = sumsOfLoan(loan);
    const penalty = numberOf(summary?.penaltyOutstanding) ?? 0;
    const due = this.dueAmount;
    // Without the summary, the penalty is unknown.
    const isEverythingKnown = summary && due !== undefined && repay !== undefined;
    const paidBack = isEverythingKnown ? totalOf([repay, penalty, -due], this.currency) : 0;
    const isLoan = !!loan.loanId;
    return [
      { label: translate(isLoan ? 'you-borrowed' : 'you-asked-for'), amount: borrowed },
      { label: translate('interest'), amount: interest },
      ...charges.map(({ name, amount }) => ({ label: translate(name ?? 'charge'), amount })),
      ...(penalty ? [{ label: translate('late-charge'), amount: penalty }] : []),
      ...(isLoan && paidBack > 0 ? [{ label: translate('you-have-paid-back'), amount: paidBack, isSubtracted: true }] : []),
      { label: translate(isLoan ? 'still-to-pay' : 'you-pay-back'), amount: isLoan ? due : repay },
    ];
  });
  readonly status = computed(() => loanStatusOf({ ...this.loanData.value()!.loan, dueAmount: this.dueAmount }));
  readonly facts = computed((): Fact[] => {
    const { loan } = this.loanData.value()!;
    const days = loan.approvedTenureInDays || loan.requestedTenureInDays;
    const { bankName: bank, accountNumber } = loan.loanDisbursementAccount ?? {};
    return [
      { label: translate('asked-for-on'), value: fullDate(loan.requestedDate) },
      { label: translate('approved-on'), value: fullDay(loanDay(loan.approvedOnDate)) },
      { label: translate('paid-out-on'), value: fullDay(loanDay(loan.actualDisbursementDate)) },
      { label: translate('paid-to-account'), value: accountNumber && translate('account-ending', { bank, end: lastFour(accountNumber) }) },
      { label: translate('runs-for'), value: days && translate('count-days', { count: days }) },
      { label: translate('due-date-of-loan'), value: this.dueOn },
      { label: translate('closed-on'), value: fullDay(loanDay(loan.closedOnDate)) },
    ];
  });

  get currency(): string {
    return this.loanData.value()?.loan.currencyDetail?.currency_code ?? '';
  }
  get dueOn(): string {
    return fullDay(loanDay(this.loanData.value()?.loan.dueDate));
  }
  /** `undefined` when the amount is unknown, which doesn't mean that the loan is repaid. */
  get dueAmount(): number | undefined {
    const { loan, summary } = this.loanData.value() ?? {};
    return loan?.loanId ? (numberOf(summary?.dueAmount) ?? numberOf(loan.dueAmount)) : undefined;
  }
  /** Whether something is still due, or the amount is unknown. */
  get isOpen(): boolean {
    const { loan: { loanId, closedOnDate } = {}, isPartial } = this.loanData.value() ?? {};
    return !!loanId && !isPartial && !closedOnDate && this.dueAmount !== 0;
  }
  readonly pendingRepayment = computed(() => this.loanData.value()?.payments?.find(blocksRepayment));
  /** Without the lender's account, the amount due, its currency and the pending payments, a repayment isn't safe. */
  repayButtonEnableOrDisable(): boolean {
    const { loan, summary, account, payments } = this.loanData.value()!;
    const { accountNumber, accountHolderName } = account?.benificiery ?? {};
    return numberOf(summary?.dueAmount)! > 0 && !!accountNumber && !!accountHolderName && !!payments && !!loan.loanId && !!this.currency;
  }

  private readonly statement: LoanPaper = {
    title: translate('key-fact-statement'),
    text: 'PDF',
    getFile: async () => {
      const userBearerToken = `Bearer ${storage.text('accessToken')}`;
      const input = { loanId: this.loanData.value()!.loan.loanId!, userBearerToken };
      const { data } = await firstValueFrom(this.loans.getDownloadKFSDocument({ input }));
      return { address: data.url, name: `${data.name} File ${Date.now()}.pdf` };
    },
  };
  private readonly orderId = computed(() => Number(this.loanData.value()?.loan.orderId));
  /** The documents of the order are at the end of the page, so they can load later. */
  readonly orderPapers = new LoadedRecord(
    () => (this.orderId() ? this.orders.logisticsOrderDetail(this.orderId()).pipe(map(({ data }) => this.papersOf(data))) : of([])),
    { params: this.orderId, once: true },
  );
  readonly papers = computed(() => [...(this.loanData.value()?.loan.loanId ? [this.statement] : []), ...(this.orderPapers.value() ?? [])]);
  /** Whether documents at the end of the page failed to load. A deleted order has none, so a retry would be useless. */
  readonly arePapersMissing = computed(
    () => !!this.repaymentTermsConditions.error() || (!!this.orderPapers.error() && !isMissing(this.orderPapers.error())),
  );
  retryDocuments(): void {
    for (const part of [this.repaymentTermsConditions, this.orderPapers]) if (part.error()) part.reload();
  }
  private papersOf({ docNumber, orderValues }: LogisticsOrder): LoanPaper[] {
    const text = translate('from-order', { order: docNumber ?? '' });
    const getFile = async (paper: OrderDocument) => {
      const address = await this.addressOf(paper);
      return { address, name: Date.now() + fileName(address) };
    };
    return (orderValues?.orderDocuments ?? []).map(paper => ({ title: fileName(paper.mediaUrl), text, getFile: () => getFile(paper) }));
  }
  private async addressOf({ visibility, mediaUrl, mediaId = '' }: OrderDocument): Promise<string> {
    if (visibility !== 'Private') return mediaUrl;
    const mediaName = encodeURIComponent(decodeURIComponent(mediaUrl.split('.com/').at(-1) ?? ''));
    return (await firstValueFrom(this.web.getPresignedUrl({ mediaId, mediaName }))).data.preSignedURL;
  }

  async navigateRepayment(): Promise<void> {
    this.report('Repay Now');
    const inputs = { loanDetail: this.loanData.value()!.loan };
    // Neither Back nor a tap beside the sheet closes it, because a repayment may already be running.
    const result = await this.overlays.modal<string>('LoanRepaymentPayingModalSheetPage', inputs, 'sheet', { backdropDismiss: false });
    // The old amounts are wrong now, so they disappear even if the new ones don't load.
    if (result !== REPAID) return;
    this.doRefresh();
    this.util.isVirtualPage.next(true);
  }
  toLoans(): void {
    void this.nav.navigateBack(`/${this.fallbackPage}`);
  }
  chatNavigation(roomId: string): void {
    this.report('Open Chat');
    this.navigation.openChat(roomId);
  }
  statusNavigation(): void {
    this.report('View Status');
    void this.nav.navigateForward(`/${routingURL.LoanStatusPage}`);
  }
  navigateViewDetail({ cashTransactionId: txnid }: CashTransaction): void {
    const queryParams = { stxnid: this.loanData.value()!.loan.loanId, txnid };
    void this.nav.navigateForward(`/${routingURL.LoanTransactionFaildDetailPage}`, { queryParams });
  }
  paperTapped(paper: LoanPaper): void {
    if (paper === this.statement) this.report('Tap on KFS download');
  }
  private report(buttonName: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Zoltra_credit_user_actions, { buttonName, sourcePage: PAGE });
  }
}
