import { describe, expect, it } from 'vitest';
import { FOUR_DIGITS, SIX_DIGITS } from '../codes';
import { workflowRoute } from '../endpoint';
import { currencyOf } from '../lists/currencies';
import { bankAccounts } from '../money/bank-accounts';
import { addPayment } from '../money/ledger';
import { hasArrived, unpaidAmountOf, payments, paymentsOf } from '../money/payments';
import { requestLoan } from '../money/test-payer';
import { wallets } from '../money/wallets';
import { tasksOf } from '../notices/tasks';
import { orders } from '../orders/orders';
import { statusOfSeveral } from '../orders/repeated-values';
import { newPepperOrder } from '../orders/sample-orders';

import { acceptGuaranteedOrder, requestOrderCode, type ResponseData, sendAs, platform, updateOrder } from '../test-platform';
import { world } from '../world';
import { creditLineOf } from './credit-lines';
import { usageOf } from './credit-use';
import { drawdowns, drawdownsFor, drawdownDebt } from './drawdowns';
import { tradeLoans } from './trade-loans';

const [BUYER, SELLER] = ['divya', 'anila'];
const ORDER = newPepperOrder.id;
const days = (by: number) => platform.dev.clock({ by: by * 86_400 });
const order = () => orders.need(ORDER);
const accept = () => acceptGuaranteedOrder(BUYER, newPepperOrder);
const line = () => usageOf(creditLineOf(platform.dev.account(BUYER).organization!._id)!);
const loans = () => drawdownsFor(order());
const owed = () => loans().reduce((sum, loan) => sum + drawdownDebt(loan), 0);
const news = async (account: string) => {
  const { data } = await sendAs(account, 'POST ACC/notification/get-notification-list', { skip: 0, limit: 6 });
  return (data as ResponseData[])
    .map(({ description }) => description)
    .join('\n')
    .replaceAll('\u00a0', ' ');
};
const decide = async (action: string) => {
  const contractId = loans()[0].contract.id;
  const { data } = await sendAs(BUYER, workflowRoute('calculate-save-kfs-data'), { input: { contractId } });
  const { phone_number: contactNumber } = platform.dev.account(BUYER).user.user_phone_number!;
  const code = { contactNumber, external_reference_id: contractId, resend: false };
  await sendAs(BUYER, workflowRoute('contract-accept-kfs-otp-notification'), { input: code });
  await sendAs(BUYER, workflowRoute('zoltra-one-contract-accept'), { input: { contractId, action, otp: SIX_DIGITS, kfsId: data.kfsId } });
};
const transfer = (amount: number, status: 'Initiated' | 'Accepted' = 'Accepted') => {
  const { buyer: payer, seller: receiver, currencyCode } = order();
  const how = { channel: 'outside', paymentModeName: 'Bank transfer', status } as const;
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
    await sendAs(BUYER, 'GET ACC/bank-accounts');
    // On the due day, the buyer can still pay.
    expect([unpaidAmountOf(order()), owed()]).toEqual([open, 0]);
    days(1);
    expect([unpaidAmountOf(order()), owed()]).toEqual([0, open]);
    expect(await news(SELLER)).toMatch(
      new RegExp(`has paid INR [\\d,.]+ through a lender for ${newPepperOrder.number}, to your account ending 0946\\.`),
    );
    expect(await news(BUYER)).toContain('A lender has paid');
    days(5);
    expect(owed()).toBe(open);
    // Buyers owe a lender only what the lender has paid.
    for (const loan of loans().filter(({ paidOutOn }) => !!paidOutOn)) {
      expect(payments.filter(p => p.fundingLoan === loan._id && hasArrived(p))).toMatchObject([{ amount: loan.principal }]);
      // The history shows the day of the payment, not that of a much earlier offer.
      expect(Date.parse(loan.submittedOn)).toBeGreaterThan(Date.parse(order().paymentDueDate!));
    }
  });

  it.each([false, true])(
    'leaves out a payment that the seller has yet to confirm, and pays it once it is rejected (accepted first: %s)',
    async isMistake => {
      await accept();
      const { _id } = transfer(500_000, 'Initiated');
      for (const status of isMistake ? ['Accepted', 'Initiated'] : [])
        await sendAs(SELLER, 'PATCH OMS/payment-statuses', { id: _id, status });
      days(31);
      expect([unpaidAmountOf(order()), owed()]).toEqual([500_000, 1_200_000]);
      await sendAs(SELLER, 'PATCH OMS/payment-statuses', { id: _id, status: 'Rejected' });
      await sendAs(SELLER, 'GET ACC/bank-accounts');
      expect([unpaidAmountOf(order()), owed()]).toEqual([0, 1_700_000]);
    },
  );

  it('is refused for an order whose due day is over or missing', async () => {
    const { paymentDueDate } = order();
    order().paymentDueDate = undefined;
    await expect(accept()).rejects.toThrow('needs a payment due date');
    order().paymentDueDate = paymentDueDate;
    days(31);
    await expect(accept()).rejects.toThrow('has passed. Please agree on a new order');
    expect([order().state, owed()]).toEqual(['created', 0]);
  });

  it('ends when the order is closed before it is fully paid, and notifies both sides once', async () => {
    await accept();
    const late = transfer(300_000, 'Initiated');
    order().state = 'closing';
    order().closureBy = 'buyer';
    await requestOrderCode(SELLER, 'Order Closure', ORDER);
    await updateOrder(SELLER, newPepperOrder.saleId, 'Closed');
    for (const account of [BUYER, SELLER])
      expect(await news(account)).toContain(`INR 14,00,000.00 of ${newPepperOrder.number} is not paid, and no lender`);
    await sendAs(SELLER, 'PATCH OMS/payment-statuses', { id: late._id, status: 'Accepted' });
    expect((await news(BUYER)).match(/is not paid/g)).toHaveLength(1);
    days(40);
    expect([paymentsOf(order()), owed()]).toEqual([[late], 0]);
  });

  it('shows nothing left to pay in a rejected contract once the lender has paid the order', async () => {
    await accept();
    await decide('REJECTED');
    const [{ contract }] = loans();
    const read = async () =>
      (await sendAs(BUYER, workflowRoute('get-loan-and-contract-details-by-contractId-v2'), { input: { contractId: contract.id } })).data;
    expect((await read()).contractDetails.paid_to_seller.amount).toBe(1_700_000);
    days(31);
    expect((await read()).contractDetails.paid_to_seller.amount).toBe(0);
  });

  it('does not report a payment as missing that a bank is about to confirm', async () => {
    await accept();
    Object.assign(transfer(700_000, 'Initiated'), { channel: 'gateway', isMoneyTaken: true });
    Object.assign(order(), { state: 'closing', closureBy: 'buyer' });
    await requestOrderCode(SELLER, 'Order Closure', ORDER);
    await updateOrder(SELLER, newPepperOrder.saleId, 'Closed');
    expect(await news(BUYER)).toContain(`INR 10,00,000.00 of ${newPepperOrder.number} is not paid`);
  });

  it('leaves time to repay the lender, even if the buyer accepts on the last day', async () => {
    order().paymentDueDate = world.day(45);
    await accept();
    platform.dev.clock({ to: order().paymentDueDate });
    await sendAs(BUYER, 'GET ACC/bank-accounts');
    await decide('APPROVED');
    days(1);
    await sendAs(BUYER, 'GET ACC/bank-accounts');
    expect(loans()[0].loanStatus).toBe('ACTIVE');
    days(1);
    expect(owed()).toBe(1_700_000);
  });

  it('asks a seller without an account to add one, and pays afterwards', async () => {
    const [account] = bankAccounts.filter(a => a.organization === order().seller);
    const wallet = wallets.find(w => w.organization === order().seller)!;
    bankAccounts.remove(account._id);
    wallets.remove(wallet._id);
    await accept();
    expect(await news(SELLER)).toContain(`Add your bank account so that it can pay you for ${newPepperOrder.number}.`);
    expect(loans()).toEqual([]);
    days(31);
    expect([unpaidAmountOf(order()), owed()]).toEqual([1_700_000, 0]);
    // A wallet is enough too, and then receives the money.
    wallets.add(wallet);
    await sendAs(SELLER, 'GET ACC/bank-accounts');
    expect([unpaidAmountOf(order()), owed(), wallet.total]).toEqual([0, 1_700_000, 65_000]);
    expect(wallets.need(wallet._id).total).toBe(1_765_000);
  });

  it('no longer asks a seller for an account once the buyer has paid', async () => {
    const { seller } = order();
    for (const table of [bankAccounts, wallets]) for (const { _id } of table.filter(a => a.organization === seller)) table.remove(_id);
    const asks = () => tasksOf(seller).some(({ title }) => title === 'Add your bank account');
    await accept();
    expect(asks()).toBe(true);
    transfer(1_700_000);
    await sendAs(SELLER, 'GET ACC/bank-accounts');
    expect(asks()).toBe(false);
  });
});

