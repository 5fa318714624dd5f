import type { Page } from '@playwright/test';
import { profileOf } from '../../platform/businesses/profiles';
import { posts, reactions, sortByNewest } from '../../platform/feed/posts';
import { world } from '../../platform/world';
import { expect, pullDown, test } from '../fixture';

const feed = (page: Page) => page.locator('app-feed');
const card = (page: Page, text: string) => feed(page).getByRole('article').filter({ hasText: text }).first();

test('a like in the feed shows at once, and is taken back if it is refused', async ({ page, signIn, platform, look }) => {
  await signIn('meena', '/tabs/feed');
  const first = feed(page).getByRole('article').first();
  await expect(first).toContainText('15 likes');
  await look('feed');
  const like = first.getByRole('button', { name: 'Like', exact: true });
  platform.dev.failNext('POST NET/sn-reactions/sn-post-reaction');
  await like.click();
  await expect(page.locator('ion-toast')).toBeVisible();
  await expect(first).toContainText('15 likes');
  await expect(like).toHaveAttribute('aria-pressed', 'false');
  await like.dblclick();
  await expect(first).toContainText('16 likes');
  await expect(like).toHaveAttribute('aria-pressed', 'true');
  const own = platform.dev.account('meena').organization!._id;
  const liked = () => reactions.filter(r => r.organization === own).length;
  await expect.poll(liked).toBe(1);
  await first.getByRole('button', { name: 'Open the post' }).click();
  const detail = page.locator('app-post-detail');
  await detail.getByRole('button', { name: 'Like', exact: true }).click();
  await expect(detail).toContainText('15 likes');
  await expect.poll(liked).toBe(0);
  await page.goBack();
  await expect(first).toContainText('15 likes');
  await expect(like).toHaveAttribute('aria-pressed', 'false');
});

for (const [place, path, tab] of [
  ['app-profile-detail', '/business/deccan', 'Posts'],
  ['app-products-list-tab', '/tabs/products', ''],
])
  test(`a refused like is also taken back in ${place}`, async ({ page, signIn, platform }) => {
    const [{ organization }] = sortByNewest(posts.all());
    await signIn('meena', path.replace('deccan', `${profileOf(organization)._id}/deccan`));
    if (tab) await page.getByRole('tab', { name: tab }).click();
    const first = page.locator(place).getByRole('article').first();
    const like = first.getByRole('button', { name: 'Like', exact: true });
    await expect(first).toContainText('15 likes');
    const releaseLike = platform.dev.hold('POST NET/sn-reactions/sn-post-reaction', { fail: 'Please try in an hour' });
    await like.click();
    await expect(first).toContainText('16 likes');
    releaseLike();
    await expect(page.getByText('Please try in an hour')).toBeVisible();
    await expect(first).toContainText('15 likes');
    await expect(like).toHaveAttribute('aria-pressed', 'false');
  });

test('more posts load while scrolling, and pulling the feed down shows new ones', async ({ page, signIn }) => {
  await signIn('meena', '/tabs/feed');
  const cards = feed(page).getByRole('article');
  await expect(cards).toHaveCount(50);
  await cards.last().scrollIntoViewIfNeeded();
  await expect(cards).toHaveCount(100);
  await feed(page)
    .locator('ion-content')
    .evaluate((content: HTMLElement & { scrollToTop(): Promise<void> }) => content.scrollToTop());
  const [newest] = posts.all();
  posts.add({
    ...newest,
    _id: undefined,
    post_description: 'Straight from the mill',
    created_at: new Date(world.now()).toISOString(),
  });
  await pullDown(page);
  await expect(card(page, 'Straight from the mill')).toBeVisible();
});

test('a double tap opens only one sheet, and reaches nothing behind a dialog', async ({ page, signIn }) => {
  await signIn('venkat', '/tabs/feed');
  const first = feed(page).getByRole('article').first();
  const text = await first.locator('app-long-text').innerText();
  await first.getByRole('button', { name: 'More' }).dblclick();
  await page.getByRole('button', { name: 'Delete post' }).first().click();
  await expect(page.locator('ion-action-sheet')).toHaveCount(0);
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).dblclick();
  await expect(page.getByText('Post deleted')).toBeVisible();
  await expect(first).not.toContainText(text);
  await expect(page.locator('ion-modal')).toHaveCount(0);
});

test('a post that was deleted on its own page is gone from the feed', async ({ page, signIn }) => {
  await signIn('venkat', '/tabs/feed');
  const first = feed(page).getByRole('article').first();
  const text = await first.locator('app-long-text').innerText();
  await first.getByRole('button', { name: 'Open the post' }).click();
  await page.locator('app-post-detail').getByRole('button', { name: 'More' }).click();
  await page.locator('ion-action-sheet').getByRole('button', { name: 'Delete post' }).click();
  await expect(page.locator('ion-action-sheet')).toHaveCount(0);
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).click();
  await expect(page).toHaveURL('/tabs/home');
  await page.locator('app-tab-bar').getByRole('button', { name: 'Feed' }).click();
  await expect(first).toBeVisible();
  await expect(first).not.toContainText(text);
});

test('a post that was deleted meanwhile disappears from the feed when the user likes it', async ({ page, signIn }) => {
  await signIn('meena', '/tabs/feed');
  const first = feed(page).getByRole('article').first();
  await expect(first).toContainText('Deccan Harvest Exports');
  posts.remove(sortByNewest(posts.all())[0]._id);
  await first.getByRole('button', { name: 'Like', exact: true }).click();
  await expect(page.getByText('This is no longer there')).toBeVisible();
  await expect(first).toContainText('Qasr Al Barakah');
});

test('a late response to a deletion does not take the user away from the page that they have opened since', async ({
  page,
  signIn,
  platform,
}) => {
  await signIn('venkat', '/tabs/feed');
  await feed(page).getByRole('article').first().getByRole('button', { name: 'Open the post' }).click();
  await page.locator('app-post-detail').getByRole('button', { name: 'More' }).click();
  await page.locator('ion-action-sheet').getByRole('button', { name: 'Delete post' }).click();
  await expect(page.locator('ion-action-sheet')).toHaveCount(0);
  const releaseDeletion = platform.dev.hold('DELETE NET/sn-post/:id');
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.locator('app-post-detail').getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL('/tabs/feed');
  releaseDeletion();
  await expect(page.getByText('Post deleted')).toBeVisible();
  await expect(page).toHaveURL('/tabs/feed');
});

test('guests can read the feed, and are led to the login when they like, comment or post', async ({ page, signIn }) => {
  await signIn('guest', '/tabs/feed');
  for (const name of ['Like', 'Comments', 'Write a post']) {
    await feed(page).getByRole('button', { name, exact: true }).first().click();
    await expect(page).toHaveURL(/\/login/);
    await page.goBack();
    await expect(feed(page)).toBeVisible();
  }
});
