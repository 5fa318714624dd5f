import type { Page } from '@playwright/test';
import { pullDown } from '../fixture';
import { expect, test } from '../overlays';
import { skipIntroductions } from './home';

const BACKGROUND = '/notifications';
const HOME = '/home-overview';
const home = (page: Page) => page.locator('app-home');
const dialog = (page: Page) => page.getByRole('dialog');
const tour = (page: Page) => page.locator('.driver-popover');

test('the dialog with news about the app can be loaded again, and closes only with its button', async ({
  page,
  platform,
  signIn,
  overlays,
  look,
}) => {
  platform.dev.failNext('GET HOST/zoltrapopup');
  await signIn('meena', BACKGROUND);
  const closed = overlays.dialog('HomeInitailDialogComponent', {});
  const close = page.getByRole('button', { name: 'Close' });
  await expect(page.getByText('This did not load')).toBeVisible();
  await look('news-failed');
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByText('Orders now show where your goods are')).toBeVisible();
  await look('news');
  await page.keyboard.press('Escape');
  await page.mouse.click(5, 5);
  await close.click();
  expect(await closed).toBeUndefined();
  expect(await page.evaluate(() => localStorage.getItem('homeInitial'))).toBe('flase');
});

const LINKS: [button: string, address: string | RegExp][] = [
  ['Open tasks', '/pending-approvals'],
  ['Products', '/tabs/products'],
  ['See what importers ask for', '/tabs/requirements'],
  ['Most traded now', /product/],
  ['Black pepper', /product/],
  ['Add an order', '/oms/new-order'],
  ['Freight forwarding', '/ff-landing'],
  ['Have a partner checked', /business-verification\?source_id=/],
  ['Payment guarantee', '/pg/start'],
];
test('the older home shows tasks and requirements, and every button opens its page', async ({ page, signIn, platform, look }) => {
  await skipIntroductions(page);
  platform.dev.failNext('GET NET/global/home-activity');
  await signIn('meena', HOME);
  await expect(home(page).locator('.deep')).toContainText('4 tasks need your answer');
  await expect(page.locator('app-requirement-card').first()).toBeVisible();
  await look('older-home-failed');
  await home(page).getByRole('button', { name: 'Try again' }).click();
  for (const [name, address] of LINKS) {
    await home(page).getByRole('button', { name }).first().click();
    await expect(page, name).toHaveURL(address);
    // That page offers a credit limit in a modal, and Back would only close the modal.
    if (address === '/pg/start') await page.goto(HOME);
    else await page.goBack();
    await expect(page).toHaveURL(HOME);
  }
  await expect(home(page).getByRole('button', { name: 'Notifications' })).toContainText('4');
  await look('older-home', 'whole');
  await home(page).getByRole('button', { name: 'From Erode to Dubai' }).click();
  await expect(page.locator('ion-modal video')).toBeVisible();
});

test('the older home hides its tabs while scrolling down, and only Silver businesses can write in its feed', async ({
  page,
  signIn,
  look,
}) => {
  await skipIntroductions(page);
  await signIn('meena', HOME);
  const [first, feed] = ['Home', 'Feed'].map(name => home(page).getByRole('tab', { name }));
  await expect(feed.getByLabel('New')).toBeVisible();
  await page.goto(`${HOME}?activeTab=Feed`);
  await expect(feed).toHaveAttribute('aria-selected', 'true');
  await expect(home(page).getByRole('article').first()).toBeVisible();
  await look('older-home-feed');
  await page.getByRole('button', { name: 'Write a post' }).click();
  await look('older-home-silver');
  await dialog(page).getByRole('button', { name: 'Close' }).click();

  await first.click();
  await expect(feed.getByLabel('New')).toHaveCount(0);
  await expect(page.locator('app-requirement-card').first()).toBeVisible();
  await page.mouse.move(200, 400);
  await page.mouse.wheel(0, 100);
  await expect(first).toBeInViewport();
  await page.mouse.wheel(0, 400);
  await expect(first).not.toBeInViewport();
  await page.mouse.wheel(0, -100);
  await expect(first).toBeInViewport({ ratio: 1 });
});

