import type { Page } from '@playwright/test';
import { expect, holdRequests, pullDown, test } from '../fixture';
import { nextStep, waitForHomeParts } from './home';

const HOME = '/tabs/home';
const MONEY = 'GET LMS/lending-limit/financial-meta-data';
const ORDERS = 'GET OMS/order/get-order-list';
const money = (page: Page) => page.locator('app-home-money');
const bar = (page: Page) => page.locator('app-tabs app-tab-bar');
const inHead = (page: Page, name: string) => page.locator('app-home-v1 app-header').getByRole('button', { name });

test('the home shows open tasks and balances, and its search finds businesses to connect with', async ({ page, signIn, look }) => {
  await signIn('meena');
  await expect(nextStep(page)).toContainText('4 tasks need your answer');
  await expect(money(page).getByRole('button', { name: 'Wallet' })).toContainText('8,42,350.00');
  await expect(money(page).getByRole('button', { name: 'Trade credit' })).toContainText('USD 50,000');
  await expect(page.getByRole('button', { name: 'Chat 1 unread' })).toBeVisible();
  await look('home', 'whole');

  await page.locator('app-home-search').click();
  await page.getByRole('textbox').fill('Malabar');
  await page.getByRole('textbox').press('Enter');
  const malabar = page.locator('app-business-card', { hasText: 'Malabar Crest Spices' });
  await malabar.getByRole('button', { name: 'Connect' }).click();
  await expect(malabar.getByText('Pending')).toBeVisible();
});

const LINKS: [button: string, address: string | RegExp][] = [
  ['Open tasks', '/pending-approvals'],
  ['Requirements', '/tabs/requirements'],
  ['Products', '/tabs/products'],
  ['Businesses', '/tabs/business'],
  ['Services', '/tabs/services'],
  ['Wallet', '/zoltra-pay/virtual-account/detail'],
  ['Trade credit', '/zg-loan/dashboard'],
  ['Invest', '/how-it-works/invest'],
  ['Ask for a loan', '/zg-loan/dashboard?type=loan'],
  ['Have a partner checked', '/business-verification'],
  ['Post requirement', '/requirements/create'],
  ['Add an order', '/oms/new-order'],
  ['Track your shipments', '/zg-trades'],
];
test('every button on the home opens its page, and Back returns to the home', async ({ page, signIn }) => {
  test.slow();
  await signIn('meena');
  // Otherwise the tour of the loans could be open, and Back would only close that.
  await page.evaluate(() => localStorage.setItem('isLoanTour', 'true'));
  for (const [name, address] of LINKS) {
    await page.locator('app-home-v1').getByRole('button', { name }).first().click();
    await expect(page, name).toHaveURL(address);
    await page.goBack();
    await expect(page).toHaveURL(HOME);
  }
  await page.getByRole('button', { name: 'From Erode to Dubai' }).click();
  await expect(page.locator('ion-modal video')).toBeVisible();
});

test('a part of the home that does not load says so or stays hidden, and the others do not move', async ({
  page,
  signIn,
  platform,
  look,
}) => {
  const places = () =>
    page.evaluate(() =>
      ['app-home-market-links', 'app-home-money', 'app-trending-demands-card-slide', 'app-home-tiles'].map(part =>
        Math.round(document.querySelector(`app-home-v1 ${part}`)!.getBoundingClientRect().top),
      ),
    );
  // Notifications have no fixed place on the home: late ones only show on the next visit. Without any, the layout is always the same.
  await page.route(/get-notification-list/, route => route.fulfill({ json: { data: [], total: 0, unread_count: 0 } }));
  await signIn('meena');
  await expect(page.locator('app-requirement-card').first()).toBeVisible();
  await expect(money(page)).toContainText('8,42,350.00');
  await expect(nextStep(page)).toBeVisible();
  const waiting = ['app-tpa-list', 'app-delivery-note-list'].map(list => page.locator(list).getByRole('button').first());
  await waitForHomeParts(page, ...waiting);
  const postButton = page.getByRole('button', { name: 'Post requirement' });
  await expect(postButton).toBeVisible();
  const usual = await places();

  // The last known balance shows at once, and is marked as old if the reload fails.
  const parts: [call: string, part: string, says: string][] = [
    [MONEY, 'app-home-money', 'Not up to date'],
    ['POST NET/sn-requirements/feed', 'app-trending-demands-card-slide', 'This did not load'],
  ];
  for (const [call, name, says] of parts) {
    platform.dev.next(call, { fail: true, delay: 300 });
    await page.reload();
    const part = page.locator(name);
    await expect(part.getByText(says)).toBeVisible();
    await expect(money(page)).toContainText('8,42,350.00');
    await expect(nextStep(page)).toBeVisible();
    await expect(postButton).toBeVisible();
    await look(`home-without-${name}`, 'whole');
    // The last responses may still be pending.
    await expect(async () => {
      for (const [i, top] of (await places()).entries()) expect(Math.abs(top - usual[i]), `${name} moved part ${i}`).toBeLessThan(12);
    }).toPass({ timeout: 10_000 });
    await part.getByRole('button', { name: 'Try again' }).click();
    await expect(part.getByText(says)).toHaveCount(0);
  }

  for (const call of ['GET HOST/zoltraservices', ORDERS, 'GET NET/sn-org-profile/:id']) {
    platform.dev.next(call, { fail: true, times: 20 });
  }
  await page.reload();
  await expect(money(page)).toContainText('8,42,350.00');
  await expect(page.getByRole('button', { name: 'Add products' })).toHaveCount(0);
  await expect(nextStep(page)).toContainText('4 tasks');
  await look('home-without-services', 'whole');
});

