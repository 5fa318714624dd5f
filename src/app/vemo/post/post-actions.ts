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

interface PostActionsOptions {
  /** The page's name in analytics events. */
  page: string;
  /** Guests can open everything that belongs to a post. */
  isOpenToGuests?: boolean;
  /** Guests can open the sheet with "Report" and "Block", and log in when they choose one. */
  hasPublicSheet?: boolean;
  /** Likes send no analytics events. */
  isSilent?: boolean;
  /** The actions that the sheet offers on posts of other businesses; by default both. */
  reportActions?: readonly ('Report' | 'Block')[];
  /** Called when the user taps "Report" or "Block", before the reasons are shown. */
  onReport?: () => void;
  /** The page's list of posts. The page stays open behind others, so likes and deletions there are applied to this list too. */
  list?: () => PagedList<SnPost>;
  /** The only post of a page, and what the page does when that post is deleted. */
  post?: WritableSignal<SnPost | undefined>;
  onDeleted?: () => void;
}

/** The route to the product, requirement or business that a post is about. */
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
 * The actions that a page offers on posts; `app-post-card` renders them:
 *
 *   readonly actions = new PostActions({ page: 'Home', list: () => this.postList });
 */
export class PostActions {
  private readonly _aws = inject(AwsEventService);
  private readonly gate = inject(UsageGate);
  private readonly nav = inject(NavController);
  private readonly overlays = inject(Overlays);
  private readonly posts = inject(PostService);
  private readonly shareService = inject(Share);
  private readonly util = inject(UtilService);
  private readonly web = inject(WebService);
  private readonly sheet = new ContentSheet<SnPost>({
    delete: 'Delete Post',
    question: 'Are you sure you want to delete this post?',
    deletedToast: 'Post deleted',
    type: 'Post',
    source_type: 'sn-post',
    request: post => this.posts.deletePosts(post._id),
    onDeleted: (post, isHere) => {
      this.posts.deleted.next(post);
      if (isHere) this.options.onDeleted?.();
    },
    onReport: () => this.options.onReport?.(),
  });

  constructor(readonly options: PostActionsOptions) {
    this.posts.liked.pipe(takeUntilDestroyed()).subscribe(({ _id, my_rec, like_btn, snReaction }) => {
      const withLike = (post: SnPost) => (post._id === _id ? { ...post, my_rec, like_btn, snReaction } : post);
      options.list?.().rows.update(posts => posts.map(withLike));
      options.post?.update(post => post && withLike(post));
    });
    this.posts.deleted.pipe(takeUntilDestroyed()).subscribe(({ _id }) => {
      const list = options.list?.();
      const deleted = list?.rows().find(post => post._id === _id);
      if (deleted) list?.remove(deleted);
    });
  }

  // Likes

  /** Likes a post, or removes the like. */
  async like(post: SnPost): Promise<void> {
    if (post.like_btn || !this.gate.ensureSignedIn()) return;
    if (!this.options.isSilent) this._aws.triggerTraderEvent(isLiked(post, post.snReaction) ? 'Posts_unlike' : 'Posts_like');
    try {
      await changeLike(post, post.snReaction ?? [], {
        like: () => this.posts.postLike({ source_id: post._id, reaction_type: 'Like' }),
        unlike: reaction_id => this.posts.postUnlike({ post_id: post._id, reaction_id }),
        show: ({ likes: snReaction, ...now }) => this.posts.liked.next({ ...post, ...now, snReaction }),
      });
    } catch (failure) {
      void this.util.presentToast(tapMessage(failure));
      // The author has deleted the post meanwhile.
      if (isMissing(failure)) this.posts.deleted.next(post);
    }
  }

  // Navigation

  openLikes(post: SnPost): void {
    this.open('LikesListPage', post, 'Tap_on_likes');
  }
  openComments(post: SnPost): void {
    this.open('CommentListPage', post, 'Tap_on_comment');
  }
  postDetail(post: SnPost): void {
    this.open('PostDetailPage', post, 'Tap_on_post');
  }
  private open(page: RouteKey, { _id }: SnPost, type: TraderEventType): void {
    if (!this.canView()) return;
    this._aws.triggerTraderEvent(type);
    void this.nav.navigateForward([`/${routingURL[page]}`, _id]);
  }
  private canView(): boolean {
    return !!this.options.isOpenToGuests || this.gate.ensureSignedIn();
  }

  /** Opens the page of the business that wrote the post. */
  profileDetail({ organization_id, org_detail }: SnPost): void {
    const name = org_detail?.business_name ?? organization_id?.organization_name;
    if (!this.options.isOpenToGuests) this._aws.triggerTraderEvent('Tap_on_business_profile', { sourcePage: 'Home Page' });
    // The platform finds a business by either id.
    const id = org_detail?._id ?? organization_id?._id;
    if (id && this.canView()) this.go('ProfileDetailPage', id, slug(name));
  }
  /** Opens the product, requirement or business that the post is about. */
  productDetail(post: SnPost): void {
    const tagged = taggedPage(post);
    if (tagged && this.canView()) this.go(...tagged);
  }
  private go(page: RouteKey, id: string, name?: string): void {
    void this.nav.navigateForward([`/${routingURL[page]}`, id, ...(name ? [name] : [])]);
  }
  async productPreview({ media }: SnPost, at: number): Promise<void> {
    if (this.canView()) await this.overlays.modal('PostDetailViewPage', { media, at });
  }

  async shareOption({ _id: id, post_description }: SnPost, deeplink?: string): Promise<void> {
    if (!this.gate.ensureSignedIn()) return;
    this._aws.triggerTraderEvent('Post_share');
    await this.util.once('share', async () => {
      const url = deeplink || (await firstValueFrom(this.web.getDeepLinkUrl({ type: 'post', id }))).url;
      const outcome = await this.shareService.send({ text: `${withoutTags(post_description)} ${url}` });
      if (outcome === 'copied') void this.util.presentToast(translate('copied'));
    });
  }

  // The action sheet

  async postActionSheet(post: SnPost): Promise<void> {
    if (this.options.hasPublicSheet || this.canView()) await this.sheet.open(post, this.options.reportActions);
  }
}
