import { Component, inject, input } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { translate } from '@app/core/words';
import type { Country } from '@app/records/lists';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { CountryFieldComponent } from '@app/ui/country-field.component';
import { FieldComponent } from '@app/ui/field.component';
import { FORM_DIRECTIVES } from '@app/ui/forms';
import { PhoneFieldComponent } from '@app/ui/phone-field.component';
import type { DirectorForm } from './director-form';

/** The form fields for one director. */
@Component({
  selector: 'app-director-fields',
  imports: [CountryFieldComponent, FieldComponent, FORM_DIRECTIVES, NotTranslatePipe, PhoneFieldComponent],
  template: `<div [formGroup]="form()">
    <app-field [label]="'first-name' | notTranslate" [errors]="nameErrors">
      <input type="text" formControlName="directorFirstName" autocomplete="off" enterkeyhint="next" />
    </app-field>
    <app-field [label]="'last-name' | notTranslate" [errors]="nameErrors">
      <input type="text" formControlName="directorLastName" autocomplete="off" enterkeyhint="next" />
    </app-field>
    <app-field [label]="'email' | notTranslate" [errors]="emailErrors" [error]="emailError()">
      <input type="email" inputmode="email" formControlName="directorEmailId" autocapitalize="off" autocomplete="off" enterkeyhint="next" />
    </app-field>
    @let country = form().controls.country;
    <app-country-field
      [country]="country.value ?? undefined"
      [error]="country.touched && country.invalid ? ('Fill this in' | notTranslate) : null"
      (pick)="showCountry()"
    />
    <app-field [label]="'phone-number' | notTranslate" [hint]="phoneHint()">
      <app-phone-field formControlName="directorContactNum" [country]="country.value?.country_code" />
    </app-field>
  </div>`,
})
export class DirectorFieldsComponent {
  readonly form = input.required<DirectorForm>();
  /** The error of an email address that is also used by another director. */
  readonly emailError = input<string | null>();
  /** Says whose phone number this is, when it can't be changed here. */
  readonly phoneHint = input('');

  private readonly overlays = inject(Overlays);
  readonly nameErrors = { minlength: translate('at-least-two-letters') };
  readonly emailErrors = { email: translate('Kindly enter valid email'), pattern: translate('Kindly enter valid email') };

  async showCountry(): Promise<void> {
    const { country } = this.form().controls;
    const chosen = await this.overlays.modal<Country>('CountryListPage');
    if (!chosen) return;
    country.markAsDirty();
    country.setValue(chosen);
  }
}
