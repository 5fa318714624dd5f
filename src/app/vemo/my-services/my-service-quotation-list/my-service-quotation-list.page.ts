import { Component, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { map } from 'rxjs';
import { PagedList } from '@app/core/paged-list';
import { translate } from '@app/core/words';
import type { ServiceQuoteRecord } from '@app/records/services';
import { OrdersService } from '@app/services/orders.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { QuoteNavigation } from '../quote-navigation';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { QuoteRowComponent } from '../quote-row.component';
import { RefreshComponent } from '@app/ui/refresh.component';

/** All quotes for a service request: the booked one first, then the cheapest. */
@Component({
  selector: 'app-my-service-quotation-list',
  imports: [BaseModule, ListFrameComponent, QuoteRowComponent, RefreshComponent],
  template: `<app-head [title]="title" [fallbackPage]="fallbackPage" />
    <ion-content>
      <app-refresh (pulled)="list.restart()" />
      <app-list-frame
        [list]="list"
        icon="document-text-outline"
        [emptyTitle]="'no-quotes-yet' | notTranslate"
        [errorTitle]="'quotes-did-not-load' | notTranslate"
      >
        <div class="list sec">
          @for (quote of list.rows(); track quote.quotation_id._id) {
            <app-quote-row [quote]="quote" (opened)="navigation.viewQuotations(quote)" (contacts)="navigation.openVendorDetail(quote)" />
          }
        </div>
      </app-list-frame>
    </ion-content>`,
})
export class MyServiceQuotationListPage {
  private readonly orders = inject(OrdersService);
  private readonly service_id = inject(ActivatedRoute).snapshot.paramMap.get('service_id') ?? '';

  readonly navigation = new QuoteNavigation('My Service Quotation List');
  readonly fallbackPage = routingURL.MyServiceListPage;
  readonly list = new PagedList<ServiceQuoteRecord>(
    ({ skip, limit }) =>
      this.orders.getQuotationList(this.service_id, { skip, limit }).pipe(map(({ services, count }) => ({ data: services, count }))),
    20,
  );

  get title(): string {
    const count = this.list.count();
    return count ? translate('count-quotes', { count }) : translate('quotes');
  }
}
