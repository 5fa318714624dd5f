import type { Locator, Page } from '@playwright/test';
import { organizationOf } from '../../platform/businesses/companies';
import { FOUR_DIGITS } from '../../platform/codes';
import { currencyOf } from '../../platform/lists/currencies';
import { choiceOf } from '../../platform/lists/master-lists';
import { portOf } from '../../platform/lists/ports';
import { unitOf } from '../../platform/lists/units';
import { items } from '../../platform/market/items';
import { orders } from '../../platform/orders/orders';
import { closedPepperOrder } from '../../platform/orders/sample-orders';
import { button, expect, tap, test, watchResponse } from '../fixture';
import { addAcceptedProposal, choosePort, confirm, CUMIN, form, next, status } from './order';

/** Adds goods to the order. */
async function addGoods(page: Page, name: string, price: string, quantity?: string): Promise<void> {
  await form(page).getByRole('button', { name: 'Add goods' }).click();
  await page.locator('app-tag-product-list').getByText(name).click();
  const line = page.locator('app-oms-order-create-product-info-dialog');
  await line.getByLabel('Unit').selectOption({ index: 1 });
  await line.getByLabel('Price').fill(price);
  if (quantity) await line.getByLabel('Quantity').fill(quantity);
  await line.getByRole('button', { name: 'Add' }).click();
}

test('an accepted proposal fills in the order form, closing the form keeps the draft, and the order is placed once', async ({
  page,
  signIn,
  platform,
  look,
}) => {
  test.slow();
  await addAcceptedProposal(platform);
  await signIn('omar', `/my-requirements/detail/${CUMIN}`);
  const open = async () => {
    await page.locator('app-answer-row', { hasText: 'Kaveri' }).click();
    await page.getByRole('button', { name: 'Order step by step' }).click();
  };
  // Without the proposal, the order would have no seller.
  await page.route('**/order-prefills/**', route => route.abort('connectionreset'), { times: 1 });
  await open();
  await expect(form(page).getByRole('alert')).toContainText('The proposal did not load');
  await expect(form(page).getByRole('button', { name: 'Next' })).toHaveCount(0);
  await form(page).getByRole('button', { name: 'Try again' }).click();
  await expect(form(page)).toContainText('You buy from Kaveri Agro Exports, Erode, India');
  await expect(form(page).locator('.item')).toContainText('24 MT');
  await expect(form(page).locator('.total')).toContainText('USD 71,773.20');
  await expect(form(page).getByLabel('Terms and conditions')).toHaveValue('Half in advance');
  await form(page).getByLabel('Kind of order').selectOption('One-time order');
  await form(page).getByLabel('Quality').fill('99% purity');
  await look('order-form-2', 'whole');

  // The user closes the form by mistake. The draft restores everything.
  await form(page).getByRole('button', { name: 'Close' }).click();
  await open();
  await expect(form(page).getByLabel('Quality')).toHaveValue('99% purity');
  await next(page);
  await form(page).getByLabel('Mode of shipment').selectOption('Sea');
  await form(page).getByRole('button', { name: 'Place the order' }).click();
  await expect(form(page)).toContainText('Choose where the goods are loaded and where they arrive');
  await choosePort(page, 'Port of loading', 'India', 'Mundra');
  await choosePort(page, 'Port of arrival', 'United Arab Emirates', 'Jebel Ali');
  // Shipping by air clears the seaports.
  await form(page).getByLabel('Mode of shipment').selectOption('Air');
  await expect(page.getByText('Choose the ports again')).toBeVisible();
  await expect(form(page).getByRole('button', { name: 'Port of loading' })).not.toContainText('Mundra');
  await form(page).getByLabel('Mode of shipment').selectOption('Sea');
  await expect(form(page).getByRole('button', { name: 'Port of arrival' })).toContainText('Jebel Ali');
  await form(page).getByLabel('Expected arrival').fill('2047-02-15');
  await form(page).getByLabel('Incoterm').selectOption('CIF');
  await form(page).getByRole('checkbox', { name: 'Fumigation certificate' }).click();
  await look('order-form-3', 'whole');

  platform.dev.failNext('POST OMS/otp/create-otp', 'No code can be sent now');
  await form(page).getByRole('button', { name: 'Place the order' }).click();
  await expect(page.getByText('No code can be sent now')).toBeVisible();
  await form(page).getByRole('button', { name: 'Place the order' }).click();
  const code = page.locator('app-code-dialog');
  await expect(code).toContainText('71,773.20');
  await expect(code).toContainText('You buy from Kaveri Agro Exports');
  await code.getByLabel('Code').fill(FOUR_DIGITS);
  await page.getByRole('button', { name: 'See the order' }).click();
  const order = page.locator('app-order-detail');
  await expect(order).toContainText('Waiting for their answer');
  await expect(order).toContainText('Mundra');
  await order.getByRole('tab', { name: 'Items' }).click();
  await expect(order).toContainText('99% purity');
  await look('order-items', 'whole');
  await page.goBack();
  await expect(page.locator('app-answer-row', { hasText: 'Kaveri' })).toContainText('Ordered');

  await signIn('meena', '/oms/my-orders');
  await expect(page.locator('app-oms-my-order-list .list button').first()).toContainText('USD 71,773.20');
});

