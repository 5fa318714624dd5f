import type { Locator, Page } from '@playwright/test';
import { expect } from '../fixture';

/** The page of an order of goods, on whichever side. */
export const detail = (page: Page) => page.locator('app-oms-my-purchase-order-detail, app-oms-my-sales-order-detail').last();
export const status = (page: Page) => detail(page).locator('.top app-status');

/** Types the code; the button below says what it does. */
export async function confirm(page: Page, name: string, code = '4072') {
  const dialog = page.locator('app-code-dialog');
  await dialog.getByLabel('Code').fill(code);
  await dialog.getByRole('button', { name }).click();
}

/** Says yes to an order on the sheet that tasks open. */
export async function acceptInModule(page: Page, code = '4072') {
  const module = page.locator('app-tpa-detail-bottom-sheet').frameLocator('iframe');
  const accept = module.getByRole('button', { name: 'Accept the order for' });
  await accept.click();
  await module.getByLabel('The code that we sent').fill(code);
  await accept.click();
}

export const form = (page: Page) => page.locator('app-oms-order-create');
export const next = (page: Page) => form(page).getByRole('button', { name: 'Next' }).click();

export async function choosePort(page: Page, button: string, country: string, port: string) {
  await form(page).getByRole('button', { name: button }).click();
  await page.locator('app-country-single').getByText(country, { exact: true }).click();
  await page.locator('app-port-list').getByText(port).first().click();
  await expect(form(page).getByRole('button', { name: button })).toContainText(port);
}

export async function addGoods(page: Page, name: string, price: string, quantity: string) {
  await form(page).getByRole('button', { name: 'Add goods' }).click();
  await page.locator('app-tag-product-list').getByText(name).click();
  const line = page.locator('app-oms-order-create-product-info-dialog');
  await line.getByLabel('Unit').selectOption({ index: 1 });
  await line.getByLabel('Price').fill(price);
  await line.getByLabel('Quantity').fill(quantity);
  await line.getByRole('button', { name: 'Add' }).click();
}

/** The last step of the form. */
export async function shipFromMundra(page: Page, country: string, port: string) {
  await form(page).getByLabel('Mode of shipment').selectOption('Sea');
  await choosePort(page, 'Port of loading', 'India', 'Mundra');
  await choosePort(page, 'Port of arrival', country, port);
  await form(page).getByLabel('Expected arrival').fill('2047-02-15');
  await form(page).getByLabel('Incoterm').selectOption('CIF');
}

export async function recordPayment(page: Page, amount: string) {
  await expect(await sendPayment(page, amount)).toHaveCount(0);
}
/** The same, where a question may come before it counts. */
export async function sendPayment(page: Page, amount: string, day = '2024-12-20', reference = ''): Promise<Locator> {
  await detail(page).getByRole('button', { name: 'Record payment' }).click();
  const payment = page.locator('app-oms-record-payment');
  await payment.getByLabel('Amount').fill(amount);
  await payment.getByLabel('Paid on').fill(day);
  await payment.getByLabel('How it was paid').selectOption('Bank transfer');
  await payment.getByLabel('Reference number').fill(reference);
  await payment.getByRole('button', { name: 'Record payment' }).click();
  return payment;
}
