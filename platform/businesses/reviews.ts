import type { ReviewFeature, ReviewRatingSummary, ReviewRecord } from '@app/records/network';
import { authorOf } from '../feed/posts';
import type { Reader } from '../market/items';
import { kind, table, world } from '../world';
import { organizationOf } from './organizations';
import { openProfiles } from './profiles';

export interface ReviewRow {
  _id: string;
  /** The business that it is about, and the one that wrote it. */
  organization: string;
  author: string;
  review_rating: number;
  review_comments: string;
  features: { _id: string; feature: string; review_rating: number }[];
  review_reply?: { _id: string; review_reply: string };
  created_at: string;
}

/** Buyers and sellers are asked the same, so that each fits goods as well as payments. */
export const reviewFeatures = table<ReviewFeature>('review-feature', 65, () =>
  ['Everything as agreed', 'On time', 'Communication', 'Documents'].map(feature_name => ({ feature_name })),
);

kind('review-rating', 66);
kind('review-reply', 68);
export const rated = (feature: string, review_rating: number): ReviewRow['features'][number] => ({
  _id: world.nextId('review-rating'),
  feature,
  review_rating,
});
export const replied = (review_reply: string): ReviewRow['review_reply'] => ({
  _id: world.nextId('review-reply'),
  review_reply,
});

type Text = [stars: number, comment: string, reply?: string];
const OF_BUYERS: Text[] = [
  [
    5,
    'Clear on quality, opened the LC in four days. The second container went without a single question.',
    'Thank you. The next order is on its way.',
  ],
  [4, 'Pays on the day. Unloading took a while.'],
  [5, ''],
  [
    4,
    'We have shipped eleven containers to them since spring. They read every report and ask good questions, and when the vessel was late by nine days they moved the letter of credit without any charge. One thing to know: samples are always tested in their own laboratory first, so plan two weeks for it before the season begins, or you will lose your booking.',
    'The laboratory has a second shift now: one week is enough.',
  ],
  [5, 'Good partner. We would sell to them again.'],
];
const OF_SELLERS: Text[] = [
  [5, 'Goods as in the sample, bags well marked, documents without a mistake.'],
  [4, 'Good grading. One lot came four days late, and they told us before we had to ask.', 'We load from a second port since then.'],
  [5, 'Answers within the hour, also on Sundays.'],
  [3, 'The price was fair, the moisture was at the upper limit.'],
  [4, ''],
];
const REVIEWED: [name: string, count: number, texts: Text[]][] = [
  ['Qasr Al Barakah Foodstuff Trading LLC', 31, OF_BUYERS],
  ['Deccan Harvest Exports', 10, OF_SELLERS],
  ['Kaveri Agro Exports', 7, OF_SELLERS],
];

export const reviews = table<ReviewRow>('review', 64, () => {
  const kaveri = organizationOf('Kaveri Agro Exports')._id;
  return REVIEWED.flatMap(([name, count, texts]) => {
    const organization = organizationOf(name)._id;
    const authors = openProfiles().filter(p => ![organization, kaveri].includes(p.organization));
    return authors.slice(-count).map((author, i) => {
      const [review_rating, review_comments, reply] = texts[i % texts.length];
      return {
        organization,
        author: author.organization,
        review_rating,
        review_comments,
        // Most would like the goods earlier.
        features: reviewFeatures
          .all()
          .map(({ _id }, n) => rated(_id, n === (i % 3 ? 1 : 3) ? Math.max(1, review_rating - 1) : review_rating)),
        review_reply: reply ? replied(reply) : undefined,
        created_at: world.at(-20 - i * 190, 'h'),
      };
    });
  });
});

export function viewReview(here: Reader, { author, features, organization, ...shown }: ReviewRow): ReviewRecord {
  const { organization_id, org_detail } = authorOf(here, author);
  return { doc_status: 'Active', ...shown, review_type: 'overall', reviewed_by: { ...organization_id, org_detail } };
}

/** What the reviews of a business come to. Who gave no stars doesn't count. */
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
