import type { OmsOrderDetail } from '@app/records/orders';

/** How far the goods of an order have come: on their way, there but not confirmed by the buyer, or confirmed. */
export type Delivery = 'open' | 'arrived' | 'received';

/** Nothing is known of it without the order's steps, and nobody confirms a transport. */
export function deliveryOf({ steps, orderCategory }: Pick<OmsOrderDetail, 'steps' | 'orderCategory'>): Delivery | undefined {
  if (!steps?.length || (orderCategory && orderCategory !== 'Trade Agreement')) return undefined;
  const last = steps.findLast(({ action }) => action === 'arrived' || action === 'delivered')?.action;
  return last ? (last === 'arrived' ? 'arrived' : 'received') : 'open';
}
