import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, type OnInit, signal, type TemplateRef, viewChild } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom, map, tap } from 'rxjs';
import { CURRENCY } from '@app/bnpl/consent';
import { isActive, isBeingBooked, isOverdue } from '@app/bnpl/drawdowns';
import { isPaidOutToday } from '@app/bnpl/repay-loan-detail/drawdown-facts';
import { localDay, storedDay, fullDay, shortDate } from '@app/core/dates';
import { LatestRequest } from '@app/core/latest-request';
import { LoadedRecord, onceTrue } from '@app/core/loaded-record';
import { amountText, sumText } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { whenOverdue } from '@app/core/response-time.interceptor';
import { PagedList } from '@app/core/paged-list';
import { canSignForLender, isAbroad } from '@app/core/session';
import { whenShownAgain } from '@app/core/shown-again';
import { storage } from '@app/core/storage';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import { Outside } from '@app/device/outside';
import type { LenderApplication, Loan, LoanProduct } from '@app/records/credit';
import { type ContractLoanRow, ContractService } from '@app/services/contract.service';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { LoansService } from '@app/services/loans.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService, whenMoneyMoves } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { BaseModule } from '@app/ui/base.module';
import { ListEndComponent } from '@app/ui/list-end.component';
import { MoneyComponent } from '@app/ui/money.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { RetryComponent } from '@app/ui/retry.component';
import { StatusComponent } from '@app/ui/status.component';
import { toneOf } from '@app/ui/tone';
import { TourComponent } from '@app/ui/tour.component';
import { type LoanPaper, LoanPapersComponent } from '../loans/loan-papers.component';
import { LoanRowComponent } from '../loans/loan-row.component';
import { loanDay } from '../loans/loan-state';
import { LoanNavigation } from '../loans/loan-navigation';
import { productText } from '../loans/programme-choice';
import { TARVEX } from '../loans/programmes';
import { LOAN_SUBTYPE } from '../zg-loan-enum.service';
import { type Borrowing, BorrowingReader } from './borrowing';

const PAGE = 'Loan Dashboard Page';
const ORDINALS = ['first-loan-up-to', 'second-loan-up-to', 'third-loan-up-to'];
/** Sorts after every date. */
const LAST = '9';

/** What a part of the page shows. The parts load separately. */
type Part = PagedList<unknown> | LoadedRecord<Borrowing>;
const hasLoaded = (part: Part): boolean =>
  part instanceof LoadedRecord ? !part.showLoader() : !!part.rows().length || part.state() !== 'first';

/** Whether this is a contract under which a lender pays a seller. All other loans are trade loans. */
const isDrawdown = ({ loanSubType }: ContractLoanRow): boolean => loanSubType !== LOAN_SUBTYPE.TRADE_FINANCE;

interface DueRepayment {
  text: string;
  amount?: number | string;
  currency?: string;
  /** The due date, if known. */
  day: string;
  /** The lender is booking a repayment. Until that is done, no further one is possible. */
  isBeingBooked: boolean;
  /** Missing if the user isn't allowed to repay it. */
  open?: () => void;
}

