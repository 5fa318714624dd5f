import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { QuestionsComponent } from '@app/ui/questions.component';
import { UpgradeSilverFaqPage } from './upgrade-silver-faq.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: UpgradeSilverFaqPage }])], exports: [RouterModule] })
export class UpgradeSilverFaqPageRoutingModule {}

@NgModule({ declarations: [UpgradeSilverFaqPage], imports: [BaseModule, QuestionsComponent, UpgradeSilverFaqPageRoutingModule] })
export class UpgradeSilverFaqPageModule {}
