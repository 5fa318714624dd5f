import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { OmsOrderDetail } from '@app/records/orders';
import { destinationOf } from '@app/vemo/requirements/requirement-terms.component';
import { freightRow } from './order-detail/order-freight';
import { nextOrderSteps } from './order-detail/next-steps';
import { isOverdueWithin } from './order-detail/order-dispute.component';
import * as orderStatus from './order-detail/order-status';
import { dayPaid, doneStepsOf } from './order-detail/order-progress';
import { factsOf, laneOf } from './order-detail/order-facts';
import { type Control, confirmationOf } from './status-actions';
import { needsDecision, type Side, sideOf, statusWords } from './order-sides';
import { commitmentOf, type OrderDecision } from './order-terms';
import { changeGroups } from './order-update-details/order-changes';

type Case = [Control, state: string, Side, 'paid' | 'due', 'guaranteed' | 'plain', 'customer' | 'vendor', confirmation: string];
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
])('%s to %s on the %s side, %s, %s, as %s: %s', (control, state, side, paid, kind, who, confirmation) => {
  const context = { side, isPaid: paid === 'paid', isGuaranteed: kind === 'guaranteed', isCustomer: who === 'customer' };
  expect(confirmationOf(control, state, context)).toBe(confirmation);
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
  const groups = changeGroups({ orderCategory }, proposed).filter(group => group.changes.length);
  expect(groups.map(group => group.name)).toEqual(shown);
});

it('shows the payment status of an agreed order in a list, but not for transport, whose payments aren’t recorded', () => {
  const [goods, transport] = [false, true].map(isTransport => statusWords('Order Confirmed', 'Unpaid', isTransport));
  expect([goods, transport]).toEqual([['Order Confirmed', 'Unpaid'], ['Order Confirmed']]);
});

it('asks the seller about a payment that the buyer has recorded, but nobody about one through the gateway', () => {
  const isAsked = (payment: object) =>
    (['purchase', 'sale'] as const).map(side => needsDecision({ paymentStatus: 'Initiated', ...payment }, side));
  expect(isAsked({})).toEqual([false, true]);
  expect(isAsked({ createdOrgId: 'buyer', paymentModeName: 'Payment Gateway' })).toEqual([false, false]);
});

it('lets a side answer a change until it has accepted or rejected it, whatever the service calls that', () => {
  const isUndecided = (status?: string) => orderStatus.isUndecided({ id: 1, organizationId: 'a', status });
  expect([undefined, 'Pending', 'Requested', 'Approved', 'Rejected'].map(isUndecided)).toEqual([true, true, true, false, false]);
});

it('lets a seller raise a dispute after the due date, for as long as the platform allows', () => {
  const minute = 60_000;
  const day = 1440 * minute;
  const due = (ago: number) => new Date(Date.now() - ago).toISOString();
  expect([minute, -minute, day + minute].map(ago => isOverdueWithin(due(ago), day))).toEqual([true, false, false]);
  expect(isOverdueWithin(undefined, day)).toBe(false);
});

it('shows the day that the user chose for a recorded payment, and the local day of any other payment', () => {
  const evening = new Date(2026, 11, 20, 23, 30).toISOString();
  expect(dayPaid({ paymentDate: evening })).toBe('2026-12-20');
  expect(dayPaid({ paymentDate: '2026-12-20T12:00:00.000Z', createdOrgId: 'b' })).toBe('2026-12-20');
  expect(dayPaid({})).toBe('');
  expect(dayPaid({ paymentDate: null as never })).toBe('');
});

it('still lists the delivery as a next step while the other side wants to close the order', () => {
  const at = '2026-12-20T10:00:00.000Z';
  const order = {
    customer_data: {},
    vendor_data: {},
    order_data: { buyerStatus: 'Closure Pending', paymentDueAmount: 0 },
    steps: ['created', 'accepted', 'closing'].map(action => ({ action, at })),
    deliveryNote: null,
  } as unknown as OmsOrderDetail;
  expect(nextOrderSteps(order, 'purchase').steps.at(-1)).toMatchObject({ title: translate('wait-for-goods'), also: 'confirm-delivery' });
});

