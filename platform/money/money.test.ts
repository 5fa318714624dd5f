import { describe, expect, it } from 'vitest';
import { INDIA } from '@app/core/ids';
import { sumText } from '@app/core/money';
import { invoiceOf } from '@app/vemo/payments/payment-prefill/payment-body';
import { organizationOf } from '../businesses/companies';
import { FOUR_DIGITS, SIX_DIGITS } from '../codes';
import { tradeLoans } from '../credit/trade-loans';
import { workflowRoute } from '../endpoint';
import { tasksOf } from '../notices/tasks';
import { orders } from '../orders/orders';
import { chilliOrder, newPepperOrder, pepperOrder, riceOrder, turmericOrder } from '../orders/sample-orders';
import { newUser } from '../people/people';
import { type ResponseData, sendAs, platform, repeatableRequest } from '../test-platform';
import { world } from '../world';
import { addPayment, payableAmountOf } from './ledger';
import { unpaidAmountOf, payments } from './payments';
import {
  activeLoans,
  askCode,
  checkout,
  history,
  loanRequest,
  payOnline,
  readLoan,
  repayFromWallet,
  requestInput,
  withdrawalInput,
} from './test-payer';
import { wallets } from './wallets';

const walletRoute = (service: string) => workflowRoute(service, 'PAYWF');

const balance = async (account: string) => {
  const { data } = await sendAs(account, 'GET VAN/:realm/:user/balances');
  const { amount, balances } = data.account_balance_response.data;
  return { free: amount, total: balances.totalAmount };
};
const requests = async (account = 'meena') => await sendAs(account, 'POST OMS/payment-requests/list', { skip: 0, limit: 100 });

const TRANSFER = 'trigger-transfer-otp';
const BULK = 'transfer-otp-notification-service-config';
const WITHDRAWAL = 'withdrawal-otp-notification-service-config';
const payRequest = async (id: number, amount: number, otp = SIX_DIGITS) => {
  await askCode('meena', TRANSFER, amount);
  return sendAs('meena', workflowRoute('vemo-bank-transfer'), { input: { ...requestInput(id), otp } });
};
const payRequests = (paymentIds: number[]) => {
  const input = { payeeUserId: platform.dev.account('meena').user.registry_user_id, paymentIds, otp: SIX_DIGITS };
  return sendAs('meena', walletRoute('bulk-transfer'), { input });
};

