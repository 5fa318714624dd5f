import { Component, inject, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { PagedList } from '@app/core/paged-list';
import type { OrderDocumentRecord } from '@app/records/orders';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { routingURL } from '@app/services/routing-navigation.modal';
import { TpaService } from '@app/services/tpa.service';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { TaskComponent, taskOf } from '@app/ui/task.component';
import { RouterLink } from '@angular/router';

const PAGE = 'Document List Page';

/** The sales orders of the business, each with a link to its shipping documents. */
@Component({
  selector: 'app-documents-list',
  imports: [BaseModule, ListFrameComponent, RefreshComponent, RouterLink, SearchFieldComponent, TaskComponent],
  styles: `
    .sec {
      padding-top: 4px;
    }
    .chip {
      margin-top: 10px;
    }
  `,
  template: `
    <app-head [title]="'papers-of-shipments' | notTranslate" [fallbackPage]="transactionsPage" />
    <div class="over-list">
      <app-search-field [(text)]="search" [placeholder]="'search-documents' | notTranslate" (textChange)="applyFilter($event)" />
      @if (list.search() && !search().trim()) {
        <button class="chip on" type="button" (click)="showAll()">
          {{ list.search() }}<ion-icon name="close-outline" class="xs" aria-hidden="true" />
        </button>
      }
    </div>
    <ion-content>
      <app-refresh (pulled)="doRefresh()" />
      <app-list-frame
        icon="boat-outline"
        [list]="list"
        [emptyTitle]="'no-sales-yet' | notTranslate"
        [emptyText]="'no-sales-yet-text' | notTranslate"
        [errorTitle]="'documents-failed' | notTranslate"
      >
        <div class="sec list">
          @for (order of list.rows(); track order.id) {
            @if (order.hasShipmentDocuments !== false) {
              <button type="button" (click)="viewDocumentsEvent(order); naviagteToDetail(order.orderId)">
                <app-task class="grow" [task]="taskOf(order)" [actionText]="'view-documents' | notTranslate" />
              </button>
            } @else {
              <div>
                <span class="grow">
                  <app-task [task]="taskOf(order)" />
                  <small>{{ 'no-papers-yet' | notTranslate }}</small>
                </span>
              </div>
            }
          }
        </div>
        <a class="btn" [routerLink]="'/' + ordersPage">{{ 'see-your-orders' | notTranslate }}</a>
      </app-list-frame>
    </ion-content>
  `,
})
export class DocumentsListPage {
  private readonly tpa = inject(TpaService);
  private readonly nav = inject(NavController);
  private readonly _aws = inject(AwsEventService);

  readonly ordersPage = routingURL.OmsMyOrderListPage;
  readonly transactionsPage = `${routingURL.TransactionsPage}/Sale`;
  readonly taskOf = taskOf;
  /** The text in the search box. */
  readonly search = signal('');
  readonly list = new PagedList<OrderDocumentRecord>(part => this.tpa.getOrderList({ ...part, documentType: ['SO'] }), 30);

  /** Ignores an empty box, so that the list doesn't reload while the user replaces one search with another. */
  applyFilter(text: string): void {
    if (text.trim() && text !== this.list.search()) this.searchFor(text);
  }
  showAll(): void {
    this.search.set('');
    this.searchFor('');
  }
  private searchFor(text: string): void {
    this.list.search.set(text);
    this.list.restart();
  }
  doRefresh(): void {
    this.list.restart();
  }

  viewDocumentsEvent({ docNumber: orderID }: OrderDocumentRecord): void {
    this._aws.triggerTraderEvent(TraderEventType.View_documents, { buttonName: 'Tap On View Documents', sourcePage: PAGE, orderID });
  }
  naviagteToDetail(orderId: number): void {
    void this.nav.navigateForward([`/${routingURL.ViewDocumentsPage}`, orderId]);
  }
}
