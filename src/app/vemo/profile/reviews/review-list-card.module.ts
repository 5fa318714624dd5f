import { NgModule } from '@angular/core';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { StarsComponent } from '@app/ui/stars.component';
import { ReviewListCardComponent } from './review-list-card.component';
import { ReviewComponent } from './review.component';

@NgModule({
  declarations: [ReviewListCardComponent],
  exports: [ReviewListCardComponent],
  imports: [BaseModule, ListFrameComponent, ReviewComponent, StarsComponent],
})
export class ReviewListCardModule {}
