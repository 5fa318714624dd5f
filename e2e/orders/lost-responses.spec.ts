import type { Page } from '@playwright/test';
import { payments } from '../../platform/money/payments';
import { cashewOrder, chilliOrder, cuminOrder, newChilliOrder, turmericOrder } from '../../platform/orders/sample-orders';
import { expect, holdRequests, leaveOut, loseResponse, test } from '../fixture';
import { confirm, detail, PAID_ON, status } from './order';

const ORDERS = /\/oms\/|-status$/;
const STATUS = '**/vemo-update-*-status';

/** The platform handles the request, but its response is lost. All later requests fail until the returned function is called. */
async function loseConnection(page: Page, call = STATUS): Promise<() => Promise<void>> {
  await page.route(
    call,
    async route => {
      await route.fetch();
      await page.route(ORDERS, read => read.abort('connectionreset'));
      await route.abort('connectionreset');
    },
    { times: 1 },
  );
  return () => page.unroute(ORDERS);
}
const dropped = (page: Page) => page.getByText('The connection dropped.').first();

test('accepting or closing an order again after a lost response shows it as done', async ({ page, signIn }) => {
  await signIn('meena', cuminOrder.salePage);
  const code = page.locator('app-code-dialog');
  const accept = detail(page).getByRole('button', { name: 'Accept the order' });
  await accept.click();
  let connect = await loseConnection(page);
  await confirm(page, 'Accept the order');
  await expect(code.getByRole('alert')).toContainText('The connection dropped');
  // The order page behind the dialog can't reload either, so it still offers to accept the order.
  const reload = page.waitForEvent('requestfailed', request => request.url().includes('/sale-orders/'));
  await code.getByRole('button', { name: 'Close' }).first().click();
  await reload;
  await expect(code).toHaveCount(0);
  await connect();
  await accept.click();
  await confirm(page, 'Accept the order');
  await expect(page.getByRole('heading', { name: 'Order accepted' })).toBeVisible();
  await expect(page.locator('app-order-card')).toContainText('Qasr Al Barakah');
  await page.getByRole('button', { name: 'See the order' }).click();
  await expect(status(page)).toHaveText('Accepted');

  await signIn('divya', cashewOrder.purchasePage);
  await detail(page).getByRole('button', { name: 'Close the order' }).click();
  connect = await loseConnection(page);
  await confirm(page, 'Close the order');
  await expect(code.getByRole('alert')).toContainText('The connection dropped');
  await connect();
  await code.getByRole('button', { name: 'Close the order' }).click();
  await expect(page.getByRole('heading', { name: 'Order closed' })).toBeVisible();
  await expect(page.locator('app-order-card')).toContainText('Trà Lĩnh Kernel');
  await page.getByRole('button', { name: 'See the order' }).click();
  await expect(status(page)).toHaveText('Closed');
});

test('after a lost response, repeating a rejection, a withdrawal, a change or a delivery shows it as done', async ({ page, signIn }) => {
  test.slow();
  for (const [account, path, button, becomes] of [
    ['meena', newChilliOrder.purchasePage, 'Reject', 'Rejected'],
    ['omar', cuminOrder.purchasePage, 'Withdraw the order', 'Withdrawn'],
  ]) {
    await signIn(account, path);
    await detail(page).getByRole('button', { name: button }).click();
    const connect = await loseConnection(page);
    const yes = page.getByRole('dialog', { name: 'this order' }).getByRole('button', { name: button });
    await yes.click();
    await expect(dropped(page)).toBeVisible();
    await connect();
    await yes.click();
    await expect(status(page)).toHaveText(becomes);
  }

  await signIn('omar', turmericOrder.purchasePage);
  await detail(page).getByRole('button', { name: 'See details' }).click();
  const change = page.locator('app-order-update-details');
  let connect = await loseConnection(page);
  await change.getByRole('button', { name: 'Accept' }).click();
  await expect(dropped(page)).toBeVisible();
  await connect();
  await change.getByRole('button', { name: 'Accept' }).click();
  await expect(change).toHaveCount(0);

  await signIn('meena', '/delivery-notes');
  await page.getByRole('button', { name: 'Dried red chilli' }).click();
  await page.locator('app-delivery-note-detail').getByRole('button', { name: 'Confirm delivery' }).click();
  await expect(page.locator('app-code-dialog')).toBeVisible();
  connect = await loseConnection(page, '**/oms/delivery-notes');
  await confirm(page, 'Confirm delivery');
  await expect(dropped(page)).toBeVisible();
  await connect();
  await page.locator('app-code-dialog').getByRole('button', { name: 'Confirm delivery' }).click();
  await expect(page.getByText('No deliveries to confirm')).toBeVisible();
});

