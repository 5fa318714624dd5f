import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { DateAgoModule } from '@app/services/date-ago.module';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { StatusComponent } from '@app/ui/status.component';
import { TileComponent } from '@app/ui/tile.component';
import { UserInviteListPage } from './user-invite-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: UserInviteListPage }])], exports: [RouterModule] })
export class UserInviteListPageRoutingModule {}

@NgModule({
  declarations: [UserInviteListPage],
  imports: [
    BaseModule,
    DateAgoModule,
    ListFrameComponent,
    OutcomeComponent,
    RefreshComponent,
    StatusComponent,
    TileComponent,
    UserInviteListPageRoutingModule,
  ],
})
export class UserInviteListPageModule {}
