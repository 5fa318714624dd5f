import type { OmsOrderAnswer } from '@app/records/orders';
import { addPayment } from '../../platform/ledger';
import { orders } from '../../platform/seeds/orders';
import { type PaymentRow, payments } from '../../platform/seeds/payments';
import { organizationOf, organizations } from '../../platform/seeds/organizations';
import { expect, test } from '../fixture';
import { confirm, detail, form, next, recordPayment, sendPayment, status } from './order';

test('an order is found by how it stands, and a business rejects what it was sent', async ({ page, signIn, platform, look }) => {
  await signIn('meena', '/oms/my-orders');
  const rows = page.locator('app-oms-my-order-list .list button');
  await expect(rows.first()).toContainText('Cumin seed');
  await look('orders');
  await page.getByRole('button', { name: 'Filter' }).click();
  await page.getByRole('radio', { name: 'Waiting for your answer' }).click();
  await look('orders-filter');
  await page.getByRole('button', { name: 'Show results' }).click();
  await expect(rows).toHaveCount(2);

  await rows.filter({ hasText: 'Cumin seed' }).click();
  await expect(status(page)).toHaveText('Waiting for your answer');
  await detail(page).getByRole('button', { name: 'Reject' }).click();
  const question = page.getByRole('dialog', { name: 'Do you wish to continue ?' });
  await expect(question).toContainText('You are rejecting an order?');
  await question.getByRole('button', { name: 'Cancel' }).click();
  await expect(detail(page).getByRole('button', { name: 'Accept the order' })).toBeEnabled();

  // A refusal leaves the question open, and the next try does it.
  await detail(page).getByRole('button', { name: 'Reject' }).click();
  platform.dev.next('POST WF/:realm/:user/v1/execution/service/run/vemo-update-sales-document-status', { fail: 'Not now' });
  await question.getByRole('button', { name: 'Confirm' }).click();
  await expect(question.getByRole('alert')).toHaveText('Not now');
  await question.getByRole('button', { name: 'Confirm' }).click();
  await expect(status(page)).toHaveText('Rejected');
  await expect(detail(page).getByRole('button', { name: 'Accept the order' })).toHaveCount(0);
  await page.goBack();
  await expect(rows).toHaveCount(1);
});

test('what a dialog asks can be answered in the little room above a keyboard, and a refusal is seen there', async ({
  page,
  signIn,
  platform,
}) => {
  await page.setViewportSize({ width: 320, height: 360 });
  await signIn('meena', '/oms/my-orders');
  await page.locator('app-oms-my-order-list .list button').filter({ hasText: 'Waiting for your answer' }).first().click();
  const changing = 'POST WF/:realm/:user/v1/execution/service/run/vemo-update-sales-document-status';

  await detail(page).getByRole('button', { name: 'Accept the order' }).click();
  const code = page.locator('app-code-dialog');
  await code.getByLabel('Code').fill('4072');
  platform.dev.next(changing, { fail: 'Not now' });
  await code.getByRole('button', { name: 'Accept the order' }).click();
  await expect(code.getByRole('alert')).toHaveText('Not now');
  await expect(code.getByRole('alert')).toBeInViewport({ ratio: 1 });
  await code
    .getByRole('button', { name: 'Back' })
    .or(code.getByRole('button', { name: 'Close' }))
    .click();

  await detail(page).getByRole('button', { name: 'Reject' }).click();
  await page.getByRole('dialog', { name: 'Do you wish to continue ?' }).getByRole('button', { name: 'Confirm' }).click();
  await expect(status(page)).toHaveText('Rejected');
});

test('what was typed for an order that came to nothing needn’t be typed again', async ({ page, signIn, look }) => {
  await signIn('nurul', '/oms/purchase-order/50121');
  await detail(page).getByRole('button', { name: 'Order again' }).click();
  const form = page.locator('app-oms-order-create');
  await expect(form.getByText('You buy from Kaveri Agro Exports')).toBeVisible();
  await form.getByRole('button', { name: 'Next' }).click();
  await expect(form.locator('.item')).toContainText('Turmeric finger, double polished');
  await expect(form.locator('.total')).toContainText('8,600.00');
  await look('order-again');
});

