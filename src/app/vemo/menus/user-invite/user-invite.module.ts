import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { FrameComponent } from '@app/ui/frame.component';
import { UserInvitePage } from './user-invite.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: UserInvitePage }])], exports: [RouterModule] })
export class UserInvitePageRoutingModule {}

@NgModule({ declarations: [UserInvitePage], imports: [BaseModule, FrameComponent, UserInvitePageRoutingModule] })
export class UserInvitePageModule {}
