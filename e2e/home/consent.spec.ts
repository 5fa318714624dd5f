import { expect, pullDown, test } from '../fixture';

test('the home shows what waits for consent and which deliveries to confirm', async ({ page, signIn, platform, look }) => {
  await signIn('meena');
  const consent = page.locator('app-tpa-list');
  await expect(consent.getByRole('button')).toHaveCount(3);
  await expect(page.locator('app-delivery-note-list').getByRole('button')).toHaveCount(1);
  await expect(page.locator('app-idn-list')).toHaveText('');
  await look('home-consent', 'whole');
  await look('home-top');

  await consent.getByRole('button', { name: 'Cumin seed' }).click();
  const module = page.locator('app-tpa-detail-bottom-sheet').frameLocator('iframe');
  await module.getByRole('button', { name: 'Agree' }).click();
  await expect(page.locator('app-tpa-detail-bottom-sheet')).toHaveCount(0);
  platform.dev.next('GET OMS/order/amendment/organization');
  await page.locator('app-home-search').scrollIntoViewIfNeeded();
  await pullDown(page);
  await expect(consent.getByRole('button')).toHaveCount(2);
});
