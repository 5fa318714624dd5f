import { Component, computed, input, output } from '@angular/core';
import { shortDay } from '@app/core/dates';
import { translate } from '@app/core/words';
import type { OmsOrderDetail, OrderPayment } from '@app/records/orders';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { MoneyComponent } from '@app/ui/money.component';
import type { Side } from '../order-sides';
import { OrderPaymentsComponent } from './order-payments.component';
import * as standing from './order-standing';
import { dayPaid, howPaid } from './progress';

/** What of the price of an order has been paid, and what is still open. Nothing as long as that is the whole price. */
@Component({
  selector: 'app-order-sum',
  imports: [MoneyComponent, NotTranslatePipe, OrderPaymentsComponent],
  host: { '[class.sec]': 'isAny()' },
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
      @for (payment of standing.paidOf(order()); track payment.id) {
        <div>
          <dt>{{ paidOn(payment) }}</dt>
          <dd><app-money [amount]="payment.amount && -payment.amount" [currency]="payment.currencyCode" /></dd>
        </div>
      }
      @if (isAgreed() && standing.amountUnderWay(order(), side()); as amount) {
        <div>
          <dt>{{ 'not-confirmed-yet' | notTranslate }}</dt>
          <dd><app-money [amount]="-amount" [currency]="sum.currencyCode" /></dd>
        </div>
      }
      @if (isChanged() && !isUnderWay()) {
        <div class="t">
          <dt>{{ standing.dueName(side()) | notTranslate }}</dt>
          <dd>
            @if (sum.paymentDueAmount === undefined) {
              {{ 'not-known' | notTranslate }}
            } @else {
              <app-money [amount]="standing.openAmount(order(), side())" [currency]="sum.currencyCode" />
            }
          </dd>
        </div>
      }
    </dl>
    @if (waiting().length) {
      <app-order-payments [payments]="waiting()" (opened)="opened.emit($event)" />
    }
    @if (standing.guaranteeText(order(), side()); as text) {
      <p class="hint">{{ text | notTranslate }}</p>
    }
    @if (standing.isClosedUnpaid(order(), side())) {
      <p class="hint">{{ 'closed-unpaid' | notTranslate: { name: standing.partnerOf(order(), side()) } }}</p>
    }
  `,
})
export class OrderSumComponent {
  readonly order = input.required<OmsOrderDetail>();
  readonly side = input.required<Side>();
  /** One of the payments that the other side has yet to confirm, or this one. */
  readonly opened = output<OrderPayment>();

  readonly standing = standing;
  readonly isAgreed = computed(() => standing.isAgreed(standing.statusOf(this.order(), this.side())));
  /** What is open isn't the whole price any more. */
  readonly isChanged = computed(() => {
    const { grandTotal, paymentDueAmount } = this.order().order_data;
    const isWhole = paymentDueAmount !== undefined && standing.openAmount(this.order(), this.side()) === grandTotal;
    return this.isAgreed() && standing.isPaidHere(this.order()) && !isWhole;
  });
  /** All that is open waits to be confirmed, and nobody has got it yet. */
  readonly isUnderWay = computed(() => {
    const [order, side] = [this.order(), this.side()];
    return !standing.openAmount(order, side) && standing.amountUnderWay(order, side) > 0;
  });
  readonly isAny = computed(() => {
    const [order, side] = [this.order(), this.side()];
    return this.isChanged() || !!this.waiting().length || !!standing.guaranteeText(order, side) || standing.isClosedUnpaid(order, side);
  });
  readonly waiting = computed(() =>
    standing.isTransport(this.order()) ? [] : standing.waitingPayments(this.order(), this.side()).waiting,
  );
  paidOn(payment: OrderPayment): string {
    const [how, date] = [howPaid(payment), shortDay(dayPaid(payment))];
    return how ? `${how} · ${date}` : translate('paid-on', { date });
  }
}
