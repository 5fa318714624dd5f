import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { OmsOrderDetail } from '@app/records/orders';
import { destinationOf } from '@app/vemo/requirements/requirement-terms.component';
import { freightRow } from './order-detail/order-freight';
import { nextOf } from './order-detail/next-of';
import { isWithin } from './order-detail/order-dispute.component';
import * as standing from './order-detail/order-standing';
import { dayPaid, pastOf } from './order-detail/progress';
import { factsOf, laneOf } from './order-detail/particulars';
import { type Control, roadOf } from './order-moves';
import { type Side, sideOf, standingOf } from './order-sides';
import { commitmentOf } from './order-terms';
import { groupsOf } from './order-update-details/changes';

type Case = [Control, state: string, Side, 'paid' | 'due', 'guaranteed' | 'plain', 'customer' | 'vendor', road: string];
it.each<Case>([
  ['acceptBtn', 'Accepted', 'purchase', 'due', 'guaranteed', 'customer', 'consent'],
  ['acceptBtn', 'Accepted', 'purchase', 'due', 'plain', 'customer', 'code'],
  ['acceptBtn', 'Accepted', 'sale', 'due', 'guaranteed', 'vendor', 'code'],
  ['closeOrderBtn', 'Closed', 'sale', 'due', 'plain', 'vendor', 'code'],
  ['closeOrderBtn', 'Initialized', 'sale', 'paid', 'plain', 'vendor', 'closeDialog'],
  ['closeOrderBtn', 'Initialized', 'purchase', 'due', 'plain', 'customer', 'closeSheet'],
  ['rejectBtn', 'Rejected', 'purchase', 'due', 'guaranteed', 'customer', 'rejectDialog'],
  ['rejectBtn', 'Confirmed', 'sale', 'paid', 'plain', 'vendor', 'rejectDialog'],
  ['withdrawBtn', 'Withdrawn', 'purchase', 'due', 'plain', 'customer', 'withdrawDialog'],
  ['withdrawBtn', 'Confirmed', 'sale', 'due', 'plain', 'vendor', 'withdrawDialog'],
])('%s to %s on the %s side, %s, %s, as %s: %s', (control, state, side, paid, kind, who, road) => {
  const standing = { side, isPaid: paid === 'paid', isGuaranteed: kind === 'guaranteed', isCustomer: who === 'customer' };
  expect(roadOf(control, state, standing)).toBe(road);
});

it.each([
  ['Buy', 'own', 'other', undefined, 'purchase'],
  ['Buy', 'other', 'own', undefined, 'sale'],
  ['Sell', 'other', 'own', undefined, 'sale'],
  ['Sell', 'own', 'other', undefined, 'purchase'],
  ['Sell', 'own', 'other', 'logistics', 'purchase'],
  ['Sell', 'other', 'third', 'logistics', 'sale'],
] as const)('an order to %s of %s from %s (%s) opens on the %s side', (tradeType, customer, vendor, productKey, side) => {
  storage.setRecord('organization', { _id: 'own' } as never);
  expect(sideOf({ tradeType, customerOrganizationId: customer, vendorOrganizationId: vendor, productKey })).toBe(side);
});

it.each([
  [{ packagesCount: 0, truckCount: 0 }, 'FF Order', []],
  [{ directVessel: false }, 'FF Order', ['freight-information']],
  [{ cargoReadyDate: '2027-01-04' }, 'LT Order', ['shipment-details']],
  [{ cargoReadyDate: '2027-01-04' }, 'FF Order', ['additional-details']],
  [{ cargoReadyDate: '2027-01-04' }, 'Trade Agreement', []],
  [{ paymentDueDate: '2027-01-04' }, 'LT Order', ['shipment-details', 'additional-details']],
])('a change of %o in an %s shows %o', (proposed, orderCategory, shown) => {
  const groups = groupsOf({ orderCategory }, proposed).filter(group => group.changes.length);
  expect(groups.map(group => group.name)).toEqual(shown);
});

it('calls an agreed order unpaid in a list, but no transport, whose buyer may have paid the carrier long ago', () => {
  const [goods, transport] = [false, true].map(isTransport => standingOf('Order Confirmed', 'Unpaid', isTransport));
  expect([goods, transport]).toEqual([['Order Confirmed', 'Unpaid'], ['Order Confirmed']]);
});

it('lets a seller complain from the due date on, for as long as the platform says', () => {
  const minute = 60_000;
  const day = 1440 * minute;
  const due = (ago: number) => new Date(Date.now() - ago).toISOString();
  expect([minute, -minute, day + minute].map(ago => isWithin(due(ago), day))).toEqual([true, false, false]);
  expect(isWithin(undefined, day)).toBe(false);
});

