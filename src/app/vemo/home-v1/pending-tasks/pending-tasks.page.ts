import { Component, effect, inject, linkedSignal, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import { debounceTime, map, Subject, tap } from 'rxjs';
import { onceThere } from '@app/core/loaded';
import { Overlays } from '@app/core/overlays';
import { silent } from '@app/core/pace.interceptor';
import { PagedList } from '@app/core/paged-list';
import { Failure } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { WholeList } from '@app/core/whole-list';
import { translate } from '@app/core/words';
import type { OrderAmendmentRecord, OrderDocumentRecord } from '@app/records/orders';
import { CodePhone } from '@app/services/code-phone';
import { TpaService, WAITING_DOCUMENTS } from '@app/services/tpa.service';
import { UnreadService } from '@app/services/unread.service';
import { UtilService } from '@app/services/util.service';
import { consentTo, openChanges, pageToDecide, taskOfChange, taskOfDocument, verbOf } from '@app/tpa/consent-on';
import { DeliveryNoteListPage } from '@app/vemo/delivery-note/delivery-note-list/delivery-note-list.page';
import type { OrderAnswer } from './order-otp/order-otp.component';
import { BaseModule } from '@app/ui/base.module';
import { ListEndComponent } from '@app/ui/list-end.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { SwitchComponent } from '@app/ui/switch.component';
import { TaskComponent } from '@app/ui/task.component';

type Task = OrderDocumentRecord & { isMarked?: boolean };

/** How long the lists wait for one that is silent, in milliseconds. */
const PATIENCE = 3500;

/** What the business has to answer: trade documents and deliveries. Sales orders can be answered several at once. */
@Component({
  selector: 'app-pending-tasks',
  imports: [BaseModule, DeliveryNoteListPage, ListEndComponent, RefreshComponent, SearchFieldComponent, SwitchComponent, TaskComponent],
  templateUrl: './pending-tasks.page.html',
  styleUrl: './pending-tasks.page.scss',
})
export class PendingTasksPage {
  private readonly tpa = inject(TpaService);
  private readonly phone = inject(CodePhone);
  private readonly util = inject(UtilService);
  private readonly overlays = inject(Overlays);
  private readonly nav = inject(NavController);
  private readonly unread = inject(UnreadService);

  readonly deliveries = viewChild(DeliveryNoteListPage);

  readonly organization = storage.record('organization');
  readonly isMultipleAcceptance = signal(false);
  readonly orderLists = new PagedList<Task>(page => this.getOrderList(page), 30);
  readonly changes = new WholeList<OrderAmendmentRecord>(() => this.tpa.openAmendmentList().pipe(map(openChanges)));

  /** What stands in the search box. */
  readonly search = signal('');
  readonly typed = new Subject<string>();

  /** There is more than one order that could be answered with others. A search doesn't change that. */
  readonly hasSeveral = linkedSignal<boolean | undefined, boolean>({
    source: () => (this.orderLists.state() === 'ready' && this.isWhole ? this.findSeveral() : undefined),
    computation: (hasSeveral, before) => hasSeveral ?? before?.value ?? false,
  });

  /** Nobody waits any more for what is still silent. */
  private readonly isLate = signal(false);
  /** All lists have come, so nothing moves any more. */
  readonly isKnown = onceThere(
    // Deliveries that were there last time keep a place for themselves, but not of the size that they turn out to need.
    () => this.isLate() || this.lists.every(list => list && list.state() !== 'first'),
  );

  constructor() {
    silent(PATIENCE)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.giveUp());
    this.typed.pipe(debounceTime(1000), takeUntilDestroyed()).subscribe(text => this.applyFilter(text));
    effect(() => this.count());
  }
  /** What was answered on the page of its order waits no longer. */
  ionViewWillEnter(): void {
    for (const list of [this.changes, this.deliveries()?.deliveryNoteList]) if (list?.state() === 'ready') list.renew();
  }
  /** What stands above the orders would move them if it came later: it is there to be asked for again. */
  private giveUp(): void {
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
  /** Neither searched nor narrowed to what can be answered together. */
  private get isWhole(): boolean {
    return !this.orderLists.search() && !this.isMultipleAcceptance();
  }
  private count(): void {
    const deliveries = this.deliveries();
    if (!deliveries || !this.isWhole || !this.lists.every(list => list?.state() === 'ready')) return;
    const count = this.orderLists.count() + this.changes.count() + deliveries.count;
    if (count !== this.unread.tasks()) this.unread.countTasks(count);
  }

  private findSeveral(): boolean {
    const rows = this.orderLists.rows();
    const orders = rows.filter(({ documentType, documentStatus }) => documentType === 'SO' && documentStatus === 'Initialized');
    // Others may be among those that haven't loaded yet.
    return orders.length > 1 || rows.length < this.orderLists.count();
  }

  private getOrderList(page: { skip: number; limit: number; search: string }) {
    // Those of a list that is read again stay marked.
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
  /** From the start, in smaller pages: whoever answers several reads each of them. */
  getFilteredSO(): void {
    this.orderLists.limit = 20;
    this.orderLists.restart();
  }
  doRefresh(): void {
    this.orderLists.renew();
    this.changes.renew();
    this.deliveries()?.deliveryNoteList.restart();
  }

  /** Tasks that may be there, though nobody can say so; the deliveries mostly say it themselves. */
  get missed(): WholeList<unknown>[] {
    if (!this.isWhole) return [];
    const { changes } = this;
    const deliveries = this.deliveries();
    const lists = deliveries?.isShown === false ? [changes, deliveries.deliveryNoteList] : [changes];
    return lists.filter(list => list.state() === 'failed');
  }
  retry(): void {
    for (const list of this.missed) list.restart();
    if (this.orderLists.state() === 'failed') this.orderLists.retry();
  }

  /** An emptied box keeps the search before, so that nothing loads between two searches. */
  applyFilter(text: string): void {
    if (text.trim() && text !== this.orderLists.search()) this.searchFor(text);
  }
  showAll(): void {
    this.search.set('');
    this.typed.next(''); // What was typed last doesn't come after all.
    this.searchFor('');
  }
  private searchFor(text: string): void {
    this.orderLists.search.set(text);
    this.orderLists.restart();
  }

  readonly taskOfDocument = taskOfDocument;
  readonly verbOf = verbOf;
  readonly taskOfChange = taskOfChange;
  /** What was proposed of orders that both sides have agreed on. It can't be searched, nor answered with others. */
  get shownChanges(): OrderAmendmentRecord[] {
    const state = this.orderLists.state();
    return !this.isWhole || state === 'first' || state === 'failed' ? [] : this.changes.rows();
  }
  open(task: Task | OrderAmendmentRecord): void {
    if (this.isMultipleAcceptance() && 'id' in task) this.changeCheckBox(task);
    else {
      const page = pageToDecide(task);
      if (page) void this.nav.navigateForward(page);
      else void this.naviagteToGive(task);
    }
  }
  async naviagteToGive(task: Task | OrderAmendmentRecord): Promise<void> {
    await this.overlays.modal('TpaDetailBottomSheetPage', consentTo(task));
    // What was answered there waits no longer.
    this.doRefresh();
  }

  // Several at once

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

  async acceptSelected(actionType: OrderAnswer['actionType']): Promise<void> {
    const { selectedOrders } = this;
    // Only a yes takes a code.
    if (actionType === 'Accepted' && !(await this.phone.isKnown())) return;
    const data: OrderAnswer = { triggeredEmailId: storage.text('sign_up') ?? '', actionType, selectedOrders };
    const answer = await this.overlays.dialog('OrderOtpComponent', data);
    // A colleague may have answered one of them, which then waits no longer.
    if (!answer) return this.orderLists.renew();
    this.getFilteredSO();
    if (answer === 'unknown') return;
    const { length: count } = selectedOrders;
    void this.util.presentToast(translate(actionType === 'Accepted' ? 'count-approved' : 'count-rejected', { count }));
  }
}
