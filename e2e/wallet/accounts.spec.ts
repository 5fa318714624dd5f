import type { Page } from '@playwright/test';
import { run } from '../../platform/area';
import { addPayment } from '../../platform/ledger';
import { bankAccounts, confirmedAccounts } from '../../platform/seeds/bank-accounts';
import { directors } from '../../platform/seeds/directors';
import { orders } from '../../platform/seeds/orders';
import { payments } from '../../platform/seeds/payments';
import { expect, pressBack, test } from '../fixture';
import { confirm, expectBalance, tab } from './wallet';

test('a bank account that was added is the one to withdraw to, and can be changed and deleted', async ({ page, signIn, look }) => {
  await signIn('meena', '/zoltra-pay/withdraw');
  await page.locator('app-withdrawn').getByRole('button', { name: 'Add bank account' }).click();
  const form = page.locator('app-add-account');
  const type = (label: string, text: string) => form.getByLabel(label, { exact: true }).fill(text);
  const add = form.getByRole('button', { name: 'Add bank account' });
  await type('Account number', '778800990000');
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
  // It shows as deleted, though the answer gets lost.
  await page.route('**/run/delete-bank-account', route => route.fetch().then(() => route.abort('connectionreset')), { times: 1 });
  await page.getByRole('dialog', { name: 'Delete this bank account?' }).getByRole('button', { name: 'Delete' }).click();
  await expect(account).toHaveCount(0);
  await expect(page.getByText('Canara Coastal Bank')).toBeVisible();
  await expect(page.getByText('Tirupur Cotton Bank')).toHaveCount(0);

  // The platform decides which fields this form has.
  await page.goto('/zoltra-pay/bank-account-detail/7001');
  await page.getByRole('button', { name: 'Change' }).click();
  const change = page.locator('app-international-add-bank-account');
  await expect(change.getByLabel('Account number')).toHaveValue('50200041237719');
  await change.getByLabel('Account number').fill('50200041237720');
  await change.getByRole('button', { name: 'Add a line' }).click();
  await change.getByLabel('Name', { exact: true }).fill('SWIFT');
  await change.getByLabel('Value', { exact: true }).fill('CCBKINBB');
  await change.getByLabel('Currency').selectOption('USD');
  await change.getByRole('button', { name: 'Save' }).click();
  await expect(change).toHaveCount(0);
  await expect(page.getByText('CCBKINBB')).toBeVisible();
  await expect(page.getByText('USD')).toBeVisible();
  // Whoever withdraws money next reads that it isn't the number they know.
  await page.goto('/zoltra-pay/withdraw');
  const chosen = page.locator('app-withdrawn .account');
  await expect(chosen).toContainText('50200041237720');
  await expect(chosen).toContainText('Being checked');
});

test('whoever changes a bank account takes nothing back that a colleague has saved meanwhile', async ({ page, signIn, platform }) => {
  await signIn('meena', '/zoltra-pay/bank-account-detail/7001');
  await page.getByRole('button', { name: 'Change' }).click();
  const form = page.locator('app-international-add-bank-account');
  await form.getByRole('button', { name: 'Add a line' }).click();
  await form.getByLabel('Name', { exact: true }).fill('Branch');
  await form.getByLabel('Value', { exact: true }).fill('Erode');
  const { _id, accountNumber: _old, ...account } = bankAccounts(platform.world).need('7001');
  await platform.dev.asPartner('karthik', 'PATCH ACC/bank-accounts', { ...account, id: _id, accountNumber: '50200041237799' });
  const save = form.getByRole('button', { name: 'Save' });
  await save.click();
  await expect(form.getByRole('alert')).toContainText('A colleague has changed this meanwhile');
  await expect(form.getByLabel('Account number')).toHaveValue('50200041237799');
  await save.click();
  await expect(form).toHaveCount(0);
  await expect(page.getByText('Erode')).toBeVisible();
  await expect(page.getByText('50200041237799')).toBeVisible();
});