test('whoever sends another quantity of what waits for an answer reads that both count', async ({ page, signIn, platform }) => {
  const [sent, { buyer, seller }] = ['5001', '5012'].map(id => orders(platform.world).need(id));
  for (const order of orders(platform.world).filter(o => o.buyer === buyer && o.seller === seller)) order.state = 'rejected';
  const waiting = { buyer, seller, by: 'buyer', state: 'created', grandTotal: 86000, createdAt: new Date().toISOString() } as const;
  orders(platform.world).add({ ...sent, ...waiting, _id: '5990' });
  await signIn('nurul', '/oms/purchase-order/50121');
  await detail(page).getByRole('button', { name: 'Order again' }).click();
  await next(page);
  await form(page).getByLabel('Kind of order').selectOption('One-time order');
  await form(page).getByLabel('Quality').fill('As before');
  await form(page).getByLabel('Terms and conditions').fill('30% in advance');
  await next(page);
  await form(page).getByLabel('Expected arrival').fill('2047-02-15');
  await form(page).getByRole('button', { name: 'Place the order' }).click();
  const question = page.getByRole('dialog', { name: 'Is this another order?' });
  await expect(question).toContainText('Order ZG-5990 for the same goods still waits');
  await question.getByRole('button', { name: 'Cancel' }).click();
  await expect(question).toHaveCount(0);
  await expect(page.locator('app-code-dialog')).toHaveCount(0);
  // Whose first order came to nothing has still to look who that is.
  await form(page).getByRole('button', { name: 'Place the order' }).click();
  await question.getByRole('button', { name: 'New order' }).click();
  await expect(page.locator('app-code-dialog')).toContainText('You have not traded with this business here yet');
});

test('a payment is recorded by the buyer and counts once the seller accepts it', async ({ page, signIn, look }) => {
  await signIn('divya', '/oms/purchase-order/50061');
  await detail(page).getByRole('button', { name: 'Record payment' }).click();
  const form = page.locator('app-oms-record-payment');
  await form.getByRole('button', { name: 'Record payment' }).click();
  await expect(form.locator('.hint.bad')).toHaveCount(3);
  await form.getByRole('checkbox', { name: 'All that is due' }).click();
  await expect(form.getByLabel('Amount')).toHaveValue('16,40,000');
  await form.getByLabel('Amount').fill('40000.50');
  await form.getByLabel('Paid on').fill('2024-12-20');
  await form.getByLabel('How it was paid').selectOption('Bank transfer');
  await form
    .getByLabel('Add a document')
    .setInputFiles({ name: 'receipt.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') });
  await look('record-payment', 'whole');
  // The answer to the first try gets lost on its way.
  await page.route(
    '**/payment-made',
    async route => {
      await route.fetch();
      await route.abort('connectionreset');
    },
    { times: 1 },
  );
  await form.getByRole('button', { name: 'Record payment' }).click();
  await expect(form.getByRole('alert')).toContainText('the payment is recorded only once');
  await form.getByLabel('Amount').fill('30000');
  await form.getByRole('button', { name: 'Record payment' }).click();
  await page.getByRole('dialog', { name: 'This was sent already' }).getByRole('button', { name: 'Ok' }).click();
  await expect(form).toHaveCount(0);
  await detail(page).getByRole('tab', { name: 'Payments' }).click();
  await expect(detail(page).locator('.list button')).toHaveCount(1);
  await expect(detail(page).locator('.list button')).toContainText('Waiting for the other side');

  await signIn('venkat', '/oms/sales-order/50062');
  await expect(detail(page).locator('.sum .t')).toContainText('16,40,000.00');
  await detail(page).getByRole('tab', { name: 'Payments' }).click();
  await detail(page).getByRole('button', { name: 'Bank transfer' }).click();
  const payment = page.locator('app-oms-my-order-transaction-detail');
  await expect(payment).toContainText('Palar Dry Fruit Imports');
  await expect(payment).toContainText('“receipt.pdf”');
  await look('payment');
  await payment.getByRole('button', { name: 'Accept' }).click();
  await detail(page).getByRole('tab', { name: 'Overview' }).click();
  await expect(detail(page).locator('.sum .t')).toContainText('15,99,999.50');
});

