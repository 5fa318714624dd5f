import type { ServiceQuotation } from '@app/records/services';
import { normalizeQuotation } from './normalize-requests';

const bid = (more: object = {}) => ({
  quotation_id: { _id: 'q1' },
  bid_id: { _id: 'b1', bid_amount: '118', bid_status: 'Open' },
  currency: 'USD',
  ...more,
});
const taxes = [{ tax_value: 9 }, { tax_value: '9' }];

describe('the price of a quote', () => {
  it.each<[string, object, number, number]>([
    ['is kept as it was sent', { sub_total: '100', tax_composition: taxes, service_bid: [bid()] }, 100, 18],
    ['needs no currency', { sub_total: 100, tax_composition: taxes, service_bid: [bid({ currency: null })] }, 100, 18],
    ['is completed if the taxes are missing', { sub_total: 100, service_bid: [bid()] }, 100, 18],
    ['is completed if a tax is unreadable', { sub_total: 100, tax_composition: [...taxes.slice(1), {}], service_bid: [bid()] }, 100, 18],
    ['is completed if the price before taxes is missing', { tax_composition: taxes, service_bid: [bid()] }, 100, 18],
    // In floating point, 0.2 + 10.1 is less than 10.3.
    [
      'has no taxes if the price equals the total before the coupon',
      { sub_total: 10.3, service_bid: [bid({ bid_id: { bid_amount: 0.2 }, discount: 10.1 })] },
      10.3,
      0,
    ],
    ['includes the discount of a coupon', { sub_total: 100, service_bid: [bid({ bid_id: { bid_amount: 106 }, discount: 12 })] }, 100, 18],
  ])('%s', (_, sent, price, tax) => {
    const { sub_total, tax_composition } = normalizeQuotation(sent as ServiceQuotation);
    expect([sub_total, tax_composition.reduce((sum, { tax_value }) => sum + tax_value, 0)]).toEqual([price, tax]);
  });
  it.each<[string, object]>([
    ['both parts', { service_bid: [bid()] }],
    ['a part and the whole', { sub_total: 100, service_bid: [bid({ bid_id: {} })] }],
  ])('is never guessed: %s missing', (_, sent) => {
    expect(() => normalizeQuotation(sent as ServiceQuotation)).toThrow();
  });
});
