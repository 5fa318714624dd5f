import { Component, input } from '@angular/core';
import type { Sum } from '@app/core/money';
import { type Fact, FactsComponent } from './facts.component';
import { MoneyComponent } from './money.component';
import { OwnWorthComponent } from './own-worth.component';

/** What somebody binds themselves to, as it stands above the button that does it. */
export interface Commitment {
  /** How much: a sum for each currency. */
  sums?: readonly Sum[];
  /** With whom, and who pays: "You buy from Nilgiri Exports" */
  whom?: string | null;
  /** Goods, costs, terms, and by when. */
  facts?: readonly Fact[];
}

/** How much, with whom and on which terms. `app-code-dialog` and `Overlays.ask` show it; a page of its own may, too. */
@Component({
  selector: 'app-commitment',
  imports: [FactsComponent, MoneyComponent, OwnWorthComponent],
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
    @for (sum of about().sums; track sum.currency) {
      <app-money class="sum" [amount]="sum.amount" [currency]="sum.currency" />
      <app-own-worth class="worth" [amount]="sum.amount" [currency]="sum.currency" />
    }
    @if (about().whom) {
      <p class="whom">{{ about().whom }}</p>
    }
    @if (about().facts?.length) {
      <app-facts [facts]="about().facts!" />
    }
  `,
})
export class CommitmentComponent {
  readonly about = input.required<Commitment>();
}
