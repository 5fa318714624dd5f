import { booleanAttribute, Component, input } from '@angular/core';

/** A button that sends a request. While `appBusy` is true, a spinner replaces its icon and it can't be tapped again. */
@Component({
  // eslint-disable-next-line @angular-eslint/component-selector
  selector: 'button[appBusy]',
  host: { class: 'sends', '[class.busy]': 'appBusy()', '[disabled]': 'appBusy() || disabled()', '[attr.aria-busy]': 'appBusy() || null' },
  template: `@if (appBusy()) {
      <span class="wheel" aria-hidden="true"></span>
    }
    <ng-content />`,
})
export class BusyComponent {
  readonly appBusy = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
}
