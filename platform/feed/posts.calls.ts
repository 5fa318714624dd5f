import type { SnMentionTag } from '@app/records/feed';
import { routingURL } from '@app/services/routing-navigation.modal';
import { type Area, type Call, holds, one, open, page, type Reader } from '../area';
import { organizations } from '../businesses/organizations';
import { profileOf } from '../businesses/profiles';
import { businessOf } from '../callers';
import { takeMedia } from '../files';
import { viewWanted } from '../market/answers';
import { items } from '../market/items';
import { isWanted, requirements } from '../market/requirements';
import { tellBusiness } from '../notices/news';
import { listOf, recordsSent, text, UNREADABLE } from '../sent';
import { notFound, refuse, world } from '../world';
import { comments, type PostRow, posts, reactions, sorted, viewComment, viewLike, viewPost } from './posts';
import { blocksOf } from './reports';

const LONGEST = 2400;

/** What a reader finds, newest first. */
function listed(call: Reader, fits: (post: PostRow) => boolean = () => true): PostRow[] {
  const isBlocked = blocksOf(call);
  return sorted(posts.filter(p => fits(p) && !isBlocked('sn-post', p._id, p.organization)));
}
function shown(call: Reader, rows: PostRow[], part: { skip?: unknown; limit?: unknown }) {
  return page(rows, part, post => viewPost(call, post));
}

/** Deletes a post or a comment, with its comments and likes. */
function takeAway({ caller }: Call, { _id, organization }: { _id: string; organization: string }): void {
  if (organization !== caller.organizationId) refuse('Only the author can delete this');
  const said = comments.filter(c => c.source_id === _id);
  const gone = [_id, ...said.map(c => c._id)];
  for (const { _id: like } of reactions.filter(r => gone.includes(r.source_id))) reactions.remove(like);
  for (const id of gone) if (!posts.remove(id)) comments.remove(id);
}

/** A business likes something once: a second like is the first one again. */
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
  'POST NET/sn-post/feed': open<'getPostFeed'>(call => ({ returnValue: shown(call, listed(call), call.body) })),
  'POST NET/sn-post/get-product-posts': open<'getProductPosts'>(call => ({
    returnValue: shown(
      call,
      listed(call, p => p.source_type === 'item'),
      call.body,
    ),
  })),
  'GET NET/sn-post/sn-post/:business': open(call => {
    const { organization } = profileOf(call.params['business']);
    return {
      returnValue: shown(
        call,
        listed(call, p => p.organization === organization),
        call.query,
      ),
    };
  }),
  'GET NET/sn-post/get-my-profile-post-list': open(call =>
    shown(
      call,
      listed(call, p => p.organization === one(call.query['organization_id'])),
      call.query,
    ),
  ),
  'GET NET/sn-post/get-requirements': call => {
    return page(
      requirements.filter(r => r.organization === businessOf(call.caller) && isWanted(r) && holds(r.title, call.query['search'])),
      call.query,
      r => viewWanted(call, r),
    );
  },
  'POST NET/sn-post/sn-post': (call: Call<'createPost'>) => {
    const { body, caller } = call;
    const organization = businessOf(caller);
    const post_description = String(body.post_description ?? '');
    if (!post_description.trim()) refuse('Please write something');
    if (post_description.length > LONGEST) refuse(UNREADABLE);
    if (profileOf(organization).tier === 'basic') refuse('Upgrade to post');
    const created_at = world.isoNow();
    if (posts.find(p => p.organization === organization && p.created_at.slice(0, 10) === created_at.slice(0, 10)))
      refuse('Only one post can be created per day');
    const [source_type, source_id, button_name] = [body.source_type, body.source_id, body.button_name].map(text);
    const tagged = source_type === 'item' ? items.get(source_id) : requirements.get(source_id);
    if (source_type && tagged?.organization !== organization) refuse('Only the owner can do this');
    const about = source_type ? { source_type, source_id, button_name } : {};
    const media = takeMedia(body.media);
    return viewPost(call, posts.add({ organization, post_description, created_at, media, tags: listOf(body.tags), ...about }));
  },
  'GET NET/sn-post/:id': open(call => {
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
    takeAway(call, posts.need(call.params['id']));
    return { message: 'Post deleted' };
  },

  'POST NET/sn-reactions/sn-post-reaction': (call: Call<'postLike'>) => like(call, posts.need(call.body.source_id)._id),
  'DELETE NET/sn-reactions/sn-post-reaction/:post/:reaction': unlike,
  'POST NET/sn-reactions/sn-comment-reaction': (call: Call<'createCommentLike'>) => like(call, comments.need(call.body.source_id)._id),
  'DELETE NET/sn-reactions/sn-comment-reaction/:comment/:reaction': unlike,
  'GET NET/sn-reactions/source_reactions/sn-post-reaction': open(call => {
    return page(
      reactions.filter(r => r.source_id === one(call.query['source_id'])),
      call.query,
      r => viewLike(call, r),
    );
  }),

  'GET NET/sn-comments/sn-comment': open(call => {
    const isBlocked = blocksOf(call);
    const said = comments.filter(c => c.source_id === one(call.query['source_id']) && !isBlocked('sn-comment', c._id, c.organization));
    return page(sorted(said), call.query, c => viewComment(call, c));
  }),
  'POST NET/sn-comments/sn-comment': (call: Call<'createComment'>) => {
    const { body, caller } = call;
    const post = posts.need(body.source_id);
    const comment_description = String(body.comment_description ?? '');
    if (!comment_description.trim()) refuse('Please write something');
    const tag = recordsSent<SnMentionTag>([body.tag ?? []].flat()).filter(t => organizations.get(t.organization_id));
    const { _id } = comments.add({
      source_id: post._id,
      organization: businessOf(caller),
      comment_description,
      rich_text: String(body.rich_text ?? comment_description),
      tag,
      created_at: world.isoNow(),
    });
    const page = `${routingURL.PostDetailPage}/${post._id}`;
    tellBusiness(call, post.organization, { title: 'New comment', says: '{name} commented on your post.', page });
    for (const organization_id of new Set(tag.map(mentioned => mentioned.organization_id)))
      if (organization_id !== post.organization)
        tellBusiness(call, organization_id, { title: 'Mentioned', says: '{name} mentioned you.', page });
    return { _id };
  },
  'DELETE NET/sn-comments/sn-comment': call => {
    takeAway(call, comments.need(one(call.query['id'])));
    return { message: 'Comment deleted' };
  },
};
export default area;
