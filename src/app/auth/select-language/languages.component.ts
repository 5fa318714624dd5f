import { Component, input, output } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import type { AppLanguage } from '@app/records/hosted';

/** Each language under its own name, with a tick at the one in use. */
@Component({
  selector: 'app-languages',
  imports: [IonIcon],
  host: { class: 'list', role: 'radiogroup' },
  styles: `
    [aria-checked='true'] {
      color: var(--zg-accent);
    }
  `,
  template: `
    @for (language of list(); track language.code) {
      @let isChosen = language.code === code();
      <button type="button" role="radio" [attr.aria-checked]="isChosen" [lang]="language.code" (click)="choose.emit(language)">
        <b class="grow">{{ language.name }}</b>
        @if (isChosen) {
          <ion-icon name="checkmark" aria-hidden="true" />
        }
      </button>
    }
  `,
})
export class LanguagesComponent {
  readonly list = input.required<readonly AppLanguage[]>();
  readonly code = input.required<string>();
  readonly choose = output<AppLanguage>();
}
