import type { Locator, Page } from '@playwright/test';
import { answers } from '../../platform/market/answers';
import { requirements } from '../../platform/market/requirements';
import { orders } from '../../platform/orders/orders';
import { expect, HAMBURG, PENANG, PUNE, test } from '../fixture';

// Three phones make this test slow.
test.slow();

/** Opens a picker and chooses the option with this name. */
async function pick(page: Page, field: Locator, name: string): Promise<void> {
  await field.click();
  await chooseOption(page, name);
}
async function chooseOption(page: Page, name: string): Promise<void> {
  const picker = page.locator('ion-modal.zg-picker:not([inert])');
  const options = picker.locator('[role=option]');
  // The previous picker may still be closing.
  await expect(picker).toHaveCount(1);
  await expect(options.first()).toBeVisible();
  const search = picker.locator('input');
  if (await search.isVisible()) await search.fill(name);
  await options
    .filter({ hasText: new RegExp(`^\\s*${name}`) })
    .first()
    .click();
}

test('amounts, units and dates mean the same in Penang, Pune and Hamburg', async ({ phoneOf }) => {
  // The buyer in Penang asks for goods by the kilogram.
  const buyer = await phoneOf('nurul', '/requirements/create', PENANG);
  const requirementForm = buyer.locator('app-requirements-create');
  const next = requirementForm.locator('app-act [type=submit]');
  await requirementForm.getByLabel('Goods').pressSequentially('turm');
  await requirementForm.getByRole('option', { name: 'Turmeric powder' }).click();
  await requirementForm.getByLabel('Quantity').fill('12500,5');
  await pick(buyer, requirementForm.getByRole('button', { name: 'MT', exact: true }), 'KG');
  await requirementForm.getByLabel('Target price').fill('1,75');
  await expect(requirementForm.getByLabel('Quantity')).toHaveValue('12,500.5');
  await requirementForm.getByLabel('Kind of order').selectOption('Trial order');
  await pick(buyer, requirementForm.getByRole('button', { name: 'Country of origin' }), 'India');
  await buyer.getByRole('button', { name: 'Apply' }).click();
  await next.click();
  await requirementForm.getByLabel('What do you need exactly?').fill('New crop');
  await next.click();
  await requirementForm.getByLabel('Mode of shipment').selectOption('Sea');
  await pick(buyer, requirementForm.getByRole('button', { name: 'Destination country' }), 'Malaysia');
  await expect(buyer.getByRole('heading', { name: 'Port of destination' })).toBeVisible();
  await chooseOption(buyer, 'Port Klang');
  await requirementForm.getByLabel('Delivery date').fill('2047-02-20');
  await requirementForm.getByLabel('Incoterm').selectOption('CIF');
  await requirementForm.getByLabel('Payment terms').fill('Letter of credit');
  await next.click();
  await expect(buyer.locator('app-rfq-succesfully')).toBeVisible();
  const { _id } = requirements.all().at(-1)!;

  // An importer in Hamburg reads the requirement.
  const reader = await phoneOf('jonas', `/requirements/requirement-detail/${_id}`, HAMBURG);
  const terms = reader.locator('app-requirement-terms');
  for (const said of ['12,500.5 KG', '1.75 /KG', 'about EUR 0.3566/KG', 'by 20th Feb']) await expect(terms).toContainText(said);

  // The seller in Pune offers the goods by the tonne, at a price per kilogram.
  const seller = await phoneOf('meena', `/requirements/requirement-detail/${_id}`, PUNE);
  await seller.getByRole('button', { name: 'Send proposal' }).click();
  const offer = seller.locator('app-send-proposal-create');
  await expect(offer.getByLabel('Quantity')).toHaveValue('12,500.5');
  await offer.getByLabel('Your price').fill('1,7');
  await offer.getByLabel('Quantity').fill('12.375');
  await pick(seller, offer.getByRole('button', { name: 'KG', exact: true }), 'MT');
  await expect(offer).toContainText('21,037.50');
  await offer.getByLabel('Quality').fill('99% pure');
  await pick(seller, offer.getByRole('button', { name: 'Port of loading' }), 'Mundra');
  await offer.getByLabel('Incoterm').selectOption('CIF');
  await offer.getByLabel('Delivery date').fill('2047-02-18');
  await offer.getByLabel('Valid until').fill('2047-01-20');
  await offer.getByLabel('Terms and conditions').fill('30% in advance');
  await offer.locator('app-act [type=submit]').click();
  await expect(offer).toBeHidden();
  expect(answers.all().at(-1)).toMatchObject({ quantity: 12.375, rate: 1.7 });

  // The buyer reads the proposal at home and, on a journey, in Hamburg. Then they accept it.
  await buyer.goto(`/my-requirements/detail/${_id}`);
  const abroad = await phoneOf('nurul', `/my-requirements/detail/${_id}`, HAMBURG);
  for (const phone of [buyer, abroad]) {
    const row = phone.locator('app-answer-row');
    for (const said of ['1.7', '/KG', '12.375 MT', 'by 18th Feb']) await expect(row).toContainText(said);
    await row.click();
    const sheet = phone.locator('app-answer-sheet');
    for (const said of ['21,037.50', '1.70/KG', '12.375 MT', '18th Feb, 2047', '20th Jan, 2047']) await expect(sheet).toContainText(said);
  }
  await buyer.getByRole('button', { name: 'Accept MYR 21,037.50' }).click();
  await expect(buyer.getByText('You accepted MYR 21,037.50 from Kaveri Agro Exports')).toBeVisible();

  // The order has tonnes and a price per tonne, and the seller sees all agreed terms.
  await buyer.getByRole('button', { name: 'Place the order' }).click();
  const order = buyer.locator('app-place-order');
  await expect(order.getByLabel('Quantity')).toHaveValue('12.375');
  await expect(order.getByLabel('Price')).toHaveValue('1,700');
  await order.getByLabel('Ship by').fill('2047-02-05');
  await order.getByLabel('Terms and conditions').fill('30% in advance');
  await order.getByRole('button', { name: 'Place the order for MYR 21,037.50' }).click();
  await expect(buyer.locator('app-order-successfully')).toContainText('21,037.50');
  await seller.goto(`/oms/sales-order/${orders.all().at(-1)!._id}2`);
  const agreed = seller.locator('app-order-detail');
  for (const said of [/12\.375 *MT/, /MYR *1,700 *\/MT/, '21,037.50', '5th Feb, 2047', '18th Feb, 2047', '99% pure'])
    await expect(agreed).toContainText(said);
  await expect(agreed).toContainText(/Terms and conditions\s*30% in advance/);
});