describe('the wallet', () => {
  it('reserves the money of a withdrawal, and pays it out once', async () => {
    expect(await balance('meena')).toEqual({ free: 792350, total: 842350 });
    await expect(askCode('meena', WITHDRAWAL, 792350.01)).rejects.toThrow('not enough money');
    const withdraw = (otp: string, toAccountId = 7001) =>
      sendAs('meena', walletRoute('wallet-withdrawal'), { input: { ...withdrawalInput(toAccountId), amount: '250000.50', otp } });
    await askCode('meena', WITHDRAWAL, 250000.5);
    await expect(withdraw('000000')).rejects.toThrow('not right');
    await expect(withdraw(SIX_DIGITS, 7004)).rejects.toThrow('one of your bank accounts');
    const { data } = await withdraw(SIX_DIGITS);
    await expect(withdraw(SIX_DIGITS)).rejects.toThrow('not right');
    expect(await balance('meena')).toEqual({ free: 542349.5, total: 842350 });
    const newest = async () => (await history('meena')).find(t => t.id === data._SELF.id);
    expect(await newest()).toMatchObject({ transactionType: 'DEBIT', currentStatus: { cashTransactionStatusType: 'PENDING' } });
    platform.dev.clock({ by: 20 });
    expect(await balance('meena')).toEqual({ free: 542349.5, total: 592349.5 });
    platform.dev.clock({ by: 86400 });
    expect(await balance('meena')).toEqual({ free: 542349.5, total: 542349.5 });
    expect((await newest()).currentStatus.cashTransactionStatusType).toBe('COMPLETED');
  });

  it('declines a request without the part recorded as paid, and requests that part again if it is rejected', async () => {
    const asked = async () => (await requests()).data.map((r: ResponseData) => r.amount);
    const { _id: id, amount } = payments.find(p => p.status === 'Requested' && !p.order && !!p.receiver)!;
    const input = { paymentId: id, amount: 1000, transactionDate: '2020-02-07', paymentModeName: 'Cash' };
    const { data } = await sendAs('meena', walletRoute('record-offline-payment'), { input });
    await sendAs('meena', 'PATCH OMS/payment-requests', { id, status: 'Declined' });
    // A colleague who is about to pay the request must learn that it was declined, not paid.
    await expect(payRequest(Number(id), amount - 1000)).rejects.toThrow('declined already');
    const [news] = (await sendAs('fathima', 'POST ACC/notification/get-notification-list', { limit: 1 })).data;
    expect(news.description).toContain(sumText({ amount: amount - 1000, currency: 'INR' }));
    expect(await asked()).not.toContain(1000);
    await sendAs('fathima', 'PATCH OMS/payment-statuses', { id: data.id, status: 'Rejected' });
    expect(await asked()).toContain(1000);
  });

  it('pays a request once, and updates the wallet and the order of the seller', async () => {
    const { data, count, totalPayable } = await requests();
    expect(count).toBe(23);
    const mill = data.find((r: ResponseData) => r.amount === 308000);
    const before = await balance('suresh');
    const due = async () => (await sendAs('suresh', `GET OMS/order/sale-orders/${chilliOrder.saleId}`)).data.order_data.paymentDueAmount;
    expect(await due()).toBe(1620000);
    const paid = await payRequest(mill.id, 308000);
    expect(paid.data.payment_made_response.data.id).toBe(mill.id);
    expect(await due()).toBe(1312000);
    expect(await balance('meena')).toEqual({ free: 484350, total: 534350 });
    expect((await balance('suresh')).total).toBe(before.total + 308000);
    expect((await history('suresh'))[0]).toMatchObject({ id: mill.id, createdOrgName: 'Kaveri Agro Exports', transactionType: 'CREDIT' });
    expect(await requests()).toMatchObject({ count: 22, totalPayable: totalPayable - 308000 });
    await expect(payRequest(mill.id, 308000)).rejects.toThrow('settled already');
  });

  it('gets one payment request for an order in rupees, however often its seller reminds the buyer', async () => {
    platform.dev.set('order', riceOrder.id, { state: 'confirmed' });
    for (let i = 0; i < 2; i++)
      await sendAs('venkat', 'POST OMS/order/reminders', { orderId: riceOrder.orderId, notificationType: 'order-payment' });
    const asked = (await requests('divya')).data.map((r: ResponseData) => [r.orderId, r.amount]);
    expect(asked).toEqual([[riceOrder.orderId, payableAmountOf(orders.need(riceOrder.id))]]);
  });

  it('pays no request for an order that was closed', async () => {
    const { id } = (await requests()).data.find((r: ResponseData) => r.amount === 308000);
    platform.dev.set('order', chilliOrder.id, { state: 'closed' });
    expect((await requests()).count).toBe(21);
    await expect(payRequest(id, 308000)).rejects.toThrow('settled already');
    const [detail] = (await sendAs('meena', 'POST OMS/payment-requests/details', { Ids: [id] })).data;
    expect(detail.currentStatus.cashTransactionStatusType).toBe('REJECTED');
  });

  it.each([
    ['a colleague without KYC', 'karthik', 112400, 'identity'],
    ['more money than it has', 'meena', 910000, 'not enough'],
  ])('sends no code for %s', async (_, account, amount, said) => {
    await expect(askCode(account, TRANSFER, amount)).rejects.toThrow(said);
  });

  it('pays several requests together or none, and only for the total that the code confirms', async () => {
    const { data } = await requests();
    const some = data.slice(5, 8) as ResponseData[];
    const sum = some.reduce((all, r) => all + r.amount, 0);
    await askCode('meena', BULK, sum);
    const ids = some.map(r => r.id);
    await expect(payRequests([...ids, data[0].id])).rejects.toThrow('not right');
    await expect(payRequests([...ids, 1])).rejects.toThrow('does not exist');
    // This outsider has no account that could receive the money.
    const porters = data.find((r: ResponseData) => !r.counterUserCreds.systemUserId);
    await expect(payRequests([porters.id])).rejects.toThrow('cannot be paid from the wallet');
    await expect(payRequest(porters.id, porters.amount)).rejects.toThrow('cannot be paid from the wallet');
    expect((await requests()).count).toBe(23);
    await payRequests(ids);
    expect((await requests()).count).toBe(20);
    expect((await balance('meena')).total).toBe(842350 - sum);
  });

  it('counts several requests for one order only up to its open amount, and does not pay more than that', async () => {
    const isOfOrder = ({ orderId }: ResponseData) => orderId === chilliOrder.orderId;
    const before = await requests();
    const known = payments.find(p => p.status === 'Requested' && p.order === chilliOrder.id)!;
    const { payer, receiver, recordedBy, order, channel, currencyCode, paymentModeName } = known;
    addPayment({
      kind: 'order',
      payer,
      receiver,
      recordedBy,
      order,
      channel,
      currencyCode,
      paymentModeName,
      amount: 1_000_000,
      status: 'Requested',
    });
    const { data, totalPayable } = await requests();
    // 3,08,000 and 9,10,000 were requested before, and 16,20,000 are open.
    expect(totalPayable - before.totalPayable).toBe(1_620_000 - 1_218_000);
    wallets.find(w => w.organization === payer)!.total = 2_500_000;
    await askCode('meena', BULK, 2_218_000);
    const paymentIds = data.filter(isOfOrder).map((r: ResponseData) => r.id);
    await expect(payRequests(paymentIds)).rejects.toThrow('more than is due');
  });

  it('lowers a request by a payment recorded elsewhere, until the seller rejects that', async () => {
    const find = async (amount: number) => (await requests()).data.find((r: ResponseData) => r.amount === amount);
    const { id } = await find(308000);
    const record = (amount: number) =>
      sendAs('meena', walletRoute('record-offline-payment'), {
        input: { ...requestInput(id), amount, transactionDate: '2020-2-7', paymentModeName: 'Cash' },
      });
    await expect(record(308000.01)).rejects.toThrow('more than is asked');
    const { data } = await record(300000);
    expect(await find(8000)).toMatchObject({ id, sentAmount: 300000 });
    await sendAs('suresh', 'PATCH OMS/payment-statuses', { id: data.id, status: 'Rejected' });
    expect((await find(308000)).id).toBe(id);
    const parts = [await record(300000), await record(8000)];
    await sendAs('suresh', 'PATCH OMS/payment-statuses', { id: parts[1].data.id, status: 'Accepted' });
    const [detail] = (await sendAs('meena', 'POST OMS/payment-requests/details', { Ids: [id] })).data;
    expect(detail.currentStatus.cashTransactionStatusType).toBe('PENDING');
    expect((await balance('meena')).total).toBe(842350);
  });

  it('lowers the requests for an order by payments recorded on its page, until those are rejected', async () => {
    const asked = async () => (await requests()).data.filter((r: ResponseData) => !!r.orderId).map((r: ResponseData) => r.amount);
    const record = (account: string, side: string, amount: number) =>
      sendAs(account, `POST OMS/payment-${side}`, { orderId: chilliOrder.orderId, amount, paymentDate: new Date(world.now()) });
    const answer = (account: string, status: string) =>
      sendAs(account, 'PATCH OMS/payment-statuses', { id: payments.all().at(-1)!._id, status });
    expect(await asked()).toEqual([308000, 910000]);
    await record('meena', 'made', 910000);
    expect(await asked()).toEqual([308000]);
    await answer('suresh', 'Rejected');
    expect(await asked()).toEqual([308000, 910000]);
    await record('meena', 'made', 910000);
    await answer('meena', 'Failed');
    expect(await asked()).toEqual([308000, 910000]);
    // The part that exceeds the first request lowers the next one.
    await record('meena', 'made', 400000);
    expect(await asked()).toEqual([818000]);
    await answer('suresh', 'Accepted');
    await record('suresh', 'received', 818000);
    await answer('meena', 'Accepted');
    expect(await asked()).toEqual([]);
  });

  it('requests a part again whose payment elsewhere was rejected, also without an order', async () => {
    const asked = async () => (await requests()).data.map((r: ResponseData) => [r.createdOrgName, r.amount]);
    const open = payments.find(p => p.status === 'Requested' && !p.order && !!p.receiver)!;
    const [own, business, whole] = [open._id, 'Wayanad Hill Produce', open.amount];
    const input = { paymentId: own, amount: 1000, transactionDate: '2020-2-7', paymentModeName: 'Cash' };
    const { data } = await sendAs('meena', walletRoute('record-offline-payment'), { input });
    platform.dev.clock({ by: 3600 });
    expect(payments.need(data.id).status).toBe('Initiated');
    // The rest of the request is paid in the meantime.
    await askCode('meena', 'trigger-transfer-otp', whole - 1000);
    await sendAs('meena', workflowRoute('vemo-bank-transfer'), { input: { ...requestInput(own), otp: SIX_DIGITS } });
    expect(await asked()).not.toContainEqual([business, 1000]);
    await sendAs('fathima', 'PATCH OMS/payment-statuses', { id: data.id, status: 'Rejected' });
    expect(await asked()).toContainEqual([business, 1000]);
  });

  it('is topped up once a UPI app approves the request, and reports only the newest one', async () => {
    const collect = (upi: string) => sendAs('meena', walletRoute('upi-collect-request'), { input: { upi, amount: 25000 } });
    const { registry_user_id: toUser } = platform.dev.account('meena').user;
    const status = async () => (await sendAs('meena', walletRoute('upi-collect-status'), { input: { toUser, amount: 25000 } })).data;
    await expect(collect('wrong@upi')).rejects.toThrow('UPI ID');
    await collect('meena.ravi@noyyal');
    expect(await status()).toEqual([]);
    platform.dev.clock({ by: 8 });
    expect(await status()).toHaveLength(1);
    await collect('slow@upi');
    platform.dev.clock({ by: 300 });
    expect(await status()).toEqual([]);
    expect((await balance('meena')).total).toBe(867350);
    // A retry after a lost response must not add a second request in the payment app.
    await collect('meena.ravi@noyyal');
    await collect('meena.ravi@noyyal');
    platform.dev.clock({ by: 300 });
    expect((await balance('meena')).total).toBe(892350);
  });

  it('keeps the top-ups apart that one user makes for two businesses', async () => {
    const { user, organization } = platform.dev.account('meena');
    const palar = platform.dev.account('divya').organization!;
    user.organizations.push(palar._id);
    const work = ({ realm_identifier }: typeof palar) => (user.default_realm_identifier = realm_identifier);
    const collect = () => sendAs('meena', walletRoute('upi-collect-request'), { input: { upi: 'meena.ravi@noyyal', amount: 25000 } });
    const input = { toUser: user.registry_user_id, amount: 25000 };
    const status = async () => (await sendAs('meena', walletRoute('upi-collect-status'), { input })).data;
    await collect();
    work(palar);
    await collect();
    expect(await status()).toEqual([]);
    platform.dev.clock({ by: 8 });
    const [there] = await status();
    work(organization!);
    const [here] = await status();
    expect(here.id).not.toBe(there.id);
    expect([(await balance('meena')).total, (await balance('divya')).total]).toEqual([867350, 1265000]);
  });

  it('is in rupees for a business that had named another country first', async () => {
    const { organization, profile } = platform.dev.account('my-new');
    const { organization_currency, ...stored } = organization!;
    await sendAs('my-new', 'POST NET/sn-org-profile/change-requests/edit-profile', {
      profile: { ...profile, ie_number: '', annual_sales_revenue: null },
      organization: { ...stored, organization_country: INDIA, organization_state: null, organization_city: null },
    });
    await sendAs('my-new', 'POST VAN/:realm/:user/accounts', { userName: 'My' });
    expect(await balance('my-new')).toEqual({ free: 0, total: 0 });
    expect(platform.dev.signIn('my-new')['organization']).toContain('"currency_code":"INR"');
  });

  it('can get a new phone number once the colleague who had confirmed the old one is removed', async () => {
    const { user, organization } = platform.dev.account('start');
    const { _id } = organization!;
    const email = 'helper@trader.test';
    newUser(email);
    await sendAs('start', 'POST ACC/onboard-business-users/invite', { ownerData: [{ firstName: 'H', lastName: 'P', email }] });
    await sendAs(email, `POST ACC/user/invitations/${_id}`, { isAccepted: true });
    const confirm = async (account: string, number: string) => {
      const phone = { country: 'IN', extension: '91', phone_number: number };
      await sendAs(account, 'POST ACC/otp/send-otp-through-sms?actionType=login', phone);
      const input = { extension: '91', delivered_to: `91${number}`, input_otp: FOUR_DIGITS, country: 'IN' };
      await sendAs(account, walletRoute('verify-transaction-phone'), { input });
    };
    await confirm(email, '9000000201');
    await sendAs('start', 'POST VAN/:realm/:user/accounts', { userName: 'Start' });
    const { invitationDataList: people } = await sendAs('start', `GET ACC/onboard-business-users/list/${_id}`);
    const helper = people.find((person: ResponseData) => person.invitedUserDetails.email.email === email);
    await sendAs('start', `DELETE ACC/onboard-business-users/${helper._id}`);
    await confirm('start', '9000000203');
    expect(organization!.organization_transaction_phone_number).toMatchObject({ phone_number: '9000000203', by: user._id });
  });

  it.each([1e308, 0.001, 0, -5, 'ten', null])('refuses %s as an amount', async amount => {
    const collect = sendAs('meena', walletRoute('upi-collect-request'), { input: { upi: 'meena.ravi@noyyal', amount } });
    await expect(collect).rejects.toThrow(/enter an amount|too large/);
  });

  it('opens once the phone is confirmed', async () => {
    const account = () => sendAs('start', 'POST VAN/:realm/:user/accounts', { input: {}, userName: 'Start' });
    await expect(account()).rejects.toThrow('phone number');
    const phone = { country: 'IN', extension: '91', phone_number: '9000000200' };
    await sendAs('start', 'POST ACC/otp/send-otp-through-sms?actionType=login', phone);
    const input = { extension: '91', delivered_to: '919000000200', input_otp: FOUR_DIGITS, country: 'IN' };
    await sendAs('start', walletRoute('verify-transaction-phone'), { input });
    await account();
    await account();
    expect(await balance('start')).toEqual({ free: 0, total: 0 });
    await expect(sendAs('omar', 'POST VAN/:realm/:user/accounts', {})).rejects.toThrow('in India');
  });

  it('keeps one entry for each bank account, the newest last, and lets businesses delete only their own', async () => {
    const names = async () =>
      (await sendAs('meena', 'GET VAN/:realm/:user/self-accounts')).data.toList.map((a: ResponseData) => a.bankName);
    const all = await names();
    const again = {
      accountNumber: '50200041237719',
      bankCode: 'CCBK0000341',
      bankName: 'Canara Coastal Bank',
      accountHolderName: 'Kaveri',
    };
    const orgId = platform.dev.account('meena').organization!._id;
    await sendAs('meena', 'POST ACC/bank-accounts', { ...again, orgId, currency: 'INR', documents: [] });
    expect(await names()).toEqual([all[0], ...all.slice(2), all[1]]);
    expect(await sendAs('meena', 'GET ACC/bank-accounts/7001')).toMatchObject({
      accountHolderName: 'Kaveri',
      currency: { currency_code: 'INR' },
    });
    const remove = (id: number) => sendAs('meena', walletRoute('delete-bank-account'), { input: { id } });
    await expect(remove(1)).rejects.toThrow('cannot be deleted');
    await expect(remove(7004)).rejects.toThrow('Not Found');
    await expect(sendAs('meena', 'GET ACC/bank-accounts/7004')).rejects.toThrow('404 Not Found');
    await remove(7001);
    await remove(7001);
    expect(await names()).toHaveLength(all.length - 1);
  });
});

