import type { Page, Route } from '@playwright/test';
import { routingURL } from '@app/services/routing-navigation.modal';
import { addPayment, settle } from '../../platform/money/ledger';
import { payments } from '../../platform/money/payments';
import { orders } from '../../platform/orders/orders';
import { world } from '../../platform/world';
import { expect, pressBack, test } from '../fixture';
import { detail, recordPayment } from '../orders/order';

const LIST = `/${routingURL.PaymentsListPage}`;
const due = (page: Page, number: string) => page.getByRole('listitem').filter({ hasText: number });
const checkout = (page: Page, tap: string) =>
  page.frameLocator('iframe[title=Payment]').getByRole('button', { name: tap, exact: true }).click();
/** The bank takes the next payment, and its page never hears so. Call this before the checkout opens, or it may be too late. */
async function paymentLost(page: Page): Promise<() => Promise<void>> {
  let hasArrived!: () => void;
  const arrived = new Promise<void>(done => (hasArrived = done));
  await page.route('**/partner/checkout/**', async route =>
    route.request().method() === 'POST' ? (await route.fetch(), hasArrived()) : route.continue(),
  );
  return () => arrived;
}

test('a due is paid, in part and in full, and never twice', async ({ page, signIn, look }) => {
  await signIn('divya', '/menu');
  await page.getByRole('button', { name: 'What you owe' }).click();
  await look('payables', 'whole');
  await due(page, 'INV-5008').getByRole('button', { name: 'Pay now' }).click();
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
  await expect(due(page, 'INV-5008')).toContainText('5,99,999.75');

  // Closed without paying, it can be paid at once.
  await due(page, 'INV-5008').getByRole('button', { name: 'Pay now' }).click();
  await page.getByRole('button', { name: 'Pay INR 5,99,999.75' }).click();
  await checkout(page, 'Close');
  await page.getByRole('button', { name: 'Pay INR 5,99,999.75' }).click();
  // The word of the app gets lost, but not the money.
  await page.route('**/repayments/action/**', route => route.abort('connectionreset'));
  await checkout(page, 'Pay');
  await expect(page.getByRole('status').filter({ hasText: 'Paid' })).toBeVisible();
  await page.getByRole('button', { name: 'See what you owe' }).click();
  await expect(due(page, 'INV-5009')).toBeVisible();
  await expect(due(page, 'INV-5008').filter({ visible: true })).toHaveCount(0);
  // No payment that is over lies on the way back.
  await page.goBack();
  await expect(page).toHaveURL('/menu');
});

test('a payment that the bank confirms later keeps its due, and an advance needs none', async ({ page, signIn, clock }) => {
  await signIn('divya', LIST);
  await due(page, 'INV-5009').getByRole('button', { name: 'Pay now' }).click();
  await page.getByRole('button', { name: 'Pay INR 14,80,000.00' }).click();
  // The first question what became of it is never answered, which must not hold the user.
  let questions = 0;
  await page.route('**/payment-received/*', route => (route.request().method() === 'GET' && !questions++ ? undefined : route.fallback()));
  await checkout(page, 'Pay, the bank confirms later');
  await expect(page.getByText('Your payment is under way')).toBeVisible();
  await clock.pass(32);
  await page.getByRole('button', { name: 'See what you owe' }).click();
  await expect(due(page, 'INV-5009')).toContainText('Being confirmed');
  await clock.pass(60);
  // The phone wakes, and the list knows that the bank has confirmed it.
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(due(page, 'INV-5009').filter({ visible: true })).toHaveCount(0);

  await page.getByRole('button', { name: 'Pay in advance' }).click();
  await page.getByLabel('How much?').fill('5000');
  await page.getByRole('button', { name: 'Pay INR 5,000.00' }).click();
  await checkout(page, 'Fail');
  await expect(page.getByText('No money was taken.')).toBeVisible();
  await page.getByRole('button', { name: 'See what you owe' }).click();
  await expect(due(page, 'INV-5006').first()).toBeVisible();
  await expect(due(page, 'INV-5009').filter({ visible: true })).toHaveCount(0);
});

