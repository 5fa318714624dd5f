import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { FormsModule, ReactiveFormsModule } from '@angular/forms';
import { AmountFieldComponent } from '@app/ui/amount-field.component';
import { BaseModule } from '@app/ui/base.module';
import { CopyListComponent } from '@app/ui/copy-list.component';
import { FieldComponent } from '@app/ui/field.component';
import { HostedGuideComponent } from '@app/ui/hosted-guide.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { RetryComponent } from '@app/ui/retry.component';
import { StatusComponent } from '@app/ui/status.component';
import { WalletFrameComponent } from '@app/zoltra-global-pay/wallet-frame.component';
import { YourWalletPage } from './your-wallet.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: YourWalletPage }])], exports: [RouterModule] })
export class YourWalletPageRoutingModule {}

@NgModule({
  declarations: [YourWalletPage],
  imports: [
    AmountFieldComponent,
    BaseModule,
    CopyListComponent,
    FieldComponent,
    HostedGuideComponent,
    MoneyComponent,
    OutcomeComponent,
    FormsModule,
    ReactiveFormsModule,
    RetryComponent,
    StatusComponent,
    WalletFrameComponent,
    YourWalletPageRoutingModule,
  ],
})
export class YourWalletPageModule {}
