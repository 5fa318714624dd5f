import { expect, it } from 'vitest';
import type { TaskRecord } from '@app/records/app';
import { routingURL } from '@app/services/routing-navigation.modal';
import { connections } from '../businesses/connections';
import { messages } from '../chat/messages';
import { rooms } from '../chat/rooms';
import { FOUR_DIGITS, SIX_DIGITS } from '../codes';
import { drawdowns } from '../credit/drawdowns';
import { tradeLoans } from '../credit/trade-loans';
import { workflowRoute } from '../endpoint';
import { answers } from '../market/answers';
import { items } from '../market/items';
import { requirements } from '../market/requirements';
import { applyOutcome } from '../money/gateway';
import { addPayment, payableAmountOf } from '../money/ledger';
import { payments } from '../money/payments';
import { recordStep, orders } from '../orders/orders';
import { cancelledTruckOrder, chilliOrder, freightOrder, turmericOrder } from '../orders/sample-orders';
import { addedDocuments } from '../orders/shipment-documents';
import { quotes, serviceRequests } from '../services/service-requests';
import { FREIGHT, services } from '../services/trade-services';
import { guaranteedBy, requestOrderCode, type ResponseData, sendAs, platform, updateOrder } from '../test-platform';
import { world } from '../world';
import { tasksOf as tasksIn } from './tasks';

const BUYER = 'divya';
const SELLER = 'ha';
const businessOf = (account: string) => platform.dev.account(account).organization!;
/** The tasks of a business, with their descriptions in English. */
const tasksOf = (own: string, reader?: string) => tasksIn(own, reader).map(task => ({ ...task, description: task.description['en'] }));
/** The titles of an account's tasks that are about its trade with another account. */
async function taskTitles(account: string, partner: string): Promise<string[]> {
  const { turns } = await sendAs(account, 'POST ACC/notification/get-notification-list', { skip: 0, limit: 1 });
  const isAbout = ({ title, description }: TaskRecord) =>
    description.includes(businessOf(partner).organization_name) || title === 'Choose a quote';
  return turns.filter(isAbout).map(({ title }: TaskRecord) => title);
}
const pay = (payment: string) => applyOutcome(payments.need(payment), 'paid');

