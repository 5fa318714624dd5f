import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { TierComponent } from '@app/ui/tier.component';
import { UpgradeSilverModalPage } from './upgrade-silver-modal.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: UpgradeSilverModalPage }])], exports: [RouterModule] })
export class UpgradeSilverModalPageRoutingModule {}

@NgModule({ declarations: [UpgradeSilverModalPage], imports: [BaseModule, TierComponent, UpgradeSilverModalPageRoutingModule] })
export class UpgradeSilverModalPageModule {}
