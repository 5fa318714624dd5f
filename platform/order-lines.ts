import type { OrderLine } from '@app/records/orders';
import { isGoods } from '@app/zoltra-oms/order-terms';
import type { OrderRow } from './seeds/orders';
import { units } from './seeds/units';
import type { World } from './world';

type Ordered = Pick<OrderRow, 'lines' | 'goods' | 'quantity' | 'unit' | 'grandTotal'>;

export function linesOf(world: World, { lines, goods, quantity, unit, grandTotal }: Ordered): OrderLine[] {
  if (lines) return lines;
  return [
    {
      itemSourceId: '',
      itemSourceType: 'Product',
      itemName: goods,
      quantity,
      unitCode: unit,
      unitName: units(world).find(u => u.unit_code === unit)?.unit_description,
      rate: grandTotal / quantity,
      amount: grandTotal,
      amountWithTax: 0,
    },
  ];
}

/** All that is sold with an order, for whoever reads of it in a few words and binds themselves to the whole. */
export const goodsOf = (world: World, order: Ordered) =>
  linesOf(world, order)
    .filter(isGoods)
    .map(({ itemName, quantity, unitCode }) => ({ itemName, quantity, unitCode }));
