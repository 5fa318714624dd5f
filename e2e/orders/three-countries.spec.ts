import { getDocument } from 'pdfjs-dist/legacy/build/pdf.mjs';
import { toStoredDay } from '@app/core/dates';
import { organizationOf } from '../../platform/businesses/companies';
import { currencyOf } from '../../platform/lists/currencies';
import { unitOf } from '../../platform/lists/units';
import { answers } from '../../platform/market/answers';
import { requirementMessages } from '../../platform/market/requirement-messages';
import { requirements } from '../../platform/market/requirements';
import { orderPdf } from '../../platform/orders/order-pdf';
import { amendments } from '../../platform/orders/amendments';
import { orderPage, orders } from '../../platform/orders/orders';
import { expect, HAMBURG, PENANG, PUNE, test } from '../fixture';
import { choosePort, confirm, detail, form, next } from './order';

test('an order shows the same quantity, price, total, dates and payments in Hamburg, Pune and Penang', async ({ phoneOf, platform }) => {
  test.slow();
  const cumin = requirements.find(r => r.title === 'Cumin seed')!;
  // The chats about this requirement are seeded for its first owner, so this must happen before the owner changes.
  requirementMessages.all();
  const kilos = unitOf('KG')._id;
  const morgensiel = organizationOf('Morgensiel Handelskontor GmbH')._id;
  Object.assign(cumin, {
    organization: morgensiel,
    quantity: 2375.5,
    unit: kilos,
    rate_unit: kilos,
    currency: currencyOf('EUR')._id,
  });

  // The seller in Pune types a price with a decimal comma and four decimals.
  const pune = await phoneOf('meena', `/requirements/requirement-detail/${cumin._id}`, PUNE);
  await pune.getByRole('button', { name: 'Send proposal', exact: true }).click();
  const offer = pune.locator('app-send-proposal-create');
  await offer.getByLabel('Your price').fill('1,7055');
  await offer.getByLabel('Quality').fill('99% pure');
  await offer.getByRole('button', { name: 'Port of loading' }).click();
  await pune.getByPlaceholder('Search').fill('mundra');
  await pune.getByRole('option', { name: 'Mundra' }).first().click();
  await offer.getByLabel('Incoterm').selectOption('CIF');
  await offer.getByLabel('Valid until').fill('2047-01-15');
  await offer.getByLabel('Terms and conditions').fill('30% in advance');
  await offer.locator('app-act [type=submit]').click();
  await expect(pune.locator('app-answer-row', { hasText: 'Cumin seed' })).toBeVisible();

  // The buyer in Hamburg turns the proposal into an order.
  const { _id: proposal } = answers.all().at(-1)!;
  const decision = { status: 'Accepted', reject_all: false, requirement_id: cumin._id };
  await platform.dev.sendAs('jonas', `PATCH NET/sn-sales-documents/status/${proposal}`, decision);
  const hamburg = await phoneOf('jonas', `/my-requirements/detail/${cumin._id}`, HAMBURG);
  await hamburg.locator('app-answer-row', { hasText: 'Kaveri' }).click();
  await hamburg.getByRole('button', { name: 'Order step by step' }).click();
  await expect(form(hamburg).locator('.item')).toContainText(/2,375\.5 *KG.*EUR *1\.7055 *\/KG/);
  await expect(form(hamburg).locator('.total')).toContainText('4,051.42');
  await form(hamburg).getByLabel('Kind of order').selectOption('One-time order');
  await form(hamburg).getByLabel('Payment due by').fill('2047-01-20');
  await next(hamburg);
  await form(hamburg).getByLabel('Mode of shipment').selectOption('Sea');
  await choosePort(hamburg, 'Port of loading', 'India', 'Mundra');
  await choosePort(hamburg, 'Port of arrival', 'Germany', 'Hamburg');
  await form(hamburg).getByLabel('Expected arrival').fill('2047-02-15');
  await form(hamburg).getByLabel('Incoterm').selectOption('CIF');
  await form(hamburg).getByRole('button', { name: 'Place the order' }).click();
  await confirm(hamburg, 'Place the order for EUR 4,051.42');
  await hamburg.getByRole('button', { name: 'See the order' }).click();

  // The seller in Pune sees the same order, and so does a buyer in Penang with a copy of it.
  const order = orders.all().at(-1)!;
  const penang = await phoneOf('nurul', undefined, PENANG);
  const selat = organizationOf('Selat Maju Trading Sdn Bhd')._id;
  const steps = [{ ...order.steps[0], organizationId: order.seller }];
  const copy = orders.add({ ...order, _id: '5901', buyer: selat, placedBy: 'seller', steps });
  await pune.goto(`/${orderPage(order, 'seller')}`);
  await penang.goto(`/${orderPage(copy, 'buyer')}`);
  for (const phone of [pune, penang]) {
    const page = detail(phone);
    for (const said of [/2,375\.5 *KG/, /EUR *1\.7055 *\/KG/, '4,051.42', '20th Jan, 2047', '15th Feb'])
      await expect(page).toContainText(said);
    await page.getByRole('button', { name: 'Accept the order' }).click();
    await expect(phone.locator('app-code-dialog')).toContainText('15th Feb, 2047');
    await confirm(phone, 'Accept the order for EUR 4,051.42');
    await phone.getByRole('button', { name: 'See the order' }).click();
  }

  // Both sides accept a later payment date.
  const decisions = { [order.buyer]: 'Pending', [order.seller]: 'Pending' } as const;
  amendments.add({ _id: '4098', order: order._id, proposedValue: { paymentDueDate: toStoredDay('2047-01-25') }, decisions });
  for (const phone of [hamburg, pune]) {
    await phone.reload();
    await detail(phone).getByRole('button', { name: 'See details' }).click();
    const change = phone.locator('app-order-update-details');
    await expect(change).toContainText(/20th Jan, 2047.*25th Jan, 2047/);
    await change.getByRole('button', { name: 'Accept' }).click();
    await expect(change).toHaveCount(0);
  }

  // The buyer in Hamburg records a partial payment, typed in the German format.
  await hamburg.reload();
  await detail(hamburg).getByRole('button', { name: 'Record payment' }).click();
  const payment = hamburg.locator('app-oms-record-payment');
  await payment.getByLabel('Amount').fill('1.234,50');
  await payment.getByLabel('Paid on').fill('2024-12-20');
  await payment.getByLabel('How it was paid').selectOption('Bank transfer');
  await payment.getByRole('button', { name: 'Record payment' }).click();
  await expect(payment).toHaveCount(0);
  await pune.reload();
  await detail(pune).getByRole('button', { name: 'Check the payment' }).click();
  const received = pune.locator('app-oms-my-order-transaction-detail');
  await expect(received).toContainText('Did you get EUR 1,234.50 from Morgensiel');
  await expect(received).toContainText('20th Dec, 2024');
  await received.getByRole('button', { name: 'Accept' }).click();
  await expect(detail(pune).locator('.sum .t')).toContainText('2,816.92');
  await hamburg.reload();
  await expect(detail(hamburg).locator('.sum .t')).toContainText('2,816.92');

  const file = await getDocument({ data: new Uint8Array(orderPdf(order)), verbosity: 0 }).promise;
  const { items } = await (await file.getPage(1)).getTextContent();
  const paper = items.map(item => ('str' in item ? item.str : '')).join(' ');
  for (const said of ['2,375.5 KG', '1.7055', 'EUR 4,051.42', 'EUR 2,816.92', '25th Jan, 2047', '15th Feb, 2047'])
    expect(paper).toContain(said);
});
