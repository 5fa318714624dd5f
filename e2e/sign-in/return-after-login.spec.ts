import type { Page } from '@playwright/test';
import { SIX_DIGITS } from '../../platform/codes';
import { posts, sortByNewest } from '../../platform/feed/posts';
import { items } from '../../platform/market/items';
import { addressOf } from '../business/address';
import { expect, test } from '../fixture';

const MALABAR = 'Malabar Crest Spices';

async function logIn(page: Page, address = 'meena@kaveriagro.test'): Promise<void> {
  await page.getByLabel('E-mail').fill(address);
  await page.getByRole('button', { name: 'Send code' }).click();
  await page.getByLabel('Six-digit code').fill(SIX_DIGITS);
}

test('a link still opens its page after the user has logged in', async ({ page }) => {
  await page.goto(addressOf(MALABAR));
  await page.getByRole('button', { name: 'Log in or sign up' }).click();
  await expect(page.getByLabel('E-mail')).toBeVisible();
  // The phone closes the app while the user reads their mail.
  await page.reload();
  await logIn(page);
  await expect(page.getByRole('heading', { name: MALABAR })).toBeVisible();
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL('/tabs/home');
  await expect(page.locator('app-header')).toContainText('Kaveri Agro Exports');
});

test('a guest who wants to connect with a business returns to it after the login', async ({ page, signIn }) => {
  await signIn('guest', addressOf(MALABAR));
  await page.getByRole('button', { name: 'Connect', exact: true }).click();
  await logIn(page);
  await expect(page.getByRole('heading', { name: MALABAR })).toBeVisible();
  await page.getByRole('button', { name: 'Connect', exact: true }).click();
  await expect(page.getByRole('button', { name: 'Request sent' })).toBeVisible();
});

test('a form that a guest has tapped opens after the login', async ({ page, signIn }) => {
  for (const [tile, address] of [
    ['Post requirement', '/requirements/create'],
    ['Add an order', '/oms/new-order'],
  ]) {
    await signIn('guest', '/tabs/home');
    await page.getByRole('button', { name: tile }).click();
    await logIn(page);
    await expect(page).toHaveURL(address);
  }
  await signIn('guest', '/add-product');
  await logIn(page);
  await expect(page).toHaveURL('/add-product');
});

test('a user whose session ends while they write returns to the page and their text after the login', async ({
  page,
  signIn,
  platform,
}) => {
  await signIn('meena', addressOf(MALABAR));
  const write = async () => {
    await page.getByRole('tab', { name: 'Reviews' }).click();
    await page.getByRole('button', { name: 'Write a review' }).click();
  };
  await write();
  await page.getByRole('radio', { name: '4 of 5 stars' }).first().click();
  await page.getByLabel('What should others know?').fill('Ships on the day');
  platform.dev.endSession('meena');
  await page.getByRole('button', { name: 'Publish review' }).click();
  await page.getByRole('button', { name: 'Log in or sign up' }).click();
  await logIn(page);
  await expect(page.getByRole('heading', { name: MALABAR })).toBeVisible();
  await write();
  await expect(page.getByLabel('What should others know?')).toHaveValue('Ships on the day');
});

test('a user whose session has ended is not asked whether to leave the form', async ({ page, signIn, platform }) => {
  await signIn('meena', '/zoltra-pay/add-account');
  await page.getByLabel('IFSC').fill('HDFC0001234');
  platform.dev.endSession('meena');
  // Returning to the app sends requests in the background, which is how it learns that the session has ended.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(page.getByRole('button', { name: 'Log in or sign up' })).toBeVisible();
});

test('another user who logs in on the same phone is not led to the previous user’s page', async ({ page, signIn, platform }) => {
  await signIn('meena', addressOf(MALABAR));
  await expect(page.getByRole('heading', { name: MALABAR })).toBeVisible();
  platform.dev.endSession('meena');
  await page.reload();
  await page.getByRole('button', { name: 'Log in or sign up' }).click();
  await logIn(page, 'omar@qasralbarakah.test');
  await expect(page.locator('app-header')).toContainText('Qasr Al Barakah');
  await expect(page).toHaveURL('/tabs/home');
  expect(await page.evaluate(() => Object.values(localStorage).join())).not.toContain(addressOf(MALABAR));
});

test('a guest’s comment is kept until after the login', async ({ page, signIn }) => {
  const [post] = sortByNewest(posts.all());
  await signIn('guest', `/post-comments/${post._id}`);
  const comment = page.getByRole('textbox', { name: 'Write a comment' });
  await comment.fill('Is it still for sale?');
  await page.getByRole('button', { name: 'Send' }).click();
  await expect(page.getByLabel('E-mail')).toBeVisible();
  // The phone closes the app while the user reads their mail.
  await page.reload();
  await logIn(page);
  await expect(comment).toHaveValue('Is it still for sale?');
});

test('a guest’s requirement is kept until after the login when “Help” leads there', async ({ page, signIn }) => {
  await signIn('guest', `/product-detail/${items.all()[0]._id}`);
  const goods = page.locator('app-requirements-create').getByLabel('Goods');
  const open = () => page.getByRole('button', { name: 'You need something else?' }).click();
  await open();
  await goods.fill('Dried lime');
  await page.locator('app-requirements-create').getByRole('button', { name: 'Help' }).click();
  await expect(goods).toHaveCount(0);
  await logIn(page);
  await open();
  await expect(goods).toHaveValue('Dried lime');
});
