import { describe, expect, it } from 'vitest';
import { routingURL } from '@app/services/routing-navigation.modal';
import { writtenTerms } from '@app/zoltra-oms/order-terms';
import { run } from '../area';
import { organizationOf } from '../businesses/companies';
import { lenderPays } from '../credit/drawings';
import { SAMPLE_PDF } from '../files';
import { ports } from '../lists/ports';
import { answers } from '../market/answers';
import { items } from '../market/items';
import { payments } from '../money/payments';
import { notices } from '../notices/notices';
import { users } from '../people/people';
import { serviceRequests } from '../services/service-requests';
import { FREIGHT, services } from '../services/trade-services';
import { type Answer, as, platform } from '../test-platform';
import { world } from '../world';
import { amendments } from './amendments';
import { arrive } from './moves';
import { orders } from './orders';

const PURCHASE = run('vemo-update-purchase-document-status');
const SALE = run('vemo-update-sales-document-status');
const OTP = '4072';
const askCode = (account: string, email: string, actionType: string, orderId?: string) =>
  as(account, 'POST OMS/otp/create-otp', { otpChannel: 'Phone', deliveredTo: email, actionType, orderId });

const DIVYA = 'divya@palardryfruit.test';
const ANILA = 'anila@malabarcrest.test';

const CONSENT = { document_name: 'Order consent', approval_status: 'Approved' };
const newOrder = ({ grandTotal = 0.1 + 0.2, ...more }: { grandTotal?: number; [field: string]: unknown } = {}) => ({
  input: {
    tradeType: 'Buy',
    organization_id: organizationOf('Malabar Crest Spices')._id,
    itemDocuments: [{ itemName: 'Black pepper', quantity: 3, unitCode: 'MT', rate: grandTotal / 3, amount: grandTotal, amountWithTax: 0 }],
    grandTotal,
    currencyCode: 'INR',
    order_details: {},
    shipping_details: {},
    otp: OTP,
    ...more,
  },
});

async function place(more = {}): Promise<number> {
  await askCode('divya', DIVYA, 'Order Initiation');
  const { data } = await as('divya', run('vemo-create-order'), newOrder(more));
  return data.vemo_order.purchaseOrderId;
}

it('takes an order from both sides to its closure, and lets nobody act out of turn', async () => {
  const purchase = await place({ grandTotal: 1000.5 });
  const sale = purchase + 1;
  const number = String(Math.floor(purchase / 10));
  const read = async () => {
    const { data } = await as('anila', `GET OMS/order/sale-orders/${sale}`);
    return [data.order_data.buyerStatus, data.order_data.sellerStatus, data.order_data.paymentDueAmount];
  };
  expect(await read()).toEqual(['Order Initiated', 'Order Pending', 1000.5]);
  await expect(as('divya', PURCHASE, { id: String(purchase), status: 'Accepted', otp: OTP })).rejects.toThrow('has changed');
  await expect(as('anila', SALE, { id: String(sale), status: 'Accepted', otp: OTP })).rejects.toThrow('not right');
  await askCode('anila', ANILA, 'Order Approved', number);
  const accepted = await as('anila', SALE, { id: String(sale), status: 'Accepted', otp: OTP });
  expect([accepted.saleOrderId, accepted.purchaseOrderId]).toEqual([sale, undefined]);

  // A payment counts once the other side says so, and never above what is due.
  const pay = (amount: number) => as('divya', 'POST OMS/payment-made', { orderId: Number(number), amount, paymentDate: new Date() });
  await expect(pay(1000.51)).rejects.toThrow('more than is due');
  await pay(1000.5);
  const { data } = await as('divya', `GET OMS/order/purchase-orders/${purchase}`);
  const decide = { id: data.payments[0].id, status: 'Accepted' };
  expect(data.order_data.paymentDueAmount).toBe(1000.5);
  await expect(as('divya', 'PATCH OMS/payment-statuses', decide)).rejects.toThrow('decided already');
  await as('anila', 'PATCH OMS/payment-statuses', decide);
  expect(await read()).toEqual(['Order Confirmed', 'Order Confirmed', 0]);

  await askCode('divya', DIVYA, 'Closure Initiation', number);
  await as('divya', PURCHASE, { id: String(purchase), status: 'Initialized', otp: OTP });
  const newest = async () => (await as('anila', 'POST ACC/notification/get-notification-list', { skip: 0, limit: 1 })).data[0];
  expect(await newest()).toMatchObject({ description: expect.stringContaining('asks to close'), is_read: false });
  expect((await read()).slice(0, 2)).toEqual(['Closure Initiated', 'Closure Pending']);
  await askCode('divya', DIVYA, 'Order Closure', number);
  await expect(as('divya', PURCHASE, { id: String(purchase), status: 'Closed', otp: OTP })).rejects.toThrow('has changed');
  await as('anila', SALE, { id: String(sale), status: 'Confirmed', actionType: 'Closure Reject' });
  expect((await read())[0]).toBe('Order Confirmed');
  // Whoever has answered isn't asked any more.
  expect(await newest()).toMatchObject({ is_read: true });
});

