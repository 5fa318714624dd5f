import type { Page } from '@playwright/test';
import { organizationOf } from '../../platform/businesses/companies';
import { profileOf } from '../../platform/businesses/profiles';
import { reviews } from '../../platform/businesses/reviews';
import { expect, loseResponse, test } from '../fixture';
import { addressOf } from './address';

const QASR = 'Qasr Al Barakah Foodstuff Trading LLC';
const stars = (page: Page, of: string, count: number) =>
  page.getByRole('radiogroup', { name: of }).getByRole('radio', { name: `${count} of 5 stars` });

test('a business is reviewed once, and its reviewer can edit the review', async ({ page, signIn, platform, look }) => {
  await signIn('meena', addressOf(QASR));
  await expect(page.getByRole('button', { name: '(31)' })).toBeVisible();
  await look('reviews-overview', 'whole');
  await page.getByRole('button', { name: 'See all 31' }).click();
  const first = page.locator('app-review').first();
  await expect(first).toContainText('Clear on quality');
  await look('reviews', 'whole');

  await page.getByRole('button', { name: 'Write a review' }).click();
  const publish = page.getByRole('button', { name: 'Publish review' });
  await expect(publish).toBeDisabled();
  await stars(page, 'How was it', 4).click();
  await stars(page, 'Documents', 2).click();
  await page.getByLabel('What should others know?').fill('Two letters of credit, both without a <b>question');
  await look('review-form', 'whole');
  platform.dev.failNext('POST NET/sn-reviews');
  await publish.click();
  await expect(page.getByRole('alert')).toBeVisible();
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('button', { name: 'Write a review' }).click();
  await expect(page.getByText('This is what you wrote last time.')).toBeVisible();
  const releaseReviews = platform.dev.hold('GET NET/sn-reviews/organizations/:organization');
  await publish.dblclick();
  await expect(page.getByText('Review Added successfully')).toBeVisible();
  await expect(page.getByText('You have reviewed this business.')).toBeVisible();
  releaseReviews();
  await expect(first).toContainText('both without a <b>question');
  await expect(page.getByRole('button', { name: '(32)' })).toBeVisible();

  // A tap on the stars on the page opens the user's review again.
  await page.getByRole('tab', { name: 'Overview' }).click();
  await expect(stars(page, 'Your review', 4)).toBeChecked();
  await stars(page, 'Your review', 5).click();
  await expect(stars(page, 'How was it', 5)).toBeChecked();
  await page.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('tab', { name: 'Reviews' }).click();

  const stored = reviews.find(r => r.review_comments.startsWith('Two letters'))!;
  const ids = stored.features.map(f => f._id);
  await first.getByRole('button', { name: 'Your review' }).click();
  await page.getByRole('button', { name: 'Edit review' }).click();
  await expect(stars(page, 'Documents', 2)).toBeChecked();
  await expect(stars(page, 'How was it', 4)).toBeChecked();
  await stars(page, 'Documents', 3).click();
  await page.getByRole('button', { name: 'Save changes' }).click();
  await expect(page.getByText('Review Updated successfully')).toBeVisible();
  expect(stored.features.map(f => [f._id, f.review_rating])).toEqual(ids.map((id, i) => [id, i === 3 ? 3 : 0]));
});

test('a reviewed business can reply, and edit its reply', async ({ page, signIn, look }) => {
  const review = page.locator('app-review').filter({ hasText: 'Pays on the day.' }).first();
  await signIn('omar', addressOf(QASR));
  await page.getByRole('tab', { name: 'Reviews' }).click();
  await expect(page.getByRole('button', { name: 'Write a review' })).toBeHidden();
  await review.getByRole('button', { name: 'Reply' }).click();
  const reply = page.getByRole('textbox', { name: 'Your reply' });
  await reply.fill('See you next season.');
  await look('review-reply');
  await page.getByRole('button', { name: 'Send reply' }).click();
  await expect(page.getByText('Reply Added successfully')).toBeVisible();
  await review.getByRole('button', { name: 'Your reply' }).click();
  await page.getByRole('button', { name: 'Edit', exact: true }).click();
  await expect(reply).toHaveValue('See you next season.');
  await reply.fill('See you in March.');
  await page.getByRole('button', { name: 'Save changes' }).click();
  await expect(review).toContainText('See you in March.');
  await look('reviews-own', 'whole');
});

