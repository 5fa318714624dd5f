import { aboutBusiness, countryName, currencyName, placeName } from './names';
import { storage } from './storage';
import { loadAllWords } from './words';

const india = { country_code: 'IN', country_name: 'India' };

it.each([
  ['en', 'India', 'Rupees', 'Exporter · Erode, India'],
  ['hi', 'भारत', 'भारतीय रुपया', 'निर्यातक · ईरोड, भारत'],
])('names countries and currencies in %s', async (language, country, currency, about) => {
  storage.setText('languageCode', language);
  await loadAllWords();
  expect(countryName(india)).toBe(country);
  expect(currencyName({ _id: '1', currency_code: 'INR', currency_name: 'Rupees' })).toBe(currency);
  expect(aboutBusiness('Exporter', { organization_city: { city_name: 'Erode' }, organization_country: india })).toBe(about);
});

it('uses the record’s own name if its code is unknown', () => {
  storage.setText('languageCode', 'hi');
  expect(countryName({ country_code: 'Nowhere', country_name: 'Somewhere' })).toBe('Somewhere');
  expect(countryName({ country_name: 'Somewhere' })).toBe('Somewhere');
  expect(countryName(undefined)).toBe('');
});

it('leaves out a city with the same name as its country', () => {
  const inSingapore = () => placeName({ city_name: 'Singapore' }, { country_code: 'SG', country_name: 'Singapore' });
  expect(inSingapore()).toBe('Singapore');
  storage.setText('languageCode', 'hi');
  expect(inSingapore()).toBe('सिंगापुर');
});
