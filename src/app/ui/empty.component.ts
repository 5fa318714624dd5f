import { booleanAttribute, Component, input } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { storage } from '@app/core/storage';
import { FlagComponent } from './flag.component';

/**
 * A list without entries: what will be here, and as content the button that makes it so. A search that found nothing
 * (`search`) names the filter that is in the way and offers to drop it.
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
  /** The sign of what will be here; goods have their lane. */
  readonly icon = input<string>();

  readonly country = storage.record('organization')?.organization_country?.country_code;
}
