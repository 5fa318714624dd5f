import type { Page } from '@playwright/test';
import { routingURL } from '@app/services/routing-navigation.modal';
import { workflowRoute } from '../../platform/endpoint';
import { bankAccounts } from '../../platform/money/bank-accounts';
import { payments } from '../../platform/money/payments';
import { orders } from '../../platform/orders/orders';
import { chilliOrder, pepperOrder } from '../../platform/orders/sample-orders';
import { world } from '../../platform/world';
import { expect, HAMBURG, holdRequests, leaveOut, pressBack, test } from '../fixture';
import { confirm, expectBalance, requestFor, tab } from './wallet';

const WITHDRAWAL = '**/run/wallet-withdrawal';
const code = (page: Page) => page.locator('app-code-dialog');
const unknown = (page: Page) => page.locator('app-unknown');

/**
 * Cuts the connection during a request: if `isDone`, the platform has carried it out and only its response is lost. All later requests fail
 * until the returned function is called.
 */
async function loseConnection(page: Page, call: string, isDone: boolean): Promise<() => Promise<void>> {
  const ALL = /\/(pay|workflow|oms)\//;
  await page.route(
    call,
    async route => {
      if (isDone) await route.fetch();
      await page.route(ALL, read => read.abort('connectionreset'));
      await route.abort('connectionreset');
    },
    { times: 1 },
  );
  return () => page.unroute(ALL);
}

test('a withdrawal is made only once, despite a wrong code and a lost response', async ({ page, signIn, clock, look }) => {
  test.slow();
  await signIn('meena', '/zoltra-pay/withdraw');
  await expect(page.getByText('INR 50,000.00 more is already being sent.')).toBeVisible();
  await page.getByLabel('How much?').fill('800000');
  await page.getByRole('button', { name: 'Withdraw INR' }).click();
  await expect(page.getByText('You can withdraw at most INR 7,92,350.00.')).toBeVisible();
  await page.getByLabel('How much?').fill('1000.75');
  await page.getByRole('button', { name: 'Withdraw INR 1,000.75' }).click();
  await confirm(page, '111111');
  await expect(code(page).getByRole('alert').first()).toContainText('This code is not right');
  await clock.pass(31);
  await code(page).getByRole('button', { name: 'Send a new code' }).click();
  await expect(page.getByText('OTP Triggered Successfully')).toBeVisible();

  let connect = await loseConnection(page, WITHDRAWAL, true);
  await confirm(page);
  await expect(unknown(page)).toContainText('We are finding out whether your withdrawal went through');
  await expect(unknown(page)).toContainText('1,000.75');
  await look('wallet-unknown');
  // After closing this page, the user can't withdraw more until the outcome is known.
  await unknown(page).getByRole('button', { name: 'Close' }).click();
  await connect();
  await page.getByRole('button', { name: 'Withdraw INR 1,000.75' }).click();
  // The user may want a second withdrawal and must not take the earlier one for it.
  await expect(page.getByRole('dialog', { name: 'Your earlier transaction went through' })).toContainText(
    'No more money has been sent since.',
  );
  await page.getByRole('button', { name: 'Okay' }).click();
  const done = page.locator('app-withdrawal-successful');
  await expect(done).toContainText('INR 1,000.75');
  await done.getByRole('button', { name: 'See transactions' }).click();
  const detail = page.locator('app-transaction-details');
  await expect(detail).toContainText('On its way');
  await detail.getByRole('button', { name: 'Close' }).click();
  await expect(page.locator('app-transaction-list app-movement').filter({ hasText: '−1,000.75' })).toHaveCount(1);

  // A withdrawal that never reached the platform can be tried again.
  await page.goto('/zoltra-pay/withdraw');
  await page.getByLabel('How much?').fill('99');
  await page.getByRole('button', { name: 'Withdraw INR 99.00' }).click();
  connect = await loseConnection(page, WITHDRAWAL, false);
  await confirm(page);
  await expect(unknown(page)).toBeVisible();
  await connect();
  await clock.pass(36);
  await expect(code(page)).toContainText('It was not done. You can try again.');
  await confirm(page);
  await expect(done).toContainText('INR 99.00');

  // Once the money has arrived, history, balance and home agree.
  await clock.pass(25);
  await done.getByRole('button', { name: 'See transactions' }).click();
  await expect(detail).toContainText('Done');
  await detail.getByRole('button', { name: 'Close' }).click();
  await tab(page, 'Home').click();
  await expectBalance(page, '8,41,250.25');
  await expect(page.getByText('You can spend INR 7,91,250.25')).toBeVisible();
  await page.goto('/tabs/home');
  await expect(page.locator('app-home-money')).toContainText('8,41,250.25');
});

