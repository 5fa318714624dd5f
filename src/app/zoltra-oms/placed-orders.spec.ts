import type { OmsOrderRecord } from '@app/records/orders';
import { isLike } from './placed-orders';

const hoursAgo = (hours: number) => new Date(Date.now() - hours * 36e5).toISOString();
const line = (itemName: string, quantity: number) => ({ itemName, quantity, unitCode: 'MT' });
const trade = { buys: true, partner: 'seller', sum: { amount: 30_000, currency: 'AED' }, goods: [line('Cumin seed', 10)] };
const agreed: Partial<OmsOrderRecord> = { buyerStatus: 'Order Confirmed', acceptedAt: hoursAgo(1) };
const waiting: Partial<OmsOrderRecord> = { buyerStatus: 'Order Initiated' };

it.each<[string, boolean, string, number, Partial<OmsOrderRecord>, (typeof trade.goods)[0]?]>([
  ['other goods that cost as much', false, 'reader', 1, agreed, line('Turmeric', 20)],
  ['other goods that cost as much and wait for their seller', false, 'reader', 1, waiting, line('Turmeric', 20)],
  ['the same goods of last week, to which the seller has agreed today', false, 'reader', 168, agreed],
  ['the very same of this morning', true, 'reader', 2, agreed],
  ['more of the same, which still waits for its seller', true, 'reader', 168, waiting, line('Cumin seed', 24)],
  ['the same goods of last week, to which the seller has agreed today', true, 'colleague', 168, agreed],
  ['what is called otherwise and costs as much', true, 'colleague', 1, agreed, line('Jeera', 10)],
  ['what is spelt otherwise and costs as much', true, 'colleague', 1, agreed, line('Cumin seeds', 24)],
  ['what has no name and costs as much', true, 'colleague', 1, agreed, line('', 24)],
  ['bags of other goods that cost as much', true, 'colleague', 1, agreed, { ...line('Jeera', 400), unitCode: 'BAG' }],
  ['other goods that cost as much', false, 'colleague', 1, agreed, line('Turmeric', 20)],
  [
    'as much of what its seller calls otherwise and sells dearer',
    true,
    'colleague',
    1,
    { ...agreed, tradeType: 'Sell', grandTotal: 40_000 },
    line('Jeera', 10),
  ],
])(
  'whoever orders is asked about %s: %s, if the %s has ordered it',
  (_, isAsked, createdUserId, hours, standing, goods = line('Cumin seed', 10)) => {
    const order = {
      vendorOrganizationId: 'seller',
      grandTotal: 30_000,
      currencyCode: 'AED',
      createdAt: hoursAgo(hours),
      products: [goods],
    };
    expect(isLike({ ...order, ...standing, createdUserId } as OmsOrderRecord, trade, 'reader')).toBe(isAsked);
  },
);
