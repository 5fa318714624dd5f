import { Component, input, output } from '@angular/core';
import { storage } from '@app/core/storage';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { BusyComponent } from '@app/ui/busy.component';
import { FieldComponent } from '@app/ui/field.component';
import { PhoneFieldComponent } from '@app/ui/phone-field.component';
import { TileComponent } from '@app/ui/tile.component';
import type { OwnerFields } from './owner-form';
import { FORM_DIRECTIVES } from '@app/ui/forms';

/** Name, phone, photo and a few words about one owner. */
@Component({
  selector: 'app-owner-fields',
  imports: [FORM_DIRECTIVES, BusyComponent, FieldComponent, NotTranslatePipe, PhoneFieldComponent, TileComponent],
  template: `<div [formGroup]="fields()">
    @let photo = fields().value.media;
    <div class="field">
      <div class="row">
        <app-tile kind="person" size="l" [name]="fields().value.owner_name" [picture]="photo ? photo.mediaURL : null" />
        <button class="btn line auto" type="button" [appBusy]="busy()" (click)="pick.emit()">
          {{ (photo ? 'change-picture' : 'add-a-picture') | notTranslate }}
        </button>
      </div>
      @if (fields().controls.media.touched && fields().controls.media.invalid) {
        <p class="hint bad" role="alert">{{ 'Fill this in' | notTranslate }}</p>
      }
    </div>
    <app-field [label]="'name' | notTranslate">
      <input type="text" formControlName="owner_name" autocomplete="off" autocapitalize="words" enterkeyhint="next" />
    </app-field>
    <app-field optional [label]="'phone-number' | notTranslate">
      <app-phone-field formControlName="owner_phone_number" [country]="country" />
    </app-field>
    <app-field optional [label]="'description' | notTranslate"><textarea formControlName="description"></textarea></app-field>
  </div>`,
})
export class OwnerFieldsComponent {
  readonly fields = input.required<OwnerFields>();
  readonly busy = input(false);
  readonly pick = output<void>();

  readonly country = storage.record('organization')?.organization_country?.country_code;
}
