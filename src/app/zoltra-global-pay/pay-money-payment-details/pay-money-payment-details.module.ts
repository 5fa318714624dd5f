import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { FactsComponent } from '@app/ui/facts.component';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { RetryComponent } from '@app/ui/retry.component';
import { StatusComponent } from '@app/ui/status.component';
import { TileComponent } from '@app/ui/tile.component';
import { WalletFrameComponent } from '@app/zoltra-global-pay/wallet-frame.component';
import { PayMoneyPaymentDetailsPage } from './pay-money-payment-details.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: PayMoneyPaymentDetailsPage }])], exports: [RouterModule] })
export class PayMoneyPaymentDetailsPageRoutingModule {}

@NgModule({
  declarations: [PayMoneyPaymentDetailsPage],
  imports: [
    BaseModule,
    FactsComponent,
    MoneyComponent,
    OutcomeComponent,
    RefreshComponent,
    RetryComponent,
    StatusComponent,
    TileComponent,
    WalletFrameComponent,
    PayMoneyPaymentDetailsPageRoutingModule,
  ],
})
export class PayMoneyPaymentDetailsPageModule {}
