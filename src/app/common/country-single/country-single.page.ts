import { Component, input } from '@angular/core';
import { CountryPicker } from '@app/common/country-picker';
import { rememberCountries } from '@app/core/likely-countries';
import { PipeModule } from '@app/pipe.module';
import type { Country, Port } from '@app/records/lists';
import { PickerComponent } from '@app/ui/picker.component';

/** The result for a form that also asks for a port. */
export interface CountryPortSelection {
  country: Country;
  portList: Port;
}

/**
 * Lets the user choose a country. With the requirement type "Buy" and the type "destination_country", the user then chooses a port of the
 * country, and both are returned; otherwise only the country. Orders and proposals pass these two for the port of loading, too.
 */
@Component({ selector: 'app-country-single', imports: [PickerComponent, PipeModule], templateUrl: './country-single.page.html' })
export class CountrySinglePage extends CountryPicker {
  readonly requirement_type = input<string>();
  readonly type = input<string>();
  /** "arrival" for an order's port of arrival. */
  readonly isArrival = input<string>();
  readonly sourcePage = input<string>();
  readonly modeOfShip = input<string>();

  get picksPort(): boolean {
    return this.requirement_type() === 'Buy' && this.type() === 'destination_country';
  }
  selectCountry(country: Country): void {
    rememberCountries(country);
    if (this.picksPort) void this.portSingle(country);
    else void this.overlays.close(country);
  }

  async portSingle(country: Country): Promise<void> {
    const inputs = { heading: this.portHeading, country: [country], modeOfShip: this.modeOfShip() };
    const port = await this.overlays.modal<Port>('PortListPage', inputs);
    if (port) await this.overlays.close({ country, portList: port } satisfies CountryPortSelection);
  }
  private get portHeading(): string {
    if (this.isArrival() === 'arrival') return 'Port Of Arrival';
    return this.sourcePage() === 'OrderCreate' ? 'Port Of Loading' : 'Port Of Destination';
  }

  async dismiss(): Promise<void> {
    await this.overlays.close();
    this.reportPopUp('Country Single Page');
  }
}