describe('an order', () => {
  const NO = '5006';
  const ACCOUNTS = { buyer: 'divya', seller: 'venkat' } as const;
  type Side = keyof typeof ACCOUNTS;
  const STATES = ['created', 'confirmed', 'closing', 'closed', 'rejected', 'withdrawn', 'cancelled'] as const;
  const step = (status: string) => (side: Side) =>
    as(ACCOUNTS[side], side === 'buyer' ? PURCHASE : SALE, { id: `${NO}${side === 'buyer' ? 1 : 2}`, status, otp: '0' });
  const send = (call: string, body: object) => (side: Side) => as(ACCOUNTS[side], call, body);
  const paid = { orderId: NO, amount: 1e9, paymentDate: new Date() };
  const freight = () => services.named('navigation', FREIGHT)._id;

  // In which states, by whose word it has come there ("own" or "other"), and for which side.
  it.each<[string, RegExp, (side: Side) => Promise<unknown>]>([
    ['accepted', /^created other/, step('Accepted')],
    ['rejected', /^created other/, step('Rejected')],
    ['withdrawn', /^created own/, step('Withdrawn')],
    ['asked to be closed', /^confirmed/, step('Initialized')],
    ['closed', /^closing other/, step('Closed')],
    ['kept open', /^closing/, step('Confirmed')],
    ['disputed', /^(confirmed|closing|closed) .* buyer/, send(run('vemo-raise-dispute'), { input: { orderId: NO } })],
    ['called in', /^(created|closing) own|^confirmed .* seller/, send('POST OMS/order/reminders', { orderId: NO })],
    ['paid', /^(confirmed|closing) .* buyer/, send('POST OMS/payment-made', paid)],
    ['said to be paid', /^(confirmed|closing) .* seller/, send('POST OMS/payment-received', paid)],
    ['acknowledged', /^(confirmed|closing|closed) .* buyer/, send('POST OMS/order/due-amount-acknowledgements', { orderId: NO })],
    [
      'moved by a forwarder',
      /^(confirmed|closing)/,
      side => send('POST NET/dynamic-forms/service-requests', { source_id: freight(), field_config: [{}], order_id: NO })(side),
    ],
    [
      'changed',
      /^(confirmed|closing)/,
      side =>
        send(run('vemo-update-amendment-status'), { input: { id: side === 'buyer' ? 40991 : 40992, amendmentStatus: 'Approved' } })(side),
    ],
  ])('is %s only by the side whose turn it is, and at its time', async (deed, allowed, act) => {
    const order = orders.need(NO);
    const { buyer, seller } = order;
    const [may, should]: string[][] = [[], []];
    for (const state of STATES)
      for (const by of ['buyer', 'seller'] as const)
        for (const side of ['buyer', 'seller'] as const) {
          Object.assign(order, { state, by, closureBy: state === 'closing' ? by : undefined, dispute: undefined });
          for (const { _id } of serviceRequests.filter(r => r.order === NO)) serviceRequests.remove(_id);
          amendments.remove('4099');
          const answers = { [buyer]: 'Pending', [seller]: 'Pending' } as const;
          if (deed === 'changed') amendments.add({ _id: '4099', order: NO, proposedValue: {}, answers });
          const place = `${state} ${by === side ? 'own' : 'other'} ${side}`;
          const said = await act(side).then(() => '', String);
          // A wrong code or sum is refused only where the deed itself is open.
          if (!/has changed|Only the|within 3 days/.test(said)) may.push(place);
          if (allowed.test(place)) should.push(place);
        }
    expect(may).toEqual(should);
  });

  it('keeps what an empty form leaves out from its paper', async () => {
    const shipping_details = { port_of_arrival: [null], incoterms: null, requiredDocuments: null, expected_ship_date: null };
    const id = await place({ order_details: null, shipping_details });
    const headers = { authorization: `Bearer ${platform.dev.signIn('anila')['accessToken']}` };
    const paper = await fetch(`${platform.origin}/oms/order/pdf-files/${id}`, { headers });
    // One that nobody reads to its end keeps the platform from closing.
    expect([paper.status, (await paper.arrayBuffer()).byteLength > 0]).toEqual([200, true]);
  });

  it('is not closed while somebody wants to have it changed', async () => {
    await expect(as('omar', PURCHASE, { id: '50011', status: 'Initialized', otp: OTP })).rejects.toThrow('has changed');
  });
});

