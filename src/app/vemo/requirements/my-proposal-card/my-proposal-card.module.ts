import { NgModule } from '@angular/core';
import { DeskPartsModule } from '../answers/desk-parts.module';
import { MyProposalCardComponent } from './my-proposal-card.component';

@NgModule({ declarations: [MyProposalCardComponent], imports: [DeskPartsModule], exports: [MyProposalCardComponent] })
export class MyProposalCardModule {}
