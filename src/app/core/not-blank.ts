import type { ValidatorFn } from '@angular/forms';
import { translate } from './words';

/** Like `Validators.required`, but a text of spaces counts as empty. */
export const notBlank: ValidatorFn = ({ value }) => {
  const given: unknown = typeof value === 'string' ? value.trim() : value;
  return given ? null : { required: true };
};

/** A price must be above zero, but may be far below 1, such as USD 0.35 per KG. */
export const aboveZero: ValidatorFn = ({ value }) =>
  typeof value === 'number' && value <= 0 ? { aboveZero: { message: translate('more-than-zero') } } : null;
