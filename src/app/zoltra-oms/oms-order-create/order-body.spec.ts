import type { SalesDocumentRecord } from '@app/records/market';
import { orderBody, type OrderBodyOptions, orderTotal, type PricedLine, proposalFields } from './order-body';
import type { OrderForm } from './order-form';

const INDIA = { _id: 'in', country_name: 'India', country_code: 'IN' };
const CHOICES = ['one', 'two'].map(_id => ({ _id, category_name: _id.toUpperCase() }));
const TYPED = {
  importer_or_exporter_details: {
    business_email: 'sales@kaveri.test',
    company_name: 'Kaveri',
    phone_number: { number: '9812345678', countryCode: 'IN', dialCode: '+91' },
    country: INDIA,
    isReadOnly: true,
  },
  order_details: { order_type: 'two', product: [], order_amount: 1234.5, currency: 'EUR', payment_due_date: '2027-01-20' },
  shipping_details: { incoterms: 'one', mode_of_shipment: 'gone', expected_date_of_arrival: '2027-02-01' },
  destination_of_country: [INDIA],
  destination_of_arrival: [],
} as unknown as OrderForm['values'];
const SETTING: OrderBodyOptions = {
  orderType: 'buy',
  choices: { order_type: CHOICES, mode_of_shipment: CHOICES, incoterms: CHOICES },
  requestPaymentGuarentee: false,
};
const partner = { _id: 'profile', business_name: 'Kaveri', organization_id: { _id: 'kaveri' } };

it.each<[string, Partial<OrderBodyOptions>, object]>([
  ['who buys', {}, { tradeType: 'Buy', grandTotal: 1234.5, currencyCode: 'EUR', paymentDueDate: '2027-01-20' }],
  ['who sells', { orderType: 'sell' }, { tradeType: 'Sell' }],
  ['the other side, by its ids', { partner }, { organization_id: 'kaveri', profile_id: 'profile' }],
  ['the proposal that it follows', { rfq_id: 'r', proposal_id: 'p' }, { rfq_id: 'r', proposal_id: 'p' }],
  ['the loan behind it', { requestPaymentGuarentee: true, loanProduct: 'PG' }, { requestPaymentGuarentee: true, loanProduct: 'PG' }],
  ['the chosen list entries instead of their ids', {}, { order_details: expect.objectContaining({ order_type: CHOICES[1] }) as object }],
  ['no choice that is no longer in its list', {}, { shipping_details: expect.objectContaining({ mode_of_shipment: undefined }) as object }],
])('the request for an order contains %s', (_, setting, said) => expect(orderBody(TYPED, { ...SETTING, ...setting })).toMatchObject(said));

it.each<[string, string[], string, number | null]>([
  ['is their sum if they are in the currency of the order', ['USD', 'USD'], 'USD', 20.5],
  ['is null if all are in another currency', ['USD', 'USD'], 'EUR', null],
  ['is null if one is in another currency', ['EUR', 'USD'], 'EUR', null],
  ['is null without goods', [], 'EUR', null],
])('the total of the prices %s', (_, priced, currency, total) =>
  expect(
    orderTotal(
      priced.map(currency => ({ amount: 10.25, currency }) as PricedLine),
      currency,
    ),
  ).toBe(total),
);

it('copies a proposal as plain text, without free samples and without a date in the past', () => {
  const items = [
    { item_name: 'Cumin', quantity: 3, rate: 1.1, item_description: '<p>99% <b>pure</b></p>' },
    { item_name: 'Free sample', quantity: 1 },
  ];
  const proposal = { items, terms_and_cond: '<p>Half in advance</p>', delivery_date: '2027-01-01' } as unknown as SalesDocumentRecord;
  const { lines, terms, shipping } = proposalFields(proposal, Date.parse('2027-01-02'));
  expect(lines).toMatchObject([{ itemName: 'Cumin', quantity: 3, rate: 1.1, amount: 3.3 }]);
  expect(orderTotal(lines, 'USD')).toBe(3.3);
  expect(terms).toEqual({ quality_description: '99% pure', payment_terms: 'Half in advance' });
  expect(shipping.expected_date_of_arrival).toBeNull();
});

it('keeps goods whose price can’t be converted to their unit, and has no total until the user enters a new price', () => {
  const bags = { item_name: 'Cumin', quantity: 3, rate: undefined, rate_unit_id: { _id: 'mt', unit_code: 'MT' } };
  const { lines } = proposalFields({ items: [bags] } as unknown as SalesDocumentRecord);
  expect(lines).toMatchObject([{ itemName: 'Cumin', quantity: 3 }]);
  expect([lines, lines.map(line => ({ ...line, rate: 2, amount: 6 }))].map(lines => orderTotal(lines, 'USD'))).toEqual([null, 6]);
});
