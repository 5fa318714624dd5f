import { Directive } from '@angular/core';

/** A field that begins with a number of its own: what is typed takes its place, where "24" would become "124". */
@Directive({ selector: '[appTypedOver]', host: { '(focusin)': 'select($event)', '(input)': 'isTyped = true' } })
export class TypedOverDirective {
  /** Whoever comes back to their own number corrects it. A field that gets another one from its form takes this back. */
  isTyped = false;

  select({ target }: FocusEvent): void {
    // An iPhone takes away what is selected before the tap is over.
    if (target instanceof HTMLInputElement) target.addEventListener('click', () => this.isTyped || target.select(), { once: true });
  }
}
