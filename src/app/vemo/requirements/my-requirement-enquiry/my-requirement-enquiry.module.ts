import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { DeskPartsModule } from '../answers/desk-parts.module';
import { MyRequirementEnquiryPage } from './my-requirement-enquiry.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: MyRequirementEnquiryPage }])], exports: [RouterModule] })
export class MyRequirementEnquiryPageRoutingModule {}

@NgModule({ declarations: [MyRequirementEnquiryPage], imports: [DeskPartsModule, MyRequirementEnquiryPageRoutingModule] })
export class MyRequirementEnquiryPageModule {}
