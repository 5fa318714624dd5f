import type { Organization, Phone } from '@app/records/people';
import type { Call, PlatformOrigin } from '../endpoint';
import { type StoredMedia, viewMedia } from '../files';
import { countries } from '../lists/countries';
import { currencies, currencyOf, type CurrencyRow } from '../lists/currencies';
import { cities, states } from '../lists/places';
import { table } from '../world';

/** References are stored as ids; responses contain the whole records instead. */
export interface OrganizationRow {
  _id: string;
  organization_name: string;
  organization_description: string;
  business_type: string;
  organization_portal_name: string;
  realm_identifier: string;
  reference_id: string;
  /** Missing until somebody claims this organisation. */
  admin_id?: string;
  created_by?: string;
  organization_email: { email: string };
  organization_phone_number: Phone;
  /** The wallet's phone number, and the user who confirmed it. */
  organization_transaction_phone_number?: Phone & { verification: boolean; by?: string };
  organization_address_line1: string;
  organization_address_line2: string;
  organization_pin_code: string | null;
  organization_city?: string;
  organization_state?: string;
  organization_country: string;
  organization_currency: string;
  organization_media: StoredMedia[];
  draft_detail: object | null;
}

export const organizations = table<OrganizationRow>('organization', 2);
export const nameOf = (id: string): string => organizations.need(id).organization_name;

/** An organisation as most responses contain it, with its whole country, state, city and currency. */
export function viewOrganization(here: PlatformOrigin, id: string): Organization {
  const row = organizations.need(id);
  const city = cities.get(row.organization_city);
  const state = states.get(row.organization_state);
  const currency = currencies.get(row.organization_currency);
  const { draft_detail, reference_id, ...shown } = row;
  return {
    ...shown,
    organization_country: countries.get(row.organization_country),
    organization_state: state && { _id: state._id, state_name: state.state_name },
    organization_city: city && { _id: city._id, city_name: city.city_name },
    organization_currency: currency && { _id: currency._id, currency_code: currency.currency_code, currency_name: currency.currency_name },
    organization_media: viewMedia(here, row.organization_media),
  };
}

/** The currency of the caller's business, or US dollars without one. */
export const ownCurrency = ({ caller }: Pick<Partial<Call>, 'caller'>): CurrencyRow =>
  currencies.get(organizations.get(caller?.organizationId)?.organization_currency) ?? currencyOf('USD');
