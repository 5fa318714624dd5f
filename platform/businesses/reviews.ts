import type { ReviewFeature, ReviewRatingSummary, ReviewRecord } from '@app/records/network';
import type { Reader } from '../endpoint';
import { authorOf } from '../feed/posts';
import { registerKind, table, world } from '../world';

export interface ReviewRow {
  _id: string;
  /** The reviewed business, and the one that wrote the review. */
  organization: string;
  author: string;
  review_rating: number;
  review_comments: string;
  features: { _id: string; feature: string; review_rating: number }[];
  review_reply?: { _id: string; review_reply: string };
  created_at: string;
}

/** Buyers and sellers are rated on the same features, so each must suit both. */
export const reviewFeatures = table<ReviewFeature>('review-feature', 65);

registerKind('review-rating', 66);
registerKind('review-reply', 68);
export const newRating = (feature: string, review_rating: number): ReviewRow['features'][number] => ({
  _id: world.nextId('review-rating'),
  feature,
  review_rating,
});
export const newReply = (review_reply: string): ReviewRow['review_reply'] => ({
  _id: world.nextId('review-reply'),
  review_reply,
});

export const reviews = table<ReviewRow>('review', 64);

export function viewReview(reader: Reader, { author, features, organization, ...shown }: ReviewRow): ReviewRecord {
  const { organization_id, org_detail } = authorOf(reader, author);
  return { doc_status: 'Active', ...shown, review_type: 'overall', reviewed_by: { ...organization_id, org_detail } };
}

/** The average ratings of a business. Ratings without stars don't count. */
export function ratingsOf(organization: string): ReviewRatingSummary {
  const counted = reviews.filter(r => r.organization === organization);
  const mean = (stars: number[]) => {
    const given = stars.filter(s => s > 0);
    return given.length ? Math.round((given.reduce((sum, s) => sum + s, 0) / given.length) * 10) / 10 : 0;
  };
  return {
    overall_rating: { average_rating: mean(counted.map(r => r.review_rating)) },
    feature_rating: reviewFeatures.all().map(({ _id, feature_name }) => ({
      _id,
      feature_name,
      average_rating: mean(counted.flatMap(r => r.features.filter(f => f.feature === _id).map(f => f.review_rating))),
    })),
  };
}

export const hasReviewed = (author: string, organization: string): boolean =>
  !!reviews.find(r => r.organization === organization && r.author === author);