test('a change of an order counts once both sides have accepted it', async ({ page, signIn, platform, look }) => {
  platform.dev.next('GET OMS/order/amendment-records/:id');
  for (const [account, path] of [
    ['omar', '/oms/purchase-order/50011'],
    ['meena', '/oms/sales-order/50012'],
  ]) {
    await signIn(account, path);
    if (account === 'omar') await detail(page).getByRole('button', { name: 'Try again' }).click();
    await detail(page).getByRole('button', { name: 'See details' }).click();
    const change = page.locator('app-order-update-details');
    await expect(change).toContainText('50% in advance, 50% against documents');
    await look('order-change');
    await change.getByRole('button', { name: 'Accept' }).click();
    await expect(change).toHaveCount(0);
  }
  await expect(status(page)).toHaveText('Accepted');
  await detail(page).getByRole('tab', { name: 'Items' }).click();
  await expect(detail(page)).toContainText('50% in advance, 50% against documents');
});

test('a document is added with its kind, which the other side is told, and a dispute is raised once', async ({
  page,
  signIn,
  phoneOf,
  look,
}) => {
  await signIn('divya', '/oms/purchase-order/50061');
  await detail(page).getByRole('tab', { name: 'Documents' }).click();
  await detail(page).getByRole('button', { name: 'Add a document' }).click();
  const form = page.locator('app-oms-order-detail-document-upload');
  await form.getByLabel('What kind of document is it?').selectOption('Packing list');
  await form.getByLabel('Add a document').setInputFiles({ name: 'list.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') });
  await form.getByRole('button', { name: 'Upload', exact: true }).click();
  await expect(detail(page).locator('.list button')).toContainText('Packing list');
  await look('order-documents');
  const seller = await phoneOf('venkat', '/notifications');
  await seller.getByRole('button', { name: 'has added a document to ZG-5006' }).click();
  await expect(detail(seller).locator('.list button')).toContainText(/Packing list.*Palar Dry Fruit Imports · “list\.pdf”/s);

  await detail(page).getByRole('tab', { name: 'Overview' }).click();
  await detail(page).getByRole('button', { name: 'Raise a dispute' }).click();
  await page.getByRole('button', { name: 'Yes' }).click();
  await page.getByRole('dialog', { name: 'Dispute raised' }).getByRole('button', { name: 'Okay' }).click();
  await expect(detail(page)).toContainText('You raised a dispute on');
  await expect(detail(page).getByRole('button', { name: 'Raise a dispute' })).toHaveCount(0);
  // Whoever closes the order now reads that this isn't settled.
  await detail(page).getByRole('button', { name: 'Close the order' }).click();
  await expect(page.locator('app-oms-my-order-detail-close-bottom')).toContainText(/Dispute.*Still open/s);
});

