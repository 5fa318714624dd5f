import { NgModule } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { RouterModule } from '@angular/router';
import { DateAgoModule } from '@app/services/date-ago.module';
import { BaseModule } from '@app/ui/base.module';
import { FieldComponent } from '@app/ui/field.component';
import { LongTextComponent } from '@app/ui/long-text.component';
import { OutcomeComponent } from '@app/ui/outcome.component';
import { StarsComponent } from '@app/ui/stars.component';
import { ReviewReplyPage } from './review-reply.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: ReviewReplyPage }])], exports: [RouterModule] })
export class ReviewReplyPageRoutingModule {}

@NgModule({
  declarations: [ReviewReplyPage],
  imports: [
    BaseModule,
    DateAgoModule,
    FieldComponent,
    FormsModule,
    LongTextComponent,
    OutcomeComponent,
    StarsComponent,
    ReviewReplyPageRoutingModule,
  ],
})
export class ReviewReplyPageModule {}
