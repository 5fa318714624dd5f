import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { OrderUpdateDetailsPage } from './order-update-details.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: OrderUpdateDetailsPage }])], exports: [RouterModule] })
export class OrderUpdateDetailsPageRoutingModule {}

@NgModule({ declarations: [OrderUpdateDetailsPage], imports: [BaseModule, OutcomeComponent, OrderUpdateDetailsPageRoutingModule] })
export class OrderUpdateDetailsPageModule {}
