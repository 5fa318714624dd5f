import { answers } from '../../platform/market/answers';
import { expect, test } from '../fixture';
import { acceptInModule } from '../orders/order';
import { openTab, seeOnHome } from './visit';

test('the home shows what waits for consent and which deliveries to confirm, until that is done', async ({
  page,
  signIn,
  platform,
  look,
}) => {
  await signIn('meena');
  const consent = page.locator('app-tpa-list');
  const tasks = page.locator('app-home-v1 .deep');
  await seeOnHome(page, consent.getByRole('button').nth(2));
  await expect(page.locator('app-delivery-note-list').getByRole('button')).toHaveCount(1);
  await expect(page.locator('app-idn-list')).toHaveText('');
  await look('home-consent', 'whole');
  await look('home-top');

  await consent.getByRole('button', { name: 'Cumin seed' }).click();
  const answer = platform.dev.hold('GET OMS/delivery-notes');
  // The others stay, though they don't load again.
  await page.route(/get-order-list.*limit=10&/, route => route.abort('connectionreset'), { times: 1 });
  await acceptInModule(page);
  await expect(page.locator('app-tpa-detail-bottom-sheet')).toHaveCount(0);
  await expect(tasks).toContainText('3 tasks');
  answer();
  await expect(consent.getByRole('button')).toHaveCount(2);
  await expect(tasks).toContainText('3 tasks');

  // Somebody else of the business, or the user on another page, sees to the next one.
  await openTab(page, 'Feed');
  platform.dev.set('order', '5003', { state: 'confirmed' });
  await openTab(page, 'Home');
  await expect(tasks).toContainText('2 tasks');
  await expect(consent.getByRole('button')).toHaveCount(1);

  // What was emptied in front of the user says so, and takes no room on the next visit.
  await page.route(/amendment|get-order-list.*limit=10&/, route => route.fulfill({ json: { data: [], count: 0 } }));
  await openTab(page, 'Feed');
  await openTab(page, 'Home');
  await expect(consent).toContainText('What waited here is done');
  await openTab(page, 'Feed');
  await openTab(page, 'Home');
  await expect(consent).toHaveText('');
});

test('what is next in a trade stays named after it was looked at, and goes when a colleague has done it', async ({
  page,
  signIn,
  platform,
}) => {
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

  // Where more urgent things lead, the others stand below them.
  await signIn('meena');
  const others = page.locator('app-home-checks').getByRole('button');
  await seeOnHome(page, others.filter({ hasText: 'Ship the goods' }));
  await others.filter({ hasText: 'See all' }).click();
  await expect(others.filter({ hasText: '3 businesses would like to connect.' })).toBeVisible();
  await others.filter({ hasText: 'Ship the goods' }).click();
  await expect(page).toHaveURL('/oms/sales-order/50012');
});
