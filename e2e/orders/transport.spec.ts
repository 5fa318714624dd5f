import type { Page } from '@playwright/test';
import { workflowRoute } from '../../platform/endpoint';
import { answers } from '../../platform/market/answers';
import { orders } from '../../platform/orders/orders';
import { statusUpdate } from '../../platform/orders/repeated-values';
import { freightOrder, truckOrder } from '../../platform/orders/sample-orders';
import { expect, test } from '../fixture';
import { confirm, detail as order } from './order';

const detail = (page: Page) => page.locator('app-logistics-order-detail').last();
const status = (page: Page) => detail(page).locator('.top app-status');
const button = (page: Page, name: string) => detail(page).getByRole('button', { name });

test('transport orders have their own list, which can be filtered by status and payment', async ({ page, signIn, platform, look }) => {
  // The address that the home uses for shipments.
  await signIn('meena', '/oms/my-orders?show=transport');
  const list = page.locator('app-logistics-card-list');
  const rows = list.locator('.list button');
  await expect(rows).toHaveCount(2);
  // After an order, the user returns to the list that they left.
  const goods = page.getByRole('tab', { name: 'Goods' });
  await goods.click();
  await page.locator('app-oms-my-order-list .list button').first().click();
  await order(page).getByRole('button', { name: 'Back' }).click();
  await expect(order(page)).toHaveCount(0);
  await expect(goods).toHaveAttribute('aria-selected', 'true');
  await page.getByRole('tab', { name: 'Transport' }).click();
  await expect(rows).toHaveText([/Mumbai – Port Klang/, /Erode – Chennai/]);
  await look('transport');
  await list.getByRole('button', { name: 'Rejected', exact: true }).click();
  await expect(list.getByText('No such orders')).toBeVisible();
  await look('transport-empty');
  await list.getByRole('button', { name: 'Cancelled', exact: true }).click();
  await expect(rows).toHaveText([/Erode – Chennai/]);

  // The filter replaces the status of the chip. A chip keeps the payment filter.
  await page.getByRole('button', { name: 'Filter' }).click();
  await page.getByRole('radio', { name: 'All' }).click();
  await page.getByRole('tab', { name: 'Payment' }).click();
  await page.getByRole('radio', { name: 'Not paid' }).click();
  await page.getByRole('button', { name: 'Show results' }).click();
  await expect(rows).toHaveCount(2);
  platform.dev.failNext('GET OMS/order/get-order-list', 'Not now');
  await list.getByRole('button', { name: 'Cancelled', exact: true }).click();
  await list.getByRole('button', { name: 'Try again' }).click();
  await expect(rows).toHaveText([/Erode – Chennai/]);
  await expect(list.getByRole('button', { name: 'Not paid' })).toBeVisible();

  await list.getByRole('switch').click();
  await expect(rows).toHaveCount(0);
  await list.getByRole('button', { name: 'Show all orders' }).click();
  await rows.first().click();
  await expect(page).toHaveURL(`/oms/logistics-order/${freightOrder.purchaseId}/PO`);
  await expect(status(page)).toHaveText('A change is proposed');
});

test('a carrier accepts an order, and both sides close it', async ({ page, signIn, look }) => {
  const [BUYER, CARRIER] = [
    ['nurul', `/oms/logistics-order/${truckOrder.purchaseId}/PO`],
    ['siewling', `/oms/logistics-order/${truckOrder.saleId}/SO`],
  ] as const;
  await signIn(...BUYER);
  await expect(status(page)).toHaveText('Waiting for their answer');
  await expect(detail(page).locator('app-act')).toHaveCount(0);

  await signIn(...CARRIER);
  await button(page, 'Reject').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Cancel' }).click();
  await button(page, 'Accept the order').click();
  await page.locator('app-code-dialog').getByRole('button', { name: 'Close' }).first().click();
  await button(page, 'Accept the order').click();
  await confirm(page, 'Accept the order');
  await expect(status(page)).toHaveText('Accepted');

  await button(page, 'Close the order').click();
  const sheet = page.locator('app-oms-my-order-detail-close-bottom');
  await expect(sheet.getByRole('button', { name: 'Record payment' })).toHaveCount(0);
  await sheet.getByRole('button', { name: 'Close it anyway' }).click();
  await confirm(page, 'Close the order');
  await expect(status(page)).toHaveText('You have asked to close it');
  await expect(detail(page).locator('app-act')).toHaveCount(0);
  await look('transport-order');

  await signIn(...BUYER);
  await button(page, 'Close the order').click();
  await confirm(page, 'Close the order');
  await expect(status(page)).toHaveText('Closed');
});

test('a proposed change of a transport order can be rejected, and the carrier reported', async ({ page, signIn, look }) => {
  await signIn('meena', `/oms/logistics-order/${freightOrder.purchaseId}/PO`);
  await expect(button(page, 'See details')).toBeVisible();
  await look('transport-change', 'whole');
  await detail(page).getByRole('tab', { name: 'Items' }).click();
  await expect(detail(page).getByText('Selat Maju Trading')).toBeVisible();
  await look('transport-items', 'whole');
  await button(page, 'More').click();
  await page.getByRole('button', { name: 'Report' }).click();
  await expect(page.locator('app-report-list')).toBeVisible();
  await page.keyboard.press('Escape');
  await expect(page.locator('app-report-list')).toHaveCount(0);

  await detail(page).getByRole('tab', { name: 'Overview' }).click();
  await button(page, 'Reject the change').click();
  await page.getByRole('dialog').getByRole('button', { name: 'Reject' }).click();
  await expect(status(page)).toHaveText('Accepted');
});

test('the home shows a transport order that its carrier has rejected', async ({ page, signIn, platform }) => {
  const { organization } = platform.dev.account('nurul');
  // Without open enquiries and proposals, nothing more urgent waits for the buyer.
  for (const answer of answers.filter(a => a.to === organization!._id)) answer.status = 'Rejected';
  const rejection = statusUpdate(orders.need(truckOrder.id), 'seller', 'Rejected');
  await platform.dev.sendAs('siewling', workflowRoute('vemo-update-sales-document-status'), rejection);
  await signIn('nurul');
  const next = page.locator('app-home-next');
  await expect(next).toContainText(`has rejected ${truckOrder.number}`);
  await next.getByRole('button', { name: 'See details' }).click();
  await expect(status(page)).toHaveText('Rejected');
});
