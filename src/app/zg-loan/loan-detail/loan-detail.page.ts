import { Component, computed, effect, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { EMPTY, firstValueFrom, map, of } from 'rxjs';
import { AskAgain } from '@app/core/ask-again';
import { fullDate, fullDay } from '@app/core/dates';
import { Loaded } from '@app/core/loaded';
import { numberOf } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { isMissing } from '@app/core/server-message';
import { isPrimaryUser } from '@app/core/session';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { fileName } from '@app/device/files';
import type { Point } from '@app/records/hosted';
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
  readonly file: Loaded<LoanFile> = new Loaded(() =>
    this.isPrimary ? this.reader.read(this.loanId, this.isDomestic, !this.file.value()) : EMPTY,
  );
  readonly repaymentTermsConditions = new Loaded(
    () => this.voriz.vorizZoltraService<Point>({ type: 'Repayment_terms_and_conditions' }).pipe(map(({ value }) => value)),
    { once: true },
  );
  /** A payment that the bank has confirmed, and the lender has not: until then nobody pays again. */
  readonly asking = new AskAgain<CashTransaction[]>({
    ask: () =>
      this.reader.payments(this.file.value()!.loan.loanId!).pipe(map(payments => (payments.some(isOnItsWay) ? undefined : payments))),
    decided: () => this.file.renew(),
  });

  constructor() {
    effect(() => this.ionViewWillEnter());
  }
  ionViewWillEnter(): void {
    if (this.onItsWay()) this.asking.start();
  }
  ionViewWillLeave(): void {
    this.asking.stop();
  }
  doRefresh(): void {
    this.file.restart();
    this.completePapers();
  }

  readonly bill = computed((): BillLine[] => {
    const { loan, summary } = this.file.value()!;
    const { borrowed, interest, charges, repay } = sumsOfLoan(loan);
    const penalty = numberOf(summary?.penaltyOutstanding) ?? 0;
    const due = this.dueAmount;
    // Without the summary nobody knows the penalty.
    const paidBack = !summary || due === undefined || repay === undefined ? 0 : totalOf([repay, penalty, -due], this.currency);
    const isLoan = !!loan.loanId;
    return [
      { label: translate(isLoan ? 'you-borrowed' : 'you-asked-for'), amount: borrowed },
      { label: translate('interest'), amount: interest },
      ...charges.map(({ name, amount }) => ({ label: translate(name ?? 'charge'), amount })),
      ...(penalty ? [{ label: translate('late-charge'), amount: penalty }] : []),
      ...(isLoan && paidBack > 0 ? [{ label: translate('you-have-paid-back'), amount: paidBack, isLess: true }] : []),
      { label: translate(isLoan ? 'still-to-pay' : 'you-pay-back'), amount: isLoan ? due : repay },
    ];
  });
  readonly facts = computed((): Fact[] => {
    const { loan } = this.file.value()!;
    const days = loan.approvedTenureInDays || loan.requestedTenureInDays;
    return [
      { label: translate('asked-for-on'), value: fullDate(loan.requestedDate) },
      { label: translate('approved-on'), value: fullDay(loanDay(loan.approvedOnDate)) },
      { label: translate('paid-out-on'), value: fullDay(loanDay(loan.actualDisbursementDate)) },
      { label: translate('runs-for'), value: days && translate('count-days', { count: days }) },
      { label: translate('due-date-of-loan'), value: this.dueOn },
      { label: translate('closed-on'), value: fullDay(loanDay(loan.closedOnDate)) },
    ];
  });

  get currency(): string {
    return this.file.value()?.loan.currencyDetail?.currency_code ?? '';
  }
  get dueOn(): string {
    return fullDay(loanDay(this.file.value()?.loan.dueDate));
  }
  /** Missing when nobody says it, which doesn't mean that all is repaid. */
  get dueAmount(): number | undefined {
    const file = this.file.value();
    return file?.loan.loanId ? (numberOf(file.summary?.dueAmount) ?? numberOf(file.loan.dueAmount)) : undefined;
  }
  /** There is something to repay, or nobody knows. */
  get isOpen(): boolean {
    const { loan: { loanId, closedOnDate } = {}, isPartial } = this.file.value() ?? {};
    return !!loanId && !isPartial && !closedOnDate && this.dueAmount !== 0;
  }
  readonly onItsWay = computed(() => this.file.value()?.payments?.find(isOnItsWay));
  /** Without the lender's account and its holder, the amount with its currency and what is on its way, nobody knows what may be paid. */
  repayButtonEnableOrDisable(): boolean {
    const { loan, summary, account, payments } = this.file.value()!;
    const { accountNumber, accountHolderName } = account?.benificiery ?? {};
    return numberOf(summary?.dueAmount)! > 0 && !!accountNumber && !!accountHolderName && !!payments && !!loan.loanId && !!this.currency;
  }

  private readonly statement: LoanPaper = {
    title: translate('key-fact-statement'),
    text: 'PDF',
    find: async () => {
      const userBearerToken = `Bearer ${storage.text('accessToken')}`;
      const input = { loanId: this.file.value()!.loan.loanId!, userBearerToken };
      const { data } = await firstValueFrom(this.loans.getDownloadKFSDocument({ input }));
      return { address: data.url, name: `${data.name} File ${Date.now()}.pdf` };
    },
  };
  private readonly orderId = computed(() => Number(this.file.value()?.loan.orderId));
  /** They stand last on the page, so they may come late. */
  readonly orderPapers = new Loaded(
    () => (this.orderId() ? this.orders.logisticsOrderDetail(this.orderId()).pipe(map(({ data }) => this.papersOf(data))) : of([])),
    { params: this.orderId, once: true },
  );
  readonly papers = computed(() => [...(this.file.value()?.loan.loanId ? [this.statement] : []), ...(this.orderPapers.value() ?? [])]);
  /** What stands last on the page did not load, or not all of it. An order that is gone has no papers, however often somebody asks. */
  readonly arePapersMissing = computed(
    () => !!this.repaymentTermsConditions.error() || (!!this.orderPapers.error() && !isMissing(this.orderPapers.error())),
  );
  completePapers(): void {
    for (const part of [this.repaymentTermsConditions, this.orderPapers]) if (part.error()) part.renew();
  }
  private papersOf({ docNumber, orderValues }: LogisticsOrder): LoanPaper[] {
    const text = translate('from-order', { order: docNumber ?? '' });
    const find = async (paper: OrderDocument) => {
      const address = await this.addressOf(paper);
      return { address, name: Date.now() + fileName(address) };
    };
    return (orderValues?.orderDocuments ?? []).map(paper => ({ title: fileName(paper.mediaUrl), text, find: () => find(paper) }));
  }
  private async addressOf({ visibility, mediaUrl, mediaId = '' }: OrderDocument): Promise<string> {
    if (visibility !== 'Private') return mediaUrl;
    const mediaName = encodeURIComponent(decodeURIComponent(mediaUrl.split('.com/').at(-1) ?? ''));
    return (await firstValueFrom(this.web.getPresignedUrl({ mediaId, mediaName }))).data.preSignedURL;
  }

  async navigateRepayment(): Promise<void> {
    this.report('Repay Now');
    const inputs = { loanDetail: this.file.value()!.loan };
    // Back, or a tap beside it, doesn't end a repayment that has begun.
    const result = await this.overlays.modal<string>('LoanRepaymentPayingModalSheetPage', inputs, 'sheet', { backdropDismiss: false });
    // What was known of it is true no more, also when the new amounts don't load.
    if (result !== MADE) return;
    this.doRefresh();
    this.util.isVirtualPage.next(true);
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
    const queryParams = { stxnid: this.file.value()!.loan.loanId, txnid };
    void this.nav.navigateForward(`/${routingURL.LoanTransactionFaildDetailPage}`, { queryParams });
  }
  paperTapped(paper: LoanPaper): void {
    if (paper === this.statement) this.report('Tap on KFS download');
  }
  private report(buttonName: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Zoltra_credit_user_actions, { buttonName, sourcePage: PAGE });
  }
}