it('gives a buyer the service, the account and the papers that belong to the order', async () => {
  const service = services.named('navigation', 'quality_inspection')._id;
  const purchase = await place({ grandTotal: 1000, service: [{ dynamic_form_fields_id: service, field_config: [] }] });
  const id = String(Math.floor(purchase / 10));
  await askCode('anila', ANILA, 'Order Approved', id);
  await as('anila', SALE, { id: String(purchase + 1), status: 'Accepted', otp: OTP });
  const { data: news } = await as('divya', 'POST ACC/notification/get-notification-list', { skip: 0, limit: 9 });
  const description = `Tell us what you need for ZG-${id}: Quality inspection`;
  expect(news).toContainEqual(expect.objectContaining({ description, notification_url: `/${routingURL.SecuredServicesPage}` }));

  const { data: dues } = await as('divya', 'GET OMS/payment-mile-stone/unpaid?skip=0&limit=-1');
  const due = dues.find((one: Answer) => String(one.odrId) === id);
  const { data: accounts } = await as('divya', `GET OMS/accounts?businessUnitId=${due.odrBusinessUnitId}`);
  const { bankName, accountNumber } = lenderPays(orders.need(id).seller)!;
  expect([accounts[0].branchId.branch_name, accounts[0].businessUnitId.name]).toEqual([bankName, `•••• ${accountNumber.slice(-4)}`]);

  arrive(orders.need(id));
  const papers = async () => (await as('divya', `GET OMS/delivery-notes/${id}`)).data.attachments.map((file: Answer) => file.media_id);
  expect(await papers()).toEqual([]);
  const paper = { documentType: 'Bill of lading', mediaUrl: `${platform.origin}/dam/files/${SAMPLE_PDF}/bl.pdf`, mediaId: SAMPLE_PDF };
  await as('anila', `POST OMS/order/documents/${purchase + 1}`, paper);
  expect(await papers()).toEqual([SAMPLE_PDF]);
});

it('lets the buyer alone say that the goods are there, also where nobody has announced them, and only once', async () => {
  const purchase = await place();
  const id = String(purchase).slice(0, -1);
  const receive = async (account: string) => {
    const deliveredTo = platform.dev.account(account).user.user_email.email;
    await as(account, 'POST OMS/otp/create-otp', { otpChannel: 'Phone', deliveredTo, actionType: 'Delivery', orderId: id });
    return as(account, 'POST OMS/delivery-notes', { id, otp: '4072', otpChannel: 'Phone', actionType: 'Delivery', deliveredTo });
  };
  const note = async () => (await as('divya', `GET OMS/order/purchase-orders/${purchase}`)).data.deliveryNote;
  expect(await note()).toBeUndefined();
  await expect(receive('divya')).rejects.toThrow();
  const order = orders.need(id);
  order.state = 'confirmed';
  expect(await note()).toBe(Number(id));
  await expect(receive('anila')).rejects.toThrow();
  await receive('divya');
  expect(await note()).toBeUndefined();
  await expect(receive('divya')).rejects.toThrow('confirmed already');
  // A carrier that comes later asks nobody again.
  arrive(order);
  expect(order.steps.map(({ action }) => action)).toEqual(['created', 'delivered']);
});

it('keeps whole cents, and makes one order out of one code', async () => {
  const purchase = await place();
  const { data } = await as('divya', `GET OMS/order/purchase-orders/${purchase}`);
  expect(data.order_data.grandTotal).toBe(0.3);
  await expect(as('divya', run('vemo-create-order'), newOrder())).rejects.toThrow('not right');
});

it.each([
  ['a price that nobody can read', { itemDocuments: [{ itemName: 'Black pepper', quantity: 3, rate: '0,1', amount: 0.3 }] }],
  ['a total without end', { grandTotal: 1e308 }],
  ['a total below the smallest coin', { grandTotal: 0.001 }],
  ['no total', { grandTotal: 0 }],
  ['no currency', { currencyCode: undefined }],
  ['a due day that nobody can read', { paymentDueDate: 'soon' }],
  // A lender would take it for one in 2001.
  ['a due day in words', { paymentDueDate: '31 December 2027 23:00' }],
])('takes no order with %s', async (_, more) => {
  await expect(place(more)).rejects.toThrow(/too large|enter an? (amount|price|quantity)|choose a (currency|day)/);
});

it('takes one order from a proposal, and from nobody but its two sides', async () => {
  const palar = organizationOf('Palar Dry Fruit Imports')._id;
  const proposal = answers.find(answer => answer.kind === 'proposal' && answer.to === palar)!;
  const more = { proposal_id: proposal._id, organization_id: proposal.organization };
  await expect(as('omar', run('vemo-create-order'), newOrder(more))).rejects.toThrow('two other businesses');
  await place(more);
  expect(proposal.status).toBe('Ordered');
  await expect(place(more)).rejects.toThrow('ordered already');
});

