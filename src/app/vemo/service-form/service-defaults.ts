import { inject, signal } from '@angular/core';
import { storage } from '@app/core/storage';
import type { Country, Port } from '@app/records/lists';
import { OrdersService } from '@app/services/orders.service';
import { WebService } from '@app/services/web.service';
import type { StepGroup } from './service-request';

/**
 * Default values for the forms that request trade services, from the platform's lists. A late response never replaces what the user has
 * chosen meanwhile, and a failed request leaves the field empty.
 */
export class ServiceDefaults {
  private readonly orders = inject(OrdersService);
  private readonly web = inject(WebService);
  /** The country codes of the ports loaded so far, by the ids of the ports. */
  readonly portCountries = signal<ReadonlyMap<string, string>>(new Map());

  /** Preselects tonnes (MT) as the unit. */
  getunitList(group: StepGroup): void {
    this.web.getUnit({ search: '', skip: 0, limit: 10, type: 'drop-down' }).subscribe({
      next: ({ data }) => fillIfEmpty(group, 'unit', data.find(unit => unit.unit_code === 'MT')?.unit_code),
      error: () => undefined,
    });
  }
  getCurrencyApi(group: StepGroup): void {
    const own = storage.record('organization')?.organization_currency?.currency_code;
    this.web.getCurrency({ skip: 0, limit: 100, search: '' }).subscribe({
      next: ({ data }) => fillIfEmpty(group, 'currency', data.find(({ currency_code }) => currency_code === own)?.currency_code),
      error: () => undefined,
    });
  }
  /** Preselects the default port of a country. Without a country, any port would be arbitrary. */
  preselectPort(group: StepGroup, name: 'port_of_loading' | 'port_of_destination', country: Country | '' | null): void {
    if (!country) return;
    const countries = group.controls['ports_are_for'].value as Record<string, string | undefined>;
    const before = countries[name];
    countries[name] = country._id;
    // The chosen port belongs to the previous country.
    if (before && before !== country._id) group.controls[name].setValue('');
    this.orders.getPort({ search: '', skip: 0, limit: 100, country: [country._id] }).subscribe({
      next: ({ data }) => {
        this.portCountries.update(loaded => new Map([...loaded, ...data.map(({ _id }) => [_id, country.country_code] as const)]));
        const port = data.find(({ is_default }) => is_default) ?? data.at(0);
        // For transport within a country, both ends would get the same port.
        if (countries[name] === country._id && !isOtherEnd(group, name, port)) fillIfEmpty(group, name, port);
      },
      // The request is repeated when the step opens again.
      error: () => undefined,
    });
  }
}

/** Whether the port is already chosen for the other end of the lane. */
export function isOtherEnd(group: StepGroup, name: string, port: Port | undefined): boolean {
  const other = name === 'port_of_loading' ? 'port_of_destination' : 'port_of_loading';
  return !!port && (group.controls[other]?.value as Port | undefined)?._id === port._id;
}

function fillIfEmpty(group: StepGroup, name: string, value: unknown): void {
  if (value && !group.controls[name].value) group.controls[name].setValue(value);
}
