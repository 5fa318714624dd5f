import type { AbstractControl } from '@angular/forms';

/**
 * Whether a form is valid. If not, all its fields show their errors, and the first one with an error is scrolled into
 * view: `if (!validateForm(this.form, this.host)) return;` with the page's own element.
 */
export function validateForm(form: AbstractControl, page: HTMLElement): boolean {
  if (form.valid) return true;
  form.markAllAsTouched();
  showFirstError(page);
  return false;
}

/** Scrolls the first field with an error into view and focuses it. */
export function showFirstError(page: HTMLElement): void {
  // The fields must render their errors first.
  setTimeout(() => {
    const box = page.querySelector<HTMLElement>('.box.bad, .field:has(> .hint.bad)');
    box?.scrollIntoView({ block: 'center', behavior: 'smooth' });
    // The input is focused even if a button for the currency or country stands before it.
    const field = box?.querySelector<HTMLElement>('input, textarea, select, .pick, .ql-editor') ?? box?.querySelector('button');
    field?.focus({ preventScroll: true });
  });
}
