import { Component, computed, input } from '@angular/core';
import { amountText } from '@app/core/money';
import { numberOf } from '@app/core/numbers';
import { MoneyComponent } from './money.component';

export interface BillLine {
  label: string;
  /** Lines with an unknown amount are hidden, because 0.00 would say that they cost nothing. */
  amount: number | undefined;
  isSubtracted?: boolean;
}

/** Lines that add up to the last one, in one currency. Only the first and the last line show its code. */
@Component({
  selector: 'app-bill',
  imports: [MoneyComponent],
  styles: `
    div {
      display: flex;
      flex-wrap: wrap;
      align-items: baseline;
      gap: 0 12px;
      padding: 5px 0;
    }
    dt {
      flex: 1 1 5em;
      min-width: 0;
      font: var(--zg-t-s);
      color: var(--zg-ink-2);
    }
    dd {
      flex: none;
      margin: 0 0 0 auto;
      font-weight: 600;
    }
    .whole {
      margin-top: 6px;
      padding-top: 10px;
      border-top: 1.5px solid var(--zg-ink);
      dt {
        font: 700 16px/24px var(--zg-font);
        color: var(--zg-ink);
      }
      .money {
        font: 700 22px/28px var(--zg-font);
      }
    }
  `,
  template: `<dl>
    @for (line of shown(); track $index; let isFirst = $first, isLast = $last) {
      <div [class.whole]="line.isWhole">
        <dt>{{ line.label }}</dt>
        <dd>
          @if (isFirst || isLast) {
            <app-money [amount]="line.amount" [currency]="currency()" />
          } @else {
            <span class="money">{{ line.text }}</span>
          }
        </dd>
      </div>
    }
  </dl>`,
})
export class BillComponent {
  readonly lines = input.required<readonly BillLine[]>();
  readonly currency = input.required<string>();

  readonly shown = computed(() =>
    this.lines()
      .map((line, i, { length }) => ({
        ...line,
        text: (line.isSubtracted ? '−' : '') + amountText(line.amount, this.currency()),
        isWhole: i === length - 1,
      }))
      .filter(({ amount }) => numberOf(amount) !== undefined),
  );
}
