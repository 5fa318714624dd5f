import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { RefreshComponent } from '@app/ui/refresh.component';
import { RetryComponent } from '@app/ui/retry.component';
import { InvitableBusinessComponent } from '../requirements/invitable-business.component';
import { RequirementCardComponent } from '../requirements/requirement-card.component';
import { InvitePagePage } from './invite-page.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: InvitePagePage }])], exports: [RouterModule] })
export class InvitePagePageRoutingModule {}

@NgModule({
  declarations: [InvitePagePage],
  imports: [
    BaseModule,
    InvitableBusinessComponent,
    RefreshComponent,
    RequirementCardComponent,
    RetryComponent,
    InvitePagePageRoutingModule,
  ],
})
export class InvitePagePageModule {}
