import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { payments } from '../../platform/money/payments';
import { closedRiceOrder, onionOrder, riceOrder } from '../../platform/orders/sample-orders';
import { world } from '../../platform/world';
import { expect, loseResponse, test } from '../fixture';

const row = (page: Page, text: string | RegExp) => page.locator('.list').getByRole('button').filter({ hasText: text, visible: true });

test('documents can be searched by business, goods or number, filtered, opened and saved', async ({ page, phone, signIn, look }) => {
  await signIn('venkat', '/transactions/Sale');
  await look('documents-hub');
  await page.getByRole('button', { name: 'Invoice' }).click();
  const list = page.locator('app-orders-list');
  await expect(row(page, riceOrder.invoice)).toContainText('You sell to');
  await look('documents-invoices');

  const search = list.getByLabel('Number, business or goods');
  for (const [typed, found, other] of [
    ['palar', riceOrder.invoice, 'INV-5040'],
    ['onion', onionOrder.invoice, riceOrder.invoice],
    [riceOrder.invoice.toLowerCase(), riceOrder.invoice, onionOrder.invoice],
  ]) {
    await search.fill(typed);
    await expect(row(page, other)).toHaveCount(0);
    await expect(row(page, found)).toBeVisible();
  }
  // The search covers all documents until the user taps a tab. “Show all” clears the search.
  await expect(list.getByRole('tab', { selected: true })).toHaveCount(0);
  await list.getByRole('tab', { name: 'Closed' }).click();
  await expect(row(page, riceOrder.invoice)).toHaveCount(0);
  await search.fill('inv-0000');
  await expect(list.getByText('Nothing found')).toBeVisible();
  await list.getByRole('button', { name: 'Show all' }).click();
  await expect(row(page, /INV-/).first()).toBeVisible();
  await list.getByRole('tab', { name: 'Active' }).click();
  await list.getByRole('button', { name: 'Pay later' }).click();
  await expect(row(page, riceOrder.invoice)).toHaveCount(0);
  await expect(row(page, /INV-/).first()).toBeVisible();
  await list.getByRole('button', { name: 'Pay later' }).click();

  await row(page, riceOrder.invoice).click();
  const document = page.locator('ion-modal').frameLocator('iframe');
  await expect(document.getByText(riceOrder.number)).toBeVisible();
  const saved = page.waitForEvent('download');
  await document.getByRole('button', { name: 'Save the invoice' }).click();
  const file = await saved;
  expect(file.suggestedFilename()).toMatch(phone ? /^Document_\d+\.pdf$/ : new RegExp(`^\\d+${riceOrder.invoice}\\.pdf$`));
  expect((await readFile(await file.path())).subarray(0, 5).toString()).toBe('%PDF-');
});

test('an old order is found from “My orders”', async ({ page, signIn }) => {
  await signIn('divya', '/oms/my-orders');
  await page.getByRole('button', { name: 'Search' }).click();
  await page.locator('app-orders-list').getByLabel('Number, business or goods').fill('5039');
  await row(page, 'ZG-5039').click();
  await page.getByRole('button', { name: 'See the order' }).click();
  await expect(page.locator('app-order-detail')).toContainText('ZG-5039');
});

test('the list shows that a part of an invoice is paid, also if that happened while the phone slept', async ({
  page,
  signIn,
  platform,
}) => {
  await signIn('venkat', '/transactions/Sale/Invoice');
  await expect(row(page, onionOrder.invoice)).toContainText('Partly paid');
  await expect(row(page, riceOrder.invoice)).not.toContainText('Partly paid');
  const paid = { orderId: riceOrder.orderId, amount: 1000, paymentDate: new Date(world.now()), paymentModeName: 'Cash' };
  await platform.dev.sendAs('divya', 'POST OMS/payment-made', paid);
  const id = payments.all().at(-1)!._id;
  await platform.dev.sendAs('venkat', 'PATCH OMS/payment-statuses', { id, status: 'Accepted' });
  await page.evaluate(() => window.document.dispatchEvent(new Event('visibilitychange')));
  await expect(row(page, riceOrder.invoice)).toContainText('Partly paid');
});