it('sorts a payment after the other steps of the same day, but before the closure', () => {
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
  const placeOfPayment = () => doneStepsOf(order).findIndex(stop => stop.text.includes('USD\u00a05.00'));
  expect(placeOfPayment()).toBe(2);
  // In the payer's time zone, it was still the day before.
  Object.assign(order.payments![0], { paymentDate: '2026-12-19T12:00:00.000Z', createdOrgId: 'b' });
  expect(placeOfPayment()).toBe(2);
  // In the other side's time zone, it was already the day after.
  Object.assign(order.payments![0], { paymentDate: '2026-12-21T12:00:00.000Z', createdOrgId: 'a' });
  expect(placeOfPayment()).toBe(3);
  // The payment was accepted before another step of the same day.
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
  // A booked freight still shows after the terms were changed or the order was closed.
  ['sale', 'FOB', 'Booked', false, 'freight-is-booked'],
])(
  'the freight row on the %s side, with incoterm "%s", freight "%s", running: %s, has the title %s',
  (side, incoterm, request_status, isRunning, title) => {
    const freight = request_status && { _id: '1', request_status, quotes: 2 };
    const order = {
      shipping_details: { incoterms: { category_name: incoterm } },
      freight: freight || undefined,
    } as unknown as OmsOrderDetail;
    expect(freightRow(order, side, isRunning)?.title).toBe(title);
    const arrived = { ...order, steps: [{ action: 'arrived', organizationId: 'b', at: '2026-12-20T08:00:00.000Z' }] } as OmsOrderDetail;
    expect(freightRow(arrived, side, isRunning)?.title).toBe(request_status === 'Booked' ? 'freight-information' : undefined);
  },
);

it('shows the open amount of an order, but of a transport order only if it has recorded payments', () => {
  const isShown = (orderCategory: string, ...payments: object[]) =>
    orderStatus.canShowOpenAmount({ orderCategory, payments } as unknown as OmsOrderDetail);
  expect([isShown('Trade Agreement'), isShown('FF Order'), isShown('FF Order', { id: 1 })]).toEqual([true, false, true]);
});

it('tells a buyer who has raised a dispute that the lender pays all the same', () => {
  const order_data = { buyerStatus: 'Order Confirmed', sellerStatus: 'Order Confirmed', currencyCode: 'INR', paymentDueAmount: 5 };
  const read = (requestPaymentGuarentee: boolean) =>
    orderStatus.disputeText({ vendor_data: {}, requestPaymentGuarentee, order_data } as unknown as OmsOrderDetail, 'purchase', {});
  expect([read(false), read(true)].map(text => text.includes('the lender pays what is open'))).toEqual([false, true]);
});

