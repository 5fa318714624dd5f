import type { Locator, Page } from '@playwright/test';
import { routingURL } from '@app/services/routing-navigation.modal';
import { addPayment, settle } from '../../platform/money/ledger';
import { payments } from '../../platform/money/payments';
import { orders } from '../../platform/orders/orders';
import { cashewOrder, oilOrder, onionOrder, pepperOrder, riceOrder, turmericOrder } from '../../platform/orders/sample-orders';
import { world } from '../../platform/world';
import { expect, holdRequests, leaveOut, loseResponse, pressBack, test } from '../fixture';
import { detail, recordPayment } from '../orders/order';
import { checkout, loseCheckoutResponse } from './checkout';

const LIST = `/${routingURL.PaymentsListPage}`;
const due = (page: Page, number: string) => page.getByRole('listitem').filter({ hasText: number });

test('an invoice is paid in part, then in full, and never twice', async ({ page, signIn, look }) => {
  await signIn('divya', '/menu');
  await page.getByRole('button', { name: 'What you owe' }).click();
  await look('payables', 'whole');
  await due(page, pepperOrder.invoice).getByRole('button', { name: 'Pay now' }).click();
  const amount = page.getByLabel('How much?');
  await amount.fill('6,80,000.50');
  await page.getByRole('button', { name: 'Pay INR 6,80,000.50' }).click();
  const refusal = page.getByRole('alert').filter({ hasText: 'Amount Exceeds Order Value' });
  await expect(refusal).toBeVisible();
  await amount.fill('80000,25');
  await expect(refusal).toHaveCount(0);
  await look('pay-invoice');
  await page.getByRole('button', { name: 'Pay INR 80,000.25' }).click();
  await checkout(page, 'Pay');
  await expect(page.getByRole('status').filter({ hasText: 'Paid' })).toBeVisible();
  await look('payment-paid');
  await page.getByRole('button', { name: 'See what you owe' }).click();
  await expect(due(page, pepperOrder.invoice)).toContainText('5,99,999.75');

  // After the checkout was closed without paying, the user can pay at once.
  await due(page, pepperOrder.invoice).getByRole('button', { name: 'Pay now' }).click();
  await page.getByRole('button', { name: 'Pay INR 5,99,999.75' }).click();
  await checkout(page, 'Close');
  await page.getByRole('button', { name: 'Pay INR 5,99,999.75' }).click();
  // The payment succeeds, but the app's request to report it fails.
  await page.route('**/repayments/action/**', route => route.abort('connectionreset'));
  await checkout(page, 'Pay');
  await expect(page.getByRole('status').filter({ hasText: 'Paid' })).toBeVisible();
  await page.getByRole('button', { name: 'See what you owe' }).click();
  await expect(due(page, oilOrder.invoice)).toBeVisible();
  await expect(due(page, pepperOrder.invoice).filter({ visible: true })).toHaveCount(0);
  // Back skips the pages of the finished payment.
  await page.goBack();
  await expect(page).toHaveURL('/menu');
});

test('orders in other currencies count as owed, and an order in parts has both due dates', async ({ page, signIn, platform }) => {
  // Without the unconfirmed payments nothing can be paid here, but orders can be read.
  platform.dev.failNext('GET OMS/payment-received', 'Not now');
  await signIn('divya', LIST);
  await expect(due(page, pepperOrder.invoice).getByRole('button', { name: 'Pay now' })).toBeDisabled();
  await expect(page.getByRole('definition').first()).toContainText(/INR\s*6,80,000.00.*USD\s*114,400.00/);
  const seeOrder = due(page, cashewOrder.invoice).getByRole('button', { name: 'See the order' });
  // Overdue for longer than those in rupees.
  await expect(page.locator('app-payments-list li').first()).toContainText(cashewOrder.invoice);
  await seeOrder.click();
  await expect(detail(page)).toContainText(cashewOrder.number);
  await page.goto(riceOrder.purchasePage);
  await expect(detail(page)).toContainText('Due in parts');
  // A business abroad finds the same page. It can't pay rupees here either.
  orders.need(turmericOrder.id).currencyCode = 'INR';
  await signIn('omar', '/menu');
  await page.getByRole('button', { name: 'What you owe' }).click();
  await expect(page.locator('app-payments-list h1.sum')).toHaveText(/INR\s*41,280.00/);
  await due(page, turmericOrder.invoice).getByRole('button', { name: 'See the order' }).click();
  await expect(detail(page)).toContainText('Pay Kaveri');
});

