import { expect, it } from 'vitest';
import { run } from './area';
import { SIX_DIGITS } from './codes';
import { deniedOf, unusedOf } from './debts';
import { addPayment, settle } from './ledger';
import { directors } from './seeds/directors';
import { orders } from './seeds/orders';
import { organizationOf } from './seeds/organizations';
import { counts, dueOf, payments } from './seeds/payments';
import { quotes, serviceRequests } from './seeds/service-requests';
import { FREIGHT, services } from './seeds/trade-services';
import { type Answer, as, platform } from './test-platform';

type Open = (account: string) => Promise<string>;
const seller = () => organizationOf(platform.world, 'Deccan Harvest Exports');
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
const booking = async (account: string, request = serviceRequests(platform.world).all()[0]): Promise<string> => {
  const quote = quotes(platform.world).find(q => q.request === request._id)!;
  const booked = await as(account, `POST NET/dynamic-forms/quotation-bookings/${quote._id}`, { bid_id: quote.bid, coupon_id: null });
  return booked.payment_meta.order_id;
};
const pay = (account: string, checkout: string) => as(account, `POST PARTNER/checkout/${checkout}`, { outcome: 'paid' });
const read = (checkout: string) => fetch(`${platform.origin}/partner/checkout/${checkout}`).then(page => page.text());
const arrived = () => payments(platform.world).filter(counts).length;

it.each([
  ['An order', order, 'divya', 'arun', 'Arun'],
  // Of her own, in another window.
  ['A loan', loan, 'divya', 'divya', 'You'],
  ['A contract', contract, 'divya', 'arun', 'Arun'],
  ['A booking', account => booking(account), 'meena', 'karthik', 'Karthik'],
])('%s is paid once, however many checkouts lie open, and the other one says by whom', async (_, open, mine, colleague, name) => {
  const first = await open(mine);
  await read(first);
  const before = arrived();
  await pay(colleague, await open(colleague));
  await expect(pay(mine, first)).rejects.toThrow(new RegExp(`^409 ${name}.* (has|have) paid this already. No money was taken`));
  expect(await read(first)).toMatch(/ha(s|ve) paid this already/);
  expect(arrived()).toBe(before + 1);
});

it('whoever was removed from a business books no freight for it at a checkout that is still open on their phone', async () => {
  const [{ organization }, { user }] = [platform.dev.account('meena'), platform.dev.account('venkat')];
  const { email } = user.user_email;
  await as('meena', 'POST PARTNER/transactions/user-invite', { name: 'V', email });
  await as('venkat', `POST ACC/user/invitations/${organization!._id}`, { isAccepted: true });
  user.default_realm_identifier = organization!.realm_identifier;
  const checkout = await booking('venkat');
  await read(checkout);
  await as('meena', 'POST ACC/onboard-business-users/invite', { ownerData: [{ firstName: 'V', lastName: 'P', email }] });
  await as('meena', `DELETE ACC/onboard-business-users/${directors(platform.world).all().at(-1)!._id}`);
  const before = arrived();
  await expect(pay('venkat', checkout)).rejects.toThrow('This payment is over');
  expect([arrived(), serviceRequests(platform.world).all()[0].request_status]).toEqual([before, 'Awaiting Response']);
});

/** A request once more, the first one unless given, with its quotes. */
const askedAgain = (order?: string, request = serviceRequests(platform.world).all()[0]) => {
  const { _id, ...asked } = request;
  const twin = serviceRequests(platform.world).add({ ...asked, order });
  for (const { _id: _, ...quote } of quotes(platform.world).filter(q => q.request === _id))
    quotes(platform.world).add({ ...quote, request: twin._id });
  return twin;
};
it('the same goods go twice for two orders, also when both checkouts lie open', async () => {
  serviceRequests(platform.world).all()[0].order = '5001';
  const order = orders(platform.world).add({ ...orders(platform.world).need('5001'), _id: '5998' });
  const twin = askedAgain(order._id);
  const first = await booking('meena');
  await read(first);
  platform.dev.clock({ by: 60 });
  const before = arrived();
  await pay('meena', await booking('meena', twin));
  await pay('meena', first);
  expect(arrived()).toBe(before + 2);
});
it.each([FREIGHT, 'quality_inspection', 'customised_escrow'])(
  '%s that two colleagues have asked for is booked once, also when both checkouts lie open',
  async navigation => {
    const request = serviceRequests(platform.world).find(r => r.navigation === navigation && r.request_status === 'Awaiting Response')!;
    const twin = askedAgain(undefined, request);
    const first = await booking('meena', request);
    await read(first);
    platform.dev.clock({ by: 60 });
    await pay('karthik', await booking('karthik', twin));
    await expect(pay('meena', first)).rejects.toThrow('(karthik@kaveriagro.test) has paid this already. No money was taken');
    // Whoever accepts a quote after that has said that theirs are other goods.
    platform.dev.clock({ by: 60 });
    const before = arrived();
    await pay('meena', await booking('meena', request));
    expect(arrived()).toBe(before + 1);
  },
);

