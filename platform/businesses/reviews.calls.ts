import type { ReviewBody } from '@app/records/network';
import { type Area, type Call, open, page } from '../area';
import { businessOf } from '../callers';
import { sorted } from '../feed/posts';
import { tellBusiness } from '../notices/news';
import { recordsSent, text } from '../sent';
import { notFound, refuse, world } from '../world';
import { organizations } from './organizations';
import { reviewsPage } from './profiles';
import { hasReviewed, rated, ratingsOf, replied, reviewFeatures, type ReviewRow, reviews, viewReview } from './reviews';

const stars = (rating: unknown): number => {
  const given = Number(rating);
  return Number.isInteger(given) && given >= 0 && given <= 5 ? given : refuse('Please give one to five stars');
};

/** What a review says now: of one that is changed only the changes are sent. Ratings of features that it had keep their ids. */
function contentOf({ body }: Call<'createReview'>, before?: ReviewRow) {
  const { review_rating, review_comments }: typeof body = { ...before, ...body };
  const features = before?.features ?? [];
  return {
    review_rating: stars(review_rating),
    review_comments: text(review_comments),
    features: !body.review_features
      ? features
      : recordsSent<ReviewBody['review_features'][number]>(body.review_features)
          .filter(f => reviewFeatures.get(f.review_feature_id))
          .map(f => {
            const feature = String(f.review_feature_id);
            const stored = features.find(b => b._id === f._id && b.feature === feature);
            return stored ? { ...stored, review_rating: stars(f.review_rating) } : rated(feature, stars(f.review_rating));
          }),
  };
}

/** Only the business that a review is about answers it. */
function answerable(call: Call, review: ReviewRow | undefined): ReviewRow {
  if (!review) notFound('This review is no longer there');
  if (review.organization !== businessOf(call.caller)) refuse('Only the owner can do this');
  return review;
}
function replyText({ body }: Call<'createReplyReview'>): string {
  return text(body.review_reply) || refuse('Please write something');
}

const area: Area = {
  'GET NET/sn-reviews/features': open(() => ({ data: reviewFeatures.all() })),
  'GET NET/sn-reviews/ratings/:organization': open(({ params }) => ratingsOf(params['organization'])),
  // Ratings are counted anew each time.
  'PATCH NET/sn-reviews/ratings/:organization': ({ params }) => ratingsOf(params['organization']),

  'GET NET/sn-reviews/organizations/:organization': open(call => {
    const { query, caller } = call;
    const { organization } = call.params;
    const own = caller?.organizationId;
    const all = sorted(reviews.filter(r => r.organization === organization));
    // What the reader wrote comes first, so that it can be changed.
    const { data, count } = page([...all.filter(r => r.author === own), ...all.filter(r => r.author !== own)], query);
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
    const { _id } = reviews.add({ organization, author, ...contentOf(call), created_at });
    const page = reviewsPage(organization);
    tellBusiness(call, organization, { title: 'New review', says: '{name} reviewed your business.', page });
    return { _id };
  },
  'PATCH NET/sn-reviews/:id': (call: Call<'editReview'>) => {
    const { caller, params } = call;
    const review = reviews.need(params['id']);
    if (review.author !== businessOf(caller)) refuse('Only the owner can do this');
    Object.assign(review, contentOf(call, review));
    return { _id: review._id };
  },

  'POST NET/sn-reviews/replies/:review': (call: Call<'createReplyReview'>) => {
    const review = answerable(call, reviews.get(call.params['review']));
    if (review.review_reply) refuse('You have replied to this review already');
    review.review_reply = replied(replyText(call));
    const page = reviewsPage(review.organization);
    tellBusiness(call, review.author, { title: 'Reply to your review', says: '{name} replied to your review.', page });
    return review.review_reply;
  },
  'PATCH NET/sn-reviews/replies/:reply': call => {
    const { params } = call;
    const review = answerable(
      call,
      reviews.find(r => r.review_reply?._id === params['reply']),
    );
    review.review_reply!.review_reply = replyText(call);
    return review.review_reply;
  },
};
export default area;
