import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { RequestDetailPartsModule } from '../request-detail/request-detail-parts.module';
import { FrieghtForwardingDetailPage } from './frieght-forwarding-detail.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: FrieghtForwardingDetailPage }])], exports: [RouterModule] })
export class FrieghtForwardingDetailPageRoutingModule {}

@NgModule({ declarations: [FrieghtForwardingDetailPage], imports: [RequestDetailPartsModule, FrieghtForwardingDetailPageRoutingModule] })
export class FrieghtForwardingDetailPageModule {}