for (const [paid, where, title = 'Was it paid once more?'] of [
  ['5007', 'as paid elsewhere'],
  ['5006', 'for another order'],
  ['', 'of another buyer', 'Have both paid?'],
])
  test(`a seller who has got a sum online is asked before the same sum counts once more ${where}`, async ({ page, signIn, platform }) => {
    const { world } = platform;
    const theirs = payments(world).filter(({ order }) => order === '5007');
    const { _id, ...came } = theirs.find(({ status }) => status === 'Accepted')!;
    const claimed = theirs.find(({ status }) => status === 'Initiated')!;
    addPayment(world, {
      ...came,
      way: 'gateway',
      paymentModeName: 'Payment Gateway',
      amount: claimed.amount,
      paymentDate: claimed.paymentDate,
      order: paid || undefined,
      payer: paid ? came.payer : organizationOf(world, 'Malabar Crest Spices')._id,
    });
    await signIn('venkat', `/oms/my-order-transaction-detail?id=${claimed._id}&sourcePage=sale`);
    const accept = page.locator('app-oms-my-order-transaction-detail').getByRole('button', { name: 'Accept' });
    await accept.click();
    const question = page.getByRole('dialog', { name: title });
    await expect(question).toContainText('Online payment');
    await expect(question.getByText('ZG-5006')).toHaveCount(paid === '5006' ? 1 : 0);
    await question.getByRole('button', { name: 'Cancel' }).click();
    await expect(accept).toBeEnabled();
    expect(claimed.status).toBe('Initiated');
    await accept.click();
    await question.getByRole('button', { name: 'Accept' }).click();
    await expect.poll(() => claimed.status).toBe('Accepted');
  });

test('whoever checks several payments over one sum is asked once whether all have come, and again of a later one', async ({
  page,
  signIn,
  platform,
  look,
}) => {
  const record = async (orderId: number) => {
    // Right after the first it would pass for a copy that the browser has sent by itself.
    platform.dev.clock({ by: 60 });
    const sent = { orderId, amount: 1000, paymentDate: platform.world.day(0), paymentModeName: 'Bank transfer' };
    await platform.dev.asPartner('divya', 'POST OMS/payment-made', sent);
    return payments(platform.world).all().at(-1)!;
  };
  const [first, second, third] = [await record(5006), await record(5006), await record(5007)];
  const accept = async ({ _id }: PaymentRow) => {
    await page.goto(`/oms/my-order-transaction-detail?id=${_id}&sourcePage=sale`);
    await page.locator('app-oms-my-order-transaction-detail').getByRole('button', { name: 'Accept' }).click();
  };
  const question = page.getByRole('dialog', { name: 'Was each of these paid?' });
  await signIn('venkat', '/tabs/home-v1');
  await accept(first);
  await expect.poll(() => first.status).toBe('Accepted');
  await accept(second);
  await expect(question.getByText('INR 1,000.00')).toHaveCount(3);
  await expect(question.getByText('ZG-5006')).toHaveCount(2);
  await look('was-each-paid');
  await question.getByRole('button', { name: 'Accept' }).click();
  await expect.poll(() => second.status).toBe('Accepted');
  await accept(third);
  await expect.poll(() => third.status).toBe('Accepted');
  // The same transfer may be told once more.
  const later = await record(5007);
  await accept(later);
  await expect(question.getByText('INR 1,000.00')).toHaveCount(4);
  expect(later.status).toBe('Initiated');
});

test('a transfer of which a colleague has just accepted the whole is not counted once more in part', async ({ page, signIn, platform }) => {
  const record = async (amount: number, referenceNumber: string) => {
    const sent = { sourceId: '5006', sourceType: 'purchase-order', orderId: 5006, amount, referenceNumber, currencyCode: 'INR', media: [] };
    const made = { ...sent, paymentDate: new Date().toISOString(), paymentModeName: 'Bank transfer', type: 'payment-made' };
    await platform.dev.asPartner('divya', 'POST OMS/payment-made', made);
    return payments(platform.world).all().at(-1)!;
  };
  const part = await record(12_000, 'TT 83');
  const whole = await record(20_000, 'TT 82');
  await signIn('venkat', `/oms/my-order-transaction-detail?id=${part._id}&sourcePage=sale`);
  const check = page.locator('app-oms-my-order-transaction-detail');
  const accept = check.getByRole('button', { name: 'Accept' });
  await expect(check).toContainText('Did you get INR 12,000.00');
  await platform.dev.asPartner('venkat', 'PATCH OMS/payment-statuses', { id: whole._id, status: 'Accepted' });
  await accept.click();
  await expect(check.getByRole('alert')).toContainText('Another payment has come on record meanwhile');
  await expect(check).toContainText('INR 20,000.00 · ZG-5006');
  expect(part.status).toBe('Initiated');
  await accept.click();
  await expect.poll(() => part.status).toBe('Accepted');
});

