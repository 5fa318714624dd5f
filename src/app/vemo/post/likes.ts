import type { Observable } from 'rxjs';
import { ignoreDoubleTap } from '@app/core/front';
import { Patience } from '@app/core/patience';
import type { Likes, SnReaction } from '@app/records/feed';

/** A post or a comment: what businesses like. */
interface Liked {
  /** The reader likes it; set once they have changed their mind here. */
  my_rec?: boolean;
  /** A change is under way, so the control takes no tap. */
  like_btn?: boolean;
}
interface Calls {
  like(): Observable<SnReaction>;
  unlike(reaction: string): Observable<unknown>;
  /** Puts a record with this into its list. */
  show(now: Liked & { likes: Likes[] }): void;
}

export const isLiked = ({ my_rec }: Liked, likes: readonly Likes[] | undefined): boolean => my_rec ?? !!likes?.[0]?.my_rec?.length;
export const likeCount = (likes: readonly Likes[] | undefined): number => likes?.[0]?.count?.[0]?.count ?? 0;

/** Shows a like, or that it was taken back, at once, and undoes it when it is refused; the refusal goes to the caller. */
export async function changeLike(liked: Liked, likes: Likes[], { like, unlike, show }: Calls): Promise<void> {
  if (liked.like_btn) return;
  const wasLiked = isLiked(liked, likes);
  const own = likes[0]?.my_rec ?? [];
  // Its answer didn't say which like to take back; the next load does.
  if (wasLiked && !own[0]?._id) return;
  const count = Math.max(0, likeCount(likes) + (wasLiked ? -1 : 1));
  const changed = (my_rec: SnReaction[]): Likes[] => [{ count: [{ _id: null, count }], my_rec }];
  // A double tap means one like.
  ignoreDoubleTap();
  show({ my_rec: !wasLiked, like_btn: true, likes: changed(own) });
  try {
    let made: SnReaction | undefined;
    if (wasLiked) await new Patience().answer(unlike(own[0]._id));
    else made = await new Patience().answer(like());
    show({ my_rec: !wasLiked, like_btn: false, likes: changed(made ? [made] : []) });
  } catch (failure) {
    show({ my_rec: wasLiked, like_btn: false, likes });
    throw failure;
  }
}
