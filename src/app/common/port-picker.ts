import { Directive, inject, input, signal } from '@angular/core';
import { type Observable, of, switchMap } from 'rxjs';
import { countryName } from '@app/core/names';
import { countOf } from '@app/core/numbers';
import { PagedList } from '@app/core/paged-list';
import { translate } from '@app/core/words';
import type { Country, ListQuery, Page, Port } from '@app/records/lists';
import { OrdersService } from '@app/services/orders.service';
import { findPlaces } from './list-search';
import { PopupPage } from './popup-page';

/** A base class for pickers that list ports: every port, or those of some countries. */
@Directive()
export abstract class PortPicker extends PopupPage {
  readonly heading = input<string>();
  /** Countries or their ids. Empty entries are ignored, because a form may pass a field that isn't filled yet. */
  readonly country = input<readonly (Country | string | null | undefined)[]>();

  private readonly orders = inject(OrdersService);

  /** The countries have no ports, so those of their neighbours are listed. Goods for Austria, for example, arrive there. */
  private readonly isNearbyOnly = signal(false);
  readonly port_list = new PagedList<Port>(
    findPlaces(query => this.load(query)),
    500,
  );
  readonly name = (port: Port): string => port.name;
  readonly note = (port: Port): string | undefined => (port.city === port.name ? undefined : port.city);

  /** Limits the list to seaports or airports. */
  protected get tag(): 'SEA' | 'AIR' | undefined {
    return undefined;
  }
  get subtitle(): string {
    const country = this.countries.flatMap(c => (typeof c === 'string' ? [] : countryName(c))).join(', ');
    return this.isNearbyOnly() ? translate('no-port-there', { country: country || translate('this-country') }) : country;
  }
  private load(query: ListQuery): Observable<Page<Port>> {
    const ids = this.countries.map(c => (typeof c === 'string' ? c : c._id));
    const loadNearby = () => this.orders.getPort({ ...query, near: ids, tag: this.tag });
    if (this.isNearbyOnly()) return loadNearby();
    return this.orders.getPort({ ...query, country: ids, tag: this.tag }).pipe(
      switchMap(page => {
        this.isNearbyOnly.set(!!ids.length && !query.skip && !query.search && !countOf(page));
        return this.isNearbyOnly() ? loadNearby() : of(page);
      }),
    );
  }
  private get countries(): (Country | string)[] {
    return (this.country() ?? []).filter(c => !!(typeof c === 'string' ? c : c?._id)) as (Country | string)[];
  }
}
