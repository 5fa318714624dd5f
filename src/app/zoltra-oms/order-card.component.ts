import { Component, input } from '@angular/core';
import { fullDate } from '@app/core/dates';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { MoneyComponent } from '@app/ui/money.component';

export interface OrderOnCard {
  docNumber?: string;
  /** The other side of the trade. */
  partner?: string;
  /** When it was placed, confirmed or closed. */
  createdAt?: string;
  grandTotal?: number;
  currencyCode?: string;
}

/** The order that a success page is about. */
@Component({
  selector: 'app-order-card',
  imports: [MoneyComponent, NotTranslatePipe],
  styles: `
    :host {
      display: block;
      margin-top: 20px;
      padding: 16px;
      border-radius: var(--zg-r-m);
      background: #fff;
      overflow-wrap: anywhere;
    }
    small {
      display: block;
      margin-top: 4px;
      font: var(--zg-t-s);
      color: var(--zg-ink-2);
    }
    .sum {
      display: flex;
      flex-wrap: wrap;
      justify-content: space-between;
      gap: 4px 12px;
      margin-top: 12px;
      padding-top: 12px;
      border-top: var(--zg-hair);
    }
    app-money {
      margin-left: auto;
    }
  `,
  template: `
    <b>{{ order().docNumber }}{{ order().partner ? ' – ' + order().partner : '' }}</b>
    <small>{{ dateLabel() | notTranslate }} {{ date(order().createdAt) }}</small>
    <div class="sum">{{ 'amount' | notTranslate }}<app-money [amount]="order().grandTotal" [currency]="order().currencyCode" /></div>
  `,
})
export class OrderCardComponent {
  readonly order = input.required<OrderOnCard>();
  /** The translation key of the label before the date. */
  readonly dateLabel = input.required<string>();
  readonly date = fullDate;
}
