import { Component, inject, type OnDestroy, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { finalize, type Subscription } from 'rxjs';
import { isMissing } from '@app/core/server-message';
import type { SnPost } from '@app/records/feed';
import { PostService } from '@app/services/post.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { WebService } from '@app/services/web.service';
import { PostActions } from '../post-actions';
import { BaseModule } from '@app/ui/base.module';
import { PostCardComponent } from '../post-card.component';
import { PostsWaitingComponent } from '../posts-waiting.component';

/** One post on a page of its own. */
@Component({
  selector: 'app-post-detail',
  imports: [BaseModule, PostCardComponent, PostsWaitingComponent],
  templateUrl: './post-detail.page.html',
})
export class PostDetailPage implements OnDestroy {
  private readonly route = inject(ActivatedRoute);
  private readonly nav = inject(NavController);
  private readonly posts = inject(PostService);
  private readonly web = inject(WebService);

  readonly feed = routingURL.FeedPage;
  readonly postDetail = signal<SnPost | undefined>(undefined);
  readonly actions = new PostActions({
    page: 'Post Detail Page',
    isOpen: true,
    shown: this.postDetail,
    deleted: () => void this.nav.navigateBack(`/${routingURL.HomePage}`),
  });
  id = '';
  readonly commentcount = signal(0);
  /** The link to share it by, so that sharing needn't wait. */
  readonly deeplink = signal<string | undefined>(undefined);
  readonly showLoader = signal(true);
  readonly error = signal<unknown>(undefined);
  private loading?: Subscription;

  ionViewWillEnter(): void {
    this.id = this.route.snapshot.paramMap.get('id') ?? '';
    this.postDetails();
  }
  ngOnDestroy(): void {
    this.loading?.unsubscribe();
  }

  /** What shows stays until there is something newer, also when nothing comes. */
  postDetails(): void {
    this.loading?.unsubscribe();
    this.showLoader.set(!this.postDetail());
    this.error.set(undefined);
    this.loading = this.posts
      .getPostDetail(this.id)
      .pipe(finalize(() => this.showLoader.set(false)))
      .subscribe({
        next: ({ data, reaction, reaction_count, comment_count }) => {
          this.commentcount.set(comment_count ?? 0);
          if (!data) return void this.postDetail.set(undefined);
          const likes = { count: [{ _id: null, count: reaction_count ?? 0 }], my_rec: reaction ? [reaction] : [] };
          this.postDetail.set({ ...data, my_rec: !!reaction, snReaction: [likes] });
          this.getDeepLink(data._id);
        },
        error: (failure: unknown) => this.error.set(failure),
      });
  }
  /** Nobody can load it any more: it was deleted. */
  get isGone(): boolean {
    const error = this.error();
    return !error || isMissing(error);
  }

  private getDeepLink(id: string): void {
    if (this.deeplink()) return;
    // Without it the link is asked for when somebody shares.
    const link = this.web.getDeepLinkUrl({ type: 'post', id });
    this.loading?.add(link.subscribe({ next: ({ url }) => this.deeplink.set(url), error: () => undefined }));
  }
}
