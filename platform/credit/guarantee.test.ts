import { describe, expect, it } from 'vitest';
import { run } from '../area';
import { FOUR_DIGITS, SIX_DIGITS } from '../codes';
import { currencyOf } from '../lists/currencies';
import { bankAccounts } from '../money/bank-accounts';
import { addPayment } from '../money/ledger';
import { hasArrived, dueOf, payments, paymentsOf } from '../money/payments';
import { wallets } from '../money/wallets';
import { turnsOf } from '../notices/turns';
import { orders } from '../orders/orders';
import { type Answer, as, platform } from '../test-platform';
import { world } from '../world';
import { creditLineOf } from './credit-lines';
import { useOf } from './credit-use';
import { drawings, drawingsFor, outstandingOf } from './drawings';
import { tradeLoans } from './trade-loans';

const [BUYER, SELLER] = ['divya', 'anila'];
const ORDER = '5005';
const days = (by: number) => platform.dev.clock({ by: by * 86_400 });
const order = () => orders.need(ORDER);
const accept = async () => {
  await as(BUYER, 'POST PARTNER/transactions/code', { orderId: ORDER });
  await as(BUYER, 'POST PARTNER/transactions/consent', { orderId: ORDER, otp: FOUR_DIGITS, isLoanAgreed: true });
};
const line = () => useOf(creditLineOf(platform.dev.account(BUYER).organization!._id)!);
const loans = () => drawingsFor(order());
const owed = () => loans().reduce((sum, loan) => sum + outstandingOf(loan), 0);
const news = async (account: string) => {
  const { data } = await as(account, 'POST ACC/notification/get-notification-list', { skip: 0, limit: 6 });
  return (data as Answer[])
    .map(({ description }) => description)
    .join('\n')
    .replaceAll('\u00a0', ' ');
};
const decide = async (action: string) => {
  const contractId = loans()[0].contract.id;
  const { data } = await as(BUYER, run('calculate-save-kfs-data'), { input: { contractId } });
  const { phone_number: contactNumber } = platform.dev.account(BUYER).user.user_phone_number!;
  const code = { contactNumber, external_reference_id: contractId, resend: false };
  await as(BUYER, run('contract-accept-kfs-otp-notification'), { input: code });
  await as(BUYER, run('zoltra-one-contract-accept'), { input: { contractId, action, otp: SIX_DIGITS, kfsId: data.kfsId } });
};
const transfer = (amount: number, status: 'Initiated' | 'Accepted' = 'Accepted') => {
  const { buyer: payer, seller: receiver, currencyCode } = order();
  const how = { way: 'outside', paymentModeName: 'Bank transfer', status } as const;
  return addPayment({ kind: 'order', order: ORDER, payer, receiver, currencyCode, amount, ...how });
};

