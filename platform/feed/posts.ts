import type { SnComment, SnLikeEntry, SnMentionTag, SnPost } from '@app/records/feed';
import type { BusinessRef, ProfileRef } from '@app/records/people';
import { connectionStatusBetween } from '../businesses/connections';
import { organizations } from '../businesses/organizations';
import { profileOf } from '../businesses/profiles';
import type { Reader } from '../endpoint';
import { type StoredMedia, viewMedia } from '../files';
import { newestFirst, type Row, table } from '../world';

export interface PostRow extends Row {
  organization: string;
  post_description: string;
  created_at: string;
  media: StoredMedia[];
  tags: string[];
  button_name?: string;
  source_type?: string;
  source_id?: string;
}

export const posts = table<PostRow>('post', 61);

/** A business's like of a post or a comment. */
interface ReactionRow extends Row {
  source_id: string;
  organization: string;
}
interface CommentRow extends Row {
  /** The post. */
  source_id: string;
  organization: string;
  comment_description: string;
  rich_text: string;
  tag: SnMentionTag[];
  created_at: string;
}
export const sortByNewest = <T extends { created_at: string }>(rows: T[]): T[] => rows.sort(newestFirst);

export const reactions = table<ReactionRow>('reaction', 62);

export const comments = table<CommentRow>('comment', 63);

export const authorOf = (reader: Reader, organization: string): { organization_id: BusinessRef; org_detail: ProfileRef } => {
  const { _id, organization_name } = organizations.need(organization);
  const profile = profileOf(organization);
  const { business_name, trader_type } = profile;
  return {
    organization_id: { _id, organization_name },
    org_detail: { _id: profile._id, business_name, trader_type, media: viewMedia(reader, profile.media) },
  };
};

/** The number of likes, and the reader's own like. */
function viewLikes({ caller }: Reader, id: string) {
  const all = reactions.filter(r => r.source_id === id);
  const own = all.filter(r => r.organization === caller?.organizationId);
  return [{ count: all.length ? [{ _id: null, count: all.length }] : [], my_rec: own.map(({ _id }) => ({ _id })) }];
}

/** A post as feeds show it, with its author and its likes. */
export function viewPost(reader: Reader, post: PostRow): SnPost {
  const { organization, media, ...shown } = post;
  const source = { _id: post.source_id! };
  return {
    ...shown,
    ...authorOf(reader, organization),
    source_product_item: post.source_type === 'item' ? source : undefined,
    source_rfq: post.source_type === 'sn-requirement' ? source : undefined,
    media: viewMedia(reader, media),
    snReaction: viewLikes(reader, post._id),
  };
}
export function viewComment(reader: Reader, comment: CommentRow): SnComment {
  const { organization, ...shown } = comment;
  return { ...shown, ...authorOf(reader, organization), reactions: viewLikes(reader, comment._id) };
}
export function viewLike(reader: Reader, like: ReactionRow): SnLikeEntry {
  const own = reader.caller?.organizationId;
  const connect_status = own ? connectionStatusBetween(own, like.organization).connection_status : undefined;
  return { _id: like._id, ...authorOf(reader, like.organization), connect_status };
}
