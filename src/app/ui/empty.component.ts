import { booleanAttribute, Component, input } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { storage } from '@app/core/storage';
import { FlagComponent } from './flag.component';

/**
 * Shown in place of content. For an empty list: what will appear here, and as content the button that adds the first entry. With `search`:
 * a search without results, and the button that clears it. Also says why a page has nothing to offer this user.
 */
@Component({
  selector: 'app-empty',
  imports: [FlagComponent, IonIcon],
  host: { class: 'none', '[attr.title]': 'null' },
  template: `
    @if (icon()) {
      <ion-icon [name]="icon()" aria-hidden="true" />
    } @else if (!search()) {
      <div class="lane-track" aria-hidden="true">
        <app-flag [country]="country" />
        <span class="lane-line open open-end"><ion-icon name="mode-sea" aria-hidden="true" /></span>
        <span class="flag unknown">?</span>
      </div>
    }
    <h2>{{ title() }}</h2>
    @if (text()) {
      <p>{{ text() }}</p>
    }
    <div class="two"><ng-content /></div>
  `,
})
export class EmptyComponent {
  readonly title = input.required<string>();
  readonly text = input<string | null>();
  readonly search = input(false, { transform: booleanAttribute });
  /** The icon of what will be listed here. Without it, a trade route is drawn, which suits goods. */
  readonly icon = input<string>();

  readonly country = storage.record('organization')?.organization_country?.country_code;
}
