import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { SlidesComponent } from '@app/ui/slides.component';
import { UpgradeSeeYourBenefitsPage } from './upgrade-see-your-benefits.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: UpgradeSeeYourBenefitsPage }])], exports: [RouterModule] })
export class UpgradeSeeYourBenefitsPageRoutingModule {}

@NgModule({ declarations: [UpgradeSeeYourBenefitsPage], imports: [BaseModule, SlidesComponent, UpgradeSeeYourBenefitsPageRoutingModule] })
export class UpgradeSeeYourBenefitsPageModule {}
