import { NgModule } from '@angular/core';
import { FormsModule, ReactiveFormsModule } from '@angular/forms';
import { RouterModule } from '@angular/router';
import { AgainComponent } from '@app/ui/again.component';
import { BaseModule } from '@app/ui/base.module';
import { CodeFieldComponent } from '@app/ui/code-field.component';
import { FieldComponent } from '@app/ui/field.component';
import { FlagComponent } from '@app/ui/flag.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { PhoneFieldComponent } from '@app/ui/phone-field.component';
import { LogOutComponent } from '../log-out.component';
import { OnboardingStepsComponent } from '../onboarding-steps.component';
import { NewUserOnboardingPage } from './new-user-onboarding.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: NewUserOnboardingPage }])], exports: [RouterModule] })
export class NewUserOnboardingPageRoutingModule {}

@NgModule({
  declarations: [NewUserOnboardingPage],
  imports: [
    AgainComponent,
    BaseModule,
    OutcomeComponent,
    FormsModule,
    ReactiveFormsModule,
    CodeFieldComponent,
    FieldComponent,
    FlagComponent,
    PhoneFieldComponent,
    LogOutComponent,
    OnboardingStepsComponent,
    NewUserOnboardingPageRoutingModule,
  ],
})
export class NewUserOnboardingPageModule {}