it('a payment from the wallet is noticed by a checkout that lies open, and what is left can still be paid', async () => {
  const first = await loan('divya');
  const contactNumber = platform.dev.account('divya').organization!.organization_transaction_phone_number!.phone_number;
  await as('divya', run('repayment-loan-otp-notification'), { input: { contactNumber, amount: 8750 } });
  await as('divya', run('bank-transfer'), { input: { referenceTypeId: 3118, amount: '8750', otp: SIX_DIGITS } });
  await expect(pay('arun', first)).rejects.toThrow('INR\u00a070,000.00 is still due');
  expect(unusedOf(platform.world, platform.dev.account('divya').organization!._id, 'INR')).toBe(0);
});

it('a part that was paid while a checkout lay open is not paid there again, though more is due', async () => {
  const part: Open = async account => (await as(account, initiate, { sourceTransactionId: 3118, amount: 8750 })).partnerOrderId;
  const first = await part('divya');
  platform.dev.clock({ by: 60 });
  const contactNumber = platform.dev.account('divya').organization!.organization_transaction_phone_number!.phone_number;
  await as('divya', run('repayment-loan-otp-notification'), { input: { contactNumber, amount: 8750 } });
  await as('divya', run('bank-transfer'), { input: { referenceTypeId: 3118, amount: '8750', otp: SIX_DIGITS } });
  await expect(pay('divya', first)).rejects.toThrow('INR\u00a070,000.00 is still due. No money was taken');
  // Whoever begins anew has read so.
  platform.dev.clock({ by: 60 });
  const before = arrived();
  await pay('divya', await part('divya'));
  expect(arrived()).toBe(before + 1);
});

it('a part that was paid at a checkout while its code was waited for does not leave the wallet, too', async () => {
  const contactNumber = platform.dev.account('divya').organization!.organization_transaction_phone_number!.phone_number;
  const askCode = () => as('divya', run('repayment-loan-otp-notification'), { input: { contactNumber, amount: 8750 } });
  const repay = () => as('divya', run('bank-transfer'), { input: { referenceTypeId: 3118, amount: '8750', otp: SIX_DIGITS } });
  await askCode();
  platform.dev.clock({ by: 60 });
  await pay('divya', (await as('divya', initiate, { sourceTransactionId: 3118, amount: 8750 })).partnerOrderId);
  await expect(repay()).rejects.toThrow('INR\u00a070,000.00 is still due. No money was taken');
  platform.dev.clock({ by: 60 });
  await askCode();
  await repay();
});

it.each(['Accepted', 'Rejected'])('the rest of an order is paid while its seller thinks about a part, which is then %s', async status => {
  const { world } = platform;
  const row = orders(world).need('5006');
  const rest = row.grandTotal - 500;
  const before = await order('divya', rest);
  platform.dev.clock({ by: 1 });
  await as('divya', 'POST OMS/payment-made', { orderId: 5006, amount: 500, paymentDate: new Date(world.now()) });
  const { _id: id } = payments(world).all().at(-1)!;
  const answer = () => as('venkat', 'PATCH OMS/payment-statuses', { id, status });
  // That may be what this checkout was for.
  await expect(pay('divya', before)).rejects.toThrow('waits for its answer first');
  await expect(order('divya', rest + 0.01)).rejects.toThrow('waits for its answer first');
  const checkout = await order('divya', rest);
  platform.dev.clock({ by: 1 });
  if (status === 'Accepted') await answer();
  await pay('divya', checkout);
  if (status === 'Rejected') await answer();
  expect(dueOf(world, row)).toBe(status === 'Accepted' ? 0 : 500);
  // Whoever pays the bills would else send the same money again.
  expect(deniedOf(world, row)).toBe(status === 'Accepted' ? 0 : 500);
});

it('whoever pays the bills reads of all transfers that the seller has not found, and of each once', async () => {
  const { world } = platform;
  const row = orders(world).need('5006');
  const tell = async (...amounts: number[]) => {
    platform.dev.clock({ by: 1 });
    const told = [];
    for (const amount of amounts) {
      await as('arun', 'POST OMS/payment-made', { orderId: 5006, amount, paymentDate: new Date(world.now()) });
      told.push(payments(world).all().at(-1)!._id);
    }
    return told;
  };
  const answer = async (ids: string[], status = 'Rejected') => {
    for (const id of ids) await as('venkat', 'PATCH OMS/payment-statuses', { id, status });
    return deniedOf(world, row);
  };
  expect(await answer(await tell(700000, 500000, 300000))).toBe(1500000);
  expect(await answer(await tell(700000))).toBe(1500000);
  expect(await answer(await tell(700000), 'Accepted')).toBe(800000);
});

it.each([
  [600000, 1140000],
  // As much has come since: it was paid once more, or found after all.
  [1140000, 0],
])('once %d of an order were paid, whoever pays its rest reads of %d that its seller has not found', async (amount, denied) => {
  const { world } = platform;
  const row = orders(world).need('5006');
  await as('arun', 'POST OMS/payment-made', { orderId: 5006, amount: 1140000, paymentDate: new Date(world.now()) });
  await as('venkat', 'PATCH OMS/payment-statuses', { id: payments(world).all().at(-1)!._id, status: 'Rejected' });
  platform.dev.clock({ by: 1 });
  await pay('divya', await order('divya', amount));
  expect(dueOf(world, row)).toBeLessThan(1140000);
  expect(deniedOf(world, row)).toBe(denied);
});

