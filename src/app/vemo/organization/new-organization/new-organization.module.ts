import { NgModule } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { ChoicesComponent } from '@app/ui/choices.component';
import { CountryFieldComponent } from '@app/ui/country-field.component';
import { FieldComponent } from '@app/ui/field.component';
import { HelpComponent } from '@app/ui/help.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { PhoneFieldComponent } from '@app/ui/phone-field.component';
import { LogoFieldComponent } from '../logo-field.component';
import { TermsComponent } from '../terms.component';
import { NewOrganizationPage } from './new-organization.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: NewOrganizationPage }])], exports: [RouterModule] })
export class NewOrganizationPageRoutingModule {}

@NgModule({
  declarations: [NewOrganizationPage],
  imports: [
    BaseModule,
    ChoicesComponent,
    CountryFieldComponent,
    FieldComponent,
    HelpComponent,
    LogoFieldComponent,
    OutcomeComponent,
    PhoneFieldComponent,
    ReactiveFormsModule,
    TermsComponent,
    NewOrganizationPageRoutingModule,
  ],
})
export class NewOrganizationPageModule {}
