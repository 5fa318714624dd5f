import { Component, inject, Input, type OnChanges, type OnDestroy, type OnInit, type SimpleChanges } from '@angular/core';
import { map, type Observable, Subscription, switchMap, tap } from 'rxjs';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { WholeList } from '@app/core/whole-list';
import type { OrderAmendmentRecord, OrderDocumentRecord, OrderListQuery } from '@app/records/orders';
import { AwsEventService, NOBODY } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { TpaService } from '@app/services/tpa.service';

const PAGE = 'Give Consent Detail Page';

/** Trade documents and changes of orders that wait for the consent of the business. Without any it takes no room. */
@Component({
  selector: 'app-tpa-list',
  standalone: false,
  host: { '[class.sec]': 'isShown' },
  templateUrl: './tpa-list.component.html',
})
export class TpaListComponent implements OnChanges, OnInit, OnDestroy {
  private readonly tpa = inject(TpaService);
  private readonly overlays = inject(Overlays);
  private readonly _aws = inject(AwsEventService);

  /** Turns false while the page around it refreshes. Back at true it loads again; what it shows stays until then. */
  @Input() isCurrent = true;

  readonly snOrgProfile = storage.record('sn-org-profile');
  /** Which documents the platform wants shown here. */
  tpaStatusConfigList?: OrderListQuery;
  readonly tpaLists = new WholeList<OrderDocumentRecord>(() => this.getTPAStatusConfig());
  amendmentDataList: OrderAmendmentRecord[] = [];
  private amendments = Subscription.EMPTY;

  ngOnChanges({ isCurrent }: SimpleChanges): void {
    if (!isCurrent.firstChange && this.isCurrent) this.ngOnInit();
  }
  ngOnInit(): void {
    if (storage.has('organization')) this.tpaLists.restart();
  }
  ngOnDestroy(): void {
    this.tpaLists.stop();
    this.amendments.unsubscribe();
  }

  get count(): number {
    return this.tpaLists.rows.length + this.amendmentDataList.length;
  }
  get isShown(): boolean {
    return this.count > 0 || this.tpaLists.state === 'failed';
  }

  getTPAStatusConfig(): Observable<OrderDocumentRecord[]> {
    return this.tpa.tpaStatusConfig('home-page-order-filter').pipe(
      tap(({ value }) => (this.tpaStatusConfigList = value)),
      switchMap(() => this.getOrderList()),
    );
  }
  private getOrderList(): Observable<OrderDocumentRecord[]> {
    return this.tpa.getOrderList({ ...this.tpaStatusConfigList }).pipe(
      map(({ data }) => data ?? []),
      tap(() => this.getOpenAmendmentList()),
    );
  }
  /** The documents show without them too. */
  getOpenAmendmentList(): void {
    this.amendments.unsubscribe();
    this.amendments = this.tpa.openAmendmentList().subscribe({
      next: ({ data }) => {
        const isOpen = ({ Order }: OrderAmendmentRecord) =>
          Order.orderCategory === 'Trade Agreement' && ['Initialized', 'Confirmed'].includes(Order.documentStatus);
        this.amendmentDataList = (data ?? []).filter(isOpen).reverse();
      },
      error: () => undefined,
    });
  }

  getProductName({ products }: OrderDocumentRecord): string {
    return products?.[0]?.itemName ?? '-';
  }

  numberOf({ Order }: OrderAmendmentRecord): string {
    return translate('order-with-number', { number: Order.orderId });
  }

  naviagteToGive(kind: 'amendment', entry: OrderAmendmentRecord): void;
  naviagteToGive(kind: 'document', entry: OrderDocumentRecord): void;
  naviagteToGive(_kind: string, entry: OrderAmendmentRecord | OrderDocumentRecord): void {
    const details = { sourcePage: PAGE, buttonName: 'Give Consent', sourceTraderType: this.snOrgProfile?.trader_type };
    this._aws.triggerTraderEvent(TraderEventType.Give_consent, details, undefined, PAGE, NOBODY);
    void this.overlays.modal('TpaDetailBottomSheetPage', { tpaOrderId: consentOn(entry) });
  }
}

/** Changes, and the second half of an order that ships elsewhere, are agreed to on the order they belong to. */
function consentOn(entry: OrderAmendmentRecord | OrderDocumentRecord): number {
  if ('Order' in entry) return entry.Order.parentOrderId || entry.Order.orderId;
  return (entry.orderSubType === 'Bill to ship Order' && entry.parentOrderId) || entry.id;
}