it.each(['Initiated', 'Accepted', 'Rejected'] as const)(
  'whoever pays an order reads of a deposit without one, also where its seller says that it is %s',
  async status => {
    const { world } = platform;
    const { buyer: payer, seller: receiver, currencyCode } = orders(world).need('5006');
    const between = { payer, receiver, currencyCode, by: payer, way: 'outside', paymentModeName: 'Bank transfer' } as const;
    addPayment(world, { ...between, amount: 7000, status });
    const { data } = await as('divya', 'GET OMS/payment-mile-stone/unpaid?skip=0&limit=50');
    expect(data.find((due: Answer) => due.odrId === 5006).odrUnnamedAmount).toBe(7000);
  },
);

it('a part that was repaid in a second window is not repaid in the first one, too, with the same code or a new one', async () => {
  const contactNumber = platform.dev.account('divya').organization!.organization_transaction_phone_number!.phone_number;
  const askCode = async (amount = 8750) => {
    platform.dev.clock({ by: 40 });
    await as('divya', run('repayment-loan-otp-notification'), { input: { contactNumber, amount } });
  };
  const repay = (readFor = 0) =>
    as('divya', run('bank-transfer'), { input: { referenceTypeId: 3118, amount: '8750', otp: SIX_DIGITS, readFor } });
  await askCode();
  await askCode();
  await repay();
  platform.dev.clock({ by: 10 });
  const refusal = 'INR\u00a070,000.00 is still due. No money was taken';
  await expect(repay()).rejects.toThrow(refusal);
  // Nor after something else was begun in the second one.
  await askCode(500);
  await askCode();
  await expect(repay(130)).rejects.toThrow(refusal);
  // Whoever begins anew has read what is left.
  await askCode();
  await repay();
});

it('a checkout whose answer got lost before anybody saw it is the same as the next', async () => {
  const first = await contract('divya');
  expect(await contract('divya')).toBe(first);
  await read(first);
  expect(await contract('divya')).not.toBe(first);
  // The older one may still lie open in another window.
  await expect(pay('divya', first)).rejects.toThrow('409 This payment is over');
});

it.each([
  ['an order', { order: '5006' }, 1640000],
  ['a loan', { loan: '3118' }, 78750],
  ['a contract', { loan: '9104' }, 84500],
])('what a bank has taken for %s that was paid already stays with its payer', (_, debt, amount) => {
  const { world, dev } = platform;
  const payer = dev.account('divya').organization!._id;
  const unused = unusedOf(world, payer, 'INR');
  const money = {
    ...debt,
    payer,
    receiver: '',
    by: payer,
    way: 'gateway',
    currencyCode: 'INR',
    paymentModeName: 'Payment Gateway',
  } as const;
  for (const kept of [0, amount]) {
    settle(world, addPayment(world, { ...money, amount, taken: true }));
    expect(unusedOf(world, payer, 'INR') - unused).toBe(kept);
  }
});

it('freight that was paid for in time is booked after its request has run out, and nobody books it again meanwhile', async () => {
  const { world, dev } = platform;
  const ask = () => {
    const form = { source_id: services(world).find(s => s.navigation === FREIGHT)!._id, order_id: '5001', field_config: [{}] };
    return as('meena', 'POST NET/dynamic-forms/service-requests', form);
  };
  const { _id, end_date } = await ask();
  dev.clock({ by: 15 });
  const quote = quotes(world).find(q => q.request === _id)!;
  dev.clock({ to: Date.parse(end_date) - 30_000 });
  const booked = await as('meena', `POST NET/dynamic-forms/quotation-bookings/${quote._id}`, { bid_id: quote.bid, coupon_id: null });
  await as('meena', `POST PARTNER/checkout/${booked.payment_meta.order_id}`, { outcome: 'later' });
  dev.clock({ by: 40 });
  await expect(ask()).rejects.toThrow('asked for already');
  dev.clock({ by: 30 });
  expect(serviceRequests(world).need(_id).request_status).toBe('Booked');
});

it('whoever has a checkout open for an order that was closed unpaid is not told that it was paid', async () => {
  const { world } = platform;
  await as('divya', 'POST OMS/payment-made', { orderId: 5006, amount: 500, paymentDate: new Date(world.now()) });
  await as('venkat', 'PATCH OMS/payment-statuses', { id: payments(world).all().at(-1)!._id, status: 'Accepted' });
  platform.dev.clock({ by: 60 });
  const checkout = await order('divya', 1639500);
  platform.dev.clock({ by: 60 });
  orders(world).need('5006').state = 'closed';
  await expect(pay('divya', checkout)).rejects.toThrow('409 This is no longer to be paid. No money was taken');
});
