import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { StatusComponent } from '@app/ui/status.component';
import { BusinessRowComponent } from '@app/vemo/business/business-row.component';
import { LikesListPage } from './likes-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: LikesListPage }])], exports: [RouterModule] })
export class LikesListPageRoutingModule {}

@NgModule({
  declarations: [LikesListPage],
  imports: [BaseModule, BusinessRowComponent, LikesListPageRoutingModule, ListFrameComponent, RefreshComponent, StatusComponent],
})
export class LikesListPageModule {}
