import { type ValidatorFn, Validators } from '@angular/forms';
import { notBlank } from '@app/core/not-blank';
import { translate } from '@app/core/words';
import type { OrgFormField } from '@app/records/people';

/** What every new business is asked. Its country may ask for more. */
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
export const isForAll = ({ field }: OrgFormField): boolean => DEFAULT_FIELDS.some(f => f.field === field);

/** The order in which a trader knows the answers. The importer-exporter code comes early: it brings the next ones along. */
const ORDER = [
  'trader-type', 'iec-number', 'business-name', 'pan', 'registration-no', 'nric', 'sst', 'tin',
  'address-line-1', 'address-line-2', 'state', 'city', 'pincode', 'phone-number',
]; // prettier-ignore

/** Fields that this app doesn't know yet come after the other numbers of a business. */
const place = ({ field }: OrgFormField): number => (ORDER.includes(field) ? ORDER.indexOf(field) : ORDER.indexOf('tin') + 0.5);
export const inOrder = (fields: OrgFormField[]): OrgFormField[] => fields.sort((a, b) => place(a) - place(b));

/** Codes of ten capitals and digits, which are checked as soon as they are whole. */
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
/** What to say for each error of a field. */
export function errorsOf(field: string): Record<string, string> {
  const errors: Record<string, string> = { unverified: translate('Please verify pan number') };
  if (MESSAGES[field]) for (const kind of ['required', 'minlength', 'maxlength', 'invalid']) errors[kind] = translate(MESSAGES[field]);
  return errors;
}

const NAME = /[A-Za-z0-9 @!#$%^&*)(+=._-]/;
// Without its signs the house number 12/4 would become 124.
const ADDRESS = /[A-Za-z0-9 ,./#&'()-]/;
const TAKEN: Record<string, RegExp> = {
  'business-name': NAME,
  city: NAME,
  state: NAME,
  'phone-number': /[\d.]/,
  'address-line-1': ADDRESS,
  'address-line-2': ADDRESS,
};
/** What to say to somebody who types more than the field takes. */
export const narrowHint = (field: string): string =>
  field === 'phone-number' ? 'digits-only' : field in TAKEN ? 'letters-digits-signs' : 'letters-digits-only';

/** Letters of their own, which have no accent to lose. */
const LATIN: Record<string, string> = { đ: 'd', ð: 'd', ø: 'o', ł: 'l', ı: 'i', ß: 'ss', æ: 'ae', œ: 'oe', þ: 'th' };
function inLatin(letter: string): string {
  const small = letter.toLowerCase();
  const latin = LATIN[small] ?? letter.normalize('NFD')[0];
  return small in LATIN && letter !== small ? latin[0].toUpperCase() + latin.slice(1) : latin;
}
/** Without what the field doesn't take. Letters lose only their accents. */
export function takenBy(field: string, text: string): string {
  const isTaken = (letter: string) => (TAKEN[field] ?? /[A-Za-z0-9 ]/).test(letter);
  return [...text]
    .flatMap(letter => (isTaken(letter) ? letter : [...inLatin(letter)]))
    .filter(isTaken)
    .join('');
}

/** What the keyboard of the phone offers for a field. */
export const AUTOCOMPLETE: Partial<Record<string, string>> = {
  'business-name': 'organization',
  'phone-number': 'tel-national',
  'address-line-1': 'address-line1',
  'address-line-2': 'address-line2',
  pincode: 'postal-code',
};
