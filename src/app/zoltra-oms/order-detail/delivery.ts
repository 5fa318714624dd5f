import type { OmsOrderDetail } from '@app/records/orders';
import { isTransport } from './order-standing';

/** How far the goods of an order have come: on their way, there but not confirmed by the buyer, or confirmed. */
export type Delivery = 'open' | 'arrived' | 'received';

/** Nothing is known of it without the order's steps, and nobody confirms a transport. */
export function deliveryOf(order: Pick<OmsOrderDetail, 'steps' | 'orderCategory'>): Delivery | undefined {
  const { steps } = order;
  if (!steps?.length || isTransport(order)) return undefined;
  const last = steps.findLast(({ action }) => action === 'arrived' || action === 'delivered')?.action;
  return last ? (last === 'arrived' ? 'arrived' : 'received') : 'open';
}
