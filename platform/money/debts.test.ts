import { expect, it } from 'vitest';
import { run } from '../area';
import { organizationOf } from '../businesses/companies';
import { SIX_DIGITS } from '../codes';
import { orders } from '../orders/orders';
import { quotes, serviceRequests } from '../services/service-requests';
import { FREIGHT, services } from '../services/trade-services';
import { as, platform } from '../test-platform';
import { world } from '../world';
import { unusedOf } from './debts';
import { addPayment, type NewPayment, settle } from './ledger';
import { hasArrived, dueOf, payments } from './payments';

type Open = (account: string) => Promise<string>;
const seller = () => organizationOf('Deccan Harvest Exports');
const order = async (account: string, amount = 1640000): Promise<string> =>
  (
    await as(account, 'POST OMS/payment-received', {
      paymentModeName: 'Payment Gateway',
      orderId: 5006,
      amount,
      paidToOrgId: seller()._id,
      paidToOrgName: seller().organization_name,
    })
  ).tqPaymentOrder.data.partnerOrderId;
const initiate = 'POST REPAY/tqpay/api/v1/bnpl/realm/:realm/user/:user/repayments/action/initiate';
const loan: Open = async account => (await as(account, initiate, { sourceTransactionId: 3118, amount: 78750 })).partnerOrderId;
const contract: Open = async account =>
  (await as(account, run('tf-loan-repayment'), { input: { loanId: 9104, repaymentAmount: 84500 } })).data.partnerOrderId;
const booking: Open = async account => {
  const [request] = serviceRequests.all();
  const quote = quotes.find(q => q.request === request._id)!;
  const booked = await as(account, `POST NET/dynamic-forms/quotation-bookings/${quote._id}`, { bid_id: quote.bid, coupon_id: null });
  return booked.payment_meta.order_id;
};
const pay = (account: string, checkout: string) => as(account, `POST PARTNER/checkout/${checkout}`, { outcome: 'paid' });
const read = (checkout: string) => fetch(`${platform.origin}/partner/checkout/${checkout}`).then(page => page.text());
const arrived = () => payments.filter(hasArrived).length;

it.each([
  ['An order', order, 'divya', 'arun'],
  ['A contract', contract, 'divya', 'arun'],
  ['A booking', booking, 'meena', 'karthik'],
])('%s is paid once, however many checkouts lie open, and the other one says so', async (_, open, mine, colleague) => {
  const first = await open(mine);
  await read(first);
  const before = arrived();
  await pay(colleague, await open(colleague));
  await expect(pay(mine, first)).rejects.toThrow('409 This is paid already');
  expect(await read(first)).toContain('This is paid already');
  expect(arrived()).toBe(before + 1);
});

it('a payment from the wallet is noticed by a checkout that lies open, and what is left can still be paid', async () => {
  const first = await loan('divya');
  const contactNumber = platform.dev.account('divya').organization!.organization_transaction_phone_number!.phone_number;
  await as('divya', run('repayment-loan-otp-notification'), { input: { contactNumber, amount: 8750 } });
  await as('divya', run('bank-transfer'), { input: { referenceTypeId: 3118, amount: '8750', otp: SIX_DIGITS } });
  await expect(pay('arun', first)).rejects.toThrow('No money was taken');
  expect(unusedOf(platform.dev.account('divya').organization!._id, 'INR')).toBe(0);
});

it.each(['Accepted', 'Rejected'])('the rest of an order is paid while its seller thinks about a part, which is then %s', async status => {
  const row = orders.need('5006');
  const rest = row.grandTotal - 500;
  platform.dev.clock({ by: 1 });
  await as('divya', 'POST OMS/payment-made', { orderId: 5006, amount: 500, paymentDate: new Date(world.now()) });
  const { _id: id } = payments.all().at(-1)!;
  const answer = () => as('venkat', 'PATCH OMS/payment-statuses', { id, status });
  await expect(order('divya', rest + 0.01)).rejects.toThrow('waits for its answer first');
  const checkout = await order('divya', rest);
  platform.dev.clock({ by: 1 });
  if (status === 'Accepted') await answer();
  await pay('divya', checkout);
  if (status === 'Rejected') await answer();
  expect(dueOf(row)).toBe(status === 'Accepted' ? 0 : 500);
});

it('whoever asks for the same checkout again, as after a lost answer, gets the same', async () => {
  expect(await contract('divya')).toBe(await contract('divya'));
});

it.each<[string, Pick<NewPayment, 'kind' | 'order' | 'loan'>, number]>([
  ['an order', { kind: 'order', order: '5006' }, 1640000],
  ['a loan', { kind: 'loan', loan: '3118' }, 78750],
  ['a contract', { kind: 'loan', loan: '9104' }, 84500],
])('what a bank has taken for %s that was paid already stays with its payer', (_, debt, amount) => {
  const { dev } = platform;
  const payer = dev.account('divya').organization!._id;
  const unused = unusedOf(payer, 'INR');
  const money = {
    ...debt,
    payer,
    way: 'gateway',
    currencyCode: 'INR',
    paymentModeName: 'Payment Gateway',
  } as const;
  for (const kept of [0, amount]) {
    settle(addPayment({ ...money, amount, taken: true }));
    expect(unusedOf(payer, 'INR') - unused).toBe(kept);
  }
});

it('freight that was paid for in time is booked after its request has run out, and nobody books it again meanwhile', async () => {
  const { dev } = platform;
  const ask = () => {
    const form = { source_id: services.find(s => s.navigation === FREIGHT)!._id, order_id: '5001', field_config: [{}] };
    return as('meena', 'POST NET/dynamic-forms/service-requests', form);
  };
  const { _id, end_date } = await ask();
  dev.clock({ by: 15 });
  const quote = quotes.find(q => q.request === _id)!;
  dev.clock({ to: Date.parse(end_date) - 30_000 });
  const booked = await as('meena', `POST NET/dynamic-forms/quotation-bookings/${quote._id}`, { bid_id: quote.bid, coupon_id: null });
  await as('meena', `POST PARTNER/checkout/${booked.payment_meta.order_id}`, { outcome: 'later' });
  dev.clock({ by: 40 });
  await expect(ask()).rejects.toThrow('asked for already');
  dev.clock({ by: 30 });
  expect(serviceRequests.need(_id).request_status).toBe('Booked');
});
