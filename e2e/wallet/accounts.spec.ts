import { workflowRoute } from '../../platform/endpoint';
import { files, SAMPLE_PDF } from '../../platform/files';
import { bankAccounts } from '../../platform/money/bank-accounts';
import { payments } from '../../platform/money/payments';
import { chilliOrder } from '../../platform/orders/sample-orders';
import { world } from '../../platform/world';
import { expect, leaveOut, loseResponse, pressBack, test } from '../fixture';
import { expectBalance, requestFor, tab } from './wallet';

test('a new bank account is preselected for withdrawals, and can be changed and deleted', async ({ page, signIn, look }) => {
  await signIn('meena', '/zoltra-pay/withdraw');
  await page.locator('app-withdrawn').getByRole('button', { name: 'Add bank account' }).click();
  const form = page.locator('app-add-account');
  const type = (label: string, text: string) => form.getByLabel(label, { exact: true }).fill(text);
  const add = form.getByRole('button', { name: 'Add bank account' });
  await type('Account number', '778800990000');
  await page.keyboard.press('Enter');
  await expect(form.getByLabel('Account number once more')).toBeFocused();
  await expect(form.getByRole('alert')).toHaveCount(0);
  await type('Account number once more', '77880099000');
  await type('IFSC', 'tcbk0000902');
  await type('Bank', 'Tirupur Cotton Bank');
  await type('Name of the account holder', 'Kaveri Agro Exports');
  await add.click();
  await expect(form.getByText('The two numbers differ')).toBeVisible();
  await type('Account number once more', '778800990000');
  await add.click();
  await expect(form.getByRole('alert')).toContainText('The bank does not know this account');
  await type('Account number', '778800991234');
  await type('Account number once more', '778800991234');
  await look('wallet-add-account');
  await pressBack(page);
  await page.getByRole('dialog').getByRole('button', { name: 'No' }).click();
  await add.click();
  await page.getByRole('dialog', { name: 'Bank account added' }).getByRole('button', { name: 'Okay' }).click();
  await expect(page.locator('app-withdrawn .account')).toContainText('778800991234');

  await page.goto('/zoltra-pay/bank-account');
  await page.getByRole('button', { name: 'Tirupur Cotton Bank' }).click();
  const account = page.locator('app-bank-account-details');
  await expect(account).toContainText('TCBK0000902');
  await account.getByRole('button', { name: 'Delete this bank account' }).click();
  // The account shows as deleted, even though the response is lost.
  await loseResponse(page, '**/run/delete-bank-account');
  await page.getByRole('dialog', { name: 'Delete this bank account?' }).getByRole('button', { name: 'Delete' }).click();
  await expect(account).toHaveCount(0);
  await expect(page.getByText('Canara Coastal Bank')).toBeVisible();
  await expect(page.getByText('Tirupur Cotton Bank')).toHaveCount(0);

  // The platform decides which fields this form has.
  const known = bankAccounts.named('bankName', 'Noyyal Cooperative Bank');
  known.documents = [{ file: SAMPLE_PDF, type: 'documents' }];
  await page.goto(`/zoltra-pay/bank-account-detail/${known._id}`);
  await page.getByRole('button', { name: 'Change' }).click();
  const change = page.locator('app-international-add-bank-account');
  await expect(change.getByLabel('Account number')).toHaveValue(known.accountNumber);
  await change.getByLabel('Account number').clear();
  await change.getByRole('button', { name: 'Save' }).click();
  await expect(change.getByText('Fill this in')).toBeVisible();
  await change.getByLabel('Account number').fill(known.accountNumber);
  await change.getByRole('button', { name: 'Add a line' }).click();
  await change.getByLabel('Name', { exact: true }).fill('SWIFT');
  await change.getByLabel('Value', { exact: true }).fill('NCPBINBB');
  await change.getByLabel('Currency').selectOption('USD');
  await change.getByRole('button', { name: 'Save' }).click();
  await expect(change).toHaveCount(0);
  await expect(page.getByText('NCPBINBB')).toBeVisible();
  await expect(page.getByText(files.need(SAMPLE_PDF).file_name)).toBeVisible();
  await expect(page.getByText('USD')).toBeVisible();
});

test('the wallet’s account can be sent in a chat', async ({ page, signIn }) => {
  await signIn('bureau', '/zoltra-pay');
  await page.getByRole('button', { name: 'Share' }).click();
  await page.getByRole('button', { name: 'Share with chat' }).click();
  await page.locator('app-chat-list').getByRole('listitem').first().getByRole('button').click();
  await expect(page.getByRole('textbox', { name: 'Message' })).toHaveValue(/Account number: \d+/);
});

