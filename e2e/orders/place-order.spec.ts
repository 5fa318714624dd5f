import type { Page } from '@playwright/test';
import { storedDay } from '@app/core/dates';
import { routingURL } from '@app/services/routing-navigation.modal';
import { answers } from '../../platform/market/answers';
import { currencyOf } from '../../platform/lists/currencies';
import '../../platform/market/requirements'; // declares the ids below
import { orders } from '../../platform/orders/orders';
import { idOf, world } from '../../platform/world';
import { expect, tap, test } from '../fixture';
import { confirm, detail, form as orderForm, next } from './order';

const CREATE = 'POST OMS/order';

/** Accepts the offer that is shown. */
async function accept(page: Page) {
  await tap(page, /^Accept [A-Z]{3}/);
  await expect(page.getByText('Accepted').first()).toBeVisible();
}
const submit = (page: Page) => page.locator('app-place-order app-act').getByRole('button').click();

test('a buyer can change quantity and price when ordering from a proposal', async ({ page, signIn, platform, look }) => {
  await signIn('omar', `/my-requirements/detail/${idOf('requirement', 5)}`);
  const row = page.locator('app-answer-row').first();
  await row.click();
  // An accepted proposal can be ordered at once, even while the page of the requirement reloads.
  const releaseRequirement = platform.dev.hold('GET NET/sn-requirements/get-my-requirement/:id');
  await accept(page);
  await tap(page, 'Place the order');
  releaseRequirement();
  const form = page.locator('app-place-order');
  await look('place-order', 'whole');
  await submit(page);
  await expect(page.getByText('Kindly fill all mandatory fields')).toBeVisible();

  await form.getByLabel('Quantity').fill('3');
  await form.getByLabel('Price').fill('0.333');
  await expect(form.locator('.total')).toContainText('1.00');
  await form.getByLabel('Ship by').fill('2047-01-20');
  await expect(form.getByRole('alert')).toHaveText('This is after the agreed arrival.');
  await form.getByLabel('Ship by').fill(storedDay(world.day(20)));
  await form.getByLabel('Terms and conditions').fill('30% in advance');
  await form.getByLabel('Payment due by').fill(storedDay(world.day(40)));
  await expect(form.getByRole('button', { name: /^Port of arrival/ })).toContainText('Jebel Ali');
  await form.getByRole('button', { name: /^Port of loading/ }).click();
  await page.getByRole('option', { name: 'Mundra' }).first().click();
  await form.getByLabel('Trade service').selectOption('Quality inspection');

  // A refused order keeps everything that was typed. An order whose response is lost isn't placed again.
  platform.dev.failNext(CREATE, 'Not now');
  await submit(page);
  await expect(form.getByText('Not now')).toBeVisible();
  await expect(form.getByLabel('Terms and conditions')).toHaveValue('30% in advance');
  await submit(page);
  const done = page.locator('app-order-successfully');
  await expect(done).toContainText('#ZG-');
  await expect(done).toContainText('1.00');
  await look('order-placed');
  await done.getByRole('button', { name: 'See the order' }).click();
  const order = page.locator('app-order-detail');
  await expect(order.locator('.top')).toContainText('Mundra');
  await expect(order.locator('.top app-status')).toHaveText('Waiting for their answer');
  await expect(done).toHaveCount(0);
  await order.getByRole('tab', { name: 'Items' }).click();
  await expect(order).toContainText('Payment due by');
  expect(storedDay(orders.all().at(-1)!.paymentDueDate)).toBe(storedDay(world.day(40)));
});

test('an order from a quotation can have three decimals, and its draft is kept while the user reads about services', async ({
  page,
  signIn,
}) => {
  // A dinar has a thousand fils.
  const quotation = answers.find(a => a.kind === 'quotation' && a.source === idOf('requirement', 7))!;
  quotation.currency = currencyOf('KWD')._id;
  await signIn('omar', `/my-enquiries/view/${idOf('requirement', 7)}`);
  await accept(page);
  await tap(page, 'Place the order');
  const form = page.locator('app-place-order');
  await expect(form).toContainText('You buy from Malabar Crest Spices');
  await form.getByLabel('Terms and conditions').fill('As agreed');
  await form.getByRole('button', { name: 'See what trade services do' }).click();
  await expect(page).toHaveURL(`/${routingURL.ServicesFormPage}`);
  await page.goBack();
  await page.reload();
  await tap(page, 'Place the order');
  await expect(form.getByLabel('Terms and conditions')).toHaveValue('As agreed');
  await form.getByLabel('Ship by').fill(storedDay(world.day(20)));
  await form.getByLabel('Quantity').fill('3');
  await form.getByLabel('Price').fill('0.333');
  await form.getByRole('button', { name: 'Place the order for KWD 0.999' }).click();
  await expect(page.locator('app-order-successfully')).toContainText('0.999');
  await page.locator('app-order-successfully').getByRole('button', { name: 'See the order' }).click();
  await expect(page.locator('app-order-detail')).toContainText('You buy from Malabar Crest Spices');
});

test('an order with a payment guarantee keeps everything that was typed into the short form', async ({ page, signIn, phoneOf, look }) => {
  test.slow();
  await signIn('divya', `/my-requirements/detail/${idOf('requirement', 4)}`);
  await page.locator('app-answer-row', { hasText: 'Trà Lĩnh Kernel' }).click();
  await accept(page);
  await tap(page, 'Place the order');
  const short = page.locator('app-place-order');
  await short.getByLabel('Quantity').fill('2');
  await short.getByLabel('Price').fill('7000');
  await short.getByLabel('Ship by').fill(storedDay(world.day(20)));
  await short.getByLabel('Terms and conditions').fill('Against documents');
  await short.getByLabel('Payment due by').fill(storedDay(world.day(60)));
  await short.getByRole('button', { name: /^Port of loading/ }).click();
  await page.getByRole('option', { name: 'Mundra' }).first().click();
  await short.getByRole('switch', { name: 'Payment guarantee' }).click();
  await look('place-order-guaranteed', 'whole');
  await short.getByRole('button', { name: 'Next' }).click();

  await expect(orderForm(page).locator('.total')).toContainText('14,000.00');
  await expect(orderForm(page).getByLabel('Terms and conditions')).toHaveValue('Against documents');
  await expect(orderForm(page).getByRole('switch', { name: 'Payment guarantee' })).toBeChecked();
  await look('order-form-begun', 'whole');
  // The long form has taken over the payment date, or this step would ask for it.
  await next(page);
  await expect(orderForm(page).getByRole('button', { name: 'Port of loading' })).toContainText('Mundra');
  await look('order-form-begun-3', 'whole');
  await orderForm(page).getByRole('button', { name: 'Place the order' }).click();
  const consent = page.locator('app-pg-consent-pdf');
  await consent.getByRole('checkbox').click();
  await consent.getByRole('button', { name: 'Give consent' }).click();
  await confirm(page, 'Place the order for USD 14,000.00');
  await page.getByRole('button', { name: 'See the order' }).click();
  await expect(detail(page)).toContainText('With payment guarantee: if you have not paid');

  const seller = await phoneOf('ha', `/oms/sales-order/${orders.all().at(-1)!._id}2`);
  for (const said of ['With payment guarantee: if the buyer has not paid', 'Mundra', 'Ship by', 'Against documents'])
    await expect(detail(seller)).toContainText(said);
});
