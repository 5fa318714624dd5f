import { Component, input } from '@angular/core';
import { shortDate } from '@app/core/dates';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { OrderDocumentRecord } from '@app/records/orders';
import { MoneyComponent } from './money.component';

/** Something that waits for the user's answer. */
export interface Task {
  what?: string;
  /** Who is on the other side, and which way the goods go. */
  whom?: string;
  number?: string;
  date?: string;
  /** How far it is paid. */
  paid?: string;
  amount?: number;
  currency?: string;
}

/** A trade document as a task. */
export function taskOf(document: OrderDocumentRecord): Task {
  const { products, docNumber, paymentShown } = document;
  return {
    what: products?.[0]?.itemName || docNumber,
    whom: whomOf(document),
    number: docNumber,
    date: document.orderDate,
    paid: paymentShown && translate(paymentShown),
    amount: document.grandTotal,
    currency: document.currencyCode,
  };
}

/** Who is on the other side of an order. */
export function whomOf({
  customerDetails,
  vendorOrganizationName,
  customerOrganizationName,
}: Partial<OrderDocumentRecord>): string | undefined {
  const isBuyer = customerDetails?.customerOrganizationId === storage.record('organization')?._id;
  const name = isBuyer ? vendorOrganizationName : customerOrganizationName;
  return name && translate(isBuyer ? 'You buy from {name}' : 'You sell to {name}', { name });
}

/** What a task says, wherever it stands: inside the button of a card or of a row. */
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
    /* The whole row is what a finger finds. */
    .link {
      min-height: 24px;
    }
    /* Cards beside one another are as high as the one that is about to come. */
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
    /* In large letters a line has too little room: better a high card than half a name. */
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
      <small class="grow">{{ verb() ? task().number : about(task()) }}</small>
      <app-money [amount]="task().amount" [currency]="task().currency" />
    </span>
    @if (verb()) {
      <span class="row">
        <span class="link grow">{{ verb() }}</span>
        <small>{{ day(task()) }}</small>
      </span>
    }
  `,
})
export class TaskComponent {
  readonly task = input.required<Task>();
  /** What a tap does. */
  readonly verb = input<string>();

  readonly day = ({ date }: Task) => shortDate(date);
  readonly about = (task: Task) => [task.number, this.day(task), task.paid].filter(Boolean).join(' · ');
}
