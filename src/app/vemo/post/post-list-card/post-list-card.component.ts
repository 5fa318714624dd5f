import { Component, inject, input, type OnDestroy } from '@angular/core';
import { map, type Observable, tap } from 'rxjs';
import { PagedList } from '@app/core/paged-list';
import { serverMessage } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import type { SnPost } from '@app/records/feed';
import type { Page, Paging } from '@app/records/lists';
import { PostService } from '@app/services/post.service';
import { UnreadService } from '@app/services/unread.service';
import { UtilService } from '@app/services/util.service';
import { PostActions } from '../post-actions';
import { BaseModule } from '@app/ui/base.module';
import { ListEndComponent } from '@app/ui/list-end.component';
import { PostCardComponent } from '../post-card.component';
import { PostsWaitingComponent } from '../posts-waiting.component';

/** The feed of all posts or, with a `source_id`, the posts of one business. */
@Component({
  selector: 'app-post-list-card',
  imports: [BaseModule, ListEndComponent, PostCardComponent, PostsWaitingComponent],
  template: `
    @if (postList.rows().length) {
      @for (post of postList.rows(); track post._id) {
        <app-post-card [post]="post" [actions]="actions" />
      }
      <app-list-end class="sec" [list]="postList" />
    } @else if (postList.isEmpty) {
      <app-empty icon="newspaper-outline" [title]="'no-posts' | notTranslate" [text]="'no-posts-text' | notTranslate" />
    } @else if (postList.state() === 'failed') {
      <app-error [title]="'posts-failed' | notTranslate" [error]="postList.error()" (retry)="postList.retry()" />
    } @else {
      <app-posts-waiting />
    }
  `,
})
export class PostListCardComponent implements OnDestroy {
  private readonly posts = inject(PostService);
  private readonly util = inject(UtilService);
  private readonly unread = inject(UnreadService);

  readonly source_id = input<string>();

  readonly apply_preference = false;
  readonly postList = new PagedList<SnPost>(part => {
    const business = this.source_id();
    return business ? this.getUserPosts(business, part) : this.getPostFeeds(part);
  }, 50);
  readonly actions = new PostActions({
    page: 'Home',
    list: () => this.postList,
  });

  /** Starts again from the top if the user waits to see their new post there, otherwise keeps their place in the list. */
  private readonly published = this.posts.published.subscribe(isAwaited => (isAwaited ? this.postList.restart() : this.postList.reload()));

  ngOnDestroy(): void {
    this.published.unsubscribe();
  }

  private getPostFeeds({ skip, limit }: Paging): Observable<Page<SnPost>> {
    return this.posts.getPostFeed({ skip, limit, apply_preference: this.apply_preference }).pipe(
      map(answer => answer.returnValue),
      tap({
        next: ({ data }) => !skip && data.length && this.markSeen(data[0]),
        error: failure => this.showLoadMoreError(skip, failure),
      }),
    );
  }
  /** Hides the badge for new posts until there are newer ones. */
  private markSeen(newest: SnPost): void {
    storage.setText('last_loaded_post_created_at', newest.created_at);
    this.unread.show_new_feed_batch.set(false);
  }
  private getUserPosts(business: string, { skip, limit }: Paging): Observable<Page<SnPost>> {
    return this.posts.getUserPosts(business, { skip, limit, show_recent: false }).pipe(
      map(answer => answer.returnValue),
      tap({ error: failure => this.showLoadMoreError(skip, failure) }),
    );
  }
  /** Shows a toast if a later page fails. If the first page fails, the error is shown in place of the list. */
  private showLoadMoreError(skip: number, failure: unknown): void {
    if (skip) void this.util.presentToast(serverMessage(failure));
  }
}
