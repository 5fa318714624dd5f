import { describe, expect, it } from 'vitest';
import { routingURL } from '@app/services/routing-navigation.modal';
import { writtenTerms } from '@app/zoltra-oms/order-terms';
import { organizationOf } from '../businesses/companies';
import { profileOf } from '../businesses/profiles';
import { FOUR_DIGITS } from '../codes';
import { payoutAccount } from '../credit/drawdowns';
import { workflowRoute } from '../endpoint';
import { SAMPLE_PDF } from '../files';
import { ports } from '../lists/ports';
import { answers } from '../market/answers';
import { items } from '../market/items';
import { payments } from '../money/payments';
import { requestInput } from '../money/test-payer';
import { notices } from '../notices/notices';
import { users } from '../people/people';
import { serviceRequests } from '../services/service-requests';
import { FREIGHT, services } from '../services/trade-services';
import { consentOf, guaranteedBy, requestOrderCode, type ResponseData, sendAs, platform, updateOrder } from '../test-platform';
import { world } from '../world';
import { amendments } from './amendments';
import {
  chilliOrder,
  closedRiceOrder,
  cuminOrder,
  newPepperOrder,
  oilOrder,
  onionOrder,
  rejectedOrder,
  riceOrder,
  turmericOrder,
} from './sample-orders';
import { statusOfSeveral } from './repeated-values';
import { announceDelivery } from './transitions';
import { documentId, orders } from './orders';

const newOrder = ({ grandTotal = 0.1 + 0.2, ...more }: { grandTotal?: number; [field: string]: unknown } = {}) => ({
  input: {
    tradeType: 'Buy',
    organization_id: organizationOf('Malabar Crest Spices')._id,
    itemDocuments: [{ itemName: 'Black pepper', quantity: 3, unitCode: 'MT', rate: grandTotal / 3, amount: grandTotal, amountWithTax: 0 }],
    grandTotal,
    currencyCode: 'INR',
    order_details: {},
    shipping_details: {},
    otp: FOUR_DIGITS,
    ...more,
  },
});

/** Places an order as Divya, who buys, and returns the id of her purchase order. The seller's has the next id. */
async function place(more = {}): Promise<number> {
  await requestOrderCode('divya', 'Order Initiation');
  const { data } = await sendAs('divya', workflowRoute('vemo-create-order'), newOrder(more));
  return data.vemo_order.purchaseOrderId;
}

it('takes an order through all steps to its closure, and lets nobody act out of turn', async () => {
  const purchase = await place({ grandTotal: 1000.5 });
  const sale = purchase + 1;
  const number = String(Math.floor(purchase / 10));
  /** The order's status as the buyer and as the seller read it, and what is still to pay. */
  const read = async () => {
    const { data } = await sendAs('anila', `GET OMS/order/sale-orders/${sale}`);
    return [data.order_data.buyerStatus, data.order_data.sellerStatus, data.order_data.paymentDueAmount];
  };
  expect(await read()).toEqual(['Order Initiated', 'Order Pending', 1000.5]);
  await expect(updateOrder('divya', purchase, 'Accepted')).rejects.toThrow('has changed');
  await expect(updateOrder('anila', sale, 'Accepted')).rejects.toThrow('not right');
  await requestOrderCode('anila', 'Order Approved', number);
  const accepted = await updateOrder('anila', sale, 'Accepted');
  expect([accepted.saleOrderId, accepted.purchaseOrderId]).toEqual([sale, undefined]);

  // A payment counts once the other side confirms it, and can't exceed what is due.
  const pay = (amount: number) => sendAs('divya', 'POST OMS/payment-made', { orderId: Number(number), amount, paymentDate: new Date() });
  await expect(pay(1000.51)).rejects.toThrow('more than is due');
  await pay(1000.5);
  const { data } = await sendAs('divya', `GET OMS/order/purchase-orders/${purchase}`);
  const decide = { id: data.payments[0].id, status: 'Accepted' };
  expect(data.order_data.paymentDueAmount).toBe(1000.5);
  await expect(sendAs('divya', 'PATCH OMS/payment-statuses', decide)).rejects.toThrow('decided already');
  await sendAs('anila', 'PATCH OMS/payment-statuses', decide);
  expect(await read()).toEqual(['Order Confirmed', 'Order Confirmed', 0]);

  await requestOrderCode('divya', 'Closure Initiation', number);
  await updateOrder('divya', purchase, 'Initialized');
  const newest = async () => (await sendAs('anila', 'POST ACC/notification/get-notification-list', { skip: 0, limit: 1 })).data[0];
  expect(await newest()).toMatchObject({ description: expect.stringContaining('asks to close'), is_read: false });
  expect((await read()).slice(0, 2)).toEqual(['Closure Initiated', 'Closure Pending']);
  await requestOrderCode('divya', 'Order Closure', number);
  await expect(updateOrder('divya', purchase, 'Closed')).rejects.toThrow('has changed');
  await updateOrder('anila', sale, 'Confirmed');
  expect((await read())[0]).toBe('Order Confirmed');
  // The notification counts as read once its reader has responded.
  expect(await newest()).toMatchObject({ is_read: true });
});

