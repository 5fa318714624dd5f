import { Component, computed, inject } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { LoadedRecord } from '@app/core/loaded-record';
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
export class PostDetailPage {
  private readonly nav = inject(NavController);
  private readonly posts = inject(PostService);
  private readonly web = inject(WebService);

  readonly feedPage = routingURL.FeedPage;
  readonly id = inject(ActivatedRoute).snapshot.paramMap.get('id') ?? '';
  readonly postDetails = () =>
    this.posts.getPostDetail(this.id).pipe(
      map(({ data, reaction, reaction_count, comment_count }) => {
        const likes = { count: [{ _id: null, count: reaction_count ?? 0 }], my_rec: reaction ? [reaction] : [] };
        return data && { ...data, my_rec: !!reaction, snReaction: [likes], comment_count };
      }),
    );
  readonly postDetail = new LoadedRecord(this.postDetails);
  readonly commentcount = computed(() => this.postDetail.value()?.comment_count ?? 0);
  readonly actions = new PostActions({
    page: 'Post Detail Page',
    isOpenToGuests: true,
    post: this.postDetail.value,
    onDeleted: () => void this.nav.navigateBack(`/${routingURL.HomePage}`),
  });
  /** The link for sharing, loaded in advance so that sharing needn't wait. If it is missing, it is loaded on sharing. */
  readonly deeplink = new LoadedRecord(() => this.web.getDeepLinkUrl({ type: 'post', id: this.id }), { once: true });
}