test('“Start again” in the order form deletes the draft', async ({ page, signIn }) => {
  await signIn('divya', '/oms/new-order');
  const seller = page.locator('app-oms-business-list .list button').first();
  const quality = form(page).getByLabel('Quality');
  const again = (where: Page | Locator) => where.getByRole('button', { name: 'Start again' });
  await seller.click();
  await quality.fill('99% purity');
  await form(page).getByRole('button', { name: 'Close' }).click();
  await seller.click();
  await again(form(page)).click();
  await again(page.getByRole('dialog')).click();
  await expect(quality).not.toHaveValue('99% purity');
  await form(page).getByRole('button', { name: 'Close' }).click();
  await seller.click();
  await expect(quality).toBeVisible();
  await expect(again(form(page))).toHaveCount(0);
});

test('goods in an order can be changed before the units have loaded, and keep no price in another currency', async ({
  page,
  signIn,
  platform,
  look,
}) => {
  await platform.dev.sendAs('divya', 'POST NET/sn-items', { item_name: 'Cardamom, green', category: [], sub_category: [], media: [] });
  await signIn('divya', '/oms/new-order');
  await page.getByRole('button', { name: 'Malabar Crest Spices' }).first().click();
  await form(page).getByRole('button', { name: 'Add goods' }).click();
  await page.locator('app-tag-product-list').getByText('Cardamom').click();
  const line = page.locator('app-oms-order-create-product-info-dialog');
  await line.getByLabel('Unit').selectOption({ index: 1 });
  await line.getByLabel('Price').fill('720000');
  await line.getByLabel('Quantity').fill('0');
  await line.getByRole('button', { name: 'Add' }).click();
  await expect(page.getByText('Enter valid quantity')).toBeVisible();
  await line.getByLabel('Quantity').fill('2.5');
  await look('order-line');
  await line.getByRole('button', { name: 'Add' }).click();
  await expect(form(page).locator('.total')).toContainText('18,00,000.00');
  // The quantity can be changed in the same dialog, even before the list of units has loaded.
  const releaseUnits = platform.dev.hold('GET ACC/units');
  await form(page).getByRole('button', { name: 'Edit Cardamom' }).click();
  await expect(line.getByLabel('Price')).toHaveValue('7,20,000');
  await line.getByLabel('Quantity').click();
  await page.keyboard.type('3');
  await line.getByRole('button', { name: 'Change' }).click();
  await expect(form(page).locator('.total')).toContainText('21,60,000.00');
  releaseUnits();
  await form(page).getByRole('button', { name: 'Edit Cardamom' }).click();
  await line.getByLabel('Quantity').fill('2.5');
  await line.getByRole('button', { name: 'Change' }).click();
  await expect(form(page).locator('.total')).toContainText('18,00,000.00');
  // A price that was agreed in rupees isn't used as a price in dollars.
  await form(page).getByLabel('Currency').selectOption('USD');
  await expect(form(page).getByRole('button', { name: 'Enter the price in USD' })).toBeVisible();
  await expect(form(page).locator('.total')).not.toContainText('18,00,000');
  await form(page).getByLabel('Currency').selectOption('INR');
  await expect(form(page).locator('.total')).toContainText('18,00,000.00');
});

