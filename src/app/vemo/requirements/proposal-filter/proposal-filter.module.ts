import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { SheetComponent } from '@app/ui/sheet.component';
import { ProposalFilterPage } from './proposal-filter.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ProposalFilterPage }])], exports: [RouterModule] })
export class ProposalFilterPageRoutingModule {}

@NgModule({ declarations: [ProposalFilterPage], imports: [BaseModule, SheetComponent, ProposalFilterPageRoutingModule] })
export class ProposalFilterPageModule {}
