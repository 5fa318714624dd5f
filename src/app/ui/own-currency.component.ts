import { Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { filter, switchMap, take } from 'rxjs';
import { approximateText } from '@app/core/money';
import { orElse } from '@app/core/pending-request';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { Rates } from '@app/services/rates.service';

/**
 * A foreign amount converted to the business's own currency at today's rate, on its own line: "about INR 3,65,400/MT".
 * Hidden if both currencies are the same.
 */
@Component({
  selector: 'app-own-currency',
  host: { '[hidden]': '!isForeign()' },
  // The line reserves its space before the exchange rate has loaded.
  styles: `
    :host(:not([hidden])) {
      display: block;
      min-height: 18px;
      font: var(--zg-t-xs);
      color: var(--zg-ink-2);
    }
  `,
  template: `{{ text() }}`,
})
export class OwnCurrencyComponent {
  readonly amount = input<number | null>();
  readonly currency = input<string | null>();
  readonly per = input<string | null>();

  private readonly ratesService = inject(Rates);
  private readonly ownCurrency = storage.record('defaultCurrency')?.currency_code;
  readonly isForeign = computed(() => !!this.ownCurrency && !!this.amount() && !!this.currency() && this.currency() !== this.ownCurrency);
  private readonly rates = toSignal(
    toObservable(this.isForeign).pipe(
      filter(Boolean),
      take(1),
      // If the rates don't load, only this line stays empty.
      switchMap(() => orElse(this.ratesService.today, [])),
    ),
    { initialValue: [] },
  );
  readonly text = computed(() => {
    const factor = this.rates().find(({ currency_code }) => currency_code === this.currency())?.conversion_factor;
    if (!factor || !this.ownCurrency) return '';
    const sum = approximateText({ amount: this.amount()! * factor, currency: this.ownCurrency });
    return translate('about-sum', { sum: this.per() ? `${sum}/${translate(this.per()!)}` : sum });
  });
}
