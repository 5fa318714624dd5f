import { Directive } from '@angular/core';

/** For fields with a preset number: selects it on focus, so that typing replaces it. Otherwise "24" would become "124". */
@Directive({ selector: '[appTypedOver]', host: { '(focusin)': 'select($event)', '(input)': 'isTyped = true' } })
export class TypedOverDirective {
  /**
   * The user typed the number, so it isn't selected when they come back to correct it. The field resets this when the
   * form sets a new value.
   */
  isTyped = false;

  select({ target }: FocusEvent): void {
    // iPhones clear the selection before the tap is over, so this waits for `click`.
    if (target instanceof HTMLInputElement) target.addEventListener('click', () => this.isTyped || target.select(), { once: true });
  }
}