describe('an order', () => {
  const NO = riceOrder.id;
  const ACCOUNTS = { buyer: 'divya', seller: 'venkat' } as const;
  type Side = keyof typeof ACCOUNTS;
  const STATES = ['created', 'confirmed', 'closing', 'closed', 'rejected', 'withdrawn', 'cancelled'] as const;
  const step = (status: string) => (side: Side) => updateOrder(ACCOUNTS[side], documentId(orders.need(NO), side), status, { otp: '0' });
  const send = (call: string, body: object) => (side: Side) => sendAs(ACCOUNTS[side], call, body);
  const paid = { orderId: NO, amount: 1e9, paymentDate: new Date() };
  const freight = () => services.named('navigation', FREIGHT)._id;

  // Each step with the situations in which it is allowed: the order's state, whether this side ("own") or the other one brought it
  // there, and which side this is.
  it.each<[string, RegExp, (side: Side) => Promise<unknown>]>([
    ['accepted', /^created other/, step('Accepted')],
    ['rejected', /^created other/, step('Rejected')],
    ['withdrawn', /^created own/, step('Withdrawn')],
    ['asked to be closed', /^confirmed/, step('Initialized')],
    ['closed', /^closing other/, step('Closed')],
    ['kept open', /^closing/, step('Confirmed')],
    ['disputed', /^(confirmed|closing|closed) .* buyer/, send(workflowRoute('vemo-raise-dispute'), { input: { orderId: NO } })],
    ['reminded of', /^(created|closing) own|^confirmed .* seller/, send('POST OMS/order/reminders', { orderId: NO })],
    ['paid', /^(confirmed|closing) .* buyer/, send('POST OMS/payment-made', paid)],
    ['recorded as paid', /^(confirmed|closing) .* seller/, send('POST OMS/payment-received', paid)],
    ['acknowledged', /^(confirmed|closing|closed) .* buyer/, send('POST OMS/order/due-amount-acknowledgements', { orderId: NO })],
    [
      'given to a forwarder',
      /^(confirmed|closing)/,
      side => send('POST NET/dynamic-forms/service-requests', { source_id: freight(), field_config: [{}], order_id: NO })(side),
    ],
    [
      'changed',
      /^(confirmed|closing)/,
      side =>
        send(workflowRoute('vemo-update-amendment-status'), {
          input: { id: side === 'buyer' ? 40991 : 40992, amendmentStatus: 'Approved' },
        })(side),
    ],
  ])('is %s only by the side that can do it, and only in the right state', async (step, allowed, act) => {
    const order = orders.need(NO);
    const { buyer, seller } = order;
    const accepted: string[] = [];
    const expected: string[] = [];
    for (const state of STATES)
      for (const by of ['buyer', 'seller'] as const)
        for (const side of ['buyer', 'seller'] as const) {
          Object.assign(order, { state, placedBy: by, closureBy: state === 'closing' ? by : undefined, dispute: undefined });
          for (const { _id } of serviceRequests.filter(r => r.order === NO)) serviceRequests.remove(_id);
          amendments.remove('4099');
          const decisions = { [buyer]: 'Pending', [seller]: 'Pending' } as const;
          if (step === 'changed') amendments.add({ _id: '4099', order: NO, proposedValue: {}, decisions });
          const situation = `${state} ${by === side ? 'own' : 'other'} ${side}`;
          const refusal = await act(side).then(() => '', String);
          // A wrong code or amount is only refused where the step itself is allowed.
          if (!/has changed|Only the|within 3 days/.test(refusal)) accepted.push(situation);
          if (allowed.test(situation)) expected.push(situation);
        }
    expect(accepted).toEqual(expected);
  });

  it('has a PDF, even if the form was sent with empty fields', async () => {
    const shipping_details = { port_of_arrival: [null], incoterms: null, requiredDocuments: null, expected_ship_date: null };
    const id = await place({ order_details: null, shipping_details });
    const headers = { authorization: `Bearer ${platform.dev.signIn('anila')['accessToken']}` };
    const paper = await fetch(`${platform.origin}/oms/order/pdf-files/${id}`, { headers });
    // Reads the response to its end, because an unread one keeps the platform from closing.
    expect([paper.status, (await paper.arrayBuffer()).byteLength > 0]).toEqual([200, true]);
  });

  it('cannot be closed while a change to it is proposed', async () => {
    await expect(updateOrder('omar', turmericOrder.purchaseId, 'Initialized')).rejects.toThrow('has changed');
  });
});