describe('a payment made elsewhere', () => {
  const order = () => orders.need(riceOrder.id);
  const record = (amount: number) =>
    sendAs('divya', 'POST OMS/payment-made', { orderId: riceOrder.orderId, amount, paymentDate: world.day(0) });
  const setStatus = (account: string, status: string) =>
    sendAs(account, 'PATCH OMS/payment-statuses', { id: payments.all().at(-1)!._id, status });
  const sums = () => [unpaidAmountOf(order()), payableAmountOf(order())];

  it('is recorded up to what is still to pay', async () => {
    await expect(record(1_640_000.01)).rejects.toThrow('more than is due');
    await record(640_000);
    await expect(record(1_000_000.01)).rejects.toThrow('must be accepted or rejected first');
    await record(1_000_000);
    expect(sums()).toEqual([1_640_000, 0]);
  });

  it('can be withdrawn by the side that recorded it, until the other side has answered', async () => {
    await record(1_640_000);
    await setStatus('arun', 'Failed');
    const { data } = await sendAs('venkat', 'POST ACC/notification/get-notification-list', { limit: 2 });
    expect(data.map((notice: ResponseData) => notice.description)).toEqual([
      `Palar Dry Fruit Imports has taken back its record of a payment for ${riceOrder.number}.`,
      `Palar Dry Fruit Imports says that it has paid for ${riceOrder.number}.`,
    ]);
    await record(164_000);
    expect(sums()).toEqual([1_640_000, 1_476_000]);
    await setStatus('venkat', 'Accepted');
    await expect(setStatus('divya', 'Failed')).rejects.toThrow('decided already');
    expect(sums()).toEqual([1_476_000, 1_476_000]);
  });

  it('waits for an answer again after its acceptance is withdrawn, until the order is closed', async () => {
    await record(640_000);
    await setStatus('venkat', 'Accepted');
    expect(sums()).toEqual([1_000_000, 1_000_000]);
    await setStatus('venkat', 'Initiated');
    expect(sums()).toEqual([1_640_000, 1_000_000]);
    await setStatus('venkat', 'Accepted');
    order().state = 'closed';
    await expect(setStatus('venkat', 'Initiated')).rejects.toThrow('decided already');
    expect(sums()).toEqual([1_000_000, 1_000_000]);
  });
});

