import { NgModule } from '@angular/core';
import { BaseModule } from '@app/ui/base.module';
import { ListEndComponent } from '@app/ui/list-end.component';
import { RetryComponent } from '@app/ui/retry.component';
import { ReviewSlideListComponent } from './review-slide-list.component';
import { ReviewComponent } from './review.component';

@NgModule({
  declarations: [ReviewSlideListComponent],
  exports: [ReviewSlideListComponent],
  imports: [BaseModule, ListEndComponent, RetryComponent, ReviewComponent],
})
export class ReviewSlideListModule {}
