/**
 * In a form with several fields the phone's "next" key moves to the next field. Only in the last field does it submit the form.
 */
export function nextField(event: Event): void {
  const field = event.target as HTMLElement;
  if (field.tagName !== 'INPUT') return;
  const fields = [...(field.closest('form')?.querySelectorAll<HTMLElement>('input:not([hidden], [type=checkbox]), .pick') ?? [])];
  const next = fields[fields.indexOf(field) + 1];
  if (!next) return;
  event.preventDefault();
  next.focus();
}