describe('the gateway', () => {
  const seller = () => organizationOf('Deccan Harvest Exports');
  const start = (amount: number, orderId = riceOrder.orderId) => payOnline('divya', amount, orderId);
  const status = async (id: number) => (await sendAs('divya', `GET OMS/payment-received/${id}`)).PaymentReceived.paymentStatus;
  const report = (id: number, paymentStatus: string) => sendAs('divya', `PATCH OMS/payment-received/${id}`, { paymentStatus });
  const dues = async () =>
    (await sendAs('divya', 'GET OMS/payment-mile-stone/unpaid?limit=-1&currencyCode=INR')).data
      .filter((d: ResponseData) => d.odrId === riceOrder.orderId)
      .map((d: ResponseData) => d.paymentDueAmount);

  // What the user does at the checkout, what the app reports, and the payment's status at once, after a minute and after an hour.
  it.each([
    ['paid', 'COMPLETED', 'COMPLETED', 'Accepted', 'Accepted', [320000]],
    ['paid', 'Failed', 'COMPLETED', 'Accepted', 'Accepted', [320000]],
    ['later', 'Failed', 'Initiated', 'COMPLETED', 'Accepted', [320000]],
    ['failed', 'COMPLETED', 'Failed', 'Failed', 'Failed', [820000, 820000]],
    [undefined, 'Failed', 'Failed', 'Failed', 'Failed', [820000, 820000]],
    [undefined, 'COMPLETED', 'Initiated', 'Initiated', 'Failed', [820000, 820000]],
    [undefined, undefined, 'Initiated', 'Initiated', 'Failed', [820000, 820000]],
  ])('%s at the checkout, reported as %s, has the status %s, then %s, and in the end %s', async (outcome, said, ...rest) => {
    const [first, second, last, left] = rest as [string, string, string, number[]];
    const { paymentReceivedData, tqPaymentOrder } = await start(1320000);
    const { id } = paymentReceivedData;
    if (outcome) await checkout(tqPaymentOrder.data.partnerOrderId, outcome);
    if (said) await report(id, said);
    expect(await status(id)).toBe(first);
    platform.dev.clock({ by: 60 });
    expect(await status(id)).toBe(second);
    platform.dev.clock({ by: 3600 });
    // The app repeats its report much later.
    if (said) await report(id, said);
    expect(await status(id)).toBe(last);
    expect(await dues()).toEqual(left);
  });

  it('pays into the seller’s bank account, and asks the seller to add one if there is none', async () => {
    const { paymentReceivedData, tqPaymentOrder } = await start(320000);
    await checkout(tqPaymentOrder.data.partnerOrderId, 'paid');
    const paidTo = async () => (await sendAs('venkat', `GET OMS/payment-received/${paymentReceivedData.id}`)).paidToAccount;
    const asks = () => tasksOf(seller()._id).filter(({ title }) => title === 'Add your bank account').length;
    expect([await paidTo(), asks()]).toEqual([undefined, 1]);
    const account = {
      accountNumber: '33180077120946',
      bankCode: 'VTBK0000455',
      bankName: 'Vembanad Trade Bank',
      accountHolderName: 'Deccan',
    };
    await sendAs('venkat', 'POST ACC/bank-accounts', { ...account, orgId: seller()._id, documents: [] });
    expect([await paidTo(), asks()]).toEqual(['Vembanad Trade Bank, 0946', 0]);
  });

  it('does not ask again for a payment that waits for its confirmation, in either half of an order', async () => {
    const own = platform.dev.account('divya').organization!._id;
    const soon = async () => {
      const [{ overdue, dueThisWeek }] = (await sendAs('divya', `GET OMS/order/organization/${own}/kpi`)).credit;
      return overdue + dueThisWeek;
    };
    platform.dev.set('order', riceOrder.id, { paymentDueDate: world.day(3) });
    const before = await soon();
    await sendAs('divya', 'POST OMS/payment-made', { orderId: riceOrder.orderId, amount: 500000, paymentDate: world.day(0) });
    expect(before - (await soon())).toBe(500000);
    const { data } = await sendAs('divya', 'GET OMS/payment-mile-stone/unpaid?limit=-1&currencyCode=INR');
    const halves = data.filter(({ odrId }: ResponseData) => odrId === riceOrder.orderId).map(invoiceOf);
    expect(halves.map(({ nextAmount }: ResponseData) => nextAmount)).toEqual([320000, 820000]);
  });

  it('keeps one open checkout for each order, and shows advances to their payer as unused', async () => {
    const first = await start(820000);
    const second = await start(1640000);
    expect(await status(first.paymentReceivedData.id)).toBe('Failed');
    await checkout(second.tqPaymentOrder.data.partnerOrderId, 'paid');
    expect(await dues()).toEqual([]);
    const advance = await payOnline('divya', 820000);
    await checkout(advance.tqPaymentOrder.data.partnerOrderId, 'paid');
    const { credit } = await sendAs('divya', `GET OMS/order/organization/${platform.dev.account('divya').organization!._id}/kpi`);
    expect(credit[0]).toMatchObject({ totalPayable: 2480000, overdue: 680000, dueThisWeek: 1480000, unused: 820000 });
  });

  it('does not let the seller cancel a checkout', async () => {
    const { id } = (await start(820000)).paymentReceivedData;
    await sendAs('venkat', `PATCH OMS/payment-received/${id}`, { paymentStatus: 'Failed' });
    expect(await status(id)).toBe('Initiated');
  });

  it('counts nothing as overdue that has no due day', async () => {
    const { credit: before } = await sendAs('divya', `GET OMS/order/organization/${platform.dev.account('divya').organization!._id}/kpi`);
    const order = orders.need(pepperOrder.id);
    expect(before[0].overdue).toBe(680000);
    order.paymentDueDate = undefined;
    const { credit } = await sendAs('divya', `GET OMS/order/organization/${order.buyer}/kpi`);
    expect(credit[0]).toMatchObject({ totalPayable: before[0].totalPayable, overdue: 0 });
    const { data } = await sendAs('divya', 'GET OMS/payment-mile-stone/unpaid?limit=-1');
    expect(data.at(-1)).toMatchObject({ odrId: pepperOrder.orderId });
    expect(data.at(-1).paymentDueDate).toBeUndefined();
  });

  it('opens no second checkout while a bank is confirming the first payment', async () => {
    const { tqPaymentOrder } = await start(820000);
    await checkout(tqPaymentOrder.data.partnerOrderId, 'later');
    await expect(start(820000)).rejects.toThrow('A payment is being processed');
    platform.dev.clock({ by: 60 });
    await start(820000);
    expect(await dues()).toEqual([820000]);
  });

  it('opens no second checkout for the same advance before a bank has confirmed the first', async () => {
    const advance = (amount: number) => payOnline('divya', amount);
    await checkout((await advance(5000)).tqPaymentOrder.data.partnerOrderId, 'later');
    await expect(advance(5000)).rejects.toThrow('A payment is being processed');
    await advance(6000);
    platform.dev.clock({ by: 60 });
    await advance(5000);
  });

  it.each([
    ['more than is due', 1640000.01, riceOrder, 'more than is due'],
    ['an order of other businesses', 1000, turmericOrder, 'does not exist'],
  ])('opens no checkout for %s', async (_, amount, { orderId }, said) => {
    await expect(start(amount, orderId)).rejects.toThrow(said);
  });
});

