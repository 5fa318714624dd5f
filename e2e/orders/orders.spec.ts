import type { OmsOrderResponse } from '@app/records/orders';
import { FOUR_DIGITS } from '../../platform/codes';
import { SAMPLE_PDF } from '../../platform/files';
import { payments } from '../../platform/money/payments';
import { amendments } from '../../platform/orders/amendments';
import { orders } from '../../platform/orders/orders';
import { cuminOrder, pepperOrder, rejectedOrder, riceOrder, turmericOrder } from '../../platform/orders/sample-orders';
import { expect, leaveOut, loseResponse, test } from '../fixture';
import { detail, PAID_ON, recordPayment, status } from './order';

test('orders can be filtered by status, and a received order can be rejected', async ({ page, signIn, platform, look }) => {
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
  const question = page.getByRole('dialog', { name: 'Reject this order' });
  await expect(question).toContainText(/37,800\.00.*You sell to Qasr.*12 MT Cumin seed/s);
  await question.getByRole('button', { name: 'Cancel' }).click();
  await expect(detail(page).getByRole('button', { name: 'Accept the order' })).toBeEnabled();

  // After a failed request the dialog stays open, and the next try succeeds.
  await detail(page).getByRole('button', { name: 'Reject' }).click();
  platform.dev.failNext('POST WF/:realm/:user/v1/execution/service/run/vemo-update-sales-document-status', 'Not now');
  await question.getByRole('button', { name: 'Reject' }).click();
  await expect(question.getByRole('alert')).toHaveText('Not now');
  await question.getByRole('button', { name: 'Reject' }).click();
  await expect(status(page)).toHaveText('Rejected');
  await expect(detail(page).getByRole('button', { name: 'Accept the order' })).toHaveCount(0);
  const releaseList = platform.dev.hold('GET OMS/order/get-order-list');
  await page.goBack();
  await expect(rows.filter({ hasText: 'Cumin seed' })).not.toContainText('Waiting for your answer');
  releaseList();
  await expect(rows).toHaveCount(1);
});

test('dialogs fit on a small screen above the keyboard, and show their errors there', async ({ page, signIn, platform }) => {
  await page.setViewportSize({ width: 320, height: 360 });
  await signIn('meena', '/oms/my-orders');
  await page.locator('app-oms-my-order-list .list button').filter({ hasText: 'Waiting for your answer' }).first().click();
  const changing = 'POST WF/:realm/:user/v1/execution/service/run/vemo-update-sales-document-status';

  await detail(page).getByRole('button', { name: 'Accept the order' }).click();
  const code = page.locator('app-code-dialog');
  platform.dev.failNext(changing, 'Not now');
  await code.getByLabel('Code').fill(FOUR_DIGITS);
  await expect(code.getByRole('alert')).toHaveText('Not now');
  await expect(code.getByRole('alert')).toBeInViewport({ ratio: 1 });
  await code
    .getByRole('button', { name: 'Back' })
    .or(code.getByRole('button', { name: 'Close' }))
    .click();

  await detail(page).getByRole('button', { name: 'Reject' }).click();
  await page.getByRole('dialog', { name: 'Reject this order' }).getByRole('button', { name: 'Reject' }).click();
  await expect(status(page)).toHaveText('Rejected');
});