it('names no enquiry behind an order, so that its buyer can copy the order once it has come to nothing', async () => {
  const item_id = items.find(i => i.organization === organizationOf('Malabar Crest Spices')._id)!._id;
  const { _id: proposal_id } = await as('divya', 'POST NET/sn-sales-documents/enquiries', { item_id, quantity: 5 });
  const purchase = await place({ proposal_id });
  expect((await as('divya', `GET OMS/order/purchase-orders/${purchase}`)).data.proposalId).toBeUndefined();
});

/** A proposal that its buyer has accepted, and what they send to order from it. */
function acceptedProposal() {
  const palar = organizationOf('Palar Dry Fruit Imports')._id;
  const proposal = answers.find(answer => answer.kind === 'proposal' && answer.to === palar)!;
  proposal.status = 'Accepted';
  const items = [{ item_name: 'Cashew kernels W320', quantity: 2, rate: 500, amount: 1000 }];
  const quotation = { quotation_id: proposal._id };
  return { proposal, body: { ref_org_id: proposal.organization, currency_code: 'USD', grand_total: 1000, items, quotation } };
}

it('agrees on no port and no paper for a buyer who has named none', async () => {
  const { body } = acceptedProposal();
  const { order } = await as('divya', 'POST OMS/order', body);
  const { shipping_details: way } = (await as('divya', `GET OMS/order/purchase-orders/${order._id}`)).data;
  expect(way).toMatchObject({ port_of_destination: [], port_of_arrival: [], destination_of_arrival: [{ country_code: 'IN' }] });
  expect(way.requiredDocuments ?? []).toEqual([]);
});

it('lets the seller of an order from a proposal complain once the day has passed by which it was to be paid', async () => {
  const { proposal, body } = acceptedProposal();
  await expect(as('divya', 'POST OMS/order', { ...body, paymentDueDate: 'soon' })).rejects.toThrow('choose a day');
  const { order } = await as('divya', 'POST OMS/order', { ...body, paymentDueDate: world.day(2) });
  const orderId = order._id.slice(0, -1);
  orders.need(orderId).state = 'confirmed';
  const seller = users.find(u => u.organizations[0] === proposal.organization)!.user_email.email;
  const complain = () => as(seller, run('vemo-raise-dispute'), { input: { orderId } });
  await expect(complain()).rejects.toThrow('after the due date');
  platform.dev.clock({ by: 3 * 86_400 });
  await complain();
});

it('names all goods of an order where somebody accepts it with others, or says that they have come', async () => {
  const line = { itemSourceId: '', itemSourceType: 'Product', unitCode: 'MT', rate: 100, amountWithTax: 0 };
  const itemDocuments = [5, 2].map(quantity => ({ ...line, itemName: `Goods ${quantity}`, quantity, amount: 100 * quantity }));
  const no = String(Math.floor((await place({ itemDocuments, grandTotal: 700 })) / 10));
  const named = ({ products }: Answer) => products.map(({ itemName, quantity }: Answer) => `${quantity} ${itemName}`).join();
  const { data } = await as('anila', 'GET OMS/order/get-order-list?documentType=SO&documentStatus=Initialized');
  expect(named(data.find(({ orderId }: Answer) => orderId === Number(no)))).toBe('5 Goods 5,2 Goods 2');
  platform.dev.set('order', no, { state: 'confirmed' });
  arrive(orders.need(no));
  expect(named((await as('divya', `GET OMS/delivery-notes/${no}`)).data.Order)).toBe('5 Goods 5,2 Goods 2');
  expect(notices.all().at(-1)!.description['en']).toContain('delivered 5 MT Goods 5 + 2 MT Goods 2.');
});

it('lets the buyer order again from an accepted proposal once the seller has rejected the order', async () => {
  const palar = organizationOf('Palar Dry Fruit Imports')._id;
  const proposal = answers.find(answer => answer.kind === 'proposal' && answer.to === palar)!;
  proposal.status = 'Accepted';
  const more = { proposal_id: proposal._id, organization_id: proposal.organization };
  await place(more);
  const order = orders.all().at(-1)!;
  const seller = users.find(u => u.organizations[0] === proposal.organization)!.user_email.email;
  await as(seller, SALE, { id: `${order._id}2`, status: 'Rejected' });
  expect(proposal.status).toBe('Accepted');
  // The page of the old order leads there, until it was ordered.
  const wayOn = async () => (await as('divya', `GET OMS/order/purchase-orders/${order._id}1`)).data.orderAgain;
  expect(await wayOn()).toContain(proposal.source);
  await place(more);
  expect(await wayOn()).toBeUndefined();
});