it('says that a debit note ends with its order, and that the date of a rejected payment is the day of the payment', () => {
  const order = {
    customerOrganizationId: 'a',
    vendorOrganizationId: 'b',
    steps: [{ action: 'created', organizationId: 'a' }],
    customer_data: { business_name: 'Buyer' },
    vendor_data: { business_name: 'Seller' },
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
  const read = (side: Side) => [...doneStepsOf(order), ...nextOrderSteps(order, side).steps].map(({ text }) => text);
  expect(read('purchase')).toContain(translate('debit-note-asked', { name: 'Seller', amount: 'USD\u00a0450.00' }));
  expect(read('sale')).toContain(translate('debit-note-waits', { name: 'Buyer', amount: 'USD\u00a0450.00' }));
  expect(read('sale').join()).toMatch(/Recorded as paid on 20th Dec, 2026 · USD.5\.00/);
  const facts = (decision: OrderDecision) => commitmentOf(order, '', decision).facts.map(({ value }) => value);
  expect(facts('close')).toContain(translate('debit-note-ends', { amount: 'USD\u00a0450.00' }));
  expect(facts('keep-open')).toContain(translate('not-accepted-yet', { amount: 'USD\u00a0450.00' }));
});

it('says before and after an order is closed unpaid that it takes no more payments', () => {
  const detail = {
    orderCategory: 'Trade Agreement',
    customerOrganizationId: 'a',
    order_data: { buyerStatus: 'Order Closed', currencyCode: 'USD', grandTotal: 900, paymentDueAmount: 400 },
  } as unknown as OmsOrderDetail;
  const facts = (decision: OrderDecision) => commitmentOf(detail, '', decision).facts.map(({ value }) => value);
  const open = 'USD\u00a0400.00';
  expect([facts('close')[0], facts('keep-open')[0]]).toEqual([translate('closed-takes-no-money', { open }), open]);
  expect(orderStatus.isClosedUnpaid(detail, 'purchase')).toBe(true);
  detail.order_data.paymentDueAmount = 0;
  expect(orderStatus.isClosedUnpaid(detail, 'purchase')).toBe(false);
});

it.each<Side>(['purchase', 'sale'])('lists unconfirmed payments apart from the unpaid amount before an order is closed: %s', side => {
  const detail = {
    customerOrganizationId: 'a',
    vendorOrganizationId: 'b',
    customer_data: {},
    vendor_data: {},
    order_data: { buyerStatus: 'Closure Pending', sellerStatus: 'Closure Pending', currencyCode: 'USD', paymentDueAmount: 400 },
    payments: [{ id: 1, paymentStatus: 'Initiated', amount: 300, currencyCode: 'USD', createdOrgId: 'a' }],
  } as unknown as OmsOrderDetail;
  const { facts } = commitmentOf(detail, '', 'close');
  const read = (label: string) => facts.find(fact => fact.label === translate(label) && /\d/.test(String(fact.value)))?.value;
  expect(read('not-paid-yet')).toContain('USD\u00a0100.00');
  expect(read('not-confirmed-yet')).toBe('USD\u00a0300.00');
  expect(nextOrderSteps(detail, side).steps.map(({ text }) => text)).toContain(
    translate('confirm-the-closure-unpaid', { name: undefined, amount: 'USD\u00a0100.00' }),
  );
});

it.each([
  ['purchase', 'Trade credit', 'lender-has-paid-for-you'],
  ['purchase', 'Bank transfer', ''],
  ['sale', 'Trade credit', ''],
] as const)('tells only the buyer that they owe the lender who has paid the order: %s, %s', (side, paymentModeName, text) => {
  const order = {
    requestPaymentGuarentee: true,
    order_data: { buyerStatus: 'Order Confirmed', sellerStatus: 'Order Confirmed', paymentDueAmount: 0 },
    payments: [{ id: 1, paymentStatus: 'Accepted', amount: 5, paymentModeName }],
  } as unknown as OmsOrderDetail;
  expect(orderStatus.guaranteeText(order, side)).toBe(text);
});

it('says before an order is closed that its freight stays booked, unless the goods have arrived or the other side has booked it', () => {
  const detail = {
    order_data: { currencyCode: 'USD', grandTotal: 900, paymentDueAmount: 0 },
    steps: [{ action: 'created' }, { action: 'accepted' }],
    freight: { _id: '1', request_status: 'Booked', quotes: 1 },
  } as unknown as OmsOrderDetail;
  const read = (more: Partial<OmsOrderDetail>) => commitmentOf({ ...detail, ...more }, '', 'close').facts.map(({ value }) => value);
  expect(read({})).toContain(translate('freight-stays-booked'));
  const there = [...detail.steps!, { action: 'delivered' }] as OmsOrderDetail['steps'];
  for (const more of [{ steps: there }, { freight: { request_status: 'Booked', quotes: 1 } }])
    expect(read(more)).not.toContain(translate('freight-stays-booked'));
});

it('shows the cargo of a transport order before the carrier accepts it', () => {
  const detail = { order_data: { currencyCode: 'USD', grandTotal: 900 }, cargoType: 'Dangerous goods', containerCount: 2 };
  const values = commitmentOf(detail as unknown as OmsOrderDetail, '').facts.map(({ value }) => value);
  expect(values).toEqual(expect.arrayContaining(['Dangerous goods', '2']));
});

it('asks the buyer only for the amount that no unconfirmed payment covers', () => {
  const order = {
    customerOrganizationId: 'a',
    vendor_data: {},
    order_data: { buyerStatus: 'Order Confirmed', currencyCode: 'USD', paymentDueAmount: 18000 },
    payments: [{ id: 1, paymentStatus: 'Initiated', amount: 6000, currencyCode: 'USD', createdOrgId: 'a' }],
  } as unknown as OmsOrderDetail;
  storage.setRecord('organization', { _id: 'a' } as never);
  const read = (side: Side) => [orderStatus.openAmount(order, side), orderStatus.unconfirmedAmount(order, side)];
  expect([nextOrderSteps(order, 'purchase').mainAction, orderStatus.openAmount(order), ...read('purchase')]).toEqual([
    'record-payment',
    12000,
    12000,
    6000,
  ]);
  // For the seller, a payment counts only once they have confirmed it.
  storage.setRecord('organization', { _id: 'b' } as never);
  expect(read('sale')).toEqual([18000, 0]);
});

it('shows the destination of the goods even if their origin is unknown', () => {
  const port_of_arrival = [{ _id: 'c', name: 'Chennai' }];
  const order = { order_data: {}, shipping_details: { port_of_arrival } } as unknown as OmsOrderDetail;
  expect(laneOf(order)).toBeUndefined();
  expect(factsOf(order)).toContainEqual({ label: 'To', value: 'Chennai' });
});

it('shows no country beside a port that is in a different one', () => {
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
