import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, type OnInit, signal, type TemplateRef, viewChild } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom, map, tap } from 'rxjs';
import { CURRENCY } from '@app/bnpl/consent';
import { isActive, isBeingBooked } from '@app/bnpl/drawings';
import { isPaidOutToday } from '@app/bnpl/repay-loan-detail/drawing-facts';
import { dayAt, dayOf, fullDay, shortDate } from '@app/core/dates';
import { Latest } from '@app/core/latest';
import { Loaded, onceThere } from '@app/core/loaded';
import { amountText, sumText } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { silent } from '@app/core/pace.interceptor';
import { PagedList } from '@app/core/paged-list';
import { isAbroad, isPrimaryUser } from '@app/core/session';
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
import { LoanWays } from '../loans/loan-ways';
import { productText } from '../loans/programme-choice';
import { TARVEX } from '../loans/programmes';
import { LOAN_SUBTYPE } from '../zg-loan-enum.service';
import { type Borrowing, BorrowingReader } from './borrowing';

const PAGE = 'Loan Dashboard Page';
const ORDINALS = ['first-loan-up-to', 'second-loan-up-to', 'third-loan-up-to'];

type Part = PagedList<unknown> | Loaded<Borrowing>;
const hasCome = (part: Part): boolean => (part instanceof Loaded ? !part.showLoader() : !!part.rows().length || part.state() !== 'first');

interface Owed {
  text: string;
  amount?: number | string;
  currency?: string;
  /** By when it is to be repaid, if that is known. */
  day: string;
  /** Its lender is booking a repayment: until then nobody repays more. */
  isBeingBooked: boolean;
  /** Missing for whoever can't repay it. */
  open?: () => void;
}

