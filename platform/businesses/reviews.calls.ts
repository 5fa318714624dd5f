// Reviews of businesses with their replies, and the average ratings.

import type { ReviewBody } from '@app/records/network';
import { businessOf } from '../callers';
import { type Area, type Call, allowGuests, pageOf } from '../endpoint';
import { sortByNewest } from '../feed/posts';
import { notifyBusiness } from '../notices/notify-business';
import { readObjects, readText, requireFields } from '../read-input';
import { notFound, refuse, world } from '../world';
import { organizations } from './organizations';
import { reviewsPage } from './profiles';
import { hasReviewed, newRating, ratingsOf, newReply, reviewFeatures, type ReviewRow, reviews, viewReview } from './reviews';

const readStars = (rating: unknown): number => {
  const given = Number(rating);
  return Number.isInteger(given) && given >= 0 && given <= 5 ? given : refuse('Please give one to five stars');
};

const readReview = ({ body }: Call<'createReview'>, before?: ReviewRow) => ({
  review_rating: readStars(body.review_rating),
  review_comments: readText(body.review_comments),
  features: readFeatureRatings(body.review_features, before?.features ?? []),
});

/** The stars for each feature, such as "On time". A rating that the review had already keeps its id. */
function readFeatureRatings(sent: unknown, oldRatings: ReviewRow['features']): ReviewRow['features'] {
  return readObjects<ReviewBody['review_features'][number]>(sent)
    .filter(rating => reviewFeatures.get(rating.review_feature_id))
    .map(rating => {
      const feature = String(rating.review_feature_id);
      const stars = readStars(rating.review_rating);
      const old = oldRatings.find(o => o._id === rating._id && o.feature === feature);
      return old ? { ...old, review_rating: stars } : newRating(feature, stars);
    });
}

/** The review, if the caller may reply to it. Only the reviewed business may. */
function reviewToReply(call: Call, review: ReviewRow | undefined): ReviewRow {
  if (!review) notFound('This review is no longer there');
  if (review.organization !== businessOf(call.caller)) refuse('Only the owner can do this');
  return review;
}
function replyText({ body }: Call<'createReplyReview'>): string {
  return readText(body.review_reply) || refuse('Please write something');
}

const area: Area = {
  'GET NET/sn-reviews/features': allowGuests(() => ({ data: reviewFeatures.all() })),
  'GET NET/sn-reviews/ratings/:organization': allowGuests(({ params }) => ratingsOf(params['organization'])),
  // Ratings are calculated on every read, so there is nothing to update.
  'PATCH NET/sn-reviews/ratings/:organization': ({ params }) => ratingsOf(params['organization']),

  'GET NET/sn-reviews/organizations/:organization': allowGuests(call => {
    const { query, caller } = call;
    const { organization } = call.params;
    const own = caller?.organizationId;
    const all = sortByNewest(reviews.filter(r => r.organization === organization));
    // The reader's own review comes first, so that it can be edited.
    const { data, count } = pageOf([...all.filter(r => r.author === own), ...all.filter(r => r.author !== own)], query);
    return {
      data: data.map(review => viewReview(call, review)),
      count,
      is_reviewed: all.some(r => r.author === own),
      is_respondable: organization === own,
    };
  }),
  'GET NET/sn-reviews/details/:id': call => {
    const review = reviews.get(call.params['id']);
    if (!review) notFound('This review is no longer there');
    const features = review.features.map(({ _id, feature, review_rating }) => ({
      _id,
      review_type: 'feature',
      review_rating,
      review_feature_id: { _id: feature },
    }));
    return { data: [viewReview(call, review), ...features] };
  },

  'POST NET/sn-reviews': (call: Call<'createReview'>) => {
    const { body, caller } = call;
    const author = businessOf(caller);
    const { _id: organization } = organizations.need(body.source_id);
    if (organization === author) refuse('You cannot review your own business');
    if (hasReviewed(author, organization)) refuse('You have reviewed this business already');
    const created_at = world.isoNow();
    const { _id } = reviews.add({ organization, author, ...readReview(call), created_at });
    const page = reviewsPage(organization);
    notifyBusiness(call, organization, { title: 'New review', says: '{name} reviewed your business.', page });
    return { _id };
  },
  'PATCH NET/sn-reviews/:id': (call: Call<'editReview'>) => {
    const { caller, params } = call;
    const review = reviews.need(params['id']);
    if (review.author !== businessOf(caller)) refuse('Only the owner can do this');
    requireFields(call.body, 'review_comments', 'review_features');
    Object.assign(review, readReview(call, review));
    return { _id: review._id };
  },

  'POST NET/sn-reviews/replies/:review': (call: Call<'createReplyReview'>) => {
    const review = reviewToReply(call, reviews.get(call.params['review']));
    if (review.review_reply) refuse('You have replied to this review already');
    review.review_reply = newReply(replyText(call));
    const page = reviewsPage(review.organization);
    notifyBusiness(call, review.author, { title: 'Reply to your review', says: '{name} replied to your review.', page });
    return review.review_reply;
  },
  'PATCH NET/sn-reviews/replies/:reply': call => {
    const { params } = call;
    const review = reviewToReply(
      call,
      reviews.find(r => r.review_reply?._id === params['reply']),
    );
    review.review_reply!.review_reply = replyText(call);
    return review.review_reply;
  },
};
export default area;
