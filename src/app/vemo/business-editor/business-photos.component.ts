import { Component, input, output } from '@angular/core';
import type { AbstractControl } from '@angular/forms';
import { translate } from '@app/core/words';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { ChoicesComponent } from '@app/ui/choices.component';
import { FieldComponent } from '@app/ui/field.component';
import { FORM_DIRECTIVES } from '@app/ui/forms';
import { PicturesComponent } from '@app/ui/pictures.component';
import { LogoFieldComponent } from '@app/vemo/organization/logo-field.component';
import type { BusinessPhotos, LinkField } from './business-photos';

/** The form fields of `BusinessPhotos`. The submit button is at the foot of the page: `type="submit" form="photos"`. */
@Component({
  selector: 'app-business-photos',
  imports: [FORM_DIRECTIVES, ChoicesComponent, FieldComponent, LogoFieldComponent, NotTranslatePipe, PicturesComponent],
  host: { style: 'display: block' },
  templateUrl: './business-photos.component.html',
  styles: `
    h2 {
      margin-bottom: 16px;
    }
    .covers {
      margin-bottom: 12px;
      img {
        display: block;
        width: 100%;
        height: 96px;
        border-radius: var(--zg-r-m);
        object-fit: cover;
      }
      > button {
        --per-view: 1.8;
        padding: 0;
        border: 0;
      }
    }
  `,
})
export class BusinessPhotosComponent {
  readonly photos = input.required<BusinessPhotos>();
  /** The name of the business, shown in place of a missing logo. */
  readonly name = input<string | null>();
  readonly send = output<void>();
  /** Emitted on taps on the logo and on the button for the covers. */
  readonly pickLogo = output<void>();
  readonly editCovers = output<void>();

  /** The link fields, in the order in which they are checked. */
  readonly links: { field: LinkField; label: string }[] = [
    { field: 'website_link', label: 'Website' },
    { field: 'insta_link', label: 'Instagram' },
    { field: 'fb_link', label: 'Facebook' },
    { field: 'twitter_link', label: 'Twitter' },
    { field: 'linkedin_link', label: 'LinkedIn' },
  ];
  readonly answers = ['yes', 'no'].map(category_name => ({ _id: category_name, category_name }));

  get controls(): BusinessPhotos['uploadPhotosForm']['controls'] {
    return this.photos().uploadPhotosForm.controls;
  }
  missing(control: AbstractControl): string | null {
    return control.touched && control.invalid ? String(translate('Fill this in')) : null;
  }
}
