import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { DeskPartsModule } from '../answers/desk-parts.module';
import { MyProposalDetailPage } from './my-proposal-detail.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: MyProposalDetailPage }])], exports: [RouterModule] })
export class MyProposalDetailPageRoutingModule {}

@NgModule({ declarations: [MyProposalDetailPage], imports: [DeskPartsModule, MyProposalDetailPageRoutingModule] })
export class MyProposalDetailPageModule {}
