import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { OrderDetailPartsModule } from '../order-detail/order-detail-parts.module';
import { LogisticsOrderDetailPage } from './logistics-order-detail.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: LogisticsOrderDetailPage }])], exports: [RouterModule] })
export class LogisticsOrderDetailPageRoutingModule {}

@NgModule({ declarations: [LogisticsOrderDetailPage], imports: [OrderDetailPartsModule, LogisticsOrderDetailPageRoutingModule] })
export class LogisticsOrderDetailPageModule {}
