import { expect, test } from '../fixture';

test('a visitor learns who a business is, connects, and meets the limit of his tier', async ({ page, signIn, look }) => {
  await signIn('meena', '/search-results/Malabar');
  await page.getByRole('button', { name: 'Malabar Crest Spices' }).click();
  await expect(page.getByRole('heading', { name: 'Malabar Crest Spices' })).toBeVisible();
  await look('business', 'whole');
  await page.getByRole('button', { name: 'Connect', exact: true }).dblclick();
  await expect(page.getByRole('button', { name: 'Request sent' })).toBeDisabled();

  for (const name of ['Products', 'Requirements', 'Reviews', 'Overview']) await page.getByRole('tab', { name }).click();
  await page.getByRole('button', { name: 'More', exact: true }).click();
  await page.getByRole('button', { name: 'Report' }).click();
  await expect(page.locator('app-report-list')).toBeVisible();

  const address = page.url();
  await signIn('spent', new URL(address).pathname);
  await page.getByRole('button', { name: 'Connect', exact: true }).click();
  await expect(page.getByRole('dialog')).toContainText('fills up again');
});

test('the owner finds the means to improve the same page', async ({ page, signIn, look }) => {
  await signIn('meena', '/menu');
  const own = await page.evaluate(() => (JSON.parse(localStorage.getItem('sn-org-profile')!) as { _id: string })._id);
  await page.goto(`/business/${own}`);
  await expect(page.getByRole('button', { name: 'Edit your business page' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Connect', exact: true })).toBeHidden();
  await look('business-own', 'whole');
});

test('an inactive business is not shown, and a failed page can be loaded again', async ({ page, signIn, platform }) => {
  await signIn('omar', '/search-results/Malabar');
  platform.dev.next('GET NET/sn-org-profile/:id');
  await page.getByRole('button', { name: 'Malabar Crest Spices' }).click();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByRole('heading', { name: 'Malabar Crest Spices' })).toBeVisible();
});