it.each<[string, () => object | Promise<object>]>([
  [workflowRoute('vemo-tf-create-loan-request'), () => loanRequest('divya', 20_000)],
  ['POST OMS/payment-made', () => ({ orderId: riceOrder.orderId, amount: 20_000, paymentDate: '2020-02-07' })],
])('%s runs only once when the app repeats it', async (call, write) => {
  const body = await write();
  const send = repeatableRequest('divya', call, body);
  const made = () => tradeLoans.all().length + payments.all().length;
  const before = made();
  const [first, copy] = await Promise.all([send(), send()]);
  expect([copy, made()]).toEqual([first, before + 1]);
  await repeatableRequest('divya', call, body)();
  expect(made()).toBe(before + 2);
});

it.each([
  ['a withdrawal', WITHDRAWAL, walletRoute('wallet-withdrawal'), () => withdrawalInput(7001)],
  ['a payment', TRANSFER, workflowRoute('vemo-bank-transfer'), () => requestInput(7141)],
])('a repeated request for %s gets the first response again, and not the refusal of its used code', async (_, service, call, input) => {
  const amount = 112400;
  await askCode('meena', service, amount);
  const request = () => repeatableRequest('meena', call, { input: { ...input(), amount, otp: SIX_DIGITS } });
  const send = request();
  const first = await send();
  expect(first).toContain('"id":');
  expect(await send()).toBe(first);
  // A new code allows a new payment.
  if (service === WITHDRAWAL) {
    await askCode('meena', service, amount);
    expect(await request()()).not.toBe(first);
  }
});

