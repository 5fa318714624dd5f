import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { NotFoundModule } from '@app/common/not-found/not-found.component';
import { BaseModule } from '@app/ui/base.module';
import { FormModule } from '@app/ui/form.module';
import { TileComponent } from '@app/ui/tile.component';
import { RequirementTermsComponent } from '../requirement-terms.component';
import { SendProposalCreatePage } from './send-proposal-create.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: SendProposalCreatePage }])], exports: [RouterModule] })
export class SendProposalCreatePageRoutingModule {}

@NgModule({
  declarations: [SendProposalCreatePage],
  imports: [BaseModule, FormModule, NotFoundModule, RequirementTermsComponent, TileComponent, SendProposalCreatePageRoutingModule],
})
export class SendProposalCreatePageModule {}
