import { type ValidatorFn, Validators } from '@angular/forms';
import { notBlank } from '@app/core/not-blank';
import { translate } from '@app/core/words';
import type { OrgFormField } from '@app/records/people';

/** The fields for every new business. Some countries add more. */
export const DEFAULT_FIELDS: readonly OrgFormField[] = [
  { field: 'business-name', isRequired: true },
  { field: 'trader-type', isRequired: true },
  { field: 'phone-number', isRequired: true },
  { field: 'address-line-1', isRequired: false },
  { field: 'address-line-2', isRequired: false },
  { field: 'city', isRequired: true, split: true },
  { field: 'state', isRequired: true, split: true },
  { field: 'pincode', isRequired: true },
];
export const isDefaultField = ({ field }: OrgFormField): boolean => DEFAULT_FIELDS.some(f => f.field === field);

/** The order of the fields, as a trader knows the answers. The importer-exporter code comes early because it fills in the next ones. */
const ORDER = [
  'trader-type', 'iec-number', 'business-name', 'pan', 'registration-no', 'nric', 'sst', 'tin',
  'address-line-1', 'address-line-2', 'state', 'city', 'pincode', 'phone-number',
]; // prettier-ignore

/** Fields that this version of the app doesn't know come after the registration numbers. */
const position = ({ field }: OrgFormField): number => (ORDER.includes(field) ? ORDER.indexOf(field) : ORDER.indexOf('tin') + 0.5);
export const sortFields = (fields: OrgFormField[]): OrgFormField[] => fields.sort((a, b) => position(a) - position(b));

/** Codes of ten capital letters and digits, checked as soon as they are complete. */
export const CODES = ['iec-number', 'pan'];
export const CODE_LENGTH = 10;

export function validators({ field, isRequired }: OrgFormField): ValidatorFn[] {
  if (!isRequired) return [];
  if (field === 'pincode') return [Validators.required, Validators.minLength(2), Validators.maxLength(10)];
  if (field === 'iec-number') return [Validators.required, Validators.minLength(CODE_LENGTH), Validators.maxLength(CODE_LENGTH)];
  return [notBlank];
}

const MESSAGES: Record<string, string> = {
  'iec-number': 'Enter a valid IEC number',
  'business-name': 'Enter a valid business name',
  'phone-number': 'Kindly enter valid phone number',
  pan: 'Enter a valid PAN number',
  city: 'Please select your city',
  state: 'Please select your state',
  pincode: 'Please enter valid pincode',
};
/** The message for each error of a field. */
export function errorsOf(field: string): Record<string, string> {
  const errors: Record<string, string> = { unverified: translate('Please verify pan number') };
  if (MESSAGES[field]) for (const kind of ['required', 'minlength', 'maxlength', 'invalid']) errors[kind] = translate(MESSAGES[field]);
  return errors;
}

const NAME = /[A-Za-z0-9 @!#$%^&*)(+=._-]/;
// Without these characters, the house number 12/4 would become 124.
const ADDRESS = /[A-Za-z0-9 ,./#&'()-]/;
const ALLOWED_CHARACTERS: Record<string, RegExp> = {
  'business-name': NAME,
  city: NAME,
  state: NAME,
  'phone-number': /[\d.]/,
  'address-line-1': ADDRESS,
  'address-line-2': ADDRESS,
};
/** The hint for a user who types characters that the field doesn't accept. */
export function allowedHint(field: string): string {
  if (field === 'phone-number') return 'digits-only';
  return field in ALLOWED_CHARACTERS ? 'letters-digits-signs' : 'letters-digits-only';
}

/** Letters that Unicode normalisation doesn't split into a plain letter and an accent. */
const LATIN: Record<string, string> = { đ: 'd', ð: 'd', ø: 'o', ł: 'l', ı: 'i', ß: 'ss', æ: 'ae', œ: 'oe', þ: 'th' };
function toLatin(letter: string): string {
  const small = letter.toLowerCase();
  if (!(small in LATIN)) return letter.normalize('NFD')[0];
  const latin = LATIN[small];
  return letter === small ? latin : latin[0].toUpperCase() + latin.slice(1);
}
/** Removes the characters that the field doesn't accept. Letters only lose their accents. */
export function removeForbidden(field: string, text: string): string {
  const isAllowed = (letter: string) => (ALLOWED_CHARACTERS[field] ?? /[A-Za-z0-9 ]/).test(letter);
  return [...text]
    .flatMap(letter => (isAllowed(letter) ? letter : [...toLatin(letter)]))
    .filter(isAllowed)
    .join('');
}

/** The `autocomplete` attribute of a field, which decides what the phone's keyboard suggests. */
export const AUTOCOMPLETE: Partial<Record<string, string>> = {
  'business-name': 'organization',
  'phone-number': 'tel-national',
  'address-line-1': 'address-line1',
  'address-line-2': 'address-line2',
  pincode: 'postal-code',
};
