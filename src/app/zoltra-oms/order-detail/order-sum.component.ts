import { Component, computed, input, output } from '@angular/core';
import { shortDay } from '@app/core/dates';
import { translate } from '@app/core/words';
import type { OmsOrderDetail, OrderPayment } from '@app/records/orders';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { MoneyComponent } from '@app/ui/money.component';
import type { Side } from '../order-sides';
import { OrderPaymentsComponent } from './order-payments.component';
import * as orderStatus from './order-status';
import { dayPaid, howPaid } from './order-progress';

/**
 * What of an order's price has been paid and what is still open. While the whole price is open, it shows only payments to confirm, and
 * notes about a guarantee or an unpaid closure.
 */
@Component({
  selector: 'app-order-sum',
  imports: [MoneyComponent, NotTranslatePipe, OrderPaymentsComponent],
  host: { '[class.sec]': 'hasContent()' },
  styles: `
    .sum {
      > div {
        display: flex;
        flex-wrap: wrap;
        align-items: baseline;
        justify-content: space-between;
        gap: 0 12px;
        padding: 6px 0;
      }
      dt {
        min-width: 0;
        overflow-wrap: anywhere;
        font: var(--zg-t-s);
        color: var(--zg-ink-2);
      }
      dd {
        margin-left: auto;
        text-align: end;
      }
      .t {
        margin-top: 6px;
        padding-top: 10px;
        border-top: 1.5px solid var(--zg-ink);
        dt {
          font: 700 16px/24px var(--zg-font);
          color: var(--zg-ink);
        }
        .money {
          font-size: 22px;
        }
      }
    }
  `,
  template: `
    @let sum = order().order_data;
    <dl class="sum">
      @if (isBalanceChanged() && sum.grandTotal; as total) {
        <div>
          <dt>{{ 'total' | notTranslate }}</dt>
          <dd><app-money [amount]="total" [currency]="sum.currencyCode" /></dd>
        </div>
      }
      @for (payment of orderStatus.acceptedPayments(order()); track payment.id) {
        <div>
          <dt>{{ paidOn(payment) }}</dt>
          <dd><app-money [amount]="payment.amount && -payment.amount" [currency]="payment.currencyCode" /></dd>
        </div>
      }
      @if (isAgreed() && orderStatus.unconfirmedAmount(order(), side()); as amount) {
        <div>
          <dt>{{ 'not-confirmed-yet' | notTranslate }}</dt>
          <dd><app-money [amount]="-amount" [currency]="sum.currencyCode" /></dd>
        </div>
      }
      @if (isBalanceChanged() && !isCovered()) {
        <div class="t">
          <dt>{{ orderStatus.dueLabel(side()) | notTranslate }}</dt>
          <dd>
            @if (sum.paymentDueAmount === undefined) {
              {{ 'not-known' | notTranslate }}
            } @else {
              <app-money [amount]="orderStatus.openAmount(order(), side())" [currency]="sum.currencyCode" />
            }
          </dd>
        </div>
      }
    </dl>
    @if (unconfirmedPayments().length) {
      <app-order-payments [payments]="unconfirmedPayments()" [side]="side()" (opened)="opened.emit($event)" />
    }
    @if (orderStatus.guaranteeText(order(), side()); as text) {
      <p class="hint">{{ text | notTranslate }}</p>
    }
    @if (orderStatus.isClosedUnpaid(order(), side())) {
      <p class="hint">{{ 'closed-unpaid' | notTranslate: { name: orderStatus.partnerOf(order(), side()) } }}</p>
    }
  `,
})
export class OrderSumComponent {
  readonly order = input.required<OmsOrderDetail>();
  readonly side = input.required<Side>();
  readonly opened = output<OrderPayment>();

  readonly orderStatus = orderStatus;
  readonly isAgreed = computed(() => orderStatus.isAgreed(orderStatus.statusOf(this.order(), this.side())));
  /** The open amount is no longer the whole price, or it isn't known. */
  readonly isBalanceChanged = computed(() => {
    const { grandTotal, paymentDueAmount } = this.order().order_data;
    const isWhole = paymentDueAmount !== undefined && orderStatus.openAmount(this.order(), this.side()) === grandTotal;
    return this.isAgreed() && orderStatus.canShowOpenAmount(this.order()) && !isWhole;
  });
  /** Unconfirmed payments cover all that is open. */
  readonly isCovered = computed(() => {
    const [order, side] = [this.order(), this.side()];
    return !orderStatus.openAmount(order, side) && orderStatus.unconfirmedAmount(order, side) > 0;
  });
  readonly hasContent = computed(() => {
    const [order, side] = [this.order(), this.side()];
    return (
      this.isBalanceChanged() ||
      !!this.unconfirmedPayments().length ||
      !!orderStatus.guaranteeText(order, side) ||
      orderStatus.isClosedUnpaid(order, side)
    );
  });
  readonly unconfirmedPayments = computed(() =>
    orderStatus.isTransport(this.order()) ? [] : orderStatus.waitingPayments(this.order(), this.side()).waiting,
  );
  paidOn(payment: OrderPayment): string {
    const [how, date] = [howPaid(payment), shortDay(dayPaid(payment))];
    return how ? `${how} · ${date}` : translate('paid-on', { date });
  }
}
