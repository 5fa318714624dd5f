import { world } from '../world';
import { organizationOf } from './companies';
import { publicProfiles } from './profiles';
import { newRating, newReply, reviewFeatures, reviews } from './reviews';

reviewFeatures.seed(() => ['Everything as agreed', 'On time', 'Communication', 'Documents'].map(feature_name => ({ feature_name })));

type ReviewText = [stars: number, comment: string, reply?: string];
const BUYER_REVIEWS: ReviewText[] = [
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
const SELLER_REVIEWS: ReviewText[] = [
  [5, 'Goods as in the sample, bags well marked, documents without a mistake.'],
  [4, 'Good grading. One lot came four days late, and they told us before we had to ask.', 'We load from a second port since then.'],
  [5, 'Answers within the hour, also on Sundays.'],
  [3, 'The price was fair, the moisture was at the upper limit.'],
  [4, ''],
];
const REVIEWED: [name: string, count: number, texts: ReviewText[]][] = [
  ['Qasr Al Barakah Foodstuff Trading LLC', 31, BUYER_REVIEWS],
  ['Deccan Harvest Exports', 10, SELLER_REVIEWS],
  ['Kaveri Agro Exports', 7, SELLER_REVIEWS],
];

reviews.seed(() => {
  const kaveri = organizationOf('Kaveri Agro Exports')._id;
  return REVIEWED.flatMap(([name, count, texts]) => {
    const organization = organizationOf(name)._id;
    const authors = publicProfiles().filter(p => ![organization, kaveri].includes(p.organization));
    return authors.slice(-count).map((author, i) => {
      const [review_rating, review_comments, reply] = texts[i % texts.length];
      return {
        organization,
        author: author.organization,
        review_rating,
        review_comments,
        // Two reviews in three take a star off "On time", the others off "Documents".
        features: reviewFeatures
          .all()
          .map(({ _id }, n) => newRating(_id, n === (i % 3 ? 1 : 3) ? Math.max(1, review_rating - 1) : review_rating)),
        review_reply: reply ? newReply(reply) : undefined,
        created_at: world.at(-20 - i * 190, 'h'),
      };
    });
  });
});
