import { Component, inject, input } from '@angular/core';
import { from, map } from 'rxjs';
import { codeByInformalName } from '@app/core/informal-country-names';
import { matchesSearch, normalizeForSearch } from '@app/core/search-match';
import { Overlays } from '@app/core/overlays';
import { PagedList } from '@app/core/paged-list';
import { language } from '@app/core/words';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { type PhoneCountry, PhoneNumbers } from './phone-numbers';
import { PickerComponent } from './picker.component';

/** The picker for the country of a phone number. Its search finds the name, the two-letter code or the dialling code. */
@Component({
  selector: 'app-phone-country',
  imports: [PickerComponent, NotTranslatePipe],
  template: `<app-picker
    [title]="'country' | notTranslate"
    [list]="list"
    [name]="name"
    [note]="note"
    [flag]="flag"
    [chosen]="[{ _id: chosen() }]"
    (choose)="overlays.close($event)"
    (closed)="overlays.close()"
  />`,
})
export class PhoneCountryPage {
  readonly chosen = input('');
  /** The codes of the countries that come first until the user searches. */
  readonly first = input<readonly string[]>([]);

  readonly overlays = inject(Overlays);
  readonly list = new PagedList<PhoneCountry>(({ search }) => from(PhoneNumbers.load()).pipe(map(n => this.find(n, search))), 300, 0);
  readonly name = (country: PhoneCountry): string => country.name;
  readonly note = (country: PhoneCountry): string => country.dialCode;
  readonly flag = (country: PhoneCountry): string => country._id;

  private find(numbers: PhoneNumbers, search: string): { data: PhoneCountry[]; count: number } {
    const all = numbers.countries(language());
    const typed = normalizeForSearch(search);
    const codeOfShortName = codeByInformalName(typed);
    const beginsWithText = ({ name, _id, dialCode }: PhoneCountry) =>
      [name, _id, dialCode, dialCode.slice(1)].some(text => normalizeForSearch(text).startsWith(typed));

    const named = all.filter(country => country._id === codeOfShortName);
    const first = all.filter(country => (typed ? beginsWithText(country) : this.first().includes(country._id)));
    const others = all.filter(country => matchesSearch(country.name, typed));
    // A country can be in several of these lists, but shows once.
    const data = [...new Set([...named, ...first, ...others])];
    return { data, count: data.length };
  }
}
