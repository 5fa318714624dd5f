import { FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import { EMAIL } from '@app/core/email';
import { notBlank } from '@app/core/not-blank';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { DirectorInviteAnswer, DirectorOwnerEntry } from '@app/records/directors';
import type { Country } from '@app/records/lists';
import type { PhoneValue } from '@app/ui/phone-numbers';

const text = (...more: ValidatorFn[]) => new FormControl('', { nonNullable: true, validators: [notBlank, ...more] });

/** The form of one director. The country defaults to the business's own, where most directors live. */
export const createDirectorForm = () =>
  new FormGroup({
    directorFirstName: text(Validators.minLength(2)),
    directorLastName: text(Validators.minLength(2)),
    country: new FormControl<Country | null>(storage.record('organization')?.organization_country ?? null, {
      nonNullable: true,
      validators: Validators.required,
    }),
    // A plain text only for the business's own number, which `ownerEntry` gets as `phone`.
    directorContactNum: new FormControl<PhoneValue | string | null>(null, Validators.required),
    directorEmailId: text(Validators.email, Validators.pattern(EMAIL)),
  });
export type DirectorForm = ReturnType<typeof createDirectorForm>;

/** A director as the invitation request needs it. `phone` overrides the number in the form. */
export function ownerEntry(form: DirectorForm, phone?: { phone_number?: string; ext?: string } | null): DirectorOwnerEntry {
  const { directorFirstName, directorLastName, directorEmailId, country, directorContactNum } = form.getRawValue();
  const typed = directorContactNum as PhoneValue | null;
  return {
    firstName: directorFirstName.trim(),
    lastName: directorLastName.trim(),
    email: directorEmailId.trim(),
    country: country?.country_code ?? '',
    phone: (phone?.phone_number || typed?.number || '').replace(/\s/g, ''),
    ext: (phone?.phone_number && phone.ext) || typed?.dialCode || '',
    isPrimaryUser: false,
  };
}

/** The message with the names of those who could not be invited; '' when all were. */
export const invitationError = ({ failesUserInvitationsList: failed }: DirectorInviteAnswer): string =>
  failed?.length
    ? translate('Failed to invite {names}', { names: failed.map(({ firstName, lastName }) => `${firstName} ${lastName}`).join(', ') })
    : '';
