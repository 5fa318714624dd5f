/**
 * For forms with several fields, `(keydown.enter)="nextField($event)"`: the phone's "next" key moves to the next field.
 * Only in the last field does it submit the form.
 */
export function nextField(event: Event): void {
  const field = event.target as HTMLElement;
  if (field.tagName !== 'INPUT') return;
  const fields = [...(field.closest('form')?.querySelectorAll<HTMLElement>('input:not([hidden]), .pick') ?? [])];
  const next = fields[fields.indexOf(field) + 1];
  if (!next) return;
  event.preventDefault();
  next.focus();
}