test('a wallet whose phone was that of somebody who has left goes on with that of whoever signs, and no other', async ({
  page,
  signIn,
  phoneOf,
  platform,
  look,
}) => {
  const { organization, user } = platform.dev.account('meena');
  organization!.organization_transaction_phone_number = undefined;
  user.user_phone_number = undefined;
  await signIn('meena', '/zoltra-pay/withdraw');
  const form = page.locator('app-withdrawn');
  await form.getByRole('textbox').fill('500');
  await form.getByRole('button', { name: /^Withdraw/ }).click();
  await page.getByRole('button', { name: 'Add your phone number' }).click();
  const own = page.locator('app-new-user-onboarding');
  await own.getByLabel('Phone number').fill('9000000777');
  await own.getByRole('button', { name: 'Continue' }).click();
  await own.getByLabel('code').fill('4072');
  const door = page.locator('app-phone-number-confirmation');
  await expect(door).toContainText('+91 9000000777');
  await expect(door.getByRole('button', { name: 'Change' })).toHaveCount(0);
  await look('wallet-next-phone');
  await door.getByRole('button', { name: 'Another phone by now? Get help' }).click();
  await expect(page.getByText('Write on WhatsApp')).toBeVisible();
  await pressBack(page);

  const colleague = await phoneOf('karthik', '/zoltra-pay/phone');
  await expect(colleague.getByText('before the person who signs for it confirms their phone')).toBeVisible();
  await expect(colleague.getByRole('button', { name: 'Send code' })).toHaveCount(0);

  await door.getByRole('button', { name: 'Send code' }).click();
  await confirm(page, 'Confirm', '4072');
  // Its terms were accepted when it was opened.
  await expect(page).toHaveURL('/zoltra-pay/withdraw');
  await expect(page.getByText('the phone ending 0777')).toBeVisible();
});

test('a request that the wallet can’t pay leads to adding money, and back to itself', async ({ page, signIn, platform }) => {
  // More than can be spent, and less than is there.
  platform.dev.set('payment', '7141', { amount: 800000 });
  await signIn('meena', '/zoltra-pay/pay/7141');
  await page.getByRole('button', { name: 'Pay INR 8,00,000.00' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'Add money' }).click();
  await expect(page).toHaveURL('/zoltra-pay/wallet');
  await page.locator('app-your-wallet').getByRole('button', { name: 'Back' }).click();
  await expect(page).toHaveURL('/zoltra-pay/pay/7141');
});

test('a wallet of which parts are unknown shows the rest, and no zero', async ({ page, signIn }) => {
  const leaveOut = (call: string, change: (data: Record<string, never>) => object) =>
    page.route(call, async route => {
      const answer = await route.fetch();
      await route.fulfill({ response: answer, json: change((await answer.json()) as Record<string, never>) });
    });
  await leaveOut('**/balances', () => ({ data: { account_balance_response: { data: { amount: '792350.00' } } } }));
  await leaveOut('**/self-accounts', ({ data }) => ({ data: { toList: data['toList'] } }));
  await signIn('meena', '/zoltra-pay/virtual-account/detail');
  await expect(page.getByText('You can spend INR 7,92,350.00')).toBeVisible();
  await expect(page.getByText('We can’t tell right now how much is there')).toBeVisible();
  await page.goto('/zoltra-pay/bank-account');
  await expect(page.getByText('Canara Coastal Bank')).toBeVisible();
  await page.goto('/zoltra-pay/withdraw');
  await expect(page.getByText('Canara Coastal Bank')).toBeVisible();
  // Without its own account nobody knows whence the money goes.
  await expect(page.getByRole('button', { name: 'Withdraw', exact: true })).toBeDisabled();
  await page.goto('/zoltra-pay/wallet');
  await expect(page.getByRole('alert').getByRole('button', { name: 'Try again' })).toBeVisible();
});

