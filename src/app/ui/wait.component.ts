import { booleanAttribute, Component, input } from '@angular/core';

/** Fills a page on which the user can only wait. The content follows the title. */
@Component({
  selector: 'app-wait',
  host: { role: 'status', '[attr.title]': 'null' },
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      align-items: center;
      gap: 24px;
      padding: 30vh 24px 24px;
      text-align: center;
    }
    .wheel {
      width: 48px;
      height: 48px;
      color: var(--zg-action);
    }
  `,
  template: `
    @if (!isOver()) {
      <span class="wheel" aria-hidden="true"></span>
    }
    <h1>{{ title() }}</h1>
    <ng-content />
  `,
})
export class WaitComponent {
  readonly title = input.required<string>();
  /** There is nothing left to wait for; the title says why. */
  readonly isOver = input(false, { transform: booleanAttribute });
}
