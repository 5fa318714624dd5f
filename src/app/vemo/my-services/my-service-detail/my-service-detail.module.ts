import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { RequestDetailPartsModule } from '../request-detail/request-detail-parts.module';
import { MyServiceDetailPage } from './my-service-detail.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: MyServiceDetailPage }])], exports: [RouterModule] })
export class MyServiceDetailPageRoutingModule {}

@NgModule({ declarations: [MyServiceDetailPage], imports: [RequestDetailPartsModule, MyServiceDetailPageRoutingModule] })
export class MyServiceDetailPageModule {}
