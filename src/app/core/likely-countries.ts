import type { Country } from '@app/records/lists';
import { storage } from './storage';

/** So many countries stand before all others. */
const MOST = 6;

/** Keeps the countries that were chosen last: most businesses trade with a few, again and again. */
export function rememberCountries(...chosen: readonly Pick<Country, '_id'>[]): void {
  const ids = [...chosen.map(country => country._id), ...(storage.record('countriesChosen') ?? [])];
  storage.setRecord('countriesChosen', [...new Set(ids)].slice(0, MOST));
}

/** The countries chosen last first, then the user's own, then all others as they come. A new user's is that of the phone. */
export function likelyFirst(countries: readonly Country[]): Country[] {
  const own = storage.record('organization')?.organization_country?._id;
  const region = new Intl.Locale(navigator.language).region;
  const likely = [...(storage.record('countriesChosen') ?? []), own].flatMap(id => countries.find(country => country._id === id) ?? []);
  const ofPhone = own ? [] : countries.filter(country => country.country_code === region);
  return [...new Set([...likely, ...ofPhone, ...countries])];
}