test('a credit note shows its own amount, in the list and in the document', async ({ page, signIn }) => {
  await signIn('venkat', '/transactions/Sale/Credit Note');
  await expect(row(page, `CRN-${closedRiceOrder.id}`)).toContainText('12,400.00');
  await row(page, `CRN-${closedRiceOrder.id}`).click();
  await expect(page.locator('ion-modal').frameLocator('iframe').getByText('INR 12,400.00')).toBeVisible();
});

test('a draft bill of lading can be downloaded only after it was accepted', async ({ page, phone, signIn, platform, look }) => {
  await signIn('venkat', '/transactions/Sale');
  await page.getByRole('button', { name: 'Shipment documents' }).click();
  await row(page, riceOrder.number).click();
  const draft = row(page, 'Bill of lading draft');
  await expect(draft).toContainText('Accept it to download it');
  await look('documents-viewer');
  let downloads = 0;
  page.on('download', () => downloads++);

  await draft.click();
  const dialog = page.getByRole('dialog');
  await look('documents-consent');
  await expect(dialog.getByRole('button', { name: 'Accept document' })).toBeDisabled();
  await dialog.getByRole('button', { name: 'Not now' }).click();
  await expect(dialog).toHaveCount(0);

  await draft.click();
  platform.dev.failNext('PATCH OMS/shipment/documents/:id', 'Not now');
  await dialog.getByRole('checkbox').check();
  await dialog.getByRole('button', { name: 'Accept document' }).click();
  await expect(page.getByText('Error updating document status')).toBeVisible();
  expect(downloads).toBe(0);
  const saved = page.waitForEvent('download');
  await dialog.getByRole('button', { name: 'Accept document' }).click();
  const file = await saved;
  expect(file.suggestedFilename()).toMatch(phone ? /^Document_\d+\.pdf$/ : `Bill of lading draft ${riceOrder.number}.pdf`);
  expect((await readFile(await file.path())).subarray(0, 5).toString()).toBe('%PDF-');
  await expect(draft).toContainText('Accepted');

  // The acceptance was saved, so the draft opens without asking again.
  await page.reload();
  await expect(draft).toContainText('Accepted');
  const again = page.waitForEvent('download');
  await draft.click();
  await again;
});

test('a draft opens at once if no kind of document needs consent', async ({ page, signIn, platform }) => {
  platform.dev.next('GET ACC/global/master-lists/order-document-consent', { empty: true });
  await signIn('venkat', `/view-documents/${riceOrder.id}`);
  const saved = page.waitForEvent('download');
  await row(page, 'Bill of lading draft').click();
  await saved;
});

test('an accepted draft shows as accepted even if the response was lost', async ({ page, signIn }) => {
  await signIn('venkat', `/view-documents/${riceOrder.id}`);
  const draft = row(page, 'Bill of lading draft');
  await draft.click();
  await loseResponse(page, '**/shipment/documents/*', 2);
  const dialog = page.getByRole('dialog');
  await dialog.getByRole('checkbox').check();
  await dialog.getByRole('button', { name: 'Accept document' }).click();
  await expect(dialog.getByRole('alert')).toContainText('The connection dropped');
  await dialog.getByRole('button', { name: 'Not now' }).click();
  await expect(draft).toContainText('Accepted');
});

test('the search of the shipments stays until its button is tapped, which shows all again', async ({ page, signIn }) => {
  await signIn('venkat', '/transactions/Sale');
  await page.getByRole('button', { name: 'Shipment documents' }).click();
  const list = page.locator('app-documents-list');
  const orders = list.locator('.list').getByText(/ZG-/);
  await expect(orders.nth(2)).toBeVisible();
  const search = list.getByLabel('Number, business or goods');
  await search.fill(riceOrder.id);
  await expect(orders).toHaveCount(1);
  await search.fill('');
  await list.getByRole('button', { name: riceOrder.id, exact: true }).click();
  await expect(orders.nth(2)).toBeVisible();
});
