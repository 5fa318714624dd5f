import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { HostedGuideComponent } from '@app/ui/hosted-guide.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { WalletStepsComponent } from '../wallet-steps.component';
import { VanConsentVerifyPage } from './van-consent-verify.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: VanConsentVerifyPage }])], exports: [RouterModule] })
export class VanConsentVerifyPageRoutingModule {}

@NgModule({
  declarations: [VanConsentVerifyPage],
  imports: [BaseModule, HostedGuideComponent, OutcomeComponent, WalletStepsComponent, VanConsentVerifyPageRoutingModule],
})
export class VanConsentVerifyPageModule {}