it('names the chosen day of a recorded payment, and the day on which any other was made', () => {
  const evening = new Date(2026, 11, 20, 23, 30).toISOString();
  expect(dayPaid({ paymentDate: evening })).toBe('2026-12-20');
  expect(dayPaid({ paymentDate: '2026-12-20T12:00:00.000Z', createdOrgId: 'b' })).toBe('2026-12-20');
  expect(dayPaid({})).toBe('');
  expect(dayPaid({ paymentDate: null as never })).toBe('');
});

it('names the goods that are still to come while the other side wants to close the order', () => {
  const at = '2026-12-20T10:00:00.000Z';
  const order = {
    customer_data: {},
    vendor_data: {},
    order_data: { buyerStatus: 'Closure Pending', paymentDueAmount: 0 },
    steps: ['created', 'accepted', 'closing'].map(action => ({ action, at })),
    deliveryNote: null,
  } as unknown as OmsOrderDetail;
  expect(nextOf(order, 'purchase').steps.at(-1)).toMatchObject({ title: translate('wait-for-goods'), also: 'confirm-delivery' });
});

it('puts a payment behind the order and its acceptance of the same day, but before the closure', () => {
  const at = (hour: number) => new Date(2026, 11, 20, hour).toISOString();
  const step = (action: string, hour: number) => ({ action, organizationId: 'b', at: at(hour) });
  const order = {
    customerOrganizationId: 'b',
    customer_data: { business_name: 'Palar' },
    vendor_data: { business_name: 'Deccan' },
    order_data: { buyerStatus: 'Order Closed', sellerStatus: 'Order Closed', tradeType: 'Buy' },
    steps: [step('created', 14), step('accepted', 15), step('closing', 16), step('closed', 17)],
    payments: [
      { id: 1, paymentStatus: 'Accepted', amount: 5, currencyCode: 'USD', paymentDate: '2026-12-20T12:00:00.000Z', createdOrgId: 'b' },
    ],
  } as unknown as OmsOrderDetail;
  const placeOfPayment = () => pastOf(order).findIndex(stop => stop.text.includes('USD\u00a05.00'));
  expect(placeOfPayment()).toBe(2);
  // Where the payer lives it was still the day before when both agreed and they paid.
  Object.assign(order.payments![0], { paymentDate: '2026-12-19T12:00:00.000Z', createdOrgId: 'b' });
  expect(placeOfPayment()).toBe(2);
  // Where the other side lives it was already the day after.
  Object.assign(order.payments![0], { paymentDate: '2026-12-21T12:00:00.000Z', createdOrgId: 'a' });
  expect(placeOfPayment()).toBe(3);
  // It counted before something else was agreed on its day.
  Object.assign(order, { steps: [step('created', 9), step('accepted', 10), step('debited', 15)] });
  Object.assign(order.payments![0], { paymentDate: '2026-12-20T12:00:00.000Z', settledAt: at(12) });
  expect(placeOfPayment()).toBe(2);
});

it.each<[side: Side, incoterm: string, freight: string, isRunning: boolean, title: string | undefined]>([
  ['sale', 'CIF', '', true, 'ask-for-freight'],
  ['purchase', 'CIF', '', true, undefined],
  ['sale', 'FOB', '', true, undefined],
  ['purchase', 'FOB', '', true, 'ask-for-freight'],
  ['sale', '', '', true, 'ask-for-freight'],
  ['sale', 'CIF', '', false, undefined],
  ['sale', 'CIF', 'Open', true, 'freight-quotes-come'],
  ['sale', 'CIF', 'Expired', true, 'ask-for-freight'],
  ['sale', 'CIF', 'Awaiting Response', false, undefined],
  ['sale', 'CIF', 'Expired', false, undefined],
  // What was booked before the terms were changed, or the order closed, is still there.
  ['sale', 'FOB', 'Booked', false, 'freight-is-booked'],
])('on the %s side, under "%s", freight "%s", running: %s, it reads %s', (side, incoterm, request_status, isRunning, title) => {
  const freight = request_status && { _id: '1', request_status, quotes: 2 };
  const order = {
    shipping_details: { incoterms: { category_name: incoterm } },
    freight: freight || undefined,
  } as unknown as OmsOrderDetail;
  expect(freightRow(order, side, isRunning)?.title).toBe(title);
  const arrived = { ...order, steps: [{ action: 'arrived', organizationId: 'b', at: '2026-12-20T08:00:00.000Z' }] } as OmsOrderDetail;
  expect(freightRow(arrived, side, isRunning)?.title).toBe(request_status === 'Booked' ? 'freight-information' : undefined);
});

