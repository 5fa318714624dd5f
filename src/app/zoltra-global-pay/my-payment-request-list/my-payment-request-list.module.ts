import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { TileComponent } from '@app/ui/tile.component';
import { RequestRowComponent } from '@app/zoltra-global-pay/request-row.component';
import { MyPaymentRequestListPage } from './my-payment-request-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: MyPaymentRequestListPage }])], exports: [RouterModule] })
export class MyPaymentRequestListPageRoutingModule {}

@NgModule({
  declarations: [MyPaymentRequestListPage],
  imports: [BaseModule, RequestRowComponent, TileComponent, MyPaymentRequestListPageRoutingModule],
})
export class MyPaymentRequestListPageModule {}