test('the terms of an order, the code and the button fit on one screen above the keyboard', async ({ page, phone, signIn, look }) => {
  // On a phone the status bar covers the top of the page.
  await page.setViewportSize({ width: 390, height: phone ? 592 : 545 });
  await signIn('meena', cuminOrder.salePage);
  await detail(page).getByRole('button', { name: 'Accept the order' }).click();
  const dialog = page.locator('app-code-dialog');
  const accept = dialog.getByRole('button', { name: 'Accept the order for USD 37,800.00' });
  const texts = ['37,800.00', 'You sell to Qasr', '12 MT × USD 3,150/MT', /^\d+\w\w \w{3}, \d{4}$/, 'CIF'].map(text =>
    dialog.getByText(text).first(),
  );
  for (const part of [...texts, dialog.getByLabel('Code'), accept]) await expect(part).toBeInViewport({ ratio: 1 });
  await look('order-code-keyboard');

  // After scrolling to the end, a tap on the button returns to the code.
  await dialog.getByText('Commercial invoice').scrollIntoViewIfNeeded();
  await accept.click();
  await expect(dialog.getByLabel('Code')).toBeFocused();
  await expect(dialog.getByLabel('Code')).toBeInViewport({ ratio: 1 });
  await expect(dialog.getByRole('alert')).toHaveCount(0);
});

test('“Order again” fills in the form with the values of an order that came to nothing', async ({ page, signIn, look }) => {
  await signIn('nurul', rejectedOrder.purchasePage);
  await detail(page).getByRole('button', { name: 'Order again' }).click();
  const form = page.locator('app-oms-order-create');
  await expect(form.getByText('You buy from Kaveri Agro Exports')).toBeVisible();
  await expect(form.locator('.item')).toContainText('Turmeric finger, double polished');
  await expect(form.locator('.total')).toContainText('8,600.00');
  await look('order-again');
});

test('who wants to change a running order is led to the chat, with its number in the message', async ({ page, signIn }) => {
  await signIn('divya', riceOrder.purchasePage);
  await detail(page).getByRole('tab', { name: 'Items' }).click();
  await detail(page).getByRole('button', { name: 'Something to change?' }).click();
  await expect(page.locator('app-chat-detail').getByRole('textbox')).toHaveValue(`A change to order ${riceOrder.number}: `);
});

test('a payment is recorded by the buyer and counts once the seller accepts it', async ({ page, signIn, platform, look }) => {
  await signIn('divya', '/oms/my-orders');
  const row = page.locator('app-oms-my-order-list .list button').filter({ hasText: riceOrder.number });
  await expect(row).toContainText('Not paid');
  await row.click();
  await detail(page).getByRole('button', { name: 'Record payment' }).click();
  const form = page.locator('app-oms-record-payment');
  // The form is filled in with likely values.
  await expect(form.getByLabel('Amount')).toHaveValue('16,40,000');
  await expect(form.getByLabel('How it was paid').locator('option:checked')).toHaveText('Bank transfer');
  await expect(form.getByLabel('Paid on')).not.toHaveValue('');
  await form.getByLabel('Amount').fill('');
  await form.getByRole('button', { name: 'Record payment' }).click();
  await expect(form.locator('.hint.bad')).toHaveCount(1);
  await form.getByLabel('Amount').fill('40000.50');
  await form
    .getByLabel('Add a document')
    .setInputFiles({ name: 'receipt.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') });
  await look('record-payment', 'whole');
  // The response to the first try is lost.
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
  const releaseList = platform.dev.hold('GET OMS/order/get-order-list');
  await page.goBack();
  await expect(row).not.toContainText('Not paid');
  releaseList();

  await signIn('venkat', riceOrder.salePage);
  await expect(detail(page)).toContainText(/40,000\.50.*Waiting for your answer/s);
  await expect(detail(page).getByText('Still to receive')).toHaveCount(0);
  await detail(page).getByRole('tab', { name: 'Payments' }).click();
  await detail(page).getByRole('button', { name: 'Bank transfer' }).click();
  const payment = page.locator('app-oms-my-order-transaction-detail');
  await expect(payment).toContainText('Palar Dry Fruit Imports');
  await expect(payment).toContainText('receipt.pdf');
  await look('payment');
  await payment.getByRole('button', { name: 'Accept' }).click();
  await detail(page).getByRole('tab', { name: 'Overview' }).click();
  await expect(detail(page).locator('.sum .t')).toContainText('15,99,999.50');
});

