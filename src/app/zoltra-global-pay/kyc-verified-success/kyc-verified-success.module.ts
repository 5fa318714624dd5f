import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { KycVerifiedSuccessPage } from './kyc-verified-success.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: KycVerifiedSuccessPage }])], exports: [RouterModule] })
export class KycVerifiedSuccessPageRoutingModule {}

@NgModule({ declarations: [KycVerifiedSuccessPage], imports: [BaseModule, KycVerifiedSuccessPageRoutingModule] })
export class KycVerifiedSuccessPageModule {}
