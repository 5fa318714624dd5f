import { booleanAttribute, Component, computed, input } from '@angular/core';
import { amountText } from '@app/core/money';
import { unitAfterNumber } from '@app/core/names';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/** An amount, a price per unit (`per="MT"`) or, without a currency, a quantity (`unit="MT"`). Empty without an amount. */
@Component({
  selector: 'app-money',
  imports: [NotTranslatePipe],
  host: { class: 'money' },
  template: `@if (text(); as text) {
    @if (currency()) {
      <small>{{ currency() }}</small>
    }
    {{ text }}
    @if (per()) {
      <i>/{{ per() | notTranslate }}</i>
    } @else if (unit(); as unit) {
      <i>{{ unitAfterNumber(unit) }}</i>
    }
  }`,
})
export class MoneyComponent {
  readonly amount = input<number | string | null>();
  /** The code: "USD". Signs like $ mean different currencies in different countries. */
  readonly currency = input<string | null>();
  readonly per = input<string | null>();
  readonly unit = input<string | null>();
  /** Drops ".00", for limits and the like. */
  readonly short = input(false, { transform: booleanAttribute });
  /** Keeps the small decimals of an exchange rate. */
  readonly exact = input(false, { transform: booleanAttribute });

  readonly unitAfterNumber = unitAfterNumber;
  readonly text = computed(() => {
    const look = { short: this.short() || !!this.per(), exact: this.exact() };
    return amountText(this.amount(), this.currency(), look).replace('-', '−');
  });
}