test('a review and its reply show even if the responses are lost', async ({ page, signIn }) => {
  const address = addressOf(QASR);
  await signIn('meena', address);
  await page.getByRole('tab', { name: 'Reviews' }).click();
  await page.getByRole('button', { name: 'Write a review' }).click();
  await stars(page, 'How was it', 4).click();
  await page.getByLabel('What should others know?').fill('Quick and fair');
  await loseResponse(page, '**/sn-reviews');
  await page.getByRole('button', { name: 'Publish review' }).click();
  const first = page.locator('app-review').first();
  await expect(first).toContainText('Quick and fair');

  await signIn('omar', address);
  await page.getByRole('tab', { name: 'Reviews' }).click();
  await first.getByRole('button', { name: 'Reply' }).click();
  await page.getByRole('textbox', { name: 'Your reply' }).fill('Thank you');
  await loseResponse(page, '**/sn-reviews/replies/*');
  await page.getByRole('button', { name: 'Send reply' }).click();
  await expect(first).toContainText('Thank you');
});

test('the ratings lead to the business report, which costs one credit only once, or to buying credits', async ({ page, signIn, look }) => {
  profileOf(organizationOf('Kaveri Agro Exports')._id).report_credits = 0;
  await signIn('meena', addressOf(QASR));
  await page.getByRole('tab', { name: 'Reviews' }).click();
  await page.getByRole('button', { name: '31 reviews' }).click();
  await expect(page.getByText('On time', { exact: true })).toBeVisible();
  await look('ratings');
  await page.getByRole('button', { name: 'View report' }).click();
  await expect(page.getByRole('dialog', { name: 'View business report' })).toContainText('Credits available 0');
  await look('ratings-report');
  await page.getByRole('button', { name: 'Buy credits' }).click();
  await expect(page).toHaveURL(/\/subscription$/);
  await expect(page.locator('app-detailed-review-model')).toHaveCount(0);
  await expect(page.getByText('20 contacts a month')).toBeVisible();
  await page.getByRole('button', { name: 'Close' }).click();
  await expect(page).toHaveURL(/\/business\//);

  profileOf(organizationOf('Kaveri Agro Exports')._id).report_credits = 1;
  await page.reload();
  await page.getByRole('button', { name: 'View business report' }).click();
  await page.getByRole('button', { name: 'View report' }).click();
  const report = page.locator('app-business-report');
  for (const said of [QASR, 'Business verified', 'USD 5 to 10 million', 'On time']) await expect(report).toContainText(said);
  await look('business-report', 'whole');
  // The credit unlocked this report for good, so opening it again costs nothing.
  await page.reload();
  await expect(report).toContainText(QASR);
  expect(profileOf(organizationOf('Kaveri Agro Exports')._id).report_credits).toBe(0);
});

test('a guest logs in to write a review, and a business without reviews says so', async ({ page, signIn, look }) => {
  await signIn('meena', addressOf('Malabar Crest Spices'));
  await page.getByRole('tab', { name: 'Reviews' }).click();
  await expect(page.getByRole('heading', { name: 'No reviews yet' })).toBeVisible();
  await look('reviews-none', 'whole');
  await signIn('guest', addressOf('Malabar Crest Spices'));
  await page.getByRole('tab', { name: 'Reviews' }).click();
  await page.getByRole('button', { name: 'Write a review' }).click();
  await expect(page).toHaveURL(/login/i);
});

test('a review is still sent after its form was closed, and its text is kept if that fails', async ({ page, signIn, platform }) => {
  await signIn('meena', addressOf(QASR));
  await page.getByRole('tab', { name: 'Reviews' }).click();
  const write = page.getByRole('button', { name: 'Write a review' });
  const form = page.locator('app-write-review');
  const comment = page.getByLabel('What should others know?');
  for (const [outcome, says] of [
    [{ fail: 'Closed for repairs' }, 'Write a review: Closed for repairs'],
    [{}, 'Review Added successfully'],
  ] as const) {
    await write.click();
    await stars(page, 'How was it', 4).click();
    // The second time, the text of the failed review is still there.
    if ('fail' in outcome) await comment.fill('Quick and fair');
    await expect(comment).toHaveValue('Quick and fair');
    const releaseReview = platform.dev.hold('POST NET/sn-reviews', outcome);
    await page.getByRole('button', { name: 'Publish review' }).click();
    await form.getByRole('button', { name: 'Close' }).click();
    await expect(form).toHaveCount(0);
    releaseReview();
    await expect(page.getByText(says)).toBeVisible();
  }
});
