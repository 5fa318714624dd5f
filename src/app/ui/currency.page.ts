import { Component, inject, input } from '@angular/core';
import { currencyName } from '@app/core/names';
import { Overlays } from '@app/core/overlays';
import { PagedList } from '@app/core/paged-list';
import type { Currency } from '@app/records/lists';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { WebService } from '@app/services/web.service';
import { PickerComponent } from './picker.component';

/** The picker for the currency of a price or an amount: `overlays.modal<Currency>('CurrencyPage', { chosen })`. */
@Component({
  selector: 'app-currency',
  imports: [PickerComponent, NotTranslatePipe],
  template: `<app-picker
    [title]="'currency' | notTranslate"
    [list]="list"
    [name]="name"
    [note]="note"
    [chosen]="chosen() ? [chosen()!] : []"
    (choose)="overlays.close($event)"
    (closed)="overlays.close()"
  />`,
})
export class CurrencyPage {
  readonly chosen = input<Currency | null>();

  readonly overlays = inject(Overlays);
  private readonly web = inject(WebService);
  readonly list = new PagedList<Currency>(query => this.web.getCurrency(query), 50, 300);
  readonly name = (currency: Currency): string => currency.currency_code;
  readonly note = currencyName;
}
