// Posts of businesses, with their likes and comments.

import type { BusinessRef, ConnectionStatus, Media, ProfileRef } from './people';

export interface SnReaction {
  _id: string;
}

/** Records hold this in an array with one entry. `count` is empty when there are no likes; `my_rec` is the user's own like. */
export interface Likes {
  count: { _id: string | null; count: number }[];
  my_rec: SnReaction[];
}

export interface SnPost {
  _id: string;
  organization_id: BusinessRef;
  org_detail?: ProfileRef;
  post_description: string;
  created_at: string;
  media?: Media[];
  tags: string[];
  button_name?: string;
  source_type?: string;
  source_id?: string;
  source_product?: { _id: string };
  source_product_item?: { _id: string };
  source_rfq?: { _id: string };
  source_profile?: { _id: string; business_name: string };
  snReaction: Likes[];
  /** Set by the pages, not by the server: whether the user likes the post, and whether a like is being sent. */
  my_rec?: boolean;
  like_btn?: boolean;
}

export interface SnPostCreateBody {
  source_id?: string;
  post_description: string;
  organization_id: string;
  tags: string[];
  media: { media_id: string; mediaURL: string; type: 'display_picture'; name?: string }[];
  button_name?: string;
  source_type?: 'item' | 'sn-requirement';
}

/** A business mentioned in a comment, with its position in the text. */
export interface SnMentionTag {
  protal_name: string;
  organization_name: string;
  organization_id: string;
  _id: string;
  index: number;
  endIndex: number;
}

export interface SnComment {
  _id: string;
  comment_description: string;
  rich_text?: string;
  tag: SnMentionTag[];
  organization_id: BusinessRef;
  org_detail?: ProfileRef;
  created_at?: string;
  reactions: Likes[];
  my_rec?: boolean;
  like_btn?: boolean;
}

export interface SnCommentCreateBody {
  source_id: string;
  comment_description: string;
  rich_text: string;
  tag: SnMentionTag[];
}

export interface SnLikeEntry {
  _id: string;
  organization_id: BusinessRef;
  org_detail?: ProfileRef;
  /** Between the user's business and this one. */
  connect_status?: ConnectionStatus;
}

/** The response of a feed, which wraps the page in `returnValue`. */
export interface Feed<T> {
  returnValue: { data: T[]; count: number };
}