test('a service that does not respond hides only its own part of the home, and its late data moves nothing', async ({ page, signIn }) => {
  const release = await holdRequests(page, /delivery-notes/);
  await page.route(/home-page-order-filter/, () => undefined);
  await signIn('meena');
  const balance = money(page).getByRole('button', { name: 'Wallet' });
  // The request itself only times out after half a minute.
  await expect(balance).toBeVisible({ timeout: 15_000 });
  await expect(nextStep(page)).toBeVisible();
  await waitForHomeParts(page, page.locator('app-tpa-list').getByRole('button').first());
  const place = await balance.boundingBox();
  const late = page.waitForResponse(/delivery-notes/);
  release();
  await (await late).finished();
  await expect(nextStep(page)).toContainText('4 tasks');
  expect(await balance.boundingBox()).toEqual(place);
  await waitForHomeParts(page, page.locator('app-delivery-note-list').getByRole('button').first());
});

test('on a slow connection the home shows the same content, only later', async ({ page, signIn }) => {
  await page.route(
    () => true,
    async route => {
      if (route.request().resourceType() === 'xhr') await new Promise(done => setTimeout(done, 2000));
      await route.fallback();
    },
  );
  await signIn('meena');
  await expect(nextStep(page)).toContainText('4 tasks');
  for (const list of ['app-tpa-list', 'app-delivery-note-list']) await expect(page.locator(list).getByRole('button').first()).toBeVisible();
  await expect(money(page)).toContainText('8,42,350.00');
});

test('the home says when tasks or buttons did not load, and can load them again', async ({ page, signIn, look }) => {
  let isLost = true;
  await page.route(/get-order-list|notification|home_tiles/, route => (isLost ? route.abort('connectionreset') : route.fallback()));
  await signIn('meena');
  await expect(nextStep(page)).toContainText('Your tasks did not load');
  await look('home-unsure');
  isLost = false;
  await page.locator('app-home-tiles').getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByRole('button', { name: 'Add products' })).toBeVisible();
  await nextStep(page).getByRole('button', { name: 'Try again' }).click();
  await expect(nextStep(page)).toContainText('4 tasks');
});

test('the home shows current data after returning to it, waking the phone or pulling it down', async ({ page, signIn, platform }) => {
  await signIn('meena');
  await expect(nextStep(page)).toContainText('4 tasks');
  await bar(page).getByRole('button', { name: 'Profile' }).click();
  await expect(page.getByText('2 to accept')).toBeVisible();
  platform.dev.set('wallet', 1, { total: 900000 });
  // The home loads several lists of orders. Only the list of those that need an answer is empty.
  const waiting = /get-order-list.*Closure/;
  await page.route(waiting, async route => route.fulfill({ json: { ...(await (await route.fetch()).json()), data: [], count: 0 } }), {
    times: 1,
  });
  await page.goBack();
  await expect(nextStep(page)).toContainText('2 tasks');
  await expect(money(page)).toContainText('9,00,000.00');

  platform.dev.set('wallet', 1, { total: 1 });
  await pullDown(page);
  await expect(money(page)).toContainText('INR 1.00');
  await expect(nextStep(page)).toContainText('4 tasks');

  platform.dev.set('wallet', 1, { total: 2 });
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(money(page)).toContainText('INR 2.00');
});

