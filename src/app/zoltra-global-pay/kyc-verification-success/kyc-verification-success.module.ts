import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { KycVerificationSuccessPage } from './kyc-verification-success.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: KycVerificationSuccessPage }])], exports: [RouterModule] })
export class KycVerificationSuccessPageRoutingModule {}

@NgModule({ declarations: [KycVerificationSuccessPage], imports: [BaseModule, KycVerificationSuccessPageRoutingModule] })
export class KycVerificationSuccessPageModule {}