test('an order is guaranteed with the buyer’s consent and up to the credit limit, and placed only once', async ({
  page,
  signIn,
  platform,
  look,
}) => {
  test.slow();
  for (const item_name of ['Cardamom, green', 'Raisins'])
    await platform.dev.sendAs('divya', 'POST NET/sn-items', { item_name, category: [], sub_category: [], media: [] });
  await signIn('divya', '/oms/new-order');
  const list = page.locator('app-oms-business-list');
  await expect(list).toContainText('You have bought from');
  await look('new-order');
  await list.getByRole('textbox', { name: 'Search businesses' }).fill('kaveri');
  await list.locator('.list').getByRole('button', { name: 'Kaveri Agro Exports' }).click();
  const question = page.getByRole('dialog', { name: 'You are not connected with Kaveri Agro Exports yet' });
  await expect(question.getByRole('checkbox')).toBeChecked();
  await look('new-order-stranger');
  await question.getByRole('checkbox').click();
  await question.getByRole('button', { name: 'Continue' }).click();

  await addGoods(page, 'Cardamom', '720000', '2.5');
  await form(page).getByLabel('Kind of order').selectOption('Trial order');
  await form(page).getByLabel('Quality').fill('Double polished');
  await form(page).getByLabel('Terms and conditions').fill('Against documents');
  await form(page).getByRole('switch', { name: 'Payment guarantee' }).click();
  await next(page);
  await expect(form(page).getByRole('alert')).toHaveText('Fill this in');
  await look('order-form-guaranteed', 'whole');
  await form(page).getByLabel('Payment due by').fill('2047-03-01');
  await next(page);
  await expect(form(page)).toContainText('Mode of shipment');

  // The buyer's consent only counts for the loan terms that they have read.
  await form(page).getByRole('button', { name: 'Back' }).click();
  const consent = page.locator('app-pg-consent-pdf');
  const agree = async () => {
    await consent.getByRole('checkbox').click();
    await consent.getByRole('button', { name: 'Give consent' }).click();
  };
  await form(page).getByRole('button', { name: 'Read what this means for the buyer' }).click();
  await agree();
  await expect(form(page).getByText('You gave your consent')).toBeVisible();
  await look('order-form-consent', 'whole');

  // An order above the credit limit can't go on to the next step.
  await addGoods(page, 'Raisins', '225001');
  await expect(form(page).getByText('You gave your consent')).toHaveCount(0);
  await expect(form(page).getByText('This order is for more than that.')).toBeVisible();
  await next(page);
  await expect(page.getByText('Your PG order amount is greater than the loan limit')).toBeVisible();
  await expect(form(page)).not.toContainText('Mode of shipment');
  await form(page).getByRole('button', { name: 'Remove Cardamom' }).click();
  await next(page);
  await form(page).getByLabel('Mode of shipment').selectOption('Sea');
  await choosePort(page, 'Port of loading', 'India', 'Mundra');
  await choosePort(page, 'Port of arrival', 'India', 'Chennai');
  await form(page).getByLabel('Expected arrival').fill('2047-02-15');
  await form(page).getByLabel('Incoterm').selectOption('CIF');

  // The buyer has to consent to the loan before the code is sent.
  const place = form(page).getByRole('button', { name: 'Place the order' });
  await place.click();
  await consent.getByRole('button', { name: 'Close' }).click();
  await place.click();
  await agree();

  // The phone closes the app in the background, where the code's page can't close, and the user comes back to place the order again.
  const placed = () => orders.filter(o => o.goods === 'Raisins').length;
  await page.locator('#OmsOtpPage').evaluate(modal => Object.assign(modal, { canDismiss: () => new Promise(() => undefined) }));
  const answer = watchResponse(page, 'vemo-create-order');
  await confirm(page, 'Place the order');
  await answer.settled();
  await page.reload();
  await expect(list).toContainText('You have bought from');
  expect(placed()).toBe(1);
  const releaseLimit = platform.dev.hold('GET LMS/lending-limit/financial-meta-data');
  await list.getByRole('button', { name: 'Kaveri Agro Exports' }).first().click();
  releaseLimit();
  const arrived = page.getByRole('dialog', { name: 'Your last order was placed' });
  await arrived.getByRole('button', { name: 'See the order' }).click();
  await expect(status(page)).toHaveText('Waiting for their answer');
  expect(placed()).toBe(1);
});

