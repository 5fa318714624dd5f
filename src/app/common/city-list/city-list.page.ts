import { Component, inject, input } from '@angular/core';
import { findPlaces, findTranslated } from '@app/common/list-search';
import { PopupPage } from '@app/common/popup-page';
import { PagedList } from '@app/core/paged-list';
import { translate } from '@app/core/words';
import { PipeModule } from '@app/pipe.module';
import type { City } from '@app/records/lists';
import { WebService } from '@app/services/web.service';
import { PickerComponent } from '@app/ui/picker.component';

/** Lets the user choose a city of the state: `overlays.modal<City>('CityListPage', { countryId, stateId })`. */
@Component({ selector: 'app-city-list', imports: [PickerComponent, PipeModule], templateUrl: './city-list.page.html' })
export class CityListPage extends PopupPage {
  readonly countryId = input<string>();
  readonly stateId = input<string>();

  private readonly web = inject(WebService);

  readonly cityList = new PagedList<City>(
    findPlaces(
      findTranslated(
        query => this.web.getCity(query, this.countryId(), this.stateId()),
        city => city.city_name,
      ),
    ),
    1000,
  );
  readonly name = (city: City): string => translate(city.city_name);

  selectCity(city: City): void {
    this.reportPopUp('City List Page', `selected ${city.city_name} `);
    void this.overlays.close(city);
  }

  dismiss(): void {
    this.reportPopUp('City List Page');
    void this.overlays.close();
  }
}