it('guarantees no more than the line of the buyer has left, and only with their consent', async () => {
  const guaranteed = { requestPaymentGuarentee: true, input: CONSENT, paymentDueDate: world.day(20) };
  await expect(place({ ...guaranteed, paymentDueDate: null })).rejects.toThrow('needs a day by which it is to be paid');
  await expect(place({ ...guaranteed, input: undefined })).rejects.toThrow('consent to the payment guarantee');
  await askCode('divya', DIVYA, 'Order Initiation');
  await expect(as('divya', run('vemo-create-order'), newOrder({ ...guaranteed, grandTotal: 2019299.26 }))).rejects.toThrow(
    'limit is too low',
  );
  const accept = { id: '50051', status: 'Accepted', otp: OTP };
  await askCode('divya', DIVYA, 'Order Approved', '5005');
  await expect(as('divya', PURCHASE, accept)).rejects.toThrow('consent to the payment guarantee');
  await as('divya', PURCHASE, { ...accept, input: CONSENT });
  await expect(place({ ...guaranteed, grandTotal: 319299.26 })).rejects.toThrow('limit is too low');
  await place({ ...guaranteed, grandTotal: 319299.25 });
});

it('takes a yes on the page of a document, or to several orders, only with the right side, a code and the consent to a loan', async () => {
  const agree = (account: string, orderId: number, more: object = {}) =>
    as(account, 'POST PARTNER/transactions/consent', { orderId, otp: OTP, ...more });
  const askThere = (account: string, orderId: number) => as(account, 'POST PARTNER/transactions/code', { orderId });
  const stateOf = (id: string) => orders.need(id).state;

  // Omar has placed it.
  await expect(askThere('omar', 5002)).rejects.toThrow('has changed');
  await expect(agree('omar', 5002)).rejects.toThrow('has changed');
  await expect(agree('meena', 5002)).rejects.toThrow('not right');
  await askThere('divya', 5005);
  await expect(agree('divya', 5005)).rejects.toThrow('consent to the payment guarantee');
  const bulk = { action: 'Accepted', otp: Number(OTP), orders: [{ orderId: 5005, payload: { input: { id: '50051' } } }] };
  await expect(as('divya', 'POST OMS/order/bulk-approvals', bulk)).rejects.toThrow('consent to the payment guarantee');
  expect([stateOf('5002'), stateOf('5005')]).toEqual(['created', 'created']);
  await agree('divya', 5005, { isLoanAgreed: true });
  expect(stateOf('5005')).toBe('confirmed');

  await askThere('meena', 5002);
  const all = (id: string) => ({ action: 'Accepted', otp: Number(OTP), orders: [{ orderId: 5002, payload: { input: { id } } }] });
  await expect(as('omar', 'POST OMS/order/bulk-approvals', all('50021'))).rejects.toThrow('still wait');
  platform.dev.set('order', '5002', { state: 'withdrawn' });
  await expect(agree('meena', 5002)).rejects.toThrow('has changed');
  await expect(as('meena', 'POST OMS/order/bulk-approvals', all('50022'))).rejects.toThrow('still wait');
});

it('lets nobody accept an order that they haven’t read because it ships with another one', async () => {
  const [main, part] = ['5002', '5012'].map(id => orders.need(id));
  Object.assign(part, { state: 'created', by: 'buyer', buyer: main.buyer, parentOrderId: 5002 });
  const { facts, yes, worth } = await as('meena', 'POST PARTNER/transactions/document', { orderId: 5002 });
  expect(facts.filter(([label]: [string]) => label.startsWith('ZG-'))).toEqual([
    ['ZG-5002', 'USD\u00a037,800.00'],
    ['ZG-5012', 'USD\u00a08,600.00'],
  ]);
  expect(yes).toBe('Accept the order for USD\u00a046,400.00');
  // Meena counts in rupees.
  expect(worth).toBe('about INR\u00a040,55,000');
  // Where it goes, and which papers the buyer wants, are a part of what is agreed to.
  expect(facts).toContainEqual(['To', expect.stringContaining('United Arab Emirates')]);
  expect(facts).toContainEqual(['Documents', 'Commercial invoice, Packing list']);

  await askCode('meena', 'meena@kaveriagro.test', 'Order Approved', '5002');
  const bulk = { action: 'Accepted', otp: Number(OTP), orders: [{ orderId: 5002, payload: { input: { id: '50022' } } }] };
  await as('meena', 'POST OMS/order/bulk-approvals', bulk);
  expect([main.state, part.state]).toEqual(['confirmed', 'created']);
});

