import type { Country } from '@app/records/lists';
import { storage } from './storage';

const MAX_REMEMBERED = 6;

/** Remembers the countries that the user has just chosen, since most businesses trade with the same few. */
export function rememberCountries(...chosen: readonly Pick<Country, '_id'>[]): void {
  const ids = [...chosen.map(country => country._id), ...(storage.record('countriesChosen') ?? [])];
  storage.setRecord('countriesChosen', [...new Set(ids)].slice(0, MAX_REMEMBERED));
}

/** Sorts countries: recently chosen ones first, then the user's own (for a new user the phone's), then all others in their order. */
export function likelyFirst(countries: readonly Country[]): Country[] {
  const own = storage.record('organization')?.organization_country?._id;
  const region = new Intl.Locale(navigator.language).region;
  const likely = [...(storage.record('countriesChosen') ?? []), own].flatMap(id => countries.find(country => country._id === id) ?? []);
  const ofPhone = own ? [] : countries.filter(country => country.country_code === region);
  return [...new Set([...likely, ...ofPhone, ...countries])];
}
