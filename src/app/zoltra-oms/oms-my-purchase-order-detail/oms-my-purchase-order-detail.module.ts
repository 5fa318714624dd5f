import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { OrderDetailPartsModule } from '../order-detail/order-detail-parts.module';
import { OmsMyPurchaseOrderDetailPage } from './oms-my-purchase-order-detail.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: OmsMyPurchaseOrderDetailPage }])], exports: [RouterModule] })
export class OmsMyPurchaseOrderDetailPageRoutingModule {}

@NgModule({ declarations: [OmsMyPurchaseOrderDetailPage], imports: [OrderDetailPartsModule, OmsMyPurchaseOrderDetailPageRoutingModule] })
export class OmsMyPurchaseOrderDetailPageModule {}
