import { Component, inject, type OnInit, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Latest } from '@app/core/latest';
import { storage } from '@app/core/storage';
import { whenShownAgain } from '@app/core/shown-again';
import { BAR } from '@app/device/status-bar';
import type { CashTransaction } from '@app/records/wallet';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UtilService } from '@app/services/util.service';
import { ZoltraPayService } from '@app/services/zoltra-pay.service';
import { historyQuery } from '../history-query';
import { BaseModule } from '@app/ui/base.module';
import { RequestRowComponent } from '../request-row.component';
import { RouterLink } from '@angular/router';
import { TileComponent } from '@app/ui/tile.component';

/** Everybody who still wants to be paid, the latest request first. */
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
    <app-head class="tinted" [title]="'requests-to-pay' | notTranslate" [home]="home" />
    <ion-content>
      @if (error() && paymentLists()) {
        <p class="sec hint bad" role="alert">{{ 'did-not-load' | notTranslate }}</p>
      }
      @if (paymentLists()?.length) {
        <div class="sec list">
          @for (request of paymentLists(); track request.id) {
            <button type="button" (click)="navigateToPayMoneyPage(request.id)">
              <app-tile [name]="request.createdOrgName" />
              <app-request-row [request]="request" [currency]="currency" />
            </button>
          }
        </div>
      } @else if (paymentLists()) {
        <app-empty icon="receipt-outline" [title]="'nobody-waits-for-money' | notTranslate">
          <a class="btn line" [routerLink]="'/' + home">{{ 'back-to-wallet' | notTranslate }}</a>
        </app-empty>
      } @else if (error()) {
        <app-error [error]="error()" (retry)="getPendingPayments()" />
      } @else {
        <app-skeleton class="sec" [count]="6" />
      }
    </ion-content>
  `,
})
export class MyPaymentRequestListPage implements OnInit {
  private readonly pay = inject(ZoltraPayService);
  private readonly util = inject(UtilService);
  private readonly nav = inject(NavController);
  readonly home = routingURL.VirtualAccountDetailPage;

  readonly currency = storage.record('organization')?.organization_currency?.currency_code;
  readonly paymentLists = signal<CashTransaction[] | undefined>(undefined);
  readonly error = signal<unknown>(undefined);
  private readonly loading = new Latest();

  constructor() {
    // What was paid from here is gone.
    whenShownAgain(() => this.getPendingPayments());
  }
  ngOnInit(): void {
    this.getPendingPayments();
  }
  ionViewWillEnter(): void {
    this.util.getStatusBar(BAR.wallet);
  }

  getPendingPayments(): void {
    this.error.set(undefined);
    this.loading.stop();
    const toDate = historyQuery()
      .toDate.split('-')
      .map(part => part.padStart(2, '0'))
      .join('-');
    const open = { fromDate: '1970-01-01', toDate, pageSize: 100, pageNo: 1, latestFirst: true, statusIn: 'REQUESTED' };
    this.loading.run = this.pay.getPendingPaymentList(open).subscribe({
      next: ({ data }) => this.paymentLists.set(data ?? []),
      error: (failure: unknown) => this.error.set(failure),
    });
  }
  navigateToPayMoneyPage(id: number): void {
    void this.nav.navigateForward([`/${routingURL.PayMoneyPaymentDetailsPage}`, id]);
  }
}