describe('the payment guarantee', () => {
  it.each([
    ['who leaves the contract open', () => undefined, 1_700_000],
    ['who has rejected it', () => decide('REJECTED'), 1_700_000],
    ['who has paid a part', () => transfer(700_000.5), 999_999.5],
  ])('pays the seller once the due day is over, for a buyer %s', async (_, walk, open) => {
    await accept();
    await walk();
    platform.dev.clock({ to: order().paymentDueDate });
    await as(BUYER, 'GET ACC/bank-accounts');
    // On the last day they can still pay themselves.
    expect([dueOf(order()), owed()]).toEqual([open, 0]);
    days(1);
    expect([dueOf(order()), owed()]).toEqual([0, open]);
    expect(await news(SELLER)).toMatch(/has paid INR [\d,.]+ through a lender for ZG-5005, to your account ending 0946\./);
    expect(await news(BUYER)).toContain('A lender has paid');
    days(5);
    expect(owed()).toBe(open);
    // Nobody owes a lender anything that it has not paid.
    for (const loan of loans().filter(({ paidOutOn }) => !!paidOutOn)) {
      expect(payments.filter(p => p.drawing === loan._id && hasArrived(p))).toMatchObject([{ amount: loan.principal }]);
      // The history has it on the day of the money, not of an offer long before.
      expect(Date.parse(loan.submittedOn)).toBeGreaterThan(Date.parse(order().paymentDueDate!));
    }
  });

  it.each([false, true])(
    'leaves out what the seller has yet to confirm, and pays it if it never came (accepted first: %s)',
    async isMistake => {
      await accept();
      const { _id } = transfer(500_000, 'Initiated');
      for (const status of isMistake ? ['Accepted', 'Initiated'] : []) await as(SELLER, 'PATCH OMS/payment-statuses', { id: _id, status });
      days(31);
      expect([dueOf(order()), owed()]).toEqual([500_000, 1_200_000]);
      await as(SELLER, 'PATCH OMS/payment-statuses', { id: _id, status: 'Rejected' });
      await as(SELLER, 'GET ACC/bank-accounts');
      expect([dueOf(order()), owed()]).toEqual([0, 1_700_000]);
    },
  );

  it('is not to be had for an order whose due day is over or missing', async () => {
    const { paymentDueDate } = order();
    order().paymentDueDate = undefined;
    await expect(accept()).rejects.toThrow('needs a day by which');
    order().paymentDueDate = paymentDueDate;
    days(31);
    await expect(accept()).rejects.toThrow('is over. Please agree on a new order');
    expect([order().state, owed()]).toEqual(['created', 0]);
  });

  it('ends when the order is closed with money open, and both sides are told, once', async () => {
    await accept();
    const late = transfer(300_000, 'Initiated');
    order().state = 'closing';
    order().closureBy = 'buyer';
    const { email: deliveredTo } = platform.dev.account(SELLER).user.user_email;
    await as(SELLER, 'POST OMS/otp/create-otp', { otpChannel: 'Phone', deliveredTo, actionType: 'Order Closure', orderId: ORDER });
    await as(SELLER, run('vemo-update-sales-document-status'), { id: '50052', status: 'Closed', otp: FOUR_DIGITS });
    for (const account of [BUYER, SELLER]) expect(await news(account)).toContain('INR 14,00,000.00 of ZG-5005 is not paid, and no lender');
    await as(SELLER, 'PATCH OMS/payment-statuses', { id: late._id, status: 'Accepted' });
    expect((await news(BUYER)).match(/is not paid/g)).toHaveLength(1);
    days(40);
    expect([paymentsOf(order()), owed()]).toEqual([[late], 0]);
  });

  it('does not go on asking whoever has rejected its contract to pay what the lender has paid', async () => {
    await accept();
    await decide('REJECTED');
    const [{ contract }] = loans();
    const read = async () =>
      (await as(BUYER, run('get-loan-and-contract-details-by-contractId-v2'), { input: { contractId: contract.id } })).data;
    expect((await read()).contractDetails.paid_to_seller.amount).toBe(1_700_000);
    days(31);
    expect((await read()).contractDetails.paid_to_seller.amount).toBe(0);
  });

  it('does not call unpaid at its end what a bank is about to confirm', async () => {
    await accept();
    Object.assign(transfer(700_000, 'Initiated'), { way: 'gateway', taken: true });
    Object.assign(order(), { state: 'closing', closureBy: 'buyer' });
    const { email: deliveredTo } = platform.dev.account(SELLER).user.user_email;
    await as(SELLER, 'POST OMS/otp/create-otp', { deliveredTo, actionType: 'Order Closure', orderId: ORDER });
    await as(SELLER, run('vemo-update-sales-document-status'), { id: '50052', status: 'Closed', otp: FOUR_DIGITS });
    expect(await news(BUYER)).toContain('INR 10,00,000.00 of ZG-5005 is not paid');
  });

  it('leaves time to pay the lender back also to whoever agrees on the last day', async () => {
    order().paymentDueDate = world.day(45);
    await accept();
    platform.dev.clock({ to: order().paymentDueDate });
    await as(BUYER, 'GET ACC/bank-accounts');
    await decide('APPROVED');
    days(1);
    await as(BUYER, 'GET ACC/bank-accounts');
    expect(loans()[0].loanStatus).toBe('ACTIVE');
    days(1);
    expect(owed()).toBe(1_700_000);
  });

  it('asks a seller without any account for one first, and pays there', async () => {
    const [account] = bankAccounts.filter(a => a.organization === order().seller);
    const wallet = wallets.find(w => w.organization === order().seller)!;
    bankAccounts.remove(account._id);
    wallets.remove(wallet._id);
    await accept();
    expect(await news(SELLER)).toContain('Add the bank account to which it can pay you for ZG-5005.');
    expect(loans()).toEqual([]);
    days(31);
    expect([dueOf(order()), owed()]).toEqual([1_700_000, 0]);
    // A wallet does as well, and has the money then.
    wallets.add(wallet);
    await as(SELLER, 'GET ACC/bank-accounts');
    expect([dueOf(order()), owed(), wallet.total]).toEqual([0, 1_700_000, 65_000]);
    expect(wallets.need(wallet._id).total).toBe(1_765_000);
  });

  it('no longer asks a seller for an account once the buyer has paid', async () => {
    const { seller } = order();
    for (const table of [bankAccounts, wallets]) for (const { _id } of table.filter(a => a.organization === seller)) table.remove(_id);
    const asks = () => turnsOf(seller).some(({ title }) => title === 'Add your bank account');
    await accept();
    expect(asks()).toBe(true);
    transfer(1_700_000);
    await as(SELLER, 'GET ACC/bank-accounts');
    expect(asks()).toBe(false);
  });
});

