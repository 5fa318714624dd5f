import { FormControl, FormGroup, type ValidatorFn, Validators } from '@angular/forms';
import { EMAIL } from '@app/core/email';
import { notBlank } from '@app/core/not-blank';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { DirectorInviteAnswer, DirectorOwnerEntry } from '@app/records/directors';
import type { Country } from '@app/records/lists';
import type { PhoneValue } from '@app/ui/phone-numbers';

const text = (...more: ValidatorFn[]) => new FormControl('', { nonNullable: true, validators: [notBlank, ...more] });

/** What is asked of each director, most of whom live where their business is. */
export const directorForm = () =>
  new FormGroup({
    directorFirstName: text(Validators.minLength(2)),
    directorLastName: text(Validators.minLength(2)),
    country: new FormControl<Country | null>(storage.record('organization')?.organization_country ?? null, {
      nonNullable: true,
      validators: Validators.required,
    }),
    directorContactNum: new FormControl<PhoneValue | string | null>(null, Validators.required),
    directorEmailId: text(Validators.email, Validators.pattern(EMAIL)),
  });
export type DirectorForm = ReturnType<typeof directorForm>;

/** A director as the invitation names them; `phone` where their number isn't the one in the form. */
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

/** Whom the service could not invite, in words; nothing when all are. */
export const notInvited = ({ failesUserInvitationsList: failed }: DirectorInviteAnswer): string =>
  failed?.length
    ? translate('Failed to invite {names}', { names: failed.map(({ firstName, lastName }) => `${firstName} ${lastName}`).join(', ') })
    : '';
