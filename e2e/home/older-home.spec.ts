import type { Page } from '@playwright/test';
import { pullDown } from '../fixture';
import { expect, test } from '../over';

const BACKGROUND = '/notifications';
const HOME = '/home-overview';
const home = (page: Page) => page.locator('app-home');
const dialog = (page: Page) => page.getByRole('dialog');
const tour = (page: Page) => page.locator('.driver-popover');
/** The user has been here before: they know the news and was shown round. */
const knowsTheApp = (page: Page) =>
  page.addInitScript(() => {
    if (localStorage['accessToken']) Object.assign(localStorage, { homeInitial: 'flase', isTour: 'true' });
  });

test('news of the app are told once they are there, and only the button closes them', async ({ page, platform, signIn, over, look }) => {
  platform.dev.next('GET HOST/zoltrapopup');
  await signIn('meena', BACKGROUND);
  const closed = over.dialog('HomeInitailDialogComponent', {});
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

const WAYS: [button: string, address: string | RegExp][] = [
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
test('the older home shows what is traded, and leads to offers and services', async ({ page, signIn, platform, look }) => {
  await knowsTheApp(page);
  platform.dev.next('GET NET/global/home-activity', { fail: true });
  await signIn('meena', HOME);
  await expect(home(page).locator('.deep')).toContainText('4 tasks need your answer');
  await expect(page.locator('app-requirement-card').first()).toBeVisible();
  await look('older-home-failed');
  await home(page).getByRole('button', { name: 'Try again' }).click();
  for (const [name, address] of WAYS) {
    await home(page).getByRole('button', { name }).first().click();
    await expect(page, name).toHaveURL(address);
    // There a limit is offered over the page, and Back would close that.
    if (address === '/pg/start') await page.goto(HOME);
    else await page.goBack();
    await expect(page).toHaveURL(HOME);
  }
  await expect(home(page).getByRole('button', { name: 'Notifications' })).toContainText('4');
  await look('older-home', 'whole');
  await home(page).getByRole('button', { name: 'From Erode to Dubai' }).click();
  await expect(page.locator('ion-modal video')).toBeVisible();
});

test('its head makes room for what is read, and its feed is for Silver businesses to write in', async ({ page, signIn, look }) => {
  await knowsTheApp(page);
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

test('a newcomer reads the terms, is shown round and hears the news, each once', async ({ page, signIn, clock, look }) => {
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

test('it reminds of refused papers and of open questions with every visit', async ({ page, signIn }) => {
  await knowsTheApp(page);
  await signIn('kyc-rejected', HOME);
  const papers = dialog(page).filter({ hasText: 'Send your documents again' });
  await papers.getByRole('button', { name: 'Close' }).click();
  await home(page).getByRole('button', { name: 'Notifications' }).click();
  await expect(page).toHaveURL('/notifications');
  await page.goBack();
  await expect(papers).toBeVisible();
  await signIn('bureau', HOME);
  await expect(page.getByRole('heading', { name: 'Which of these banks' })).toBeVisible();
  await expect(dialog(page)).toHaveCount(1);
});

test('a guest may look at goods and banners, and is asked to log in for the rest', async ({ page, signIn, look }) => {
  await signIn('guest', HOME);
  await expect(page.locator('app-requirement-card').first()).toBeVisible();
  await look('older-home-guest', 'whole');
  const ways: [string, string | RegExp][] = [
    ['Log in', '/login'],
    ['Search', '/login'],
    ['Businesses', '/login'],
    ['Ask for proposals', '/login'],
    ['Most traded now', '/tabs/products'],
    ['Black pepper', /product/],
    ['See what importers ask for', '/tabs/requirements'],
  ];
  for (const [name, address] of ways) {
    await home(page).getByRole('button', { name }).first().click();
    await expect(page, name).toHaveURL(address);
    await page.goBack();
    await expect(page).toHaveURL(HOME);
  }
});

test('whom it does not serve is told, and asked one thing only', async ({ page, signIn }) => {
  await signIn('siewling', HOME);
  await expect(page.locator('app-web-app-navigate-modal')).toBeVisible();
  await signIn('both', HOME);
  await expect(dialog(page)).toHaveCount(1);
  await page.getByRole('radio', { name: 'Exporter' }).click();
  await expect(page).toHaveURL('/tabs/home');
});

test('whoever has become both importer and exporter chooses one, and the app begins anew', async ({ page, signIn, platform }) => {
  await knowsTheApp(page);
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
