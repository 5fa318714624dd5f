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
  readonly first = input<readonly string[]>([]);

  readonly overlays = inject(Overlays);
  readonly list = new PagedList<PhoneCountry>(({ search }) => from(PhoneNumbers.load()).pipe(map(n => this.find(n, search))), 300, 0);
  readonly name = (country: PhoneCountry): string => country.name;
  readonly note = (country: PhoneCountry): string => country.dialCode;
  readonly flag = (country: PhoneCountry): string => country._id;

  private find(numbers: PhoneNumbers, search: string): { data: PhoneCountry[]; count: number } {
    const all = numbers.countries(language());
    const wanted = normalizeForSearch(search);
    const begins = (c: PhoneCountry) =>
      [c.name, c._id, c.dialCode, c.dialCode.slice(1)].some(t => normalizeForSearch(t).startsWith(wanted));
    const isFirst = (c: PhoneCountry) => (wanted ? begins(c) : this.first().includes(c._id));
    const called = codeByInformalName(wanted);
    const others = all.filter(c => matchesSearch(c.name, wanted));
    const data = [...new Set([...all.filter(c => c._id === called), ...all.filter(isFirst), ...others])];
    return { data, count: data.length };
  }
}
