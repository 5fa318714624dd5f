import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { SearchFieldComponent } from '@app/ui/search-field.component';
import { RequirementCardComponent } from '../requirement-card.component';
import { InviteViewMoreListRfqPage } from './invite-view-more-list-rfq.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: InviteViewMoreListRfqPage }])], exports: [RouterModule] })
export class InviteViewMoreListRfqPageRoutingModule {}

@NgModule({
  declarations: [InviteViewMoreListRfqPage],
  imports: [
    BaseModule,
    InviteViewMoreListRfqPageRoutingModule,
    ListFrameComponent,
    RefreshComponent,
    RequirementCardComponent,
    SearchFieldComponent,
  ],
})
export class InviteViewMoreListRfqPageModule {}
