import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { FaqComponent } from '@app/ui/faq.component';
import { ListEndComponent } from '@app/ui/list-end.component';
import { MoneyComponent } from '@app/ui/money.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { RetryComponent } from '@app/ui/retry.component';
import { StatusComponent } from '@app/ui/status.component';
import { TileComponent } from '@app/ui/tile.component';
import { MovementComponent } from '@app/zoltra-global-pay/movement/movement.component';
import { RequestRowComponent } from '@app/zoltra-global-pay/request-row.component';
import { WalletFrameComponent } from '@app/zoltra-global-pay/wallet-frame.component';
import { VirtualAccountDetailPage } from './virtual-account-detail.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: VirtualAccountDetailPage }])], exports: [RouterModule] })
export class VirtualAccountDetailPageRoutingModule {}

@NgModule({
  declarations: [VirtualAccountDetailPage],
  imports: [
    BaseModule,
    FaqComponent,
    ListEndComponent,
    MoneyComponent,
    MovementComponent,
    RefreshComponent,
    RequestRowComponent,
    RetryComponent,
    StatusComponent,
    TileComponent,
    WalletFrameComponent,
    VirtualAccountDetailPageRoutingModule,
  ],
})
export class VirtualAccountDetailPageModule {}