it('shows a payment to each side as its own, and counts a transfer that both write down once', async () => {
  const paid = { orderId: 5007, amount: 50000.3, paymentDate: new Date() };
  await as('divya', 'POST OMS/payment-made', paid);
  await expect(as('venkat', 'POST OMS/payment-received', paid)).rejects.toThrow('has recorded this amount already');
  // The buyer may also write it down where they were asked for it.
  await as('suresh', 'POST OMS/payment-received', { ...paid, orderId: 5004, amount: 308000 });
  const { data: asked } = await as('meena', 'POST OMS/payment-requests/list', { skip: 0, limit: 100 });
  const request = asked.find((one: { amount: number }) => one.amount === 308000);
  const input = { paymentId: request.id, amount: 308000, transactionDate: '2026-1-1', paymentModeName: 'Cash' };
  await expect(as('meena', run('record-offline-payment', 'PAYWF'), { input })).rejects.toThrow('has recorded this amount already');
  const { id } = (await as('divya', 'GET OMS/order/purchase-orders/50071')).data.payments.at(-1);
  await expect(as('venkat', `GET OMS/payment-made/${id}`)).rejects.toThrow('does not exist');
  const payment = await as('venkat', `GET OMS/payment-received/${id}`);
  expect(payment.paidToOrgId).toBe(organizationOf('Deccan Harvest Exports')._id);
});

it('takes the last small coins of a debt, and nothing that a waiting payment covers already', async () => {
  platform.dev.set('order', '5006', { grandTotal: 1000.3 });
  const pay = (amount: number) => as('divya', 'POST OMS/payment-made', { orderId: 5006, amount, paymentDate: new Date() });
  await pay(1000);
  await expect(pay(500)).rejects.toThrow('waits for its answer first');
  await pay(0.3);
  const { data } = await as('divya', 'GET OMS/order/purchase-orders/50061');
  expect(data.payments.map((payment: { amount: number }) => payment.amount).sort()).toEqual([0.3, 1000]);
});

it('changes an order once both sides have agreed to it', async () => {
  // As an order that was placed from a proposal keeps them.
  orders.need('5001').form = { order_details: { terms_and_cond: 'All in advance' } };
  const { amendmentRequestStatusData: parts, amendmentData } = await as('omar', 'GET OMS/order/amendment-records/4001');
  expect(amendmentData.previousValue).toMatchObject({ paymentTerms: 'All in advance' });
  const decide = (account: string, id: number) =>
    as(account, run('vemo-update-amendment-status'), { input: { id, amendmentStatus: 'Approved' } });
  await decide('omar', parts[0].id);
  await expect(decide('omar', parts[0].id)).rejects.toThrow('has changed');
  const terms = async () => (await as('meena', 'GET OMS/order/sale-orders/50012')).data;
  expect([(await terms()).order_data.sellerStatus, writtenTerms((await terms()).order_details)]).toEqual([
    'Amendment Pending',
    'All in advance',
  ]);
  // The trades, which open in a frame, say the same as the list of orders.
  const trades = (await as('meena', 'POST PARTNER/trades', {})) as Answer[];
  expect(trades.find(({ number }) => number === 'ZG-5001')).toMatchObject({ standing: 'A change is proposed', tone: 'wait' });
  await decide('meena', parts[1].id);
  expect([(await terms()).order_data.sellerStatus, writtenTerms((await terms()).order_details)]).toEqual([
    'Order Confirmed',
    '50% in advance, 50% against documents',
  ]);
});

it('moves the days on which its parts are asked for along with its own', async () => {
  const { buyer, seller, paymentDueDate } = orders.need('5004');
  const days = () => payments.filter(p => p.order === '5004' && p.status === 'Requested').map(p => Date.parse(p.dueDate!)); // prettier-ignore
  const before = days();
  const later = new Date(Date.parse(paymentDueDate!) + 7 * 864e5).toISOString();
  amendments.add({
    ...{ _id: '4103', order: '5004', proposedValue: { paymentDueDate: later } },
    answers: { [buyer]: 'Pending', [seller]: 'Approved' },
  });
  await as('meena', run('vemo-update-amendment-status'), { input: { id: 41031, amendmentStatus: 'Approved' } });
  expect([before.length, days()]).toEqual([2, before.map(day => day + 7 * 864e5)]);
});

it('names the country in which a port lies, whatever stands beside it', async () => {
  const port_of_arrival = [{ ...ports.named('name', 'Hamburg') }];
  const id = await place({ shipping_details: { port_of_arrival, destination_of_arrival: [{ country_name: 'Austria' }] } });
  const { shipping_details: way } = (await as('divya', `GET OMS/order/purchase-orders/${id}`)).data;
  expect(way.destination_of_arrival).toMatchObject([{ country_name: 'Germany' }]);
});

