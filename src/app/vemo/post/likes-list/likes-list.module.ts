import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { BusinessRowComponent } from '@app/vemo/business/business-row.component';
import { ConnectButtonComponent } from '@app/vemo/business/connect-button.component';
import { LikesListPage } from './likes-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: LikesListPage }])], exports: [RouterModule] })
export class LikesListPageRoutingModule {}

@NgModule({
  declarations: [LikesListPage],
  imports: [BaseModule, BusinessRowComponent, ConnectButtonComponent, LikesListPageRoutingModule, ListFrameComponent, RefreshComponent],
})
export class LikesListPageModule {}
