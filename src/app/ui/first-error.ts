import type { AbstractControl } from '@angular/forms';

/**
 * Whether a form is right. If not, all its fields say what they miss, and the first of them comes into view:
 * `if (!isRight(this.form, this.host)) return;` with the page's own element.
 */
export function isRight(form: AbstractControl, page: HTMLElement): boolean {
  if (form.valid) return true;
  form.markAllAsTouched();
  // The fields draw their errors first.
  setTimeout(() => {
    const box = page.querySelector<HTMLElement>('.box.bad');
    box?.scrollIntoView({ block: 'center', behavior: 'smooth' });
    box?.querySelector<HTMLElement>('input, textarea')?.focus({ preventScroll: true });
  });
  return false;
}
