import { Component, Input } from '@angular/core';
import { shortDate } from '@app/core/dates';
import { translate } from '@app/core/words';
import type { OmsOrderRecord } from '@app/records/orders';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { MoneyComponent } from '@app/ui/money.component';
import { StatusComponent } from '@app/ui/status.component';
import { rowStatus, SIDES, sideOf, toneOf } from './order-sides';

/** An order in a list: what it is about, for how much, with whom, and how it stands for the reader. */
@Component({
  selector: 'app-order-row',
  imports: [MoneyComponent, NotTranslatePipe, StatusComponent],
  host: { class: 'grow' },
  styles: `
    .two-ends {
      display: flex;
      flex-wrap: wrap;
      justify-content: space-between;
      gap: 0 12px;
      > :not(app-money) {
        min-width: 0;
        overflow-wrap: anywhere;
      }
      /* The sum stands beside the name in each row, unless a phone is too narrow for both. */
      > b {
        flex: 1 1 7em;
      }
      > app-money {
        margin-left: auto;
      }
    }
  `,
  template: `
    <span class="two-ends">
      <b>{{ goods }}</b>
      <app-money [amount]="order.grandTotal" [currency]="order.currencyCode" />
    </span>
    <small>{{ partner }}</small>
    <span class="two-ends">
      <app-status [tone]="toneOf(payment ?? status)">
        {{ status | notTranslate }}{{ payment ? ' · ' + (payment | notTranslate) : '' }}
      </app-status>
      <small>{{ number }}</small>
    </span>
  `,
})
export class OrderRowComponent {
  @Input({ required: true }) order!: OmsOrderRecord;

  readonly toneOf = toneOf;
  get status(): string {
    return rowStatus(this.order);
  }
  /** Of an order that is agreed and open, the money says how it stands. */
  get payment(): string | undefined {
    return this.status === 'Order Confirmed' ? this.order.paymentStatusName : undefined;
  }
  get partner(): string {
    const side = sideOf(this.order);
    const name = side === 'purchase' ? this.order.vendorOrganizationName : this.order.customerOrganizationName;
    return name ? translate(SIDES[side].from, { name }) : '';
  }
  get goods(): string {
    const { products, docNumber } = this.order;
    const [first, ...more] = products ?? [];
    const name = first?.itemName ?? docNumber ?? '';
    return more.length ? translate('{name} and {count} more', { name, count: more.length }) : name;
  }
  get number(): string {
    return [this.order.docNumber, shortDate(this.order.createdAt)].filter(Boolean).join(' · ');
  }
}
