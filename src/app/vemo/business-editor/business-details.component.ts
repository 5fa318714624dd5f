import { Component, input, output } from '@angular/core';
import type { AbstractControl } from '@angular/forms';
import { Validators } from '@angular/forms';
import { languageName } from '@app/core/names';
import { translate } from '@app/core/words';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { ChoicesComponent } from '@app/ui/choices.component';
import { CountryFieldComponent } from '@app/ui/country-field.component';
import { FieldComponent } from '@app/ui/field.component';
import { FORM_DIRECTIVES } from '@app/ui/forms';
import { PhoneFieldComponent } from '@app/ui/phone-field.component';
import { PickFieldComponent } from '@app/ui/pick-field.component';
import type { BusinessDetails } from './business-details';

/** The form fields of `BusinessDetails`. The submit button is at the foot of the page: `type="submit" form="details"`. */
@Component({
  selector: 'app-business-details',
  imports: [
    FORM_DIRECTIVES,
    ChoicesComponent,
    CountryFieldComponent,
    FieldComponent,
    NotTranslatePipe,
    PhoneFieldComponent,
    PickFieldComponent,
  ],
  templateUrl: './business-details.component.html',
  styles: 'h2 { margin-bottom: 16px }',
})
export class BusinessDetailsComponent {
  readonly details = input.required<BusinessDetails>();
  readonly send = output<void>();

  get controls(): BusinessDetails['businessprofileForm']['controls'] {
    return this.details().businessprofileForm.controls;
  }
  missing(...controls: AbstractControl[]): string | null {
    return controls.some(control => control.touched && control.invalid) ? String(translate('Fill this in')) : null;
  }
  isOptional(control: AbstractControl): boolean {
    return !control.hasValidator(Validators.required);
  }
  get languages(): string {
    return (this.controls.business_language.value ?? []).map(languageName).join(', ');
  }
  names<T extends object>(list: readonly T[] | null | undefined, name: keyof T): string {
    return (list ?? []).map(entry => translate(entry[name])).join(', ');
  }
}