test('what was paid elsewhere waits for its seller, and what nobody owes is declined', async ({ page, signIn, platform }) => {
  await signIn('meena', '/zoltra-pay');
  await page.getByRole('button', { name: 'See all' }).click();
  // A way to pay doesn't vanish without a word.
  await page.route('**/featurePermission/record-payment', route => route.abort('connectionreset'), { times: 1 });
  await page.getByRole('button', { name: 'Invoice TAM/2612/88' }).click();
  await page.getByRole('alert').getByRole('button', { name: 'Try again' }).click();
  await page.getByRole('radio', { name: 'Paid already, outside the wallet' }).click();
  await page.getByRole('button', { name: 'Record payment' }).click();
  const form = page.locator('app-zoltra-pay-record-payment');
  await form.locator('input[type=date]').fill(new Date().toISOString().slice(0, 10));
  await form.getByLabel('Amount').fill('400000');
  await form.getByLabel('How it was paid').selectOption('Bank transfer');
  // What went through the app is on record by itself, and refused here.
  await expect(form.getByRole('option', { name: 'Online payment' })).toHaveCount(0);
  await form.getByRole('button', { name: 'Record payment' }).click();
  await expect(page.getByText('Amount is grater than Total Amount')).toBeVisible();
  await form.getByLabel('Amount').fill('308000');
  // A colleague has paid as much of this order at the gateway, which stands on the same bank statement.
  const { buyer: payer, seller: receiver } = orders(platform.world).need('5004');
  const paid = { payer, receiver, by: payer, way: 'gateway', status: 'Accepted', paymentModeName: 'Payment Gateway' } as const;
  addPayment(platform.world, { ...paid, order: '5004', amount: 308000, currencyCode: 'INR', settles: {} });
  await form.getByRole('button', { name: 'Record payment' }).click();
  const another = page.getByRole('dialog', { name: 'Is yours another payment?' });
  await another.getByRole('button', { name: 'Record another payment' }).click();
  await expect(page.getByText('Recorded Successfully')).toBeVisible();
  await expectBalance(page, '8,42,350.00');
  await expect(page.locator('li', { hasText: 'TAM/2612/88' })).toHaveCount(0);
  expect(payments(platform.world).all().at(-1)).toMatchObject({ order: '5004', way: 'outside', amount: 308000, status: 'Initiated' });

  const request = page.locator('li', { hasText: 'Truck to Cochin port' });
  await request.getByRole('button', { name: 'Decline' }).click();
  const question = page.getByRole('dialog', { name: 'Decline INR 65,800.00 for Sahyadri Roadlines?' });
  await question.getByRole('button', { name: 'Decline' }).click();
  await expect(request).toHaveCount(0);
  await tab(page, 'Transactions').click();
  // Until noon what was recorded for today stands above it.
  const newest = page.locator('app-transaction-list app-movement', { hasText: 'Sahyadri Roadlines' }).first();
  await expect(newest).toContainText('Not paid');
});

test('what was paid elsewhere is recorded once, and never when it was declined meanwhile', async ({ page, signIn, platform }) => {
  test.slow();
  const form = page.locator('app-zoltra-pay-record-payment');
  const record = form.getByRole('button', { name: 'Record payment' });
  const fillIn = async () => {
    await page.getByRole('radio', { name: 'Paid already, outside the wallet' }).click();
    await page.getByRole('button', { name: 'Record payment' }).click();
    await form.locator('input[type=date]').fill(new Date().toISOString().slice(0, 10));
    await form.getByLabel('How it was paid').selectOption('Bank transfer');
  };
  await signIn('meena', '/zoltra-pay/pay/7141');
  await fillIn();
  await platform.dev.asPartner('meena', 'PATCH OMS/payment-requests', { id: 7141, status: 'Declined' });
  await record.click();
  await expect(form.getByRole('alert')).toContainText('This request was declined already');

  // It comes through, but nobody hears so.
  await page.goto('/zoltra-pay/pay/7143');
  await fillIn();
  await page.route('**/run/record-offline-payment', async route => void (await route.fetch(), await route.abort('connectionreset')), {
    times: 1,
  });
  await record.click();
  await expect(form.getByRole('alert')).toContainText('the payment is recorded only once');
  await record.click();
  await expect(page.getByText('Recorded Successfully')).toBeVisible();
  expect(payments(platform.world).filter(({ request }) => !!request)).toMatchObject([{ request: '7143', amount: 65800 }]);
});

test('a payment that was written down in another window is asked about before it counts twice', async ({
  page,
  context,
  signIn,
  platform,
}) => {
  await signIn('meena', '/zoltra-pay/pay/7143');
  const second = await context.newPage();
  await second.goto('/zoltra-pay/pay/7143');
  const form = (window: Page) => window.locator('app-zoltra-pay-record-payment');
  for (const window of [page, second]) {
    await window.getByRole('radio', { name: 'Paid already, outside the wallet' }).click();
    await window.getByRole('button', { name: 'Record payment' }).click();
    await form(window).locator('input[type=date]').fill(new Date().toISOString().slice(0, 10));
    await form(window).getByLabel('Amount').fill('30000');
    await form(window).getByLabel('How it was paid').selectOption('Bank transfer');
  }
  await form(page).getByRole('button', { name: 'Record payment' }).click();
  await expect(form(page)).toHaveCount(0);
  // Right after the first it would pass for a copy that the browser has sent by itself.
  platform.dev.clock({ by: 60 });
  await form(second).getByRole('button', { name: 'Record payment' }).click();
  const question = second.getByRole('dialog', { name: 'Is yours another payment?' });
  await expect(question).toContainText('INR 30,000.00');
  await question.getByRole('button', { name: 'Cancel' }).click();
  expect(payments(platform.world).filter(({ request }) => request === '7143')).toHaveLength(1);
});

