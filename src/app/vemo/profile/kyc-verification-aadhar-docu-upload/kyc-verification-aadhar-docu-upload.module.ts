import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { PicturesComponent } from '@app/ui/pictures.component';
import { IdentityConsentComponent } from '../proofs/consent.component';
import { KycVerificationAadharDocuUploadPage } from './kyc-verification-aadhar-docu-upload.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: KycVerificationAadharDocuUploadPage }])], exports: [RouterModule] })
export class KycVerificationAadharDocuUploadPageRoutingModule {}

@NgModule({
  declarations: [KycVerificationAadharDocuUploadPage],
  imports: [BaseModule, IdentityConsentComponent, OutcomeComponent, PicturesComponent, KycVerificationAadharDocuUploadPageRoutingModule],
})
export class KycVerificationAadharDocuUploadPageModule {}
