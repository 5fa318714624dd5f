import { toPhoneValue, toStoredPhone } from './phone-value';

it.each([
  ['with the plus', { phone_number: '122000000', country: 'MY', ext: '+60' }, 'MY', '+60'],
  ['without the plus', { phone_number: '122000000', country: 'MY', ext: '60' }, 'MY', '+60'],
  ['without a country', { phone_number: '122000000', ext: '60' }, 'IN', '+60'],
  ['without a code', { phone_number: '122000000', country: 'MY' }, 'MY', ''],
])('converts a stored number for the phone field: %s', (_, phone, countryCode, dialCode) =>
  expect(toPhoneValue(phone, 'IN')).toEqual({ number: '122000000', countryCode, dialCode }),
);

it('converts a missing number to an empty value', () => {
  expect(toPhoneValue({ phone_number: '', country: 'MY', ext: '60' })).toBeNull();
  expect(toStoredPhone(null)).toBeUndefined();
});
