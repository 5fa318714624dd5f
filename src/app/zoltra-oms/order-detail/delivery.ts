import type { OmsOrderDetail } from '@app/records/orders';
import { isTransport } from './order-status';

/** The delivery state of the goods: on their way, arrived but not confirmed by the buyer, or confirmed. */
type Delivery = 'open' | 'arrived' | 'received';

/** Undefined for an order without steps, and for transport orders, whose delivery nobody confirms. */
export function deliveryOf(order: Pick<OmsOrderDetail, 'steps' | 'orderCategory'>): Delivery | undefined {
  const { steps } = order;
  if (!steps?.length || isTransport(order)) return undefined;
  const last = steps.findLast(({ action }) => action === 'arrived' || action === 'delivered');
  if (!last) return 'open';
  return last.action === 'arrived' ? 'arrived' : 'received';
}
