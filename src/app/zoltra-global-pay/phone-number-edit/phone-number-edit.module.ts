import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { ReactiveFormsModule } from '@angular/forms';
import { BaseModule } from '@app/ui/base.module';
import { FieldComponent } from '@app/ui/field.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { PhoneFieldComponent } from '@app/ui/phone-field.component';
import { PhoneNumberEditPage } from './phone-number-edit.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: PhoneNumberEditPage }])], exports: [RouterModule] })
export class PhoneNumberEditPageRoutingModule {}

@NgModule({
  declarations: [PhoneNumberEditPage],
  imports: [BaseModule, FieldComponent, OutcomeComponent, PhoneFieldComponent, ReactiveFormsModule, PhoneNumberEditPageRoutingModule],
})
export class PhoneNumberEditPageModule {}
