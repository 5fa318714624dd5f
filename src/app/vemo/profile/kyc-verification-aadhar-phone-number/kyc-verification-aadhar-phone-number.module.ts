import { NgModule } from '@angular/core';
import { ReactiveFormsModule } from '@angular/forms';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { FieldComponent } from '@app/ui/field.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { IdentityConsentComponent } from '../proofs/consent.component';
import { KycVerificationAadharPhoneNumberPage } from './kyc-verification-aadhar-phone-number.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: KycVerificationAadharPhoneNumberPage }])], exports: [RouterModule] })
export class KycVerificationAadharPhoneNumberPageRoutingModule {}

@NgModule({
  declarations: [KycVerificationAadharPhoneNumberPage],
  imports: [
    BaseModule,
    ReactiveFormsModule,
    FieldComponent,
    IdentityConsentComponent,
    OutcomeComponent,
    KycVerificationAadharPhoneNumberPageRoutingModule,
  ],
})
export class KycVerificationAadharPhoneNumberPageModule {}