test('a seller who finds out too late that money never came takes their yes back, and its buyer reads so', async ({
  page,
  signIn,
  phoneOf,
  platform,
  look,
}) => {
  const paid = payments(platform.world).find(({ order, status }) => order === '5007' && status === 'Accepted')!;
  await signIn('venkat', '/oms/sales-order/50072');
  await page.getByRole('tab', { name: 'Payments' }).click();
  await page.getByRole('button', { name: 'INR 3,00,000.00' }).click();
  await page.getByRole('button', { name: 'This money never came' }).click();
  const question = page.getByRole('dialog', { name: 'Has this money never come?' });
  await look('payment-never-came');
  await question.getByRole('button', { name: 'This money never came' }).click();
  await expect.poll(() => paid.status).toBe('Rejected');
  const buyer = await phoneOf('divya', `/oms/my-order-transaction-detail?id=${paid._id}&sourcePage=purchase`);
  await expect(buyer.getByText('had said that this payment has come, and now says that it never did')).toBeVisible();
});

test('an employee reads who can say that money for a guaranteed order never came, and has no button for it', async ({
  page,
  signIn,
  platform,
  look,
}) => {
  const { world, dev } = platform;
  dev.set('order', '5005', { state: 'confirmed', requestPaymentGuarentee: true });
  const { buyer, seller, currencyCode } = orders(world).need('5005');
  Object.assign(dev.account('jonas').user, {
    organizations: [seller],
    default_realm_identifier: organizations(world).need(seller).realm_identifier,
  });
  const how = { way: 'outside', paymentModeName: 'Bank transfer', status: 'Initiated' } as const;
  const paid = addPayment(world, { order: '5005', payer: buyer, receiver: seller, by: buyer, currencyCode, amount: 5000, ...how });
  await signIn('jonas', `/oms/my-order-transaction-detail?id=${paid._id}&sourcePage=sale`);
  const payment = page.locator('app-oms-my-order-transaction-detail');
  await expect(payment).toContainText('Only your owner or a director can say that this money never came');
  await look('payment-denied-by-owner');
  await expect(payment.getByRole('button', { name: 'Reject' })).toHaveCount(0);
  await expect(payment).toContainText('Once this is accepted, the payment guarantee may end for this money.');
  await payment.getByRole('button', { name: 'Accept' }).click();
  await expect.poll(() => paid.status).toBe('Accepted');
  await page.goto(`/oms/my-order-transaction-detail?id=${paid._id}&sourcePage=sale`);
  await expect(payment).toContainText('Only your owner or a director can say that this money never came');
  await expect(payment.getByRole('button', { name: 'This money never came' })).toHaveCount(0);
});

