import { Component, computed, inject, type OnInit, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom, map } from 'rxjs';
import { AskAgain } from '@app/core/ask-again';
import { fullDate, fullDay } from '@app/core/dates';
import { numberOf } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { PagePatience } from '@app/core/patience';
import { isMissing } from '@app/core/server-message';
import { isPrimaryUser } from '@app/core/session';
import { storage } from '@app/core/storage';
import { whenShownAgain } from '@app/core/shown-again';
import { translate } from '@app/core/words';
import { fileName } from '@app/device/files';
import type { Point } from '@app/records/hosted';
import type { OrderDocument } from '@app/records/orders';
import type { CashTransaction } from '@app/records/wallet';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { LoansService } from '@app/services/loans.service';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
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
import { type LoanFile, LoanReader } from '../loans/loan-file';
import { type LoanPaper, LoanPapersComponent } from '../loans/loan-papers.component';
import { isOnItsWay, loanDay, repaymentStanding, standingOf, sumsOfLoan } from '../loans/loan-state';
import { LoanWays } from '../loans/loan-ways';
import { MADE } from '../repayment/repayment-step';

const PAGE = 'Loan Detail Page';

/** A loan, or the request for one: what is still owed and how it comes about, the payments, and the papers. */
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
    .none-moved {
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
export class LoanDetailPage implements OnInit {
  private readonly loans = inject(LoansService);
  private readonly orders = inject(OrdersService);
  private readonly voriz = inject(VorizApiService);
  private readonly web = inject(WebService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);
  private readonly reader = new LoanReader();
  private readonly waiting = new PagePatience();
  private readonly asked = inject(ActivatedRoute).snapshot.queryParamMap;

  // Some pages lead here with a number and a truth value in place of texts.
  private readonly loanId = String(this.asked.get('loanId') ?? '');
  private readonly isDomestic = String(this.asked.get('isDomestic')) === 'true';
  readonly ways = inject(LoanWays);
  readonly home = routingURL.ZgLoanDashboardPage;
  readonly isPrimary = isPrimaryUser();
  readonly say = translate;
  readonly standingOf = standingOf;
  readonly standingOfPayment = repaymentStanding;
  readonly dateOf = ({ transactionDate }: CashTransaction): string => fullDate(transactionDate);
  readonly file = signal<LoanFile | undefined>(undefined);
  readonly bill = signal<BillLine[]>([]);
  readonly facts = signal<Fact[]>([]);
  readonly papers = signal<LoanPaper[]>([]);
  readonly repaymentTermsConditions = signal<Point | undefined>(undefined);
  readonly areTermsMissing = signal(false);
  readonly arePapersMissing = signal(false);
  readonly error = signal<unknown>(undefined);

  /** A payment that the bank has confirmed, and the lender has not: until then nobody pays again. */
  readonly asking = new AskAgain<CashTransaction[]>({
    ask: () => this.reader.payments(this.file()!.loan.loanId!).pipe(map(payments => (payments.some(isOnItsWay) ? undefined : payments))),
    decided: () => void this.getLoanDetails(),
  });

  constructor() {
    whenShownAgain(() => this.file() && void this.getLoanDetails());
  }
  ngOnInit(): void {
    if (!this.isPrimary) return;
    void this.getLoanDetails();
    void this.getTerms();
  }
  ionViewWillLeave(): void {
    this.asking.stop();
  }

  doRefresh(): void {
    this.file.set(undefined);
    void this.getLoanDetails();
    if (this.areTermsMissing()) void this.getTerms();
  }
  /** What stands last on the page did not load, or not all of it. */
  completePapers(): void {
    if (this.areTermsMissing()) void this.getTerms();
    if (this.arePapersMissing()) void this.collectPapers();
  }
  private async getTerms(): Promise<void> {
    this.areTermsMissing.set(false);
    try {
      const asked = this.voriz.vorizZoltraService<Point>({ type: 'Repayment_terms_and_conditions' });
      this.repaymentTermsConditions.set((await this.waiting.answer(asked))?.value);
    } catch {
      this.areTermsMissing.set(true);
    }
  }
  async getLoanDetails(): Promise<void> {
    this.error.set(undefined);
    this.asking.stop();
    try {
      const file = await this.waiting.answer(this.reader.read(this.loanId, this.isDomestic));
      if (!file) return;
      // A request that has become a loan since has papers of its own.
      const before = this.file();
      const isNew = !before || before.loan.loanId !== file.loan.loanId;
      this.show(file);
      if (this.onItsWay()) this.asking.start();
      if (isNew) void this.collectPapers();
    } catch (error) {
      // What is known stays.
      if (!this.file()) this.error.set(error);
    }
  }

  private show(file: LoanFile): void {
    const { loan, summary } = file;
    this.file.set(file);
    const { borrowed, interest, charges, repay } = sumsOfLoan(loan);
    const penalty = numberOf(summary?.penaltyOutstanding) ?? 0;
    const due = this.dueAmount;
    const paidBack = due === undefined || repay === undefined ? 0 : totalOf([repay, penalty, -due], this.currency);
    const isLoan = !!loan.loanId;
    this.bill.set([
      { label: translate(isLoan ? 'you-borrowed' : 'you-asked-for'), amount: borrowed },
      { label: translate('interest'), amount: interest },
      ...charges.map(({ name, amount }) => ({ label: translate(name ?? 'charge'), amount })),
      ...(penalty ? [{ label: translate('late-charge'), amount: penalty }] : []),
      ...(isLoan && paidBack > 0 ? [{ label: translate('you-have-paid-back'), amount: paidBack, isLess: true }] : []),
      { label: translate(isLoan ? 'still-to-pay' : 'you-pay-back'), amount: isLoan ? due : repay },
    ]);
    const days = loan.approvedTenureInDays || loan.requestedTenureInDays;
    this.facts.set([
      { label: translate('asked-for-on'), value: fullDate(loan.requestedDate) },
      { label: translate('approved-on'), value: fullDay(loanDay(loan.approvedOnDate)) },
      { label: translate('paid-out-on'), value: fullDay(loanDay(loan.actualDisbursementDate)) },
      { label: translate('runs-for'), value: days && translate('count-days', { count: days }) },
      { label: translate('due-date-of-loan'), value: this.dueOn },
      { label: translate('closed-on'), value: fullDay(loanDay(loan.closedOnDate)) },
    ]);
  }

  get currency(): string {
    return this.file()?.loan.currencyDetail?.currency_code ?? '';
  }
  get dueOn(): string {
    return fullDay(loanDay(this.file()?.loan.dueDate));
  }
  /** Missing when nobody says it, which doesn't mean that all is repaid. */
  get dueAmount(): number | undefined {
    const file = this.file();
    return file?.loan.loanId ? (numberOf(file.summary?.dueAmount) ?? numberOf(file.loan.dueAmount)) : undefined;
  }
  /** There is something to repay, or nobody knows. */
  get isOpen(): boolean {
    const { loanId, closedOnDate } = this.file()?.loan ?? {};
    return !!loanId && !closedOnDate && this.dueAmount !== 0;
  }
  readonly onItsWay = computed(() => this.file()?.payments?.find(isOnItsWay));
  /** Without the lender's account and its holder, the amount with its currency and what is on its way, nobody knows what may be paid. */
  repayButtonEnableOrDisable(): boolean {
    const { loan, summary, account, payments } = this.file()!;
    const { accountNumber, accountHolderName } = account?.benificiery ?? {};
    return numberOf(summary?.dueAmount)! > 0 && !!accountNumber && !!accountHolderName && !!payments && !!loan.loanId && !!this.currency;
  }

  /** They stand last on the page, so they may come late. */
  private async collectPapers(): Promise<void> {
    const { loanId, orderId } = this.file()!.loan;
    this.papers.set([]);
    this.arePapersMissing.set(false);
    if (loanId) {
      const title = translate('key-fact-statement');
      const find = async () => {
        const userBearerToken = `Bearer ${storage.text('accessToken')}`;
        const { data } = await firstValueFrom(this.loans.getDownloadKFSDocument({ input: { loanId, userBearerToken } }));
        return { address: data.url, name: `${data.name} File ${Date.now()}.pdf` };
      };
      this.papers.set([{ title, text: 'PDF', find }]);
    }
    // An order that is gone has none, however often somebody asks.
    if (orderId) await this.addOrderPapers(Number(orderId)).catch((failure: unknown) => this.arePapersMissing.set(!isMissing(failure)));
  }
  private async addOrderPapers(orderId: number): Promise<void> {
    const order = await this.waiting.answer(this.orders.logisticsOrderDetail(orderId));
    const documents = order?.data.orderValues?.orderDocuments ?? [];
    const text = translate('from-order', { order: order?.data.docNumber ?? '' });
    const find = async (paper: OrderDocument) => {
      const address = await this.addressOf(paper);
      return { address, name: Date.now() + fileName(address) };
    };
    const ofOrder = documents.map(paper => ({ title: fileName(paper.mediaUrl), text, find: () => find(paper) }));
    this.papers.set([...this.papers(), ...ofOrder]);
  }
  private async addressOf({ visibility, mediaUrl, mediaId = '' }: OrderDocument): Promise<string> {
    if (visibility !== 'Private') return mediaUrl;
    const mediaName = encodeURIComponent(decodeURIComponent(mediaUrl.split('.com/').at(-1) ?? ''));
    return (await firstValueFrom(this.web.getPresignedUrl({ mediaId, mediaName }))).data.preSignedURL;
  }

  async navigateRepayment(): Promise<void> {
    this.report('Repay Now');
    const inputs = { loanDetail: this.file()!.loan };
    // Back, or a tap beside it, doesn't end a repayment that has begun.
    const result = await this.overlays.modal<string>('LoanRepaymentPayingModalSheetPage', inputs, 'sheet', { backdropDismiss: false });
    // What was known of it is true no more, also when the new amounts don't load.
    if (result === MADE) this.doRefresh();
  }
  toLoans(): void {
    void this.nav.navigateBack(`/${this.home}`);
  }
  chatNavigation(roomId: string): void {
    this.report('Open Chat');
    this.ways.chat(roomId);
  }
  statusNavigation(): void {
    this.report('View Status');
    void this.nav.navigateForward(`/${routingURL.LoanStatusPage}`);
  }
  navigateViewDetail({ cashTransactionId: txnid }: CashTransaction): void {
    const queryParams = { stxnid: this.file()!.loan.loanId, txnid };
    void this.nav.navigateForward(`/${routingURL.LoanTransactionFaildDetailPage}`, { queryParams });
  }
  paperTapped({ title }: LoanPaper): void {
    if (title === translate('key-fact-statement')) this.report('Tap on KFS download');
  }
  private report(buttonName: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Zoltra_credit_user_actions, { buttonName, sourcePage: PAGE });
  }
}
