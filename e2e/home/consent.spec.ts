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
  await acceptInModule(page);
  await expect(page.locator('app-tpa-detail-bottom-sheet')).toHaveCount(0);
  await expect(consent.getByRole('button')).toHaveCount(2);
  await expect(tasks).toContainText('3 tasks');

  // Somebody else of the business, or the user on another page, sees to the next one.
  await openTab(page, 'Feed');
  platform.dev.set('order', '5003', { state: 'confirmed' });
  await openTab(page, 'Home');
  await expect(tasks).toContainText('2 tasks');
  await expect(consent.getByRole('button')).toHaveCount(1);
});
