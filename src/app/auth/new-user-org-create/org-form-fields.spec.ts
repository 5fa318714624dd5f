import { removeForbidden } from './org-form-fields';

it.each([
  ['business-name', 'Đắk Lắk Beans', 'Dak Lak Beans'],
  ['business-name', 'Bäckerei Groß & Søn', 'Backerei Gross & Son'],
  ['address-line-1', 'Łódzka 12/4, Æbeltoft', 'Lodzka 12/4, Aebeltoft'],
  ['business-name', '东方 Trading', ' Trading'],
])('in the field %s, turns accented letters into plain ones and removes other scripts: %s', (field, typed, taken) => {
  expect(removeForbidden(field, typed)).toBe(taken);
});