test('a payment is not cancelled after a gateway timeout while the platform still processes it', async ({ page, signIn, platform }) => {
  await signIn('meena', `/zoltra-pay/pay/${requestFor('Customs clearance')}`);
  await page.getByRole('button', { name: 'Pay INR' }).click();
  const transfer = workflowRoute('vemo-bank-transfer');
  let pay!: () => Promise<unknown>;
  await page.route('**/run/vemo-bank-transfer', route => {
    const body = route.request().postDataJSON() as object;
    pay = () => platform.dev.sendAs('meena', transfer, body);
    return route.fulfill({ status: 504, body: '<h1>504 Gateway Time-out</h1>' });
  });
  await confirm(page);
  await expect(unknown(page)).toContainText('We are finding out whether Mundra Clearing was paid');
  // Repeated taps on “Check again” don't cancel the payment either.
  const again = unknown(page).getByRole('button', { name: 'Check again' });
  for (let i = 0; i < 3; i++) {
    const looked = page.waitForResponse('**/payment-requests/details');
    await again.click();
    await looked;
  }
  await expect(again).toBeEnabled();
  await pay();
  await again.click();
  await expect(page.locator('app-payment-success-popup')).toBeVisible();
});

test('a withdrawal says whether it was made, even if the connection drops right after the response', async ({ page, context, signIn }) => {
  await signIn('meena', '/zoltra-pay/withdraw');
  await page.getByLabel('How much?').fill('1000');
  await page.getByRole('button', { name: 'Withdraw INR 1,000.00' }).click();
  await page.route(WITHDRAWAL, route => route.fulfill({ status: 500 }), { times: 1 });
  await confirm(page);
  await expect(code(page).getByRole('alert').filter({ hasText: 'No money has moved' })).toBeVisible();
  await page.route(WITHDRAWAL, async route => {
    const response = await route.fetch();
    await context.setOffline(true);
    await route.fulfill({ response });
  });
  await code(page).getByRole('button', { name: 'Withdraw' }).click();
  await expect(page.locator('app-withdrawal-successful')).toContainText('INR 1,000.00');
});

test('a withdrawal whose response was lost is found again after other payments and another login', async ({ page, signIn, platform }) => {
  // A service may give ids only to payment requests.
  await leaveOut(page, '**/cashTransactions?*', 'id');
  await signIn('meena', '/zoltra-pay/withdraw');
  await page.getByLabel('How much?').fill('1000');
  await page.getByRole('button', { name: 'Withdraw INR 1,000.00' }).click();
  const connect = await loseConnection(page, WITHDRAWAL, true);
  await confirm(page);
  await expect(unknown(page)).toBeVisible();
  await connect();
  // The user confirms something else with another code.
  await page.goto(`/zoltra-pay/pay/${requestFor('Customs clearance')}`);
  await page.getByRole('button', { name: 'Pay INR' }).click();
  await confirm(page);
  await expect(page.locator('app-payment-success-popup')).toBeVisible();
  // The withdrawal is also found after signing out and in again, as soon as the form opens.
  await page.goto('/menu');
  await page.getByRole('button', { name: 'Log out' }).click();
  await expect(page).toHaveURL('/landing');
  const session = Object.entries(platform.dev.signIn('meena'));
  await page.evaluate(entries => entries.forEach(([key, value]) => localStorage.setItem(key, value)), session);
  await page.goto('/zoltra-pay/withdraw');
  await page.getByRole('button', { name: 'Okay' }).click();
  await expect(page.locator('app-withdrawal-successful')).toContainText('INR 1,000.00');
  expect(payments.filter(({ account, amount }) => !!account && amount === 1000)).toHaveLength(1);
});

