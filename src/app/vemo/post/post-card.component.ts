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

/** A post of a business, with the actions that a reader has. */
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
  /** The number of comments. If it is set, the whole text of the post shows. */
  readonly commentCount = input<number>();
  /** The link for sharing the post, if the page has already loaded it. */
  readonly deeplink = input<string>();

  get hasWholeText(): boolean {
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
  get likesText(): string {
    const count = this.likeCount;
    return translate(count > 1 ? 'count-likes' : count ? 'one-like' : 'no-likes', { count });
  }
  get commentsText(): string {
    const count = this.commentCount() ?? 0;
    return translate(count > 1 ? 'count-comments' : count ? 'one-comment' : 'comments', { count });
  }
  get isTagged(): boolean {
    return !!taggedPage(this.post());
  }
}