const payment = (page: Page) => page.locator('app-oms-record-payment');
async function fillInPayment(page: Page): Promise<void> {
  await detail(page).getByRole('button', { name: 'Record payment' }).click();
  const form = payment(page);
  await form.getByLabel('Amount').fill('20000');
  await form.getByLabel('Paid on').fill(PAID_ON);
  await form.getByLabel('How it was paid').selectOption('Bank transfer');
}

test('an unsent payment form survives a reload, and a sent one is not offered again', async ({ page, signIn }) => {
  const form = payment(page);
  const open = () => detail(page).getByRole('button', { name: 'Record payment' }).click();
  // Not every service says who has recorded a payment.
  await leaveOut(page, '**/purchase-orders/*', 'createdOrgId');
  await signIn('meena', chilliOrder.purchasePage);
  await fillInPayment(page);
  await page.reload();
  await open();
  await expect(form.getByText('This is what you wrote last time.')).toBeVisible();
  await expect(form.getByLabel('Amount')).toHaveValue('20,000');

  await page.route('**/payment-made', route => route.abort('connectionreset'), { times: 1 });
  await form.getByRole('button', { name: 'Record payment' }).click();
  await expect(dropped(page)).toBeVisible();
  await page.reload();
  await open();
  await expect(form.getByLabel('Amount')).toHaveValue('20,000');

  await loseResponse(page, '**/payment-made');
  await form.getByRole('button', { name: 'Record payment' }).click();
  await expect(dropped(page)).toBeVisible();
  for (const isTold of [true, false]) {
    await page.reload();
    await open();
    await expect(form.getByText('INR 20,000.00', { exact: false })).toHaveCount(isTold ? 1 : 0);
    await expect(form.getByLabel('Amount')).toHaveValue('16,00,000');
  }
});

test('closing the payment form while its receipt is uploading records no payment', async ({ page, signIn, platform }) => {
  await signIn('meena', chilliOrder.purchasePage);
  await fillInPayment(page);
  const known = payments.all().length;
  const form = payment(page);
  const releaseUpload = platform.dev.hold('POST DAM/files');
  const chooser = page.waitForEvent('filechooser');
  await form.getByRole('button', { name: 'Add a document' }).click();
  await (await chooser).setFiles({ name: 'receipt.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') });
  await form.getByRole('button', { name: 'Record payment' }).click();
  await expect(form.getByRole('button', { name: 'Record payment' })).toBeDisabled();
  await form.getByRole('button', { name: 'Close' }).first().click();
  await expect(form).toHaveCount(0);
  const uploaded = page.waitForResponse('**/files');
  releaseUpload();
  await uploaded;
  // The form keeps what was typed, and the uploaded proof.
  await detail(page).getByRole('button', { name: 'Record payment' }).click();
  await expect(form.getByText('receipt.pdf')).toBeVisible();
  expect(payments.all()).toHaveLength(known);
});

test('a payment whose response was lost cannot be recorded again after a reload', async ({ page, signIn }) => {
  const send = payment(page).getByRole('button', { name: 'Record payment' });
  await signIn('meena', chilliOrder.purchasePage);
  await fillInPayment(page);
  await loseResponse(page, '**/payment-made');
  await send.click();
  await expect(dropped(page)).toBeVisible();
  await page.reload();
  await expect(detail(page).getByRole('button', { name: 'Record payment' })).toBeVisible();

  const release = await holdRequests(page, '**/purchase-orders/*');
  await fillInPayment(page);
  await send.click();
  release();
  await expect(payment(page).getByRole('alert').getByText('This was sent already')).toBeVisible();
});
