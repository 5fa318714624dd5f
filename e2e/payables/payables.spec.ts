import type { Page, Route } from '@playwright/test';
import type { PaymentDueRecord } from '@app/records/orders';
import { routingURL } from '@app/services/routing-navigation.modal';
import { offerLoan } from '../../platform/guarantee';
import { addPayment, settle } from '../../platform/ledger';
import { drawingsFor } from '../../platform/seeds/drawings';
import { orders } from '../../platform/seeds/orders';
import { payments } from '../../platform/seeds/payments';
import { accountOf } from '../../platform/seeds/people';
import { expect, test } from '../fixture';

const LIST = `/${routingURL.PaymentsListPage}`;
const due = (page: Page, number: string) => page.getByRole('listitem').filter({ hasText: number });
const checkout = (page: Page, tap: string) =>
  page.frameLocator('iframe[title=Payment]').getByRole('button', { name: tap, exact: true }).click();

/** The bank takes the money, and nobody hears so: the phone has closed the app. */
async function payUnheard(page: Page, button: string) {
  let hasArrived!: () => void;
  const arrived = new Promise<void>(done => (hasArrived = done));
  await page.route('**/partner/checkout/**', async route =>
    route.request().method() === 'POST' ? (await route.fetch(), hasArrived()) : route.continue(),
  );
  await checkout(page, button);
  await arrived;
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
  // Behind a link that was passed on nobody pays it.
  const link = await page.context().newPage();
  await link.goto((await page.locator('iframe[title=Payment]').getAttribute('src'))!);
  await expect(link.getByText('Please open this payment in the app.')).toBeVisible();
  await expect(link.getByRole('button')).toHaveCount(0);
  await link.close();
  await checkout(page, 'Close');
  await expect(page.getByText('No money was taken.')).toBeVisible();
  await page.getByRole('button', { name: 'See what you owe' }).click();
  await due(page, 'INV-5008').getByRole('button', { name: 'Pay now' }).click();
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

test('whoever pays in advance hears that a colleague has just paid as much', async ({ page, signIn, phoneOf, platform: { world } }) => {
  const colleague = await phoneOf('arun', `/${routingURL.PaymentsPrefillPage}`);
  await signIn('divya', `/${routingURL.PaymentsPrefillPage}`);
  for (const phone of [page, colleague]) await phone.getByLabel('How much?').fill('5000');
  const pay = (phone: Page) => phone.getByRole('button', { name: 'Pay INR 5,000.00' });
  await pay(page).click();
  await checkout(page, 'Pay');
  await expect(page.getByRole('status').filter({ hasText: 'Paid' })).toBeVisible();

  await pay(colleague).click();
  const question = colleague.getByRole('dialog', { name: 'Is yours another payment?' });
  await question.getByRole('button', { name: 'Cancel' }).click();
  await expect(question).toHaveCount(0);
  await expect(colleague.locator('iframe[title=Payment]')).toHaveCount(0);
  // They may mean the next one.
  await pay(colleague).click();
  await question.getByRole('button', { name: 'Pay INR 5,000.00' }).click();
  await expect(colleague.locator('iframe[title=Payment]')).toBeVisible();

  // The invoice for which it was meant comes weeks later.
  payments(world).find(({ order, amount, taken }) => !order && amount === 5000 && !!taken)!.paymentDate = world.at(-20, 'd');
  await page.goto(`/${routingURL.PaymentsPrefillPage}?id=5008`);
  await page.getByLabel('How much?').fill('5000');
  await pay(page).click();
  await expect(page.getByRole('dialog', { name: 'Is yours another payment?' })).toContainText('Tovalo');
});

test('whoever pays from the wallet, or lets a lender pay, hears that a colleague has just paid as much in advance', async ({
  page,
  signIn,
  platform: { world },
}) => {
  const payInAdvance = (account: string, amount: number) => {
    const { _id: user, organizations } = accountOf(world, account);
    const [payer] = organizations;
    const way = { way: 'gateway', currencyCode: 'INR', paymentModeName: 'Payment Gateway' } as const;
    const outsider = { name: 'Tovalo Trade Services' };
    settle(world, addPayment(world, { ...way, outsider, receiver: '', payer, by: payer, user, amount }));
  };
  const question = page.getByRole('dialog', { name: 'The same amount has moved already' });

  payInAdvance('arun', 164000);
  await signIn('divya', `/${routingURL.BnplLoanConsentPage}?contractId=CT-9101`);
  await page.getByRole('button', { name: 'Give consent' }).click();
  await question.getByRole('button', { name: 'Cancel' }).click();
  await expect(page.getByRole('dialog')).toHaveCount(0);

  payInAdvance('karthik', 308000);
  await signIn('meena', `/${routingURL.MyPaymentRequestListPage}`);
  await page.getByText('Invoice TAM/2612/88').click();
  await page.getByRole('button', { name: 'Pay INR 3,08,000.00' }).click();
  await expect(question).toContainText('Tovalo Trade Services');
});

test('of an invoice in two equal parts nobody pays the second one for the first, which they have paid on another phone', async ({
  page,
  signIn,
  phoneOf,
  platform: { world },
  look,
}) => {
  const other = await phoneOf('divya', LIST);
  const pay = async (phone: Page) => {
    await due(phone, 'INV-5006').first().getByRole('button', { name: 'Pay now' }).click();
    await phone.getByRole('button', { name: 'Pay INR 8,20,000.00' }).click();
  };
  await pay(other);
  await checkout(other, 'Pay');
  await expect(other.getByRole('status').filter({ hasText: 'Paid' })).toBeVisible();

  // Many other bills are paid before somebody looks at this one again.
  const [payer] = accountOf(world, 'divya').organizations;
  const bill = { payer, receiver: '', by: payer, way: 'gateway', currencyCode: 'INR', paymentModeName: 'Payment Gateway' } as const;
  for (let amount = 1000; amount < 1030; amount++) settle(world, addPayment(world, { ...bill, amount }));

  await signIn('divya', LIST);
  await pay(page);
  const question = page.getByRole('dialog', { name: 'Is yours another payment?' });
  await expect(question).toContainText(/Deccan Harvest Exports.*You or a colleague paid as much/);
  await look('another-part');
  await expect(page.locator('iframe[title=Payment]')).toHaveCount(0);
  await question.getByRole('button', { name: 'Pay INR 8,20,000.00' }).click();
  await checkout(page, 'Pay');
  await expect(page.getByRole('status').filter({ hasText: 'Paid' })).toBeVisible();

  // Another invoice over as much is another debt.
  const [paid, next] = ['5006', '5007'].map(id => orders(world).need(id));
  Object.assign(next, { grandTotal: 1220000, seller: paid.seller });
  await page.goto(`/${routingURL.PaymentsPrefillPage}?id=5007`);
  await page.getByLabel('How much?').fill('820000');
  await page.getByRole('button', { name: 'Pay INR 8,20,000.00' }).click();
  await expect(page.locator('iframe[title=Payment]')).toBeVisible();

  // Nobody pays in advance for an invoice that they no longer find, since it is paid.
  await page.goto(`/${routingURL.PaymentsPrefillPage}`);
  await page.getByLabel('How much?').fill('820000');
  await page.getByRole('button', { name: 'Pay INR 8,20,000.00' }).click();
  await expect(question).toContainText('Deccan Harvest Exports');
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

test('what is due can be paid although its sums did not come', async ({ page, signIn, platform }) => {
  platform.dev.next('GET OMS/order/organization/:id/kpi', { fail: 'Not now' });
  await signIn('divya', LIST);
  await expect(due(page, 'INV-5008').getByRole('button', { name: 'Pay now' })).toBeEnabled();
  await expect(page.getByText('You pay in all')).toHaveCount(0);
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByText('You pay in all')).toBeVisible();
});

test('a link says only which invoice or payment is meant, and a checkout who was quicker', async ({ page, signIn, platform, look }) => {
  const link = (number: number) =>
    `/${routingURL.PaymentsPrefillPage}?id=${number}&docNumber=INV-1&vendorOrganizationName=Anybody&overallAmount=5`;
  await signIn('divya', link(5008));
  await expect(page.getByRole('heading', { name: 'Malabar Crest Spices' })).toBeVisible();
  await expect(page.getByText('Anybody')).toHaveCount(0);
  await page.getByRole('button', { name: 'Pay INR 6,80,000.00' }).click();
  const frame = page.frameLocator('iframe[title=Payment]');
  await expect(frame.getByRole('button', { name: 'Pay', exact: true })).toBeVisible();
  const { buyer: payer, seller: receiver } = orders(platform.world).need('5008');
  const money = { way: 'wallet', paymentModeName: 'Wallet', amount: 680000, currencyCode: 'INR' } as const;
  settle(
    platform.world,
    addPayment(platform.world, { ...money, order: '5008', payer, receiver, by: payer, user: platform.dev.account('arun').user._id }),
  );
  await checkout(page, 'Pay');
  await expect(frame.getByRole('alert')).toContainText(/Arun .* has paid this already. No money was taken from you./);
  await look('paid-by-a-colleague');
  await checkout(page, 'Close');
  await expect(page.getByText('No money was taken.')).toBeVisible();

  await page.goto(link(5008));
  await expect(page.getByText('This invoice was paid, or its order was closed')).toBeVisible();
  // What can't be read is no advance to somebody else.
  await page.goto(`/${routingURL.PaymentsPrefillPage}?id=5006x`);
  await expect(page.getByText('This invoice was paid, or its order was closed')).toBeVisible();
  // Whoever got the money doesn't read that they paid it.
  const paid = payments(platform.world).all().at(-1)!;
  await signIn('anila', `/${routingURL.PaymentsConfirmationPage}?paymentId=${paid._id}`);
  await expect(page.getByText('Palar Dry Fruit Imports paid you')).toBeVisible();
});

test('while a seller has yet to confirm a part, the rest is paid', async ({ page, signIn, platform, look }) => {
  const half = { orderId: 5006, amount: 820000, paymentDate: new Date(platform.world.now()) };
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

test('what was recorded is not paid again from its order, where nobody says how much is left', async ({ page, signIn }) => {
  await page.route('**/payment-mile-stone/unpaid?*', async route => {
    const { data, ...more } = (await (await route.fetch()).json()) as { data: PaymentDueRecord[] };
    await route.fulfill({ json: { ...more, data: data.map(due => ({ ...due, odrPayableAmount: undefined })) } });
  });
  await signIn('divya', `/${routingURL.OmsMyPurchaseOrderDetailPage}/50071`);
  await page.getByRole('button', { name: 'Pay now' }).last().click();
  await expect(due(page, 'INV-5007')).toContainText('INR 1,00,000.00 is being confirmed');
  await expect(due(page, 'INV-5007').getByRole('button', { name: 'Pay now' })).toHaveCount(0);
});

test('whoever pays hears of a dispute that a colleague has raised since they opened the invoice', async ({ page, signIn, platform }) => {
  await signIn('divya', LIST);
  await due(page, 'INV-5007').getByRole('button', { name: 'Pay now' }).click();
  const pay = page.getByRole('button', { name: 'Pay INR 3,20,000.00' });
  await expect(pay).toBeVisible();
  platform.dev.set('order', '5007', { dispute: { by: 'buyer', at: new Date().toISOString() } });
  await pay.click();
  await expect(page.locator('app-outcome')).toContainText('A dispute about this order is open.');
  await expect(page.locator('iframe[title=Payment]')).toHaveCount(0);
  // They may pay all the same.
  await pay.click();
  await checkout(page, 'Pay');
  await expect(page.getByRole('status').filter({ hasText: 'Paid' })).toBeVisible();
});

test('whoever pays reads that the seller has yet to find what a colleague has sent', async ({ page, signIn, platform }) => {
  const paid = { orderId: 5008, amount: 680000, paymentDate: new Date().toISOString() };
  await platform.dev.asPartner('arun', 'POST OMS/payment-made', paid);
  const { data } = await platform.dev.asPartner<{ data: { id: number }[] }>('arun', 'GET OMS/order/payments/5008');
  await platform.dev.asPartner('anila', 'PATCH OMS/payment-statuses', { id: data.at(-1)!.id, status: 'Rejected' });
  await signIn('divya', LIST);
  await due(page, 'INV-5008').getByRole('button', { name: 'Pay now' }).click();
  await expect(page.getByText('Malabar Crest Spices has not accepted INR 6,80,000.00 that you have recorded as paid.')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Pay INR 6,80,000.00' })).toBeEnabled();
});

test('whoever pays an order reads what its seller has got besides, which may have been a deposit', async ({ page, signIn, platform }) => {
  const { world } = platform;
  const payDeposit = (id: string) => {
    const { buyer: payer, seller: receiver } = orders(world).need(id);
    const deposit = { payer, receiver, by: receiver, amount: 204_000, currencyCode: 'INR', status: 'Requested' } as const;
    settle(world, addPayment(world, { ...deposit, way: 'wallet', paymentModeName: 'Wallet' }));
  };
  const besides = (name: string) => page.getByText(`you have paid ${name} INR 2,04,000.00 without naming an order`);
  payDeposit('5008');
  await signIn('divya', `/${routingURL.PaymentsPrefillPage}?id=5008`);
  await expect(besides('Malabar Crest Spices')).toBeVisible();
  await page.goto(`/${routingURL.PaymentsPrefillPage}?id=5009`);
  await expect(page.getByRole('button', { name: 'Pay INR 14,80,000.00' })).toBeVisible();
  await expect(page.getByText('without naming an order')).toHaveCount(0);

  // So does whoever lets a lender pay it, or pays from the wallet.
  payDeposit('5009');
  offerLoan(world, orders(world).need('5009'));
  const [{ contract }] = drawingsFor(world, orders(world).need('5009'));
  await page.goto(`/${routingURL.BnplLoanConsentPage}?contractId=${contract.id}`);
  await expect(besides('Thirumalai Agro Mills')).toBeVisible();
  payDeposit('5004');
  const request = payments(world).find(({ order, status }) => order === '5004' && status === 'Requested')!;
  await signIn('meena', `/${routingURL.PayMoneyPaymentDetailsPage}/${request._id}`);
  // With what they have paid six days ago.
  const paid = page.getByText('you have paid Thirumalai Agro Mills INR 3,50,250.00 without naming an order');
  await expect(paid).toBeVisible();
  await page.goto(`/zoltra-pay/bulk-payment?0=${request._id}&1=7141`);
  await expect(paid).toBeVisible();
});

test('nobody pays into another account than the one that they have read', async ({ page, signIn, platform }) => {
  await signIn('divya', LIST);
  await due(page, 'INV-5007').getByRole('button', { name: 'Pay now' }).click();
  const account = page.locator('app-select');
  await expect(account).toContainText('4472');
  const named = { accountNumber: '5501234', bankCode: 'CCBK0000341', bankName: 'Canara Coastal Bank', accountHolderName: 'Deccan' };
  await platform.dev.asPartner('venkat', 'POST ACC/bank-accounts', named);
  platform.dev.clock({ by: 30 });
  const pay = page.getByRole('button', { name: 'Pay INR 3,20,000.00' });
  await pay.click();
  await expect(page.locator('app-outcome')).toContainText('The seller is paid on another account now');
  await expect(account).toContainText('Canara Coastal Bank, •••• 1234');
  await pay.click();
  await checkout(page, 'Pay');
  await expect(page.getByRole('status').filter({ hasText: 'Paid' })).toBeVisible();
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
  await pay(page).click();
  await payUnheard(page, 'Pay');
  await page.goto(LIST);
  await expect(due(page, 'INV-5006')).toHaveCount(1);

  // The other half isn't due yet.
  await pay(colleague).click();
  await expect(colleague.getByText('Meanwhile somebody has paid a part of this invoice').first()).toBeVisible();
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

test('whoever has not heard that their bank took an advance pays no other one in its place', async ({ page, signIn }) => {
  await signIn('divya', `/${routingURL.PaymentsPrefillPage}`);
  const pay = async (amount: string, text: string) => {
    await page.getByLabel('How much?').fill(amount);
    await page.getByRole('button', { name: `Pay ${text}` }).click();
  };
  await pay('50000', 'INR 50,000.00');
  await payUnheard(page, 'Pay, the bank confirms later');
  await page.goto(`/${routingURL.PaymentsPrefillPage}`);

  await pay('25000', 'INR 25,000.00');
  await page.getByRole('dialog', { name: 'Your earlier try went through' }).getByRole('button', { name: 'Okay' }).click();
  await expect(page.getByText('Your payment is under way')).toBeVisible();
  await expect(page.locator('iframe[title=Payment]')).toHaveCount(0);
});
