import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { FactsComponent } from '@app/ui/facts.component';
import { SheetComponent } from '@app/ui/sheet.component';
import { BusinessInsightsModelPage } from './business-insights-model.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: BusinessInsightsModelPage }])], exports: [RouterModule] })
export class BusinessInsightsModelPageRoutingModule {}

@NgModule({
  declarations: [BusinessInsightsModelPage],
  imports: [BaseModule, FactsComponent, SheetComponent, BusinessInsightsModelPageRoutingModule],
})
export class BusinessInsightsModelPageModule {}