/** A business's trade credit: the next amount due, what it can still borrow, and all its loans. */
@Component({
  selector: 'app-zg-loan-dashboard',
  imports: [
    BaseModule,
    ListEndComponent,
    LoanPapersComponent,
    LoanRowComponent,
    MoneyComponent,
    NgTemplateOutlet,
    RefreshComponent,
    RetryComponent,
    StatusComponent,
    TourComponent,
  ],
  templateUrl: './zg-loan-dashboard.page.html',
  styleUrl: './zg-loan-dashboard.page.scss',
})
export class ZgLoanDashboardPage implements OnInit {
  private readonly loans = inject(LoansService);
  private readonly web = inject(WebService);
  private readonly contracts = inject(ContractService);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly outside = inject(Outside);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);
  private readonly reader = new BorrowingReader();
  private readonly tour = viewChild(TourComponent);

  readonly navigation = inject(LoanNavigation);
  readonly translate = translate;
  readonly productText = productText;
  readonly toneOf = toneOf;
  readonly hasLoaded = hasLoaded;
  readonly isMalaysiaOrg = this.reader.isMalaysia;
  readonly isAbroad = isAbroad();
  readonly isPrimary = canSignForLender();
  /** Loads what the business can borrow. The tour of the page starts after the first load. */
  readonly yourMoney = () =>
    this.reader.read().pipe(
      tap(borrowing => {
        if (!this.borrowing.value()) void this.homePageTour(borrowing).catch(() => undefined);
      }),
    );
  readonly borrowing = new LoadedRecord(this.yourMoney);
  readonly isHistoryOpen = signal(false);
  /** The stops of the tour load along with the page, so that it doesn't start when the user is already reading. */
  private readonly tourStops = storage.has('isLoanTour')
    ? undefined
    : firstValueFrom(this.web.dynamicContent('loans-dashboard-tour')).catch(() => undefined);
  /** Another page covers this one, so the tour must not start. */
  private hasLeft = false;

  readonly activeLoanList = new PagedList<Loan>(
    ({ skip, limit }) =>
      this.loans
        .getActiveLoanList({ skip, limit, loanKey: 'active-loans' })
        .pipe(map(({ activeLoansLimit, count }) => ({ data: activeLoansLimit ?? [], count }))),
    5,
  );
  readonly requestLoanList = new PagedList<Loan>(
    ({ skip, limit }) => this.loans.getRequestLoanList({ skip, limit }).pipe(map(data => ({ data }))),
    2,
  );
  /** All contracts and trade loans, open and past. */
  readonly updatedTransactions = new WholeList<ContractLoanRow>(() =>
    this.web
      .contractTransactionHistory({ input: { pageNo: 0, pageSize: 100 } })
      .pipe(map(({ data }) => this.contracts.getActiveLoanList(data))),
  );
  /** The lists with amounts due. */
  private readonly dueLists: readonly PagedList<unknown>[] = [this.activeLoanList, this.updatedTransactions];
  private readonly lists = [...this.dueLists, this.requestLoanList];
  private readonly parts: readonly Part[] = [...this.lists, this.borrowing];
  /** The parts that took too long to load. They show below all others until the next visit, so that nothing moves while the user taps. */
  private readonly slowParts = signal<readonly Part[]>([]);

  readonly agreement: LoanPaper[] = [
    {
      title: translate('loan-agreement'),
      text: 'PDF',
      getFile: async () => {
        const { data } = await firstValueFrom(this.loans.getLoanAggreementDownload(this.borrowing.value()!.loanParentId!));
        return { address: data['lsp-get-loan-agreement-document-url'], name: `loanAggreementFile ${Date.now()}.pdf` };
      },
    },
  ];

  /** The amounts due show without waiting for anything else. */
  readonly isDueKnown = onceTrue(() => this.dueLists.every(hasLoaded));
  /** The rest of the page shows when all parts have loaded, or when some take too long. */
  readonly isReady = onceTrue(() => this.parts.every(hasLoaded));
  private readonly slowTimer = new LatestRequest();

  constructor() {
    whenShownAgain(() => this.updatedTransactions.reload());
    whenMoneyMoves(() => this.doRefresh());
  }
  ngOnInit(): void {
    for (const list of this.lists) list.restart();
    this.slowParts.set([]);
    this.slowTimer.latest = whenOverdue(3000).subscribe(() => {
      this.slowParts.set(this.parts.filter(part => !hasLoaded(part)));
      this.isReady.set(true);
    });
  }
  ionViewWillLeave(): void {
    this.hasLeft = true;
  }
  ionViewWillEnter(): void {
    this.hasLeft = false;
    this.slowParts.update(parts => parts.filter(part => !hasLoaded(part)));
  }
  slowPartsLast(places: [TemplateRef<unknown>, Part][]): TemplateRef<unknown>[] {
    const isSlow = ([, part]: (typeof places)[number]) => this.slowParts().includes(part);
    return [...places.filter(place => !isSlow(place)), ...places.filter(isSlow)].map(([template]) => template);
  }

  /** The list failed to load, or is being retried. */
  hasFailed({ rows, state, error }: PagedList<unknown>): boolean {
    return !rows().length && (state() === 'failed' || (state() === 'first' && !!error()));
  }
  doRefresh(): void {
    this.isDueKnown.set(false);
    this.isReady.set(false);
    this.updatedTransactions.rows.set([]); // `restart()` would keep them.
    this.borrowing.restart();
    this.ngOnInit();
  }
  /** Starts the tour of this page, once per sign-in. */
  private async homePageTour({ next, status }: Borrowing): Promise<void> {
    if (!next || status !== 'APPROVED' || storage.has('isLoanTour')) return;
    const stops = (await this.tourStops)?.configValue.joyRideSteps;
    if (!stops?.length) return;
    await new Promise(done => setTimeout(done, 500));
    // The page may have loaded twice, and the first tour may already be over.
    const tour = this.tour();
    if (!this.isReady() || !tour || this.hasLeft || storage.has('isLoanTour')) return;
    // An overdue repayment is more important than the tour.
    const owed = this.nextRepayment();
    if (owed && this.isOverdue(owed)) return;
    storage.setText('isLoanTour', 'true');
    await tour.start(stops);
  }

  // Amounts due and open tasks

  /** The next repayment, to any lender: of a loan, or of a contract under which a lender has paid a seller. */
  readonly nextRepayment = computed((): DueRepayment | undefined => {
    // The repayments of a slow list would move the page down while the user taps, so they don't show here.
    const isSlow = (part: Part) => this.slowParts().includes(part);
    const activeLoans = isSlow(this.activeLoanList) ? [] : this.activeLoanList.rows();
    const contract = isSlow(this.updatedTransactions) ? undefined : this.dueContracts()[0];
    const dueLoans = activeLoans.filter(({ dueAmount }) => numberOf(dueAmount)! > 0);
    const owed: (DueRepayment | undefined)[] = [
      ...dueLoans.map(loan => ({
        text: [translate('loan-number', { number: loan.loanId ?? '' }), loan.itemName].filter(Boolean).join(' · '),
        amount: loan.dueAmount,
        currency: loan.currencyDetail?.currency_code,
        day: loanDay(loan.dueDate),
        isBeingBooked: !!numberOf(loan.amountBeingBooked),
        open: this.isPrimary ? () => this.navigation.openLoan(loan) : undefined,
      })),
      contract && {
        text: [translate('loan-number', { number: contract.loanId }), contract.transactionName].filter(Boolean).join(' · '),
        amount: contract.summary!.totalOutstanding,
        currency: CURRENCY,
        day: storedDay(contract.summary!.expectedMaturityDate),
        isBeingBooked: isBeingBooked(contract),
        open: isPaidOutToday(contract)
          ? undefined
          : () => void this.nav.navigateForward(`/${routingURL.LoanRepaymentDetailPage}/${contract.loanId}`),
      },
    ];
    // Sorts by due date. Debts without a date come later, and those that can't be repaid now come last.
    const sortKey = ({ isBeingBooked, day }: DueRepayment) => (isBeingBooked ? LAST : '') + (day || LAST);
    return owed.filter(one => !!one).sort((a, b) => sortKey(a).localeCompare(sortKey(b)))[0];
  });
  private isOverdue({ day }: DueRepayment): boolean {
    return !!day && day < localDay();
  }
  dueText(owed: DueRepayment): string {
    // A list that hasn't loaded may contain an earlier repayment.
    const isNext = !this.dueLists.some(list => this.slowParts().includes(list) || this.hasFailed(list));
    if (!owed.day) return translate(isNext ? 'next-repayment' : 'repayment');
    const date = fullDay(owed.day);
    if (this.isOverdue(owed)) return translate('overdue-since', { date });
    return translate(isNext ? 'next-repayment-due' : 'due-on', { date });
  }
  /** The running contracts under which lenders have paid sellers. */
  private readonly runningContracts = computed(() => this.updatedTransactions.rows().filter(row => isActive(row) && isDrawdown(row)));
  /** What the business owes for them: the earliest due date first, repayments being booked last. */
  private readonly dueContracts = computed(() =>
    this.runningContracts()
      .filter(({ summary }) => numberOf(summary?.totalOutstanding)! > 0)
      .sort((a, b) => (a.summary!.expectedMaturityDate ?? LAST).localeCompare(b.summary!.expectedMaturityDate ?? LAST))
      .sort((a, b) => Number(isBeingBooked(a)) - Number(isBeingBooked(b))),
  );
  /** The next repayment to the lenders who have paid sellers. */
  get repaymentsText(): string {
    const [next] = this.dueContracts();
    // This list may come without the amounts due. The page of the repayments has them.
    const isUnknown = this.runningContracts().some(({ summary }) => numberOf(summary?.totalOutstanding) === undefined);
    if (!next) return isUnknown ? '' : translate('nothing-to-repay');
    if (isBeingBooked(next)) return translate('repayment-is-being-booked');
    const { totalOutstanding: amount, expectedMaturityDate: day } = next.summary!;
    const sum = sumText({ amount: numberOf(amount)!, currency: CURRENCY });
    return day ? translate('amount-by-date', { amount: sum, date: fullDay(day) }) : sum;
  }
  readonly pendingContracts = computed(() =>
    this.updatedTransactions.rows().filter(({ buyerContractStatus }) => buyerContractStatus === 'PENDING'),
  );
  readonly hasDrawdowns = computed(() => this.updatedTransactions.rows().some(isDrawdown));
  readonly hasOverdue = computed(() => this.runningContracts().some(isOverdue));
  readonly history = computed(() => this.updatedTransactions.rows().filter(({ buyerContractStatus }) => buyerContractStatus !== 'PENDING'));
  statusOf(row: ContractLoanRow): string {
    return translate(this.util.loanConsentStatus(row.transactionStatus ?? ''));
  }
  /** Sellers are always paid in rupees. A trade loan has its own currency, which may differ from the business's current one. */
  currencyOf(row: ContractLoanRow): string {
    if (isDrawdown(row)) return CURRENCY;
    return row.currencyDetail?.currency_code ?? this.borrowing.value()?.currency ?? '';
  }
  readonly dateOf = (row: ContractLoanRow): string => shortDate(row.date);
  openContract({ contractId, loanId }: ContractLoanRow): void {
    if (contractId) void this.nav.navigateForward(`/${routingURL.BnplLoanConsentPage}`, { queryParams: { contractId } });
    else this.navigation.openLoan({ loanId });
  }

  // Credit offers

  get isApproved(): boolean {
    return this.borrowing.value()?.status === 'APPROVED';
  }
  get getMoneyBtnShow(): boolean {
    return this.isPrimary && this.canBorrow;
  }
  /** Whether the business can borrow now. Users who aren't allowed to request a loan read who can. */
  get canBorrow(): boolean {
    const { next, limit, toSign } = this.borrowing.value() ?? {};
    // With unsigned documents, the request would be refused only after the user has filled in the form.
    return this.isApproved && !toSign && !this.isMalaysiaOrg && !!limit?.free && next?.most !== 0;
  }
  get nextLoanText(): string {
    const { next, limit, currency = '' } = this.borrowing.value() ?? {};
    // The free limit is already shown above.
    if (!next?.most || (limit && next.most >= limit.free)) return '';
    // If a lender has already paid a seller, this isn't the "first" loan, even though the business has had none of its own.
    const ordinal = next.number === 1 && limit && limit.free < limit.all ? undefined : ORDINALS[next.number - 1];
    return translate(ordinal ?? 'next-loan-up-to', { amount: `${currency} ${amountText(next.most, currency, { short: true })}` });
  }
  getMoneyNow(): void {
    this.chooseProgramme('AvailableLoanProgramBottomSheetPage');
  }
  getMoneyNowList(): void {
    this.chooseProgramme('AvailableProgramListPage');
  }
  private chooseProgramme(sheet: 'AvailableLoanProgramBottomSheetPage' | 'AvailableProgramListPage'): void {
    this._aws.triggerTraderEvent(TraderEventType.Zoltra_credit_get_money_now, { buttonName: 'Get Money Now', sourcePage: PAGE });
    void this.overlays.modal(sheet);
  }
  openProduct({ id }: LoanProduct): void {
    this.userActionEvent('Loan Program');
    void this.nav.navigateForward([`/${routingURL.LoanCalculatorDashboardPage}`, id]);
  }
  openCreditApplication(): void {
    const { button_type, button_mobile_url = '', iframe_url } = this.borrowing.value()?.program ?? {};
    this.userActionEvent('Credit Application');
    if (button_type !== 'Internal') return void this.outside.open(button_mobile_url);
    if (iframe_url) storage.setText('IframeUrl', iframe_url);
    void this.nav.navigateForward(button_mobile_url);
  }
  isTarvex({ providerName }: LenderApplication): boolean {
    return providerName === TARVEX;
  }

  go(page: keyof typeof routingURL): void {
    void this.nav.navigateForward(`/${routingURL[page]}`);
  }
  support(): void {
    void this.overlays.modal('HelpSupportPage');
  }
  userActionEvent(buttonName: string): void {
    this._aws.triggerTraderEvent(TraderEventType.Zoltra_credit_user_actions, { buttonName, sourcePage: PAGE });
  }
}
