import { Component, inject } from '@angular/core';
import { PickerPage } from '@app/common/picker-page';
import { PagedList } from '@app/core/paged-list';
import type { Country } from '@app/records/lists';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { WebService } from '@app/services/web.service';

/** Hands back the country that the user taps: `overlays.modal<Country>('CountryListPage', {}, 'picker')`. */
@Component({ selector: 'app-country-list', standalone: false, templateUrl: './country-list.page.html' })
export class CountryListPage extends PickerPage {
  private readonly web = inject(WebService);

  readonly countryList = new PagedList<Country>(query => this.web.getCountry(query), 500);
  readonly name = (country: Country): string => country.country_name;
  readonly flag = (country: Country): string => country.country_code;

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    this.countryList.restart();
  }

  selectCountry(country: Country): void {
    const details = { sourcePage: 'Country List', sellerPriceTab: 'FOB', buttonName: country.country_name };
    this.report(TraderEventType.Seller_prices_action, details, 'Country List Page');
    void this.overlays.close(country);
  }

  dismiss(): void {
    this.reportPopUp('Country List Page', 'Country List ');
    void this.overlays.close();
  }
}
