import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { OrderAnnexurePdfPage } from './order-annexure-pdf.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: OrderAnnexurePdfPage }])], exports: [RouterModule] })
export class OrderAnnexurePdfPageRoutingModule {}

@NgModule({ declarations: [OrderAnnexurePdfPage], imports: [BaseModule, OrderAnnexurePdfPageRoutingModule] })
export class OrderAnnexurePdfPageModule {}
