import { Component, inject } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { PagedList } from '@app/core/paged-list';
import type { Country } from '@app/records/lists';
import { AwsEventService, type EventDetails, NOBODY } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';

/** Hands back the country that the user taps: `overlays.modal<Country>('CountryListPage', {}, 'picker')`. */
@Component({ selector: 'app-country-list', standalone: false, templateUrl: './country-list.page.html' })
export class CountryListPage {
  private readonly web = inject(WebService);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);
  private readonly overlays = inject(Overlays);

  readonly countryList = new PagedList<Country>(query => this.web.getCountry(query), 500);
  readonly name = (country: Country): string => country.country_name;
  readonly flag = (country: Country): string => country.country_code;

  ionViewWillEnter(): void {
    this.util.getStatusBar('#fff');
    this.util.getStatusBartextDark();
    this.countryList.restart();
  }

  selectCountry(country: Country): void {
    const details = { sourcePage: 'Country List', sellerPriceTab: 'FOB', buttonName: country.country_name };
    this.report(TraderEventType.Seller_prices_action, details);
    void this.overlays.close(country);
  }

  dismiss(): void {
    const details = { sourcePage: 'Country List Page', userAction: 'Tap on Close', popupType: 'Country List ' };
    this.report(TraderEventType.Pop_up_action, details);
    void this.overlays.close();
  }

  private report(type: TraderEventType, details: EventDetails): void {
    this._aws.triggerTraderEvent(type, details, undefined, 'Country List Page', NOBODY);
  }
}
