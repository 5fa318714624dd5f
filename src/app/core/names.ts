import type { City, Country, Currency } from '@app/records/lists';
import { language, translate } from './words';

const made = new Map<string, Intl.DisplayNames>();

/** A name in the user's language. In English, and for codes that nobody knows, the record's own name stays. */
function named(type: 'region' | 'currency', code: string | undefined, own: string | undefined): string {
  const to = language();
  if (to === 'en' || !code) return own ?? '';
  const key = `${to} ${type}`;
  try {
    if (!made.has(key)) made.set(key, new Intl.DisplayNames(to, { type, fallback: 'none' }));
    return made.get(key)!.of(code) ?? own ?? '';
  } catch {
    return own ?? '';
  }
}

type NamedCountry = Partial<Pick<Country, 'country_code' | 'country_name'>>;

export const countryName = (country?: NamedCountry | null): string => named('region', country?.country_code, country?.country_name);
export const currencyName = (currency?: Currency | null): string => named('currency', currency?.currency_code, currency?.currency_name);

/** "Erode, India" */
export const placeName = (city?: Partial<City> | null, country?: NamedCountry | null): string =>
  [city?.city_name, countryName(country)].filter(Boolean).join(', ');

interface Placed {
  organization_city?: Partial<City>;
  organization_country?: NamedCountry;
}
/** What tells a business from others of similar names: "Exporter · Erode, India". */
export const aboutBusiness = (traderType?: string | null, at?: Placed | null): string =>
  [traderType && translate(traderType), placeName(at?.organization_city, at?.organization_country)].filter(Boolean).join(' · ');
