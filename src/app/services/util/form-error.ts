import type { FormGroup } from '@angular/forms';
import { translate } from '@app/core/words';

/** The message for a field's failed validation. */
export interface FormErrorDescription {
  form_control_name: string;
  /** "required", "pattern", "maxlength" … */
  validator_name: string;
  message: string;
}

export function firstFormError(form: FormGroup, texts: readonly FormErrorDescription[]): string | undefined {
  const [name, control] = Object.entries(form.controls).find(([, c]) => c.invalid) ?? [];
  if (!name) return undefined;
  const failed = Object.keys(control?.errors ?? {})[0];
  const text = texts.find(t => t.form_control_name === name && t.validator_name === failed);
  return text?.message ?? translate(`Kindly check ${name.replace('_', ' ')}`);
}