test('a payment whose checkout never showed keeps no due', async ({ page, signIn, platform }) => {
  await signIn('divya', LIST);
  const payNow = due(page, 'INV-5008').getByRole('button', { name: 'Pay now' });
  const pay = page.getByRole('button', { name: 'Pay INR 6,80,000.00' });
  const back = page.locator('app-payment-prefill').getByRole('button', { name: 'Back' });
  // Whoever taps before the seller's account has come needn't tap twice. Gone back before it opens, it is called off.
  const account = platform.dev.hold('GET OMS/accounts');
  const opened = platform.dev.hold('POST OMS/payment-received');
  await payNow.click();
  await pay.click();
  const begun = page.waitForRequest(request => request.method() === 'POST' && request.url().endsWith('/payment-received'));
  account();
  await begun;
  await back.click();
  await expect(back).toHaveCount(0);
  const calledOff = page.waitForResponse(answer => answer.request().method() === 'PATCH');
  opened();
  await calledOff;
  await page.reload();
  await expect(payNow).toBeEnabled();
  await expect(page.locator('iframe[title=Payment]')).toHaveCount(0);

  // It was opened, but the answer got lost.
  const lose = (route: Route) => route.fetch().then(() => route.abort('connectionreset'));
  await page.route(/payment-received$/, lose, { times: 1 });
  await payNow.click();
  await pay.click();
  await expect(page.getByRole('alert').filter({ hasText: 'No money was taken' })).toBeVisible();
  await back.click();
  await expect(payNow).toBeEnabled();

  // The next one of the same amount shows, and keeps it.
  await payNow.click();
  await pay.click();
  await checkout(page, 'Pay, the bank confirms later');
  await expect(page.getByText('Your payment is under way')).toBeVisible();
  await page.goBack();
  await expect(due(page, 'INV-5008')).toContainText('Being confirmed');
});

test('a checkout that still loads when its user goes back is called off, and opens over no other page', async ({ page, signIn }) => {
  await signIn('divya', LIST);
  let load!: () => void;
  const isAllowed = new Promise<void>(done => (load = done));
  await page.route('**/checkout.js', async route => (await isAllowed, route.continue()), { times: 1 });
  await due(page, 'INV-5008').getByRole('button', { name: 'Pay now' }).click();
  const begun = page.waitForResponse(answer => answer.request().method() === 'POST' && answer.url().endsWith('/payment-received'));
  await page.getByRole('button', { name: 'Pay INR 6,80,000.00' }).click();
  await begun;
  const calledOff = page.waitForResponse(answer => answer.request().method() === 'PATCH');
  await page.locator('app-payment-prefill').getByRole('button', { name: 'Back' }).click();
  await calledOff;
  load();
  await expect.poll(() => page.evaluate(() => 'Razorpay' in window)).toBe(true);
  await expect(due(page, 'INV-5008').getByRole('button', { name: 'Pay now' })).toBeEnabled();
  await expect(page.locator('iframe[title=Payment]')).toHaveCount(0);
});

test('what is due can be paid before its sums come, and stays where it is', async ({ page, signIn, platform }) => {
  const answer = platform.dev.hold('GET OMS/order/organization/:id/kpi', { fail: 'Not now' });
  await signIn('divya', LIST);
  const payNow = due(page, 'INV-5008').getByRole('button', { name: 'Pay now' });
  await expect(payNow).toBeEnabled();
  const { y } = (await payNow.boundingBox())!;
  const stays = async () => expect((await payNow.boundingBox())!.y).toBeCloseTo(y, -1);
  answer();
  const again = page.getByRole('button', { name: 'Try again' });
  await expect(again).toBeVisible();
  await stays();
  await again.click();
  await expect(page.getByText('41,20,000.00')).toBeVisible();
  await stays();
});

test('a link says only which invoice or payment is meant, and a checkout that somebody was quicker', async ({
  page,
  signIn,
  platform,
  look,
}) => {
  const link = (number: number) =>
    `/${routingURL.PaymentsPrefillPage}?id=${number}&docNumber=INV-1&vendorOrganizationName=Anybody&overallAmount=5`;
  await signIn('divya', link(5008));
  await expect(page.getByRole('heading', { name: 'Malabar Crest Spices' })).toBeVisible();
  await expect(page.getByText('Anybody')).toHaveCount(0);
  await page.getByRole('button', { name: 'Pay INR 6,80,000.00' }).click();
  const frame = page.frameLocator('iframe[title=Payment]');
  await expect(frame.getByRole('button', { name: 'Pay', exact: true })).toBeVisible();
  const { buyer: payer, seller: receiver } = orders.need('5008');
  const money = { way: 'wallet', paymentModeName: 'Wallet', amount: 680000, currencyCode: 'INR' } as const;
  settle(addPayment({ ...money, kind: 'order', order: '5008', payer, receiver, user: platform.dev.account('arun').user._id }));
  await checkout(page, 'Pay');
  await expect(frame.getByRole('alert')).toContainText('This is paid already');
  await look('paid-by-a-colleague');
  await checkout(page, 'Close');
  await page.goto(link(5008));
  await expect(page.getByText('Nothing is left to pay of this invoice')).toBeVisible();
  // What can't be read is no advance to somebody else.
  await page.goto(`/${routingURL.PaymentsPrefillPage}?id=5006x`);
  await expect(page.getByText('Nothing is left to pay of this invoice')).toBeVisible();
  // Whoever got the money doesn't read that they paid it.
  const paid = payments.all().at(-1)!;
  await signIn('anila', `/${routingURL.PaymentsConfirmationPage}?paymentId=${paid._id}`);
  await expect(page.getByText('Palar Dry Fruit Imports paid you')).toBeVisible();
});

