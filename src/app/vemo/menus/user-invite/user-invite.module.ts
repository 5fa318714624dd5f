import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { UserInvitePage } from './user-invite.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: UserInvitePage }])], exports: [RouterModule] })
export class UserInvitePageRoutingModule {}

@NgModule({ declarations: [UserInvitePage], imports: [BaseModule, UserInvitePageRoutingModule] })
export class UserInvitePageModule {}
