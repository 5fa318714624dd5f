import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { FieldComponent } from '@app/ui/field.component';
import { HostedGuideComponent } from '@app/ui/hosted-guide.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { PgOverviewStepsPage } from './pg-overview-steps.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: PgOverviewStepsPage }])], exports: [RouterModule] })
export class PgOverviewStepsPageRoutingModule {}

@NgModule({
  declarations: [PgOverviewStepsPage],
  imports: [BaseModule, FieldComponent, HostedGuideComponent, OutcomeComponent, PgOverviewStepsPageRoutingModule],
})
export class PgOverviewStepsPageModule {}
