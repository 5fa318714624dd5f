import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { DeskPartsModule } from '../answers/desk-parts.module';
import { MyEnquiryViewPage } from './my-enquiry-view.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: MyEnquiryViewPage }])], exports: [RouterModule] })
export class MyEnquiryViewPageRoutingModule {}

@NgModule({ declarations: [MyEnquiryViewPage], imports: [DeskPartsModule, MyEnquiryViewPageRoutingModule] })
export class MyEnquiryViewPageModule {}
