import { inject, signal } from '@angular/core';
import { storage } from '@app/core/storage';
import type { Country, Port } from '@app/records/lists';
import { OrdersService } from '@app/services/orders.service';
import { WebService } from '@app/services/web.service';
import type { StepGroup } from './service-request';

/**
 * What the platform's lists can fill in by themselves. An answer may come late: it never takes the place of what the user
 * has chosen meanwhile, and a list that doesn't come leaves its field empty.
 */
export class ServiceDefaults {
  private readonly orders = inject(OrdersService);
  private readonly web = inject(WebService);
  /** Where ports lie, as far as their lists have come. */
  readonly flags = signal<ReadonlyMap<string, string>>(new Map());

  /** Goods are weighed in tons unless somebody says otherwise. */
  getunitList(group: StepGroup): void {
    this.web.getUnit({ search: '', skip: 0, limit: 10, type: 'drop-down' }).subscribe({
      next: ({ data }) => fill(group, 'unit', data.find(unit => unit.unit_code === 'MT')?.unit_code),
      error: () => undefined,
    });
  }
  getCurrencyApi(group: StepGroup): void {
    const own = storage.record('organization')?.organization_currency?.currency_code;
    this.web.getCurrency({ skip: 0, limit: 100, search: '' }).subscribe({
      next: ({ data }) => fill(group, 'currency', data.find(({ currency_code }) => currency_code === own)?.currency_code),
      error: () => undefined,
    });
  }
  /** The usual port of a country. Without one there is none: the first of all would be as good as any. */
  getPorts(group: StepGroup, name: 'port_of_loading' | 'port_of_destination', country: Country | '' | null): void {
    if (!country) return;
    const countries = group.controls['ports_are_for'].value as Record<string, string | undefined>;
    const before = countries[name];
    countries[name] = country._id;
    // It belongs to another country.
    if (before && before !== country._id) group.controls[name].setValue('');
    this.orders.getPort({ search: '', skip: 0, limit: 100, country: [country._id] }).subscribe({
      next: ({ data }) => {
        this.flags.update(flags => new Map([...flags, ...data.map(({ _id }) => [_id, country.country_code] as const)]));
        const port = data.find(({ is_default }) => is_default) ?? data.at(0);
        // Goods that stay in their country don't travel from a port to itself.
        if (countries[name] === country._id && !isOtherEnd(group, name, port)) fill(group, name, port);
      },
      // It is asked for again when the step is.
      error: () => undefined,
    });
  }
}

/** Whether the goods leave or arrive there already. */
export function isOtherEnd(group: StepGroup, name: string, port: Port | undefined): boolean {
  const other = name === 'port_of_loading' ? 'port_of_destination' : 'port_of_loading';
  return !!port && (group.controls[other]?.value as Port | undefined)?._id === port._id;
}

function fill(group: StepGroup, name: string, value: unknown): void {
  if (value && !group.controls[name].value) group.controls[name].setValue(value);
}