test('a payment request that a colleague has just paid is not paid again', async ({ phoneOf }) => {
  const clearance = requestFor('Customs clearance');
  const first = await phoneOf('meena', `/zoltra-pay/pay/${clearance}`);
  const second = await phoneOf('meena', `/zoltra-pay/pay/${clearance}`);
  for (const phone of [second, first]) {
    await phone.getByRole('button', { name: 'Pay INR' }).click();
    await expect(code(phone).getByRole('textbox', { name: 'Code' })).toBeVisible();
  }
  await confirm(first);
  await expect(first.locator('app-payment-success-popup')).toBeVisible();
  await confirm(second);
  await expect(code(second).getByText('This request was settled already')).toBeVisible();
  expect(payments.need(clearance).status).toBe('Accepted');
});

test('a request that a colleague has paid can no longer be paid once the phone wakes', async ({ page, signIn }) => {
  await signIn('meena', `/zoltra-pay/pay/${requestFor('Customs clearance')}`);
  await expect(page.getByRole('radio', { name: 'Paid already, outside the wallet' })).toBeVisible();
  Object.assign(payments.need(requestFor('Customs clearance')), { status: 'Accepted' });
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await expect(page.getByText('This request was paid')).toBeVisible();
  await expect(page.getByRole('button', { name: 'Pay INR' })).toHaveCount(0);
});

test('going back while a code is being requested does not open the code dialog later', async ({ page, signIn, platform }) => {
  await signIn('meena', '/zoltra-pay/virtual-account/detail');
  await page.getByRole('button', { name: 'Withdraw' }).click();
  await expect(page).toHaveURL('/zoltra-pay/withdraw');
  await page.reload();
  await page.getByLabel('How much?').fill('500');
  const releaseCode = platform.dev.hold(workflowRoute('withdrawal-otp-notification-service-config'));
  const codeRequest = page.waitForRequest('**/withdrawal-otp-notification-service-config');
  await page.getByRole('button', { name: 'Withdraw INR 500.00' }).click();
  await codeRequest;
  // Only the previous page is delayed.
  const release = await holdRequests(page, '**/chunk-*.js', 1);
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL('/zoltra-pay/virtual-account/detail');
  const answered = page.waitForResponse('**/withdrawal-otp-notification-service-config');
  releaseCode();
  await answered;
  release();
  await expect(tab(page, 'Home')).toBeVisible();
  await expect(code(page)).toHaveCount(0);
});

test('a withdrawal sends the exact amount to the chosen account, and clears the form', async ({ phoneOf }) => {
  // This phone has a decimal comma.
  const page = await phoneOf('meena', '/zoltra-pay/withdraw', HAMBURG);
  const withdraw = page.locator('app-withdrawn');
  const chosen = bankAccounts.named('bankName', 'Noyyal Cooperative Bank');
  await withdraw.getByRole('button', { name: 'Canara Coastal Bank' }).click();
  await page.getByRole('radio', { name: 'Noyyal Cooperative Bank' }).click();
  await expect(withdraw.locator('.account')).toContainText('Noyyal Cooperative Bank');
  await page.getByLabel('How much?').pressSequentially('1.234,505');
  // The phone closes the app meanwhile.
  await page.reload();
  await expect(withdraw.locator('.account')).toContainText('Noyyal Cooperative Bank');
  await withdraw.getByRole('button', { name: 'Withdraw INR 1,234.51' }).click();
  await expect(code(page)).toContainText('Noyyal Cooperative Bank, account ending 3316');
  await confirm(page);
  const done = page.locator('app-withdrawal-successful');
  await expect(done).toContainText('00471100083316');
  await expect(done).toContainText('INR 1,234.51');
  expect(payments.all().at(-1)).toMatchObject({ account: chosen._id, amount: 1234.51 });
  await pressBack(page);
  await expect(done).toHaveCount(0);
  await expect(page.getByLabel('How much?')).toHaveValue('');
  await expect(withdraw.getByText('INR 51,234.51 more is already being sent.')).toBeVisible();
});

