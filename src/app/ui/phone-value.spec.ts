import { phoneValue, recordedPhone } from './phone-value';

it.each([
  ['with the plus', { phone_number: '122000000', country: 'MY', ext: '+60' }, 'MY', '+60'],
  ['without the plus', { phone_number: '122000000', country: 'MY', ext: '60' }, 'MY', '+60'],
  ['without a country', { phone_number: '122000000', ext: '60' }, 'IN', '+60'],
  ['without a code', { phone_number: '122000000', country: 'MY' }, 'MY', ''],
])('takes a number on record into the field: %s', (_, phone, countryCode, dialCode) =>
  expect(phoneValue(phone, 'IN')).toEqual({ number: '122000000', countryCode, dialCode }),
);

it('takes a record without a number for none', () => {
  expect(phoneValue({ phone_number: '', country: 'MY', ext: '60' })).toBeNull();
  expect(recordedPhone(null)).toBeUndefined();
});
