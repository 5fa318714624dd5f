import { Component, inject, type OnDestroy, signal } from '@angular/core';
import { finalize, map, type Observable, Subscription, switchMap, tap } from 'rxjs';
import { orElse } from '@app/core/pending-request';
import { WholeList } from '@app/core/whole-list';
import type { OrderAmendmentRecord, OrderDocumentRecord, OrderListQuery } from '@app/records/orders';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { TpaService } from '@app/services/tpa.service';
import { TaskComponent, taskOf } from '@app/ui/task.component';
import { TaskCards } from '@app/ui/task-cards';
import { consentInputs, openChanges, taskOfChange } from '../consent-tasks';
import { CardStripComponent } from '@app/ui/card-strip.component';
import { PipeModule } from '@app/pipe.module';

const PAGE = 'Give Consent Detail Page';
/** The filter used when the server's own doesn't arrive in time. */
const NEW_ORDERS: OrderListQuery = { skip: 0, limit: 10, documentType: ['SO', 'PO'], documentStatus: ['Initialized'] };

/** Cards on the home page: the trade documents and order changes that wait for the business's consent. */
@Component({
  selector: 'app-tpa-list',
  imports: [CardStripComponent, PipeModule, TaskComponent],
  templateUrl: './tpa-list.component.html',
})
export class TpaListComponent extends TaskCards implements OnDestroy {
  private readonly tpa = inject(TpaService);
  private readonly _aws = inject(AwsEventService);

  protected readonly name = 'consents';
  /** The server's filter for the documents of this list. */
  tpaStatusConfigList?: OrderListQuery;
  /** `TaskCards` starts the loading, and only for businesses: guests have no trade documents. */
  readonly tpaLists = new WholeList<OrderDocumentRecord>(() => this.getTPAStatusConfig()).waitForRestart();
  readonly amendmentDataList = signal<OrderAmendmentRecord[]>([]);
  private amendments = Subscription.EMPTY;
  private readonly areChangesComing = signal(false);

  ngOnDestroy(): void {
    this.amendments.unsubscribe();
  }

  protected get list() {
    return this.tpaLists;
  }
  override get count(): number {
    return this.tpaLists.rows().length + this.changes.length;
  }

  /** The changes are listed below the documents, so they show only after these have loaded. */
  get changes(): OrderAmendmentRecord[] {
    return this.tpaLists.state() === 'first' ? [] : this.amendmentDataList();
  }
  override get hasContent(): boolean | undefined {
    return this.count || !this.areChangesComing() ? super.hasContent : undefined;
  }

  getTPAStatusConfig(): Observable<OrderDocumentRecord[]> {
    this.getOpenAmendmentList();
    return orElse(this.tpa.tpaStatusConfig('home-page-order-filter'), { value: NEW_ORDERS }, 2000).pipe(
      tap(({ value }) => (this.tpaStatusConfigList = value)),
      switchMap(() => this.getOrderList()),
    );
  }
  private getOrderList(): Observable<OrderDocumentRecord[]> {
    return this.tpa.getOrderList({ ...this.tpaStatusConfigList }).pipe(map(({ data }) => data ?? []));
  }
  /** The documents show even if this request fails. */
  getOpenAmendmentList(): void {
    this.amendments.unsubscribe();
    this.areChangesComing.set(true);
    this.amendments = this.tpa
      .openAmendmentList()
      .pipe(finalize(() => this.areChangesComing.set(false)))
      .subscribe({ next: answer => this.amendmentDataList.set(openChanges(answer)), error: () => undefined });
  }

  readonly taskOf = taskOf;
  readonly taskOfChange = taskOfChange;

  /** Opens the sheet in which the user reads and accepts the document or the change. */
  naviagteToGive(kind: 'amendment', entry: OrderAmendmentRecord): Promise<void>;
  naviagteToGive(kind: 'document', entry: OrderDocumentRecord): Promise<void>;
  async naviagteToGive(_kind: string, entry: OrderAmendmentRecord | OrderDocumentRecord): Promise<void> {
    this._aws.triggerTraderEvent(TraderEventType.Give_consent, { sourcePage: PAGE, buttonName: 'Give Consent' });
    const isAnswered = await this.open('id' in entry ? entry.id : undefined, 'TpaDetailBottomSheetPage', consentInputs(entry));
    if (isAnswered) this.amendmentDataList.update(changes => changes.filter(change => change !== entry));
  }
}
