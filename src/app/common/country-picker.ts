import { Directive, inject } from '@angular/core';
import { countryName } from '@app/core/names';
import { PagedList } from '@app/core/paged-list';
import type { Country } from '@app/records/lists';
import { WebService } from '@app/services/web.service';
import { findCountries } from './find-countries';
import { PopupPage } from './popup-page';

/** A base class for pickers that list countries. */
@Directive()
export abstract class CountryPicker extends PopupPage {
  protected readonly web = inject(WebService);

  readonly countryList = new PagedList<Country>(query => findCountries(this.web, query), 500);
  readonly name = countryName;
  readonly flag = (country: Country): string => country.country_code;
}
