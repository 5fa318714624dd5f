import type { Page } from '@playwright/test';
import { routingURL } from '@app/services/routing-navigation.modal';
import { choices } from '../../platform/lists/master-lists';
import { expect, pressBack, test } from '../fixture';

const LIST = `/${routingURL.malaysiaRequestedLoanList}`;
const paper = { name: 'order.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') };
const upload = (page: Page, place: number) => page.locator('input[type=file]').nth(place).setInputFiles(paper);

test('a finance request survives a reload, needs its documents, and is sent only once if the response is lost', async ({
  page,
  signIn,
  platform,
  look,
}) => {
  await signIn('nurul', LIST);
  await look('finance-requests');
  // The form doesn't open without the list of required documents.
  platform.dev.next('GET ACC/global/master-lists/finance-request-international', { empty: true });
  await page.getByRole('button', { name: 'Ask for financing' }).click();
  await page.getByRole('button', { name: 'Try again' }).click();
  const next = page.getByRole('button', { name: 'Next' });
  await next.click();
  await expect(page.getByText('Please select a seller')).toBeVisible();
  const seller = page.getByRole('button', { name: 'Who sells it to you?' });
  await expect(seller).toBeFocused();
  await look('finance-missing');
  await seller.click();
  await page.getByPlaceholder('Search').fill('Kaveri');
  await page.getByRole('option', { name: /Kaveri/ }).click();
  await page.getByRole('button', { name: 'What do you buy?' }).click();
  await page.getByRole('option').first().click();
  await page.getByLabel('Quantity').fill('12');
  await page.getByRole('button', { name: 'Add the product' }).click();
  await expect(page.getByRole('button', { name: 'What do you buy?' })).toContainText('12 MT');
  // The form chooses “International” because the seller is in another country.
  await expect(page.getByRole('radio', { name: 'International' })).toBeChecked();
  await look('finance-goods');
  // The draft survives a reload.
  await page.reload();
  await expect(seller).toContainText('Kaveri');
  await expect(page.getByRole('radio', { name: 'International' })).toBeChecked();
  await next.click();

  await expect(page.getByRole('radio', { name: 'MYR' })).toBeChecked();
  await page.getByRole('radio', { name: 'USD' }).click();
  await page.getByLabel('How much do you need?').fill('20500');
  const send = page.getByRole('button', { name: 'Ask for USD 20,500.00' });
  await upload(page, 0);
  await send.click();
  await expect(page.getByRole('alert').filter({ hasText: 'Please upload all required documents (1/3)' })).toBeVisible();
  await look('finance-documents', 'whole');
  // A file input disappears once it has its document, so the next one becomes the first.
  await upload(page, 0);
  await upload(page, 0);
  // The request arrives, but its response is lost. Sending the changed form must not create a second one.
  let isCut = false;
  await page.route('**/finance-requests*', async route => {
    if (route.request().method() === 'POST') isCut = !!(await route.fetch());
    await (isCut ? route.abort('connectionreset') : route.continue());
  });
  await send.click();
  await expect(page.getByRole('alert').filter({ hasText: 'The connection dropped' })).toBeVisible();
  isCut = false;
  await page.getByLabel('How much do you need?').fill('20900');
  await page.getByRole('button', { name: 'Ask for USD 20,900.00' }).click();
  await expect(page.getByRole('button', { name: /20,900.00.*Kaveri/ })).toHaveCount(1);
  await expect(page.getByRole('button', { name: /20,500.00/ })).toHaveCount(0);
});

test('a finance request that arrived before the phone closed the app is not offered again', async ({ page, signIn }) => {
  const open = page.getByRole('button', { name: 'Ask for financing' });
  await signIn('nurul', LIST);
  await open.click();
  await page.getByRole('button', { name: 'Who sells it to you?' }).click();
  await page.getByRole('option', { name: /Kaveri/ }).click();
  await page.getByRole('button', { name: 'What do you buy?' }).click();
  await page.getByRole('option').first().click();
  await page.getByLabel('Quantity').fill('12');
  await page.getByRole('button', { name: 'Add the product' }).click();
  await page.getByRole('button', { name: 'Next' }).click();
  await page.getByLabel('How much do you need?').fill('50000');
  for (let i = 0; i < 3; i++) await upload(page, 0);
  const arrived = new Promise(done => void page.route('**/finance-requests', route => route.fetch().then(done), { times: 1 }));
  await page.getByRole('button', { name: 'Ask for MYR 50,000.00' }).click();
  await arrived;
  await page.goto(LIST);
  await open.click();
  await expect(page.getByText('Your request for MYR 50,000.00 has arrived')).toBeVisible();
  await expect(page.getByRole('button', { name: /50,000.00/ })).toHaveCount(1);
  await open.click();
  await expect(page.getByRole('button', { name: 'Who sells it to you?' })).not.toContainText('Kaveri');
});

test('a finance request can be changed, and its form is locked while it is being sent', async ({ page, signIn, platform, look }) => {
  // The lender has changed its list since the request was sent.
  choices.add({ list: 'finance-request-international', category_name: 'Certificate of origin' });
  await signIn('nurul', LIST);
  await page.getByRole('button', { name: /25,920.00.*Kaveri/ }).click();
  await look('finance-request');
  await page.getByRole('button', { name: 'Edit' }).click();
  const next = page.getByRole('button', { name: 'Next' });
  await next.click();
  await expect(page.getByRole('button', { name: /^Remove .*\.pdf$/ })).toHaveCount(3);
  // The browser's Back returns to the previous step like the phone's button, without navigating.
  await page.goBack({ timeout: 500 }).catch(() => null);
  await expect(page.getByRole('button', { name: 'Who sells it to you?' })).toBeVisible();
  await next.click();
  const amount = page.getByLabel('How much do you need?');
  await amount.fill('18000');
  // The form must show what was sent.
  const releaseChange = platform.dev.hold('PATCH NET/finance-requests/:id');
  const save = page.getByRole('button', { name: 'Save changes' });
  await save.click();
  await expect(save).toBeDisabled();
  await pressBack(page);
  await amount.click({ force: true });
  await expect(amount).toBeVisible();
  await expect(amount).not.toBeFocused();
  releaseChange();
  await expect(page.getByRole('button', { name: /18,000.00/ })).toBeVisible();
});
