import { expect, test } from '../fixture';
import { acceptInModule } from '../orders/order';

test('the home shows what waits for consent and which deliveries to confirm, until that is done', async ({
  page,
  signIn,
  platform,
  look,
}) => {
  await signIn('meena');
  const consent = page.locator('app-tpa-list');
  const tasks = page.locator('app-home-v1 .deep');
  await expect(consent.getByRole('button')).toHaveCount(3);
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
  await page.locator('app-tab-bar:visible').getByRole('button', { name: 'Feed' }).click();
  platform.dev.set('order', '5003', { state: 'confirmed' });
  await page.locator('app-tab-bar:visible').getByRole('button', { name: 'Home' }).click();
  await expect(tasks).toContainText('2 tasks');
  await expect(consent.getByRole('button')).toHaveCount(1);
});
