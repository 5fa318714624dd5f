import { computed, inject, Injectable, signal } from '@angular/core';
import { catchError, EMPTY, filter, forkJoin, map, type Observable, of, Subject, switchMap, takeUntil, tap } from 'rxjs';
import { CURRENCY } from '@app/bnpl/consent';
import { type Sum, sumsOf } from '@app/core/money';
import { countOf, numberOf } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { isPrimaryUser, rememberSession } from '@app/core/session';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { AccountManager } from '@app/records/app';
import type { LocLoan, RecollectionCheck } from '@app/records/credit';
import type { OrderDocumentRecord } from '@app/records/orders';
import { ContractService } from '@app/services/contract.service';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { LoanHelperService } from '@app/services/loan-helper.service';
import { LoansService } from '@app/services/loans.service';
import { MatrixService } from '@app/services/matrix.service';
import { TpaService, WAITING_DOCUMENTS } from '@app/services/tpa.service';
import { UnreadService } from '@app/services/unread.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { openChanges } from '@app/tpa/consent-on';
import { waitingDeliveries } from '@app/vemo/delivery-note/delivery-code';
import { isLineSigned } from '@app/zoltra-payment-guarantee/credit-line/signatures';
import { HomeMissed } from '../home-missed';
import { HomePrompts } from '../home-prompts';
import { Loads } from '../loads';

const PAGE = 'Home Page';

