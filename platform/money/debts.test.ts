import { expect, it } from 'vitest';
import { workflowRoute } from '../endpoint';
import { orders } from '../orders/orders';
import { riceOrder, turmericOrder } from '../orders/sample-orders';
import { quotes, serviceRequests } from '../services/service-requests';
import { FREIGHT, services } from '../services/trade-services';
import { sendAs, platform } from '../test-platform';
import { world } from '../world';
import { unusedOf } from './debts';
import { addPayment, type NewPayment, settle } from './ledger';
import { hasArrived, unpaidAmountOf, payments } from './payments';
import { payOnline, repayAtGateway, repayFromWallet } from './test-payer';

type OpenCheckout = (account: string) => Promise<string>;
const checkoutForOrder = async (account: string, amount = 1640000): Promise<string> =>
  (await payOnline(account, amount, riceOrder.orderId)).tqPaymentOrder.data.partnerOrderId;
const checkoutForLoan: OpenCheckout = async account => (await repayAtGateway(account, 3118, 78750)).partnerOrderId;
const checkoutForContract: OpenCheckout = async account =>
  (await sendAs(account, workflowRoute('tf-loan-repayment'), { input: { loanId: 9104, repaymentAmount: 84500 } })).data.partnerOrderId;
const checkoutForBooking: OpenCheckout = async account => {
  const [request] = serviceRequests.all();
  const quote = quotes.find(q => q.request === request._id)!;
  const booked = await sendAs(account, `POST NET/dynamic-forms/quotation-bookings/${quote._id}`, { bid_id: quote.bid, coupon_id: null });
  return booked.payment_meta.order_id;
};
const pay = (account: string, checkout: string) => sendAs(account, `POST PARTNER/checkout/${checkout}`, { outcome: 'paid' });
const readCheckout = (checkout: string) => fetch(`${platform.origin}/partner/checkout/${checkout}`).then(page => page.text());
const arrived = () => payments.filter(hasArrived).length;

it.each([
  ['An order', checkoutForOrder, 'divya', 'arun'],
  ['A contract', checkoutForContract, 'divya', 'arun'],
  ['A booking', checkoutForBooking, 'meena', 'karthik'],
])('%s is paid once, even with several open checkouts, and the others say so', async (_, open, mine, colleague) => {
  const first = await open(mine);
  await readCheckout(first);
  const before = arrived();
  await pay(colleague, await open(colleague));
  await expect(pay(mine, first)).rejects.toThrow('409 This is paid already');
  expect(await readCheckout(first)).toContain('This is paid already');
  expect(arrived()).toBe(before + 1);
});

it('an open checkout takes no money for a part that was paid from the wallet in the meantime', async () => {
  const first = await checkoutForLoan('divya');
  await repayFromWallet(3118, '8750');
  await expect(pay('arun', first)).rejects.toThrow('No money was taken');
  expect(unusedOf(platform.dev.account('divya').organization!._id, 'INR')).toBe(0);
});

it.each(['Accepted', 'Rejected'])(
  'the rest of an order can be paid while its seller still has to confirm a part, which is then %s',
  async status => {
    const order = orders.need(riceOrder.id);
    const rest = order.grandTotal - 500;
    platform.dev.clock({ by: 1 });
    await sendAs('divya', 'POST OMS/payment-made', { orderId: riceOrder.orderId, amount: 500, paymentDate: new Date(world.now()) });
    const { _id: id } = payments.all().at(-1)!;
    const answer = () => sendAs('venkat', 'PATCH OMS/payment-statuses', { id, status });
    await expect(checkoutForOrder('divya', rest + 0.01)).rejects.toThrow('must be accepted or rejected first');
    const checkout = await checkoutForOrder('divya', rest);
    platform.dev.clock({ by: 1 });
    if (status === 'Accepted') await answer();
    await pay('divya', checkout);
    if (status === 'Rejected') await answer();
    expect(unpaidAmountOf(order)).toBe(status === 'Accepted' ? 0 : 500);
  },
);

it('a repeated request for a checkout gets the one that is already open', async () => {
  expect(await checkoutForContract('divya')).toBe(await checkoutForContract('divya'));
});

it.each<[string, Pick<NewPayment, 'kind' | 'order' | 'repaidLoan'>, number]>([
  ['an order', { kind: 'order', order: riceOrder.id }, 1640000],
  ['a loan', { kind: 'repayment', repaidLoan: '3118' }, 78750],
  ['a contract', { kind: 'repayment', repaidLoan: '9104' }, 84500],
])('a second payment for %s is kept for its payer as unused money', (_, debt, amount) => {
  const { dev } = platform;
  const payer = dev.account('divya').organization!._id;
  const unused = unusedOf(payer, 'INR');
  const money = {
    ...debt,
    payer,
    channel: 'gateway',
    currencyCode: 'INR',
    paymentModeName: 'Payment Gateway',
  } as const;
  for (const kept of [0, amount]) {
    settle(addPayment({ ...money, amount, isMoneyTaken: true }));
    expect(unusedOf(payer, 'INR') - unused).toBe(kept);
  }
});

it('freight that was paid in time is booked even after its request has expired, and cannot be requested again meanwhile', async () => {
  const { dev } = platform;
  const ask = () => {
    const form = { source_id: services.find(s => s.navigation === FREIGHT)!._id, order_id: turmericOrder.id, field_config: [{}] };
    return sendAs('meena', 'POST NET/dynamic-forms/service-requests', form);
  };
  const { _id, end_date } = await ask();
  dev.clock({ by: 15 });
  const quote = quotes.find(q => q.request === _id)!;
  dev.clock({ to: Date.parse(end_date) - 30_000 });
  const booked = await sendAs('meena', `POST NET/dynamic-forms/quotation-bookings/${quote._id}`, { bid_id: quote.bid, coupon_id: null });
  await sendAs('meena', `POST PARTNER/checkout/${booked.payment_meta.order_id}`, { outcome: 'later' });
  dev.clock({ by: 40 });
  await expect(ask()).rejects.toThrow('asked for already');
  dev.clock({ by: 30 });
  expect(serviceRequests.need(_id).request_status).toBe('Booked');
});