it('shows a buyer the trade service, the bank account and the documents that belong to the order', async () => {
  const service = services.named('navigation', 'quality_inspection')._id;
  const purchase = await place({ grandTotal: 1000, service: [{ dynamic_form_fields_id: service, field_config: [] }] });
  const id = String(Math.floor(purchase / 10));
  await requestOrderCode('anila', 'Order Approved', id);
  await updateOrder('anila', purchase + 1, 'Accepted');
  const { data: news } = await sendAs('divya', 'POST ACC/notification/get-notification-list', { skip: 0, limit: 9 });
  const description = `Tell us what you need for ZG-${id}: Quality inspection`;
  expect(news).toContainEqual(expect.objectContaining({ description, notification_url: `/${routingURL.SecuredServicesPage}` }));

  const { data: dues } = await sendAs('divya', 'GET OMS/payment-mile-stone/unpaid?skip=0&limit=-1');
  const due = dues.find((one: ResponseData) => String(one.odrId) === id);
  const { data: accounts } = await sendAs('divya', `GET OMS/accounts?businessUnitId=${due.odrBusinessUnitId}`);
  const { bankName, accountNumber } = payoutAccount(orders.need(id).seller)!;
  expect([accounts[0].branchId.branch_name, accounts[0].businessUnitId.name]).toEqual([bankName, `•••• ${accountNumber.slice(-4)}`]);

  announceDelivery(orders.need(id));
  const papers = async () =>
    (await sendAs('divya', `GET OMS/delivery-notes/${id}`)).data.attachments.map((file: ResponseData) => file.media_id);
  expect(await papers()).toEqual([]);
  const paper = { documentType: 'Bill of lading', mediaUrl: `${platform.origin}/dam/files/${SAMPLE_PDF}/bl.pdf`, mediaId: SAMPLE_PDF };
  await sendAs('anila', `POST OMS/order/documents/${purchase + 1}`, paper);
  expect(await papers()).toEqual([SAMPLE_PDF]);
});

it('lets only the buyer confirm the delivery, and only once, even if no carrier has announced it', async () => {
  const purchase = await place();
  const id = String(purchase).slice(0, -1);
  const noteId = Number(`${id}6`);
  const receive = async (account: string) => {
    const deliveredTo = platform.dev.account(account).user.user_email.email;
    await sendAs(account, 'POST OMS/otp/create-otp', { otpChannel: 'Phone', deliveredTo, actionType: 'Delivery', orderId: id });
    return sendAs(account, 'POST OMS/delivery-notes', {
      id: noteId,
      otp: FOUR_DIGITS,
      otpChannel: 'Phone',
      actionType: 'Delivery',
      deliveredTo,
    });
  };
  const note = async () => (await sendAs('divya', `GET OMS/order/purchase-orders/${purchase}`)).data.deliveryNote;
  expect(await note()).toBeUndefined();
  await expect(receive('divya')).rejects.toThrow();
  const order = orders.need(id);
  order.state = 'confirmed';
  expect(await note()).toBe(noteId);
  await expect(receive('anila')).rejects.toThrow();
  await receive('divya');
  expect(await note()).toBeUndefined();
  await expect(receive('divya')).rejects.toThrow('confirmed already');
  // A carrier's later delivery must not ask the buyer again.
  announceDelivery(order);
  expect(order.steps.map(({ action }) => action)).toEqual(['created', 'delivered']);
});

it('rounds the total to cents, and accepts each code for one order only', async () => {
  const purchase = await place();
  const { data } = await sendAs('divya', `GET OMS/order/purchase-orders/${purchase}`);
  expect(data.order_data.grandTotal).toBe(0.3);
  await expect(sendAs('divya', workflowRoute('vemo-create-order'), newOrder())).rejects.toThrow('not right');
});

it.each([
  ['a price that nobody can read', { itemDocuments: [{ itemName: 'Black pepper', quantity: 3, rate: '0,1', amount: 0.3 }] }],
  ['a total without end', { grandTotal: 1e308 }],
  ['a total below the smallest coin', { grandTotal: 0.001 }],
  ['no total', { grandTotal: 0 }],
  ['a quantity of 0', { itemDocuments: [{ itemName: 'Black pepper', quantity: 0, rate: 0.1, amount: 0.3 }] }],
  ['a total that its goods do not add up to', { itemDocuments: [{ itemName: 'Black pepper', quantity: 3, rate: 0.2, amount: 0.6 }] }],
  ['no currency', { currencyCode: undefined }],
  ['a due day that nobody can read', { paymentDueDate: 'soon' }],
  ['a due day in words', { paymentDueDate: '31 December 2027 23:00' }],
])('takes no order with %s', async (_, more) => {
  await expect(place(more)).rejects.toThrow(/too large|enter an? (valid )?(amount|price|quantity)|choose a (currency|day)|cannot be read/);
});

it('accepts one order from a proposal, and only from its two sides', async () => {
  const palar = organizationOf('Palar Dry Fruit Imports')._id;
  const proposal = answers.find(answer => answer.kind === 'proposal' && answer.to === palar)!;
  const more = { rfq_id: proposal.source, proposal_id: proposal._id, organization_id: proposal.organization };
  await expect(sendAs('omar', workflowRoute('vemo-create-order'), newOrder(more))).rejects.toThrow('two other businesses');
  await place(more);
  expect(proposal.status).toBe('Ordered');
  await expect(place(more)).rejects.toThrow('ordered already');
});

it('links a withdrawn order to the enquiry behind it, until the buyer has ordered again', async () => {
  const item_id = items.find(i => i.organization === organizationOf('Malabar Crest Spices')._id)!._id;
  const { _id: proposal_id } = await sendAs('divya', 'POST NET/sn-sales-documents/enquiries', { item_id, quantity: 5 });
  const purchase = await place({ proposal_id });
  const named = async () => {
    const { proposalId, enquiryId } = (await sendAs('divya', `GET OMS/order/purchase-orders/${purchase}`)).data;
    return [proposalId, enquiryId];
  };
  await updateOrder('divya', purchase, 'Withdrawn');
  expect(await named()).toEqual([undefined, proposal_id]);
  await place({ proposal_id });
  expect(await named()).toEqual([undefined, undefined]);
});

