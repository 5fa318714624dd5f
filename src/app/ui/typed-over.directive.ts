import { Directive } from '@angular/core';

/** A field that begins with a number of its own: what is typed takes its place, where "24" would become "124". */
@Directive({ selector: '[appTypedOver]', host: { '(focusin)': 'select($event)' } })
export class TypedOverDirective {
  select({ target }: FocusEvent): void {
    const input = target as HTMLInputElement;
    // An iPhone takes away what is selected before the tap is over.
    input.addEventListener('click', () => input.select(), { once: true });
  }
}
