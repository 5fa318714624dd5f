import { type AbstractControl, FormArray, FormControl, FormGroup, Validators } from '@angular/forms';
import type { FormField } from '@app/records/services';
import { translate } from '@app/core/words';
import type { ConfiguredAccount } from '@app/records/wallet';

type Line = { name: string; value: string };
const LINES = 'lineItems';

export const isLines = ({ ui }: FormField): boolean => ui.type === 'kv';
export const isChoice = ({ ui }: FormField): boolean => ui.dataSource === 'server' || ui.dataSource === 'manually';

/** What a field is called. The platform may leave that out: then as the app knows it, else its bare name as words. */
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

/** A form out of the fields that the platform names, filled with what is stored. */
export function formOf(fields: readonly FormField[], stored?: ConfiguredAccount): FormGroup {
  const form = new FormGroup<Record<string, AbstractControl>>({});
  for (const field of fields) {
    const { formcontrollerName: name, defaultvalue, required } = field.ui;
    const control = isLines(field)
      ? new FormArray((stored?.additionalInfo?.lineItems ?? []).map(newLine))
      : new FormControl(stored ? storedValue(field, stored) : (defaultvalue ?? null), required ? Validators.required : null);
    form.setControl(isLines(field) ? field.field : name, control);
  }
  return form;
}

/** What was chosen is stored as the whole entry. */
export function storedValue({ ui }: FormField, account: Record<string, unknown>): unknown {
  const value = account[ui.formcontrollerName];
  const chosen = value && typeof value === 'object' ? (value as Record<string, unknown>)[ui.keyToSend ?? ''] : value;
  return chosen === 'null' ? null : (chosen ?? null);
}

/** The values as the platform takes them: all as text, the lines by themselves. */
export function bodyOf(form: FormGroup): Record<string, unknown> & { additionalInfo?: { lineItems: Line[] } } {
  const values = form.getRawValue() as Record<string, unknown>;
  return Object.fromEntries(
    Object.entries(values).map(([name, value]) =>
      name === LINES && Array.isArray(value) ? ['additionalInfo', { lineItems: value as Line[] }] : [name, String(value ?? null)],
    ),
  );
}

/** An entry to choose from, with what is sent and what is read. */
export interface Option {
  _id: string;
  name: string;
}
/** Lists come bare or under `data`. */
export function optionsOf({ ui }: FormField, answer: unknown): Option[] {
  const rows = Array.isArray(answer) ? answer : (answer as { data?: unknown } | null)?.data;
  if (!Array.isArray(rows)) return [];
  return (rows as Record<string, unknown>[]).flatMap(row => {
    const value = row[ui.keyToSend ?? ''];
    const name = row['category_name'] ?? row['name'] ?? row['label'] ?? value;
    return value === undefined || value === null ? [] : [{ _id: String(value), name: String(name) }];
  });
}
