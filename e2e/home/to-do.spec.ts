import { answers } from '../../platform/market/answers';
import { orders } from '../../platform/orders/orders';
import {
  cashewOrder,
  newChilliOrder,
  newPepperOrder,
  oilOrder,
  onionOrder,
  pepperOrder,
  rejectedOrder,
  turmericOrder,
} from '../../platform/orders/sample-orders';
import { world } from '../../platform/world';
import { expect, test } from '../fixture';
import { acceptOnTaskSheet, PAID_ON } from '../orders/order';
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

test('a task that came while the user was on another page shows as soon as they return, and moves nothing', async ({
  page,
  signIn,
  platform,
}) => {
  platform.dev.set('order', newPepperOrder.id, { state: 'rejected' });
  platform.dev.set('order', cashewOrder.id, { state: 'closed' });
  const payment = { orderId: onionOrder.orderId, amount: 100, paymentDate: PAID_ON, paymentModeName: 'Bank transfer' };
  const news: [from: string, title: string, happens: () => unknown][] = [
    ['Trade credit', '1 task needs', () => platform.dev.set('order', newPepperOrder.id, { state: 'created' })],
    ['Notifications', '2 tasks need', () => platform.dev.sendAs('venkat', 'POST OMS/payment-received', payment)],
    ['Profile', '3 tasks need', () => platform.dev.set('order', oilOrder.id, { deliveryPending: true })],
  ];
  await signIn('divya');
  await expect(nextStep(page)).toContainText('is overdue');
  await page.evaluate(() => localStorage.setItem('isLoanTour', 'true'));
  const row = (title: string) => page.locator('app-home-checks').getByRole('button', { name: title });
  await waitForHomeParts(page, row('No open tasks'), row('offers from your lender'));
  for (const [from, title, happens] of news) {
    await page.getByRole('button', { name: from }).filter({ visible: true }).first().click();
    // Going back before the page shows would cancel the navigation to it.
    await expect(nextStep(page)).toBeHidden();
    await happens();
    const release = platform.dev.hold('GET OMS/order/get-order-list', { times: 9 });
    await page.goBack();
    const below = row('offers from your lender');
    await expect(below).toBeVisible();
    const { y } = (await below.boundingBox())!;
    release();
    await expect(row(title)).toBeVisible();
    expect((await below.boundingBox())!.y).toBeCloseTo(y, -1);
  }
});

test('an order that is to be paid and confirmed has a row for each', async ({ page, signIn }) => {
  orders.need(pepperOrder.id).form!.shipping_details!.expected_date_of_arrival = world.day(-3);
  await signIn('divya');
  const rows = page.locator('app-home-checks').getByRole('button');
  await rows.filter({ hasText: 'See all' }).click();
  await expect(rows.filter({ hasText: pepperOrder.number })).toContainText(['Payment due', 'Have the goods arrived?']);
});

test('when the steps of several trades become one row, it shows at once', async ({ page, signIn, platform, clock }) => {
  platform.dev.set('order', rejectedOrder.id, { state: 'confirmed' });
  await signIn('meena');
  const rows = page.locator('app-home-checks').getByRole('button');
  await rows.filter({ hasText: 'See all' }).click();
  const toShip = rows.filter({ hasText: 'Ship the goods' });
  await expect(toShip).toHaveCount(2);
  // From now on the home takes no new rows that would move others.
  await clock.pass(5);
  await page.locator('app-tpa-list').getByRole('button', { name: 'Cumin seed' }).click();
  await acceptOnTaskSheet(page);
  await expect(toShip).toHaveText([/3 orders are to be shipped/]);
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
