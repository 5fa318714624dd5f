import { Component, input, output } from '@angular/core';
import { FormsModule } from '@angular/forms';
import type { Consent } from '@app/records/app';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';

/** The consent of the owner of an identity document, with its checkbox. */
@Component({
  selector: 'app-identity-consent',
  imports: [FormsModule, NotTranslatePipe],
  template: `<label class="check">
    <input type="checkbox" [ngModel]="given()" (ngModelChange)="givenChange.emit($event)" />
    <span>{{ consent()?.consent_text | notTranslate }}</span>
  </label>`,
})
export class IdentityConsentComponent {
  readonly consent = input<Consent>();
  readonly given = input(false);
  readonly givenChange = output<boolean>();
}
