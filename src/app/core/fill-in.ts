import type { AbstractControl, FormGroup } from '@angular/forms';
import type { Choice } from '@app/records/lists';

/** Puts picked values into a form and marks their fields as dirty, as if the user had typed them. */
export function fillInPicked(form: FormGroup, picked: object): void {
  for (const name of Object.keys(picked)) form.get(name)?.markAsDirty();
  form.patchValue(picked);
}

/** Prefills a form with known values. Fields that the user has changed stay as they are. */
export function fillIn(form: FormGroup, known: object): void {
  for (const [name, value] of Object.entries(known)) {
    const field = form.get(name);
    if (field?.pristine && value !== undefined) field.setValue(value);
  }
}

/**
 * Fills in what a lookup has found, except what the user has typed since it began. `before` is the form's value from then.
 */
export function fillInFound(form: FormGroup, found: object, before: object): void {
  const isSame = ([name]: [string, unknown]) => form.get(name)?.value === Reflect.get(before, name);
  form.patchValue(Object.fromEntries(Object.entries(found).filter(isSame)));
}

/** Presets an empty field with the first entry of its list. */
export function fillInFirst(field: AbstractControl, entries: readonly Choice[] | null): void {
  if (!field.value && entries?.length) field.setValue(entries[0]._id);
}
