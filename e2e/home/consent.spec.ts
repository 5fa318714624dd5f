import { answers } from '../../platform/market/answers';
import { expect, test } from '../fixture';
import { acceptInModule } from '../orders/order';
import { openTab, waitForOnHome } from './home';

test('the home lists orders to accept and deliveries to confirm until that is done', async ({ page, signIn, platform, look }) => {
  await signIn('meena');
  const consent = page.locator('app-tpa-list');
  const tasks = page.locator('app-home-v1 .deep');
  await waitForOnHome(page, consent.getByRole('button').nth(2));
  await expect(page.locator('app-delivery-note-list').getByRole('button')).toHaveCount(1);
  await expect(page.locator('app-idn-list')).toHaveText('');
  await look('home-consent', 'whole');
  await look('home-top');

  await consent.getByRole('button', { name: 'Cumin seed' }).click();
  const releaseDeliveries = platform.dev.hold('GET OMS/delivery-notes');
  // The other orders stay, even though the list fails to reload.
  await page.route(/get-order-list.*limit=10&/, route => route.abort('connectionreset'), { times: 1 });
  await acceptInModule(page);
  await expect(page.locator('app-tpa-detail-bottom-sheet')).toHaveCount(0);
  await expect(tasks).toContainText('3 tasks');
  releaseDeliveries();
  await expect(consent.getByRole('button')).toHaveCount(2);
  await expect(tasks).toContainText('3 tasks');

  // A colleague, or the user on another page, deals with the next order.
  await openTab(page, 'Feed');
  platform.dev.set('order', '5003', { state: 'confirmed' });
  await openTab(page, 'Home');
  await expect(tasks).toContainText('2 tasks');
  await expect(consent.getByRole('button')).toHaveCount(1);

  // A list that empties in front of the user says so. On the next visit it is gone.
  await page.route(/amendment|get-order-list.*limit=10&/, route => route.fulfill({ json: { data: [], count: 0 } }));
  await openTab(page, 'Feed');
  await openTab(page, 'Home');
  await expect(consent).toContainText('Nothing left to do here');
  await openTab(page, 'Feed');
  await openTab(page, 'Home');
  await expect(consent).toHaveText('');
});

test('the next step of a trade stays on the home until it is done, also by a colleague', async ({ page, signIn, platform }) => {
  const next = page.locator('app-home-v1 .deep');
  await signIn('saad');
  await expect(next).toContainText('Place your order');
  await next.getByRole('button').click();
  await expect(page).toHaveURL(/my-requirements/);
  await page.goBack();
  await expect(next).toContainText('Place your order');
  await openTab(page, 'Feed');
  const accepted = answers.find(answer => answer.status === 'Accepted')!;
  platform.dev.set('answer', accepted._id, { status: 'Ordered' });
  await openTab(page, 'Home');
  await expect(next).not.toContainText('Place your order');

  // When something more urgent comes first, the next steps of the trades are listed below it.
  await signIn('meena');
  const others = page.locator('app-home-checks').getByRole('button');
  await waitForOnHome(page, others.filter({ hasText: 'Ship the goods' }));
  await others.filter({ hasText: 'See all' }).click();
  await expect(others.filter({ hasText: '3 businesses would like to connect.' })).toBeVisible();
  await others.filter({ hasText: 'Ship the goods' }).click();
  await expect(page).toHaveURL('/oms/sales-order/50012');
});