test('of a request that was paid in part elsewhere, the last coins can be recorded, too', async ({ page, signIn, platform }) => {
  const form = page.locator('app-zoltra-pay-record-payment');
  const record = async () => {
    await page.getByRole('radio', { name: 'Paid already, outside the wallet' }).click();
    await page.getByRole('button', { name: 'Record payment' }).click();
    await form.locator('input[type=date]').fill(new Date().toISOString().slice(0, 10));
    await form.getByLabel('How it was paid').selectOption('Bank transfer');
  };
  await signIn('meena', '/zoltra-pay/pay/7143');
  await record();
  await form.getByLabel('Amount').fill('65799.50');
  await page.route('**/run/record-offline-payment', route => route.fetch().then(() => route.abort('connectionreset')), { times: 1 });
  await form.getByRole('button', { name: 'Record payment' }).click();
  await expect(form.getByRole('alert')).toContainText('the payment is recorded only once');

  await page.reload();
  await record();
  await expect(form.getByRole('status')).toContainText('INR 65,799.50 that you recorded last time');
  await expect(form.getByLabel('Amount')).toHaveValue(/^0\.50?$/);
  await form.getByRole('button', { name: 'Record payment' }).click();
  await expect(page.getByText('Recorded Successfully')).toBeVisible();
  expect(payments(platform.world).filter(({ request }) => !!request)).toMatchObject([{ amount: 65799.5 }, { amount: 0.5 }]);
});

test('whoever is said to have been paid without an order reads so, says whether it is true, and can take that back', async ({
  page,
  signIn,
  platform,
  look,
}) => {
  const request = payments(platform.world).find(p => p.status === 'Requested' && !p.order && !!p.receiver)!;
  const transactionDate = new Date(platform.world.now()).toISOString().slice(0, 10);
  const input = { paymentId: request._id, amount: request.amount, transactionDate, paymentModeName: 'Cash' };
  await platform.dev.asPartner('meena', run('record-offline-payment', 'PAYWF'), { input });
  await signIn('fathima', '/notifications');
  await page.getByRole('button', { name: /Payment to check/ }).click();
  await expect(page.getByText('Did you get INR 2,900.00 from Kaveri Agro Exports?')).toBeVisible();
  await look('payment-to-check-without-order');
  await page.getByRole('button', { name: 'Accept' }).click();
  const movement = page.locator('app-transaction-list app-movement').first();
  await expect(movement).toContainText('Kaveri Agro Exports');
  const payment = payments(platform.world).all().at(-1)!;
  expect(payment).toMatchObject({ request: request._id, status: 'Accepted' });
  // It never came after all.
  await movement.click();
  await page.getByRole('button', { name: 'See the payment' }).click();
  await page.getByRole('button', { name: 'This money never came' }).click();
  await page.getByRole('dialog').getByRole('button', { name: 'This money never came' }).click();
  await expect.poll(() => payment.status).toBe('Rejected');
  await expect(movement).toContainText('Not paid');
});

test('the balance shows though the wallet’s phone did not load, which is asked for before a code is sent', async ({ page, signIn }) => {
  const PHONE = '**/organization/transaction-phone';
  await page.route(PHONE, route => route.abort('connectionreset'));
  await signIn('meena', '/zoltra-pay/pay/7143');
  await expect(page.getByText('You can spend INR 7,92,350.00')).toBeVisible();
  const pay = page.getByRole('button', { name: 'Pay INR 65,800.00' });
  await pay.click();
  await expect(page.getByText('The connection dropped')).toBeVisible();
  await page.unroute(PHONE);
  await pay.click();
  await expect(page.locator('app-code-dialog')).toContainText('your phone ending 0001');
});

