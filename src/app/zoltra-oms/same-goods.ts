import { wordsOf } from '@app/core/names';
import { priceIn } from '@app/core/units';
import type { SoldGoods } from '@app/records/orders';

export const isNear = (one: number, other: number): boolean => Math.abs(one - other) <= other / 10;

type Goods = readonly Partial<SoldGoods>[];
const countIn = (unit: SoldGoods['unitCode'], goods: Goods): number =>
  goods.reduce((sum, { quantity = NaN, unitCode }) => sum + quantity * (priceIn(1, unit, unitCode) ?? Infinity), 0);

/** Whether two orders hold about as much of the same goods: at another price, or in another currency, they may still be one deal. */
export function isAsMuch(ordered: Goods, others: Goods): boolean {
  const known = others.flatMap(({ itemName }) => wordsOf(itemName));
  const same = ordered.filter(({ itemName }) => wordsOf(itemName).some(word => known.includes(word)));
  // The same goods may stand there in several lines.
  return [...same.map(line => [line]), same].some(some =>
    [...others.map(line => [line]), others].some(
      o => some.length > 0 && isNear(countIn(some[0].unitCode, o), countIn(some[0].unitCode, some)),
    ),
  );
}
