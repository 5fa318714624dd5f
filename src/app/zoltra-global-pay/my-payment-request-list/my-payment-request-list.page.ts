import { Component, inject } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { storage } from '@app/core/storage';
import { routingURL } from '@app/services/routing-navigation.modal';
import { whenMoneyMoves } from '@app/services/util.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { newestQuery } from '../history-query';
import { BaseModule } from '@app/ui/base.module';
import { RequestRowComponent } from '../request-row.component';
import { RouterLink } from '@angular/router';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
import { TileComponent } from '@app/ui/tile.component';

/** The open payment requests to the business, at most 100, the latest first. */
@Component({
  selector: 'app-my-payment-request-list',
  imports: [BaseModule, RequestRowComponent, RouterLink, TileComponent],
  styles: `
    .tinted {
      --zg-page: #a5ec8b;
    }
    .list button {
      align-items: flex-start;
    }
  `,
  template: `
    <app-head class="tinted" [title]="'requests-to-pay' | notTranslate" [fallbackPage]="fallbackPage" />
    <ion-content>
      @if (paymentLists.value()?.length) {
        <div class="sec list">
          @for (request of paymentLists.value(); track request.id) {
            <button type="button" (click)="navigateToPayMoneyPage(request.id)">
              <app-tile [name]="request.createdOrgName" />
              <app-request-row [request]="request" [currency]="currency" />
            </button>
          }
        </div>
      } @else if (paymentLists.value()) {
        <app-empty icon="receipt-outline" [title]="'nobody-waits-for-money' | notTranslate">
          <a class="btn line" [routerLink]="'/' + fallbackPage">{{ 'back-to-wallet' | notTranslate }}</a>
        </app-empty>
      } @else {
        <app-awaited [record]="paymentLists" />
      }
    </ion-content>
  `,
})
export class MyPaymentRequestListPage {
  private readonly pay = inject(ZoltraPayService);
  private readonly nav = inject(NavController);
  readonly fallbackPage = routingURL.VirtualAccountDetailPage;

  readonly currency = storage.record('organization')?.organization_currency?.currency_code;
  readonly paymentLists = new LoadedRecord(() => this.getPendingPayments());

  constructor() {
    whenMoneyMoves(() => this.paymentLists.restart());
  }

  getPendingPayments() {
    // This request expects "2027-01-03", while the transaction history expects "2027-1-3".
    const toDate = newestQuery()
      .toDate.split('-')
      .map(part => part.padStart(2, '0'))
      .join('-');
    const query = { fromDate: '1970-01-01', toDate, pageSize: 100, pageNo: 1, latestFirst: true, statusIn: 'REQUESTED' };
    return this.pay.getPendingPaymentList(query).pipe(map(({ data }) => data ?? []));
  }
  navigateToPayMoneyPage(id: number): void {
    void this.nav.navigateForward([`/${routingURL.PayMoneyPaymentDetailsPage}`, id]);
  }
}