test('nobody is paid on a bank account that an employee has entered before the owner confirms it', async ({
  page,
  signIn,
  phoneOf,
  platform,
  look,
}) => {
  const { world } = platform;
  const { user } = platform.dev.account('karthik');
  directors(world).remove(directors(world).find(d => d.toUser === user._id)!._id);
  await signIn('karthik', '/zoltra-pay/bank-account-detail/7001');
  await page.getByRole('button', { name: 'Change' }).click();
  const form = page.locator('app-international-add-bank-account');
  await form.getByLabel('Account number').fill('50200041235512');
  await form.getByRole('button', { name: 'Save' }).click();
  const cards = page.locator('app-menu .accounts');
  await expect(cards.getByRole('button', { name: '5512' })).toContainText('Waits for Meena Ravichandran');
  await expect(cards.getByRole('button', { name: '7719' })).toContainText('Others pay you here');
  await look('menu-account-waits');
  for (const end of ['6601', '6602'])
    await platform.dev.asPartner('karthik', 'POST ACC/bank-accounts', {
      accountNumber: `77880099${end}`,
      bankCode: 'TCBK0000902',
      bankName: 'Tirupur Cotton Bank',
      accountHolderName: 'Karthik',
      additionalInfo: { lineItems: [{ name: 'IBAN', value: `AE07033${end}` }] },
    });
  platform.dev.clock({ by: 60 });
  await page.goto('/zoltra-pay/withdraw');
  await page.locator('app-withdrawn .account').click();
  const offered = page.getByRole('radiogroup');
  await expect(offered.getByText('7719')).toBeVisible();
  await expect(offered.getByText('Karthik')).toHaveCount(0);

  const owner = await phoneOf('meena', '/notifications');
  await owner.getByText(/held by Kaveri Agro Exports\. Nobody pays you there/).click();
  const asked = owner.locator('app-account-to-confirm');
  await expect(asked).toHaveCount(3);
  const [changed, wrong, added] = ['5512', '6601', '6602'].map(end => asked.filter({ hasText: end }));
  await expect(changed).toContainText('Karthik Ravichandran (karthik@kaveriagro.test) has entered this account');
  await expect(changed).toContainText('takes the place of 50200041237719');
  await expect(added).toContainText('IBAN: AE070336602');
  await expect(changed).toBeInViewport();
  const place = await added.boundingBox();
  // It shows as confirmed, though the answer gets lost.
  await owner.route('**/bank-accounts', route => route.fetch().then(() => route.abort('connectionreset')), { times: 1 });
  await changed.getByRole('button', { name: 'Confirm' }).click();
  await expect(changed.getByRole('status')).toHaveText('Confirmed');
  await wrong.getByRole('button', { name: 'Remove' }).click();
  await expect(wrong.getByRole('status')).toHaveText('Removed');
  await expect(owner.locator('app-menu .accounts').getByRole('button', { name: '5512' })).toContainText('Others pay you here');
  // Nobody confirms the next one by a tap that was meant for the one before.
  expect(await added.boundingBox()).toEqual(place);
  await added.getByRole('button', { name: 'Tirupur' }).click();
  await expect(owner.locator('app-your-bank-account-detail')).toContainText('Waits for you');
  expect(confirmedAccounts(world, platform.dev.account('meena').organization!._id).map(a => a.accountNumber.slice(-4))).toEqual([
    '5512',
    '0452',
    '3316',
  ]);
});

test('an account that was changed once more before the owner’s tap is not called confirmed', async ({ phoneOf, platform }) => {
  const { world, dev } = platform;
  directors(world).remove(directors(world).find(d => d.toUser === dev.account('karthik').user._id)!._id);
  const known = bankAccounts(world).need('7001');
  const change = (value: string) =>
    dev.asPartner('karthik', 'PATCH ACC/bank-accounts', {
      ...known,
      documents: [],
      revision: undefined,
      additionalInfo: { lineItems: [{ name: 'IBAN', value }] },
    });
  await change('AE01');
  const owner = await phoneOf('meena', '/menu?show=bank-accounts');
  const asked = owner.locator('app-account-to-confirm');
  await expect(asked).toContainText('“IBAN: AE01”');
  await change('AE02');
  await asked.getByRole('button', { name: 'Confirm' }).click();
  await expect(asked).toContainText('IBAN: AE02');
  await expect(asked.getByRole('button', { name: 'Confirm' })).toBeEnabled();
  expect(known.additionalInfo.lineItems).toEqual([]);
});

test('an owner whose only account waits for them confirms it on the way to a withdrawal', async ({ page, signIn, platform }) => {
  const { world, dev } = platform;
  const { organization } = dev.account('meena');
  directors(world).remove(directors(world).find(d => d.toUser === dev.account('karthik').user._id)!._id);
  for (const { _id } of confirmedAccounts(world, organization!._id)) bankAccounts(world).remove(_id);
  const account = { accountNumber: '778800996601', bankCode: 'TCBK0000902', bankName: 'Tirupur Cotton Bank', accountHolderName: 'Kaveri' };
  await dev.asPartner('karthik', 'POST ACC/bank-accounts', account);
  dev.clock({ by: 60 });
  await signIn('meena', '/zoltra-pay/withdraw');
  const amount = page.locator('app-withdrawn').getByLabel('How much?');
  await amount.fill('2500');
  await page.getByRole('button', { name: 'Confirm' }).click();
  const asked = page.locator('app-account-to-confirm');
  await asked.getByRole('button', { name: 'Confirm' }).click();
  await expect(asked.getByRole('status')).toHaveText('Confirmed');
  await page.goBack();
  await expect(page.locator('app-withdrawn .account')).toContainText('778800996601');
  await expect(amount).toHaveValue('2,500');
});