test('a service that names no currencies is asked only for invoices in rupees', async ({ page, signIn }) => {
  await leaveOut(page, '**/payment-mile-stone/unpaid?*', 'odrCurrencyCode');
  await signIn('divya', LIST);
  await expect(due(page, pepperOrder.invoice)).toContainText('INR 6,80,000.00');
  await expect(due(page, cashewOrder.invoice)).toHaveCount(0);
});

test('an invoice shows “Being confirmed” until the bank confirms its payment, and an advance needs no invoice', async ({
  page,
  signIn,
  clock,
}) => {
  await signIn('divya', LIST);
  await due(page, oilOrder.invoice).getByRole('button', { name: 'Pay now' }).click();
  await page.getByRole('button', { name: 'Pay INR 14,80,000.00' }).click();
  // The first request for the payment's status never gets a response, which must not block the user.
  let requests = 0;
  await page.route('**/payment-received/*', route => (route.request().method() === 'GET' && !requests++ ? undefined : route.fallback()));
  await checkout(page, 'Pay, the bank confirms later');
  await expect(page.getByText('Your payment is under way')).toBeVisible();
  await clock.pass(32);
  await page.getByRole('button', { name: 'See what you owe' }).click();
  await expect(due(page, oilOrder.invoice)).toContainText('Being confirmed');
  await clock.pass(60);
  // When the phone wakes, the list reloads and shows that the bank has confirmed the payment.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(due(page, oilOrder.invoice).filter({ visible: true })).toHaveCount(0);

  await page.getByRole('button', { name: 'Pay in advance' }).click();
  await page.getByLabel('How much?').fill('5000');
  await page.getByRole('button', { name: 'Pay INR 5,000.00' }).click();
  await checkout(page, 'Fail');
  await expect(page.getByText('No money was taken.')).toBeVisible();
  await page.getByRole('button', { name: 'See what you owe' }).click();
  await expect(due(page, riceOrder.invoice).first()).toBeVisible();
  await expect(due(page, oilOrder.invoice).filter({ visible: true })).toHaveCount(0);
});

test('an advance goes to the account that the user chooses, if there are several', async ({ page, signIn }) => {
  await page.route('**/accounts?*', async route => {
    const response = await route.fetch();
    const { data } = (await response.json()) as { data: object[] };
    await route.fulfill({ response, json: { data: [{ ...data[0], id: 'other' }, ...data] } });
  });
  await signIn('divya', `/${routingURL.PaymentsPrefillPage}`);
  await page.getByLabel('How much?').fill('5000');
  await page.getByRole('button', { name: 'Pay INR 5,000.00' }).click();
  await expect(page.getByText('Kindly select account')).toBeVisible();
});

test('an advance can be paid although the service lists no account', async ({ page, signIn, platform }) => {
  platform.dev.next('GET OMS/accounts', { empty: true });
  await signIn('divya', `/${routingURL.PaymentsPrefillPage}`);
  await page.getByLabel('How much?').fill('5000');
  const payment = page.waitForRequest(request => request.method() === 'POST' && request.url().endsWith('/payment-received'));
  await page.getByRole('button', { name: 'Pay INR 5,000.00' }).click();
  expect((await payment).postDataJSON()).toMatchObject({ amount: 5000, branch: 'VEMO-Karnataka' });
});