describe('the credit line', () => {
  it('counts everything that is borrowed once, frees what is repaid, and reads the same everywhere', async () => {
    const used = async () => {
      const { transcationDetail } = (await as(BUYER, 'GET LOAN/lending-limit/financial-meta-data')).data[0];
      const { pgConsumed } = await as(BUYER, `GET NET/sn-org-profile/get-pg-details/${platform.dev.account(BUYER).profile!._id}`);
      const { data } = await as(BUYER, 'GET LOAN/loan-products/pg-details');
      const { whole, free } = line();
      expect([transcationDetail.limit, transcationDetail.pgData.allowedLimit, data.approvedLimit]).toEqual([whole, whole, whole]);
      expect([transcationDetail.pgData.availableLimit, data.allowedLimit, whole - pgConsumed]).toEqual([free, free, free]);
      return pgConsumed;
    };
    const before = await used();
    await accept();
    expect(await used()).toBe(before + 1_700_000);
    transfer(200_000);
    expect(await used()).toBe(before + 1_500_000);
    await decide('APPROVED');
    expect(await used()).toBe(before + 1_500_000);
    // From the order it moves to the loan.
    platform.dev.clock({ by: 12 });
    expect(await used()).toBe(before + 1_500_000);
    days(1);
    const repay = async (loanId: unknown, repaymentAmount: number) => {
      const { data } = await as(BUYER, run('tf-loan-repayment'), { input: { loanId, repaymentAmount } });
      await as(BUYER, `POST PARTNER/checkout/${data.partnerOrderId}`, { outcome: 'paid' });
    };
    const then = await used();
    await repay(loans()[0]._id, 500_000);
    expect(await used()).toBe(then - 500_000);
  });

  it('names the order of a contract, all its goods, and in which money its seller is paid', async () => {
    const goods = { itemSourceId: '', itemSourceType: 'Product', unitCode: 'MT', rate: 500, quantity: 1, amount: 500, amountWithTax: 0 };
    const lines = ['Pepper', 'Cloves'].map(itemName => ({ ...goods, itemName }));
    Object.assign(order(), { lines, currencyCode: 'USD', grandTotal: 1000 });
    await accept();
    const { id: contractId } = loans()[0].contract;
    const read = async () => (await as(BUYER, run('get-loan-and-contract-details-by-contractId-v2'), { input: { contractId } })).data;
    const wanted = { order_number: 'ZG-5005', paid_to_seller: { amount: 1000, currency: 'USD' } };
    expect((await read()).contractDetails).toMatchObject(wanted);
    const items = (await as(BUYER, `GET OMS/order/get-payment-milestone/${contractId}`)).data.data.Order.ItemDocuments;
    expect(items.map(({ itemName }: Answer) => itemName)).toEqual(['Pepper', 'Cloves']);
    await decide('APPROVED');
    platform.dev.clock({ by: 10 });
    // The order itself lacks nothing any more.
    expect([dueOf(order()), (await read()).contractDetails]).toEqual([0, expect.objectContaining(wanted)]);
  });

  it('reaches for all orders that a seller accepts at once, in whatever currency the business counts by now', async () => {
    const { dev } = platform;
    const { organization, profile } = dev.account(BUYER);
    // Each of them alone would fit.
    const placed = ['5901', '5902'].map(_id => orders.add({ ...order(), _id, by: 'buyer' }));
    const { email: deliveredTo } = dev.account(SELLER).user.user_email;
    await as(SELLER, 'POST OMS/otp/create-otp', { deliveredTo, actionType: 'Order Approved', orderId: '5901' });
    const accepted = placed.map(({ _id }) => ({ orderId: Number(_id), payload: { input: { id: `${_id}2` } } }));
    const acceptAll = () => as(SELLER, 'POST OMS/order/bulk-approvals', { action: 'Accepted', otp: FOUR_DIGITS, orders: accepted });
    await expect(acceptAll()).rejects.toThrow('limit is too low');
    const dinar = { organization: { organization_currency: currencyOf('KWD')._id } };
    await as(BUYER, `PATCH ACC/organization/${organization!._id}/${profile!._id}`, dinar);
    await expect(acceptAll()).rejects.toThrow('limit is too low');
    expect(placed.map(({ state }) => state)).toEqual(['created', 'created']);
  });

  it('lends no more than is free, whichever call asks, and however many ask at once', async () => {
    const ask = (loanAmount: number): Answer =>
      as(BUYER, run('vemo-tf-create-loan-request'), { input: {}, loanData: { loanAmount, tenureDays: 60, loanProductId: 401 } });
    const { free } = line();
    expect(await ask(free + 0.01)).toMatchObject({ success: false, message: 'The amount is above your limit' });
    for (let i = 0; i < 3; i++) expect(await ask(Math.floor(free / 2))).toMatchObject({ success: true });
    platform.dev.clock({ by: 31 });
    expect(tradeLoans.all().slice(-3).map(({ loanStatus }) => loanStatus)).toEqual(['ACTIVE', 'ACTIVE', 'REJECTED']); // prettier-ignore
    expect(line().free).toBeLessThan(2);
    expect(await news(BUYER)).toContain('has not enough left');
    const [contract] = drawings.all();
    const { data } = await as(BUYER, run('calculate-save-kfs-data'), { input: { contractId: contract.contract.id } });
    const input = { contractId: contract.contract.id, action: 'APPROVED', otp: SIX_DIGITS, kfsId: data.kfsId };
    await expect(as(BUYER, run('zoltra-one-contract-accept'), { input })).rejects.toThrow('not enough left');
  });

  it('lends nothing to a business that has no place for the money', async () => {
    const { _id } = platform.dev.account(BUYER).organization!;
    const ask = (): Answer =>
      as(BUYER, run('vemo-tf-create-loan-request'), { input: {}, loanData: { loanAmount: 10_000, tenureDays: 60, loanProductId: 401 } });
    bankAccounts.remove(bankAccounts.find(a => a.organization === _id)!._id);
    wallets.remove(wallets.find(w => w.organization === _id)!._id);
    expect(await ask()).toMatchObject({ success: false, message: expect.stringContaining('Add your bank account first') });
  });
});
