import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { MoneyComponent } from '@app/ui/money.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { TileComponent } from '@app/ui/tile.component';
import { MovementComponent } from '@app/zoltra-global-pay/movement/movement.component';
import { RequestRowComponent } from '@app/zoltra-global-pay/request-row.component';
import { WalletFrameComponent } from '@app/zoltra-global-pay/wallet-frame.component';
import { BulkPaymentsDetailsPage } from './bulk-payments-details.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: BulkPaymentsDetailsPage }])], exports: [RouterModule] })
export class BulkPaymentsDetailsPageRoutingModule {}

@NgModule({
  declarations: [BulkPaymentsDetailsPage],
  imports: [
    BaseModule,
    MoneyComponent,
    MovementComponent,
    OutcomeComponent,
    RefreshComponent,
    RequestRowComponent,
    TileComponent,
    WalletFrameComponent,
    BulkPaymentsDetailsPageRoutingModule,
  ],
})
export class BulkPaymentsDetailsPageModule {}
