import type { Page } from '@playwright/test';
import { organizations } from '../../platform/businesses/organizations';
import { holdRequests, loseResponse } from '../fixture';
import { expect, test } from '../overlays';
import { form as orderForm, next } from './order';

async function fillInRest(page: Page): Promise<void> {
  const form = page.locator('app-new-business-create');
  await form.getByLabel('Phone number').fill('9876543210');
  await form.getByRole('button', { name: 'Country', exact: true }).click();
  await page.locator('ion-modal').last().getByText('India', { exact: true }).click();
}

test('a new business can be added to an order, and a known e-mail address fills in its details', async ({
  page,
  signIn,
  overlays,
  look,
}) => {
  await signIn('meena');
  const closed = overlays.modal('NewBusinessCreatePage', { traderType: 'sell' }) as Promise<{ org_data: { display_name: string } }>;
  const form = page.locator('app-new-business-create');
  const email = form.getByLabel('E-mail');
  const name = form.getByLabel('Business name');
  await email.fill('omar@qasralbarakah.test');
  await name.focus();
  await expect(name).toHaveValue('Qasr Al Barakah Foodstuff Trading LLC');
  await expect(form.getByText('United Arab Emirates')).toBeVisible();
  await look('new-business-known');

  // Another e-mail address clears what was filled in for the first one.
  await email.fill('sales@newmarch.test');
  await name.focus();
  await expect(name).toHaveValue('');
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Kindly fill all mandatory fields with *')).toBeVisible();
  await name.fill('New March Trading');
  await fillInRest(page);
  await look('new-business');
  // The business is created, but the responses are lost.
  await loseResponse(page, '**/oms/businesses', 2);
  await form.getByRole('button', { name: 'Save' }).click();
  await expect(form.getByText('The connection dropped').first()).toBeVisible();
  await form.getByRole('button', { name: 'Save' }).click();
  expect((await closed).org_data.display_name).toBe('New March Trading');
  expect(organizations.filter(o => o.organization_name === 'New March Trading')).toHaveLength(1);
});

test('a known e-mail address does not replace the name that the user types meanwhile', async ({ page, signIn }) => {
  await signIn('meena', '/oms/new-order');
  await page.getByRole('button', { name: 'Add a business that is not here' }).click();
  const form = page.locator('app-new-business-create');
  const release = await holdRequests(page, '**/find-by-email');
  await form.getByLabel('E-mail').fill('omar@qasralbarakah.test');
  await form.getByLabel('Business name').fill('Qasr');
  release();
  await expect(form.getByText('United Arab Emirates')).toBeVisible();
  await expect(form.getByLabel('Business name')).toHaveValue('Qasr');
});

test('the details of a newly added business can be edited in the order, and its draft is kept', async ({ page, signIn, look }) => {
  await signIn('meena', '/oms/new-order');
  await page.getByRole('button', { name: 'Add a business that is not here' }).click();
  const business = page.locator('app-new-business-create');
  await business.getByLabel('E-mail').fill('sales@newmarch.test');
  await business.getByLabel('Business name').fill('New March Trading');
  await fillInRest(page);
  await business.getByRole('button', { name: 'Save' }).click();

  const order = orderForm(page);
  await order.getByRole('button', { name: 'Edit' }).click();
  await order.getByLabel('E-mail').fill('orders@newmarch');
  await next(page);
  await expect(order.getByRole('alert').first()).toHaveText('Kindly enter valid email');
  await order.getByLabel('E-mail').fill('orders@newmarch.test');
  await next(page);
  await expect(order.getByRole('button', { name: 'Edit' })).toContainText('orders@newmarch.test');
  await look('order-form-new-business');
  await order.getByLabel('Quality').fill('99% purity');

  // From now on the new business can be chosen like any other.
  await order.getByRole('button', { name: 'Close' }).click();
  await page.getByRole('textbox', { name: 'Search businesses' }).fill('new march');
  await page.locator('app-oms-business-list .list').getByRole('button', { name: 'New March Trading' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Continue' }).click();
  await expect(order).toContainText('You sell to New March Trading, India');
  await expect(order.getByLabel('Quality')).toHaveValue('99% purity');
});
