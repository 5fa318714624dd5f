import { of } from 'rxjs';
import { storage } from '@app/core/storage';
import { findPlaces, findByShownText } from './list-search';

const CITIES = ['Bengaluru', 'Kochi', 'Madurai', 'Chennai'];
const SHOWN: Record<string, string> = { German: 'जर्मन', French: 'फ़्रेंच' };

/** A platform that knows only English names. */
const platformOf = (names: string[]) => (query: { search?: string }) => {
  const data = names.filter(name => name.toLowerCase().includes((query.search ?? '').toLowerCase()));
  return of({ data, count: data.length });
};
const found = (list: ReturnType<typeof findPlaces<string>>, search: string): string[] => {
  let rows: string[] = [];
  list({ search, skip: 0, limit: 10 }).subscribe(({ data }) => (rows = data));
  return rows;
};

it.each([
  ['bangalore', ['Bengaluru']],
  ['Cochi', ['Kochi']],
  ['madr', ['Chennai']],
  ['mad', ['Madurai']],
  ['Paris', []],
])('finds places by "%s"', (search, cities) => {
  expect(found(findPlaces(platformOf(CITIES)), search)).toEqual(cities);
});

it('finds what is shown in Hindi, also without the dot below a letter', () => {
  storage.setText('languageCode', 'hi');
  const languages = findByShownText(platformOf(Object.keys(SHOWN)), name => SHOWN[name]);
  expect(found(languages, 'फ्रेंच')).toEqual(['French']);
});