test('the other side’s link, its record of the same transfer and the last cents mislead nobody', async ({
  page,
  signIn,
  phoneOf,
  platform,
  look,
}) => {
  platform.dev.set('order', '5006', { grandTotal: 3000.3 });
  await signIn('divya', '/oms/purchase-order/50061');
  await recordPayment(page, '1000');
  const { id } = (await platform.dev.asPartner<OmsOrderAnswer>('divya', 'GET OMS/order/purchase-orders/50061')).data.payments![0];

  // A link says that the seller has paid, and not for which order. The record knows better.
  await signIn('venkat', `/oms/my-order-transaction-detail?id=${id}&sourcePage=purchase&tradeType=Buy`);
  const payment = page.locator('app-oms-my-order-transaction-detail');
  await expect(payment).toContainText('Did you get INR 1,000.00 from Palar Dry Fruit Imports?');
  await expect(payment).not.toContainText('Did you pay');
  // Whoever has recorded it isn't told that it has been received.
  const payer = await phoneOf('divya', `/oms/my-order-transaction-detail?id=${id}&sourcePage=purchase`);
  await expect(payer.locator('app-oms-my-order-transaction-detail').getByRole('heading', { level: 1 })).toHaveText('Payment');
  await payment.getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL(/sales-order\/5006$/);

  await detail(page).getByRole('tab', { name: 'Payments' }).click();
  await detail(page).getByRole('button', { name: 'Record payment' }).click();
  const form = page.locator('app-oms-record-payment');
  await expect(form).toContainText('Palar Dry Fruit Imports has recorded INR 1,000.00.');
  await look('record-payment-twice', 'whole');
  await form.getByRole('checkbox', { name: 'All that is due: INR 2,000.30' }).click();
  await expect(form.getByLabel('Amount')).toHaveValue(/^2,000\.30?$/);
  await form.getByLabel('Paid on').fill('2024-12-20');
  await form.getByLabel('How it was paid').selectOption('Cheque');
  await expect(form).toContainText('A cheque can still be returned');
  await form.getByLabel('How it was paid').selectOption('Letter of credit');
  await expect(form).toContainText('This is a promise to pay');
  await look('record-cheque', 'whole');
  await form.getByLabel('How it was paid').selectOption('Bank transfer');
  const record = form.getByRole('button', { name: 'Record payment' });
  // A bank has kept a fee.
  await form.getByLabel('Amount').fill('985');
  await record.click();
  await expect(page.getByRole('dialog', { name: 'Is yours another payment?' })).toBeVisible();
  await look('is-it-another-payment');
  await page.getByRole('dialog', { name: 'Is yours another payment?' }).getByRole('button', { name: 'Cancel' }).click();
  await form.getByLabel('Amount').fill('1000');
  await record.click();
  await page.getByRole('dialog', { name: 'has recorded this amount already' }).getByRole('button', { name: 'Check the payment' }).click();
  await payment.getByRole('button', { name: 'Accept' }).click();
  await detail(page).getByRole('tab', { name: 'Overview' }).click();
  await expect(detail(page).locator('.sum .t')).toContainText('2,000.30');

  // The seller finds the same transfer on the statement of their bank, less its fee.
  await sendPayment(page, '985', '2024-12-21');
  const question = page.getByRole('dialog', { name: 'Is yours another payment?' });
  await expect(question).toContainText('This payment is on record already');
  await expect(question).toContainText('Bank transfer');
  await look('payment-is-on-record');
  await question.getByRole('button', { name: 'Record another payment' }).click();
  await expect(form).toHaveCount(0);

  // Nor does the buyer say yes to it unasked.
  const recorded = payments(platform.world).all().at(-1)!;
  await signIn('divya', `/oms/my-order-transaction-detail?id=${recorded._id}&sourcePage=purchase`);
  await payment.getByRole('button', { name: 'Accept' }).click();
  await expect(page.getByRole('dialog', { name: 'Was it paid once more?' })).toContainText('INR 1,000.00');
  expect(recorded.status).toBe('Initiated');
});

test('what was paid through the gateway late in the evening has the same day in the question about it as on the order', async ({
  page,
  signIn,
  platform,
}) => {
  const paid = { orderId: 5006, amount: 1000, paymentDate: '2024-12-20', paymentModeName: 'Bank transfer' };
  await platform.dev.asPartner('divya', 'POST OMS/payment-made', paid);
  const { _id } = payments(platform.world).all().at(-1)!;
  // At 23:21 in India.
  platform.dev.set('payment', _id, { way: 'gateway', status: 'COMPLETED', paymentDate: '2024-12-20T17:51:00.000Z' });
  await signIn('divya', '/oms/purchase-order/50061');
  await expect(detail(page)).toContainText('20th Dec, 2024 · INR 1,000.00');
  await sendPayment(page, '1000');
  await expect(page.getByRole('dialog', { name: 'Is yours another payment?' })).toContainText('20th Dec, 2024');
});

