import { expect, test } from './fixture';

test('whoever loses the network goes on where they were when it is back', async ({ page, context, signIn, look }) => {
  await signIn('meena', '/zoltra-pay/add-account');
  await page.getByLabel('IFSC').fill('HDFC0001234');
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

test('a link opens its page over the home, whatever its id holds', { tag: '@phone' }, async ({ page, signIn }) => {
  await signIn('meena', '/link/requirement?id=r1%2F..%2Fb(c');
  await expect(page).toHaveURL(/\/requirements\/requirement-detail\/r1%2F..%2Fb%28c\?id=/);
  await page.goBack();
  await expect(page).toHaveURL('/tabs/home');
});

test('an address without a page leads to the start, a return from a partner to its own page', async ({ page, signIn }) => {
  await signIn('meena', '/no/such/page');
  await expect(page).toHaveURL('/tabs/home');
  await page.goto('/digio-processing?loanId=7&digio_doc_id=D1&status=success');
  await expect(page).toHaveURL('/digio-processing?loanId=7&digio_doc_id=D1&status=success');
});
