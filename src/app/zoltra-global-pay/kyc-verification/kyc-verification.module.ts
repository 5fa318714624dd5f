import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { FlagComponent } from '@app/ui/flag.component';
import { PicturesComponent } from '@app/ui/pictures.component';
import { StepsComponent } from '@app/ui/steps.component';
import { KycVerificationPage } from './kyc-verification.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: KycVerificationPage }])], exports: [RouterModule] })
export class KycVerificationPageRoutingModule {}

@NgModule({
  declarations: [KycVerificationPage],
  imports: [BaseModule, FlagComponent, PicturesComponent, StepsComponent, KycVerificationPageRoutingModule],
})
export class KycVerificationPageModule {}
