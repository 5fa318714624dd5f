import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { DeskPartsModule } from '../answers/desk-parts.module';
import { MyProposalCardModule } from '../my-proposal-card/my-proposal-card.module';
import { MyProposalListPage } from './my-proposal-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: MyProposalListPage }])], exports: [RouterModule] })
export class MyProposalListPageRoutingModule {}

@NgModule({
  declarations: [MyProposalListPage],
  imports: [DeskPartsModule, MyProposalCardModule, RouterModule, MyProposalListPageRoutingModule],
})
export class MyProposalListPageModule {}