test('a seller can accept a payment even if the service does not say who recorded it', async ({ page, signIn, platform }) => {
  const paid = { orderId: riceOrder.orderId, amount: 1000, paymentDate: PAID_ON };
  await platform.dev.sendAs('divya', 'POST OMS/payment-made', paid);
  await leaveOut(page, /\/(sale-orders|payment-received)\//, 'createdOrgId');
  await signIn('venkat', riceOrder.salePage);
  await detail(page).getByRole('button', { name: 'Check the payment' }).click();
  await page.locator('app-oms-my-order-transaction-detail').getByRole('button', { name: 'Accept' }).click();
  await expect(detail(page).locator('.sum .t')).toBeVisible();
  await page.unrouteAll({ behavior: 'ignoreErrors' });
});

test('a change of an order counts once both sides have accepted it', async ({ page, signIn, platform, look }) => {
  platform.dev.failNext('GET OMS/order/amendment-records/:id');
  for (const [account, path] of [
    ['omar', turmericOrder.purchasePage],
    ['meena', turmericOrder.salePage],
  ]) {
    await signIn(account, path);
    if (account === 'omar') await detail(page).getByRole('button', { name: 'Try again' }).click();
    // No other button is as prominent.
    await expect(detail(page).locator('.btn:not(.line, .soft, .text)')).toHaveText('See details');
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

test('a change or debit note that was replaced meanwhile has to be read again before it is accepted', async ({
  page,
  signIn,
  platform,
}) => {
  const { buyer, seller } = orders.need(turmericOrder.id);
  await signIn('omar', turmericOrder.purchasePage);
  const change = page.locator('app-order-update-details');
  await detail(page).getByRole('button', { name: 'See details' }).click();
  await expect(change).toContainText('50% in advance');
  amendments.need('4001').decisions[seller] = 'Rejected';
  const decisions = { [buyer]: 'Pending', [seller]: 'Pending' } as const;
  amendments.add({ _id: '4103', order: turmericOrder.id, proposedValue: { paymentTerms: 'All in advance' }, decisions });
  const releaseOrder = platform.dev.hold('GET OMS/order/purchase-orders/:id');
  await change.getByRole('button', { name: 'Accept' }).click();
  await expect(page.getByText('The order has changed. Please look again')).toBeVisible();
  await expect(change).toHaveCount(0);
  await expect(detail(page).getByRole('button', { name: 'See details' })).toHaveCount(0);
  releaseOrder();
  await detail(page).getByRole('button', { name: 'See details' }).click();
  await expect(change).toContainText('All in advance');

  await page.goto('/invoice-debit-notes');
  await page.getByRole('button', { name: 'Turmeric finger' }).click();
  const note = page.locator('app-tpa-detail-bottom-sheet').frameLocator('iframe');
  await expect(note.getByText('Fuel surcharge of the carrier')).toBeVisible();
  platform.dev.set('order', turmericOrder.id, { debitNote: { reason: 'Storage', amount: 1200 } });
  await note.getByRole('button', { name: 'Accept USD 960.00' }).click();
  await expect(note.getByRole('alert')).toHaveText('The order has changed. Please look again');
  await expect(note.getByText('Storage')).toBeVisible();
  await note.getByRole('button', { name: 'Accept USD 1,200.00' }).click();
  await expect(page.getByRole('button', { name: 'Turmeric finger' })).toHaveCount(0);
});

test('the other side is notified of a new document, and a dispute can be raised only once', async ({
  page,
  signIn,
  phoneOf,
  platform,
  look,
}) => {
  await signIn('divya', riceOrder.purchasePage);
  await detail(page).getByRole('tab', { name: 'Documents' }).click();
  await detail(page).getByRole('button', { name: 'Add a document' }).click();
  const form = page.locator('app-oms-order-detail-document-upload');
  await form.getByLabel('What kind of document is it?').selectOption('Packing list');
  await form.getByLabel('Add a document').setInputFiles({ name: 'list.pdf', mimeType: 'application/pdf', buffer: Buffer.from('%PDF-1.4') });
  await form.getByRole('button', { name: 'Upload', exact: true }).click();
  await expect(detail(page).getByRole('button', { name: 'Packing list list.pdf' })).toBeVisible();
  await look('order-documents');
  const seller = await phoneOf('venkat', '/notifications');
  await seller.getByRole('button', { name: `has added a document to ${riceOrder.number}` }).click();
  await expect(detail(seller).getByRole('button', { name: 'Packing list list.pdf' })).toBeVisible();
  const file = { mediaUrl: `${platform.origin}/dam/files/${SAMPLE_PDF}/invoice.pdf`, mediaId: SAMPLE_PDF };
  await platform.dev.sendAs('divya', `POST OMS/order/documents/${riceOrder.purchaseId}`, { documentType: 'Commercial invoice', ...file });
  await detail(seller).getByRole('tab', { name: 'Overview' }).click();
  await detail(seller).getByRole('tab', { name: 'Documents' }).click();
  await expect(detail(seller).getByRole('button', { name: 'Commercial invoice' })).toBeVisible();

  await detail(page).getByRole('tab', { name: 'Overview' }).click();
  await detail(page).getByRole('button', { name: 'Raise a dispute' }).click();
  await page.getByRole('button', { name: 'Yes' }).click();
  await page.getByRole('dialog', { name: 'Dispute raised' }).getByRole('button', { name: 'Okay' }).click();
  await expect(detail(page)).toContainText('You raised a dispute on');
  await expect(detail(page).getByRole('button', { name: 'Raise a dispute' })).toHaveCount(0);
  // Closing the order now warns that the dispute is still open.
  await detail(page).getByRole('button', { name: 'Close the order' }).click();
  await expect(page.locator('app-oms-my-order-detail-close-bottom')).toContainText(/Dispute.*Still open/s);
});

test('a payment shows who has really paid, whatever its link says, and is not recorded by both sides', async ({
  page,
  signIn,
  phoneOf,
  platform,
  look,
}) => {
  platform.dev.set('order', riceOrder.id, { grandTotal: 3000.3 });
  await signIn('divya', riceOrder.purchasePage);
  await recordPayment(page, '1000');
  const { id } = (await platform.dev.sendAs<OmsOrderResponse>('divya', `GET OMS/order/purchase-orders/${riceOrder.purchaseId}`)).data
    .payments![0];

  // The link wrongly says that the seller has paid, and names no order. The payment's own record is right.
  await signIn('venkat', `/oms/my-order-transaction-detail?id=${id}&sourcePage=purchase&tradeType=Buy`);
  const payment = page.locator('app-oms-my-order-transaction-detail');
  await expect(payment).toContainText('Did you get INR 1,000.00 from Palar Dry Fruit Imports?');
  await expect(payment).not.toContainText('Did you pay');
  // The buyer, who recorded the payment, isn't told that it was received.
  const payer = await phoneOf('divya', `/oms/my-order-transaction-detail?id=${id}&sourcePage=purchase`);
  await expect(payer.locator('app-oms-my-order-transaction-detail').getByRole('heading', { level: 1 })).toHaveText('Payment');
  await payment.getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL(`/oms/sales-order/${riceOrder.id}`);

  await detail(page).getByRole('tab', { name: 'Payments' }).click();
  await detail(page).getByRole('button', { name: 'Record payment' }).click();
  const form = page.locator('app-oms-record-payment');
  await expect(form).toContainText('Palar Dry Fruit Imports has recorded INR 1,000.00.');
  await look('record-payment-twice', 'whole');
  await expect(form.getByRole('checkbox', { name: 'All that is due: INR 2,000.30' })).toBeChecked();
  await expect(form.getByLabel('Amount')).toHaveValue(/^2,000\.30?$/);
  await form.getByLabel('Paid on').fill(PAID_ON);
  await form.getByLabel('How it was paid').selectOption('Bank transfer');
  const record = form.getByRole('button', { name: 'Record payment' });
  // The bank has deducted a fee.
  await form.getByLabel('Amount').fill('985');
  await record.click();
  await expect(page.getByRole('dialog', { name: 'Is yours a different payment?' })).toBeVisible();
  await look('is-it-another-payment');
  await page.getByRole('dialog', { name: 'Is yours a different payment?' }).getByRole('button', { name: 'Cancel' }).click();
  await form.getByLabel('Amount').fill('1000');
  await record.click();
  await page.getByRole('dialog', { name: 'has recorded this amount already' }).getByRole('button', { name: 'Check the payment' }).click();
  await payment.getByRole('button', { name: 'Accept' }).click();
  await detail(page).getByRole('tab', { name: 'Overview' }).click();
  await expect(detail(page).locator('.sum .t')).toContainText('2,000.30');
});

test('a user who records a payment is shown one that the other side has recorded meanwhile', async ({ page, signIn, platform }) => {
  platform.dev.set('order', riceOrder.id, { grandTotal: 3000.3 });
  const releaseMethods = platform.dev.hold('GET OMS/payment-modes');
  await signIn('divya', riceOrder.purchasePage);
  await detail(page).getByRole('button', { name: 'Record payment' }).click();
  const form = page.locator('app-oms-record-payment');
  await form.getByLabel('Paid on').fill(PAID_ON);
  const got = { orderId: riceOrder.orderId, amount: 2985, paymentDate: PAID_ON, paymentModeName: 'Bank transfer' };
  await platform.dev.sendAs('venkat', 'POST OMS/payment-received', got);
  await form.getByRole('button', { name: 'Record payment' }).click();
  // The tap counts even though the payment methods hadn't loaded yet.
  releaseMethods();
  await expect(form).toContainText('has recorded INR 2,985.00.');
  await form.getByRole('button', { name: 'Check the payment' }).click();
  await expect(page.locator('app-oms-my-order-transaction-detail')).toContainText('Did you pay INR 2,985.00 to');
});

test('a payment whose response was lost is found again, and an equal one later counts as new', async ({ page, signIn, platform }) => {
  await signIn('divya', riceOrder.purchasePage);
  const open = () => detail(page).getByRole('button', { name: 'Record payment' }).click();
  const form = page.locator('app-oms-record-payment');
  const fill = async () => {
    await form.getByLabel('Amount').fill('40000');
    await form.getByLabel('Paid on').fill(PAID_ON);
    await form.getByLabel('How it was paid').selectOption('Bank transfer');
    await form.getByRole('button', { name: 'Record payment' }).click();
  };
  await open();
  await loseResponse(page, '**/payment-made');
  await fill();
  await expect(form.getByRole('alert')).toContainText('the payment is recorded only once');
  await page.reload();
  await open();
  await expect(form.getByRole('status')).toContainText('INR 40,000.00, is already recorded');
  // Right after the first payment, an equal one would count as a retry by the browser.
  platform.dev.clock({ by: 60 });
  await fill();
  await expect(form).toHaveCount(0);
  const recorded = payments.filter(p => p.order === riceOrder.id);
  expect(recorded.map(p => p.amount)).toEqual([40000, 40000]);
});

test('closing an order shows the current open amount, even if the page is outdated', async ({ page, signIn, platform }) => {
  await signIn('anila', `/oms/sales-order/${pepperOrder.id}`);
  await expect(detail(page).locator('.top')).toContainText('6,80,000.00');
  // The buyer accepts an addition to the invoice.
  platform.dev.set('order', pepperOrder.id, { grandTotal: 690000 });
  await detail(page).getByRole('button', { name: 'Close the order' }).click();
  await expect(page.locator('app-oms-my-order-detail-close-bottom')).toContainText('INR 6,90,000.00. Once the order is closed');
});
