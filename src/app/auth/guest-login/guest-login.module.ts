import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { FlagComponent } from '@app/ui/flag.component';
import { PickFieldComponent } from '@app/ui/pick-field.component';
import { GuestLoginPage } from './guest-login.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: GuestLoginPage }])], exports: [RouterModule] })
export class GuestLoginPageRoutingModule {}

@NgModule({ declarations: [GuestLoginPage], imports: [BaseModule, FlagComponent, PickFieldComponent, GuestLoginPageRoutingModule] })
export class GuestLoginPageModule {}
