import { Component, computed, inject, input, output } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { NavController } from '@ionic/angular/nav-controller';
import { isDropped, isRefusedForGood, isMissing, serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { FlagComponent } from './flag.component';
import { NotFoundComponent } from '../common/not-found/not-found.component';

/** Generic 404 messages of web servers ("Cannot GET /…"), which say nothing about the record. */
const GENERIC_404 = /^(not found|cannot [a-z]+ \/.*)?$/i;

/**
 * Something did not load: what, the reason given by the server, and a retry button. A record that was deleted or
 * belongs to others will never load, so its page says so and offers the list of the other records (`listPage`).
 */
@Component({
  selector: 'app-error',
  imports: [FlagComponent, IonIcon, NotFoundComponent, NotTranslatePipe],
  host: { class: 'none', role: 'alert', '[attr.title]': 'null' },
  template: `
    @if (isNotFound()) {
      <app-not-found [message]="notFoundText() || ('record-gone' | notTranslate)" />
    } @else if (isAccessDenied()) {
      <app-not-found [message]="'This cannot be opened' | notTranslate" />
      <p>{{ serverText() }}</p>
    }
    @if (isNotFound() || isAccessDenied()) {
      @if (listPage()) {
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
  /** The reason, if the page knows it better than the failed request. A 404 then counts as temporary, so the user can retry. */
  readonly text = input<string | null>();
  readonly error = input<unknown>();
  readonly retry = output<void>();
  /** On the page of a single record, the address of the list of such records; empty if the page has its own link to it. */
  readonly listPage = input<string>();
  /** The message if the page itself knows that the record was deleted. */
  readonly notFoundText = input<string | null>();

  private readonly isSingleRecord = computed(() => this.listPage() !== undefined);
  /** A 404 means that the record, or the one it belongs to, was deleted. For a whole list, a generic 404 means that the service is down. */
  readonly isNotFound = computed(() => {
    if (this.notFoundText()) return true;
    if (!isMissing(this.error()) || this.text()) return false;
    return this.isSingleRecord() || !GENERIC_404.test(this.serverText());
  });
  /** The record exists, but this user may not see it, so a retry wouldn't help. */
  readonly isAccessDenied = computed(() => !this.isNotFound() && this.isSingleRecord() && isRefusedForGood(this.error()));
  readonly serverText = computed(() => serverMessage(this.error(), ''));
  readonly country = storage.record('organization')?.organization_country?.country_code;
  readonly reason = computed(() =>
    serverMessage(this.error(), isDropped(this.error()) ? undefined : 'Something went wrong. Nothing you have written is lost.'),
  );

  private readonly nav = inject(NavController);

  showList(): void {
    void this.nav.navigateBack('/' + this.listPage());
  }
}