/** A proposal that its buyer has accepted, and the request body that orders from it. */
function acceptedProposal() {
  const palar = organizationOf('Palar Dry Fruit Imports')._id;
  const proposal = answers.find(answer => answer.kind === 'proposal' && answer.to === palar)!;
  proposal.status = 'Accepted';
  const items = [{ item_name: 'Cashew kernels W320', quantity: 2, rate: 500, amount: 1000 }];
  const parties = { ref_org_id: proposal.organization, profile_id: profileOf(palar)._id };
  const price = { currency: proposal.currency, currency_code: 'USD', grand_total: 1000, items };
  return { proposal, body: { ...parties, ...price, quotation: { quotation_id: proposal._id } } };
}

it('adds no port and no document to an order whose buyer has named none', async () => {
  const { body } = acceptedProposal();
  const { order } = await sendAs('divya', 'POST OMS/order', body);
  const { shipping_details: shipping } = (await sendAs('divya', `GET OMS/order/purchase-orders/${order._id}`)).data;
  expect(shipping).toMatchObject({ port_of_destination: [], port_of_arrival: [], destination_of_arrival: [{ country_code: 'IN' }] });
  expect(shipping.requiredDocuments ?? []).toEqual([]);
});

it('lets the seller of an order from a proposal raise a dispute once its due day has passed', async () => {
  const { proposal, body } = acceptedProposal();
  await expect(sendAs('divya', 'POST OMS/order', { ...body, paymentDueDate: 'soon' })).rejects.toThrow('choose a day');
  const { order } = await sendAs('divya', 'POST OMS/order', { ...body, paymentDueDate: world.day(2) });
  const orderId = order._id.slice(0, -1);
  orders.need(orderId).state = 'confirmed';
  const seller = users.find(u => u.organizations[0] === proposal.organization)!.user_email.email;
  const complain = () => sendAs(seller, workflowRoute('vemo-raise-dispute'), { input: { orderId: Number(orderId) } });
  await expect(complain()).rejects.toThrow('after the due date');
  platform.dev.clock({ by: 3 * 86_400 });
  await complain();
});

it('names all goods of an order in the list of orders to accept and in the delivery note', async () => {
  const line = { itemSourceId: '', itemSourceType: 'Product', unitCode: 'MT', rate: 100, amountWithTax: 0 };
  const itemDocuments = [5, 2].map(quantity => ({ ...line, itemName: `Goods ${quantity}`, quantity, amount: 100 * quantity }));
  const no = String(Math.floor((await place({ itemDocuments, grandTotal: 700 })) / 10));
  const named = ({ products }: ResponseData) => products.map(({ itemName, quantity }: ResponseData) => `${quantity} ${itemName}`).join();
  const { data } = await sendAs('anila', 'GET OMS/order/get-order-list?documentType=SO&documentStatus=Initialized');
  expect(named(data.find(({ orderId }: ResponseData) => orderId === Number(no)))).toBe('5 Goods 5,2 Goods 2');
  platform.dev.set('order', no, { state: 'confirmed' });
  announceDelivery(orders.need(no));
  expect(named((await sendAs('divya', `GET OMS/delivery-notes/${no}`)).data.Order)).toBe('5 Goods 5,2 Goods 2');
  expect(notices.all().at(-1)!.description['en']).toContain('delivered 5 MT Goods 5 + 2 MT Goods 2.');
});

it('lets the buyer order again from an accepted proposal once the seller has rejected the order', async () => {
  const palar = organizationOf('Palar Dry Fruit Imports')._id;
  const proposal = answers.find(answer => answer.kind === 'proposal' && answer.to === palar)!;
  proposal.status = 'Accepted';
  const more = { rfq_id: proposal.source, proposal_id: proposal._id, organization_id: proposal.organization };
  await place(more);
  const order = orders.all().at(-1)!;
  const seller = users.find(u => u.organizations[0] === proposal.organization)!.user_email.email;
  await updateOrder(seller, `${order._id}2`, 'Rejected');
  expect(proposal.status).toBe('Accepted');
  // The page of the old order links to the proposal until the buyer has ordered again.
  const linkToProposal = async () => (await sendAs('divya', `GET OMS/order/purchase-orders/${order._id}1`)).data.orderAgain;
  expect(await linkToProposal()).toContain(proposal.source);
  await place(more);
  expect(await linkToProposal()).toBeUndefined();
});

it('guarantees no more than is free of the buyer’s credit line, and only with their consent', async () => {
  const guaranteed = { ...guaranteedBy('divya'), paymentDueDate: world.day(20) };
  await expect(place({ ...guaranteed, paymentDueDate: null })).rejects.toThrow('needs a payment due date');
  await expect(place({ ...guaranteed, input: undefined })).rejects.toThrow('consent to the payment guarantee');
  await requestOrderCode('divya', 'Order Initiation');
  await expect(sendAs('divya', workflowRoute('vemo-create-order'), newOrder({ ...guaranteed, grandTotal: 2019299.26 }))).rejects.toThrow(
    'limit is too low',
  );
  await requestOrderCode('divya', 'Order Approved', newPepperOrder.id);
  await expect(updateOrder('divya', newPepperOrder.purchaseId, 'Accepted')).rejects.toThrow('consent to the payment guarantee');
  await updateOrder('divya', newPepperOrder.purchaseId, 'Accepted', consentOf('divya'));
  await expect(place({ ...guaranteed, grandTotal: 319299.26 })).rejects.toThrow('limit is too low');
  await place({ ...guaranteed, grandTotal: 319299.25 });
});

