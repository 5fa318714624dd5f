import type { AbstractControl } from '@angular/forms';

/**
 * Whether a form is right. If not, all its fields say what they miss, and the first of them comes into view:
 * `if (!isRight(this.form, this.host)) return;` with the page's own element.
 */
export function isRight(form: AbstractControl, page: HTMLElement): boolean {
  if (form.valid) return true;
  form.markAllAsTouched();
  showFirstError(page);
  return false;
}

/** Brings the first field into view that is marked as wrong, ready for typing or choosing. */
export function showFirstError(page: HTMLElement): void {
  // The fields draw their errors first.
  setTimeout(() => {
    const box = page.querySelector<HTMLElement>('.box.bad, .field:has(> .hint.bad)');
    box?.scrollIntoView({ block: 'center', behavior: 'smooth' });
    // A currency or a country stands before the amount or the number that is missing.
    const field = box?.querySelector<HTMLElement>('input, textarea, select, .pick, .ql-editor') ?? box?.querySelector('button');
    field?.focus({ preventScroll: true });
  });
}