test('unread notifications, chats and posts are counted until they are opened', async ({ page, signIn }) => {
  await signIn('meena');
  const bell = inHead(page, 'Notifications');
  await expect(bell).toContainText('4');
  await expect(inHead(page, 'Chats')).toContainText('2');
  await bell.click();
  await expect(page).toHaveURL('/notifications');
  await page.goBack();
  await expect(inHead(page, 'Chats')).toContainText('2');
  await expect(bell).not.toContainText(/\d/);

  const news = bar(page).getByLabel('New');
  await expect(news).toBeVisible();
  await bar(page).getByRole('button', { name: 'Feed' }).click();
  await expect(page).toHaveURL('/tabs/feed');
  await expect(news).toHaveCount(0);
  await expect(bar(page).locator('.on')).toHaveText('Feed');
  await bar(page).getByRole('button', { name: 'Home' }).click();
  await expect(page).toHaveURL(HOME);
  await page.locator('app-home-v1').getByRole('button', { name: 'Businesses', exact: true }).click();
  await expect(bar(page).locator('.on')).toHaveText('Home');
});

test('the header of the home shows the current tier, not the stored one', async ({ page, signIn }) => {
  await signIn('venkat', '/menu');
  await page.evaluate(() => {
    const tiers = JSON.parse(localStorage['BucketDetails']);
    localStorage['BucketDetails'] = JSON.stringify({ ...tiers, current_bucket: tiers.buckets[0] });
  });
  await page.goto(HOME);
  await expect(page.locator('app-home-v1 app-header')).toContainText('Silver');
});

test('guests can look around on the home, and are asked to log in for the rest', async ({ page, signIn, look }) => {
  await signIn('guest');
  await expect(nextStep(page)).toContainText('Log in to trade');
  await expect(page.locator('app-requirement-card').first()).toBeVisible();
  await expect(money(page)).toBeEmpty();
  await look('home-guest', 'whole');
  const home = page.locator('app-home-v1');
  for (const name of ['Log in', 'Search', 'Notifications', 'Chats', 'Post requirement', 'Talk to us']) {
    await home.getByRole('button', { name }).first().click();
    await expect(page, name).toHaveURL('/login');
    await page.goBack();
    await expect(page).toHaveURL(HOME);
  }
  await expect(home.getByRole('button', { name: 'Have a partner checked' })).toBeVisible();
  // This banner scrolls to the money card, which guests don't have.
  await expect(home.getByRole('button', { name: 'Your money at a glance' })).toHaveCount(0);
  await home.getByRole('button', { name: 'See what importers ask for' }).click();
  await expect(page).toHaveURL('/tabs/requirements');
});

test('a user who has reached a limit is told so before they write a proposal or a message', async ({ page, signIn }) => {
  await signIn('spent');
  const requirement = page.locator('app-requirement-card').first();
  const dialog = page.getByRole('dialog');
  for (const [name, says] of [
    ['Send proposal', 'Answer limit reached'],
    ['Chat', 'Chat limit reached'],
  ]) {
    await requirement.getByRole('button', { name }).click();
    await expect(dialog).toContainText(says);
    await dialog.getByRole('button', { name: 'Close' }).click();
    await expect(dialog).toHaveCount(0);
    await expect(page).toHaveURL(HOME);
  }
});

test('a user with two roles chooses one, and a business that the app does not serve is told so', async ({ page, signIn }) => {
  await signIn('broker');
  await expect(page.locator('app-web-app-navigate-modal')).toBeVisible();
  await signIn('both');
  await expect(page.locator('app-web-app-navigate-modal')).toBeVisible();
  await expect(page.getByRole('dialog')).toHaveCount(1);
  await page.getByRole('radio', { name: 'Exporter' }).click();
  await expect(page).toHaveURL(HOME);
  await expect(money(page)).toContainText('Wallet');
});

test('the wallet asks a user without a name for it, and only once', async ({ page, signIn }) => {
  await signIn('noname');
  const wallet = money(page).getByRole('button', { name: 'Wallet' });
  const dialog = page.getByRole('dialog');
  // Waits until the user's current record, which has no name yet, has replaced the one from the sign-in.
  await expect.poll(() => page.evaluate(() => JSON.parse(localStorage['user_cred']).last_login_at ?? '')).toBe('');
  await wallet.click();
  await dialog.getByLabel(/first/i).fill('Asha');
  await dialog.getByLabel(/last/i).fill('Menon');
  await dialog.getByRole('button', { name: 'Continue' }).click();
  await expect(page).toHaveURL('/zoltra-pay/virtual-account/detail');
  await page.goBack();
  await wallet.click();
  await expect(page).toHaveURL('/zoltra-pay/virtual-account/detail');
});
