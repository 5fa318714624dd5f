import type { Page } from '@playwright/test';
import { profileOf } from '../../platform/businesses/profiles';
import { posts, reactions, sorted } from '../../platform/feed/posts';
import { world } from '../../platform/world';
import { expect, pullDown, test } from '../fixture';

const feed = (page: Page) => page.locator('app-feed');
const card = (page: Page, text: string) => feed(page).getByRole('article').filter({ hasText: text }).first();

test('the feed shows posts, and a like shows at once and goes back when it is refused', async ({ page, signIn, platform, look }) => {
  await signIn('meena', '/tabs/feed');
  const first = feed(page).getByRole('article').first();
  await expect(first).toContainText('15 likes');
  await look('feed');
  const like = first.getByRole('button', { name: 'Like', exact: true });
  platform.dev.next('POST NET/sn-reactions/sn-post-reaction');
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
  test(`a refused like goes back in ${place}, too`, async ({ page, signIn, platform }) => {
    const [{ organization }] = sorted(posts.all());
    await signIn('meena', path.replace('deccan', `${profileOf(organization)._id}/deccan`));
    if (tab) await page.getByRole('tab', { name: tab }).click();
    const first = page.locator(place).getByRole('article').first();
    const like = first.getByRole('button', { name: 'Like', exact: true });
    await expect(first).toContainText('15 likes');
    const answer = platform.dev.hold('POST NET/sn-reactions/sn-post-reaction', { fail: 'Please try in an hour' });
    await like.click();
    await expect(first).toContainText('16 likes');
    answer();
    await expect(page.getByText('Please try in an hour')).toBeVisible();
    await expect(first).toContainText('15 likes');
    await expect(like).toHaveAttribute('aria-pressed', 'false');
  });

test('further posts follow, and a pull begins anew', async ({ page, signIn }) => {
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

test('double taps open one sheet, and nothing that lies behind a question', async ({ page, signIn }) => {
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

test('a post that its writer has deleted meanwhile leaves the feed of whoever likes it', async ({ page, signIn }) => {
  await signIn('meena', '/tabs/feed');
  const first = feed(page).getByRole('article').first();
  await expect(first).toContainText('Deccan Harvest Exports');
  posts.remove(sorted(posts.all())[0]._id);
  await first.getByRole('button', { name: 'Like', exact: true }).click();
  await expect(page.getByText('This is no longer there')).toBeVisible();
  await expect(first).toContainText('Qasr Al Barakah');
});

test('a late answer to a deletion takes nobody along who has gone on', async ({ page, signIn, platform }) => {
  await signIn('venkat', '/tabs/feed');
  await feed(page).getByRole('article').first().getByRole('button', { name: 'Open the post' }).click();
  await page.locator('app-post-detail').getByRole('button', { name: 'More' }).click();
  await page.locator('ion-action-sheet').getByRole('button', { name: 'Delete post' }).click();
  await expect(page.locator('ion-action-sheet')).toHaveCount(0);
  const answer = platform.dev.hold('DELETE NET/sn-post/:id');
  await page.getByRole('dialog').getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);
  await page.locator('app-post-detail').getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL('/tabs/feed');
  answer();
  await expect(page.getByText('Post deleted')).toBeVisible();
  await expect(page).toHaveURL('/tabs/feed');
});

test('a guest reads, and is led to the login by whatever needs an account', async ({ page, signIn }) => {
  await signIn('guest', '/tabs/feed');
  for (const name of ['Like', 'Comments', 'Write a post']) {
    await feed(page).getByRole('button', { name, exact: true }).first().click();
    await expect(page).toHaveURL(/\/login/);
    await page.goBack();
    await expect(feed(page)).toBeVisible();
  }
});