test('a new order starts with the values of the last one with this partner, except for goods and date', async ({ page, signIn, look }) => {
  await signIn('divya', '/oms/new-order');
  await page.getByRole('button', { name: 'Malabar Crest Spices' }).first().click();
  await expect(form(page).getByLabel('Kind of order').locator(':checked')).toHaveText('Repeat order');
  await expect(form(page).getByLabel('Terms and conditions')).toHaveValue('Bank transfer within 30 days');
  await expect(form(page).getByLabel('Quality')).toHaveValue('');
  await form(page).getByRole('button', { name: 'Add goods' }).click();
  await page.locator('app-tag-product-list').getByText('Black pepper, 550 g/l').click();
  // The goods have the price of the last order, not their export price.
  const line = page.locator('app-oms-order-create-product-info-dialog');
  await expect(line).toContainText('INR 6,80,000.00');
  await line.getByRole('button', { name: 'Add', exact: true }).click();
  await expect(form(page).getByLabel('Quality')).toHaveValue('As the approved sample');
  await next(page);
  await look('order-form-again', 'whole');
  await form(page).getByRole('button', { name: 'Place the order' }).click();
  await form(page).getByLabel('Expected arrival').fill('2047-02-15');
  await form(page).getByRole('button', { name: 'Place the order' }).click();
  await confirm(page, 'Place the order');
  await expect(page.getByRole('button', { name: 'See the order' })).toBeVisible();
  expect(orders.all().at(-1)?.form?.shipping_details).toMatchObject({
    mode_of_shipment: { category_name: 'Road' },
    port_of_destination: [{ name: 'Kochi' }],
    port_of_arrival: [{ name: 'Chennai' }],
    incoterms: { category_name: 'DAP' },
    requiredDocuments: ['Commercial invoice', 'Packing list'],
  });
});

test('a new order starts with the values of a newer enquiry to the seller', async ({ page, signIn, platform, look }) => {
  const pepper = items.find(i => i.item_name.startsWith('Black pepper') && i.organization === organizationOf('Malabar Crest Spices')._id)!;
  const ask = (more: object) =>
    platform.dev.sendAs<{ _id: string }>('divya', 'POST NET/sn-sales-documents/enquiries', {
      item_id: pepper._id,
      unit: unitOf('MT')._id,
      currency: currencyOf('INR')._id,
      item_description: 'Moisture below 12%',
      terms_and_cond: 'Half in advance',
      inco_term: choiceOf('incoterm', 'CIF')._id,
      destination_port: portOf('Mundra')._id,
      delivery_date: '2047-02-15',
      enquiry_valid_date: '2047-01-15',
      ...more,
    });
  const { _id } = await ask({ quantity: 2, expected_price: 680, rate_unit_id: unitOf('KG')._id });
  platform.dev.clock({ by: 60 });
  await ask({ quantity: 5 });
  const goods = form(page).locator('.item');
  const begin = async () => {
    await page.goto('/oms/new-order');
    await page.getByRole('button', { name: 'Malabar Crest Spices' }).first().click();
  };
  await signIn('divya');
  await begin();
  await expect(goods).toContainText('5 MT');
  await expect(form(page).getByRole('button', { name: 'Enter the price in INR' })).toBeVisible();
  await look('order-form-enquiry', 'whole');
  await form(page).getByRole('button', { name: 'Next' }).click();
  await expect(form(page).getByRole('alert')).toHaveText('Enter the price in INR');

  // The older enquiry leads to an order, too.
  await page.goto(`/my-enquiries/product-detail/${_id}`);
  await tap(page, 'Place the order');
  await expect(goods).toContainText('INR 13,60,000.00');
  await expect(form(page).getByLabel('Quality')).toHaveValue('Moisture below 12%');
  await next(page);
  await form(page).getByRole('button', { name: 'Place the order' }).click();
  await confirm(page, 'Place the order');
  await tap(page, 'See the order');
  await expect(status(page)).toHaveText('Waiting for their answer');
  expect(orders.all().at(-1)?.form?.shipping_details).toMatchObject({
    // An enquiry doesn't ask for the port of loading, so this is the one of the last order.
    port_of_destination: [{ name: 'Kochi' }],
    port_of_arrival: [{ name: 'Mundra' }],
    incoterms: { category_name: 'CIF' },
  });

  // The enquiry shows the order even before it reloads.
  const releaseEnquiry = platform.dev.hold('GET NET/sn-sales-documents/my-enquiries/:id');
  await page.goBack();
  await expect(button(page, 'Orders placed')).toBeVisible();
  await expect(button(page, 'Place the order')).toHaveCount(0);
  releaseEnquiry();

  await begin();
  await expect(form(page).getByLabel('Terms and conditions')).toHaveValue('Half in advance');
  await expect(goods).toHaveCount(0);
});

