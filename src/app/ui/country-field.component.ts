import { booleanAttribute, Component, EventEmitter, Input, Output } from '@angular/core';
import { countryName } from '@app/core/names';
import type { Country } from '@app/records/lists';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { FlagComponent } from './flag.component';
import { PickFieldComponent } from './pick-field.component';

/** Shows a country and asks for the list of all; the page opens it and keeps the choice. */
@Component({
  selector: 'app-country-field',
  imports: [FlagComponent, NotTranslatePipe, PickFieldComponent],
  template: `<app-pick-field
    [label]="'country' | notTranslate"
    [value]="name(country)"
    [disabled]="disabled"
    [clearable]="clearable"
    [error]="error"
    (pick)="pick.emit()"
    (cleared)="cleared.emit()"
  >
    @if (country) {
      <app-flag [country]="country.country_code" />
    }
  </app-pick-field>`,
})
export class CountryFieldComponent {
  readonly name = countryName;
  @Input() country?: Country;
  @Input({ transform: booleanAttribute }) disabled = false;
  @Input({ transform: booleanAttribute }) clearable = false;
  @Input() error?: string | null;
  @Output() readonly pick = new EventEmitter<void>();
  @Output() readonly cleared = new EventEmitter<void>();
}
