import { Component, effect, inject, linkedSignal, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import { debounceTime, map, Subject, tap } from 'rxjs';
import { onceTrue } from '@app/core/loaded-record';
import { Overlays } from '@app/core/overlays';
import { whenOverdue } from '@app/core/response-time.interceptor';
import { PagedList } from '@app/core/paged-list';
import { Failure } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import type { OrderAmendmentRecord, OrderDocumentRecord } from '@app/records/orders';
import { OtpPhoneNumber } from '@app/services/otp-phone-number';
import { TpaService, WAITING_DOCUMENTS } from '@app/services/tpa.service';
import { UnreadService } from '@app/services/unread.service';
import { UtilService } from '@app/services/util.service';
import { consentInputs, openChanges, pageToDecide, taskOfChange, taskOfDocument, actionLabel } from '@app/tpa/consent-tasks';
import { DeliveryNoteListPage } from '@app/vemo/delivery-note/delivery-note-list/delivery-note-list.page';
import type { OrderDecision } from './order-otp/order-otp.component';
import { BaseModule } from '@app/ui/base.module';
import { ListEndComponent } from '@app/ui/list-end.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { SwitchComponent } from '@app/ui/switch.component';
import { TaskComponent } from '@app/ui/task.component';

type Task = OrderDocumentRecord & { isMarked?: boolean };

/** How long the page waits for a slow list, in milliseconds; longer on a slow connection. */
const LIST_TIMEOUT = 3500;

/** The trade documents and deliveries that wait for the business. Several sales orders can be answered at once. */
@Component({
  selector: 'app-pending-tasks',
  imports: [BaseModule, DeliveryNoteListPage, ListEndComponent, RefreshComponent, SearchFieldComponent, SwitchComponent, TaskComponent],
  templateUrl: './pending-tasks.page.html',
  styleUrl: './pending-tasks.page.scss',
})
export class PendingTasksPage {
  private readonly tpa = inject(TpaService);
  private readonly phone = inject(OtpPhoneNumber);
  readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly unread = inject(UnreadService);

  readonly deliveries = viewChild(DeliveryNoteListPage);

  readonly organization = storage.record('organization');
  readonly isMultipleAcceptance = signal(false);
  readonly orderLists = new PagedList<Task>(page => this.getOrderList(page), 30);
  readonly changes = new WholeList<OrderAmendmentRecord>(() => this.tpa.openAmendmentList().pipe(map(openChanges)));

  private openedTask?: Task | OrderAmendmentRecord;
  /** The text in the search box. */
  readonly search = signal('');
  readonly typed = new Subject<string>();

  /** There may be several orders that can be answered together. The value stays the same during a search. */
  readonly canAnswerSeveral = linkedSignal<boolean | undefined, boolean>({
    source: () => (this.orderLists.state() === 'ready' && this.isUnfiltered ? this.hasSeveralOrders() : undefined),
    computation: (hasSeveral, before) => hasSeveral ?? before?.value ?? false,
  });

  /** The page has stopped waiting for lists that are still loading. */
  private readonly isLate = signal(false);
  /** All lists have loaded or timed out, so nothing on the page moves any more. */
  readonly isReady = onceTrue(
    // Also waits for the deliveries: the space that is reserved for them may not match their final height.
    () => this.isLate() || this.lists.every(list => list && list.state() !== 'first'),
  );

  constructor() {
    whenOverdue(LIST_TIMEOUT)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.failSlowLists());
    this.typed.pipe(debounceTime(1000), takeUntilDestroyed()).subscribe(text => this.applyFilter(text));
    effect(() => this.updateTaskCount());
    // The user has answered the task, here or on the page that it opened.
    this.util.isVirtualPage.pipe(takeUntilDestroyed()).subscribe(() => {
      for (const list of [this.orderLists, this.changes] as PagedList<unknown>[]) list.remove(this.openedTask);
    });
  }
  /** The user may have answered a task on the page of its order. */
  ionViewWillEnter(): void {
    for (const list of [this.changes, this.deliveries()?.deliveryNoteList]) if (list?.state() === 'ready') list.reload();
  }
  /** Lists above the orders would push them down if they loaded late. They count as failed instead, and the user can retry them. */
  private failSlowLists(): void {
    this.isLate.set(true);
    for (const list of [this.changes, this.deliveries()?.deliveryNoteList]) {
      if (list?.state() !== 'first') continue;
      list.stop();
      list.error.set(new Failure(0));
      list.state.set('failed');
    }
  }
  private get lists() {
    return [this.orderLists, this.deliveries()?.deliveryNoteList, this.changes];
  }
  /** The list is complete: no search, and not limited to orders that can be answered together. */
  private get isUnfiltered(): boolean {
    return !this.orderLists.search() && !this.isMultipleAcceptance();
  }
  private updateTaskCount(): void {
    const deliveries = this.deliveries();
    if (!deliveries || !this.isUnfiltered || !this.lists.every(list => list?.state() === 'ready')) return;
    const count = this.orderLists.count() + this.changes.count() + deliveries.count;
    if (count !== this.unread.tasks()) this.unread.countTasks(count);
  }

  private hasSeveralOrders(): boolean {
    const rows = this.orderLists.rows();
    // New orders may come without a status.
    const isNew = ({ documentType, documentStatus = 'Initialized' }: Task) => documentType === 'SO' && documentStatus === 'Initialized';
    const orders = rows.filter(isNew);
    // Further orders may be among the rows that have not loaded yet.
    return orders.length > 1 || rows.length < this.orderLists.count();
  }

  private getOrderList(page: { skip: number; limit: number; search: string }) {
    // Selected orders stay selected after a reload.
    const marked = this.selectedOrders.map(({ id }) => id);
    const orders = this.tpa.getOrderList({
      ...page,
      ...WAITING_DOCUMENTS,
      ...(this.isMultipleAcceptance() && { documentType: ['SO'], documentStatus: 'Initialized' }),
    });
    return orders.pipe(
      tap(({ data }) => {
        for (const task of data as Task[]) if (marked.includes(task.id)) task.isMarked = true;
      }),
    );
  }
  /** Reloads from the start, in smaller pages, since the user has to read each order before answering several. */
  getFilteredSO(): void {
    this.orderLists.limit = 20;
    this.orderLists.restart();
  }
  doRefresh(): void {
    this.orderLists.reload();
    this.changes.reload();
    this.deliveries()?.deliveryNoteList.restart();
  }

  /** The lists that have failed to load. The deliveries mostly show their own error, and count only when they don't. */
  get failedLists(): WholeList<unknown>[] {
    if (!this.isUnfiltered) return [];
    const { changes } = this;
    const deliveries = this.deliveries();
    const lists = deliveries?.isShown === false ? [changes, deliveries.deliveryNoteList] : [changes];
    return lists.filter(list => list.state() === 'failed');
  }
  retry(): void {
    for (const list of this.failedLists) list.restart();
    if (this.orderLists.state() === 'failed') this.orderLists.retry();
  }

  /** Ignores an empty box, so that the list doesn't reload while the user replaces one search with another. */
  applyFilter(text: string): void {
    if (text.trim() && text !== this.orderLists.search()) this.searchFor(text);
  }
  showAll(): void {
    this.search.set('');
    this.typed.next(''); // Replaces the text that still waits in the debounce.
    this.searchFor('');
  }
  private searchFor(text: string): void {
    this.orderLists.search.set(text);
    this.orderLists.restart();
  }

  readonly taskOfDocument = taskOfDocument;
  readonly actionLabel = actionLabel;
  readonly taskOfChange = taskOfChange;
  /** Proposed changes to agreed orders. They can't be searched or answered together with others, so they are hidden then. */
  get shownChanges(): OrderAmendmentRecord[] {
    const state = this.orderLists.state();
    return !this.isUnfiltered || state === 'first' || state === 'failed' ? [] : this.changes.rows();
  }
  open(task: Task | OrderAmendmentRecord): void {
    if (this.isMultipleAcceptance() && 'id' in task) this.changeCheckBox(task);
    else {
      this.openedTask = task;
      const page = pageToDecide(task);
      if (page) void this.nav.navigateForward(page);
      else void this.naviagteToGive(task);
    }
  }
  async naviagteToGive(task: Task | OrderAmendmentRecord): Promise<void> {
    const isAnswered = await this.overlays.modal<boolean>('TpaDetailBottomSheetPage', consentInputs(task));
    if (isAnswered) this.util.isVirtualPage.next(true);
    this.doRefresh();
  }

  // Several orders at once

  changeMode(isMultiple: boolean): void {
    if (isMultiple === this.isMultipleAcceptance()) return;
    this.isMultipleAcceptance.set(isMultiple);
    this.getFilteredSO();
  }
  get selectedOrders(): Task[] {
    return this.orderLists.rows().filter(task => task.isMarked);
  }
  get isMarked(): boolean {
    return this.selectedOrders.length > 0;
  }
  get isSelectAll(): boolean {
    return this.isMarked && this.orderLists.rows().every(task => task.isMarked);
  }
  get selectedText(): string {
    return translate('count-selected', { count: this.selectedOrders.length });
  }
  selectAll(): void {
    const isMarked = !this.isSelectAll;
    this.orderLists.rows.update(rows => rows.map(task => ({ ...task, isMarked })));
  }
  changeCheckBox(changed: Task): void {
    const isMarked = !changed.isMarked;
    this.orderLists.rows.update(rows => rows.map(task => (task === changed ? { ...task, isMarked } : task)));
  }

  async acceptSelected(actionType: OrderDecision['actionType']): Promise<void> {
    const { selectedOrders } = this;
    // Only an approval needs a code.
    if (actionType === 'Accepted' && !(await this.phone.ensureKnown())) return;
    const data: OrderDecision = { triggeredEmailId: storage.text('sign_up') ?? '', actionType, selectedOrders };
    const answer = await this.overlays.dialog('OrderOtpComponent', data);
    // The user has cancelled, maybe because a colleague had answered one of the orders. The reload removes that order.
    if (!answer) return this.orderLists.reload();
    this.getFilteredSO();
    this.util.isVirtualPage.next(true);
    if (answer === 'unknown') return;
    const { length: count } = selectedOrders;
    void this.util.presentToast(translate(actionType === 'Accepted' ? 'count-approved' : 'count-rejected', { count }));
  }
}