test('one transfer that has really paid two orders is recorded and accepted for both', async ({ page, signIn, platform, look }) => {
  const sent = { paymentDate: platform.world.day(0), paymentModeName: 'Bank transfer', referenceNumber: 'UTR 3004 1187' };
  await platform.dev.asPartner('divya', 'POST OMS/payment-made', { ...sent, orderId: 5006, amount: 1000 });
  const first = payments(platform.world).all().at(-1)!;
  await platform.dev.asPartner('venkat', 'PATCH OMS/payment-statuses', { id: first._id, status: 'Accepted' });

  await signIn('divya', '/oms/purchase-order/50071');
  const form = await sendPayment(page, '2000', platform.world.day(0).slice(0, 10), 'UTR30041187');
  const question = page.getByRole('dialog', { name: 'One transfer for two orders?' });
  await expect(question).toContainText('record here only the part for this one');
  await expect(question).toContainText('ZG-5006');
  await look('one-transfer-for-two-orders');
  await question.getByRole('button', { name: 'Record payment' }).click();
  await expect(form).toHaveCount(0);

  const second = payments(platform.world).all().at(-1)!;
  await signIn('venkat', `/oms/my-order-transaction-detail?id=${second._id}&sourcePage=sale`);
  await page.locator('app-oms-my-order-transaction-detail').getByRole('button', { name: 'Accept' }).click();
  // There is one line on the bank statement, which nobody finds twice.
  await expect(question).toContainText('only if your bank has got both amounts, added together');
  await question.getByRole('button', { name: 'Accept' }).click();
  await expect.poll(() => second.status).toBe('Accepted');
});

test('whoever is refused a payment reads what the other side has recorded since the form was opened', async ({
  page,
  signIn,
  platform,
}) => {
  platform.dev.set('order', '5006', { grandTotal: 3000.3 });
  await signIn('divya', '/oms/purchase-order/50061');
  await detail(page).getByRole('button', { name: 'Record payment' }).click();
  const form = page.locator('app-oms-record-payment');
  await form.getByRole('checkbox', { name: 'All that is due' }).click();
  await form.getByLabel('Paid on').fill('2024-12-20');
  await form.getByLabel('How it was paid').selectOption('Bank transfer');
  const got = { orderId: 5006, amount: 2985, paymentDate: '2024-12-20', paymentModeName: 'Bank transfer' };
  await platform.dev.asPartner('venkat', 'POST OMS/payment-received', got);
  await form.getByRole('button', { name: 'Record payment' }).click();
  await expect(form).toContainText('has recorded INR 2,985.00.');
  await form.getByRole('button', { name: 'Check the payment' }).click();
  await expect(page.locator('app-oms-my-order-transaction-detail')).toContainText('Did you pay INR 2,985.00 to');
});

test('a payment whose answer was lost is found again after the form was closed, and the next one is a new one', async ({
  page,
  signIn,
  platform,
}) => {
  await signIn('divya', '/oms/purchase-order/50061');
  const open = () => detail(page).getByRole('button', { name: 'Record payment' }).click();
  const form = page.locator('app-oms-record-payment');
  const fill = async () => {
    await form.getByLabel('Amount').fill('40000');
    await form.getByLabel('Paid on').fill('2024-12-20');
    await form.getByLabel('How it was paid').selectOption('Bank transfer');
    await form.getByRole('button', { name: 'Record payment' }).click();
  };
  await open();
  await page.route('**/payment-made', route => route.fetch().then(() => route.abort('connectionreset')), { times: 1 });
  await fill();
  await expect(form.getByRole('alert')).toContainText('the payment is recorded only once');
  await page.reload();
  await open();
  await expect(form.getByRole('status')).toContainText('INR 40,000.00 that you recorded last time are on record');
  // Right after the first it would pass for a copy that the browser has sent by itself.
  platform.dev.clock({ by: 60 });
  await fill();
  await page.getByRole('button', { name: 'Record another payment' }).click();
  await expect(form).toHaveCount(0);
  const recorded = payments(platform.world).filter(p => p.order === '5006');
  expect(recorded.map(p => p.amount)).toEqual([40000, 40000]);
});

