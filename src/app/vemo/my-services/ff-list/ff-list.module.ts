import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { LaneComponent } from '@app/ui/lane.component';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { MoneyComponent } from '@app/ui/money.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { FfListPage } from './ff-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: FfListPage }])], exports: [RouterModule] })
export class FfListPageRoutingModule {}

@NgModule({
  declarations: [FfListPage],
  imports: [BaseModule, LaneComponent, ListFrameComponent, MoneyComponent, RefreshComponent, FfListPageRoutingModule],
})
export class FfListPageModule {}