it('lists the open tasks of both sides at each step of a trade, from the first offer to the review', async () => {
  const buyer = businessOf(BUYER);
  const seller = businessOf(SELLER);
  const proposal = answers.find(a => a.organization === seller._id && a.to === buyer._id)!;
  // Ends everything that was open between the two before.
  for (const drawdown of drawdowns.all()) drawdown.paidOutOn = undefined;
  for (const old of orders.filter(o => o.seller === seller._id)) old.state = 'cancelled';
  let order = 0;
  const drawdown = () => drawdowns.find(d => d.order === String(order))!;
  const addPaper = (documentType: string) =>
    addedDocuments.add({
      order: String(order),
      by: seller._id,
      documentType,
      mediaUrl: '',
      mediaId: '',
      visibility: 'Public',
      status: 'Approved',
    });
  /** What happens, and the tasks that the buyer and the seller have after it. */
  const steps: [step: string, act: () => unknown, buyer: string[], seller: string[]][] = [
    ['the seller has made an offer', () => undefined, ['Decide on a proposal'], []],
    [
      'it is accepted',
      () => sendAs(BUYER, `PATCH NET/sn-sales-documents/status/${proposal._id}`, { status: 'Accepted' }),
      ['Place your order'],
      [],
    ],
    [
      'it is ordered, with a guarantee',
      async () => {
        await requestOrderCode(BUYER, 'Order Initiation');
        const itemDocuments = [{ itemName: 'Cashew kernels', quantity: 50, unitCode: 'KG', rate: 600, amount: 30000, amountWithTax: 0 }];
        const price = { itemDocuments, grandTotal: 30000, currencyCode: 'INR', shipping_details: {} };
        const paymentDueDate = world.day(30);
        const from = { rfq_id: proposal.source, proposal_id: proposal._id };
        const input = { tradeType: 'Buy', ...from, otp: FOUR_DIGITS, paymentDueDate, ...price, ...guaranteedBy(BUYER) };
        const { data } = await sendAs(BUYER, workflowRoute('vemo-create-order'), { input });
        order = Math.floor(data.vemo_order.purchaseOrderId / 10);
      },
      [],
      [],
    ],
    [
      'the seller accepts it: the buyer decides on the contract with the lender first',
      async () => {
        await requestOrderCode(SELLER, 'Order Approved', order);
        await updateOrder(SELLER, `${order}2`, 'Accepted');
      },
      [],
      ['Add your bank account', 'Ship the goods'],
    ],
    [
      'the seller names the account to which the lender can pay',
      () => {
        const account = { accountNumber: '0071002318842', bankCode: 'DNBKVNVX', bankName: 'Dong Nai Bank', accountHolderName: 'Tra Linh' };
        return sendAs(SELLER, 'POST ACC/bank-accounts', { ...account, orgId: businessOf(SELLER)._id });
      },
      [],
      ['Ship the goods'],
    ],
    [
      'the seller asks for freight',
      () => {
        return sendAs(SELLER, 'POST NET/dynamic-forms/service-requests', {
          source_id: services.named('navigation', FREIGHT)._id,
          order_id: order,
          field_config: [{ field_name: 'number_of_containers', field_value: 1 }],
        });
      },
      [],
      [],
    ],
    ['quotes have come', () => platform.dev.clock({ by: 16 }), [], ['Choose a quote']],
    [
      'they look at them, and go on',
      () => sendAs(SELLER, `GET NET/dynamic-forms/service-requests/${serviceRequests.all().at(-1)!._id}`),
      [],
      ['Choose a quote'],
    ],
    [
      'they book one',
      async () => {
        const quote = quotes.all().at(-1)!;
        const booked: ResponseData = await sendAs(SELLER, `POST NET/dynamic-forms/quotation-bookings/${quote._id}`, { bid_id: quote.bid });
        pay(booked.payment_order_id);
      },
      [],
      ['Ship the goods'],
    ],
    ['they write the invoice', () => addPaper('Commercial invoice'), [], ['Ship the goods']],
    ['their goods are on the way, with papers', () => addPaper('Packing list'), [], ['Payment expected']],
    [
      'the lender pays',
      async () => {
        const contractId = drawdown().contract.id;
        const { data } = await sendAs(BUYER, workflowRoute('calculate-save-kfs-data'), { input: { contractId } });
        const contactNumber = platform.dev.account(BUYER).user.user_phone_number!.phone_number;
        const code = { contactNumber, external_reference_id: contractId, resend: false };
        await sendAs(BUYER, workflowRoute('contract-accept-kfs-otp-notification'), { input: code });
        const input = { contractId, action: 'APPROVED', otp: SIX_DIGITS, kfsId: data.kfsId };
        await sendAs(BUYER, workflowRoute('zoltra-one-contract-accept'), { input });
        platform.dev.clock({ by: 12 });
      },
      [],
      [],
    ],
    // The lender accepts no repayment on the day of its own payment.
    ['a day goes by', () => platform.dev.clock({ by: 86_400 }), ['Repay your lender'], []],
    [
      'the buyer repays',
      async () => {
        const input = { loanId: drawdown()._id, repaymentAmount: 30000 };
        const { data } = await sendAs(BUYER, workflowRoute('tf-loan-repayment'), { input });
        pay(data.repaymentTransactionId);
        platform.dev.clock({ by: 12 });
      },
      [],
      [],
    ],
    [
      'the buyer has the goods',
      () => recordStep(orders.need(order), 'buyer', 'delivered'),
      ['Close the order'],
      ['Close the order', 'Write a review'],
    ],
    [
      'the seller reviews the buyer',
      () => sendAs(SELLER, 'POST NET/sn-reviews', { source_id: buyer._id, review_rating: 5, review_comments: 'Paid early' }),
      ['Close the order'],
      ['Close the order'],
    ],
    [
      'one of them closes it',
      () => {
        Object.assign(orders.need(order), { state: 'closing', closureBy: 'buyer' });
        recordStep(orders.need(order), 'buyer', 'closing');
      },
      [],
      ['Close the order or keep it open'],
    ],
  ];
  for (const [step, act, ...tasks] of steps) {
    await act();
    expect([await taskTitles(BUYER, SELLER), await taskTitles(SELLER, BUYER)], step).toEqual(tasks);
  }
});

