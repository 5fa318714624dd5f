import type { AbstractControl, FormGroup } from '@angular/forms';
import type { Choice } from '@app/records/lists';

/** Takes over what was picked, as if it had been typed. */
export function take(form: FormGroup, picked: object): void {
  for (const name of Object.keys(picked)) form.get(name)?.markAsDirty();
  form.patchValue(picked);
}

/** Begins with what is known from last time. Whatever its user has said meanwhile stays. */
export function fillIn(form: FormGroup, known: object): void {
  for (const [name, value] of Object.entries(known)) {
    const field = form.get(name);
    if (field?.pristine && value !== undefined) field.setValue(value);
  }
}

/** A field that nothing is known about begins with what most choose, the first of its entries. */
export function fillInFirst(field: AbstractControl, entries: readonly Choice[] | null): void {
  if (!field.value && entries?.length) field.setValue(entries[0]._id);
}