test('after a withdrawal neither the wallet nor the home shows the old balance', async ({ page, signIn, platform }) => {
  const before = page.getByText('You can spend INR 7,92,350.00');
  const onHome = page.locator('app-home-money').getByRole('button', { name: 'Wallet' });
  const otherStep = page.locator('app-home-checks').getByRole('button', { name: 'Ship the goods' });
  await signIn('meena');
  await expect(otherStep).toBeVisible();
  await onHome.click();
  await expect(before).toBeVisible();
  await page.getByRole('button', { name: 'Withdraw', exact: true }).click();
  await page.getByLabel('How much?').fill('350');
  await page.getByRole('button', { name: 'Withdraw INR 350.00' }).click();
  const release = await holdRequests(page, '**/balances');
  await confirm(page);
  await page.getByRole('button', { name: 'See transactions' }).click();
  await page.locator('app-transaction-details').getByRole('button', { name: 'Close' }).click();
  await tab(page, 'Home').click();
  await expect(page.getByRole('button', { name: 'Choose and pay' })).toBeVisible();
  await expect(before).toHaveCount(0);
  release();
  await expect(page.getByText('You can spend INR 7,92,000.00')).toBeVisible();

  const releaseBalance = platform.dev.hold('GET LMS/lending-limit/financial-meta-data');
  await page.getByRole('button', { name: 'Back' }).click();
  await expect(page.locator('app-home-money')).toBeVisible();
  await expect(onHome).toHaveCount(0);
  await expect(otherStep).toBeVisible();
  // The old balance doesn't show either when the app restarts before the home has loaded the new one.
  const releaseBalanceAfterReload = platform.dev.hold('GET LMS/lending-limit/financial-meta-data');
  await page.reload();
  await expect(page.locator('app-home-money')).toBeVisible();
  await expect(onHome).toHaveCount(0);
  releaseBalance();
  releaseBalanceAfterReload();
  await expect(onHome).toBeVisible();
});

test('several requests are paid at once, without one that was declined meanwhile', async ({ page, signIn, platform, look }) => {
  let isDown = true;
  await page.route('**/cashTransactions?*', route => (isDown ? route.abort('connectionreset') : route.continue()));
  await signIn('meena', '/zoltra-pay');
  // The wallet works without its list of recent transactions.
  await expect(page.getByRole('alert')).toContainText('This did not load');
  isDown = false;
  await page.getByRole('alert').getByRole('button', { name: 'Try again' }).click();
  await expect(page.locator('app-virtual-account-detail app-movement')).toContainText('Canara Coastal Bank');
  await expect(page.getByText(/23 payment requests, the first due (today|tomorrow)/)).toBeVisible();
  await page.getByRole('button', { name: 'Choose and pay' }).click();
  const list = page.locator('app-bulk-payments-list');
  // A business without an account here can't be paid from a wallet.
  const porters = list.getByRole('checkbox', { name: 'Porters of the old market' });
  await expect(porters).toContainText('Pay outside the app, then record it');
  await expect(porters).toBeDisabled();
  for (const what of ['Truck to Cochin port', 'Invoice TAM/2612/88', 'Customs clearance'])
    await list.getByRole('checkbox', { name: what }).click();
  await list.getByRole('button', { name: 'Continue with 3, INR 4,86,200.00' }).click();
  const details = page.locator('app-bulk-payments-details');
  await expect(details).toContainText('4,86,200.00');
  // One request is settled from another phone while this page is open.
  await platform.dev.sendAs('meena', 'PATCH OMS/payment-requests', { id: Number(requestFor('Customs clearance')), status: 'Declined' });
  await details.getByRole('button', { name: 'Pay INR 4,86,200.00' }).click();
  await expect(details.getByRole('alert')).toContainText('The requests have changed');
  await expect(details).toContainText('No longer to be paid');
  await look('wallet-bulk-gone');
  await details.getByRole('button', { name: 'Pay INR 3,73,800.00' }).click();
  await expect(code(page)).toContainText('for 2 requests');
  await look('wallet-bulk-code');
  await confirm(page);
  await page.getByRole('button', { name: 'See transactions' }).click();
  await tab(page, 'Home').click();
  await expectBalance(page, '4,68,550.00');
  await expect(page.getByText('20 payment requests')).toBeVisible();
  // The settled requests were ticked, but can't be chosen any more.
  await page.getByRole('button', { name: 'Choose and pay' }).click();
  await expect(list.getByRole('button', { name: 'Choose what you want to pay' })).toBeDisabled();
});