it('accepts orders, on their page or several at once, only from the right side, with a code and the consent to a loan', async () => {
  const agree = (account: string, orderId: number, more: object = {}) =>
    sendAs(account, 'POST PARTNER/transactions/consent', { orderId, otp: FOUR_DIGITS, ...more });
  const askThere = (account: string, orderId: number) => sendAs(account, 'POST PARTNER/transactions/code', { orderId });
  const stateOf = (id: string) => orders.need(id).state;

  // Omar has placed this order, so he can't accept it.
  await expect(askThere('omar', cuminOrder.orderId)).rejects.toThrow('has changed');
  await expect(agree('omar', cuminOrder.orderId)).rejects.toThrow('has changed');
  await expect(agree('meena', cuminOrder.orderId)).rejects.toThrow('not right');
  await askThere('divya', newPepperOrder.orderId);
  await expect(agree('divya', newPepperOrder.orderId)).rejects.toThrow('consent to the payment guarantee');
  const bulk = {
    action: 'Accepted',
    otp: Number(FOUR_DIGITS),
    orders: [{ payload: { input: statusOfSeveral(orders.need(newPepperOrder.id), 'buyer', 'Accepted') } }],
  };
  await expect(sendAs('divya', 'POST OMS/order/bulk-approvals', bulk)).rejects.toThrow('consent to the payment guarantee');
  expect([stateOf(cuminOrder.id), stateOf(newPepperOrder.id)]).toEqual(['created', 'created']);
  await agree('divya', newPepperOrder.orderId, { isLoanAgreed: true });
  expect(stateOf(newPepperOrder.id)).toBe('confirmed');

  await askThere('meena', cuminOrder.orderId);
  const all = (id: string) => ({
    action: 'Accepted',
    otp: Number(FOUR_DIGITS),
    orders: [{ orderId: cuminOrder.orderId, payload: { input: { id } } }],
  });
  await expect(sendAs('omar', 'POST OMS/order/bulk-approvals', all(cuminOrder.purchaseId))).rejects.toThrow('no longer need');
  platform.dev.set('order', cuminOrder.id, { state: 'withdrawn' });
  await expect(agree('meena', cuminOrder.orderId)).rejects.toThrow('has changed');
  await expect(sendAs('meena', 'POST OMS/order/bulk-approvals', all(cuminOrder.saleId))).rejects.toThrow('no longer need');
});

it('shows orders that ship together on one page, and accepts only the selected ones from a list', async () => {
  const main = orders.need(cuminOrder.id);
  const part = orders.need(rejectedOrder.id);
  Object.assign(part, { state: 'created', placedBy: 'buyer', buyer: main.buyer, parentOrderId: cuminOrder.orderId });
  const { facts, acceptLabel, sumInOwnCurrency } = await sendAs('meena', 'POST PARTNER/transactions/document', {
    orderId: cuminOrder.orderId,
  });
  expect(facts.filter(([label]: [string]) => label.startsWith('ZG-'))).toEqual([
    [cuminOrder.number, 'USD\u00a037,800.00'],
    [rejectedOrder.number, 'USD\u00a08,600.00'],
  ]);
  expect(acceptLabel).toBe('Accept the order for USD\u00a046,400.00');
  // Meena's own currency is the rupee.
  expect(sumInOwnCurrency).toBe('about INR\u00a040,55,000');
  // The destination, and the documents that the buyer wants, are part of what is accepted.
  expect(facts).toContainEqual(['To', expect.stringContaining('United Arab Emirates')]);
  expect(facts).toContainEqual(['Documents', 'Commercial invoice, Packing list']);

  await requestOrderCode('meena', 'Order Approved', cuminOrder.id);
  const bulk = {
    action: 'Accepted',
    otp: Number(FOUR_DIGITS),
    orders: [{ orderId: cuminOrder.orderId, payload: { input: statusOfSeveral(main, 'seller', 'Accepted') } }],
  };
  await sendAs('meena', 'POST OMS/order/bulk-approvals', bulk);
  expect([main.state, part.state]).toEqual(['confirmed', 'created']);
});

it('refuses to record a transfer that the other side has recorded already, and keeps the two sides’ routes apart', async () => {
  const paid = { orderId: onionOrder.orderId, amount: 50000.3, paymentDate: new Date() };
  await sendAs('divya', 'POST OMS/payment-made', paid);
  await expect(sendAs('venkat', 'POST OMS/payment-received', paid)).rejects.toThrow('has recorded this amount already');
  // The buyer may also record the same payment in the list of payment requests.
  await sendAs('suresh', 'POST OMS/payment-received', { ...paid, orderId: chilliOrder.orderId, amount: 308000 });
  const { data: asked } = await sendAs('meena', 'POST OMS/payment-requests/list', { skip: 0, limit: 100 });
  const request = asked.find((one: { amount: number }) => one.amount === 308000);
  const input = { ...requestInput(request.id), transactionDate: '2026-1-1', paymentModeName: 'Cash' };
  await expect(sendAs('meena', workflowRoute('record-offline-payment', 'PAYWF'), { input })).rejects.toThrow(
    'has recorded this amount already',
  );
  const { id } = (await sendAs('divya', `GET OMS/order/purchase-orders/${onionOrder.purchaseId}`)).data.payments.at(-1);
  await expect(sendAs('venkat', `GET OMS/payment-made/${id}`)).rejects.toThrow('does not exist');
  const payment = await sendAs('venkat', `GET OMS/payment-received/${id}`);
  expect(payment.paidToOrgId).toBe(organizationOf('Deccan Harvest Exports')._id);
});

