import { booleanAttribute, Component, input, output } from '@angular/core';
import { countryName } from '@app/core/names';
import type { Country } from '@app/records/lists';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { FlagComponent } from './flag.component';
import { PickFieldComponent } from './pick-field.component';

/** Shows the chosen country. `pick` asks the page to open the list of countries; the page also keeps the value. */
@Component({
  selector: 'app-country-field',
  imports: [FlagComponent, NotTranslatePipe, PickFieldComponent],
  template: `<app-pick-field
    [label]="'country' | notTranslate"
    [value]="name(country())"
    [disabled]="disabled()"
    [clearable]="clearable()"
    [error]="error()"
    (pick)="pick.emit()"
    (cleared)="cleared.emit()"
  >
    @if (country(); as country) {
      <app-flag [country]="country.country_code" />
    }
  </app-pick-field>`,
})
export class CountryFieldComponent {
  readonly name = countryName;
  readonly country = input<Country>();
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly clearable = input(false, { transform: booleanAttribute });
  readonly error = input<string | null>();
  readonly pick = output<void>();
  readonly cleared = output<void>();
}
