import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { InvitableBusinessComponent } from '../invitable-business.component';
import { InviteViewMoreListPage } from './invite-view-more-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: InviteViewMoreListPage }])], exports: [RouterModule] })
export class InviteViewMoreListPageRoutingModule {}

@NgModule({
  declarations: [InviteViewMoreListPage],
  imports: [
    BaseModule,
    InvitableBusinessComponent,
    InviteViewMoreListPageRoutingModule,
    ListFrameComponent,
    RefreshComponent,
    SearchFieldComponent,
  ],
})
export class InviteViewMoreListPageModule {}