test('an invoice can be paid again if the checkout of its last payment never opened', async ({ page, signIn, platform }) => {
  await signIn('divya', LIST);
  const payNow = due(page, pepperOrder.invoice).getByRole('button', { name: 'Pay now' });
  const pay = page.getByRole('button', { name: 'Pay INR 6,80,000.00' });
  const back = page.locator('app-payment-prefill').getByRole('button', { name: 'Back' });
  // A tap before the seller's account has loaded needn't be repeated. Going back before the checkout opens cancels the payment.
  const releaseAccount = platform.dev.hold('GET OMS/accounts');
  const releasePayment = platform.dev.hold('POST OMS/payment-received');
  await payNow.click();
  await pay.click();
  const paymentRequest = page.waitForRequest(request => request.method() === 'POST' && request.url().endsWith('/payment-received'));
  releaseAccount();
  await paymentRequest;
  await back.click();
  await expect(back).toHaveCount(0);
  const calledOff = page.waitForResponse(answer => answer.request().method() === 'PATCH');
  releasePayment();
  await calledOff;
  await page.reload();
  await expect(payNow).toBeEnabled();
  await expect(page.locator('iframe[title=Payment]')).toHaveCount(0);

  // The payment is created, but the response is lost.
  await loseResponse(page, /payment-received$/);
  await payNow.click();
  await pay.click();
  await expect(page.getByRole('alert').filter({ hasText: 'No money was taken' })).toBeVisible();
  const reported = page.waitForResponse(answer => answer.request().method() === 'PATCH');
  await back.click();
  await expect(payNow).toBeEnabled();
  await reported;

  // The next payment of the same amount reaches the checkout, so its invoice shows as being paid.
  await payNow.click();
  await pay.click();
  await checkout(page, 'Pay, the bank confirms later');
  await expect(page.getByText('Your payment is under way')).toBeVisible();
  await page.goBack();
  await expect(due(page, pepperOrder.invoice)).toContainText('Being confirmed');
});

test('no payment begins before its checkout has loaded, or the invoice would be blocked if the phone closed the app', async ({
  page,
  signIn,
}) => {
  const { length } = payments.all();
  await signIn('divya', LIST);
  const release = await holdRequests(page, '**/checkout.js', 1);
  const payNow = due(page, pepperOrder.invoice).getByRole('button', { name: 'Pay now' });
  await payNow.click();
  const loading = page.waitForRequest('**/checkout.js');
  await page.getByRole('button', { name: 'Pay INR 6,80,000.00' }).click();
  await loading;
  const back = page.locator('app-payment-prefill').getByRole('button', { name: 'Back' });
  await back.click();
  await expect(back).toHaveCount(0);
  release();
  await expect.poll(() => page.evaluate(() => 'Razorpay' in window)).toBe(true);
  await expect(payNow).toBeEnabled();
  await expect(page.locator('iframe[title=Payment]')).toHaveCount(0);
  expect(payments.all()).toHaveLength(length);
});

test('invoices can be paid before the totals have loaded, and do not move afterwards', async ({ page, signIn, platform }) => {
  const releaseTotals = platform.dev.hold('GET OMS/order/organization/:id/kpi', { fail: 'Not now' });
  await signIn('divya', LIST);
  const payNow = due(page, pepperOrder.invoice).getByRole('button', { name: 'Pay now' });
  await expect(payNow).toBeEnabled();
  const { y } = (await payNow.boundingBox())!;
  const stays = async () => expect((await payNow.boundingBox())!.y).toBeCloseTo(y, -1);
  releaseTotals();
  const again = page.getByRole('button', { name: 'Try again' });
  await expect(again).toBeVisible();
  await stays();
  await again.click();
  await expect(page.getByText('41,20,000.00')).toBeVisible();
  await stays();
});