test('while a seller has yet to confirm a part, the rest is paid', async ({ page, signIn, platform, look }) => {
  const half = { orderId: 5006, amount: 820000, paymentDate: new Date(world.now()) };
  await platform.dev.asPartner('divya', 'POST OMS/payment-made', half);
  await signIn('divya', LIST);
  // The first half was paid, and only the second one can be.
  await expect(due(page, 'INV-5006').nth(1).getByRole('button', { name: 'Pay now' })).toBeVisible();
  await expect(due(page, 'INV-5006').getByRole('button', { name: 'Pay now' })).toHaveCount(1);
  await expect(due(page, 'INV-5007')).toContainText('INR 1,00,000.00 is being confirmed');
  await look('part-being-confirmed', 'whole');
  await due(page, 'INV-5007').getByRole('button', { name: 'Pay now' }).click();
  await page.getByRole('button', { name: 'Pay INR 3,20,000.00' }).click();
  await checkout(page, 'Pay');
  await expect(page.getByRole('status').filter({ hasText: 'Paid' })).toBeVisible();
  await page.getByRole('button', { name: 'See what you owe' }).click();
  await expect(due(page, 'INV-5007')).toContainText('INR 1,00,000.00');
  await expect(due(page, 'INV-5007').getByRole('button', { name: 'Pay now' })).toHaveCount(0);
});

