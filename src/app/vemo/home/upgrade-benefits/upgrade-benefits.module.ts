import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { QuestionsComponent } from '@app/ui/questions.component';
import { StatusComponent } from '@app/ui/status.component';
import { UpgradeBenefitsPage } from './upgrade-benefits.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: UpgradeBenefitsPage }])], exports: [RouterModule] })
export class UpgradeBenefitsPageRoutingModule {}

@NgModule({
  declarations: [UpgradeBenefitsPage],
  imports: [BaseModule, OutcomeComponent, QuestionsComponent, StatusComponent, UpgradeBenefitsPageRoutingModule],
})
export class UpgradeBenefitsPageModule {}
