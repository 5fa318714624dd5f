import type { Observable } from 'rxjs';
import { ignoreDoubleTap } from '@app/core/focus-and-taps';
import { PendingRequest } from '@app/core/pending-request';
import type { Likes, SnReaction } from '@app/records/feed';

/** The like state of a post or comment. */
interface Liked {
  /** Whether the user likes it. Once set, it overrides the loaded likes. */
  my_rec?: boolean;
  /** A change is in progress, so the like button ignores taps. */
  like_btn?: boolean;
}
interface Calls {
  like(): Observable<SnReaction>;
  unlike(reaction: string): Observable<unknown>;
  /** Updates the record in its list. */
  show(now: Liked & { likes: Likes[] }): void;
}

export const isLiked = ({ my_rec }: Liked, likes: readonly Likes[] | undefined): boolean => my_rec ?? !!likes?.[0]?.my_rec?.length;
export const likeCount = (likes: readonly Likes[] | undefined): number => likes?.[0]?.count?.[0]?.count ?? 0;

/** Toggles a like optimistically: shows the change at once, reverts it on failure and rethrows the error. */
export async function changeLike(liked: Liked, likes: Likes[], { like, unlike, show }: Calls): Promise<void> {
  if (liked.like_btn) return;
  const wasLiked = isLiked(liked, likes);
  const own = likes[0]?.my_rec ?? [];
  // The response to the like lacked its id, which is needed to remove it. The next load brings the id.
  if (wasLiked && !own[0]?._id) return;
  const count = Math.max(0, likeCount(likes) + (wasLiked ? -1 : 1));
  const changed = (my_rec: SnReaction[]): Likes[] => [{ count: [{ _id: null, count }], my_rec }];
  // A double tap counts as one like.
  ignoreDoubleTap();
  show({ my_rec: !wasLiked, like_btn: true, likes: changed(own) });
  try {
    let made: SnReaction | undefined;
    if (wasLiked) await new PendingRequest().send(unlike(own[0]._id));
    else made = await new PendingRequest().send(like());
    show({ my_rec: !wasLiked, like_btn: false, likes: changed(made ? [made] : []) });
  } catch (failure) {
    show({ my_rec: wasLiked, like_btn: false, likes });
    throw failure;
  }
}
