import { Component, computed, input } from '@angular/core';
import { shortDate } from '@app/core/dates';
import { translate } from '@app/core/words';
import type { OmsOrderRecord } from '@app/records/orders';
import { MoneyComponent } from '@app/ui/money.component';
import { StatusComponent } from '@app/ui/status.component';
import { toneOf } from '@app/ui/tone';
import { rowStatus, sideOf, SIDES, statusWords } from './order-sides';

/** An order in a list: its goods, its total, the other business, and its status for the user's side. */
@Component({
  selector: 'app-order-row',
  imports: [MoneyComponent, StatusComponent],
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
      <app-money [amount]="order().grandTotal" [currency]="order().currencyCode" />
    </span>
    <small>{{ partner }}</small>
    <span class="two-ends">
      <app-status [tone]="toneOf(statusKeys().at(-1))">{{ statusText() }}</app-status>
      <small>{{ numberAndDate }}</small>
    </span>
  `,
})
export class OrderRowComponent {
  readonly order = input.required<OmsOrderRecord>();

  readonly toneOf = toneOf;
  readonly statusKeys = computed(() => {
    const order = this.order();
    return statusWords(rowStatus(order), order.paymentStatusName, order.productKey === 'logistics');
  });
  readonly statusText = computed(() =>
    this.statusKeys()
      .map(word => translate(word))
      .join(' · '),
  );
  get partner(): string {
    const order = this.order();
    const side = sideOf(order);
    const name = side === 'purchase' ? order.vendorOrganizationName : order.customerOrganizationName;
    return name ? translate(SIDES[side].partnerText, { name }) : '';
  }
  get goods(): string {
    const { products, docNumber } = this.order();
    const [first, ...more] = products ?? [];
    const name = first?.itemName ?? docNumber ?? '';
    return more.length ? translate('{name} and {count} more', { name, count: more.length }) : name;
  }
  get numberAndDate(): string {
    const { docNumber, createdAt } = this.order();
    return [docNumber, shortDate(createdAt)].filter(Boolean).join(' · ');
  }
}