describe('the credit line', () => {
  it('counts each loan once, frees what is repaid, and is the same in all responses', async () => {
    const used = async () => {
      const { transcationDetail } = (await sendAs(BUYER, 'GET LOAN/lending-limit/financial-meta-data')).data[0];
      const { pgConsumed } = await sendAs(BUYER, `GET NET/sn-org-profile/get-pg-details/${platform.dev.account(BUYER).profile!._id}`);
      const { data } = await sendAs(BUYER, 'GET LOAN/loan-products/pg-details');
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
    // The used amount moves from the order to the loan.
    platform.dev.clock({ by: 12 });
    expect(await used()).toBe(before + 1_500_000);
    days(1);
    const repay = async (loanId: unknown, repaymentAmount: number) => {
      const { data } = await sendAs(BUYER, workflowRoute('tf-loan-repayment'), { input: { loanId, repaymentAmount } });
      await sendAs(BUYER, `POST PARTNER/checkout/${data.partnerOrderId}`, { outcome: 'paid' });
    };
    const then = await used();
    await repay(loans()[0]._id, 500_000);
    expect(await used()).toBe(then - 500_000);
  });

  it('shows with a contract its order, all goods, and the amount in the seller’s currency', async () => {
    const goods = { itemSourceId: '', itemSourceType: 'Product', unitCode: 'MT', rate: 500, quantity: 1, amount: 500, amountWithTax: 0 };
    const lines = ['Pepper', 'Cloves'].map(itemName => ({ ...goods, itemName }));
    Object.assign(order(), { lines, currencyCode: 'USD', grandTotal: 1000 });
    await accept();
    const { id: contractId } = loans()[0].contract;
    const read = async () =>
      (await sendAs(BUYER, workflowRoute('get-loan-and-contract-details-by-contractId-v2'), { input: { contractId } })).data;
    const wanted = { order_number: newPepperOrder.number, paid_to_seller: { amount: 1000, currency: 'USD' } };
    expect((await read()).contractDetails).toMatchObject(wanted);
    const items = (await sendAs(BUYER, `GET OMS/order/get-payment-milestone/${contractId}`)).data.data.Order.ItemDocuments;
    expect(items.map(({ itemName }: ResponseData) => itemName)).toEqual(['Pepper', 'Cloves']);
    await decide('APPROVED');
    platform.dev.clock({ by: 10 });
    // Nothing is due on the order itself any more.
    expect([unpaidAmountOf(order()), (await read()).contractDetails]).toEqual([0, expect.objectContaining(wanted)]);
  });

  it('must cover all orders that a seller accepts at once, even after the buyer has changed its currency', async () => {
    const { dev } = platform;
    // Each of the two orders alone would fit the limit.
    const placed = ['5901', '5902'].map(_id => orders.add({ ...order(), _id, placedBy: 'buyer' }));
    await requestOrderCode(SELLER, 'Order Approved', '5901');
    const accepted = placed.map(order => ({ payload: { input: statusOfSeveral(order, 'seller', 'Accepted') } }));
    const acceptAll = () =>
      sendAs(SELLER, 'POST OMS/order/bulk-approvals', { action: 'Accepted', otp: Number(FOUR_DIGITS), orders: accepted });
    await expect(acceptAll()).rejects.toThrow('limit is too low');
    dev.account(BUYER).organization!.organization_currency = currencyOf('KWD')._id;
    await expect(acceptAll()).rejects.toThrow('limit is too low');
    expect(placed.map(({ state }) => state)).toEqual(['created', 'created']);
  });

  it('lends no more than is free, even to several requests at once', async () => {
    const ask = (loanAmount: number) => requestLoan(BUYER, loanAmount);
    const { free } = line();
    expect(await ask(free + 0.01)).toMatchObject({ success: false, message: 'The amount is above your limit' });
    for (let i = 0; i < 3; i++) expect(await ask(Math.floor(free / 2))).toMatchObject({ success: true });
    platform.dev.clock({ by: 31 });
    expect(tradeLoans.all().slice(-3).map(({ loanStatus }) => loanStatus)).toEqual(['ACTIVE', 'ACTIVE', 'REJECTED']); // prettier-ignore
    expect(line().free).toBeLessThan(2);
    expect(await news(BUYER)).toContain('does not have enough left');
    const [contract] = drawdowns.all();
    const { data } = await sendAs(BUYER, workflowRoute('calculate-save-kfs-data'), { input: { contractId: contract.contract.id } });
    const input = { contractId: contract.contract.id, action: 'APPROVED', otp: SIX_DIGITS, kfsId: data.kfsId };
    await expect(sendAs(BUYER, workflowRoute('zoltra-one-contract-accept'), { input })).rejects.toThrow('not have enough left');
  });

  it('lends nothing to a business without a bank account or a wallet', async () => {
    const { _id } = platform.dev.account(BUYER).organization!;
    bankAccounts.remove(bankAccounts.find(a => a.organization === _id)!._id);
    wallets.remove(wallets.find(w => w.organization === _id)!._id);
    expect(await requestLoan(BUYER, 10_000)).toMatchObject({
      success: false,
      message: expect.stringContaining('Add your bank account first'),
    });
  });
});
