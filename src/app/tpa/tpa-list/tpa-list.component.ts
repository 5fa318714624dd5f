import { Component, inject, type OnDestroy, signal } from '@angular/core';
import { finalize, map, type Observable, Subscription, switchMap, tap } from 'rxjs';
import { orElse } from '@app/core/patience';
import { WholeList } from '@app/core/whole-list';
import type { OrderAmendmentRecord, OrderDocumentRecord, OrderListQuery } from '@app/records/orders';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { TpaService } from '@app/services/tpa.service';
import { TaskComponent, taskOf } from '@app/ui/task.component';
import { WaitingCards } from '@app/ui/waiting-cards';
import { consentTo, openChanges, taskOfChange } from '../consent-on';
import { CardStripComponent } from '@app/ui/card-strip.component';
import { PipeModule } from '@app/pipe.module';

const PAGE = 'Give Consent Detail Page';
/** What shows where the platform doesn't say soon what it wants shown. */
const NEW_ORDERS: OrderListQuery = { skip: 0, limit: 10, documentType: ['SO', 'PO'], documentStatus: ['Initialized'] };

/** Trade documents and changes of orders that wait for the consent of the business. */
@Component({
  selector: 'app-tpa-list',
  imports: [CardStripComponent, PipeModule, TaskComponent],
  templateUrl: './tpa-list.component.html',
})
export class TpaListComponent extends WaitingCards implements OnDestroy {
  private readonly tpa = inject(TpaService);
  private readonly _aws = inject(AwsEventService);

  protected readonly name = 'consents';
  /** Which documents the platform wants shown here. */
  tpaStatusConfigList?: OrderListQuery;
  /** Only businesses have any. */
  readonly tpaLists = new WholeList<OrderDocumentRecord>(() => this.getTPAStatusConfig()).later();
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

  /** They stand behind the documents, so they wait for them. */
  get changes(): OrderAmendmentRecord[] {
    return this.tpaLists.state() === 'first' ? [] : this.amendmentDataList();
  }
  override get shows(): boolean | undefined {
    return this.count || !this.areChangesComing() ? super.shows : undefined;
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
  /** The documents show without them too. */
  getOpenAmendmentList(): void {
    this.amendments.unsubscribe();
    this.areChangesComing.set(true);
    this.amendments = this.tpa
      .openAmendmentList()
      .pipe(finalize(() => this.areChangesComing.set(false)))
      .subscribe({ next: answer => this.amendmentDataList.set(openChanges(answer)), error: () => undefined });
  }

  readonly taskOf = taskOf;
  readonly changeOf = taskOfChange;

  naviagteToGive(kind: 'amendment', entry: OrderAmendmentRecord): void;
  naviagteToGive(kind: 'document', entry: OrderDocumentRecord): void;
  naviagteToGive(_kind: string, entry: OrderAmendmentRecord | OrderDocumentRecord): void {
    this._aws.triggerTraderEvent(TraderEventType.Give_consent, { sourcePage: PAGE, buttonName: 'Give Consent' });
    void this.open('id' in entry ? entry.id : undefined, 'TpaDetailBottomSheetPage', consentTo(entry));
  }
}