it('a repeated consent to an order gets the first response again, and not a refusal', async () => {
  await sendAs('divya', 'POST PARTNER/transactions/code', { orderId: newPepperOrder.orderId });
  const send = repeatableRequest('divya', 'POST PARTNER/transactions/consent', {
    orderId: newPepperOrder.orderId,
    otp: FOUR_DIGITS,
    isLoanAgreed: true,
  });
  expect([await send(), await send()]).toEqual(['', '']);
  expect(orders.need(newPepperOrder.id).state).toBe('confirmed');
});

it('a payment changes every figure that depends on it', async () => {
  const organization = platform.dev.account('divya').organization!._id;
  const figures = async () => {
    const money = (await sendAs('divya', 'GET LOAN/lending-limit/financial-meta-data')).data as ResponseData[];
    const order = async (id: number) => (await sendAs('divya', `GET OMS/order/purchase-orders/${id}`)).data.order_data;
    const { credit } = await sendAs('divya', `GET OMS/order/organization/${organization}/kpi`);
    return {
      home: money.find(m => m.name === 'Zoltra Pay').transcationDetail.limit,
      wallet: (await balance('divya')).total,
      seller: (await balance('anila')).total,
      asked: (await requests('divya')).totalPayable,
      order: (await order(pepperOrder.orderId)).paymentDueAmount,
      other: [(await order(riceOrder.orderId)).paymentDueAmount, (await order(riceOrder.orderId)).paymentStatusName],
      owed: credit[0].totalPayable,
      loan: (await readLoan(3107)).dueAmount,
      borrowed: (await activeLoans()).activeLoansLimit[0].dueAmount,
    };
  };
  const seller = organizationOf('Malabar Crest Spices')._id;
  const { _id } = addPayment({
    kind: 'order',
    order: pepperOrder.id,
    payer: organization,
    receiver: seller,
    recordedBy: seller,
    channel: 'wallet',
    amount: 680000,
    currencyCode: 'INR',
    paymentModeName: 'Wallet',
    status: 'Requested',
  });
  const before = await figures();
  expect(before).toMatchObject({ home: 1240000, wallet: 1240000, asked: 680000, order: 680000, owed: 4120000, loan: 160500 });

  // Pays from the wallet, at the checkout, and to a lender.
  await askCode('divya', TRANSFER, 680000);
  await sendAs('divya', workflowRoute('vemo-bank-transfer'), { input: { ...requestInput(Number(_id)), otp: SIX_DIGITS } });
  const { tqPaymentOrder } = await payOnline('divya', 1000000.5, riceOrder.orderId);
  await checkout(tqPaymentOrder.data.partnerOrderId, 'paid');
  await repayFromWallet(3107, '60500.25');

  expect(await figures()).toEqual({
    home: 499499.75,
    wallet: 499499.75,
    seller: before.seller + 680000,
    asked: 0,
    order: 0,
    other: [639999.5, 'Partially Paid'],
    owed: 2439999.5,
    loan: 99999.75,
    borrowed: 99999.75,
  });
});
