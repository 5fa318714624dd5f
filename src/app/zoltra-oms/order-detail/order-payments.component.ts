import { Component, input, output } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { shortDay } from '@app/core/dates';
import type { OrderPayment } from '@app/records/orders';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { MoneyComponent } from '@app/ui/money.component';
import { StatusComponent } from '@app/ui/status.component';
import { orderPaymentStatus, type Side } from '../order-sides';
import { dayPaid } from './order-progress';

/** Payments of an order, each of which leads to its own page. */
@Component({
  selector: 'app-order-payments',
  imports: [IonIcon, MoneyComponent, NotTranslatePipe, StatusComponent],
  host: { class: 'list' },
  styleUrl: './ends.scss',
  template: `
    @for (payment of payments(); track payment.id) {
      @let status = statusOf(payment, side());
      <button type="button" (click)="opened.emit(payment)">
        <span class="grow">
          <span class="ends">
            <b>{{ payment.paymentModeName ?? payment.transactionType | notTranslate }}</b>
            <app-money [amount]="payment.amount" [currency]="payment.currencyCode" />
          </span>
          <span class="ends">
            <app-status [tone]="status.tone">{{ status.word | notTranslate }}</app-status>
            <small>{{ dayOf(payment) }}</small>
          </span>
        </span>
        <ion-icon name="chevron-forward-outline" class="s go-i" aria-hidden="true" />
      </button>
    }
  `,
})
export class OrderPaymentsComponent {
  readonly payments = input.required<readonly OrderPayment[]>();
  readonly side = input.required<Side>();
  readonly opened = output<OrderPayment>();

  readonly statusOf = orderPaymentStatus;
  dayOf(payment: OrderPayment): string {
    return shortDay(dayPaid(payment));
  }
}