it('says what is still to pay of an order, but of a transport only where payments for it are recorded', () => {
  const says = (orderCategory: string, ...payments: object[]) =>
    standing.isPaidHere({ orderCategory, payments } as unknown as OmsOrderDetail);
  expect([says('Trade Agreement'), says('FF Order'), says('FF Order', { id: 1 })]).toEqual([true, false, true]);
});

it('tells a buyer who waits for an answer to a dispute that the lender does not', () => {
  const order_data = { buyerStatus: 'Order Confirmed', sellerStatus: 'Order Confirmed', currencyCode: 'INR', paymentDueAmount: 5 };
  const read = (requestPaymentGuarentee: boolean) =>
    standing.disputeText({ vendor_data: {}, requestPaymentGuarentee, order_data } as unknown as OmsOrderDetail, 'purchase', {});
  expect([read(false), read(true)].map(text => text.includes('the lender pays, and you owe it'))).toEqual([false, true]);
});

it('says of a debit note that it ends with its order, and of a denied payment that its day is not that of the answer', () => {
  const order = {
    ...{ customerOrganizationId: 'a', vendorOrganizationId: 'b', steps: [{ action: 'created', organizationId: 'a' }] },
    ...{ customer_data: { business_name: 'Buyer' }, vendor_data: { business_name: 'Seller' } },
    order_data: {
      buyerStatus: 'Order Confirmed',
      sellerStatus: 'Order Confirmed',
      tradeType: 'Buy',
      currencyCode: 'USD',
      paymentDueAmount: 0,
    },
    payments: [
      { id: 1, paymentStatus: 'Rejected', amount: 5, currencyCode: 'USD', paymentDate: '2026-12-20T12:00:00.000Z', createdOrgId: 'a' },
    ],
    debitNote: { amount: 450, reason: 'Fuel surcharge' },
  } as unknown as OmsOrderDetail;
  const read = (side: Side) => [...pastOf(order), ...nextOf(order, side).steps].map(({ text }) => text);
  expect(read('purchase')).toContain(translate('debit-note-asked', { name: 'Seller', amount: 'USD\u00a0450.00' }));
  expect(read('sale')).toContain(translate('debit-note-waits', { name: 'Buyer', amount: 'USD\u00a0450.00' }));
  expect(read('sale').join()).toMatch(/Recorded as paid on 20th Dec, 2026 · USD.5\.00/);
  const facts = (isClosing: boolean) => commitmentOf(order, '', true, isClosing).facts.map(({ value }) => value);
  expect(facts(true)).toContain(translate('debit-note-ends', { amount: 'USD\u00a0450.00' }));
  expect(facts(false)).toContain(translate('not-accepted-yet', { amount: 'USD\u00a0450.00' }));
});

it('says before and after an order is closed unpaid that it takes no more payments', () => {
  const detail = {
    orderCategory: 'Trade Agreement',
    customerOrganizationId: 'a',
    order_data: { buyerStatus: 'Order Closed', currencyCode: 'USD', grandTotal: 900, paymentDueAmount: 400 },
  } as unknown as OmsOrderDetail;
  const read = (isClosing: boolean) => commitmentOf(detail, '', true, isClosing).facts.map(({ value }) => value);
  const open = 'USD\u00a0400.00';
  expect([read(true)[0], read(false)[0]]).toEqual([translate('closed-takes-no-money', { open }), open]);
  expect(standing.isClosedUnpaid(detail, 'purchase')).toBe(true);
  detail.order_data.paymentDueAmount = 0;
  expect(standing.isClosedUnpaid(detail, 'purchase')).toBe(false);
});

it.each<Side>(['purchase', 'sale'])('names no sum as unpaid that was sent, when an order is to be closed: %s', side => {
  const detail = {
    ...{ customerOrganizationId: 'a', vendorOrganizationId: 'b', customer_data: {}, vendor_data: {} },
    order_data: { buyerStatus: 'Closure Pending', sellerStatus: 'Closure Pending', currencyCode: 'USD', paymentDueAmount: 400 },
    payments: [{ id: 1, paymentStatus: 'Initiated', amount: 300, currencyCode: 'USD', createdOrgId: 'a' }],
  } as unknown as OmsOrderDetail;
  const { facts } = commitmentOf(detail, '', true, true);
  const read = (label: string) => facts.find(fact => fact.label === translate(label) && /\d/.test(String(fact.value)))?.value;
  expect(read('not-paid-yet')).toContain('USD\u00a0100.00');
  expect(read('not-confirmed-yet')).toBe('USD\u00a0300.00');
  expect(nextOf(detail, side).steps.map(({ text }) => text)).toContain(
    translate('confirm-the-closure-unpaid', { name: undefined, amount: 'USD\u00a0100.00' }),
  );
});

