// The posts of businesses, with their comments and likes.

import type { SnMentionTag } from '@app/records/feed';
import { routingURL } from '@app/services/routing-navigation.modal';
import { organizations } from '../businesses/organizations';
import { profileOf } from '../businesses/profiles';
import { businessOf } from '../callers';
import { type Area, type Call, matchesSearch, firstValue, allowGuests, pageOf, type Reader } from '../endpoint';
import { readMedia } from '../files';
import { viewRequirementWithAnswer } from '../market/answers';
import { items } from '../market/items';
import { isPublicRequirement, requirements } from '../market/requirements';
import { notifyBusiness } from '../notices/notify-business';
import { readIds, readObjects, readText, UNREADABLE } from '../read-input';
import { notFound, refuse, world } from '../world';
import { comments, type PostRow, posts, reactions, sortByNewest, viewComment, viewLike, viewPost } from './posts';
import { createBlockTest } from './reports';

const MAX_POST_LENGTH = 2400;

/** The posts that a reader may see, newest first. */
function visiblePosts(call: Reader, test: (post: PostRow) => boolean = () => true): PostRow[] {
  const isBlocked = createBlockTest(call);
  return sortByNewest(posts.filter(p => test(p) && !isBlocked('sn-post', p._id, p.organization)));
}
function viewPosts(call: Reader, rows: PostRow[], paging: { skip?: unknown; limit?: unknown }) {
  return pageOf(rows, paging, post => viewPost(call, post));
}

/** Deletes a post or a comment, with its comments and likes. */
function deleteEntry({ caller }: Call, { _id, organization }: { _id: string; organization: string }): void {
  if (organization !== caller.organizationId) refuse('Only the author can delete this');
  const replies = comments.filter(c => c.source_id === _id);
  const deletedIds = [_id, ...replies.map(c => c._id)];
  for (const { _id: like } of reactions.filter(r => deletedIds.includes(r.source_id))) reactions.remove(like);
  for (const id of deletedIds) if (!posts.remove(id)) comments.remove(id);
}

/** Adds a like by the caller's business. A second like returns the first one. */
function like({ caller }: Call, source_id: string) {
  const organization = businessOf(caller);
  const first = reactions.find(r => r.source_id === source_id && r.organization === organization);
  const { _id } = first ?? reactions.add({ source_id, organization });
  return { _id, source_id, reaction_type: 'Like' };
}
function unlike({ caller, params }: Call) {
  if (reactions.get(params['reaction'])?.organization === businessOf(caller)) reactions.remove(params['reaction']);
  return {};
}

