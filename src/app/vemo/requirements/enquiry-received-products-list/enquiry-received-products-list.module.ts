import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { DeskPartsModule } from '../answers/desk-parts.module';
import { EnquiryReceivedProductsListPage } from './enquiry-received-products-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: EnquiryReceivedProductsListPage }])], exports: [RouterModule] })
export class EnquiryReceivedProductsListPageRoutingModule {}

@NgModule({ declarations: [EnquiryReceivedProductsListPage], imports: [DeskPartsModule, EnquiryReceivedProductsListPageRoutingModule] })
export class EnquiryReceivedProductsListPageModule {}