/** A business's trade credit: what it owes next, what it may still borrow, and all that it has borrowed. */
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

  readonly ways = inject(LoanWays);
  readonly say = translate;
  readonly productText = productText;
  readonly toneOf = toneOf;
  readonly hasCome = hasCome;
  readonly isMalaysiaOrg = this.reader.isMalaysia;
  readonly isAbroad = isAbroad();
  readonly isPrimary = isPrimaryUser();
  readonly yourMoney = () =>
    this.reader.read().pipe(tap(borrowing => this.borrowing.value() || void this.homePageTour(borrowing).catch(() => undefined)));
  readonly borrowing = new Loaded(this.yourMoney);
  readonly isHistoryOpen = signal(false);
  /** Another page lies over it, which nobody is to be shown round. */
  private isLeft = false;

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
  readonly updatedTransactions = new WholeList<ContractLoanRow>(() =>
    this.web
      .contractTransactionHistory({ input: { pageNo: 0, pageSize: 100 } })
      .pipe(map(({ data }) => this.contracts.getActiveLoanList(data))),
  );
  private readonly owing: readonly PagedList<unknown>[] = [this.activeLoanList, this.updatedTransactions];
  private readonly lists = [...this.owing, this.requestLoanList];
  private readonly parts: readonly Part[] = [...this.lists, this.borrowing];
  /** What comes late shows below all the rest until the next visit: nothing moves or changes under a finger. */
  private readonly late = signal<readonly Part[]>([]);

  readonly agreement: LoanPaper[] = [
    {
      title: translate('loan-agreement'),
      text: 'PDF',
      find: async () => {
        const { data } = await firstValueFrom(this.loans.getLoanAggreementDownload(this.borrowing.value()!.loanParentId!));
        return { address: data['lsp-get-loan-agreement-document-url'], name: `loanAggreementFile ${Date.now()}.pdf` };
      },
    },
  ];

  /** What is owed waits for nothing else. */
  readonly isOwedKnown = onceThere(() => this.owing.every(hasCome));
  /** Below it nothing shows before all of it has its place, unless that takes long. */
  readonly isReady = onceThere(() => this.parts.every(hasCome));
  private readonly patience = new Latest();

  constructor() {
    whenShownAgain(() => this.updatedTransactions.renew());
    whenMoneyMoves(() => this.doRefresh());
  }
  ngOnInit(): void {
    for (const list of this.lists) list.restart();
    this.late.set([]);
    this.patience.run = silent(3000).subscribe(() => {
      this.late.set(this.parts.filter(part => !hasCome(part)));
      this.isReady.set(true);
    });
  }
  ionViewWillLeave(): void {
    this.isLeft = true;
  }
  ionViewWillEnter(): void {
    this.isLeft = false;
    this.late.update(parts => parts.filter(part => !hasCome(part)));
  }
  inOrder(places: [TemplateRef<unknown>, Part][]): TemplateRef<unknown>[] {
    const isLate = ([, part]: (typeof places)[number]) => this.late().includes(part);
    return [...places.filter(place => !isLate(place)), ...places.filter(isLate)].map(([template]) => template);
  }

  /** It did not load, or is tried again since. */
  isMissing({ rows, state, error }: PagedList<unknown>): boolean {
    return !rows().length && (state() === 'failed' || (state() === 'first' && !!error()));
  }
  doRefresh(): void {
    this.isOwedKnown.set(false);
    this.isReady.set(false);
    this.updatedTransactions.rows.set([]); // A restart would keep them.
    this.borrowing.restart();
    this.ngOnInit();
  }
  /** Once per sign-in. */
  private async homePageTour({ next, status }: Borrowing): Promise<void> {
    if (!next || status !== 'APPROVED' || storage.has('isLoanTour')) return;
    const names = await firstValueFrom(this.web.dynamicContent('loans-dashboard-tour'));
    if (!names.configValue.joyRideSteps?.length) return;
    await new Promise(done => setTimeout(done, 500));
    // The page may have asked twice, and the first tour be over already.
    const tour = this.tour();
    if (!this.isReady() || !tour || this.isLeft || storage.has('isLoanTour')) return;
    // What is late comes first.
    const owed = this.nextRepayment();
    if (owed && this.isLate(owed)) return;
    storage.setText('isLoanTour', 'true');
    await tour.start(names.configValue.joyRideSteps);
  }

  // What is owed, and what waits for the business

  /** What is to be repaid first, to whichever lender: a loan, or a contract by which a seller was paid. */
  readonly nextRepayment = computed((): Owed | undefined => {
    const loans = (this.late().includes(this.activeLoanList) ? [] : this.activeLoanList.rows()).filter(
      ({ dueAmount }) => numberOf(dueAmount)! > 0,
    );
    const loan = loans.find(({ amountBeingBooked }) => !numberOf(amountBeingBooked)) ?? loans[0];
    const [contract] = this.late().includes(this.updatedTransactions) ? [] : this.owedContracts();
    const owed: (Owed | undefined)[] = [
      loan && {
        text: [translate('loan-number', { number: loan.loanId ?? '' }), loan.itemName].filter(Boolean).join(' · '),
        amount: loan.dueAmount,
        currency: loan.currencyDetail?.currency_code,
        day: loanDay(loan.dueDate),
        isBeingBooked: !!numberOf(loan.amountBeingBooked),
        open: this.isPrimary ? () => this.ways.open(loan) : undefined,
      },
      contract && {
        text: [translate('loan-number', { number: contract.loanId }), contract.transactionName].filter(Boolean).join(' · '),
        amount: contract.summary!.totalOutstanding,
        currency: CURRENCY,
        day: dayOf(contract.summary!.expectedMaturityDate),
        isBeingBooked: isBeingBooked(contract),
        open: isPaidOutToday(contract)
          ? undefined
          : () => void this.nav.navigateForward(`/${routingURL.LoanRepaymentDetailPage}/${contract.loanId}`),
      },
    ];
    // What can't be repaid now comes last, and before that what has no day.
    const order = ({ isBeingBooked, day }: Owed) => (isBeingBooked ? '9' : '') + (day || '9');
    return owed.filter(one => !!one).sort((a, b) => order(a).localeCompare(order(b)))[0];
  });
  private isLate({ day }: Owed): boolean {
    return !!day && day < dayAt();
  }
  dueText(owed: Owed): string {
    // What isn't known may be due before it.
    const isNext = !this.owing.some(list => this.late().includes(list) || this.isMissing(list));
    if (!owed.day) return translate(isNext ? 'next-repayment' : 'repayment');
    return translate(this.isLate(owed) ? 'overdue-since' : isNext ? 'next-repayment-due' : 'due-on', { date: fullDay(owed.day) });
  }
  /** What is owed to lenders who have paid sellers, the earliest first, and last what is being booked. */
  private readonly owedContracts = computed(() =>
    this.updatedTransactions
      .rows()
      .filter(row => isActive(row) && row.loanSubType !== LOAN_SUBTYPE.TRADE_FINANCE && numberOf(row.summary?.totalOutstanding)! > 0)
      .sort((a, b) => (a.summary!.expectedMaturityDate ?? '9').localeCompare(b.summary!.expectedMaturityDate ?? '9'))
      .sort((a, b) => Number(isBeingBooked(a)) - Number(isBeingBooked(b))),
  );
  /** What is to be paid back first to the lenders who have paid sellers. */
  get repaymentsText(): string {
    const [next] = this.owedContracts();
    if (!next) return translate('nothing-to-repay');
    if (isBeingBooked(next)) return translate('repayment-is-being-booked');
    const { totalOutstanding: amount, expectedMaturityDate: day } = next.summary!;
    const sum = sumText({ amount: numberOf(amount)!, currency: CURRENCY });
    return day ? translate('amount-by-date', { amount: sum, date: fullDay(day) }) : sum;
  }
  readonly pendingContracts = computed(() =>
    this.updatedTransactions.rows().filter(({ buyerContractStatus }) => buyerContractStatus === 'PENDING'),
  );
  readonly hasDrawings = computed(() =>
    this.updatedTransactions.rows().some(({ loanSubType }) => loanSubType !== LOAN_SUBTYPE.TRADE_FINANCE),
  );
  readonly hasOverdue = computed(() =>
    this.updatedTransactions
      .rows()
      .filter(({ loanSubType }) => loanSubType !== LOAN_SUBTYPE.TRADE_FINANCE)
      .some(row => row.summary?.overDue && numberOf(row.summary.totalOutstanding) !== 0 && !isBeingBooked(row)),
  );
  readonly history = computed(() => this.updatedTransactions.rows().filter(({ buyerContractStatus }) => buyerContractStatus !== 'PENDING'));
  statusOf(row: ContractLoanRow): string {
    return translate(this.util.loanConsentStatus(row.transactionStatus ?? ''));
  }
  /** Sellers are paid in rupees, whatever the business itself borrows in, which may have been another currency than now. */
  currencyOf({ loanSubType, currencyDetail }: ContractLoanRow): string {
    if (loanSubType !== LOAN_SUBTYPE.TRADE_FINANCE) return CURRENCY;
    return currencyDetail?.currency_code ?? this.borrowing.value()?.currency ?? '';
  }
  readonly dateOf = (row: ContractLoanRow): string => shortDate(row.date);
  openContract({ contractId, loanId }: ContractLoanRow): void {
    if (contractId) void this.nav.navigateForward(`/${routingURL.BnplLoanConsentPage}`, { queryParams: { contractId } });
    else this.ways.open({ loanId, isDomestic: true });
  }

  // What can be borrowed

  get isApproved(): boolean {
    return this.borrowing.value()?.status === 'APPROVED';
  }
  get getMoneyBtnShow(): boolean {
    return this.isPrimary && this.hasMoneyToGet;
  }
  /** The business could borrow now. Whoever may not ask for it reads who does. */
  get hasMoneyToGet(): boolean {
    const { next, limit, toSign } = this.borrowing.value() ?? {};
    // A form that is refused once it is filled in helps nobody: its papers come first.
    return this.isApproved && !toSign && !this.isMalaysiaOrg && !!limit?.free && (!next || !!next.most);
  }
  get nextLoanText(): string {
    const { next, limit, currency = '' } = this.borrowing.value() ?? {};
    // What is still free stands above.
    if (!next?.most || (limit && next.most >= limit.free)) return '';
    // Whose lender has paid a seller already has borrowed before, though no loan of their own.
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