test('a payment link cannot change the payee or the amount, and the checkout says if a colleague has already paid', async ({
  page,
  signIn,
  platform,
  look,
}) => {
  const link = (number: number) =>
    `/${routingURL.PaymentsPrefillPage}?id=${number}&docNumber=INV-1&vendorOrganizationName=Anybody&overallAmount=5`;
  await signIn('divya', link(pepperOrder.orderId));
  await expect(page.getByRole('heading', { name: 'Malabar Crest Spices' })).toBeVisible();
  await expect(page.getByText('Anybody')).toHaveCount(0);
  await page.getByRole('button', { name: 'Pay INR 6,80,000.00' }).click();
  const frame = page.frameLocator('iframe[title=Payment]');
  await expect(frame.getByRole('button', { name: 'Pay', exact: true })).toBeVisible();
  const { buyer: payer, seller: receiver } = orders.need(pepperOrder.id);
  const money = { channel: 'wallet', paymentModeName: 'Wallet', amount: 680000, currencyCode: 'INR' } as const;
  settle(addPayment({ ...money, kind: 'order', order: pepperOrder.id, payer, receiver, user: platform.dev.account('arun').user._id }));
  await checkout(page, 'Pay');
  await expect(frame.getByRole('alert')).toContainText('This is paid already');
  await look('paid-by-a-colleague');
  await checkout(page, 'Close');
  await page.goto(link(pepperOrder.orderId));
  await expect(page.getByText('Nothing is left to pay of this invoice')).toBeVisible();
  // A link with an unreadable id must not become an advance payment to another business.
  await page.goto(`/${routingURL.PaymentsPrefillPage}?id=${riceOrder.id}x`);
  await expect(page.getByText('Nothing is left to pay of this invoice')).toBeVisible();
  // The business that got the money isn't told that it has paid.
  const paid = payments.all().at(-1)!;
  await signIn('anila', `/${routingURL.PaymentsConfirmationPage}?paymentId=${paid._id}`);
  await expect(page.getByText('Palar Dry Fruit Imports paid you')).toBeVisible();
});

test('while the seller is confirming a part of an invoice, the rest can be paid', async ({ page, signIn, platform, look }) => {
  const half = { orderId: riceOrder.orderId, amount: 820000, paymentDate: new Date(world.now()) };
  await platform.dev.sendAs('divya', 'POST OMS/payment-made', half);
  await signIn('divya', LIST);
  // The first half is paid, so only the second half can be.
  await expect(due(page, riceOrder.invoice).nth(1).getByRole('button', { name: 'Pay now' })).toBeVisible();
  await expect(due(page, riceOrder.invoice).getByRole('button', { name: 'Pay now' })).toHaveCount(1);
  await expect(due(page, onionOrder.invoice)).toContainText('INR 1,00,000.00 is being confirmed');
  await look('part-being-confirmed', 'whole');
  await due(page, onionOrder.invoice).getByRole('button', { name: 'Pay now' }).click();
  await page.getByRole('button', { name: 'Pay INR 3,20,000.00' }).click();
  await checkout(page, 'Pay');
  await expect(page.getByRole('status').filter({ hasText: 'Paid' })).toBeVisible();
  await page.getByRole('button', { name: 'See what you owe' }).click();
  await expect(due(page, onionOrder.invoice)).toContainText('INR 1,00,000.00');
  await expect(due(page, onionOrder.invoice).getByRole('button', { name: 'Pay now' })).toHaveCount(0);
});

test('an invoice cannot be paid while a payment is being confirmed that its amount does not deduct', async ({ page, signIn }) => {
  await leaveOut(page, '**/payment-mile-stone/unpaid?*', 'sentAmount');
  await signIn('divya', LIST);
  await expect(due(page, onionOrder.invoice)).toContainText('Being confirmed');
  await expect(due(page, onionOrder.invoice).getByRole('button', { name: 'Pay now' })).toHaveCount(0);
});

