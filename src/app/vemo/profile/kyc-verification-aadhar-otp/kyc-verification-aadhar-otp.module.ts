import { NgModule } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { CodeFieldComponent } from '@app/ui/code-field.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { KycVerificationAadharOtpPage } from './kyc-verification-aadhar-otp.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: KycVerificationAadharOtpPage }])], exports: [RouterModule] })
export class KycVerificationAadharOtpPageRoutingModule {}

@NgModule({
  declarations: [KycVerificationAadharOtpPage],
  imports: [BaseModule, FormsModule, CodeFieldComponent, OutcomeComponent, KycVerificationAadharOtpPageRoutingModule],
})
export class KycVerificationAadharOtpPageModule {}