test('a new user of the older home accepts the terms, takes the tour and reads the news, each only once', async ({
  page,
  signIn,
  clock,
  look,
}) => {
  await signIn('terms', HOME);
  await dialog(page).getByRole('checkbox').check();
  await dialog(page).getByRole('button', { name: 'Accept' }).click();
  await expect(tour(page)).toContainText('1 / 4');
  await clock.pass(5);
  await look('older-home-tour');
  await expect(dialog(page).filter({ hasText: 'What is new' })).toHaveCount(0);
  for (let stop = 1; stop <= 4; stop++) {
    await expect(tour(page)).toContainText(`${stop} / 4`);
    await tour(page).locator('.driver-popover-next-btn').click();
    await clock.pass(1);
  }
  await dialog(page).filter({ hasText: 'What is new' }).getByRole('button', { name: 'Close' }).click();
  await page.reload();
  await expect(page.locator('app-requirement-card').first()).toBeVisible();
  await clock.pass(5);
  await expect(dialog(page).or(tour(page))).toHaveCount(0);
  await look('older-home-tier');
});

test('the older home shows rejected documents and open credit questions on every visit', async ({ page, signIn }) => {
  await skipIntroductions(page);
  await signIn('kyc-rejected', HOME);
  const papers = dialog(page).filter({ hasText: 'Send your documents again' });
  await papers.getByRole('button', { name: 'Close' }).click();
  await expect(papers).toHaveCount(0);
  await home(page).getByRole('button', { name: 'Notifications' }).click();
  await expect(page).toHaveURL('/notifications');
  await page.goBack();
  await expect(papers).toBeVisible();
  await signIn('bureau', HOME);
  await expect(page.getByRole('heading', { name: 'Which of these banks' })).toBeVisible();
  await expect(dialog(page)).toHaveCount(1);
});

test('guests can open goods and requirements from the older home, and are asked to log in for the rest', async ({ page, signIn, look }) => {
  await signIn('guest', HOME);
  await expect(page.locator('app-requirement-card').first()).toBeVisible();
  await look('older-home-guest', 'whole');
  const links: [string, string | RegExp][] = [
    ['Log in', '/login'],
    ['Search', '/login'],
    ['Businesses', '/login'],
    ['Ask for proposals', '/login'],
    ['Most traded now', '/tabs/products'],
    ['Black pepper', /product/],
    ['See what importers ask for', '/tabs/requirements'],
  ];
  for (const [name, address] of links) {
    await home(page).getByRole('button', { name }).first().click();
    await expect(page, name).toHaveURL(address);
    await page.goBack();
    await expect(page).toHaveURL(HOME);
  }
});

test('the older home says when it does not serve a business, and asks a user with two roles to choose one', async ({ page, signIn }) => {
  await signIn('siewling', HOME);
  await expect(page.locator('app-web-app-navigate-modal')).toBeVisible();
  await signIn('both', HOME);
  await expect(dialog(page)).toHaveCount(1);
  await page.getByRole('radio', { name: 'Exporter' }).click();
  await expect(page).toHaveURL('/tabs/home');
});

test('a business that has become both importer and exporter chooses one, and the app restarts', async ({ page, signIn, platform }) => {
  await skipIntroductions(page);
  await signIn('meena', HOME);
  await expect(home(page).locator('.deep')).toBeVisible();
  const id = await page.evaluate(() => JSON.parse(localStorage['sn-org-profile'])._id as string);
  platform.dev.set('profile', id, { trader_type: 'Both' });
  await pullDown(page);
  const again = page.waitForEvent('load');
  await page.getByRole('radio', { name: 'Exporter' }).click();
  await again;
  await expect(home(page).locator('.deep')).toBeVisible();
  await expect(dialog(page)).toHaveCount(0);
});
