import { Component } from '@angular/core';
import { CountryPicker } from '@app/common/country-picker';
import { PipeModule } from '@app/pipe.module';
import type { Country } from '@app/records/lists';
import { PickerComponent } from '@app/ui/picker.component';

/** Picks the country for comparing prices on a product's page. */
@Component({
  selector: 'app-view-market-price-list',
  imports: [PickerComponent, PipeModule],
  templateUrl: '../../../common/country-list/country-list.page.html',
})
export class ViewMarketPriceListPage extends CountryPicker {
  selectCountry(country: Country): void {
    void this.overlays.close(country);
  }
  dismiss(): void {
    void this.overlays.close();
  }
}
