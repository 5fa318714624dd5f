import { cuminOrder } from '../../platform/orders/sample-orders';
import { expect, pressBack, test } from '../fixture';

const PATH = '/notifications';
const LIST = 'POST ACC/notification/get-notification-list';

test('each notification opens its page and then counts as read', async ({ page, context, signIn, platform, look }) => {
  // The link of "Delivery note" is unsafe, so a tap on it opens nothing.
  platform.dev.set('notice', 3, { notification_url: 'javascript:alert(1)//https://example.com' });
  await signIn('meena', PATH);
  const rows = page.locator('app-notification-list .list button');
  await expect(page.getByText('16 unread')).toBeVisible();
  await look('notifications');

  await rows.filter({ hasText: 'Order to accept' }).click();
  await expect(page).toHaveURL(cuminOrder.salePage);
  await expect(page.getByRole('button', { name: 'Accept the order' })).toBeVisible();
  await page.goBack();
  await expect(page.getByText('15 unread')).toBeVisible();

  await context.route('https://example.com/', route => route.fulfill({ body: 'New limits' }));
  const opened = context.waitForEvent('page');
  await rows.filter({ hasText: 'Spice board notice' }).click();
  expect((await opened).url()).toBe('https://example.com/');
  expect(await (await opened).evaluate(() => window.opener)).toBeNull();
  await expect(page.getByText('14 unread')).toBeVisible();

  await rows.filter({ hasText: 'Delivery note' }).click();
  await expect(page.getByText('13 unread')).toBeVisible();
  await expect(page).toHaveURL(PATH);

  const all = page.getByRole('button', { name: 'Mark all as read' });
  await all.click();
  await look('notifications-mark-all');
  await page.getByRole('button', { name: 'Cancel' }).click();
  await expect(page.locator('ion-action-sheet')).toHaveCount(0);
  await expect(page.getByText('13 unread')).toBeVisible();
  await all.click();
  await page.getByRole('button', { name: 'Mark as Read' }).click();
  await expect(page.getByText('unread')).toHaveCount(0);
});

test('notifications are in the user’s language, and open exactly what they are about', async ({ page, signIn }) => {
  await signIn('meena', '/menu');
  await page.evaluate(() => localStorage.setItem('languageCode', 'ms'));
  await page.goto(PATH);
  await page.getByRole('button', { name: 'telah menghantar 9 MT Dried red chilli' }).click();
  await expect(page).toHaveURL(/\/delivery-notes\/\d+$/);
  await expect(page.locator('app-delivery-note-detail')).toContainText('Thirumalai Agro Mills');
  await pressBack(page);
  await expect(page).toHaveURL(PATH);
  await page.getByRole('button', { name: 'bertanya tentang' }).first().click();
  await expect(page).toHaveURL(/\/my-enquiries\/product-view\/\w+$/);
});

for (const [account, count] of [
  ['meena', 51],
  ['venkat', 120],
] as const)
  test(`${count} notifications load while scrolling, and Back returns to the last one`, async ({ page, signIn }) => {
    await signIn(account, PATH);
    const rows = page.locator('app-notification-list .list button');
    await expect(async () => {
      await rows.last().scrollIntoViewIfNeeded();
      await expect(rows).toHaveCount(count, { timeout: 100 });
    }).toPass();
    await rows.last().click();
    await expect(page).not.toHaveURL(PATH);
    await page.goBack();
    await expect(rows).toHaveCount(count);
    await expect(rows.last()).toBeInViewport();
  });

test('the notifications show an error, a loading state and an empty state', async ({ page, signIn, platform, look }) => {
  platform.dev.failNext(LIST);
  await signIn('meena', PATH);
  await expect(page.getByRole('alert')).toBeVisible();
  const releaseNotifications = platform.dev.hold(LIST, { empty: true });
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.locator('app-skeleton')).toBeVisible();
  releaseNotifications();
  await expect(page.getByText('No notifications yet')).toBeVisible();
  await look('notifications-empty');
});
