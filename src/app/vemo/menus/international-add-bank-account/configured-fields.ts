import { type AbstractControl, FormArray, FormControl, FormGroup, Validators } from '@angular/forms';
import type { FormField } from '@app/records/services';
import { translate } from '@app/core/words';
import type { ConfiguredAccount } from '@app/records/wallet';

type Line = { name: string; value: string };
const LINES = 'lineItems';

export const hasLineItems = ({ ui }: FormField): boolean => ui.type === 'kv';
export const isChoice = ({ ui }: FormField): boolean => ui.dataSource === 'server' || ui.dataSource === 'manually';

/** The label of a field: the platform's, else the app's own text for this field, else the field's name split into words. */
export function labelOf({ field, ui }: FormField): string {
  if (ui.label) return translate(ui.label);
  for (const name of [ui.formcontrollerName, field]) {
    const key = `bank-${name}`;
    const known = translate(key);
    if (known !== key) return known;
  }
  const words = field
    .replace(/[_-]+/g, ' ')
    .replace(/([a-z])(?=[A-Z])/g, '$1 ')
    .toLowerCase();
  return words.charAt(0).toUpperCase() + words.slice(1);
}

export const newLine = (line: Line = { name: '', value: '' }) =>
  new FormGroup({ name: new FormControl(line.name, { nonNullable: true }), value: new FormControl(line.value, { nonNullable: true }) });

/** Builds the form for a bank account from the fields that the platform defines, filled with the values of a stored account. */
export function formOf(fields: readonly FormField[], stored?: ConfiguredAccount): FormGroup {
  const form = new FormGroup<Record<string, AbstractControl>>({});
  for (const field of fields) {
    if (hasLineItems(field)) {
      form.setControl(field.field, new FormArray((stored?.additionalInfo?.lineItems ?? []).map(newLine)));
      continue;
    }
    const { formcontrollerName, defaultvalue, required } = field.ui;
    const value = stored ? storedValue(field, stored) : (defaultvalue ?? null);
    form.setControl(formcontrollerName, new FormControl(value, required ? Validators.required : null));
  }
  return form;
}

/** The form value of a stored field. A chosen option is stored as its whole record, of which the form holds only the key. */
export function storedValue({ ui }: FormField, account: Record<string, unknown>): unknown {
  const value = account[ui.formcontrollerName];
  const chosen = value && typeof value === 'object' ? (value as Record<string, unknown>)[ui.keyToSend ?? ''] : value;
  return chosen === 'null' ? null : (chosen ?? null);
}

/** The values as the platform expects them: all as text, an empty one as "null", and the line items under `additionalInfo`. */
export function bodyOf(form: FormGroup): Record<string, unknown> & { additionalInfo?: { lineItems: Line[] } } {
  const values = form.getRawValue() as Record<string, unknown>;
  return Object.fromEntries(
    Object.entries(values).map(([name, value]) =>
      name === LINES && Array.isArray(value) ? ['additionalInfo', { lineItems: value as Line[] }] : [name, String(value ?? null)],
    ),
  );
}

/** An option of a select field: `_id` is sent, `name` is shown. */
export interface Option {
  _id: string;
  name: string;
}
/** The options in a response, which is either the list itself or has it under `data`. */
export function optionsOf({ ui }: FormField, answer: unknown): Option[] {
  const rows = Array.isArray(answer) ? answer : (answer as { data?: unknown } | null)?.data;
  if (!Array.isArray(rows)) return [];
  return (rows as Record<string, unknown>[]).flatMap(row => {
    const value = row[ui.keyToSend ?? ''];
    const name = row['category_name'] ?? row['name'] ?? row['label'] ?? value;
    return value === undefined || value === null ? [] : [{ _id: String(value), name: String(name) }];
  });
}
