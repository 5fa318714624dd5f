import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { DateAgoModule } from '@app/services/date-ago.module';
import { BaseModule } from '@app/ui/base.module';
import { ListEndComponent } from '@app/ui/list-end.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { NotificationListPage } from './notification-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: NotificationListPage }])], exports: [RouterModule] })
export class NotificationListPageRoutingModule {}

@NgModule({
  declarations: [NotificationListPage],
  imports: [BaseModule, DateAgoModule, ListEndComponent, RefreshComponent, NotificationListPageRoutingModule],
})
export class NotificationListPageModule {}