it('asks a buyer to confirm that an invoice is paid only if the seller has recorded a payment', async () => {
  platform.dev.set('order', riceOrder.id, { grandTotal: 300 });
  const accept = async (recorder: string, reader: string, call: string, amount: number) => {
    await sendAs(recorder, `POST OMS/${call}`, { orderId: riceOrder.orderId, amount, paymentDate: new Date() });
    await sendAs(reader, 'PATCH OMS/payment-statuses', { id: Number(payments.all().at(-1)!._id), status: 'Accepted' });
    const { data } = await sendAs('divya', 'GET OMS/order/get-order-list?payment_status=Paid&dueAmountAcknowledgementStatus=Pending');
    return data.map(({ orderId }: { orderId: number }) => orderId);
  };
  expect(await accept('divya', 'venkat', 'payment-made', 300)).toEqual([]);
  platform.dev.set('order', riceOrder.id, { grandTotal: 400 });
  expect(await accept('venkat', 'divya', 'payment-received', 100)).toContain(riceOrder.orderId);
});

it('accepts a payment of the last cents, but none that an unconfirmed payment covers already', async () => {
  platform.dev.set('order', riceOrder.id, { grandTotal: 1000.3 });
  const pay = (amount: number) => sendAs('divya', 'POST OMS/payment-made', { orderId: riceOrder.orderId, amount, paymentDate: new Date() });
  await pay(1000);
  await expect(pay(500)).rejects.toThrow('must be accepted or rejected first');
  await pay(0.3);
  const { data } = await sendAs('divya', `GET OMS/order/purchase-orders/${riceOrder.purchaseId}`);
  expect(data.payments.map((payment: { amount: number }) => payment.amount).sort()).toEqual([0.3, 1000]);
});

it('changes an order once both sides have agreed to it', async () => {
  // An order that was placed from a proposal has its terms in this field.
  orders.need(turmericOrder.id).form = { order_details: { terms_and_cond: 'All in advance' } };
  const { amendmentRequestStatusData: parts, amendmentData } = await sendAs('omar', 'GET OMS/order/amendment-records/4001');
  expect(amendmentData.previousValue).toMatchObject({ paymentTerms: 'All in advance' });
  const decide = (account: string, id: number) =>
    sendAs(account, workflowRoute('vemo-update-amendment-status'), { input: { id, amendmentStatus: 'Approved' } });
  await decide('omar', parts[0].id);
  await expect(decide('omar', parts[0].id)).rejects.toThrow('has changed');
  const terms = async () => (await sendAs('meena', `GET OMS/order/sale-orders/${turmericOrder.saleId}`)).data;
  expect([(await terms()).order_data.sellerStatus, writtenTerms((await terms()).order_details)]).toEqual([
    'Amendment Pending',
    'All in advance',
  ]);
  // The list of trades, which opens in a frame, must show the same status as the list of orders.
  const { data: trades } = await sendAs('meena', 'POST PARTNER/trades', {});
  expect(trades.find(({ number }: ResponseData) => number === turmericOrder.number)).toMatchObject({
    status: 'A change is proposed',
    tone: 'wait',
  });
  await decide('meena', parts[1].id);
  expect([(await terms()).order_data.sellerStatus, writtenTerms((await terms()).order_details)]).toEqual([
    'Order Confirmed',
    '50% in advance, 50% against documents',
  ]);
});

it('moves the due days of payment requests along with that of their order', async () => {
  const { buyer, seller, paymentDueDate } = orders.need(chilliOrder.id);
  const days = () => payments.filter(p => p.order === chilliOrder.id && p.status === 'Requested').map(p => Date.parse(p.dueDate!)); // prettier-ignore
  const before = days();
  const later = new Date(Date.parse(paymentDueDate!) + 7 * 864e5).toISOString();
  amendments.add({
    _id: '4103',
    order: chilliOrder.id,
    proposedValue: { paymentDueDate: later },
    decisions: { [buyer]: 'Pending', [seller]: 'Approved' },
  });
  await sendAs('meena', workflowRoute('vemo-update-amendment-status'), { input: { id: 41031, amendmentStatus: 'Approved' } });
  expect([before.length, days()]).toEqual([2, before.map(day => day + 7 * 864e5)]);
});

it('takes the country from the port, even if the form names another one', async () => {
  const port_of_arrival = [{ ...ports.named('name', 'Hamburg') }];
  const id = await place({ shipping_details: { port_of_arrival, destination_of_arrival: [{ country_name: 'Austria' }] } });
  const { shipping_details: shipping } = (await sendAs('divya', `GET OMS/order/purchase-orders/${id}`)).data;
  expect(shipping.destination_of_arrival).toMatchObject([{ country_name: 'Germany' }]);
});

