import { booleanAttribute, Component, computed, input } from '@angular/core';
import { amountText } from '@app/core/money';
import { countedIn } from '@app/core/names';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/** An amount, a price per unit (`per="MT"`) or, without a currency, a quantity (`unit="MT"`). Nothing when there is none. */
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
      <i>{{ countedIn(unit) }}</i>
    }
  }`,
})
export class MoneyComponent {
  readonly amount = input<number | string | null>();
  /** The code: "USD". Signs like $ are read wrongly across borders. */
  readonly currency = input<string | null>();
  readonly per = input<string | null>();
  readonly unit = input<string | null>();
  /** Drops ".00", for limits and the like. */
  readonly short = input(false, { transform: booleanAttribute });
  /** Keeps the small digits of a rate. */
  readonly exact = input(false, { transform: booleanAttribute });

  readonly countedIn = countedIn;
  readonly text = computed(() => {
    const look = { short: this.short() || !!this.per(), exact: this.exact() };
    return amountText(this.amount(), this.currency(), look).replace('-', '−');
  });
}
