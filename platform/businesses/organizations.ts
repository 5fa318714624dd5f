import type { Organization, Phone } from '@app/records/people';
import { type Here, type StoredMedia, viewMedia } from '../files';
import { countries } from '../lists/countries';
import { currencies, currencyOf } from '../lists/currencies';
import { cities, cityOf, countryOf, states } from '../lists/places';
import { phoneOf, realmOf, userIdOf } from '../people/people';
import { idOf, table } from '../world';
import { COMPANIES, UNCLAIMED } from './companies';

/** References are ids; every answer shows the whole records in their place. */
export interface OrganizationRow {
  _id: string;
  organization_name: string;
  organization_description: string;
  business_type: string;
  organization_portal_name: string;
  realm_identifier: string;
  reference_id: string;
  /** Missing as long as nobody has claimed this organisation. */
  admin_id?: string;
  created_by?: string;
  organization_email: { email: string };
  organization_phone_number: Phone;
  /** The wallet's phone, and the user who has confirmed it. */
  organization_transaction_phone_number?: Phone & { verification: boolean; by?: string };
  organization_address_line1: string;
  organization_address_line2: string;
  organization_pin_code: string | null;
  organization_city?: string;
  organization_state?: string;
  organization_country: string;
  organization_currency: string;
  organization_media: StoredMedia[];
  businessIds: { name: string; value?: string }[];
  orgAdditionalDetails?: { fieldName: string; fieldValue: unknown }[];
  draft_detail: object | null;
}

export const organizations = table<OrganizationRow>('organization', 2, () =>
  COMPANIES.map((company, i) => {
    const n = i + 1;
    const owner = company.people.at(0);
    const city = cityOf(company.town);
    const phone = phoneOf(company.country, UNCLAIMED.includes(company.name) ? 102 : n);
    return {
      organization_name: company.name,
      organization_description: '',
      business_type: '',
      organization_portal_name: company.domain.split('.')[0],
      realm_identifier: realmOf(n),
      reference_id: `ZG${String(n).padStart(6, '0')}`,
      admin_id: owner && userIdOf(owner),
      created_by: owner && userIdOf(owner),
      organization_email: { email: `office@${company.domain}` },
      organization_phone_number: phone,
      organization_transaction_phone_number: { ...phone, verification: true },
      organization_address_line1: company.street.split(', ')[0],
      organization_address_line2: company.street.split(', ').slice(1).join(', ') || company.town,
      organization_pin_code: company.pin || null,
      organization_city: city._id,
      organization_state: city.state,
      organization_country: countryOf(company.country)._id,
      organization_currency: currencyOf(CURRENCIES[company.country])._id,
      organization_media: [],
      businessIds: [],
      draft_detail: null,
      ...owner?.organization,
    };
  }),
);
const CURRENCIES: Record<string, string> = { IN: 'INR', AE: 'AED', MY: 'MYR', VN: 'VND', DE: 'EUR', SA: 'SAR' };

/** A business by the name that it has in the seeds. By now it may have another one. */
export const organizationOf = (name: string): OrganizationRow => {
  const place = COMPANIES.findIndex(company => company.name === name);
  if (place < 0) throw new Error(`No organization ${name}`);
  return organizations.need(nthOrganization(place + 1));
};
export const nameOf = (id: string): string => organizations.need(id).organization_name;
/** The id of a business by its place in the seeded world, for seeds that are made of many businesses. */
export const nthOrganization = (n: number): string => idOf('organization', n);

/** An organisation as most answers show it: whole, with its places and its currency. */
export function viewOrganization(here: Here, id: string): Organization & { id: string; display_name: string } {
  const row = organizations.need(id);
  const city = cities.get(row.organization_city);
  const state = states.get(row.organization_state);
  const currency = currencies.get(row.organization_currency);
  const { draft_detail, ...shown } = row;
  return {
    ...shown,
    id: row._id,
    display_name: row.organization_name,
    organization_country: countries.get(row.organization_country),
    organization_state: state && { _id: state._id, state_name: state.state_name },
    organization_city: city && { _id: city._id, city_name: city.city_name },
    organization_currency: currency && { _id: currency._id, currency_code: currency.currency_code, currency_name: currency.currency_name },
    organization_media: viewMedia(here, row.organization_media),
  };
}
