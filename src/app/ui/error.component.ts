import { Component, computed, inject, input, output } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { NavController } from '@ionic/angular/nav-controller';
import { isDropped, isForbidden, isMissing, serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { FlagComponent } from './flag.component';
import { NotFoundComponent } from '../common/not-found/not-found.component';

/** What a server says by itself of an address that it doesn't know. */
const NO_WORD = /^(not found|cannot [a-z]+ \/.*)?$/i;

/**
 * Something did not load: what, why as far as the server said it, and a way to try again. A record that isn't there any
 * more never will load, nor what belongs to it, nor will somebody else's: its page says so and leads to the others (`list`).
 */
@Component({
  selector: 'app-error',
  imports: [FlagComponent, IonIcon, NotFoundComponent, NotTranslatePipe],
  host: { class: 'none', role: 'alert', '[attr.title]': 'null' },
  template: `
    @if (isGone()) {
      <app-not-found [message]="gone() || ('record-gone' | notTranslate)" />
    } @else if (isClosed()) {
      <app-not-found [message]="'This cannot be opened' | notTranslate" />
      <p>{{ refusal() }}</p>
    }
    @if (isGone() || isClosed()) {
      @if (list()) {
        <button class="btn" type="button" (click)="showList()">{{ 'show-the-list' | notTranslate }}</button>
      }
    } @else {
      <div class="lane-track" aria-hidden="true">
        <app-flag [country]="country" />
        <span class="lane-line open open-end cut"><ion-icon name="cloud-offline-outline" /></span>
        <span class="flag unknown"></span>
      </div>
      <h2>{{ title() || ('did-not-load' | notTranslate) }}</h2>
      <p>{{ text() || reason() }}</p>
      <button class="btn" type="button" (click)="retry.emit()">{{ 'Try again' | notTranslate }}</button>
    }
  `,
})
export class ErrorComponent {
  /** "The requirements did not load". */
  readonly title = input<string | null>();
  /** Why, where the page knows it better than the failed call: then it may load another time, whatever that call said. */
  readonly text = input<string | null>();
  /** What the call failed with. */
  readonly error = input<unknown>();
  readonly retry = output<void>();
  /** Where the other records of its kind are, on the page of a single one; empty if the page has its own way there. */
  readonly list = input<string>();
  /** What to say of a record that the page itself knows to be gone. */
  readonly gone = input<string | null>();

  /** What belongs to a record that is gone never loads either. Of a whole list only a service that is down says nothing but 404. */
  readonly isGone = computed(
    () => !!this.gone() || (isMissing(this.error()) && !this.text() && (this.list() !== undefined || !NO_WORD.test(this.refusal()))),
  );
  /** It is there, but not for this user: asking again changes nothing. */
  readonly isClosed = computed(() => !this.isGone() && this.list() !== undefined && isForbidden(this.error()));
  readonly refusal = computed(() => serverMessage(this.error(), ''));
  readonly country = storage.record('organization')?.organization_country?.country_code;
  readonly reason = computed(() =>
    serverMessage(this.error(), isDropped(this.error()) ? undefined : 'Something went wrong. Nothing you have written is lost.'),
  );

  private readonly nav = inject(NavController);

  showList(): void {
    void this.nav.navigateBack('/' + this.list());
  }
}
