import { NgModule } from '@angular/core';
import { DateAgoModule } from '@app/services/date-ago.module';
import { BaseModule } from '@app/ui/base.module';
import { ListEndComponent } from '@app/ui/list-end.component';
import { PostCardComponent } from '../post-card.component';
import { PostsWaitingComponent } from '../posts-waiting.component';
import { PostListCardComponent } from './post-list-card.component';

/** For every page that shows posts. */
@NgModule({
  declarations: [PostListCardComponent],
  imports: [BaseModule, DateAgoModule, ListEndComponent, PostCardComponent, PostsWaitingComponent],
  exports: [PostListCardComponent],
})
export class PostListCardModule {}
