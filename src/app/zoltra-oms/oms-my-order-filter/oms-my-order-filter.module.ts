import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { OmsMyOrderFilterPage } from './oms-my-order-filter.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: OmsMyOrderFilterPage }])], exports: [RouterModule] })
export class OmsMyOrderFilterPageRoutingModule {}

@NgModule({ declarations: [OmsMyOrderFilterPage], imports: [BaseModule, OmsMyOrderFilterPageRoutingModule] })
export class OmsMyOrderFilterPageModule {}
