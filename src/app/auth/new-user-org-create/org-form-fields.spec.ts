import { removeForbidden } from './org-form-fields';

it.each([
  ['business-name', 'Đắk Lắk Beans', 'Dak Lak Beans'],
  ['business-name', 'Bäckerei Groß & Søn', 'Backerei Gross & Son'],
  ['address-line-1', 'Łódzka 12/4, Æbeltoft', 'Lodzka 12/4, Aebeltoft'],
  ['business-name', '东方 Trading', ' Trading'],
])('replaces letters in %s with Latin ones, and removes the others: %s', (field, typed, taken) => {
  expect(removeForbidden(field, typed)).toBe(taken);
});
