import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { ListEndComponent } from '@app/ui/list-end.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { SwitchComponent } from '@app/ui/switch.component';
import { LogisticsCardListModule } from '../logistics-card-list/logistics-card-list.module';
import { OrderRowComponent } from '../order-row.component';
import { OmsMyOrderListPage } from './oms-my-order-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: OmsMyOrderListPage }])], exports: [RouterModule] })
export class OmsMyOrderListPageRoutingModule {}

@NgModule({
  declarations: [OmsMyOrderListPage],
  imports: [
    BaseModule,
    SwitchComponent,
    ListEndComponent,
    LogisticsCardListModule,
    OrderRowComponent,
    RefreshComponent,
    OmsMyOrderListPageRoutingModule,
  ],
})
export class OmsMyOrderListPageModule {}
