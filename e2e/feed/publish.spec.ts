import { posts, sortByNewest } from '../../platform/feed/posts';
import { reports } from '../../platform/feed/reports';
import { expect, loseResponse, test } from '../fixture';

const TEXT = 'New pepper is in: 550 g/l, dried in the sun.';

test('a post about a product is published, liked, answered with a mention and reported', async ({ page, signIn, platform, look }) => {
  await signIn('anila', '/tabs/feed');
  const feed = page.locator('app-feed');
  await feed.getByRole('button', { name: 'Write a post' }).click();
  const form = page.locator('app-create-post');
  const next = form.getByRole('button', { name: 'Next' });
  await expect(next).toBeDisabled();
  await form.getByRole('textbox').fill(TEXT);
  await form.getByRole('radio', { name: 'A product' }).click();
  await next.click();
  await expect(page.getByText('Kindly select products fields')).toBeVisible();
  await expect(form.getByRole('button', { name: 'Product', exact: true })).toBeFocused();
  await form.locator('input[type=file]').setInputFiles('phone/ios/Assets.xcassets/Splash.imageset/splash-2732x2732.png');
  await form.getByRole('button', { name: 'Product', exact: true }).click();
  const pepper = page.getByRole('option', { name: 'Black pepper' });
  await expect(pepper).toBeVisible();
  await look('post-tag-product');
  await pepper.click();
  await look('post-write', 'whole');
  await next.click();
  await expect(form.getByRole('article')).toContainText('Black pepper, 550 g/l');
  await expect(form.getByRole('img')).toBeVisible();
  await look('post-preview');
  for (const [status, text] of [
    [503, 'The feed has a rest'],
    [409, 'Only one post can be created per day'],
  ] as const) {
    platform.dev.next('POST NET/sn-post/sn-post', { fail: 'The feed has a rest', status });
    await form.getByRole('button', { name: 'Post', exact: true }).click();
    await expect(form.getByRole('alert')).toHaveText(text);
  }
  await form.getByRole('button', { name: 'Post', exact: true }).click();
  await expect(form).toHaveCount(0);
  await expect(feed.getByRole('article').first()).toContainText(TEXT);
  const [post] = sortByNewest(posts.all());
  expect(post).toMatchObject({ tags: ['Product'], source_type: 'item', button_name: 'View Product', media: [{ type: 'display_picture' }] });

  await signIn('meena', '/tabs/feed');
  const card = feed.getByRole('article').first();
  await expect(card).toContainText(TEXT);
  await card.getByRole('button', { name: 'View Product' }).click();
  await expect(page.getByRole('heading', { name: 'Black pepper, 550 g/l' })).toBeVisible();
  await page.goBack();
  await card.getByRole('button', { name: 'Like', exact: true }).click();
  await expect(card).toContainText('1 like');
  await card.getByRole('button', { name: 'Comments' }).click();
  const comment = page.getByRole('textbox', { name: 'Write a comment' });
  await comment.pressSequentially('Something for @najd');
  await page.getByRole('option', { name: 'Najd Provisions Est.' }).click();
  await page.getByRole('button', { name: 'Send' }).click();
  await expect(page.getByRole('link', { name: '@Najd Provisions Est.' })).toBeVisible();
  await page.goBack();
  await card.getByRole('button', { name: 'More' }).click();
  await page.getByRole('button', { name: 'Report' }).click();
  await page.getByRole('button', { name: 'It is misleading' }).click();
  await expect(page.getByText('Thank you, we have your report')).toBeVisible();
  expect(reports.all()).toMatchObject([{ source_id: post._id, source_type: 'sn-post', action_type: 'Report' }]);
});

test('a post is published only once, even if its response is lost or its author opens another page', async ({ page, signIn, platform }) => {
  await signIn('anila', '/tabs/feed');
  const feed = page.locator('app-feed');
  const form = page.locator('app-create-post');
  const publish = async () => {
    await feed.getByRole('button', { name: 'Write a post' }).click();
    await form.getByRole('textbox').fill(TEXT);
    await form.getByRole('button', { name: 'Next' }).click();
    await form.getByRole('button', { name: 'Post', exact: true }).click();
  };
  await loseResponse(page, '**/sn-post/sn-post', 2);
  await publish();
  await expect(form.getByRole('alert')).toContainText('The connection dropped');
  await form.getByRole('button', { name: 'Post', exact: true }).click();
  await expect(feed.getByRole('article').first()).toContainText(TEXT);

  const [post] = sortByNewest(posts.all());
  posts.remove(post._id);
  const releasePost = platform.dev.hold('POST NET/sn-post/sn-post');
  await publish();
  await form.getByRole('button', { name: 'Close' }).click();
  await feed.getByRole('article').nth(1).getByRole('button', { name: 'Open the post' }).click();
  releasePost();
  // The toast about the first post may still be closing.
  await expect(page.getByText('Post Created successfully').last()).toBeVisible();
  await expect(page).toHaveURL(/\/post\//);
});

test('an unfinished post is kept as a draft, and a business below Silver is told why it cannot post', async ({ page, signIn, look }) => {
  await signIn('anila', '/create/post');
  const form = page.locator('app-create-post');
  await form.getByRole('textbox').fill('Half a sentence');
  await form.getByRole('radio', { name: 'A requirement' }).click();
  await form.getByRole('button', { name: 'Requirement', exact: true }).click();
  await expect(page.getByRole('heading', { name: 'Choose a requirement' })).toBeVisible();
  await look('post-tag-requirement');
  await page.locator('app-tag-requirements').getByRole('button', { name: 'Close' }).click();
  await form.getByRole('button', { name: 'Close' }).click();
  await page.goto('/create/post');
  await expect(form.getByRole('textbox')).toHaveValue('Half a sentence');
  await form.getByRole('button', { name: 'Start again' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Start again' }).click();
  await expect(form.getByRole('textbox')).toHaveValue('');
  await signIn('meena', '/tabs/feed');
  await page.getByRole('button', { name: 'Write a post' }).click();
  await expect(page.getByRole('dialog')).toContainText('Silver');
});