test('a request that was just paid cannot be chosen again, even if the list does not reload', async ({ page, signIn }) => {
  await signIn('meena', '/zoltra-pay/bulk-payments');
  const list = page.locator('app-bulk-payments-list');
  const paid = list.getByRole('checkbox', { name: 'Truck to Cochin port' });
  await paid.click();
  await list.getByRole('button', { name: 'Continue with 1' }).click();
  await page.locator('app-bulk-payments-details').getByRole('button', { name: 'Pay INR' }).click();
  await confirm(page);
  await expect(page.locator('app-payment-success-popup')).toBeVisible();
  await page.route('**/payment-requests/list', () => undefined);
  await pressBack(page);
  await expect(page.locator('app-payment-success-popup')).toHaveCount(0);
  await pressBack(page);
  await expect(list).toBeVisible();
  await expect(paid).toHaveCount(0);
});

test('the wallet’s payment requests do not move when the last transaction loads late', async ({ page, signIn }) => {
  const release = await holdRequests(page, '**/cashTransactions?*', 1);
  const listed = page.waitForResponse('**/payment-requests/list');
  await signIn('meena', '/zoltra-pay/virtual-account/detail');
  const transactionsAbove = page
    .getByRole('button', { name: 'Choose and pay' })
    .waitFor()
    .then(() => page.locator('app-virtual-account-detail app-movement').count());
  await listed;
  await expect(page.getByText('You can spend INR 7,92,350.00')).toBeVisible();
  release();
  expect(await transactionsAbove).toBe(1);
});

test('payees without an account cannot be paid from the wallet, alone or together with others', async ({ page, signIn }) => {
  const porters = payments.find(({ outsider }) => !!outsider && !outsider.systemUserId && outsider.name.startsWith('Porters'))!;
  const words = 'Porters of the old market has no account here and can’t be paid from the wallet. Pay outside the app, then record it.';
  await signIn('meena', `/zoltra-pay/pay/${porters._id}`);
  await expect(page.getByText(words)).toBeVisible();
  await expect(page.getByRole('button', { name: 'Pay INR 3,600.00' })).toBeDisabled();
  await page.goto(`/zoltra-pay/bulk-payment?0=${porters._id}&1=${requestFor('Customs clearance')}`);
  await expect(page.getByText(words)).toBeVisible();
  await page.getByRole('button', { name: 'Pay INR 1,12,400.00' }).click();
  await expect(code(page)).toContainText('for 1 request');
  await expect(code(page).getByRole('definition')).toContainText('1,12,400.00');
  await expect(code(page)).toContainText('Mundra Clearing');
});

test('a payment request shows an open dispute about its order', async ({ page, signIn, platform, look }) => {
  const disputeNotice = page.getByText('A dispute about this order is open');
  const { seller: by } = orders.need(chilliOrder.id);
  platform.dev.set('order', chilliOrder.id, { dispute: { by, at: world.at(-1, 'd') } });
  await signIn('meena', '/zoltra-pay/payment-requests');
  await expect(disputeNotice).toHaveCount(2);
  await look('wallet-requests-disputed');
  await page.goto(`/zoltra-pay/pay/${requestFor('Invoice TAM/2612/88')}`);
  await expect(disputeNotice).toBeVisible();
  await look('wallet-pay-disputed');
  platform.dev.set('order', pepperOrder.id, { dispute: { by, at: world.at(-1, 'd') } });
  await signIn('divya', '/payments');
  await expect(page.getByRole('listitem').filter({ hasText: pepperOrder.invoice })).toContainText('A dispute about this order is open');
  await look('payables-disputed');
});

