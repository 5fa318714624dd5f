import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { DeskPartsModule } from '../answers/desk-parts.module';
import { MyProductEnquiryViewPage } from './my-product-enquiry-view.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: MyProductEnquiryViewPage }])], exports: [RouterModule] })
export class MyProductEnquiryViewPageRoutingModule {}

@NgModule({ declarations: [MyProductEnquiryViewPage], imports: [DeskPartsModule, MyProductEnquiryViewPageRoutingModule] })
export class MyProductEnquiryViewPageModule {}