it('lists a payment to check for its receiver, until they have answered', async () => {
  const { buyer, seller } = orders.need(turmericOrder.id);
  const toCheck = (own: string) => tasksOf(own).flatMap(({ title, description }) => (title === 'Payment to check' ? description : []));
  await sendAs('omar', 'POST OMS/payment-made', { orderId: turmericOrder.orderId, amount: 20000.5, paymentDate: world.day(-1) });
  expect([toCheck(buyer), toCheck(seller)]).toEqual([
    [],
    [expect.stringContaining(`has recorded USD\u00a020,000.50 for ${turmericOrder.number}`)],
  ]);
  // The payment was in progress when the order was closed.
  orders.need(turmericOrder.id).state = 'closed';
  expect(toCheck(seller)).toHaveLength(1);
  const reject = () => sendAs('meena', 'PATCH OMS/payment-statuses', { id: Number(payments.all().at(-1)!._id), status: 'Rejected' });
  await reject();
  expect(toCheck(seller)).toEqual([]);
  // A payment without an order is confirmed or rejected in the same way.
  const how = { channel: 'outside', paymentModeName: 'Bank transfer' } as const;
  addPayment({ kind: 'transfer', payer: buyer, receiver: seller, amount: 310.4, currencyCode: 'USD', ...how });
  expect([toCheck(buyer), toCheck(seller)]).toEqual([[], [expect.stringMatching(/has paid you USD.310\.40/)]]);
  await reject();
  expect(toCheck(seller)).toEqual([]);
});

it('tells both sides once a payment is late, until it is recorded', async () => {
  const { buyer, seller } = orders.need(turmericOrder.id);
  const late = () =>
    [buyer, seller].map(own =>
      tasksOf(own).filter(({ description }) => new RegExp(`${turmericOrder.number} (since|by) `).test(description)),
    );
  // In the lender's time zone, the next day may have begun already.
  platform.dev.set('order', turmericOrder.id, { paymentDueDate: world.day(1) });
  expect(late()).toEqual([[], []]);
  platform.dev.clock({ by: 3 * 86_400 });
  expect(late().map(tasks => tasks.map(({ title, urgency }) => [title, urgency]))).toEqual([
    [['Payment due', 'now']],
    [['Payment is late', 'now']],
  ]);
  await sendAs('omar', 'POST OMS/payment-made', {
    orderId: turmericOrder.orderId,
    amount: payableAmountOf(orders.need(turmericOrder.id)),
    paymentDate: world.day(0),
  });
  expect(late()).toEqual([[], []]);
  // Transport orders bring no payment tasks.
  platform.dev.set('order', freightOrder.id, { paymentDueDate: world.day(0) });
  const transport = orders.need(freightOrder.id);
  const descriptions = [transport.buyer, transport.seller].flatMap(own => tasksOf(own).map(({ description }) => description));
  expect(descriptions.filter(text => text.includes(freightOrder.number))).toEqual([]);
  // The list of unpaid invoices leaves out transport too.
  platform.dev.set('order', cancelledTruckOrder.id, { state: 'confirmed' });
  expect((await sendAs('meena', 'GET OMS/payment-mile-stone/unpaid?limit=-1')).data.map((due: ResponseData) => due.odrId)).toEqual([
    chilliOrder.orderId,
  ]);
});

it('asks the buyer whether the goods have arrived once their day has passed, until the buyer confirms it', async () => {
  const order = orders.need(turmericOrder.id);
  const asked = () =>
    [order.buyer, order.seller].map(own => tasksOf(own).filter(({ title }) => title === 'Have the goods arrived?').length);
  order.form!.shipping_details!.expected_date_of_arrival = world.day(1);
  expect(asked()).toEqual([0, 0]);
  platform.dev.clock({ by: 3 * 86_400 });
  expect(asked()).toEqual([1, 0]);
  recordStep(order, 'buyer', 'delivered');
  expect(asked()).toEqual([0, 0]);
});

