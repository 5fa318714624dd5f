import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { DeskPartsModule } from '../answers/desk-parts.module';
import { MyProposalCardComponent } from '../my-proposal-card/my-proposal-card.component';
import { MyProposalListPage } from './my-proposal-list.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: MyProposalListPage }])], exports: [RouterModule] })
export class MyProposalListPageRoutingModule {}

@NgModule({
  declarations: [MyProposalListPage],
  imports: [DeskPartsModule, MyProposalCardComponent, RouterModule, MyProposalListPageRoutingModule],
})
export class MyProposalListPageModule {}