it('shows an order to nobody but its two sides', async () => {
  await expect(sendAs('omar', `GET OMS/order/purchase-orders/${riceOrder.purchaseId}`)).rejects.toThrow('does not exist');
  await expect(sendAs('meena', `GET OMS/order/purchase-orders/${turmericOrder.purchaseId}`)).rejects.toThrow('does not exist');
});

it.each([
  ['omar', 'Still to pay'],
  ['meena', 'Still to receive'],
])('shows %s on the invoice how much of it is paid', async (account, left) => {
  const { sum, facts } = await sendAs(account, 'POST PARTNER/transactions/document', { orderId: turmericOrder.orderId });
  const sums = ['Paid', left].map(label => facts.find(([name]: [string]) => name === label)?.[1]);
  expect([sum, ...sums]).toEqual(['USD\u00a082,560.00', 'USD\u00a041,280.00', 'USD\u00a041,280.00']);
});

it('subtracts payments that the seller has yet to confirm from what is still to pay on the invoice', async () => {
  const { facts } = await sendAs('arun', 'POST PARTNER/transactions/document', { orderId: onionOrder.orderId });
  const sums = ['Paid', 'Not confirmed yet', 'Still to pay'].map(label => facts.find(([name]: [string]) => name === label)?.[1]);
  expect(sums).toEqual(['INR\u00a03,00,000.00', 'INR\u00a01,00,000.00', 'INR\u00a03,20,000.00']);
  const { facts: sold } = await sendAs('venkat', 'POST PARTNER/transactions/document', { orderId: onionOrder.orderId });
  expect(sold).toContainEqual(['Still to receive', 'INR\u00a03,20,000.00']);
});

it.each([
  [9, 'If you have not paid this by the due date, the lender pays it'],
  [-9, 'The due date is over, so the lender pays this at once'],
])('explains on a debit note when the lender pays it, for an order due in %i days', async (days, text) => {
  const paymentDueDate = new Date(world.now() + days * 864e5).toISOString().slice(0, 10);
  platform.dev.set('order', oilOrder.id, { debitNote: { reason: 'Packing', amount: 10 }, paymentDueDate });
  const { facts } = await sendAs('divya', 'POST PARTNER/transactions/document', { orderId: oilOrder.debitNoteId });
  expect(facts).toContainEqual(['Payment guarantee', expect.stringContaining(text)]);
});

it.each([
  ['divya', 'Debit Note'],
  ['venkat', 'Credit Note'],
])('shows %s on a %s what is taken off the price', async (account, title) => {
  const { facts } = await sendAs(account, 'POST PARTNER/transactions/document', { orderId: closedRiceOrder.orderId, title });
  expect(facts).toContainEqual(['Taken off the price', 'INR\u00a012,400.00']);
});

it('adds a debit note to the price of the order once its buyer has accepted it', async () => {
  const read = async () => (await sendAs('meena', `GET OMS/order/sale-orders/${turmericOrder.saleId}`)).data;
  const before = await read();
  const note = { orderId: turmericOrder.debitNoteId, version: 960 };
  expect((await sendAs('omar', 'POST PARTNER/transactions/document', note)).acceptLabel).toBe('Accept USD\u00a0960.00');
  // The order's own documents have nothing to accept.
  await expect(sendAs('omar', 'POST PARTNER/transactions/consent', { orderId: Number(turmericOrder.purchaseId) })).rejects.toThrow(
    'has changed',
  );
  await sendAs('omar', 'POST PARTNER/transactions/consent', note);
  await expect(sendAs('omar', 'POST PARTNER/transactions/consent', note)).rejects.toThrow('has changed');
  const { order_data, itemDocuments } = await read();
  expect(order_data.grandTotal - before.order_data.grandTotal).toBe(960);
  expect(order_data.paymentDueAmount - before.order_data.paymentDueAmount).toBe(960);
  expect(itemDocuments.map((line: { amount: number }) => line.amount)).toEqual([82560, 960]);
});

it('ends an open debit note when its order is closed, and notifies both sides', async () => {
  const read = async () => (await sendAs('omar', `GET OMS/order/purchase-orders/${turmericOrder.purchaseId}`)).data;
  expect((await read()).debitNote).toEqual({ reason: 'Fuel surcharge of the carrier', amount: 960 });
  platform.dev.set('order', turmericOrder.id, { state: 'closing', closureBy: 'buyer' });
  await requestOrderCode('meena', 'Order Closure', turmericOrder.id);
  await updateOrder('meena', turmericOrder.saleId, 'Closed');
  const { debitNote, steps, order_data } = await read();
  expect([debitNote, order_data.grandTotal]).toEqual([undefined, 82560]);
  expect(steps.map(({ action }: { action: string }) => action).slice(-2)).toEqual(['undebited', 'closed']);
  for (const account of ['omar', 'meena']) {
    const sent = notices.filter(n => n.user === platform.dev.account(account).user._id && n.title['en'] === 'Debit note');
    expect(sent.map(({ description }) => description['en'])).toEqual([
      expect.stringContaining(`debit note of USD\u00a0960.00 has ended with ${turmericOrder.number}`),
    ]);
  }
  // The order's terms can't change any more either.
  const { amendmentRequestStatusData: parts } = await sendAs('omar', 'GET OMS/order/amendment-records/4001');
  const input = { id: parts[0].id, amendmentStatus: 'Approved' };
  await expect(sendAs('omar', workflowRoute('vemo-update-amendment-status'), { input })).rejects.toThrow('has changed');
});

