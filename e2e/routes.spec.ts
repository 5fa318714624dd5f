import { expect, test } from './fixture';

test('after a lost network the user continues where they were', async ({ page, context, signIn, look }) => {
  // The app needs this file to open its offline page.
  const modals = page.waitForResponse(/\/modals-/);
  await signIn('meena', '/zoltra-pay/add-account');
  await page.getByLabel('IFSC').fill('HDFC0001234');
  await modals;
  await page.waitForLoadState('networkidle');
  await context.setOffline(true);
  await expect(page.getByText('You are offline')).toBeVisible();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByText('There is still no connection.')).toBeVisible();
  await look('offline');
  await context.setOffline(false);
  await expect(page.getByText('You are offline')).toHaveCount(0);
  await expect(page.getByLabel('IFSC')).toHaveValue('HDFC0001234');
});

test('a link opens its page over the home, even if its id has special characters', { tag: '@phone' }, async ({ page, signIn }) => {
  await signIn('meena', '/link/requirement?id=r1%2F..%2Fb(c');
  await expect(page).toHaveURL(/\/requirements\/requirement-detail\/r1%2F..%2Fb%28c\?id=/);
  await page.goBack();
  await expect(page).toHaveURL('/tabs/home');
});

test('an unknown address leads to the home, and a partner’s return address to its own page', async ({ page, signIn }) => {
  await signIn('meena', '/no/such/page');
  await expect(page).toHaveURL('/tabs/home');
  await page.goto('/digio-processing?loanId=7&digio_doc_id=D1&status=success');
  await expect(page).toHaveURL('/digio-processing?loanId=7&digio_doc_id=D1&status=success');
});
