import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { OrderDetailPartsModule } from '../order-detail/order-detail-parts.module';
import { OmsMySalesOrderDetailPage } from './oms-my-sales-order-detail.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: OmsMySalesOrderDetailPage }])], exports: [RouterModule] })
export class OmsMySalesOrderDetailPageRoutingModule {}

@NgModule({ declarations: [OmsMySalesOrderDetailPage], imports: [OrderDetailPartsModule, OmsMySalesOrderDetailPageRoutingModule] })
export class OmsMySalesOrderDetailPageModule {}
