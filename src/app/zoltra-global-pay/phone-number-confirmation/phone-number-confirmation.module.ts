import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { FlagComponent } from '@app/ui/flag.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { WalletFrameComponent } from '../wallet-frame.component';
import { WalletStepsComponent } from '../wallet-steps.component';
import { PhoneNumberConfirmationPage } from './phone-number-confirmation.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: PhoneNumberConfirmationPage }])], exports: [RouterModule] })
export class PhoneNumberConfirmationPageRoutingModule {}

@NgModule({
  declarations: [PhoneNumberConfirmationPage],
  imports: [
    BaseModule,
    FlagComponent,
    OutcomeComponent,
    WalletFrameComponent,
    WalletStepsComponent,
    PhoneNumberConfirmationPageRoutingModule,
  ],
})
export class PhoneNumberConfirmationPageModule {}
