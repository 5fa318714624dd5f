import { sumText } from '@app/core/money';
import type { OmsOrderResponse, PaymentReceivedRecord } from '@app/records/orders';
import { normalizeAmendment, normalizeOrder, normalizePayment } from '@app/services/normalize-order';
import { freightRow } from './order-detail/order-freight';
import { nextOrderSteps } from './order-detail/next-steps';
import { factsOf, laneOf } from './order-detail/order-facts';
import { doneStepsOf } from './order-detail/order-progress';
import { commitmentOf, goodsText } from './order-terms';

const ORDER = {
  id: 1,
  orderId: 1,
  customerOrganizationId: 'a',
  vendorOrganizationId: 'b',
  vendorOrganizationName: 'Deccan',
  currencyCode: 'INR',
  createdAt: '2026-12-20T08:00:00.000Z',
  customer_data: { business_name: 'Palar' },
  vendor_data: { business_name: 'Deccan' },
  order_data: {
    id: 1,
    docNumber: 'ZG-1',
    tradeType: 'Sell',
    buyerStatus: 'Order Pending',
    sellerStatus: 'Order Initiated',
    grandTotal: 500,
    currencyCode: 'INR',
    paymentDueAmount: 500,
  },
  itemDocuments: [{ itemName: 'Rice', quantity: 5, unitCode: 'MT', rate: 100, amount: 500 }],
  steps: [{ action: 'created', organizationId: 'b', at: '2026-12-20T08:00:00.000Z' }],
  shipping_details: { incoterms: { category_name: 'CIF' }, mode_of_shipment: { category_name: 'Sea' }, destination_of_country: [] },
};
/** What the buyer sees of the order above, with some of its parts replaced or missing. */
function shown(more: object) {
  const { data } = normalizeOrder({ data: { ...ORDER, ...more } } as unknown as OmsOrderResponse);
  const { mainAction, steps } = nextOrderSteps(data, 'purchase');
  // All functions that the page uses must cope with the record.
  const all = [factsOf(data), laneOf(data), freightRow(data, 'purchase', true), commitmentOf(data, '')];
  return {
    text: JSON.stringify([all, doneStepsOf(data), steps]),
    canAccept: mainAction === 'accept-order',
    total: sumText({ amount: data.order_data.grandTotal!, currency: 'INR' }),
  };
}
const withOrderData = (order_data: object) => ({ order_data: { ...ORDER.order_data, ...order_data } });

it.each<[string, object]>([
  ['a seller', { vendor_data: null }],
  ['the name of an incoterm', { shipping_details: { incoterms: {}, port_of_arrival: null, requiredDocuments: [null] } }],
  ['the times of its steps', { steps: [{ action: 'created', organizationId: 'b' }, { action: 'unchanged', organizationId: 'a' }, null] }],
  ['its steps and dates', { steps: null, createdAt: undefined }],
  ['the date of a payment', { payments: [{ id: 1, paymentStatus: 'Accepted', amount: '5' }, null] }],
  ['numeric amounts', withOrderData({ grandTotal: '500.00', paymentDueAmount: '500' })],
])('shows and accepts an order without %s', (_, more) => {
  const { text, canAccept, total } = shown(more);
  expect([canAccept, total]).toEqual([true, 'INR\u00a0500.00']);
  expect(text).toContain('Deccan');
  expect(text).not.toMatch(/undefined|NaN|Invalid/);
});

it('can’t accept an order with an unreadable total, and doesn’t treat an unknown balance as paid', () => {
  expect(shown(withOrderData({ grandTotal: 'abc' })).canAccept).toBe(false);
  // An order without a status can't be accepted either.
  expect(shown(withOrderData({ buyerStatus: null })).canAccept).toBe(false);
  const { text } = shown(withOrderData({ buyerStatus: 'Order Confirmed', paymentDueAmount: null }));
  expect(text).toContain('We cannot tell the balance');
});

it('refuses an amendment without its changes, or without the list of who has to decide', () => {
  const amendmentData = { previousValue: { cargoType: 'Spices' }, proposedValue: { cargoType: 'Tea' } };
  const parts = [{ id: 1, organizationId: 'a' }];
  expect(normalizeAmendment({ amendmentData, amendmentRequestStatusData: parts }).amendmentRequestStatusData).toEqual(parts);
  expect(() => normalizeAmendment({ amendmentData })).toThrow();
  expect(() => normalizeAmendment({ amendmentRequestStatusData: parts })).toThrow();
});

it('accepts a payment without its lists or in a record of its own, but not one without an amount', () => {
  const payment = { id: 1, amount: '1,000.50', media: null, products: null } as unknown as PaymentReceivedRecord;
  for (const answer of [payment, { PaymentReceived: payment }])
    expect(normalizePayment(answer)).toMatchObject({ amount: 1000.5, media: [], products: [] });
  expect(() => normalizePayment({ ...payment, amount: undefined! })).toThrow();
});

it('shows a quantity without a unit if the order has none', () => {
  const rice = { itemName: 'Rice', quantity: 5, unitCode: null };
  expect(goodsText([rice])).toBe('5 Rice');
  expect(shown({ itemDocuments: [{ ...rice, rate: 100 }] }).text).toContain('"5 × INR\u00a0100"');
});