test('a payment that the seller has recorded is confirmed from the list, which then no longer has its invoice', async ({
  page,
  signIn,
  platform,
}) => {
  const payment = { orderId: pepperOrder.orderId, amount: 680000, paymentDate: new Date(world.now()) };
  await platform.dev.sendAs('anila', 'POST OMS/payment-received', payment);
  await signIn('divya', LIST);
  await due(page, pepperOrder.invoice).getByRole('button', { name: 'See the payment' }).click();
  await page.getByRole('button', { name: 'Accept' }).click();
  await expect(due(page, oilOrder.invoice)).toBeVisible();
  await expect(due(page, pepperOrder.invoice)).toHaveCount(0);
});

test('an order is paid from its page with one tap, unless a payment is still being confirmed', async ({ page, signIn, platform }) => {
  await signIn('divya', `/${routingURL.OmsMyPurchaseOrderDetailPage}/${pepperOrder.purchaseId}`);
  await detail(page).getByRole('button', { name: 'Pay now' }).click();
  await expect(page.locator('iframe[title=Payment]')).toBeVisible();
  // The browser's Back closes only the checkout, so `goBack` would wait until its timeout.
  await page.goBack({ timeout: 500 }).catch(() => null);
  await expect(page.getByLabel('How much?')).toHaveValue('6,80,000');
  await page.getByRole('button', { name: 'Pay INR 6,80,000.00' }).click();
  await checkout(page, 'Pay');
  await page.getByRole('button', { name: 'See the order' }).click();
  await expect(detail(page).getByText('Payment made')).toBeVisible();
  await detail(page).getByRole('tab', { name: 'Payments' }).click();
  await detail(page).getByRole('button', { name: 'INR 6,80,000.00' }).click();
  await expect(page.locator('app-oms-my-order-transaction-detail')).toContainText('Accepted');

  await page.goto(`/${routingURL.OmsMyPurchaseOrderDetailPage}/${onionOrder.purchaseId}`);
  await page.getByRole('button', { name: 'Pay now' }).last().click();
  await expect(page.getByText('INR 1,00,000.00 is being confirmed')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Pay INR 3,20,000.00' })).toBeVisible();

  // If the checkout can't open, the form says why.
  platform.dev.failNext('POST OMS/payment-received', 'Not now');
  await page.goto(`/${routingURL.OmsMyPurchaseOrderDetailPage}/${oilOrder.purchaseId}`);
  await page.getByRole('button', { name: 'Pay now' }).last().click();
  await expect(page.getByRole('alert')).toContainText('Not now');
  await expect(page.getByRole('button', { name: 'Pay INR 14,80,000.00' })).toBeEnabled();
});

for (const way of ['Pay now', 'Record payment']) {
  test(`after “${way}” an order is gone from the home, even if the notifications do not reload`, async ({ page, signIn }) => {
    await signIn('divya');
    const home = page.locator('app-home-v1');
    const owed = home.getByText('You should have paid INR 6,80,000.00 to Malabar Crest Spices');
    await owed.click();
    if (way === 'Pay now') {
      await detail(page).getByRole('button', { name: way }).click();
      await checkout(page, 'Pay');
      await expect(page.getByRole('status').filter({ hasText: 'Paid' })).toBeVisible();
    } else await recordPayment(page);
    await page.route('**/get-notification-list*', route => route.abort('connectionreset'));
    if (way === 'Pay now') await pressBack(page);
    await expect(detail(page).locator('ol')).toContainText(way === 'Pay now' ? 'Payment made' : 'Wait until the payment is accepted');
    await pressBack(page);
    await expect(home).toBeVisible();
    await expect(owed).toHaveCount(0);
  });
}

test('if the terms ask for a part in advance, the buyer enters the amount before the checkout opens', async ({
  page,
  signIn,
  platform,
}) => {
  const { form } = orders.need(pepperOrder.id);
  form!.order_details = { ...form!.order_details, payment_terms: '30% in advance, 70% on arrival' };
  await signIn('divya', `/${routingURL.OmsMyPurchaseOrderDetailPage}/${pepperOrder.purchaseId}`);
  await detail(page).getByRole('button', { name: 'Pay now' }).click();
  await page.getByLabel('How much?').fill('204000');
  await page.getByRole('button', { name: 'Pay INR 2,04,000.00' }).click();
  await checkout(page, 'Pay');
  await expect(page.getByRole('button', { name: 'See the order' })).toBeVisible();
  // Back on the order, the old amount due is hidden until the order has reloaded.
  const releaseOrder = platform.dev.hold('GET OMS/order/purchase-orders/:id', { times: 2 });
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(detail(page).locator('app-skeleton').first()).toBeVisible();
  releaseOrder();
  await expect(detail(page)).toContainText('4,76,000.00');
});

test('a wrongly recorded payment and a mistaken acceptance can be taken back', async ({ page, signIn, platform, look }) => {
  const takeBack = page.getByRole('button', { name: 'A mistake? Take it back' });
  await signIn('divya', `/${routingURL.OmsMyPurchaseOrderDetailPage}/${pepperOrder.purchaseId}`);
  await recordPayment(page, '68000');
  await detail(page).getByRole('button', { name: 'INR 68,000.00' }).click();
  await look('payment-recorded');
  await takeBack.click();
  await expect(detail(page).getByRole('button', { name: 'INR 68,000.00' })).toHaveCount(0);
  await recordPayment(page, '680000');
  await expect(detail(page).getByRole('button', { name: 'Record payment' })).toHaveCount(0);

  await signIn('anila', `/${routingURL.OmsMySalesOrderDetailPage}/${pepperOrder.saleId}`);
  const check = detail(page).getByRole('button', { name: 'Check the payment' });
  await check.click();
  const releaseOrder = platform.dev.hold('GET OMS/order/sale-orders/:id', { times: 2 });
  await page.getByRole('button', { name: 'Accept' }).click();
  await expect(detail(page).locator('app-skeleton').first()).toBeVisible();
  releaseOrder();
  await detail(page).getByRole('tab', { name: 'Payments' }).click();
  await detail(page).getByRole('button', { name: 'INR 6,80,000.00' }).click();
  await look('payment-accepted');
  await takeBack.click();
  await expect(check).toBeVisible();
});

test('an instalment that was paid meanwhile is neither paid again nor mistaken for the next one', async ({ page, signIn, phoneOf }) => {
  const part = (phone: Page) => due(phone, riceOrder.invoice).first().getByRole('button', { name: 'Pay now' });
  const pay = (phone: Page) => phone.getByRole('button', { name: 'Pay INR 8,20,000.00' });
  const colleague = await phoneOf('divya', LIST);
  await part(colleague).click();
  await expect(pay(colleague)).toBeVisible();

  // The bank takes the money, but the phone closes the app before the response arrives.
  await signIn('divya', LIST);
  await part(page).click();
  const arrived = await loseCheckoutResponse(page);
  await pay(page).click();
  await checkout(page, 'Pay');
  await arrived();
  await page.goto(riceOrder.purchasePage);
  await detail(page).getByRole('tab', { name: 'Payments' }).click();
  await expect(detail(page).getByRole('button', { name: 'INR 8,20,000.00' })).toBeVisible();
  await page.goto(LIST);
  await expect(due(page, riceOrder.invoice)).toHaveCount(1);

  // The colleague's page still shows the first half. Its button must not pay the second half, which isn't due yet.
  await pay(colleague).click();
  await expect(colleague.getByText('Somebody has paid a part of this invoice meanwhile.').first()).toBeVisible();
  await expect(colleague.getByLabel('How much?')).toHaveValue('');
  await expect(colleague.locator('iframe[title=Payment]')).toHaveCount(0);

  // A user who wants to pay the other half is told that the earlier payment was the first half.
  await part(page).click();
  await pay(page).click();
  await expect(page.getByRole('dialog', { name: 'Your earlier transaction went through' })).toBeVisible();
  await page.getByRole('button', { name: 'Okay' }).click();
  await page.getByRole('button', { name: 'See what you owe' }).click();
  await expect(due(page, riceOrder.invoice).filter({ visible: true })).toHaveCount(1);
});

test('a user who closes the checkout after the bank took the money is told so, at once or at the next try', async ({ page, signIn }) => {
  for (const isOffline of [false, true]) {
    const [number, sum] = isOffline ? [oilOrder.invoice, 'INR 14,80,000.00'] : [pepperOrder.invoice, 'INR 6,80,000.00'];
    await signIn('divya', LIST);
    await due(page, number).getByRole('button', { name: 'Pay now' }).click();
    const arrived = await loseCheckoutResponse(page);
    await page.getByRole('button', { name: `Pay ${sum}` }).click();
    await checkout(page, 'Pay');
    await arrived();
    if (isOffline) await page.route('**/payment-received/*', route => route.abort('connectionreset'));
    await pressBack(page);
    if (isOffline) {
      const pay = page.getByRole('button', { name: `Pay ${sum}` });
      await expect(pay).toBeEnabled();
      await page.unroute('**/payment-received/*');
      await pay.click();
    }
    await page.getByRole('dialog', { name: 'Your earlier transaction went through' }).getByRole('button', { name: 'Okay' }).click();
    await expect(page.getByRole('status').filter({ hasText: 'Paid' })).toBeVisible();
  }
});

test('who has paid nothing can pay again at once, also if the platform did not hear that the checkout is over', async ({
  page,
  signIn,
}) => {
  const payNow = (place: Locator) => place.getByRole('button', { name: 'Pay now' }).click();
  const question = page.getByRole('dialog', { name: 'Have you already paid?' });
  const opened = page.locator('iframe[title=Payment]');
  await signIn('divya', pepperOrder.purchasePage);
  await payNow(detail(page));
  await expect(opened).toBeVisible();
  // The phone closes the app.
  await page.goto(LIST);
  await payNow(due(page, pepperOrder.invoice));
  await page.getByRole('button', { name: 'Pay INR 6,80,000.00' }).click();
  await payNow(question);
  await expect(opened).toBeVisible();
  // The user closes the checkout, and the report of that gets lost.
  await page.route('**/payment-received/*', route => route.abort('connectionreset'));
  await checkout(page, 'Close');
  await page.goto(pepperOrder.purchasePage);
  await page.unroute('**/payment-received/*');
  await payNow(detail(page));
  await expect(opened).toBeVisible();
  // The phone closes the app again.
  await page.goto(LIST);
  await payNow(due(page, pepperOrder.invoice));
  await page.getByRole('button', { name: 'Pay INR 6,80,000.00' }).click();
  await question.getByRole('button', { name: 'I have paid' }).click();
  await expect(page.getByText('Your payment is under way')).toBeVisible();
});

test('the part of an invoice that the user wanted to pay is still there if the phone closes the app', async ({ page, signIn }) => {
  await signIn('divya', LIST);
  await due(page, pepperOrder.invoice).getByRole('button', { name: 'Pay now' }).click();
  await page.getByLabel('How much?').fill('20000');
  await page.reload();
  await page.getByRole('button', { name: 'Pay INR 20,000.00' }).click();
  await expect(page.locator('iframe[title=Payment]')).toBeVisible();
  await page.goto(LIST);
  await due(page, pepperOrder.invoice).getByRole('button', { name: 'Pay now' }).click();
  await page.getByRole('button', { name: 'Pay INR 20,000.00' }).click();
  await page.getByRole('dialog', { name: 'Have you already paid?' }).getByRole('button', { name: 'Pay now' }).click();
  await checkout(page, 'Pay');
  await expect(page.getByRole('status').filter({ hasText: 'Paid' })).toBeVisible();
  await page.getByRole('button', { name: 'See what you owe' }).click();
  await due(page, pepperOrder.invoice).getByRole('button', { name: 'Pay now' }).click();
  await expect(page.getByRole('button', { name: 'Pay INR 6,60,000.00' })).toBeVisible();
});

test('who has seen that a payment went through can pay the rest at once', async ({ page, signIn, clock }) => {
  const payNow = () => due(page, pepperOrder.invoice).getByRole('button', { name: 'Pay now' }).click();
  const payRest = page.getByRole('button', { name: 'Pay INR 6,60,000.00' });
  await signIn('divya', LIST);
  await payNow();
  await page.getByLabel('How much?').fill('20000');
  const arrived = await loseCheckoutResponse(page);
  await page.getByRole('button', { name: 'Pay INR 20,000.00' }).click();
  await checkout(page, 'Pay, the bank confirms later');
  await arrived();
  // The phone closes the app.
  await page.goto(LIST);
  await payNow();
  await payRest.click();
  await page.getByRole('dialog', { name: 'Have you already paid?' }).getByRole('button', { name: 'I have paid' }).click();
  await expect(page.getByText('Your payment is under way')).toBeVisible();
  await clock.pass(60);
  await expect(page.getByRole('status').filter({ hasText: 'Paid' })).toBeVisible();
  await page.getByRole('button', { name: 'See what you owe' }).click();
  await payNow();
  await payRest.click();
  await expect(page.locator('iframe[title=Payment]')).toBeVisible();
});

test('before another advance payment, the user is told that an earlier one is being confirmed', async ({ page, signIn }) => {
  await signIn('divya', `/${routingURL.PaymentsPrefillPage}`);
  const pay = async (amount: string, text: string) => {
    await page.getByLabel('How much?').fill(amount);
    await page.getByRole('button', { name: `Pay ${text}` }).click();
  };
  const arrived = await loseCheckoutResponse(page);
  await pay('50000', 'INR 50,000.00');
  await checkout(page, 'Pay, the bank confirms later');
  await arrived();
  // The platform may have other words for “Initiated”.
  Object.assign(payments.all().at(-1)!, { status: 'Processing' });
  await page.goto(`/${routingURL.PaymentsPrefillPage}`);

  await pay('25000', 'INR 25,000.00');
  // Even who forgot that they had approved it doesn't pay twice.
  await page.getByRole('dialog', { name: 'Have you already paid?' }).getByRole('button', { name: 'Pay now' }).click();
  const okay = page.getByRole('dialog', { name: 'Your earlier transaction is being confirmed' }).getByRole('button', { name: 'Okay' });
  await expect(okay).toBeVisible();
  // The phone closes the app before the user has read it.
  await page.reload();
  await page.getByRole('button', { name: 'Pay INR 25,000.00' }).click();
  await okay.click();
  await expect(page.getByText('Your payment is under way')).toBeVisible();
  await expect(page.locator('iframe[title=Payment]')).toHaveCount(0);
});

test('who has not seen yet that an advance payment arrived is told so before the next one', async ({ page, signIn, clock }) => {
  const pay = async () => {
    await page.goto(`/${routingURL.PaymentsPrefillPage}`);
    await page.getByLabel('How much?').fill('25000');
    await page.getByRole('button', { name: 'Pay INR 25,000.00' }).click();
  };
  await signIn('divya');
  await pay();
  await checkout(page, 'Pay, the bank confirms later');
  await expect(page.getByText('Your payment is under way')).toBeVisible();
  // The phone closes the app.
  await page.goto('/');
  await clock.pass(60);
  await pay();
  await page.getByRole('dialog', { name: 'Your earlier transaction went through' }).getByRole('button', { name: 'Okay' }).click();
  await expect(page.getByRole('status').filter({ hasText: 'Paid' })).toBeVisible();
  // The user wants to pay the same amount again.
  await pay();
  await expect(page.locator('iframe[title=Payment]')).toBeVisible();
});
