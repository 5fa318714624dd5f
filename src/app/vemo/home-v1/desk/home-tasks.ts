import { computed, inject, Injectable, signal } from '@angular/core';
import { catchError, EMPTY, filter, forkJoin, map, type Observable, of, Subject, switchMap, takeUntil, tap } from 'rxjs';
import { CURRENCY } from '@app/bnpl/consent';
import { isOverdue } from '@app/bnpl/drawdowns';
import { type Sum, sumsOf } from '@app/core/money';
import { countOf } from '@app/core/numbers';
import { Overlays } from '@app/core/overlays';
import { canSignForLender, rememberSession } from '@app/core/session';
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
import { openChanges } from '@app/tpa/consent-tasks';
import { pendingDeliveriesQuery } from '@app/vemo/delivery-note/delivery-requests';
import { isLineSigned } from '@app/zoltra-payment-guarantee/credit-line/signatures';
import { HomeRetries } from '../home-retries';
import { HomePrompts } from '../home-prompts';
import { RunningRequests } from '../running-requests';

const PAGE = 'Home Page';

/** The tasks, loan contracts and loan documents that wait for the business, and its account manager at the platform. */
@Injectable()
export class HomeTasks {
  private readonly prompts = inject(HomePrompts);
  private readonly retries = inject(HomeRetries);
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

  /** The number of loan contracts that the business, as the buyer, still has to accept. In each, a lender pays the seller now. */
  readonly pendingContractCount = signal(0);
  readonly lateRepayments = signal<Sum | undefined>(undefined);
  /** The lender waits for a signature, for documents or for consent to a new limit. */
  readonly showDocExpired = signal(false);
  /** The lender waits for a signature. */
  readonly isUnsigned = signal(false);
  /** Only the first one is shown. The list may be empty. */
  readonly kamDetails = signal<AccountManager[]>([]);
  /** The languages that the account manager speaks. */
  readonly allLanguages = computed(() =>
    [...(this.kamDetails()[0]?.kam?.userId?.languages_spoken ?? [])]
      .sort((a, b) => a.order - b.order || String(a.language_name).localeCompare(b.language_name))
      .flatMap(language => language.language_name || [])
      .join(', '),
  );
  /** The number of unread messages from the account manager. */
  readonly kamCount = signal(0);

  /** The last known number of tasks, until it has loaded again. */
  get pending_tasks(): number {
    return this.unread.tasks();
  }

  /** The only task, if it is a document. */
  get onlyTask(): OrderDocumentRecord | undefined {
    return this.pending_tasks === 1 ? this.firstTask() : undefined;
  }
  readonly firstTask = signal<OrderDocumentRecord | undefined>(undefined);

  private readonly stopped = new Subject<void>();
  private readonly requests = new RunningRequests();
  /** The number of tasks when the home last loaded it. */
  private lastTaskCount?: number;
  /** The keys of the requests whose latest attempt has failed. */
  private readonly failedRequests = signal<readonly string[]>([]);

  /** Cancels all requests. */
  stop(): void {
    this.stopped.next();
  }

  get isLoading(): boolean {
    return this.requests.isRunning('tasks');
  }
  get isLoadingContracts(): boolean {
    return this.requests.isRunning('contracts');
  }
  get isLoadingPapers(): boolean {
    return this.requests.isRunning('papers', 'recollection');
  }

  /** Some requests have failed, so the home can't say that nothing waits. */
  get hasFailed(): boolean {
    return this.failedRequests().length > 0;
  }

  // The account manager