it('lists the documents that the two sides have added among those of the shipment, and at the order with its invoice', async () => {
  const purchase = await place();
  const id = String(purchase).slice(0, -1);
  orders.need(id).state = 'confirmed';
  const mediaUrl = `${platform.origin}/dam/files/${SAMPLE_PDF}/origin.pdf`;
  for (const documentType of ['Packing list', 'Certificate of origin'])
    await sendAs('anila', `POST OMS/order/documents/${purchase + 1}`, { documentType, mediaUrl, mediaId: SAMPLE_PDF });
  for (const reader of ['anila', 'divya']) {
    const { data } = await sendAs(reader, `GET OMS/order/logistics-orders/${id}`);
    const [{ shipmentDocuments }] = data.convertedFrom[0].shipmentSchedulesRecords;
    expect(shipmentDocuments.map((paper: ResponseData) => paper.documentType)).toEqual(['Packing list', 'Certificate of origin']);
    const papers = (await sendAs(reader, `GET OMS/order/documents/${id}`)) as ResponseData[];
    const invoice = reader === 'divya' ? 'Bill' : 'Invoice';
    expect(papers.map(({ documentType }) => documentType)).toEqual([invoice, 'Packing list', 'Certificate of origin']);
  }
  const { data: sales } = await sendAs('anila', `GET OMS/order/get-order-list?documentType=SO&search=ZG-${id}`);
  expect(sales.map((order: ResponseData) => order.hasShipmentDocuments)).toEqual([true]);
});

it('changes where the goods go and when', async () => {
  const { buyer, seller, paymentDueDate } = orders.need(oilOrder.id);
  const change = (_id: string, proposedValue: object) =>
    amendments.add({
      _id,
      order: oilOrder.id,
      proposedValue: { ...proposedValue },
      decisions: { [buyer]: 'Pending', [seller]: 'Pending' },
    });
  const agree = (account: string, id: number) =>
    sendAs(account, workflowRoute('vemo-update-amendment-status'), { input: { id, amendmentStatus: 'Approved' } });
  change('4102', { placeOfDischarge: 'Hamburg', departureDate: world.day(9), paymentDueDate: '' });
  await agree('divya', 41021);
  await agree('suresh', 41022);
  const { data } = await sendAs('divya', `GET OMS/order/purchase-orders/${oilOrder.purchaseId}`);
  expect(data.shipping_details).toMatchObject({
    port_of_arrival: [{ name: 'Hamburg' }],
    destination_of_arrival: [{ country_name: 'Germany' }],
    expected_ship_date: world.day(9),
  });
  expect(data.order_data).toMatchObject({ paymentDueDate, paymentDueAmount: 1_480_000 });
});

it('refuses the consent to a debit note or a change that was replaced after it was read', async () => {
  const read = async (orderId: number) => ({
    orderId,
    version: (await sendAs('omar', 'POST PARTNER/transactions/document', { orderId })).version,
  });
  const note = await read(turmericOrder.debitNoteId);
  const change = await read(turmericOrder.orderId);
  const agree = (body: object) => sendAs('omar', 'POST PARTNER/transactions/consent', body);
  const order = orders.need(turmericOrder.id);
  order.debitNote = { reason: 'Storage', amount: 9600 };
  await expect(agree(note)).rejects.toThrow('has changed');
  const { decisions, ...first } = amendments.need('4001');
  decisions[order.seller] = 'Rejected';
  const later = { paymentDueDate: world.day(1) };
  amendments.add({ ...first, _id: '4103', proposedValue: later, decisions: { ...decisions, [order.seller]: 'Pending' } });
  await expect(agree(change)).rejects.toThrow('has changed');
  await agree(await read(turmericOrder.orderId));
  await agree(await read(turmericOrder.debitNoteId));
  expect([order.grandTotal, amendments.need('4103').decisions[order.buyer]]).toEqual([92_160, 'Approved']);
});

it('lists an order as partially paid once a part was sent, and as sent once nothing is left to pay', async () => {
  const listed = async () =>
    (await sendAs('arun', 'GET OMS/order/get-order-list?order_status=&skip=0&limit=-1')).data.find(
      ({ id }: ResponseData) => id === oilOrder.orderId,
    )?.paymentStatusName;
  const send = (amount: number) =>
    sendAs('divya', 'POST OMS/payment-made', {
      orderId: oilOrder.orderId,
      amount,
      paymentModeName: 'Bank transfer',
      paymentDate: world.day(0),
    });
  const statuses = [await listed()];
  await send(480_000);
  statuses.push(await listed());
  await sendAs('suresh', 'PATCH OMS/payment-statuses', { id: payments.all().at(-1)!._id, status: 'Accepted' });
  statuses.push(await listed());
  await send(1_000_000);
  expect([...statuses, await listed()]).toEqual(['Unpaid', 'Partially Paid', 'Partially Paid', 'Payment sent']);
});
