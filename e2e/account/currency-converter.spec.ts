import { expect, test } from '../fixture';

test('an amount is converted while it is typed, and pinned currencies come first', async ({ page, signIn, platform, look }) => {
  await signIn('meena', '/currency-converter');
  const converter = page.locator('app-currency-convert-list');
  const row = (name: string) => converter.getByRole('button', { name });
  await converter.getByLabel('Amount').fill('87400');
  await expect(row('US Dollar')).toContainText('1,000.00');
  await look('converter');

  await row('Malaysian Ringgit').click();
  await page.getByRole('button', { name: 'Pin', exact: true }).click();
  await expect(page.getByText('Currency Pin')).toBeVisible();
  await expect(converter.getByRole('heading', { name: 'Pinned' })).toBeVisible();
  await expect(converter.locator('.list button').first()).toContainText('Malaysian Ringgit');
  await look('converter-pinned');

  await converter.getByPlaceholder('Search currency').fill('dirham');
  await expect(row('US Dollar')).toHaveCount(0);
  await expect(row('Moroccan Dirham')).toBeVisible();
  await converter.getByPlaceholder('Search currency').fill('doubloon');
  await converter.getByRole('button', { name: 'Clear the search' }).click();
  await row('Malaysian Ringgit').click();
  await page.getByRole('button', { name: 'Unpin' }).click();
  await expect(converter.getByRole('heading', { name: 'Pinned' })).toHaveCount(0);

  platform.dev.failNext('GET ACC/currency-conversions/:amount');
  await converter.getByLabel('Amount').fill('5');
  await expect(converter.getByRole('alert')).toContainText('did not load');
  await converter.getByRole('button', { name: 'Try again' }).click();
  await expect(row('US Dollar')).toContainText('0.057208');
});
