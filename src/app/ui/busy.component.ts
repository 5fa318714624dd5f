import { booleanAttribute, Component, input } from '@angular/core';

/** A button that sends something: while `appBusy` is true it turns a wheel in place of its icon and can't be tapped again. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'button[appBusy]',
  host: { '[class.busy]': 'appBusy()', '[disabled]': 'appBusy() || disabled()', '[attr.aria-busy]': 'appBusy() || null' },
  template: `@if (appBusy()) {
      <span class="wheel" aria-hidden="true"></span>
    }
    <ng-content />`,
})
export class BusyComponent {
  readonly appBusy = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
}
