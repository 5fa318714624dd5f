import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { DeskPartsModule } from '../answers/desk-parts.module';
import { MyEnquiryProductDetailPage } from './my-enquiry-product-detail.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: MyEnquiryProductDetailPage }])], exports: [RouterModule] })
export class MyEnquiryProductDetailPageRoutingModule {}

@NgModule({ declarations: [MyEnquiryProductDetailPage], imports: [DeskPartsModule, MyEnquiryProductDetailPageRoutingModule] })
export class MyEnquiryProductDetailPageModule {}