/** What waits for the business: tasks, contracts and loan papers, and the person who looks after it. */
@Injectable()
export class HomeDesk {
  private readonly prompts = inject(HomePrompts);
  private readonly missed = inject(HomeMissed);
  private readonly overlays = inject(Overlays);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);
  private readonly web = inject(WebService);
  private readonly tpa = inject(TpaService);
  private readonly loans = inject(LoansService);
  private readonly loanHelper = inject(LoanHelperService);
  private readonly contracts = inject(ContractService);
  private readonly matrix = inject(MatrixService);
  private readonly unread = inject(UnreadService);

  /** Contracts that the business, as their buyer, has still to agree to. */
  readonly pendingContractCount = signal(0);
  /** What should have been repaid by now. */
  readonly lateRepayments = signal<Sum | undefined>(undefined);
  /** The loan's lender asks for papers again. */
  readonly showDocExpired = signal(false);
  /** What it waits for is a signature. */
  readonly isUnsigned = signal(false);
  /** The first one counts; there may be none. */
  readonly kamDetails = signal<AccountManager[]>([]);
  /** The languages that the account manager speaks. */
  readonly allLanguages = computed(() =>
    [...(this.kamDetails()[0]?.kam?.userId?.languages_spoken ?? [])]
      .sort((a, b) => a.order - b.order || String(a.language_name).localeCompare(b.language_name))
      .flatMap(language => language.language_name || [])
      .join(', '),
  );
  /** What the account manager wrote and nobody has read. */
  readonly kamCount = signal(0);

  /** What was last so, until it is known anew. */
  get pending_tasks(): number {
    return this.unread.tasks();
  }

  /** What waits, if it is a single document. */
  get onlyTask(): OrderDocumentRecord | undefined {
    return this.pending_tasks === 1 ? this.firstTask() : undefined;
  }
  private readonly firstTask = signal<OrderDocumentRecord | undefined>(undefined);

  private readonly stopped = new Subject<void>();
  private readonly loads = new Loads();
  /** How many tasks there were when the home last asked. */
  private counted?: number;
  /** What could wait for the user, but the last question about it failed. */
  private readonly unanswered = signal<readonly string[]>([]);

  /** Drops what is under way; for the page that is left for good. */
  stop(): void {
    this.stopped.next();
  }

  /** Whether there are tasks isn't known yet, or is being asked again. */
  get isLoading(): boolean {
    return this.loads.isOpen('tasks');
  }
  get isLoadingContracts(): boolean {
    return this.loads.isOpen('contracts');
  }
  get isLoadingPapers(): boolean {
    return this.loads.isOpen('papers', 'recollection');
  }

  /** Nobody may say that nothing waits. */
  get isUnsure(): boolean {
    return this.unanswered().length > 0;
  }

  // The account manager

  /** Who it is doesn't hang on the chat: without it there is still the call back. */
  getInitialSetup(): void {
    if (!storage.has('organization')) return;
    this.getKamDetail();
    this.matrix.news.pipe(takeUntil(this.stopped)).subscribe(() => this.kamCountUpdate());
    void this.matrix.getInitialSetup();
  }
  private getKamDetail(): void {
    const again = this.missed.note('manager', () => this.getKamDetail());
    this.ask(this.web.getKamDetail(this.organizationId).pipe(tap({ error: again }))).subscribe(managers => {
      this.kamDetails.set(managers ?? []);
      this.kamCountUpdate();
    });
  }
  private kamCountUpdate(): void {
    const [manager] = this.kamDetails();
    this.kamCount.set((manager && this.matrix.unreadCount(manager.roomId)) ?? 0);
  }

  openChatBottomSheet(): void {
    this._aws.triggerTraderEvent(TraderEventType.Personal_account_manager_connect_CTA, {
      userAction: 'Tap on Manager Card',
      sourcePage: PAGE,
    });
    const manager = { kamDetails: this.kamDetails(), kamCount: this.kamCount(), allLanguages: this.allLanguages() };
    void this.overlays.modal('ChatConnectionBottomSheetPage', manager);
  }

  // Tasks

  /** The user has answered one, which shows before the others are counted anew. */
  dropTask(): void {
    this.firstTask.set(undefined);
    this.unread.countTasks(Math.max(0, this.pending_tasks - 1));
  }
  /** Orders and their changes to act on, and deliveries to receive. `onChange` hears when there are more or fewer than before. */
  getPendingTasks(onChange: () => void = () => undefined): void {
    const orders = this.tpa.getOrderList({ skip: 0, limit: 5, search: '', ...WAITING_DOCUMENTS });
    const orNone = catchError<number, Observable<number>>(() => of(0));
    const notes = this.sure('deliveries', this.web.getDeliveryNoteList(waitingDeliveries())).pipe(map(countOf), orNone);
    const changes = this.sure('changes', this.tpa.openAmendmentList()).pipe(
      map(answer => openChanges(answer).length),
      orNone,
    );
    const all = switchMap((answer: { count: number; data?: OrderDocumentRecord[] }) =>
      forkJoin([notes, changes]).pipe(
        map(counts => ({ first: answer.data?.[0], count: counts.reduce((sum, more) => sum + more, countOf(answer)) })),
      ),
    );
    const answer = this.ask(this.sure('tasks', orders.pipe(all))).subscribe({
      next: ({ first, count }) => {
        this.firstTask.set(first);
        this.unread.countTasks(count);
      },
      complete: () => {
        // Other pages count them, too, and know before the home does.
        const isChanged = this.pending_tasks !== this.counted;
        this.counted = this.pending_tasks;
        if (isChanged) onChange();
      },
    });
    this.loads.run('tasks', answer);
  }

  /** Has the buyer confirm what was due on paid invoices. */
  getAcknowledgmentList(): void {
    const paid = { skip: 0, limit: 30, payment_status: 'Paid', documentType: 'Invoice', dueAmountAcknowledgementStatus: 'Pending' };
    const answer = this.ask(this.tpa.getOrderList(paid)).subscribe(({ data }) => {
      if (data?.length) this.prompts.offer('acknowledgements', () => this.noDueConfirmation(data));
    });
    this.loads.run('acknowledgements', answer);
  }
  private async noDueConfirmation(acknowledgmentListData: OrderDocumentRecord[]): Promise<void> {
    const result = await this.overlays.dialog('AcknowledgementPopupComponent', { acknowledgmentListData }, { disableClose: true });
    void this.util.presentToast(result === true ? translate('Submitted Successfully') : translate('Refresh and try again'));
  }

  // Contracts and loans

  contractTransactionHistory(): void {
    const contracts = this.web.contractTransactionHistory({ input: { pageNo: 0, pageSize: 100 } });
    const answer = this.ask(this.sure('contracts', contracts)).subscribe(({ data }) => {
      const rows = this.contracts.getActiveLoanList(data) ?? [];
      this.pendingContractCount.set(rows.filter(row => row.buyerContractStatus === 'PENDING' && !row.isBeingPaid).length);
      // Nothing more can be repaid while a part is being booked.
      const late = rows.filter(({ summary }) => summary?.overDue && !numberOf(summary.totalRepaymentPendingReconciliation));
      const owed = late.map(({ summary, currencyDetail }) => ({
        amount: summary?.totalOutstanding,
        currency: currencyDetail?.currency_code ?? CURRENCY,
      }));
      this.lateRepayments.set(sumsOf(owed).find(({ amount }) => amount > 0));
    });
    this.loads.run('contracts', answer);
  }

  /** Looks whether the lender of the business's line of credit wants something. */
  getMultiLOCLoanDetails(): void {
    const answer = this.ask(this.sure('papers', this.loanHelper.getBnplLoans())).subscribe(bnplLoans => {
      // The page on which the papers are handed in reads it.
      storage.setRecord('bnplLoans', bnplLoans);
      this.docRecollectionCheck(bnplLoans[0]);
    });
    this.loads.run('papers', answer);
  }
  private docRecollectionCheck(line?: LocLoan): void {
    const realmId = storage.text('realmIdentifier');
    const input = { loanIds: [line?.loan.id ?? null], flow: 'LOC' as const, userId: this.loans.borrower, realmId };
    const answer = this.ask(this.sure('recollection', this.loans.docRecollectionCheck({ input }))).subscribe(({ data }) => {
      // Nobody else can do anything about it.
      this.showDocExpired.set(isPrimaryUser() && !!line && this.needsAction(line, data?.recollectionDocs));
      // The home itself says what is to be signed.
      if (this.showDocExpired() && !this.isUnsigned() && storage.text('expiredModalShownDate') !== new Date().toDateString())
        this.openExpiredBottomSheet();
    });
    this.loads.run('recollection', answer);
  }
  /** Something is to be signed, handed in or agreed to. */
  private needsAction(line: LocLoan, checks: RecollectionCheck[] = []): boolean {
    const papers = checks.find(check => String(check.lenderId) === String(line.loanProductDetails?.lenderId));
    this.isUnsigned.set(!isLineSigned(line));
    return this.isUnsigned() || !!papers?.isDocUploadNeeded || !!papers?.limitAcceptancePending;
  }
  /** Once a day at most. */
  private openExpiredBottomSheet(): void {
    this.prompts.offer('documents-expired', async () => {
      storage.setText('expiredModalShownDate', new Date().toDateString());
      await this.overlays.modal('DocumentExpiredModalPage').catch(() => storage.remove('expiredModalShownDate'));
    });
  }

  private get organizationId(): string {
    return storage.record('organization')?._id ?? '';
  }

  private sure<T>(what: string, request: Observable<T>): Observable<T> {
    const others = () => this.unanswered().filter(other => other !== what);
    return request.pipe(tap({ next: () => this.unanswered.set(others()), error: () => this.unanswered.set([...others(), what]) }));
  }

  /**
   * Nobody has asked for these answers, so those that fail are left out, and those that come after the page was left or
   * for another business change nothing. A guest has no business that anything could wait for.
   */
  private ask<T>(request: Observable<T>): Observable<T> {
    if (!storage.has('organization')) return EMPTY;
    return request.pipe(
      filter(rememberSession()),
      catchError(() => EMPTY),
      takeUntil(this.stopped),
    );
  }
}
