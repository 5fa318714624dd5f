import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { LegalTypesComponent } from '@app/directors/legal-types.component';
import { BaseModule } from '@app/ui/base.module';
import { FaqComponent } from '@app/ui/faq.component';
import { HostedGuideComponent } from '@app/ui/hosted-guide.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { PgOverviewStepsPage } from './pg-overview-steps.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: PgOverviewStepsPage }])], exports: [RouterModule] })
export class PgOverviewStepsPageRoutingModule {}

@NgModule({
  declarations: [PgOverviewStepsPage],
  imports: [BaseModule, FaqComponent, HostedGuideComponent, LegalTypesComponent, OutcomeComponent, PgOverviewStepsPageRoutingModule],
})
export class PgOverviewStepsPageModule {}