it('shows an order to nobody but its two sides', async () => {
  await expect(as('omar', 'GET OMS/order/purchase-orders/50061')).rejects.toThrow('does not exist');
  await expect(as('meena', 'GET OMS/order/purchase-orders/50011')).rejects.toThrow('does not exist');
});

it.each([
  ['omar', 'Still to pay'],
  ['meena', 'Still to get'],
])('says on the invoice that %s opens how much of it is paid', async (account, left) => {
  const { sum, facts } = await as(account, 'POST PARTNER/transactions/document', { orderId: 5001 });
  const sums = ['Paid', left].map(label => facts.find(([name]: [string]) => name === label)?.[1]);
  expect([sum, ...sums]).toEqual(['USD\u00a082,560.00', 'USD\u00a041,280.00', 'USD\u00a041,280.00']);
});

it('asks on the invoice for nothing that a colleague has sent and the seller has yet to confirm', async () => {
  const { facts } = await as('arun', 'POST PARTNER/transactions/document', { orderId: 5007 });
  const sums = ['Paid', 'Not confirmed yet', 'Still to pay'].map(label => facts.find(([name]: [string]) => name === label)?.[1]);
  expect(sums).toEqual(['INR\u00a03,00,000.00', 'INR\u00a01,00,000.00', 'INR\u00a03,20,000.00']);
  const { facts: sold } = await as('venkat', 'POST PARTNER/transactions/document', { orderId: 5007 });
  expect(sold).toContainEqual(['Still to get', 'INR\u00a03,20,000.00']);
});

it.each([
  [9, 'If you have not paid this by the due date, the lender pays it'],
  [-9, 'The due date is over, so the lender pays this at once'],
])('says before the yes to a debit note who pays it when the order is due in %i days', async (days, text) => {
  const paymentDueDate = new Date(world.now() + days * 864e5).toISOString().slice(0, 10);
  platform.dev.set('order', '5009', { debit: { reason: 'Packing', amount: 10 }, paymentDueDate });
  const { facts } = await as('divya', 'POST PARTNER/transactions/document', { orderId: 50094 });
  expect(facts).toContainEqual(['Payment guarantee', expect.stringContaining(text)]);
});

it.each([
  ['divya', 'Debit Note'],
  ['venkat', 'Credit Note'],
])('tells %s that a %s takes something off the price, and asks for nothing', async (account, title) => {
  const { facts } = await as(account, 'POST PARTNER/transactions/document', { orderId: 5016, title });
  expect(facts).toContainEqual(['Taken off the price', 'INR\u00a012,400.00']);
});

it('adds what a debit note asks for to the order, once its buyer has accepted it', async () => {
  const read = async () => (await as('meena', 'GET OMS/order/sale-orders/50012')).data;
  const before = await read();
  const note = { orderId: 50014, asked: 960 };
  expect((await as('omar', 'POST PARTNER/transactions/document', note)).yes).toBe('Accept USD\u00a0960.00');
  // The order's own documents ask for nothing.
  await expect(as('omar', 'POST PARTNER/transactions/consent', { orderId: 50011 })).rejects.toThrow('has changed');
  await as('omar', 'POST PARTNER/transactions/consent', note);
  await expect(as('omar', 'POST PARTNER/transactions/consent', note)).rejects.toThrow('has changed');
  const { order_data, itemDocuments } = await read();
  expect(order_data.grandTotal - before.order_data.grandTotal).toBe(960);
  expect(order_data.paymentDueAmount - before.order_data.paymentDueAmount).toBe(960);
  expect(itemDocuments.map((line: { amount: number }) => line.amount)).toEqual([82560, 960]);
});

it('tells both sides that a debit note has ended with its order, and owes nobody anything for it', async () => {
  const read = async () => (await as('omar', 'GET OMS/order/purchase-orders/50011')).data;
  expect((await read()).debitNote).toEqual({ reason: 'Fuel surcharge of the carrier', amount: 960 });
  platform.dev.set('order', '5001', { state: 'closing', closureBy: 'buyer' });
  await askCode('meena', 'meena@kaveriagro.test', 'Order Closure', '5001');
  await as('meena', SALE, { id: '50012', status: 'Closed', otp: OTP });
  const { debitNote, steps, order_data } = await read();
  expect([debitNote, order_data.grandTotal]).toEqual([undefined, 82560]);
  expect(steps.map(({ action }: { action: string }) => action).slice(-2)).toEqual(['undebited', 'closed']);
  for (const account of ['omar', 'meena']) {
    const told = notices.filter(n => n.user === platform.dev.account(account).user._id && n.title['en'] === 'Debit note');
    expect(told.map(({ description }) => description['en'])).toEqual([
      expect.stringMatching(/debit note of USD.960\.00 has ended with ZG-5001/),
    ]);
  }
  // Nor can its terms change any more.
  const { amendmentRequestStatusData: parts } = await as('omar', 'GET OMS/order/amendment-records/4001');
  const input = { id: parts[0].id, amendmentStatus: 'Approved' };
  await expect(as('omar', run('vemo-update-amendment-status'), { input })).rejects.toThrow('has changed');
});

