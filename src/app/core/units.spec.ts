import { priceIn, totalOf } from './units';

it('converts prices between units that can be compared', () => {
  expect([priceIn(1.7, 'KG', 'MT'), priceIn(1700, 'MT', 'KG'), priceIn(250, 'QTL', 'KG'), priceIn(3, 'BAG', 'bag')]).toEqual([
    1700, 1.7, 2.5, 3,
  ]);
  expect([priceIn(3, 'BAG', 'KG'), priceIn(3, 'KG', 'LTR'), priceIn(3, undefined, 'KG')]).toEqual([undefined, undefined, undefined]);
});

it.each([
  [81600, { quantity: 48, unit: 'MT', price: 1.7, per: 'KG', currency: 'USD' }],
  [81.6, { quantity: 48, unit: 'KG', price: 1.7, currency: 'USD' }],
  [1.01, { quantity: 1.005, unit: 'KG', price: 1, per: 'KG', currency: 'USD' }],
  [4, { quantity: 3, unit: 'KG', price: 1.25, per: 'KG', currency: 'JPY' }],
  [undefined, { quantity: 3, unit: 'BAG', price: 1.25, per: 'KG', currency: 'USD' }],
  [undefined, { quantity: 3, unit: 'BAG', price: null }],
])('the total is %s for %o', (total, priced) => {
  expect(totalOf(priced)).toBe(total);
});
