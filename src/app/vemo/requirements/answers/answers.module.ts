import { NgModule } from '@angular/core';
import { BaseModule } from '@app/ui/base.module';
import { ListEndComponent } from '@app/ui/list-end.component';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { StatusComponent } from '@app/ui/status.component';
import { TierComponent } from '@app/ui/tier.component';
import { TileComponent } from '@app/ui/tile.component';
import { RequirementTermsComponent } from '../requirement-terms.component';
import { AnswerRowComponent } from './answer-row.component';
import { AnswerTermsComponent } from './answer-terms.component';
import { DateAgoPipe } from '@app/services/date-ago.pipe';

const PARTS = [
  AnswerRowComponent,
  AnswerTermsComponent,
  BaseModule,
  DateAgoPipe,
  ListEndComponent,
  ListFrameComponent,
  OutcomeComponent,
  RefreshComponent,
  RequirementTermsComponent,
  StatusComponent,
  TierComponent,
  TileComponent,
];

/** The components that the pages of proposals, enquiries and quotations share. */
@NgModule({ imports: PARTS, exports: PARTS })
export class AnswersModule {}
