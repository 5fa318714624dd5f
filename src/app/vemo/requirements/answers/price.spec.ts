import { inOneUnit } from '@app/core/units';
import type { SalesLine } from '@app/records/market';
import { priceOf, offerPriceText } from './price';

const unit = (unit_code: string) => ({ _id: unit_code, unit_code });
const line = (more: Partial<SalesLine>): SalesLine => ({ quantity: 48, rate: 1.7, unit_id: unit('MT'), rate_unit_id: unit('KG'), ...more });
const currency = { _id: 'usd', currency_code: 'USD' };

it('shows a price per its own unit, and converts it to the unit of the quantity for an order', () => {
  expect(priceOf({ items: [line({})], currency })).toMatchObject({ quantity: '48', unit: 'MT', rate: 1.7, per: 'KG', total: 81600 });
  expect(inOneUnit(line({}))).toMatchObject({ quantity: 48, rate: 1700, unit_id: unit('MT') });
});

it('has no total, and no price for an order, if the units can’t be converted', () => {
  const bags = line({ rate_unit_id: unit('BAG') });
  expect([priceOf({ items: [bags], currency }).total, inOneUnit(bags).rate]).toEqual([undefined, undefined]);
  // Older records have one unit for both the quantity and the price.
  expect(priceOf({ items: [line({ rate: 1700, rate_unit_id: undefined })], currency })).toMatchObject({ per: 'MT', total: 81600 });
});

it.each([
  [{}, 'USD\u00a081,600.00'],
  [{ rate_unit_id: unit('BAG') }, 'USD\u00a01.70/BAG'],
  // Without an amount, the currency and the unit alone would read like a price.
  [{ rate: undefined }, ''],
])('shows the total, else the price per unit, else nothing: %o', (more, worth) => {
  expect(offerPriceText({ items: [line(more)], currency })).toBe(worth);
});
