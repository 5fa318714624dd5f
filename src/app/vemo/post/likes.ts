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
}

export const isLiked = ({ my_rec }: Liked, likes: readonly Likes[] | undefined): boolean => my_rec ?? !!likes?.[0]?.my_rec?.length;
export const likeCount = (likes: readonly Likes[] | undefined): number => likes?.[0]?.count?.[0]?.count ?? 0;

/** Shows a like, or that it was taken back, at once, and undoes it when it is refused; the refusal goes to the caller. */
export async function changeLike(liked: Liked, likes: Likes[], { like, unlike }: Calls): Promise<void> {
  if (liked.like_btn) return;
  const wasLiked = isLiked(liked, likes);
  const all = (likes[0] ??= { count: [], my_rec: [] });
  const own = all.my_rec[0]?._id;
  // Its answer didn't say which like to take back; the next load does.
  if (wasLiked && !own) return;
  const show = (isNow: boolean): void => {
    liked.my_rec = isNow;
    const [now] = all.count;
    if (now) now.count = Math.max(0, now.count + (isNow ? 1 : -1));
    else all.count = [{ _id: null, count: isNow ? 1 : 0 }];
  };
  // A double tap means one like.
  ignoreDoubleTap();
  liked.like_btn = true;
  show(!wasLiked);
  try {
    if (wasLiked) {
      await new Patience().answer(unlike(own));
      all.my_rec = [];
    } else {
      const made = await new Patience().answer(like());
      all.my_rec = made ? [made] : [];
    }
  } catch (failure) {
    show(wasLiked);
    throw failure;
  } finally {
    liked.like_btn = false;
  }
}
