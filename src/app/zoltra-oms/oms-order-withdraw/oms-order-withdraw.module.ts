import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { GuideComponent } from '@app/ui/guide.component';
import { OmsOrderWithdrawPage } from './oms-order-withdraw.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: OmsOrderWithdrawPage }])], exports: [RouterModule] })
export class OmsOrderWithdrawPageRoutingModule {}

@NgModule({ declarations: [OmsOrderWithdrawPage], imports: [BaseModule, GuideComponent, OmsOrderWithdrawPageRoutingModule] })
export class OmsOrderWithdrawPageModule {}
