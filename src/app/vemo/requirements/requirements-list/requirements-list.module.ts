import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { BecomeSilverComponent } from '@app/ui/become-silver.component';
import { MarketTabComponent } from '@app/ui/market-tab.component';
import { RequirementCardComponent } from '../requirement-card.component';
import { RequirementsListPage } from './requirements-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: RequirementsListPage }])], exports: [RouterModule] })
export class RequirementsListPageRoutingModule {}

@NgModule({
  declarations: [RequirementsListPage],
  imports: [BaseModule, BecomeSilverComponent, MarketTabComponent, RequirementCardComponent, RequirementsListPageRoutingModule],
})
export class RequirementsListPageModule {}
