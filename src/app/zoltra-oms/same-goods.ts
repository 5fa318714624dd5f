import { isNamedAlike } from '@app/core/names';
import { priceIn } from '@app/core/units';
import type { SoldGoods } from '@app/records/orders';

/** Whether two amounts may be one. What banks on the way keep of a transfer is less than a tenth of it. */
export const isNear = (one = 0, other = 0): boolean => Math.abs(one - other) <= Math.max(one, other) / 10;

type Goods = readonly Partial<SoldGoods>[];
/** Whether both are for some of the same goods, as somebody calls them who has chosen them twice. */
export const shareGoods = (ordered: Goods, others: Goods): boolean =>
  ordered.some(one => others.some(({ itemName }) => itemName === one.itemName));

const countIn = (unit: SoldGoods['unitCode'], goods: Goods): number =>
  goods.reduce((sum, { quantity = NaN, unitCode }) => sum + quantity * (priceIn(1, unit, unitCode) ?? Infinity), 0);

/** Whether two orders hold about as much of the same goods: at another price, or in another currency, they may still be one deal. */
export function isAsMuch(ordered: Goods, others: Goods): boolean {
  const same = ordered.filter(({ itemName }) => others.some(other => isNamedAlike(itemName, other.itemName)));
  // The same goods may stand there in several lines.
  return [...same.map(line => [line]), same].some(some =>
    [...others.map(line => [line]), others].some(
      o => some.length > 0 && isNear(countIn(some[0].unitCode, o), countIn(some[0].unitCode, some)),
    ),
  );
}

/** Whether two purchases that cost about as much may be one. A colleague may call the goods otherwise, but not buy another quantity, too. */
export function mayBeSameGoods(ordered: Goods, others: Goods): boolean {
  const mayBeOne = (one: Goods[number], other: Goods[number]) => {
    // Of goods without a name nobody can tell what they are.
    if (!one.itemName || !other.itemName) return true;
    if (isNamedAlike(one.itemName, other.itemName)) return true;
    const [count, theirs] = [one, other].map(line => countIn(one.unitCode, [line]));
    // Nor bags from tons.
    return !Number.isFinite(count + theirs) || isNear(theirs, count);
  };
  return !others.length || shareGoods(ordered, others) || ordered.some(one => others.some(other => mayBeOne(one, other)));
}
