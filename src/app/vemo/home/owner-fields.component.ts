import { Component, EventEmitter, Input, Output } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { storage } from '@app/core/storage';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { BusyComponent } from '@app/ui/busy.component';
import { FieldComponent } from '@app/ui/field.component';
import { PhoneFieldComponent } from '@app/ui/phone-field.component';
import { TileComponent } from '@app/ui/tile.component';
import type { OwnerFields } from './owner-form';

/** Name, phone, photo and a few words about one owner. */
@Component({
  selector: 'app-owner-fields',
  imports: [ReactiveFormsModule, BusyComponent, FieldComponent, NotTranslatePipe, PhoneFieldComponent, TileComponent],
  template: `<div [formGroup]="fields">
    <div class="field">
      <div class="row">
        <app-tile
          kind="person"
          size="l"
          [name]="fields.value.owner_name"
          [picture]="fields.value.media ? fields.value.media.mediaURL : null"
        />
        <button class="btn line auto" type="button" [appBusy]="busy" (click)="pick.emit()">
          {{ (fields.value.media ? 'change-picture' : 'add-a-picture') | notTranslate }}
        </button>
      </div>
      @if (fields.controls.media.touched && fields.controls.media.invalid) {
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
  @Input({ required: true }) fields!: OwnerFields;
  @Input() busy = false;
  @Output() readonly pick = new EventEmitter<void>();

  readonly country = storage.record('organization')?.organization_country?.country_code;
}