const area: Area = {
  'POST NET/sn-post/feed': allowGuests<'getPostFeed'>(call => ({ returnValue: viewPosts(call, visiblePosts(call), call.body) })),
  'POST NET/sn-post/get-product-posts': allowGuests<'getProductPosts'>(call => ({
    returnValue: viewPosts(
      call,
      visiblePosts(call, p => p.source_type === 'item'),
      call.body,
    ),
  })),
  'GET NET/sn-post/sn-post/:business': allowGuests(call => {
    const { organization } = profileOf(call.params['business']);
    return {
      returnValue: viewPosts(
        call,
        visiblePosts(call, p => p.organization === organization),
        call.query,
      ),
    };
  }),
  'GET NET/sn-post/get-my-profile-post-list': allowGuests(call =>
    viewPosts(
      call,
      visiblePosts(call, p => p.organization === firstValue(call.query['organization_id'])),
      call.query,
    ),
  ),
  'GET NET/sn-post/get-requirements': call => {
    return pageOf(
      requirements.filter(
        r => r.organization === businessOf(call.caller) && isPublicRequirement(r) && matchesSearch(r.title, call.query['search']),
      ),
      call.query,
      r => viewRequirementWithAnswer(call, r),
    );
  },
  'POST NET/sn-post/sn-post': (call: Call<'createPost'>) => {
    const { body, caller } = call;
    const organization = businessOf(caller);
    const post_description = String(body.post_description ?? '');
    if (!post_description.trim()) refuse('Please write something');
    if (post_description.length > MAX_POST_LENGTH) refuse(UNREADABLE);
    if (profileOf(organization).tier === 'basic') refuse('Upgrade to post');
    const created_at = world.isoNow();
    if (posts.find(p => p.organization === organization && p.created_at.slice(0, 10) === created_at.slice(0, 10)))
      refuse('Only one post can be created per day');
    const source_type = readText(body.source_type);
    const source_id = readText(body.source_id);
    const tagged = source_type === 'item' ? items.get(source_id) : requirements.get(source_id);
    if (source_type && tagged?.organization !== organization) refuse('Only the owner can do this');
    const about = source_type ? { source_type, source_id, button_name: readText(body.button_name) } : {};
    const media = readMedia(body.media);
    return viewPost(call, posts.add({ organization, post_description, created_at, media, tags: readIds(body.tags), ...about }));
  },
  'GET NET/sn-post/:id': allowGuests(call => {
    const { params } = call;
    const post = posts.get(params['id']);
    if (!post) notFound('This post is no longer there');
    const data = viewPost(call, post);
    const [{ count, my_rec }] = data.snReaction;
    return {
      data,
      reaction: my_rec[0],
      reaction_count: count[0]?.count ?? 0,
      comment_count: comments.filter(c => c.source_id === post._id).length,
    };
  }),
  'DELETE NET/sn-post/:id': call => {
    deleteEntry(call, posts.need(call.params['id']));
    return { message: 'Post deleted' };
  },

  'POST NET/sn-reactions/sn-post-reaction': (call: Call<'postLike'>) => like(call, posts.need(call.body.source_id)._id),
  'DELETE NET/sn-reactions/sn-post-reaction/:post/:reaction': unlike,
  'POST NET/sn-reactions/sn-comment-reaction': (call: Call<'createCommentLike'>) => like(call, comments.need(call.body.source_id)._id),
  'DELETE NET/sn-reactions/sn-comment-reaction/:comment/:reaction': unlike,
  'GET NET/sn-reactions/source_reactions/sn-post-reaction': allowGuests(call => {
    return pageOf(
      reactions.filter(r => r.source_id === firstValue(call.query['source_id'])),
      call.query,
      r => viewLike(call, r),
    );
  }),

  'GET NET/sn-comments/sn-comment': allowGuests(call => {
    const isBlocked = createBlockTest(call);
    const visibleComments = comments.filter(
      c => c.source_id === firstValue(call.query['source_id']) && !isBlocked('sn-comment', c._id, c.organization),
    );
    return pageOf(sortByNewest(visibleComments), call.query, c => viewComment(call, c));
  }),
  'POST NET/sn-comments/sn-comment': (call: Call<'createComment'>) => {
    const { body, caller } = call;
    const post = posts.need(body.source_id);
    const comment_description = String(body.comment_description ?? '');
    if (!comment_description.trim()) refuse('Please write something');
    const tag = readObjects<SnMentionTag>([body.tag ?? []].flat()).filter(t => organizations.get(t.organization_id));
    const { _id } = comments.add({
      source_id: post._id,
      organization: businessOf(caller),
      comment_description,
      rich_text: String(body.rich_text ?? comment_description),
      tag,
      created_at: world.isoNow(),
    });
    const page = `${routingURL.PostDetailPage}/${post._id}`;
    notifyBusiness(call, post.organization, { title: 'New comment', says: '{name} commented on your post.', page });
    for (const organization_id of new Set(tag.map(mentioned => mentioned.organization_id)))
      if (organization_id !== post.organization)
        notifyBusiness(call, organization_id, { title: 'Mentioned', says: '{name} mentioned you.', page });
    return { _id };
  },
  'DELETE NET/sn-comments/sn-comment': call => {
    deleteEntry(call, comments.need(firstValue(call.query['id'])));
    return { message: 'Comment deleted' };
  },
};
export default area;