test('an order is paid from its own page with one tap, unless something of it was recorded', async ({ page, signIn }) => {
  await signIn('divya', `/${routingURL.OmsMyPurchaseOrderDetailPage}/50081`);
  await detail(page).getByRole('button', { name: 'Pay now' }).click();
  await checkout(page, 'Close');
  await expect(page.getByLabel('How much?')).toHaveValue('6,80,000');
  await page.getByRole('button', { name: 'Pay INR 6,80,000.00' }).click();
  await checkout(page, 'Pay');
  await page.getByRole('button', { name: 'See the order' }).click();
  await expect(detail(page).getByText('Payment made')).toBeVisible();
  await detail(page).getByRole('tab', { name: 'Payments' }).click();
  await detail(page).getByRole('button', { name: 'INR 6,80,000.00' }).click();
  await expect(page.locator('app-oms-my-order-transaction-detail')).toContainText('Accepted');

  await page.goto(`/${routingURL.OmsMyPurchaseOrderDetailPage}/50071`);
  await page.getByRole('button', { name: 'Pay now' }).last().click();
  await expect(page.getByText('INR 1,00,000.00 is being confirmed')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Pay INR 3,20,000.00' })).toBeVisible();
});

test('the home no longer names what was just paid, even if it can’t ask what waits', async ({ page, signIn }) => {
  await signIn('divya');
  const home = page.locator('app-home-v1');
  const owed = home.getByText('Malabar Crest Spices expects INR 6,80,000.00');
  await owed.click();
  await detail(page).getByRole('button', { name: 'Pay now' }).click();
  await checkout(page, 'Pay');
  await expect(page.getByRole('status').filter({ hasText: 'Paid' })).toBeVisible();
  await page.route('**/get-notification-list*', route => route.abort('connectionreset'));
  await pressBack(page);
  await expect(detail(page).getByText('Payment made')).toBeVisible();
  await pressBack(page);
  await expect(home).toBeVisible();
  await expect(owed).toHaveCount(0);
});

test('where the terms speak of a part, the buyer says how much before the checkout opens', async ({ page, signIn, platform }) => {
  const { form } = orders.need('5008');
  form!.order_details = { ...form!.order_details, payment_terms: '30% in advance, 70% on arrival' };
  await signIn('divya', `/${routingURL.OmsMyPurchaseOrderDetailPage}/50081`);
  await detail(page).getByRole('button', { name: 'Pay now' }).click();
  await page.getByLabel('How much?').fill('204000');
  await page.getByRole('button', { name: 'Pay INR 2,04,000.00' }).click();
  await checkout(page, 'Pay');
  await expect(page.getByRole('button', { name: 'See the order' })).toBeVisible();
  // Back on the order nothing says that all is still due.
  const renewal = platform.dev.hold('GET OMS/order/purchase-orders/:id', { times: 2 });
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(detail(page).locator('app-skeleton').first()).toBeVisible();
  renewal();
  await expect(detail(page)).toContainText('4,76,000.00');
});

test('a wrong sum is taken back and recorded anew, and a mistaken yes waits for its answer again', async ({
  page,
  signIn,
  platform,
  look,
}) => {
  const takeBack = page.getByRole('button', { name: 'A mistake? Take it back' });
  await signIn('divya', `/${routingURL.OmsMyPurchaseOrderDetailPage}/50081`);
  await recordPayment(page, '68000');
  await detail(page).getByRole('button', { name: 'INR 68,000.00' }).click();
  await look('payment-recorded');
  await takeBack.click();
  await expect(detail(page).getByRole('button', { name: 'INR 68,000.00' })).toHaveCount(0);
  await recordPayment(page, '680000');
  await expect(detail(page).getByRole('button', { name: 'Record payment' })).toHaveCount(0);

  await signIn('anila', `/${routingURL.OmsMySalesOrderDetailPage}/50082`);
  const check = detail(page).getByRole('button', { name: 'Check the payment' });
  await check.click();
  const renewal = platform.dev.hold('GET OMS/order/sale-orders/:id', { times: 2 });
  await page.getByRole('button', { name: 'Accept' }).click();
  await expect(detail(page).locator('app-skeleton').first()).toBeVisible();
  renewal();
  await detail(page).getByRole('tab', { name: 'Payments' }).click();
  await detail(page).getByRole('button', { name: 'INR 6,80,000.00' }).click();
  await look('payment-accepted');
  await takeBack.click();
  await expect(check).toBeVisible();
});

test('a part that was paid meanwhile is not paid again, nor taken for the next one', async ({ page, signIn, phoneOf }) => {
  const part = (phone: Page) => due(phone, 'INV-5006').first().getByRole('button', { name: 'Pay now' });
  const pay = (phone: Page) => phone.getByRole('button', { name: 'Pay INR 8,20,000.00' });
  const colleague = await phoneOf('divya', LIST);
  await part(colleague).click();
  await expect(pay(colleague)).toBeVisible();

  // The bank takes the money, and the phone closes the app before it hears so.
  await signIn('divya', LIST);
  await part(page).click();
  const arrived = await paymentLost(page);
  await pay(page).click();
  await checkout(page, 'Pay');
  await arrived();
  await page.goto(LIST);
  await expect(due(page, 'INV-5006')).toHaveCount(1);

  // The other half isn't due yet.
  await pay(colleague).click();
  await expect(colleague.getByText('Somebody has paid a part of this invoice meanwhile.').first()).toBeVisible();
  await expect(colleague.getByLabel('How much?')).toHaveValue('');
  await expect(colleague.locator('iframe[title=Payment]')).toHaveCount(0);

  // Whoever means the other half hears that this was the first.
  await part(page).click();
  await pay(page).click();
  await expect(page.getByRole('dialog', { name: 'Your earlier try went through' })).toBeVisible();
  await page.getByRole('button', { name: 'Okay' }).click();
  await page.getByRole('button', { name: 'See what you owe' }).click();
  await expect(due(page, 'INV-5006').filter({ visible: true })).toHaveCount(1);
});

test('whoever closes a checkout that took the money without a word hears so, then or at the next try', async ({ page, signIn }) => {
  for (const isOffline of [false, true]) {
    const [number, sum] = isOffline ? ['INV-5009', 'INR 14,80,000.00'] : ['INV-5008', 'INR 6,80,000.00'];
    await signIn('divya', LIST);
    await due(page, number).getByRole('button', { name: 'Pay now' }).click();
    const arrived = await paymentLost(page);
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
    await page.getByRole('dialog', { name: 'Your earlier try went through' }).getByRole('button', { name: 'Okay' }).click();
    await expect(page.getByRole('status').filter({ hasText: 'Paid' })).toBeVisible();
  }
});

test('whoever has not heard that their bank took an advance pays no other one in its place', async ({ page, signIn }) => {
  await signIn('divya', `/${routingURL.PaymentsPrefillPage}`);
  const pay = async (amount: string, text: string) => {
    await page.getByLabel('How much?').fill(amount);
    await page.getByRole('button', { name: `Pay ${text}` }).click();
  };
  const arrived = await paymentLost(page);
  await pay('50000', 'INR 50,000.00');
  await checkout(page, 'Pay, the bank confirms later');
  await arrived();
  await page.goto(`/${routingURL.PaymentsPrefillPage}`);

  await pay('25000', 'INR 25,000.00');
  await page.getByRole('dialog', { name: 'Your earlier try went through' }).getByRole('button', { name: 'Okay' }).click();
  await expect(page.getByText('Your payment is under way')).toBeVisible();
  await expect(page.locator('iframe[title=Payment]')).toHaveCount(0);
});
