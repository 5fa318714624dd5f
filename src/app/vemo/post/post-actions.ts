import { inject, type WritableSignal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavController } from '@ionic/angular/nav-controller';
import { firstValueFrom } from 'rxjs';
import { slug } from '@app/core/address';
import { Overlays } from '@app/core/overlays';
import type { PagedList } from '@app/core/paged-list';
import { withoutTags } from '@app/core/plain-text';
import { isMissing, tapMessage } from '@app/core/server-message';
import { translate } from '@app/core/words';
import { Share } from '@app/device/share';
import type { SnPost } from '@app/records/feed';
import { AwsEventService } from '@app/services/event/aws-event.service';
import type { TraderEventType } from '@app/services/event/event-stream.config';
import { PostService } from '@app/services/post.service';
import { routingURL, type RouteKey } from '@app/services/routing-navigation.modal';
import { UsageGate } from '@app/services/usage-gate.service';
import { UtilService } from '@app/services/util.service';
import { WebService } from '@app/services/web.service';
import { ContentSheet } from './content-sheet';
import { changeLike, isLiked } from './likes';

/** What the page that shows posts says of itself. */
interface PostHost {
  /** Its name in reports. */
  page: string;
  /** Guests may look at everything that belongs to a post. */
  isOpen?: boolean;
  /** Guests may see what can be done against a post, and log in to do it. */
  showsSheet?: boolean;
  /** Likes aren't reported. */
  isSilent?: boolean;
  /** What a reader can do against a post of another business; else both. */
  refusals?: readonly ('Report' | 'Block')[];
  /** Hears of it before the reasons show. */
  refused?: () => void;
  /** The posts of the page, which stays open behind others: what is liked or deleted on another page is so here, too. */
  list?: () => PagedList<SnPost>;
  /** The one post that a page is about, and what becomes of the page without it. */
  shown?: WritableSignal<SnPost | undefined>;
  deleted?: () => void;
}

/** What a post is about, and where that stands. */
export function taggedPage(post: SnPost): [page: RouteKey, id: string, name?: string] | undefined {
  const { source_product, source_product_item, source_rfq, source_profile } = post;
  const ways: Record<string, [RouteKey, string | undefined, string?]> = {
    'sn-category': ['ProductDetailPage', source_product?._id],
    item: ['MyProductDetailPage', (source_product_item ?? source_product)?._id],
    'sn-requirement': ['RequirementDetailPage', source_rfq?._id],
    'sn-org-profile': ['ProfileDetailPage', source_profile?._id, slug(source_profile?.business_name)],
  };
  const [page, id, name] = ways[post.source_type ?? ''] ?? [];
  return page && id ? [page, id, name] : undefined;
}

/**
 * Everything that a page lets its user do with a post; `app-post-card` shows it. A page makes one for itself:
 *
 *   readonly actions = new PostActions({ page: 'Home', list: () => this.postList });
 */
export class PostActions {
  private readonly _aws = inject(AwsEventService);
  private readonly gate = inject(UsageGate);
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly posts = inject(PostService);
  private readonly phone = inject(Share);
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);
  private readonly sheet = new ContentSheet<SnPost>({
    delete: 'Delete Post',
    question: 'Are you sure you want to delete this post?',
    deleted: 'Post deleted',
    type: 'Post',
    source_type: 'sn-post',
    send: post => this.posts.deletePosts(post._id),
    gone: (post, isHere) => {
      this.posts.deleted.next(post);
      if (isHere) this.host.deleted?.();
    },
    refused: () => this.host.refused?.(),
  });

  constructor(readonly host: PostHost) {
    this.posts.liked.pipe(takeUntilDestroyed()).subscribe(({ _id, my_rec, like_btn, snReaction }) => {
      const now = (post: SnPost) => (post._id === _id ? { ...post, my_rec, like_btn, snReaction } : post);
      host.list?.().rows.update(posts => posts.map(now));
      host.shown?.update(post => post && now(post));
    });
    this.posts.deleted.pipe(takeUntilDestroyed()).subscribe(({ _id }) => {
      const list = host.list?.();
      const same = list?.rows().find(post => post._id === _id);
      if (same) list?.remove(same);
    });
  }

  // Likes

  /** Likes a post, or takes the like back. */
  async like(post: SnPost): Promise<void> {
    if (post.like_btn || !this.gate.isSignedIn()) return;
    if (!this.host.isSilent) this._aws.triggerTraderEvent(isLiked(post, post.snReaction) ? 'Posts_unlike' : 'Posts_like');
    try {
      await changeLike(post, post.snReaction ?? [], {
        like: () => this.posts.postLike({ source_id: post._id, reaction_type: 'Like' }),
        unlike: reaction_id => this.posts.postUnlike({ post_id: post._id, reaction_id }),
        show: ({ likes: snReaction, ...now }) => this.posts.liked.next({ ...post, ...now, snReaction }),
      });
    } catch (failure) {
      void this.util.presentToast(tapMessage(failure));
      // Its writer has deleted it meanwhile.
      if (isMissing(failure)) this.posts.deleted.next(post);
    }
  }

  // Ways on

  likes(post: SnPost): void {
    this.open('LikesListPage', post, 'Tap_on_likes');
  }
  comments(post: SnPost): void {
    this.open('CommentListPage', post, 'Tap_on_comment');
  }
  postDetail(post: SnPost): void {
    this.open('PostDetailPage', post, 'Tap_on_post');
  }
  private open(page: RouteKey, { _id }: SnPost, type: TraderEventType): void {
    if (!this.mayLook()) return;
    this._aws.triggerTraderEvent(type);
    void this.nav.navigateForward([`/${routingURL[page]}`, _id]);
  }
  private mayLook(): boolean {
    return !!this.host.isOpen || this.gate.isSignedIn();
  }

  /** The page of the business that wrote it. */
  profileDetail({ organization_id, org_detail }: SnPost): void {
    const name = org_detail?.business_name ?? organization_id?.organization_name;
    if (!this.host.isOpen) this._aws.triggerTraderEvent('Tap_on_business_profile', { sourcePage: 'Home Page' });
    // The platform finds a business by either id.
    const id = org_detail?._id ?? organization_id?._id;
    if (id && this.mayLook()) this.go('ProfileDetailPage', id, slug(name));
  }
  /** The product, requirement or business that the post is about. */
  productDetail(post: SnPost): void {
    const tagged = taggedPage(post);
    if (tagged && this.mayLook()) this.go(...tagged);
  }
  private go(page: RouteKey, id: string, name?: string): void {
    void this.nav.navigateForward([`/${routingURL[page]}`, id, ...(name ? [name] : [])]);
  }
  async productPreview({ media }: SnPost, at: number): Promise<void> {
    if (this.mayLook()) await this.overlays.modal('PostDetailViewPage', { media, at });
  }

  /** Hands its words and the link to it to another app. */
  async shareOption({ _id: id, post_description }: SnPost, deeplink?: string): Promise<void> {
    if (!this.gate.isSignedIn()) return;
    this._aws.triggerTraderEvent('Post_share');
    await this.util.once('share', async () => {
      const url = deeplink || (await firstValueFrom(this.web.getDeepLinkUrl({ type: 'post', id }))).url;
      const outcome = await this.phone.send({ text: `${withoutTags(post_description)} ${url}` });
      if (outcome === 'copied') void this.util.presentToast(translate('copied'));
    });
  }

  // The rest stands in a sheet

  async postActionSheet(post: SnPost): Promise<void> {
    if (this.host.showsSheet || this.mayLook()) await this.sheet.open(post, this.host.refusals);
  }
}
