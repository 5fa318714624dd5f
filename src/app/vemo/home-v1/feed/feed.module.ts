import { NgModule } from '@angular/core';
import { RouterModule } from '@angular/router';
import { BaseModule } from '@app/ui/base.module';
import { RefreshComponent } from '@app/ui/refresh.component';
import { HeaderModule } from '@app/vemo/layouts/header/header.module';
import { PostListCardModule } from '@app/vemo/post/post-list-card/post-list-card.module';
import { PostsWaitingComponent } from '@app/vemo/post/posts-waiting.component';
import { FeedPage } from './feed.page';

@NgModule({ imports: [RouterModule.forChild([{ path: '', component: FeedPage }])], exports: [RouterModule] })
export class FeedPageRoutingModule {}

@NgModule({
  declarations: [FeedPage],
  imports: [BaseModule, FeedPageRoutingModule, HeaderModule, PostListCardModule, PostsWaitingComponent, RefreshComponent],
})
export class FeedPageModule {}