it.each([
  ['CIF', [], ['Ask for freight quotes, or ship it yourself and add its papers']],
  ['FOB', ['Ask for freight quotes'], ['Get it ready, and add its papers']],
])('asks the side to book the freight that pays for it under %s', (category_name, buyer, seller) => {
  const order = orders.need(turmericOrder.id);
  order.form!.shipping_details!.incoterms = { _id: '', category_name };
  const todo = (own: string) =>
    tasksOf(own).flatMap(({ title, description }) => (title === 'Ship the goods' ? description.split(':')[0] : []));
  expect([todo(order.buyer), todo(order.seller)]).toEqual([buyer, seller]);
});

it('counts an enquiry about a product as answered once the seller has written in the chat', () => {
  const own = businessOf('meena')._id;
  const asked = answers.filter(a => a.to === own && a.kind === 'enquiry');
  const enquiry = asked.find(a => a.source_kind === 'item')!;
  for (const other of asked) if (other !== enquiry) answers.remove(other._id);
  const isAsked = () => tasksOf(own).some(({ title }) => title === 'Answer an enquiry');
  const { _id: room } = rooms.find(r => [own, enquiry.organization].every(one => r.organizations.includes(one)))!;
  const write = (organization: string) => messages.add({ ...messages.all()[0], room, organization, created_at: world.isoNow() });
  write(enquiry.organization);
  expect(isAsked()).toBe(true);
  write(own);
  expect(isAsked()).toBe(false);
});
it('counts only the enquiry that is named in the chat as answered, if the business has sent several', () => {
  const own = businessOf('meena')._id;
  const waiting = () => tasksOf(own).flatMap(({ description }) => /^\d+ enquiries/.exec(description) ?? []);
  expect(waiting()).toEqual(['25 enquiries']);
  const { source, organization } = answers.filter(a => a.to === own && a.source_kind === 'item')[0];
  const { _id: room } = rooms.find(r => [own, organization].every(one => r.organizations.includes(one)))!;
  const text = `Hello, this is about your enquiry for: ${items.need(source).item_name}.`;
  messages.add({ ...messages.all()[0], room, organization: own, text, created_at: world.isoNow() });
  expect(waiting()).toEqual(['24 enquiries']);
});

it('links several enquiries to the list that shows them', () => {
  const own = businessOf('meena')._id;
  const lists = () =>
    tasksOf(own).flatMap(({ title, description, path }) => (title === 'Answer an enquiry' && /^\d/.test(description) ? path : []));
  expect(lists()).toEqual([routingURL.EnquiryReceivedProductsListPage]);
  const { _id, ...about } = answers.filter(a => a.to === own && a.source_kind === 'requirement' && a.kind === 'enquiry')[0];
  const offers = requirements.filter(r => r.status === 'Open' && r._id !== about.source);
  for (const { _id: source } of offers.slice(0, 3)) answers.add({ ...about, source, status: 'Open' });
  expect(lists()).toEqual([routingURL.MyRequirementsListPage, routingURL.EnquiryReceivedProductsListPage]);
});

it('counts only the proposals that the list behind them shows', () => {
  const { _id: own } = businessOf('omar');
  const { _id, ...about } = answers.filter(a => a.to === own && a.kind === 'proposal')[0];
  const others = requirements.filter(r => r.status === 'Open' && r._id !== about.source);
  for (const { _id: source } of others.slice(0, 2)) answers.add({ ...about, source });
  const toDecide = tasksOf(own).filter(({ title }) => title === 'Decide on a proposal');
  expect(toDecide.map(({ description }) => description)).toEqual([
    '14 proposals wait for your decision.',
    expect.stringContaining('has sent you a proposal for'),
  ]);
});

