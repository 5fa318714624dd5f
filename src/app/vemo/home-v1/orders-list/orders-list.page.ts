import { Component, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { Overlays } from '@app/core/overlays';
import { PagedList } from '@app/core/paged-list';
import type { OrderDocumentRecord } from '@app/records/orders';
import { routingURL } from '@app/services/routing-navigation.modal';
import { TpaService } from '@app/services/tpa.service';
import { orderOf } from '@app/tpa/consent-tasks';
import { DOCUMENT_KINDS } from '@app/tpa/document-kinds';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { TaskComponent, taskOf } from '@app/ui/task.component';
/** The statuses of the documents in each tab. */
const TABS = {
  Active: ['Confirmed'],
  Closed: ['Cancelled', 'Expired', 'Closed', 'Rejected'],
};
type TabName = keyof typeof TABS;

/** Filters for how an order is paid or insured. */
const FILTERS = [
  { name: 'Non PG', value: 'Non-PG Order' },
  { name: 'BNPL', value: 'BNPL ORDER' },
  { name: 'PDC', value: 'PDC Order' },
  { name: 'Insurance', value: 'Trade Insurance' },
];

/** All trade documents of one kind, such as invoices or purchase orders. */
@Component({
  selector: 'app-orders-list',
  imports: [BaseModule, ListFrameComponent, RefreshComponent, SearchFieldComponent, TaskComponent],
  styles: `
    app-search-field {
      margin: 4px 16px 8px;
    }
    .sec {
      padding-top: 0;
    }
  `,
  template: `
    <app-head [title]="configSelected?.tittle ?? 'documents' | notTranslate" [fallbackPage]="transactionsPage" />
    <ion-content>
      <app-refresh (pulled)="doRefresh()" />
      <app-search-field
        [text]="list.search()"
        [placeholder]="'search-documents' | notTranslate"
        (textChange)="onSearchInputChange($event)"
      />
      <div class="tabs" role="tablist">
        @for (name of tabs; track name) {
          <button [appTab]="!isEveryStatus() && activeTab() === name" (click)="onTabClick(name)">
            {{ 'documents-' + name | notTranslate }}
          </button>
        }
      </div>
      <div class="chips">
        @for (filter of filters; track filter.value) {
          @let isOn = activeFilter().includes(filter.value);
          <button class="chip" type="button" [class.on]="isOn" [attr.aria-pressed]="isOn" (click)="onSelectionFilter(filter.value)">
            {{ filter.name | notTranslate }}
            @if (isOn) {
              <ion-icon name="close-outline" class="xs" aria-hidden="true" />
            }
          </button>
        }
      </div>
      @let isNarrowed = activeFilter().length > 0;
      <app-list-frame
        icon="documents-outline"
        [list]="list"
        [isFiltered]="isNarrowed"
        [emptyTitle]="(isNarrowed ? 'no-documents-like-this' : 'no-documents-' + activeTab()) | notTranslate"
        [emptyText]="(isNarrowed ? 'no-documents-like-this-text' : 'no-documents-text') | notTranslate"
        [errorTitle]="'documents-failed' | notTranslate"
      >
        <div class="sec list">
          @for (document of list.rows(); track document.id) {
            <button type="button" (click)="naviagteToDetail(document)"><app-task class="grow" [task]="taskOf(document)" /></button>
          }
        </div>
        @if (isNarrowed || list.search()) {
          <button class="btn line" type="button" (click)="showAll()">{{ 'show-all-documents' | notTranslate }}</button>
        }
      </app-list-frame>
    </ion-content>
  `,
})
export class OrdersListPage {
  private readonly tpa = inject(TpaService);
  private readonly overlays = inject(Overlays);
  private readonly params = inject(ActivatedRoute).snapshot.paramMap;

  readonly type = this.params.get('type') ?? '';
  readonly subtype = this.params.get('subtype') ?? '';
  readonly transactionsPage = `${routingURL.TransactionsPage}/${this.type === 'Sale' ? 'Sale' : 'Purchase'}`;
  /** The kind of documents that the list shows, or the kinds that it shows together. */
  readonly configSelected = DOCUMENT_KINDS.find(({ type }) => type === this.subtype);
  readonly tabs = Object.keys(TABS) as TabName[];
  readonly filters = FILTERS;
  readonly taskOf = taskOf;

  readonly activeTab = signal<TabName>('Active');
  /** A search covers documents of every status, also those outside both tabs, until the user taps a tab. */
  readonly isEveryStatus = signal(false);
  /** The list shows documents that match any of these. */
  readonly activeFilter = signal<string[]>([]);
  readonly list = new PagedList<OrderDocumentRecord>(
    part =>
      this.tpa.getOrderList({
        ...part,
        documentType: this.subtype.split(','),
        documentStatus: this.isEveryStatus() ? undefined : TABS[this.activeTab()],
        orderSubType: this.activeFilter(),
      }),
    10,
  );

  onSearchInputChange(text: string): void {
    const isNewSearch = !!text && !this.list.search();
    if (isNewSearch) this.isEveryStatus.set(true);
    else if (!text) this.isEveryStatus.set(false);
    this.list.searchFor(text);
  }
  onTabClick(name: TabName): void {
    this.isEveryStatus.set(false);
    this.activeTab.set(name);
    this.list.restart();
  }
  onSelectionFilter(value: string): void {
    this.activeFilter.update(all => (all.includes(value) ? all.filter(other => other !== value) : [...all, value]));
    this.list.restart();
  }
  showAll(): void {
    this.activeFilter.set([]);
    this.isEveryStatus.set(false);
    this.list.search.set('');
    this.list.restart();
  }
  doRefresh(): void {
    this.list.restart();
  }

  async naviagteToDetail(document: OrderDocumentRecord): Promise<void> {
    const inputs = { tpaOrderId: document.orderId, subType: document.documentType, order: orderOf(document) };
    await this.overlays.modal('TpaDetailBottomSheetPage', inputs);
    // The user may have answered the document there, which changes its status.
    this.list.reload();
  }
}
