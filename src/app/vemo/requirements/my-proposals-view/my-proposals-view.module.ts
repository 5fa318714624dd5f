import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { DeskPartsModule } from '../answers/desk-parts.module';
import { MyProposalsViewPage } from './my-proposals-view.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: MyProposalsViewPage }])], exports: [RouterModule] })
export class MyProposalsViewPageRoutingModule {}

@NgModule({ declarations: [MyProposalsViewPage], imports: [DeskPartsModule, MyProposalsViewPageRoutingModule] })
export class MyProposalsViewPageModule {}
