import { Component, input } from '@angular/core';
import { shortDate } from '@app/core/dates';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { OrderDocumentRecord } from '@app/records/orders';
import { MoneyComponent } from './money.component';

/** A trade document as cards and rows show it. */
export interface Task {
  what?: string;
  /** The other party, and who sells: "You buy from Nilgiri Exports". */
  whom?: string;
  number?: string;
  date?: string | number;
  paymentStatus?: string;
  amount?: number;
  currency?: string;
}

export function taskOf(document: OrderDocumentRecord): Task {
  const { products, docNumber, paymentShown } = document;
  return {
    what: products?.[0]?.itemName || docNumber,
    whom: whomOf(document),
    number: docNumber,
    date: document.orderDate,
    paymentStatus: paymentShown && translate(paymentShown),
    amount: document.grandTotal,
    currency: document.currencyCode,
  };
}

/** "You buy from …" or "You sell to …", with the other party of an order. */
export function whomOf({
  customerDetails,
  vendorOrganizationName,
  customerOrganizationName,
}: Partial<OrderDocumentRecord>): string | undefined {
  const isBuyer = customerDetails?.customerOrganizationId === storage.record('organization')?._id;
  const name = isBuyer ? vendorOrganizationName : customerOrganizationName;
  return name && translate(isBuyer ? 'You buy from {name}' : 'You sell to {name}', { name });
}

/** The text of a task, for the button of a card or row. */
@Component({
  selector: 'app-task',
  imports: [MoneyComponent],
  styles: `
    :host {
      display: block;
      min-width: 0;
    }
    b,
    small {
      display: block;
    }
    .row {
      min-height: 24px;
    }
    /* Not a tap target of its own: the whole card or row can be tapped. */
    .link {
      min-height: 24px;
    }
    /* Single lines, so that cards side by side have the same height as their skeleton. */
    :host-context(.side) {
      container-type: inline-size;
      :is(b, small) {
        overflow: hidden;
        white-space: nowrap;
        text-overflow: ellipsis;
      }
    }
    /* Names take two lines. */
    :host-context(.side) .whom {
      display: -webkit-box;
      -webkit-line-clamp: 2;
      -webkit-box-orient: vertical;
      white-space: normal;
    }
    @container (width < 18em) {
      :host-context(.side) b {
        display: -webkit-box;
        -webkit-line-clamp: 2;
        -webkit-box-orient: vertical;
        white-space: normal;
      }
    }
    /* With a large font a line is too short, so texts wrap and the card grows. */
    @container (width < 14em) {
      .row {
        flex-wrap: wrap;
        gap: 0 12px;
      }
      .grow {
        flex: 1 1 auto;
      }
      app-money {
        margin-inline-start: auto;
      }
      :host-context(.side) :is(b, small) {
        display: block;
        white-space: normal;
      }
    }
  `,
  template: `
    <b>{{ task().what || '-' }}</b>
    <small class="whom">{{ task().whom }}&nbsp;</small>
    <span class="row">
      <small class="grow">{{ actionText() ? task().number : details(task()) }}</small>
      <app-money [amount]="task().amount" [currency]="task().currency" />
    </span>
    @if (actionText()) {
      <span class="row">
        <span class="link grow">{{ actionText() }}</span>
        <small>{{ day(task()) }}</small>
      </span>
    }
  `,
})
export class TaskComponent {
  readonly task = input.required<Task>();
  /** The text of the link: what a tap does. */
  readonly actionText = input<string>();

  readonly day = ({ date }: Task) => shortDate(date);
  readonly details = (task: Task) => [task.number, this.day(task), task.paymentStatus].filter(Boolean).join(' · ');
}
