import { Directive, inject, type OnInit } from '@angular/core';
import { countryName } from '@app/core/names';
import { PagedList } from '@app/core/paged-list';
import type { Country, Port } from '@app/records/lists';
import { OrdersService } from '@app/services/orders.service';
import { PickerPage } from './picker-page';

/** Every picker that lists ports: all of them, or those of some countries. */
@Directive()
export abstract class PortPicker extends PickerPage implements OnInit {
  heading?: string;
  /** Countries or their ids; an opener may hand over a field that is still empty. */
  country?: readonly (Country | string | null | undefined)[];

  private readonly orders = inject(OrdersService);

  readonly port_list = new PagedList<Port>(
    query => this.orders.getPort({ ...query, country: this.countries.map(c => (typeof c === 'string' ? c : c._id)), tag: this.tag }),
    500,
  );
  readonly name = (port: Port): string => port.name;
  readonly note = (port: Port): string | undefined => (port.city === port.name ? undefined : port.city);

  protected get tag(): 'SEA' | 'AIR' | undefined {
    return undefined;
  }
  get about(): string {
    return this.countries.flatMap(c => (typeof c === 'string' ? [] : countryName(c))).join(', ');
  }
  private get countries(): (Country | string)[] {
    return (this.country ?? []).filter(c => !!(typeof c === 'string' ? c : c?._id)) as (Country | string)[];
  }

  ngOnInit(): void {
    this.port_list.restart();
  }
}
