import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { LaneComponent } from '@app/ui/lane.component';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { StatusComponent } from '@app/ui/status.component';
import { MyServiceListPage } from './my-service-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: MyServiceListPage }])], exports: [RouterModule] })
export class MyServiceListPageRoutingModule {}

@NgModule({
  declarations: [MyServiceListPage],
  imports: [BaseModule, LaneComponent, ListFrameComponent, RefreshComponent, StatusComponent, MyServiceListPageRoutingModule],
})
export class MyServiceListPageModule {}
