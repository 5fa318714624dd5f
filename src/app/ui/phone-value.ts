import type { Phone } from '@app/records/people';
import type { PhoneValue } from './phone-numbers';

/** Converts a stored number for the phone field. `country` is the owner's, for records that don't name one. */
export function toPhoneValue(phone: Partial<Phone> | null | undefined, country = ''): PhoneValue | null {
  const { phone_number: number, country: own, ext } = phone ?? {};
  // The stored code may lack the plus.
  return number ? { number, countryCode: own || country, dialCode: ext ? ext.replace(/^\+?/, '+') : '' } : null;
}

/** Converts the value of the phone field to the form in which records store it. */
export function toStoredPhone(phone: PhoneValue): Phone;
export function toStoredPhone(phone: PhoneValue | null | undefined): Phone | undefined;
export function toStoredPhone(phone: PhoneValue | null | undefined): Phone | undefined {
  return phone ? { country: phone.countryCode, ext: phone.dialCode, phone_number: phone.number } : undefined;
}
