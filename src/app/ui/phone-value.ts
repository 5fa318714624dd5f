import type { Phone } from '@app/records/people';
import type { PhoneValue } from './phone-numbers';

/** A number on record as the phone field takes it. `country` is that of its owner, where the record doesn't name one. */
export function phoneValue(phone: Partial<Phone> | null | undefined, country = ''): PhoneValue | null {
  const { phone_number: number, country: own, ext } = phone ?? {};
  // Some records have the plus, others don't.
  return number ? { number, countryCode: own || country, dialCode: ext ? ext.replace(/^\+?/, '+') : '' } : null;
}

/** What the phone field gives, as records keep it. */
export function recordedPhone(phone: PhoneValue): Phone;
export function recordedPhone(phone: PhoneValue | null | undefined): Phone | undefined;
export function recordedPhone(phone: PhoneValue | null | undefined): Phone | undefined {
  return phone ? { country: phone.countryCode, ext: phone.dialCode, phone_number: phone.number } : undefined;
}
