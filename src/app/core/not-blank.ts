import type { ValidatorFn } from '@angular/forms';

/** Required, and blanks alone don't count. */
export const notBlank: ValidatorFn = ({ value }) => {
  const given: unknown = typeof value === 'string' ? value.trim() : value;
  return given ? null : { required: true };
};
