import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { DateAgoModule } from '@app/services/date-ago.module';
import { BaseModule } from '@app/ui/base.module';
import { FactsComponent } from '@app/ui/facts.component';
import { LongTextComponent } from '@app/ui/long-text.component';
import { StatusComponent } from '@app/ui/status.component';
import { TierComponent } from '@app/ui/tier.component';
import { TileComponent } from '@app/ui/tile.component';
import { RequirementTermsComponent } from '../requirement-terms.component';
import { RequirementDetailPage } from './requirement-detail.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: RequirementDetailPage }])], exports: [RouterModule] })
export class RequirementDetailPageRoutingModule {}

@NgModule({
  declarations: [RequirementDetailPage],
  imports: [
    BaseModule,
    DateAgoModule,
    FactsComponent,
    RequirementDetailPageRoutingModule,
    RequirementTermsComponent,
    StatusComponent,
    LongTextComponent,
    TierComponent,
    TileComponent,
  ],
})
export class RequirementDetailPageModule {}
