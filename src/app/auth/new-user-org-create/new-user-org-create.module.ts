import { NgModule } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { ChoicesComponent } from '@app/ui/choices.component';
import { CountryFieldComponent } from '@app/ui/country-field.component';
import { FieldComponent } from '@app/ui/field.component';
import { FlagComponent } from '@app/ui/flag.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { PickFieldComponent } from '@app/ui/pick-field.component';
import { LogoFieldComponent } from '@app/vemo/organization/logo-field.component';
import { TermsComponent } from '@app/vemo/organization/terms.component';
import { LogOutComponent } from '../log-out.component';
import { OnboardingStepsComponent } from '../onboarding-steps.component';
import { NewUserOrgCreatePage } from './new-user-org-create.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: NewUserOrgCreatePage }])], exports: [RouterModule] })
export class NewUserOrgCreatePageRoutingModule {}

@NgModule({
  declarations: [NewUserOrgCreatePage],
  imports: [
    BaseModule,
    OutcomeComponent,
    ReactiveFormsModule,
    ChoicesComponent,
    CountryFieldComponent,
    FieldComponent,
    FlagComponent,
    PickFieldComponent,
    LogoFieldComponent,
    TermsComponent,
    LogOutComponent,
    OnboardingStepsComponent,
    NewUserOrgCreatePageRoutingModule,
  ],
})
export class NewUserOrgCreatePageModule {}
