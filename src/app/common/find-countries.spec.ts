import { of } from 'rxjs';
import { storage } from '@app/core/storage';
import type { Country, ListQuery } from '@app/records/lists';
import type { WebService } from '@app/services/web.service';
import { findCountries } from './find-countries';

const WORLD = { Qatar: 'QA', Ukraine: 'UA', 'United Arab Emirates': 'AE', 'United Kingdom': 'GB', 'United States': 'US' };
const countries = Object.entries(WORLD).map(
  ([country_name, country_code]) => ({ _id: country_code, country_name, country_code }) as Country,
);
/** Knows only English names. */
const web = {
  getCountry: ({ search }: ListQuery & { search: string }) => {
    const data = countries.filter(c => c.country_name.toLowerCase().includes(search.toLowerCase()));
    return of({ data, count: data.length });
  },
} as unknown as WebService;

it.each([
  ['en', 'UAE ', ['AE']],
  ['en', 'uk', ['GB', 'UA']],
  ['en', 'unit', ['AE', 'GB', 'US']],
  ['hi', 'अमेरिका', ['US']],
  ['hi', 'संयुक्त', ['AE', 'US']],
  // The name is written with a dot below the first letter.
  ['hi', 'कतर', ['QA']],
])('finds countries in %s by "%s"', (language, search, codes) => {
  storage.setText('languageCode', language);
  let found: string[] = [];
  findCountries(web, { search, skip: 0, limit: 500 }).subscribe(({ data }) => (found = data.map(c => c.country_code)));
  expect(found).toEqual(codes);
});