test('whoever closes an order reads what is open now, not when the page was', async ({ page, signIn, clock, platform, look }) => {
  await signIn('anila', '/oms/sales-order/5008');
  await expect(detail(page).locator('.top')).toContainText('6,80,000.00');
  // The buyer says yes to what was added to the invoice.
  platform.dev.set('order', '5008', { grandTotal: 690000 });
  await detail(page).getByRole('button', { name: 'Close the order' }).click();
  await expect(page.locator('app-oms-my-order-detail-close-bottom')).toContainText('INR 6,90,000.00. Once it is closed');

  // The buyer pays while the seller looks for the code.
  await page.getByRole('button', { name: 'Close it anyway' }).click();
  const open = page.locator('app-oms-otp app-facts');
  await expect(open).toContainText('INR 6,90,000.00');
  const { buyer: payer, seller: receiver } = orders(platform.world).need('5008');
  const paid = { payer, receiver, by: payer, order: '5008', way: 'gateway', status: 'Accepted', currencyCode: 'INR' } as const;
  addPayment(platform.world, { ...paid, amount: 690000, paymentModeName: 'Payment Gateway' });
  await clock.pass(16);
  await expect(open).toContainText('changed in the meantime');
  await look('order-closing-paid');
});

test('what was paid with the last digit of the code isn’t called unpaid once its order is closed', async ({ page, signIn, platform }) => {
  await signIn('anila', '/oms/sales-order/5008');
  await detail(page).getByRole('button', { name: 'Close the order' }).click();
  await page.getByRole('button', { name: 'Close it anyway' }).click();
  await expect(page.locator('app-oms-otp app-facts')).toContainText('INR 6,80,000.00');
  const { buyer: payer, seller: receiver } = orders(platform.world).need('5008');
  const paid = { payer, receiver, by: payer, order: '5008', way: 'gateway', status: 'Accepted', currencyCode: 'INR' } as const;
  addPayment(platform.world, { ...paid, amount: 680000, paymentModeName: 'Payment Gateway' });
  await confirm(page, 'Close the order');
  const closed = page.locator('app-oms-order-close-initiated');
  await expect(closed.getByRole('heading', { name: 'Closed on your side' })).toBeVisible();
  await expect(closed).not.toContainText('Not paid yet');
});

test('whoever closes a paid order hears first that its seller has never got the money', async ({ page, signIn, platform }) => {
  const { buyer: payer, seller: receiver } = orders(platform.world).need('5009');
  const paid = { payer, receiver, by: payer, order: '5009', way: 'outside', status: 'Accepted', currencyCode: 'INR' } as const;
  const { _id: id } = addPayment(platform.world, { ...paid, amount: 1480000, paymentModeName: 'Cheque' });
  await signIn('divya', '/oms/purchase-order/50091');
  await detail(page).getByRole('button', { name: 'Close the order' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Confirm' }).click();
  const code = page.locator('app-oms-otp');
  await expect(code).toContainText('No lender pays if a payment');
  await platform.dev.asPartner('suresh', 'PATCH OMS/payment-statuses', { id, status: 'Rejected' });
  await confirm(page, 'Close the order');
  await expect(code.getByRole('alert')).toContainText('now says that it never got INR 14,80,000.00');
  await expect(code.locator('app-facts')).toContainText('INR 14,80,000.00. Once it is closed');
});
