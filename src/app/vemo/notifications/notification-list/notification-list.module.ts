import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { DateAgoModule } from '@app/services/date-ago.module';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { NotificationListPage } from './notification-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: NotificationListPage }])], exports: [RouterModule] })
export class NotificationListPageRoutingModule {}

@NgModule({
  declarations: [NotificationListPage],
  imports: [BaseModule, DateAgoModule, ListFrameComponent, RefreshComponent, NotificationListPageRoutingModule],
})
export class NotificationListPageModule {}