  /** Loads the account manager independently of the chat: while the chat is down, the user can still request a call back. */
  getInitialSetup(): void {
    if (!storage.has('organization')) return;
    this.getKamDetail();
    this.matrix.unreadChanged.pipe(takeUntil(this.stopped)).subscribe(() => this.kamCountUpdate());
    void this.matrix.getInitialSetup();
  }
  private getKamDetail(): void {
    const again = this.retries.retryLater('manager', () => this.getKamDetail());
    this.backgroundRequest(this.web.getKamDetail(this.organizationId).pipe(tap({ error: again }))).subscribe(managers => {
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

  /** The user has completed a task. This lowers the number before the reload. */
  dropTask(): void {
    this.firstTask.set(undefined);
    this.unread.countTasks(Math.max(0, this.pending_tasks - 1));
  }
  /** Counts the orders and order changes to act on, and the deliveries to receive. Calls `onChange` if the number has changed. */
  getPendingTasks(onChange: () => void = () => undefined): void {
    const orders = this.tpa.getOrderList({ skip: 0, limit: 5, search: '', ...WAITING_DOCUMENTS });
    const zeroOnError = catchError<number, Observable<number>>(() => of(0));
    const deliveryCount = this.trackFailure('deliveries', this.web.getDeliveryNoteList(pendingDeliveriesQuery())).pipe(
      map(countOf),
      zeroOnError,
    );
    const changeCount = this.trackFailure('changes', this.tpa.openAmendmentList()).pipe(
      map(answer => openChanges(answer).length),
      zeroOnError,
    );
    const tasks = orders.pipe(
      switchMap(answer =>
        forkJoin([deliveryCount, changeCount]).pipe(
          map(([deliveries, changes]) => ({ first: answer.data?.[0], count: countOf(answer) + deliveries + changes })),
        ),
      ),
    );
    const subscription = this.backgroundRequest(this.trackFailure('tasks', tasks)).subscribe({
      next: ({ first, count }) => {
        this.firstTask.set(first);
        this.unread.countTasks(count);
      },
      complete: () => {
        // Other pages update `pending_tasks` too, so this compares with the last load of the home.
        const isChanged = this.pending_tasks !== this.lastTaskCount;
        this.lastTaskCount = this.pending_tasks;
        if (isChanged) onChange();
      },
    });
    this.requests.track('tasks', subscription);
  }

  /** Asks the buyer to confirm that nothing more is due on paid invoices. */
  getAcknowledgmentList(): void {
    const paid = { skip: 0, limit: 30, payment_status: 'Paid', documentType: 'Invoice', dueAmountAcknowledgementStatus: 'Pending' };
    const subscription = this.backgroundRequest(this.tpa.getOrderList(paid)).subscribe(({ data }) => {
      if (data?.length) this.prompts.offer('acknowledgements', () => this.noDueConfirmation(data));
    });
    this.requests.track('acknowledgements', subscription);
  }
  private async noDueConfirmation(acknowledgmentListData: OrderDocumentRecord[]): Promise<void> {
    const result = await this.overlays.dialog('AcknowledgementPopupComponent', { acknowledgmentListData }, { disableClose: true });
    void this.util.presentToast(result === true ? translate('Submitted Successfully') : translate('Refresh and try again'));
  }

  // Contracts and loans

  contractTransactionHistory(): void {
    const contracts = this.web.contractTransactionHistory({ input: { pageNo: 0, pageSize: 100 } });
    const subscription = this.backgroundRequest(this.trackFailure('contracts', contracts)).subscribe(({ data }) => {
      const rows = this.contracts.getActiveLoanList(data) ?? [];
      this.pendingContractCount.set(rows.filter(row => row.buyerContractStatus === 'PENDING' && !row.isBeingPaid).length);
      const owed = rows.filter(isOverdue).map(({ summary, currencyDetail }) => ({
        amount: summary?.totalOutstanding,
        currency: currencyDetail?.currency_code ?? CURRENCY,
      }));
      this.lateRepayments.set(sumsOf(owed).find(({ amount }) => amount > 0));
    });
    this.requests.track('contracts', subscription);
  }

  /** Checks whether the lender of the business's credit line waits for something. */
  getMultiLOCLoanDetails(): void {
    const subscription = this.backgroundRequest(this.trackFailure('papers', this.loanHelper.getBnplLoans())).subscribe(bnplLoans => {
      // Other pages read this record.
      storage.setRecord('bnplLoans', bnplLoans);
      this.docRecollectionCheck(bnplLoans[0]);
    });
    this.requests.track('papers', subscription);
  }
  private docRecollectionCheck(line?: LocLoan): void {
    const realmId = storage.text('realmIdentifier');
    const input = { loanIds: [line?.loan.id ?? null], flow: 'LOC' as const, userId: this.loans.borrower, realmId };
    const check = this.loans.docRecollectionCheck({ input });
    // Without a line of credit nothing can wait, even if the service refuses to answer.
    const subscription = this.backgroundRequest(line ? this.trackFailure('recollection', check) : check).subscribe(({ data }) => {
      this.showDocExpired.set(canSignForLender() && !!line && this.needsAction(line, data?.recollectionDocs));
      // The home itself shows a missing signature, so it needs no sheet.
      if (this.showDocExpired() && !this.isUnsigned() && storage.text('expiredModalShownDate') !== new Date().toDateString())
        this.openExpiredBottomSheet();
    });
    this.requests.track('recollection', subscription);
  }
  /** The lender waits for a signature, for documents or for consent to a new limit. */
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

  private trackFailure<T>(key: string, request: Observable<T>): Observable<T> {
    const others = () => this.failedRequests().filter(other => other !== key);
    return request.pipe(tap({ next: () => this.failedRequests.set(others()), error: () => this.failedRequests.set([...others(), key]) }));
  }

  /**
   * For requests that the user has not asked for. Drops failures, and responses that arrive after the page was destroyed or for another
   * business. Sends nothing for guests, who have no business.
   */
  private backgroundRequest<T>(request: Observable<T>): Observable<T> {
    if (!storage.has('organization')) return EMPTY;
    return request.pipe(
      filter(rememberSession()),
      catchError(() => EMPTY),
      takeUntil(this.stopped),
    );
  }
}
