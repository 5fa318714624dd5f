import { Component, model } from '@angular/core';
import { CountryPicker } from '@app/common/country-picker';
import { isChosen, toggled } from '@app/core/choice';
import { rememberCountries } from '@app/core/likely-countries';
import { translate } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import type { Country } from '@app/records/lists';
import { PickerComponent } from '@app/ui/picker.component';

const MAX_COUNTRIES = 7;

/**
 * Lets the user choose up to seven countries, and returns their `_id`, `country_name` and `country_code`:
 * `overlays.modal('CountryMultiplePage')`.
 */
@Component({ selector: 'app-country-multiple', imports: [PickerComponent, PipeModule], templateUrl: './country-multiple.page.html' })
export class CountryMultiplePage extends CountryPicker {
  readonly selected_Country = model<Country[]>([]);

  get isFull(): boolean {
    return this.selected_Country().length >= MAX_COUNTRIES;
  }

  selectCountry(country: Country): void {
    const selected_Country = this.selected_Country();
    if (this.isFull && !isChosen(selected_Country, country))
      void this.util.presentToast(translate("you can't select more then 7 countries"));
    else this.selected_Country.set(toggled(selected_Country, country));
  }

  selectedCountry(): void {
    const selected_Country = this.selected_Country();
    rememberCountries(...selected_Country);
    void this.overlays.close(selected_Country.map(({ _id, country_name, country_code }) => ({ _id, country_name, country_code })));
  }

  dismiss(): void {
    this.reportPopUp('Country Multiple Page');
    void this.overlays.close();
  }
}
