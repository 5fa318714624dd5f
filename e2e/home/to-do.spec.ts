import { answers } from '../../platform/market/answers';
import { newChilliOrder, turmericOrder } from '../../platform/orders/sample-orders';
import { expect, test } from '../fixture';
import { acceptOnTaskSheet } from '../orders/order';
import { nextStep, openTab, waitForHomeParts } from './home';

test('the home lists orders to accept and deliveries to confirm until that is done', async ({ page, signIn, platform, look }) => {
  await signIn('meena');
  const ordersToAccept = page.locator('app-tpa-list');
  await waitForHomeParts(page, ordersToAccept.getByRole('button').nth(2));
  await expect(page.locator('app-delivery-note-list').getByRole('button')).toHaveCount(1);
  await expect(page.locator('app-idn-list')).toHaveText('');
  await look('home-to-do', 'whole');
  await look('home-top');

  await ordersToAccept.getByRole('button', { name: 'Cumin seed' }).click();
  const releaseDeliveries = platform.dev.hold('GET OMS/delivery-notes');
  // The other orders stay, even though the list fails to reload.
  await page.route(/get-order-list.*limit=10&/, route => route.abort('connectionreset'), { times: 1 });
  await acceptOnTaskSheet(page);
  await expect(page.locator('app-tpa-detail-bottom-sheet')).toHaveCount(0);
  await expect(nextStep(page)).toContainText('3 tasks');
  releaseDeliveries();
  await expect(ordersToAccept.getByRole('button')).toHaveCount(2);
  await expect(nextStep(page)).toContainText('3 tasks');

  // A colleague, or the user on another page, deals with the next order.
  await openTab(page, 'Feed');
  platform.dev.set('order', newChilliOrder.id, { state: 'confirmed' });
  await openTab(page, 'Home');
  await expect(nextStep(page)).toContainText('2 tasks');
  await expect(ordersToAccept.getByRole('button')).toHaveCount(1);

  // A list that empties in front of the user says so. On the next visit it is gone.
  await page.route(/amendment|get-order-list.*limit=10&/, route => route.fulfill({ json: { data: [], count: 0 } }));
  await openTab(page, 'Feed');
  await openTab(page, 'Home');
  await expect(ordersToAccept).toContainText('Nothing left to do here');
  await openTab(page, 'Feed');
  await openTab(page, 'Home');
  await expect(ordersToAccept).toHaveText('');
});

test('the next step of a trade stays on the home until it is done, also by a colleague', async ({ page, signIn, platform }) => {
  const next = nextStep(page);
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
  await waitForHomeParts(page, others.filter({ hasText: 'Ship the goods' }));
  await others.filter({ hasText: 'See all' }).click();
  await expect(others.filter({ hasText: '3 businesses would like to connect.' })).toBeVisible();
  await others.filter({ hasText: 'Ship the goods' }).click();
  await expect(page).toHaveURL(turmericOrder.salePage);
});
