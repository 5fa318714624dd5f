import { Injectable } from '@angular/core';
import { map, Subject } from 'rxjs';
import { path } from '@app/core/address';
import { BackEnd, bases } from '@app/core/back-end';
import { pageWithBusinesses, pageWithPartners } from '@app/core/existing-businesses';
import type { Data } from '@app/records/app';
import type { Feed, SnComment, SnCommentCreateBody, SnLikeEntry, SnPost, SnPostCreateBody, SnReaction } from '@app/records/feed';
import type { ListQuery, Page, Paging } from '@app/records/lists';
import type { RequirementRecord } from '@app/records/market';
import type { ConnectionRecord } from '@app/records/network';

const { social_network_base_url } = bases;

type Like = { source_id: string; reaction_type: 'Like' };

const postsOf = ({ returnValue }: Feed<SnPost>): Feed<SnPost> => ({
  returnValue: pageWithBusinesses(returnValue ?? { data: [], count: 0 }),
});

/** The posts of businesses, with their comments and reactions. */
@Injectable({ providedIn: 'root' })
export class PostService extends BackEnd {
  /** Emits when the user has published a post: `true` if they are still waiting to see it. */
  readonly published = new Subject<boolean>();
  /** Emits a post when the user's reaction to it changes, so that other open pages update theirs. */
  readonly liked = new Subject<SnPost>();
  /** Emits a deleted post, so that other open pages remove it. */
  readonly deleted = new Subject<SnPost>();

  readonly createPost = (post: SnPostCreateBody) => this.post<{ _id: string }>(social_network_base_url, '/sn-post/sn-post', post);
  /** The newest posts first. */
  readonly getPostFeed = (part: Paging & { apply_preference: boolean }) =>
    this.post<Feed<SnPost>>(social_network_base_url, '/sn-post/feed', part).pipe(map(postsOf));
  readonly getUserPosts = (businessId: string, part: Paging & { show_recent: boolean }) =>
    this.get<Feed<SnPost>>(social_network_base_url, path`/sn-post/sn-post/${businessId}`, part).pipe(map(postsOf));
  readonly getMyPostLists = (filter: Paging & { organization_id: string }) =>
    this.get<Page<SnPost>>(social_network_base_url, '/sn-post/get-my-profile-post-list', filter).pipe(map(pageWithBusinesses));
  readonly getProductPosts = (part: Paging) =>
    this.post<Feed<SnPost>>(social_network_base_url, '/sn-post/get-product-posts', part).pipe(map(postsOf));
  readonly getPostDetail = (id: string) =>
    this.get<Data<SnPost> & { reaction?: SnReaction; reaction_count: number; comment_count: number }>(
      social_network_base_url,
      path`/sn-post/${id}`,
    );
  readonly deletePosts = (id: string) => this.delete<{ message: string }>(social_network_base_url, path`/sn-post/${id}`);
  readonly getTagRequirementLists = (filter: ListQuery) =>
    this.get<Page<RequirementRecord>>(social_network_base_url, '/sn-post/get-requirements', filter);

  readonly postLike = (like: Like) => this.post<SnReaction>(social_network_base_url, '/sn-reactions/sn-post-reaction', like);
  readonly postUnlike = (like: { post_id: string; reaction_id: string }) =>
    this.delete(social_network_base_url, path`/sn-reactions/sn-post-reaction/${like.post_id}/${like.reaction_id}`);
  readonly getLikeList = (source_id: string, part: Paging) =>
    this.get<Page<SnLikeEntry>>(social_network_base_url, '/sn-reactions/source_reactions/sn-post-reaction', { source_id, ...part }).pipe(
      map(pageWithBusinesses),
    );

  readonly getCommentList = (source_id: string, part: Paging) =>
    this.get<Page<SnComment>>(social_network_base_url, '/sn-comments/sn-comment', { source_id, ...part }).pipe(map(pageWithBusinesses));
  readonly createComment = (comment: SnCommentCreateBody) => this.post(social_network_base_url, '/sn-comments/sn-comment', comment);
  /** `source_id` is the post, `id` the comment. */
  readonly deleteComment = (comment: { source_id: string; id: string }) =>
    this.delete<{ message?: string }>(social_network_base_url, '/sn-comments/sn-comment', comment);
  readonly createCommentLike = (like: Like) => this.post<SnReaction>(social_network_base_url, '/sn-reactions/sn-comment-reaction', like);
  readonly deleteCommentLike = (like: { comment_id: string; reaction_id: string }) =>
    this.delete(social_network_base_url, path`/sn-reactions/sn-comment-reaction/${like.comment_id}/${like.reaction_id}`);
  /** The businesses that a comment can mention. */
  readonly tagConnection = (organizationId: string, filter: Paging & { search: string }) =>
    this.get<Page<ConnectionRecord>>(social_network_base_url, path`/sn-connections/get-my-connection/${organizationId}`, filter).pipe(
      map(pageWithPartners),
    );
}
