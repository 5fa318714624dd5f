import { sumText } from '@app/core/money';
import type { OmsOrderAnswer, PaymentReceivedRecord } from '@app/records/orders';
import { wholeAmendment, wholeOrder, wholePayment } from '@app/services/whole-order';
import { freightRow } from './order-detail/order-freight';
import { nextOf } from './order-detail/next-of';
import { factsOf, laneOf } from './order-detail/particulars';
import { pastOf } from './order-detail/progress';
import { commitmentOf, goodsText } from './order-terms';

const ORDER = {
  ...{ id: 1, orderId: 1, customerOrganizationId: 'a', vendorOrganizationId: 'b', vendorOrganizationName: 'Deccan', currencyCode: 'INR' },
  ...{ createdAt: '2026-12-20T08:00:00.000Z', customer_data: { business_name: 'Palar' }, vendor_data: { business_name: 'Deccan' } },
  order_data: {
    ...{ id: 1, docNumber: 'ZG-1', tradeType: 'Sell', buyerStatus: 'Order Pending', sellerStatus: 'Order Initiated' },
    ...{ grandTotal: 500, currencyCode: 'INR', paymentDueAmount: 500 },
  },
  itemDocuments: [{ itemName: 'Rice', quantity: 5, unitCode: 'MT', rate: 100, amount: 500 }],
  steps: [{ action: 'created', organizationId: 'b', at: '2026-12-20T08:00:00.000Z' }],
  shipping_details: { incoterms: { category_name: 'CIF' }, mode_of_shipment: { category_name: 'Sea' }, destination_of_country: [] },
};
function shown(more: object) {
  const { data } = wholeOrder({ data: { ...ORDER, ...more } } as unknown as OmsOrderAnswer);
  const { deed, steps } = nextOf(data, 'purchase');
  // Whatever the page makes of it has to come out.
  const all = [factsOf(data), laneOf(data), freightRow(data, 'purchase', true), commitmentOf(data, '')];
  return {
    text: JSON.stringify([all, pastOf(data), steps]),
    canAccept: deed === 'accept-order',
    total: sumText({ amount: data.order_data.grandTotal!, currency: 'INR' }),
  };
}
const due = (order_data: object) => ({ order_data: { ...ORDER.order_data, ...order_data } });

it.each<[string, object]>([
  ['a seller', { vendor_data: null }],
  ['the name of an incoterm', { shipping_details: { incoterms: {}, port_of_arrival: null, requiredDocuments: [null] } }],
  ['the times of its steps', { steps: [{ action: 'created', organizationId: 'b' }, { action: 'unchanged', organizationId: 'a' }, null] }],
  ['its steps and dates', { steps: null, createdAt: undefined }],
  ['the date of a payment', { payments: [{ id: 1, paymentStatus: 'Accepted', amount: '5' }, null] }],
  ['numbers that are no texts', due({ grandTotal: '500.00', paymentDueAmount: '500' })],
])('keeps an order that lacks %s', (_, more) => {
  const { text, canAccept, total } = shown(more);
  expect([canAccept, total]).toEqual([true, 'INR\u00a0500.00']);
  expect(text).toContain('Deccan');
  expect(text).not.toMatch(/undefined|NaN|Invalid/);
});

it('neither accepts a total that nobody can read, nor takes an unknown balance for paid', () => {
  expect(shown(due({ grandTotal: 'abc' })).canAccept).toBe(false);
  // Nor does anybody decide on an order that doesn't say how it stands.
  expect(shown(due({ buyerStatus: null })).canAccept).toBe(false);
  const { text } = shown(due({ buyerStatus: 'Order Confirmed', paymentDueAmount: null }));
  expect(text).toContain('We cannot tell the balance');
});

it('lets nobody decide on a change that lacks what it changes, or whose word it waits for', () => {
  const amendmentData = { previousValue: { cargoType: 'Spices' }, proposedValue: { cargoType: 'Tea' } };
  const parts = [{ id: 1, organizationId: 'a' }];
  expect(wholeAmendment({ amendmentData, amendmentRequestStatusData: parts }).amendmentRequestStatusData).toEqual(parts);
  expect(() => wholeAmendment({ amendmentData })).toThrow();
  expect(() => wholeAmendment({ amendmentRequestStatusData: parts })).toThrow();
});

it('shows a payment whose lists are missing, and none whose sum nobody can read', () => {
  const payment = { id: 1, amount: '1,000.50', media: null, products: null } as unknown as PaymentReceivedRecord;
  expect(wholePayment(payment)).toMatchObject({ amount: 1000.5, media: [], products: [] });
  expect(() => wholePayment({ ...payment, amount: undefined! })).toThrow();
});

it('names goods without their unit where nobody has kept it', () => {
  const rice = { itemName: 'Rice', quantity: 5, unitCode: null };
  expect(goodsText([rice])).toBe('5 Rice');
  expect(shown({ itemDocuments: [{ ...rice, rate: 100 }] }).text).toContain('"5 × INR\u00a0100"');
});