test('money is added while the user approves it in the UPI app', async ({ page, signIn, clock, look }) => {
  await leaveOut(page, /\/cashTransactions\?|\/upi-collect-status$/, 'id');
  await signIn('meena', '/zoltra-pay/wallet');
  await page.getByRole('tab', { name: 'UPI' }).click();
  const id = page.getByLabel('From which UPI ID?');
  await id.fill('wrong@upi');
  await page.getByRole('button', { name: 'Check' }).click();
  await expect(page.getByText('No account belongs to this UPI ID')).toBeVisible();
  await id.fill('meena.ravi@noyyal');
  await page.getByRole('button', { name: 'Check' }).click();
  await expect(page.getByText('Meena Ravi', { exact: true })).toBeVisible();
  await id.fill('meena@noyyal');
  await page.getByLabel('How much?').fill('25000');
  await page.getByRole('button', { name: 'Add INR 25,000.00' }).click();
  await expect(page.getByText('Please Verify UPI ID')).toBeVisible();
  await page.getByRole('button', { name: 'Check' }).click();
  await expect(page.getByText('Meena', { exact: true })).toBeVisible();
  await page.getByRole('button', { name: 'Add INR 25,000.00' }).click();
  await expect(page.getByRole('heading', { name: 'Approve the request in your UPI app' })).toBeVisible();
  await look('wallet-upi');
  // Meanwhile the phone has closed this app.
  await page.goto('/zoltra-pay/wallet');
  await expect(page.getByText('25,000.00')).toBeVisible();
  // The phone stops the timers of an app in the background, here for longer than the request is valid.
  await clock.sleep(400);
  await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
  await page.getByRole('heading', { name: 'INR 25,000.00 was added' }).waitFor();
  await page.getByRole('button', { name: 'Okay' }).click();
  await expectBalance(page, '8,67,350.00');
  await page.getByRole('button', { name: 'Add money' }).click();
  await expect(page.getByText('Send it to this account')).toBeVisible();
});

test('a user who has paid from a UPI app is told that the money arrives by itself', async ({ page, signIn }) => {
  await signIn('meena', '/zoltra-pay/wallet');
  await page.getByRole('tab', { name: 'UPI' }).click();
  await page.getByLabel('How much?').fill('5000');
  // This browser has no UPI app, so the link fails.
  const opened = page.waitForEvent('requestfailed', request => /^upi:.*am=5000&/.test(request.url()));
  await page.getByRole('button', { name: 'Or pay from a UPI app on this phone' }).click();
  await opened;
  // Meanwhile the phone has closed this app.
  await page.reload();
  await page.getByRole('tab', { name: 'UPI' }).click();
  await expect(page.getByText('If you have sent INR 5,000.00 from your UPI app, it arrives by itself')).toBeVisible();
});

test('a UPI request that nobody approves ends after five minutes, and Back does not lead in a circle', async ({
  page,
  signIn,
  clock,
  platform,
}) => {
  await signIn('meena', '/zoltra-pay/wallet');
  await page.getByRole('tab', { name: 'UPI' }).click();
  await page.getByLabel('From which UPI ID?').fill('slow@noyyal');
  await page.getByRole('button', { name: 'Check' }).click();
  await expect(page.getByText('Slow', { exact: true })).toBeVisible();
  await page.getByLabel('How much?').fill('500');
  // The phone closes the app before the response arrives. The app must neither send the request again nor claim that it was sent.
  platform.dev.hold(workflowRoute('upi-collect-request', 'PAYWF'));
  const sent = page.waitForRequest('**/run/upi-collect-request');
  await page.getByRole('button', { name: 'Add INR 500.00' }).click();
  await sent;
  await page.goto('/zoltra-pay/wallet');
  await expect(page.getByText('Check whether the request is in your UPI app')).toBeVisible();
  await clock.pass(301);
  const over = page.getByRole('heading', { name: 'Nobody has approved the request yet' });
  await expect(over).toBeVisible();
  await page.goBack();
  await expect(page.getByText('Check whether the request is in your UPI app')).toBeVisible();
  await clock.pass(10);
  await expect(over).toBeHidden();
  await page.getByRole('button', { name: 'Back to the wallet' }).click();
  await expectBalance(page, '8,42,350.00');

  await page.goto(`/${routingURL.TransactionFailedPage}`);
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByLabel('From which UPI ID?')).toHaveValue('slow@noyyal');
  await expect(page.getByRole('button', { name: 'Add INR 500.00' })).toBeVisible();
});

