import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { HostedGuideComponent } from '@app/ui/hosted-guide.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { WalletStepsComponent } from '../wallet-steps.component';
import { KycVerificationStatusPage } from './kyc-verification-status.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: KycVerificationStatusPage }])], exports: [RouterModule] })
export class KycVerificationStatusPageRoutingModule {}

@NgModule({
  declarations: [KycVerificationStatusPage],
  imports: [BaseModule, HostedGuideComponent, OutcomeComponent, WalletStepsComponent, KycVerificationStatusPageRoutingModule],
})
export class KycVerificationStatusPageModule {}
