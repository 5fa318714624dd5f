import { Component, input } from '@angular/core';
import type { Sum } from '@app/core/money';
import { type Fact, FactsComponent } from './facts.component';
import { MoneyComponent } from './money.component';
import { OwnCurrencyComponent } from './own-currency.component';

/** What the user commits to. */
export interface Commitment {
  /** The amounts, one for each currency. */
  sums?: readonly Sum[];
  /** The other party, and who pays: "You buy from Nilgiri Exports" */
  whom?: string | null;
  /** Goods, costs, terms and deadline. */
  facts?: readonly Fact[];
}

/** Shows the amounts, the other party and the terms of a `Commitment`. */
@Component({
  selector: 'app-commitment',
  imports: [FactsComponent, MoneyComponent, OwnCurrencyComponent],
  styles: `
    :host {
      display: block;
      color: var(--zg-ink);
    }
    .sum {
      display: flex;
      font: var(--zg-t-xxl);
    }
    .worth + .sum {
      margin-top: 4px;
    }
    .worth:not([hidden]) {
      font: var(--zg-t-m);
    }
    .whom {
      margin: 4px 0 8px;
      font-weight: 600;
      overflow-wrap: anywhere;
    }
    app-facts {
      display: block;
      margin: 12px 0;
    }
  `,
  template: `
    @for (sum of commitment().sums; track sum.currency) {
      <app-money class="sum" [amount]="sum.amount" [currency]="sum.currency" />
      <app-own-currency class="worth" [amount]="sum.amount" [currency]="sum.currency" />
    }
    @if (commitment().whom) {
      <p class="whom">{{ commitment().whom }}</p>
    }
    @if (commitment().facts?.length) {
      <app-facts [facts]="commitment().facts!" />
    }
  `,
})
export class CommitmentComponent {
  readonly commitment = input.required<Commitment>();
}
