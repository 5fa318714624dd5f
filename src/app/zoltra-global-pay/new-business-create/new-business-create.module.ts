import { NgModule } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { CountryFieldComponent } from '@app/ui/country-field.component';
import { FieldComponent } from '@app/ui/field.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { PhoneFieldComponent } from '@app/ui/phone-field.component';
import { PickFieldComponent } from '@app/ui/pick-field.component';
import { NewBusinessCreatePage } from './new-business-create.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: NewBusinessCreatePage }])], exports: [RouterModule] })
export class NewBusinessCreatePageRoutingModule {}

@NgModule({
  declarations: [NewBusinessCreatePage],
  imports: [
    BaseModule,
    CountryFieldComponent,
    FieldComponent,
    OutcomeComponent,
    PhoneFieldComponent,
    PickFieldComponent,
    ReactiveFormsModule,
    NewBusinessCreatePageRoutingModule,
  ],
})
export class NewBusinessCreatePageModule {}
