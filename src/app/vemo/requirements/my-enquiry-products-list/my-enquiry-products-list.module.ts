import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { DeskPartsModule } from '../answers/desk-parts.module';
import { MyEnquiryProductsListPage } from './my-enquiry-products-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: MyEnquiryProductsListPage }])], exports: [RouterModule] })
export class MyEnquiryProductsListPageRoutingModule {}

@NgModule({ declarations: [MyEnquiryProductsListPage], imports: [DeskPartsModule, MyEnquiryProductsListPageRoutingModule] })
export class MyEnquiryProductsListPageModule {}