it('shows among the papers of a shipment what its two sides have added', async () => {
  const purchase = await place();
  const id = String(purchase).slice(0, -1);
  orders.need(id).state = 'confirmed';
  const mediaUrl = `${platform.origin}/dam/files/${SAMPLE_PDF}/origin.pdf`;
  for (const documentType of ['Packing list', 'Certificate of origin'])
    await as('anila', `POST OMS/order/documents/${purchase + 1}`, { documentType, mediaUrl, mediaId: SAMPLE_PDF });
  for (const reader of ['anila', 'divya']) {
    const { data } = await as(reader, `GET OMS/order/logistics-orders/${id}`);
    const [{ shipmentDocuments }] = data.convertedFrom[0].shipmentSchedulesRecords;
    expect(shipmentDocuments.map((paper: Answer) => paper.documentType)).toEqual(['Packing list', 'Certificate of origin']);
  }
  const { data: sales } = await as('anila', `GET OMS/order/get-order-list?documentType=SO&search=ZG-${id}`);
  expect(sales.map((order: Answer) => order.hasShipmentDocuments)).toEqual([true]);
});

it('changes where the goods go and when', async () => {
  const { buyer, seller, paymentDueDate } = orders.need('5009');
  const change = (_id: string, proposedValue: object) =>
    amendments.add({
      _id,
      order: '5009',
      proposedValue: { ...proposedValue },
      answers: { [buyer]: 'Pending', [seller]: 'Pending' },
    });
  const agree = (account: string, id: number) =>
    as(account, run('vemo-update-amendment-status'), { input: { id, amendmentStatus: 'Approved' } });
  change('4102', { placeOfDischarge: 'Hamburg', departureDate: world.day(9), paymentDueDate: '' });
  await agree('divya', 41021);
  await agree('suresh', 41022);
  const { data } = await as('divya', 'GET OMS/order/purchase-orders/50091');
  expect(data.shipping_details).toMatchObject({
    port_of_arrival: [{ name: 'Hamburg' }],
    destination_of_arrival: [{ country_name: 'Germany' }],
    expected_ship_date: world.day(9),
  });
  expect(data.order_data).toMatchObject({ paymentDueDate, paymentDueAmount: 1_480_000 });
});

it('takes no yes for another debit note or change than the one that was read', async () => {
  const read = async (orderId: number) => ({ orderId, asked: (await as('omar', 'POST PARTNER/transactions/document', { orderId })).asked });
  const [note, change] = [await read(50014), await read(5001)];
  const agree = (body: object) => as('omar', 'POST PARTNER/transactions/consent', body);
  const order = orders.need('5001');
  order.debit = { reason: 'Storage', amount: 9600 };
  await expect(agree(note)).rejects.toThrow('has changed');
  const { answers: said, ...first } = amendments.need('4001');
  said[order.seller] = 'Rejected';
  const later = { paymentDueDate: world.day(1) };
  amendments.add({ ...first, _id: '4103', proposedValue: later, answers: { ...said, [order.seller]: 'Pending' } });
  await expect(agree(change)).rejects.toThrow('has changed');
  await agree(await read(5001));
  await agree(await read(50014));
  expect([order.grandTotal, amendments.need('4103').answers[order.buyer]]).toEqual([92_160, 'Approved']);
});

it('says in lists that a payment was sent, and that an order is partly paid once its seller has the money', async () => {
  const listed = async () =>
    (await as('arun', 'GET OMS/order/get-order-list?order_status=&skip=0&limit=-1')).data.find(({ id }: Answer) => id === 5009)
      ?.paymentStatusName;
  const send = (amount: number) =>
    as('divya', 'POST OMS/payment-made', { orderId: 5009, amount, paymentModeName: 'Bank transfer', paymentDate: world.day(0) });
  const said = [await listed()];
  await send(480_000);
  said.push(await listed());
  await as('suresh', 'PATCH OMS/payment-statuses', { id: payments.all().at(-1)!._id, status: 'Accepted' });
  said.push(await listed());
  await send(1_000_000);
  expect([...said, await listed()]).toEqual(['Unpaid', 'Payment sent', 'Partially Paid', 'Payment sent']);
});
