import type { Page } from '@playwright/test';
import { requirements } from '../../platform/market/requirements';
import { expect, test } from '../fixture';

const BOARD = '/tabs/requirements';
const cards = (page: Page) => page.locator('app-requirements-list app-requirement-card');
const chip = (page: Page, name: string) => page.locator('app-filter-chips').getByRole('button', { name });
const tabBar = (page: Page) => page.locator('app-tabs app-tab-bar');

test('requirements can be filtered and sorted, and the Silver tab changes the look of the tab bar', async ({ page, signIn, look }) => {
  await signIn('meena', BOARD);
  await expect(cards(page).first()).toContainText('Turmeric finger');
  await look('board');

  await chip(page, 'Buying or selling').click();
  await look('board-type');
  await page.getByRole('radio', { name: 'Sell' }).click();
  await page.getByRole('button', { name: 'Apply' }).click();
  await expect(chip(page, 'Sell')).toBeVisible();
  await expect(cards(page).getByText('Buys')).toHaveCount(0);
  await chip(page, 'Country').click();
  await page.getByRole('option', { name: 'Malaysia' }).click();
  await look('board-filter');
  await page.getByRole('button', { name: 'Apply' }).click();
  await expect(chip(page, 'Malaysia')).toBeVisible();
  await expect(chip(page, 'Sell')).toBeVisible();
  await look('board-narrowed');
  await chip(page, 'Clear all').click();

  await chip(page, 'Newest').click();
  await look('board-sort');
  await page.getByRole('radio', { name: 'What fits' }).click();
  await page.getByRole('button', { name: 'Apply' }).click();
  await expect(chip(page, 'Best fit')).toBeVisible();

  await page.getByRole('tab', { name: 'Silver' }).click();
  await expect(tabBar(page)).toHaveClass(/look-silver/);
  await expect(cards(page).first()).toBeVisible();
  await expect(cards(page).getByText('Basic')).toHaveCount(0);
  await look('board-silver');
  await tabBar(page).getByRole('button', { name: 'Feed' }).click();
  await expect(tabBar(page)).not.toHaveClass(/look-silver/);
});

test('guests can browse requirements, and are led to the login for the rest', async ({ page, signIn }) => {
  await signIn('guest', BOARD);
  await expect(cards(page).first()).toBeVisible();
  await chip(page, 'All filters').click();
  const all = page.locator('app-requirements-list-filter');
  await all.getByRole('button', { name: /^Buying or selling/ }).click();
  await page.getByRole('radio', { name: 'Buy' }).click();
  await page.getByRole('button', { name: 'Apply' }).click();
  await expect(all.getByRole('button', { name: 'Buying or selling Buy' })).toBeVisible();
  await all.getByRole('button', { name: /^Category/ }).click();
  await expect(page).toHaveURL('/login');
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await page.goBack();
  await expect(cards(page).getByText('Sells')).toHaveCount(0);
  await page.getByRole('tab', { name: 'Silver' }).click();
  await expect(page).toHaveURL('/login');
  await page.goBack();
  await expect(page.getByRole('tab', { name: 'All' })).toHaveAttribute('aria-selected', 'true');
});

test('the requirements say when they did not load, and when there are none', async ({ page, signIn, platform, look }) => {
  platform.dev.failNext('POST NET/sn-requirements/feed');
  await signIn('meena', BOARD);
  await expect(page.getByText('The requirements did not load')).toBeVisible();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(cards(page).first()).toBeVisible();
  platform.dev.next('POST NET/sn-requirements/feed', { empty: true });
  await page.getByRole('tab', { name: 'Silver' }).click();
  await expect(page.getByText('No requirements yet')).toBeVisible();
  await look('board-empty');
});

test('a requirement that was closed meanwhile shows as closed once the user tries to answer it', async ({ page, signIn, platform }) => {
  await signIn('meena', BOARD);
  const card = cards(page).first();
  await expect(card).toContainText('Qasr Al Barakah');
  await platform.dev.sendAs('omar', `PATCH NET/sn-requirements/close/${requirements.all()[0]._id}`);
  await card.getByRole('button', { name: 'Send proposal' }).click();
  const form = page.locator('app-send-proposal-create');
  await expect(form).toContainText('This requirement is no longer there');
  await form.getByRole('button', { name: 'Close' }).click();
  await expect(card).toContainText('Closed');
});

test('on an iPhone, new requirements at the top do not move what the user reads', async ({ page, signIn }) => {
  await page.addInitScript(() => void (CSS.supports = () => false));
  await signIn('meena', BOARD);
  await page.addStyleTag({ content: '* { overflow-anchor: none }' });
  const read = cards(page).nth(6);
  await read.evaluate(card => card.scrollIntoView({ block: 'center' }));
  const title = await read.getByRole('heading').textContent();
  const top = async () => (await cards(page).filter({ hasText: title! }).first().boundingBox())!.y;
  const before = await top();
  const { _id: _, ...newest } = requirements.all()[0];
  for (const day of [1, 2]) requirements.add({ ...newest, title: `New ${day}`, created_at: new Date().toISOString() });
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(cards(page).filter({ hasText: 'New 2' })).toHaveCount(1);
  // The list may have moved by the height of the page's head, which hides, but the two new rows are more than twice as high.
  await expect.poll(async () => Math.abs((await top()) - before)).toBeLessThan(200);
});
