import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { UpgradeSuccessfullyPage } from './upgrade-successfully.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: UpgradeSuccessfullyPage }])], exports: [RouterModule] })
export class UpgradeSuccessfullyPageRoutingModule {}

@NgModule({ declarations: [UpgradeSuccessfullyPage], imports: [BaseModule, UpgradeSuccessfullyPageRoutingModule] })
export class UpgradeSuccessfullyPageModule {}
