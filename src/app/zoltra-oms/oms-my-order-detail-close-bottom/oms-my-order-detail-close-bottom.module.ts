import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { CommitmentComponent } from '@app/ui/commitment.component';
import { SheetComponent } from '@app/ui/sheet.component';
import { OmsMyOrderDetailCloseBottomPage } from './oms-my-order-detail-close-bottom.page';

@NgModule({
  imports: [RouterModule.forChild([{ path: '', component: OmsMyOrderDetailCloseBottomPage }])],
  exports: [RouterModule],
})
export class OmsMyOrderDetailCloseBottomPageRoutingModule {}

@NgModule({
  declarations: [OmsMyOrderDetailCloseBottomPage],
  imports: [BaseModule, CommitmentComponent, SheetComponent, OmsMyOrderDetailCloseBottomPageRoutingModule],
})
export class OmsMyOrderDetailCloseBottomPageModule {}
