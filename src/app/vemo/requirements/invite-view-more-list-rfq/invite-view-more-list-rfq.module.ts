import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { PipeModule } from '@app/pipe.module';
import { RequirementSearchComponent } from '../requirement-search.component';
import { InviteViewMoreListRfqPage } from './invite-view-more-list-rfq.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: InviteViewMoreListRfqPage }])], exports: [RouterModule] })
export class InviteViewMoreListRfqPageRoutingModule {}

@NgModule({
  declarations: [InviteViewMoreListRfqPage],
  imports: [PipeModule, InviteViewMoreListRfqPageRoutingModule, RequirementSearchComponent],
})
export class InviteViewMoreListRfqPageModule {}
