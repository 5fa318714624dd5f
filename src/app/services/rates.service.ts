import { inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { map, type Observable, ReplaySubject, share } from 'rxjs';
import { localDay } from '@app/core/dates';
import { orElse } from '@app/core/pending-request';
import { storage } from '@app/core/storage';
import type { Currency } from '@app/records/lists';
import { WebService } from './web.service';

/** Exchange rates to the business's own currency. All pages share one response per day. */
@Injectable({ providedIn: 'root' })
export class Rates {
  private readonly web = inject(WebService);
  /** `key`: the currency and the day of these rates. */
  private known?: { key: string; rates: Observable<Currency[]> };

  get today(): Observable<Currency[]> {
    const key = `${storage.record('defaultCurrency')?.currency_code} ${localDay()}`;
    if (this.known?.key !== key) {
      const connector = () => new ReplaySubject<Currency[]>(1);
      const rates = this.web.getCurrencyConvert().pipe(
        map(({ data }) => data),
        share({ connector, resetOnComplete: false, resetOnRefCountZero: false }),
      );
      this.known = { key, rates };
    }
    return this.known.rates;
  }
}

/** Called in a field of a form, gives the function that finds the id of a currency. A product may name only its code. */
export function currencyIdFinder(): (currency: Currency | null) => string | null {
  const known = toSignal(orElse(inject(Rates).today, []), { initialValue: [] });
  return currency => currency?._id ?? known().find(({ currency_code }) => currency_code === currency?.currency_code)?._id ?? null;
}
