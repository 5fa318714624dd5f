import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';
import { ReportListPage } from './report-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ReportListPage }])], exports: [RouterModule] })
export class ReportListPageRoutingModule {}

@NgModule({ declarations: [ReportListPage], imports: [BaseModule, SheetComponent, ReportListPageRoutingModule] })
export class ReportListPageModule {}
