import { Component } from '@angular/core';
import { CountryPicker } from '@app/common/country-picker';
import { rememberCountries } from '@app/core/likely-countries';
import { PipeModule } from '@app/pipe.module';
import type { Country } from '@app/records/lists';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { PickerComponent } from '@app/ui/picker.component';

/** Lets the user choose a country: `overlays.modal<Country>('CountryListPage')`. */
@Component({ selector: 'app-country-list', imports: [PickerComponent, PipeModule], templateUrl: './country-list.page.html' })
export class CountryListPage extends CountryPicker {
  selectCountry(country: Country): void {
    rememberCountries(country);
    // Reported as an action on seller prices wherever the picker was opened.
    this.report(TraderEventType.Seller_prices_action, { sourcePage: 'Country List', buttonName: country.country_name });
    void this.overlays.close(country);
  }

  dismiss(): void {
    this.reportPopUp('Country List Page');
    void this.overlays.close();
  }
}
