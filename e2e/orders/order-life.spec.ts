import type { Page } from '@playwright/test';
import { run } from '../../platform/area';
import { expect, test } from '../fixture';

const detail = (page: Page) => page.locator('app-oms-my-purchase-order-detail, app-oms-my-sales-order-detail').last();
const status = (page: Page) => detail(page).locator('.top app-status');
const BUYER = ['omar', '/oms/purchase-order/50021'] as const;
const SELLER = ['meena', '/oms/sales-order/50022'] as const;

/** Types the code; the button below says what it does. */
async function confirm(page: Page, name: string, code = '4072') {
  const dialog = page.locator('app-code-dialog');
  await dialog.getByLabel('Code').fill(code);
  await dialog.getByRole('button', { name }).click();
}

test('two businesses take an order from its acceptance over payments to its closure', async ({ page, signIn, look, platform }) => {
  await signIn(...SELLER);
  await detail(page).getByRole('button', { name: 'Accept the order' }).click();
  await expect(page.locator('app-code-dialog')).toContainText('37,800.00');
  await look('order-code');
  await page.locator('app-code-dialog').getByRole('button', { name: 'Close' }).first().click();
  // Put off, not done: the button works again.
  await expect(status(page)).toHaveText('Waiting for your answer');
  await detail(page).getByRole('button', { name: 'Accept the order' }).click();
  await confirm(page, 'Accept the order');
  await expect(page.getByRole('heading', { name: 'Order confirmed' })).toBeVisible();
  await page.getByRole('button', { name: 'See the order' }).click();
  await expect(status(page)).toHaveText('Accepted');

  await signIn(...BUYER);
  const pay = async (amount: string) => {
    await detail(page).getByRole('button', { name: 'Record payment' }).click();
    const form = page.locator('app-oms-record-payment');
    await form.getByLabel('Amount').fill(amount);
    await form.getByLabel('Paid on').fill('2026-12-20');
    await form.getByLabel('How it was paid').selectOption('Bank transfer');
    await form.getByRole('button', { name: 'Record payment' }).click();
    await expect(form).toHaveCount(0);
  };
  await pay('10000.10');
  await pay('27799.90');
  // All of it is recorded, so that nobody is asked to pay once more.
  await expect(detail(page)).toContainText('Wait until the payment is accepted');
  await expect(detail(page).getByRole('button', { name: 'Record payment' })).toHaveCount(0);

  await signIn(...SELLER);
  for (const left of ['27,799.90', '0.00']) {
    await detail(page).getByRole('button', { name: 'Check the payment' }).click();
    await page.locator('app-oms-my-order-transaction-detail').getByRole('button', { name: 'Accept' }).click();
    await detail(page).getByRole('tab', { name: 'Overview' }).click();
    await expect(detail(page).locator('.sum .t')).toContainText(left);
  }

  // Paid in full, so that closing asks for nothing but a yes.
  await detail(page).getByRole('button', { name: 'Close the order' }).click();
  await page.getByRole('dialog', { name: 'Do you wish to continue ?' }).getByRole('button', { name: 'Confirm' }).click();
  await confirm(page, 'Close the order');
  await expect(page.getByRole('heading', { name: 'Closed on your side' })).toBeVisible();
  await signIn(...BUYER);
  await expect(status(page)).toHaveText('They have asked to close it');
  await detail(page).getByRole('button', { name: 'Close the order' }).click();
  await confirm(page, 'Close the order', '1111');
  await expect(page.getByText('This code is not right. Please check it').first()).toBeVisible();
  platform.dev.next(run('vemo-update-purchase-document-status'), { late: 400 });
  await confirm(page, 'Close the order');
  await expect(page.getByRole('heading', { name: 'Order closed' })).toBeVisible();
  await page.getByRole('button', { name: 'See the order' }).click();
  await expect(status(page)).toHaveText('Closed');
  await expect(detail(page).locator('app-act')).toHaveCount(0);
  await look('order-closed', 'whole');
});

test('an order that is not paid is closed anyway or paid first', async ({ page, signIn, look }) => {
  await signIn('divya', '/oms/purchase-order/50061');
  const close = detail(page).getByRole('button', { name: 'Close the order' });
  await close.click();
  const sheet = page.locator('app-oms-my-order-detail-close-bottom');
  await expect(sheet).toContainText('This order is not fully paid. Do you still wish to close it?');
  await look('order-close-unpaid');
  await sheet.getByRole('button', { name: 'Record payment' }).click();
  await page.locator('app-oms-record-payment').getByRole('button', { name: 'Close' }).click();
  await close.click();
  await sheet.getByRole('button', { name: 'Close it anyway' }).click();
  await confirm(page, 'Close the order');
  await page.getByRole('button', { name: 'My orders' }).click();
  await expect(page.locator('app-oms-my-order-list')).toContainText('You have asked to close it');
});

test('a buyer gives consent to the loan behind a guaranteed order before the code goes out', async ({ page, signIn, look }) => {
  await signIn('divya', '/oms/purchase-order/50051');
  const accept = detail(page).getByRole('button', { name: 'Accept the order' });
  await accept.click();
  const consent = page.locator('app-pg-consent-pdf');
  await expect(consent).toContainText('17,00,000.00');
  await look('guarantee-consent');
  await consent.getByRole('button', { name: 'Close' }).click();
  await expect(page.locator('app-code-dialog')).toHaveCount(0);

  await accept.click();
  await consent.getByRole('button', { name: 'Read the letter to the lender' }).click();
  const letter = page.locator('app-order-annexure-pdf');
  await expect(letter).toContainText('33180077120946');
  await look('loan-letter', 'whole');
  await letter.getByRole('button', { name: 'Close' }).click();
  await consent.getByRole('checkbox').click();
  await expect(consent.getByRole('button', { name: 'Give consent' })).toBeDisabled();
  await consent.getByRole('checkbox').click();
  await consent.getByRole('button', { name: 'Give consent' }).click();
  await confirm(page, 'Accept the order');
  await page.getByRole('button', { name: 'See the order' }).click();
  await expect(status(page)).toHaveText('Accepted');
});
