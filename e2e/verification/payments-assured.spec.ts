import { routingURL } from '@app/services/routing-navigation.modal';
import { button, expect, loseResponse, test } from '../fixture';

const file = { name: 'accounts.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') };

test('a business proves with two documents that it can pay', async ({ page, signIn, platform, look }) => {
  await signIn('meena', `/${routingURL.PaymentAssuredPage}`);
  const submit = button(page, 'Submit documents');
  for (const [proof, paper] of [
    ['Accounts of the last year', 'Audited accounts'],
    ['Bank account', 'Cancelled cheque'],
  ]) {
    await expect(submit).toBeDisabled();
    await button(page, `Add: ${proof}`).click();
    await page.locator('ion-action-sheet').getByRole('button', { name: paper }).click();
    if (paper === 'Audited accounts') {
      // A failed upload shows an error and can be tried again.
      await page.route('**/files/kyc', route => route.abort('connectionreset'), { times: 2 });
      await page.locator('input[type=file]').setInputFiles(file);
      await expect(page.getByText('The connection dropped.')).toBeVisible();
      await look('assured-upload-failed');
      await button(page, 'Add this document').click();
      await expect(page.getByText('Upload required document')).toBeVisible();
      await button(page, 'Try again').click();
    } else await page.locator('input[type=file]').setInputFiles(file);
    await expect(page.locator('app-pictures .over')).toHaveCount(0);
    await button(page, 'Add this document').click();
    await expect(page.locator('ion-modal')).toHaveCount(0);
  }
  await look('assured-full', 'whole');
  // The page about it keeps the documents. Leaving the form would lose them, so the app asks first.
  await button(page, 'How it works').click();
  await expect(page).toHaveURL(new RegExp(routingURL.PaymentAssuredDetailPage));
  await page.goBack();
  await page.locator('app-payment-assured').getByRole('button', { name: 'Back' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'No' }).click();
  // The documents arrive, but the first response is lost.
  await loseResponse(page, '**/org-verifications');
  await submit.click();
  await expect(page.getByText('Uploaded Successfully')).toBeVisible();
  await expect(page).toHaveURL(new RegExp(`${routingURL.ProfileDetailPage}/\\w+/kaveri-agro-exports`));
  // The platform decides after 20 seconds.
  platform.dev.clock({ by: 20 });
  expect(platform.dev.account('meena').profile?.payment_assured).toBe(true);
  // Now there is nothing to hand in.
  await page.goto(`/${routingURL.PaymentAssuredPage}`);
  await expect(page.getByText('You don’t need to do anything now.')).toBeVisible();
  await expect(submit).toHaveCount(0);
  await button(page, 'How it works').click();
  await expect(page).toHaveURL(new RegExp(routingURL.PaymentAssuredDetailPage));
});

test('a rejected document can be replaced, and nothing can be submitted before the current documents have loaded', async ({
  page,
  signIn,
  platform,
  look,
}) => {
  // One of Venkat's documents was rejected.
  await signIn('venkat', '/notifications');
  platform.dev.failNext('GET NET/org-verifications/:type/:organization', 'Not now');
  await page.goto(`/${routingURL.PaymentAssuredPage}`);
  await expect(page.getByText('Not now')).toBeVisible();
  await expect(button(page, 'Submit documents')).toHaveCount(0);
  await button(page, 'Try again').click();
  await expect(page.getByText('The picture is blurred.')).toBeVisible();
  await expect(button(page, 'Submit documents')).toBeDisabled();
  await look('assured-refused', 'whole');
  await button(page, 'Replace: Bank account').click();
  await button(page, 'Add this document').click();
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await button(page, 'Submit documents').click();
  await expect(page).toHaveURL(new RegExp(routingURL.ProfileDetailPage));
});
