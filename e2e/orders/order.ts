import type { Page } from '@playwright/test';
import '../../platform/market/requirements'; // declares the id below
import { FOUR_DIGITS } from '../../platform/codes';
import type { Platform } from '../../platform/server';
import { idOf } from '../../platform/world';
import { expect } from '../fixture';

// The locators and steps that the tests of orders share.

/** The day on which payments in these tests were made. */
export const PAID_ON = '2024-12-20';

/** The page of an order of goods, for the buyer or the seller. */
export const detail = (page: Page) => page.locator('app-order-detail').last();
export const status = (page: Page) => detail(page).locator('.top app-status');

/** Types the code, whose last digit submits it. If the field already has this code, the button submits it. */
export async function confirm(page: Page, name: string, code = FOUR_DIGITS) {
  const dialog = page.locator('app-code-dialog');
  const yes = dialog.getByRole('button', { name });
  const field = dialog.getByRole('textbox', { name: 'Code' });
  await expect(yes).toBeVisible();
  if ((await field.inputValue()) === code) await yes.click();
  else await field.fill(code);
}

/** Accepts an order on the sheet that a task opens. */
export async function acceptOnTaskSheet(page: Page, code = FOUR_DIGITS) {
  const frame = page.locator('app-tpa-detail-bottom-sheet iframe');
  // Waits until the sheet has stopped moving. Before that, a tap in the frame could miss the button.
  await frame.click({ trial: true });
  const module = frame.contentFrame();
  await module.getByRole('button', { name: 'Accept the order for' }).click();
  await module.getByLabel('The code that we sent').fill(code);
}

export const form = (page: Page) => page.locator('app-oms-order-create');
export const next = (page: Page) => form(page).getByRole('button', { name: 'Next' }).click();

export async function choosePort(page: Page, button: string, country: string, port: string) {
  await form(page).getByRole('button', { name: button }).click();
  await page.locator('app-country-single').getByText(country, { exact: true }).click();
  await page.locator('app-port-list').getByText(port).first().click();
  // The port counts once the pickers have closed. Until then the button may show the same port from before.
  await expect(page.locator('app-country-single')).toHaveCount(0);
  await expect(form(page).getByRole('button', { name: button })).toContainText(port);
}

export async function recordPayment(page: Page, amount?: string) {
  await detail(page).getByRole('button', { name: 'Record payment' }).click();
  const payment = page.locator('app-oms-record-payment');
  if (amount) await payment.getByLabel('Amount').fill(amount);
  await payment.getByLabel('Paid on').fill(PAID_ON);
  await payment.getByRole('button', { name: 'Record payment' }).click();
  await expect(payment).toHaveCount(0);
}

/** A requirement of Omar's business. */
export const CUMIN = idOf('requirement', 5);
/** Adds a proposal by Kaveri that the buyer has accepted. */
export async function addAcceptedProposal(platform: Platform): Promise<void> {
  const { _id } = await platform.dev.sendAs<{ _id: string }>('meena', 'POST NET/sn-sales-documents/proposals', {
    sn_requirement_id: CUMIN,
    quantity: 24,
    estimated_price: 2990.55,
    unit: idOf('unit', 1),
    rate_unit_id: idOf('unit', 1),
    currency: idOf('currency', 2),
    terms_and_cond: '<p>Half in advance</p>',
  });
  const decision = { status: 'Accepted', reject_all: false, requirement_id: CUMIN };
  await platform.dev.sendAs('omar', `PATCH NET/sn-sales-documents/status/${_id}`, decision);
}