it.each([
  ['purchase', 'Trade credit', 'lender-has-paid-for-you'],
  ['purchase', 'Bank transfer', ''],
  ['sale', 'Trade credit', ''],
] as const)('says to whoever reads a paid order that they owe its lender: %s, %s', (side, paymentModeName, text) => {
  const order = {
    requestPaymentGuarentee: true,
    order_data: { buyerStatus: 'Order Confirmed', sellerStatus: 'Order Confirmed', paymentDueAmount: 0 },
    payments: [{ id: 1, paymentStatus: 'Accepted', amount: 5, paymentModeName }],
  } as unknown as OmsOrderDetail;
  expect(standing.guaranteeText(order, side)).toBe(text);
});

it('says before an order is closed that its freight stays booked, unless the goods are there or the other side has booked it', () => {
  const detail = {
    order_data: { currencyCode: 'USD', grandTotal: 900, paymentDueAmount: 0 },
    steps: [{ action: 'created' }, { action: 'accepted' }],
    freight: { _id: '1', request_status: 'Booked', quotes: 1 },
  } as unknown as OmsOrderDetail;
  const read = (more: Partial<OmsOrderDetail>) => commitmentOf({ ...detail, ...more }, '', true, true).facts.map(({ value }) => value);
  expect(read({})).toContain(translate('freight-stays-booked'));
  const there = [...detail.steps!, { action: 'delivered' }] as OmsOrderDetail['steps'];
  for (const more of [{ steps: there }, { freight: { request_status: 'Booked', quotes: 1 } }])
    expect(read(more)).not.toContain(translate('freight-stays-booked'));
});

it('names the cargo of a transport before its carrier says yes', () => {
  const detail = { order_data: { currencyCode: 'USD', grandTotal: 900 }, cargoType: 'Dangerous goods', containerCount: 2 };
  const values = commitmentOf(detail as unknown as OmsOrderDetail, '').facts.map(({ value }) => value);
  expect(values).toEqual(expect.arrayContaining(['Dangerous goods', '2']));
});

it('asks for what is still to be paid, not for what the other side has yet to find', () => {
  const order = {
    ...{ customerOrganizationId: 'a', vendor_data: {} },
    order_data: { buyerStatus: 'Order Confirmed', currencyCode: 'USD', paymentDueAmount: 18000 },
    payments: [{ id: 1, paymentStatus: 'Initiated', amount: 6000, currencyCode: 'USD', createdOrgId: 'a' }],
  } as unknown as OmsOrderDetail;
  const read = (side: Side) => [standing.openAmount(order, side), standing.amountUnderWay(order, side)];
  expect([nextOf(order, 'purchase').deed, standing.openAmount(order), ...read('purchase')]).toEqual(['record-payment', 12000, 12000, 6000]);
  // It counts once its seller has found it.
  expect(read('sale')).toEqual([18000, 0]);
});

it('says where the goods go, also where nobody has said from where', () => {
  const port_of_arrival = [{ _id: 'c', name: 'Chennai' }];
  const order = { order_data: {}, shipping_details: { port_of_arrival } } as unknown as OmsOrderDetail;
  expect(laneOf(order)).toBeUndefined();
  expect(factsOf(order)).toContainEqual({ label: 'To', value: 'Chennai' });
});

it('names no country beside a port that lies in another one', () => {
  const [austria, germany] = ['AT', 'DE'].map(code => ({ _id: code, country_code: code, country_name: `Land ${code}` }));
  const ports = [{ _id: 'h', name: 'Hamburg', country: 'DE' }];
  const lane = (there: typeof germany) =>
    laneOf({ shipping_details: { destination_of_country: [austria], port_of_arrival: ports, destination_of_arrival: [there] } });
  expect([austria, germany].map(there => lane(there)?.to)).toEqual([
    { name: 'Hamburg', note: '', country: undefined },
    { name: 'Hamburg', note: 'Land DE', country: 'DE' },
  ]);
  const wanted = (...destination_of_supply: (typeof germany)[]) =>
    destinationOf({ destination_of_supply, port_of_destination: ports } as never);
  expect(wanted(austria)).toMatchObject({ name: 'Land AT via Hamburg', country: 'AT' });
  expect(wanted(austria, germany)).toMatchObject({ name: 'Hamburg', country: 'DE' });
});
