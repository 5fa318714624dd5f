import type { ValidatorFn } from '@angular/forms';
import { translate } from './words';

/** Required, and blanks alone don't count. */
export const notBlank: ValidatorFn = ({ value }) => {
  const given: unknown = typeof value === 'string' ? value.trim() : value;
  return given ? null : { required: true };
};

/** A price may be far below 1, as USD 0.35 for a KG, but not nothing. */
export const aboveZero: ValidatorFn = ({ value }) =>
  typeof value === 'number' && value <= 0 ? { aboveZero: { message: translate('more-than-zero') } } : null;
