import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { ZoltraPayWorksExplainPage } from './zoltra-pay-works-explain.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ZoltraPayWorksExplainPage }])], exports: [RouterModule] })
export class ZoltraPayWorksExplainPageRoutingModule {}

@NgModule({ declarations: [ZoltraPayWorksExplainPage], imports: [BaseModule, ZoltraPayWorksExplainPageRoutingModule] })
export class ZoltraPayWorksExplainPageModule {}