test('a request above the wallet’s balance leads to adding money, and Back returns to it', async ({ page, signIn, platform }) => {
  // More than the available balance, but less than the whole one.
  const requestPage = `/zoltra-pay/pay/${requestFor('Customs clearance')}`;
  platform.dev.set('payment', requestFor('Customs clearance'), { amount: 800000 });
  await signIn('meena', requestPage);
  await page.getByRole('button', { name: 'Pay INR 8,00,000.00' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Add money' }).click();
  await expect(page).toHaveURL('/zoltra-pay/wallet');
  await page.locator('app-your-wallet').getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL(requestPage);
});

test('a wallet with incomplete data shows the rest, and never a balance of zero', async ({ page, signIn }) => {
  const changeResponse = (call: string, change: (data: Record<string, never>) => object) =>
    page.route(call, async route => {
      const answer = await route.fetch();
      await route.fulfill({ response: answer, json: change((await answer.json()) as Record<string, never>) });
    });
  await changeResponse('**/balances', () => ({ data: { account_balance_response: { data: { amount: '792350.00' } } } }));
  await changeResponse('**/self-accounts', ({ data }) => ({ data: { toList: data['toList'] } }));
  await signIn('meena', '/zoltra-pay/virtual-account/detail');
  await expect(page.getByText('You can spend INR 7,92,350.00')).toBeVisible();
  await expect(page.getByText('We can’t show your balance right now')).toBeVisible();
  await page.goto('/zoltra-pay/bank-account');
  await expect(page.getByText('Canara Coastal Bank')).toBeVisible();
  await page.goto('/zoltra-pay/withdraw');
  await expect(page.getByText('Canara Coastal Bank')).toBeVisible();
  // Without the wallet's own account the app doesn't know where the money comes from.
  await expect(page.getByRole('button', { name: 'Withdraw', exact: true })).toBeDisabled();
  await page.goto('/zoltra-pay/wallet');
  await expect(page.getByRole('button', { name: 'Copy IFSC' })).toBeVisible();
  await page.route('**/balances', route => route.abort('connectionreset'));
  await page.goto('/zoltra-pay/virtual-account/detail');
  await expect(page.locator('.sum').getByRole('button', { name: 'Try again' })).toBeVisible();
  await expect(page.getByRole('button', { name: 'Choose and pay' })).toBeVisible();
});

test('a payment made outside the wallet waits for the seller’s confirmation, and a request can be declined', async ({ page, signIn }) => {
  await signIn('meena', '/zoltra-pay');
  await page.getByRole('button', { name: 'See all' }).click();
  // When a payment method doesn't load, the page says so instead of leaving it out.
  await page.route('**/featurePermission/record-payment', route => route.abort('connectionreset'), { times: 1 });
  await page.getByRole('button', { name: 'Invoice TAM/2612/88' }).click();
  await page.getByRole('alert').getByRole('button', { name: 'Try again' }).click();
  await page.getByRole('radio', { name: 'Paid already, outside the wallet' }).click();
  await page.getByRole('button', { name: 'Record payment' }).click();
  const form = page.locator('app-zoltra-pay-record-payment');
  await form.locator('input[type=date]').fill(new Date().toISOString().slice(0, 10));
  await form.getByLabel('Amount').fill('400000');
  await form.getByLabel('How it was paid').selectOption('Bank transfer');
  // Payments through the app are recorded automatically, and refused here.
  await expect(form.getByRole('option', { name: 'Online payment' })).toHaveCount(0);
  await form.getByRole('button', { name: 'Record payment' }).click();
  await expect(page.getByText('Amount is grater than Total Amount')).toBeVisible();
  await form.getByLabel('Amount').fill('308000');
  await form.getByRole('button', { name: 'Record payment' }).click();
  await expect(page.getByText('Recorded Successfully')).toBeVisible();
  await expectBalance(page, '8,42,350.00');
  await expect(page.locator('li', { hasText: 'TAM/2612/88' })).toHaveCount(0);
  expect(payments.all().at(-1)).toMatchObject({ order: chilliOrder.id, channel: 'outside', amount: 308000, status: 'Initiated' });

  const request = page.locator('li', { hasText: 'Truck to Cochin port' });
  await request.getByRole('button', { name: 'Decline' }).click();
  const question = page.getByRole('dialog', { name: 'Decline INR 65,800.00 for Sahyadri Roadlines?' });
  await question.getByRole('button', { name: 'Decline' }).click();
  await expect(request).toHaveCount(0);
  await tab(page, 'Transactions').click();
  const first = page.locator('app-transaction-list app-movement').first();
  await expect(first).toContainText('Not paid');
});

test('a payment made outside the wallet is recorded only once, and not if the request was declined meanwhile', async ({
  page,
  signIn,
  platform,
}) => {
  test.slow();
  const form = page.locator('app-zoltra-pay-record-payment');
  const record = form.getByRole('button', { name: 'Record payment' });
  const fillIn = async () => {
    await page.getByRole('radio', { name: 'Paid already, outside the wallet' }).click();
    await page.getByRole('button', { name: 'Record payment' }).click();
    await form.locator('input[type=date]').fill(new Date().toISOString().slice(0, 10));
    await form.getByLabel('How it was paid').selectOption('Bank transfer');
  };
  const [clearance, truck] = [requestFor('Customs clearance'), requestFor('Truck')];
  await signIn('meena', `/zoltra-pay/pay/${clearance}`);
  await fillIn();
  await platform.dev.sendAs('meena', 'PATCH OMS/payment-requests', { id: Number(clearance), status: 'Declined' });
  await record.click();
  await expect(form.getByRole('alert')).toContainText('This request was declined already');

  // The payment is recorded, but the response is lost.
  await page.goto(`/zoltra-pay/pay/${truck}`);
  await fillIn();
  await loseResponse(page, '**/run/record-offline-payment');
  await record.click();
  await expect(form.getByRole('alert')).toContainText('the payment is recorded only once');
  await record.click();
  await expect(page.getByText('Recorded Successfully')).toBeVisible();
  expect(payments.filter(({ request }) => !!request)).toMatchObject([{ request: truck, amount: 65800 }]);
});

test('after a part was paid outside the wallet, the small rest can be recorded, too', async ({ page, signIn }) => {
  const form = page.locator('app-zoltra-pay-record-payment');
  const record = async () => {
    await page.getByRole('radio', { name: 'Paid already, outside the wallet' }).click();
    await page.getByRole('button', { name: 'Record payment' }).click();
    await form.locator('input[type=date]').fill(new Date().toISOString().slice(0, 10));
    await form.getByLabel('How it was paid').selectOption('Bank transfer');
  };
  await signIn('meena', `/zoltra-pay/pay/${requestFor('Truck')}`);
  await record();
  await form.getByLabel('Amount').fill('65799.50');
  // Not every service says of which kind a transaction is.
  await leaveOut(page, '**/cashTransactions?*', 'transactionRefType');
  await loseResponse(page, '**/run/record-offline-payment');
  await form.getByRole('button', { name: 'Record payment' }).click();
  await expect(form.getByRole('alert')).toContainText('the payment is recorded only once');

  await page.reload();
  await record();
  await expect(form.getByRole('status')).toContainText('INR 65,799.50, is already recorded');
  await expect(form.getByLabel('Amount')).toHaveValue(/^0\.50?$/);
  await form.getByRole('button', { name: 'Record payment' }).click();
  await expect(page.getByText('Recorded Successfully')).toBeVisible();
  expect(payments.filter(({ request }) => !!request)).toMatchObject([{ amount: 65799.5 }, { amount: 0.5 }]);
});

test('a business is asked whether it got a payment that was recorded without an order', async ({ page, signIn, platform, look }) => {
  const request = payments.find(p => p.status === 'Requested' && !p.order && !!p.receiver)!;
  const transactionDate = new Date(world.now()).toISOString().slice(0, 10);
  const input = { paymentId: request._id, amount: request.amount, transactionDate, paymentModeName: 'Cash' };
  await platform.dev.sendAs('meena', workflowRoute('record-offline-payment', 'PAYWF'), { input });
  await signIn('fathima', '/notifications');
  await page.getByRole('button', { name: /Payment to check/ }).click();
  await expect(page.getByText('Did you get INR 2,900.00 from Kaveri Agro Exports?')).toBeVisible();
  await look('payment-to-check-without-order');
  await page.getByRole('button', { name: 'Accept' }).click();
  await expect(page).toHaveURL('/notifications');
  expect(payments.all().at(-1)).toMatchObject({ request: request._id, status: 'Accepted' });
});

test('the balance shows even if the wallet’s phone number did not load, which is loaded before a code is sent', async ({
  page,
  signIn,
}) => {
  const PHONE = '**/organization/transaction-phone';
  await page.route(PHONE, route => route.abort('connectionreset'));
  await signIn('meena', `/zoltra-pay/pay/${requestFor('Truck')}`);
  await expect(page.getByText('You can spend INR 7,92,350.00')).toBeVisible();
  const pay = page.getByRole('button', { name: 'Pay INR 65,800.00' });
  await pay.click();
  await expect(page.getByText('The connection dropped')).toBeVisible();
  await page.unroute(PHONE);
  await pay.click();
  await expect(page.locator('app-code-dialog')).toContainText('the phone ending 0001');
});