test('a domestic order starts with road transport, rupees and two documents, and needs no port', async ({ page, signIn, look }) => {
  await signIn('meena', '/oms/new-order');
  await page.getByRole('button', { name: 'Deccan Harvest Exports' }).first().click();
  await expect(form(page).getByLabel('Currency')).toHaveValue('INR');
  await form(page).getByRole('button', { name: 'Add goods' }).click();
  await page.locator('app-tag-product-list').getByText('Turmeric finger').first().click();
  const line = page.locator('app-oms-order-create-product-info-dialog');
  await line.getByLabel('Price').fill('82000');
  await line.getByLabel('Quantity').click();
  await page.keyboard.type('24');
  await expect(line.getByLabel('Quantity')).toHaveValue('24');
  await line.getByRole('button', { name: 'Add', exact: true }).click();
  await expect(form(page)).toContainText('Turmeric finger');
  await form(page).getByLabel('Quality').fill('Double polished');
  await form(page).getByLabel('Terms and conditions').fill('30% in advance');
  await next(page);
  await expect(form(page).getByLabel('Mode of shipment').locator(':checked')).toHaveText('Road');
  await expect(form(page).getByRole('checkbox', { checked: true })).toHaveCount(2);
  await form(page).getByLabel('Expected arrival').fill('2047-02-15');
  await form(page).getByLabel('Incoterm').selectOption('DAP');
  await look('order-form-road', 'whole');
  await form(page).getByRole('button', { name: 'Place the order' }).click();
  await confirm(page, 'Place the order');
  await expect(page.getByRole('button', { name: 'See the order' })).toBeVisible();
});

test('goods set the currency of an order only once they are added, and never replace a chosen one', async ({ page, signIn }) => {
  // The last order was in rupees.
  orders.need(closedPepperOrder.id).currencyCode = 'INR';
  await signIn('anila', '/oms/new-order');
  await page.getByRole('button', { name: 'Qasr Al Barakah' }).first().click();
  const currency = form(page).getByLabel('Currency');
  const line = page.locator('app-oms-order-create-product-info-dialog');
  const pickGoods = async () => {
    await form(page).getByRole('button', { name: 'Add goods' }).click();
    await page.locator('app-tag-product-list').getByText('Black pepper').first().click();
  };
  await pickGoods();
  await expect(line).toContainText('USD');
  await line.getByRole('button', { name: 'Cancel' }).click();
  await expect(currency).toHaveValue('INR');
  await currency.selectOption('EUR');
  await pickGoods();
  await expect(line).toContainText('EUR');
  // The goods have a price in dollars, which isn't used as a price in euros.
  await expect(line.getByLabel('Price')).toHaveValue('');
  await line.getByLabel('Price').fill('25000');
  await line.getByRole('button', { name: 'Add' }).click();
  await expect(currency).toHaveValue('EUR');
});