test('money that was added earlier is not mistaken for a request that was never sent', async ({ page, signIn, clock }) => {
  const add = async () => {
    await page.getByRole('tab', { name: 'UPI' }).click();
    await page.getByLabel('From which UPI ID?').fill('meena@noyyal');
    await page.getByRole('button', { name: 'Check' }).click();
    await expect(page.getByText('Meena', { exact: true })).toBeVisible();
    await page.getByLabel('How much?').fill('500');
    await page.getByRole('button', { name: 'Add INR 500.00' }).click();
  };
  await signIn('meena', '/zoltra-pay/wallet');
  await add();
  await expect(page).toHaveURL(/upi-waiting/);
  await clock.pass(10);
  const added = page.getByRole('heading', { name: 'INR 500.00 was added' });
  await expect(added).toBeVisible();
  await expect(page.locator('app-upi-waiting-payment-page')).toHaveCount(0);
  await page.goto('/zoltra-pay/wallet');
  await page.route('**/run/upi-collect-request', route => route.abort('connectionreset'), { times: 1 });
  await add();
  await expect(page.getByText('Check whether the request is in your UPI app')).toBeVisible();
  const statusResponse = page.waitForResponse('**/run/upi-collect-status');
  await clock.pass(10);
  await statusResponse;
  await clock.pass(301);
  await expect(page.getByRole('heading', { name: 'Nobody has approved the request yet' })).toBeVisible();
  await expect(added).toHaveCount(0);
});

test('a new transaction opens only once, even if the list loads slowly', async ({ page, signIn }) => {
  await signIn('meena', '/zoltra-pay/virtual-account/detail');
  await page.getByRole('button', { name: 'Withdraw', exact: true }).click();
  await page.getByLabel('How much?').fill('77');
  await page.reload();
  await page.getByRole('button', { name: 'Withdraw INR 77.00' }).click();
  await confirm(page);
  const detail = page.locator('app-transaction-details');
  const see = page.locator('app-withdrawal-successful').getByRole('button', { name: 'See transactions' });
  // The withdrawal itself also loads the list, so this waits for that before it counts.
  await expect(see).toBeVisible();
  const loads: string[] = [];
  page.on('request', request => request.url().includes('/cashTransactions?') && loads.push(request.url()));
  await see.click();
  await expect(detail).toContainText('77.00');
  await detail.getByRole('button', { name: 'Close' }).click();
  await expect(detail).toHaveCount(0);
  await page.waitForLoadState('networkidle');
  expect([loads.length, await detail.count()]).toEqual([1, 0]);

  // A tap on the transaction on the wallet's home opens it again.
  await tab(page, 'Home').click();
  await page.locator('app-virtual-account-detail').getByRole('button', { name: '77.00' }).click();
  await expect(detail).toContainText('77.00');
});

test('a payment that was recorded by mistake can be taken back', async ({ page, signIn, platform }) => {
  const { _id: paymentId } = payments.find(p => p.status === 'Requested' && !p.order && !!p.receiver)!;
  const input = { paymentId, amount: 1000, transactionDate: world.day(0), paymentModeName: 'Cash' };
  await platform.dev.sendAs('meena', workflowRoute('record-offline-payment', 'PAYWF'), { input });
  await signIn('meena', `/${routingURL.TransactionListPage}`);
  const movement = page.getByRole('button', { name: 'Wayanad Hill Produce 1,000.00' });
  await movement.click();
  await page.getByRole('button', { name: 'See the payment' }).click();
  await page.getByRole('button', { name: 'A mistake? Take it back' }).click();
  await expect(movement).toContainText('Not paid');
});

test('a link cannot ask the user to approve a payment that they have not requested', async ({ page, signIn }) => {
  // The sender of this link has a payment request waiting in the reader's UPI app, and wants the reader to approve it.
  await signIn('meena', '/zoltra-pay/upi-waiting?amount=99000&fromUser=1&toUser=1&timeStamp=2047-01-01 10:00:00');
  await expect(page.getByText('See the result under Transactions')).toBeVisible();
  await expect(page.getByText('99,000')).toHaveCount(0);
  await expect(page.getByText('UPI app')).toHaveCount(0);
  await page.getByRole('button', { name: 'Back to the wallet' }).click();
  await expectBalance(page, '8,42,350.00');
});

test('the wallet’s buttons do not move when the balance loads, even on a narrow phone', async ({ page, signIn, platform }) => {
  await page.setViewportSize({ width: 280, height: 640 });
  const releaseBalance = platform.dev.hold('GET VAN/:realm/:user/balances');
  await signIn('meena', '/zoltra-pay/virtual-account/detail');
  const withdraw = page.getByRole('button', { name: 'Withdraw', exact: true });
  const before = await withdraw.boundingBox();
  releaseBalance();
  await expect(page.getByText('You can spend INR 7,92,350.00')).toBeVisible();
  expect(await withdraw.boundingBox()).toEqual(before);
});
