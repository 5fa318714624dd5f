import { Component, inject } from '@angular/core';
import { fullDate } from '@app/core/dates';
import { PagedList } from '@app/core/paged-list';
import type { MadePayment } from '@app/records/orders';
import { PaymentService } from '@app/services/payment.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { MoneyComponent } from '@app/ui/money.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { StatusComponent } from '@app/ui/status.component';
import { isReceived, partiesOf, paymentStatusOf } from '../payment-status';

/** All payments of the business for its orders, including failed ones, the latest first. */
@Component({
  selector: 'app-payments-transaction-list',
  imports: [BaseModule, ListFrameComponent, MoneyComponent, RefreshComponent, StatusComponent],
  styles: `
    li {
      flex-wrap: wrap;
      gap: 4px 12px;
    }
    .grow {
      flex-basis: 180px;
    }
    .sum {
      margin-inline-start: auto;
      text-align: end;
    }
  `,
  template: `
    <app-head [title]="'your-payments' | notTranslate" [fallbackPage]="fallbackPage" />
    <ion-content>
      <app-refresh (pulled)="payments.restart()" />
      <app-list-frame [list]="payments" icon="card-outline" [emptyTitle]="'no-payments-yet' | notTranslate">
        <ul class="sec list">
          @for (payment of payments.rows(); track payment.id) {
            @let status = statusOf(payment.paymentStatus);
            <li>
              <span class="grow">
                <b>{{ partiesOf(payment) }}</b>
                <small>{{ payment.paymentModeName ?? '' | notTranslate }}</small>
                @if (status.tone !== 'good') {
                  <app-status [tone]="status.tone">{{ status.word | notTranslate }}</app-status>
                }
              </span>
              <span class="sum">
                <b><app-money [amount]="isPaidOut(payment) ? -payment.amount : payment.amount" [currency]="payment.currencyCode" /></b>
                <small>{{ dayOf(payment.paymentDate) }}</small>
              </span>
            </li>
          }
        </ul>
      </app-list-frame>
    </ion-content>
  `,
})
export class PaymentsTransactionListPage {
  private readonly service = inject(PaymentService);
  readonly fallbackPage = routingURL.PaymentsListPage;
  readonly statusOf = paymentStatusOf;
  readonly partiesOf = partiesOf;
  readonly dayOf = fullDate;
  readonly isPaidOut = (payment: MadePayment) => paymentStatusOf(payment.paymentStatus).tone !== 'bad' && !isReceived(payment);
  readonly payments = new PagedList<MadePayment>(({ skip, limit }) => this.service.getPaymentReceivedList({ skip, limit }), 10);
}