it('lists no task for a proposal that has expired', () => {
  const offer = answers.find(a => a.status === 'Open' && a.kind === 'proposal' && !!a.valid_until)!;
  const toDecide = () => tasksOf(offer.to).filter(({ title }) => title === 'Decide on a proposal').length;
  const before = toDecide();
  for (const other of answers.filter(a => a.to === offer.to)) other.valid_until = world.day(-2);
  expect([before > 0, toDecide()]).toEqual([true, 0]);
});

it('tells a buyer who can order again that the seller has rejected the last order', () => {
  const own = businessOf('omar')._id;
  const offer = answers.filter(a => a.to === own && a.kind === 'proposal' && a.source_kind === 'requirement')[0];
  for (const other of answers.filter(a => a.to === own && a !== offer)) answers.remove(other._id);
  offer.status = 'Accepted';
  const toOrder = () => tasksOf(own).flatMap(({ title, description }) => (title === 'Place your order' ? description : []));
  expect(toOrder()).toEqual([expect.stringContaining('You have accepted the proposal of')]);
  orders.add({ ...orders.need(turmericOrder.id), _id: '5999', state: 'rejected', answer: { _id: offer._id, status: 'Accepted' } });
  expect(toOrder()).toEqual([expect.stringMatching(/ has rejected ZG-5999\. Their proposal for .* still holds\.$/)]);
});

it('combines tasks that share a page into one, with their number', () => {
  const own = businessOf('meena')._id;
  const asked = () => tasksOf(own).flatMap(({ title, description }) => (title === 'Connection request' ? description : []));
  const [first, ...others] = connections.filter(({ to, status }) => to === own && status === 'Pending');
  for (const { _id } of others.slice(1)) connections.remove(_id);
  expect(asked()).toEqual(['2 businesses would like to connect.']);
  connections.remove(first._id);
  expect(asked()).toEqual([expect.stringContaining('would like to connect.')]);
});

it('lists payment requests among what is urgent as soon as one of them is due soon', () => {
  const own = businessOf('meena')._id;
  const urgencies = () => tasksOf(own).flatMap(({ title, urgency }) => (title === 'Payment request' ? urgency : []));
  expect(urgencies()).toEqual(['now']);
  for (const request of payments.filter(({ status }) => status === 'Requested')) request.dueDate = world.day(30);
  expect(urgencies()).toEqual(['open']);
});

it('lists a trade loan before it is due and while it is late, only for the person who can repay it', async () => {
  const { dev } = platform;
  const { user, organization } = dev.account('divya');
  for (const loan of tradeLoans.filter(l => l.loanStatus === 'ACTIVE' && l._id !== '3118')) loan.loanStatus = 'CLOSED_OBLIGATIONS_MET';
  const named = (reader: string) =>
    tasksOf(organization!._id, reader).flatMap(({ description, urgency }) => (/loan 3118/i.test(description) ? urgency : []));
  const look = (days: number) => {
    dev.clock({ by: days * 86_400 });
    return [named(user._id), named(dev.account('arun').user._id)];
  };
  expect([look(0), look(16), look(16)]).toEqual([[['later'], []], [['now'], []], [['now'], []]]); // prettier-ignore
  addPayment({
    kind: 'repayment',
    repaidLoan: '3118',
    payer: organization!._id,
    channel: 'outside',
    status: 'Accepted',
    amount: 100_000,
    currencyCode: 'INR',
    paymentModeName: '',
  });
  expect(named(user._id)).toEqual([]);
});

it('lists a contract to repay only once the last repayment is booked', () => {
  for (const other of drawdowns.filter(({ _id }) => _id !== '9107')) other.paidOutOn = undefined;
  const owed = () => tasksOf(businessOf('divya')._id).filter(({ path }) => path.endsWith('/9107'));
  // 40,000 of 98,000 are being repaid.
  expect(owed()).toEqual([]);
  payments.find(p => p.repaidLoan === '9107')!.status = 'COMPLETED';
  expect(owed()).toMatchObject([{ description: expect.stringMatching(/You owe INR.58,000\.00/) }]);
});
