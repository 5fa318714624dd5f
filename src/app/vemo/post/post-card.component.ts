import { Component, input } from '@angular/core';
import { IonIcon } from '@app/core/icons';
import { logoOf } from '@app/core/pictures';
import { translate } from '@app/core/words';
import type { SnPost } from '@app/records/feed';
import { DateAgoPipe } from '@app/services/date-ago.pipe';
import { NotTranslatePipe } from '@app/services/not-translate.pipe';
import { LongTextComponent } from '@app/ui/long-text.component';
import { MediaComponent } from '@app/ui/media.component';
import { TileComponent } from '@app/ui/tile.component';
import { isLiked, likeCount } from './likes';
import { type PostActions, taggedPage } from './post-actions';

/** What a business has posted, with everything that a reader can do with it. */
@Component({
  selector: 'app-post-card',
  imports: [DateAgoPipe, IonIcon, LongTextComponent, MediaComponent, NotTranslatePipe, TileComponent],
  host: { role: 'article' },
  templateUrl: './post-card.component.html',
  styleUrl: './post-card.component.scss',
})
export class PostCardComponent {
  readonly post = input.required<SnPost>();
  readonly actions = input.required<PostActions>();
  /** On the post's own page: the whole text, and how many have commented. */
  readonly commentCount = input<number>();
  /** The link to it, where the page has fetched it already. */
  readonly deeplink = input<string>();

  get isWhole(): boolean {
    return this.commentCount() !== undefined;
  }
  get name(): string {
    const { org_detail, organization_id } = this.post();
    return org_detail?.business_name || organization_id?.organization_name;
  }
  get picture(): string | undefined {
    return logoOf(this.post());
  }
  get isLiked(): boolean {
    return isLiked(this.post(), this.post().snReaction);
  }
  get likeCount(): number {
    return likeCount(this.post().snReaction);
  }
  get likes(): string {
    const count = this.likeCount;
    return translate(count > 1 ? 'count-likes' : count ? 'one-like' : 'no-likes', { count });
  }
  get comments(): string {
    const count = this.commentCount() ?? 0;
    return translate(count > 1 ? 'count-comments' : count ? 'one-comment' : 'comments', { count });
  }
  get isTagged(): boolean {
    return !!taggedPage(this.post());
  }
}
