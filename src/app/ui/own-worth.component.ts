import { Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { filter, switchMap, take } from 'rxjs';
import { aboutText } from '@app/core/money';
import { orElse } from '@app/core/patience';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import { Rates } from '@app/services/rates.service';

/**
 * What an amount in another currency comes to in the business's own at today's rate, as a line of its own: "about INR
 * 3,65,400/MT". Nothing where the two are the same.
 */
@Component({
  selector: 'app-own-worth',
  host: { '[hidden]': '!isForeign()' },
  // The line has its room before the rate is there.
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
export class OwnWorthComponent {
  readonly amount = input<number | null>();
  readonly currency = input<string | null>();
  readonly per = input<string | null>();

  private readonly all = inject(Rates);
  private readonly own = storage.record('defaultCurrency')?.currency_code;
  readonly isForeign = computed(() => !!this.own && !!this.amount() && !!this.currency() && this.currency() !== this.own);
  private readonly rates = toSignal(
    toObservable(this.isForeign).pipe(
      filter(Boolean),
      take(1),
      // The amount itself is worth reading without it.
      switchMap(() => orElse(this.all.today, [])),
    ),
    { initialValue: [] },
  );
  readonly text = computed(() => {
    const factor = this.rates().find(({ currency_code }) => currency_code === this.currency())?.conversion_factor;
    if (!factor || !this.own) return '';
    const sum = aboutText({ amount: this.amount()! * factor, currency: this.own });
    return translate('about-sum', { sum: this.per() ? `${sum}/${translate(this.per()!)}` : sum });
  });
}
