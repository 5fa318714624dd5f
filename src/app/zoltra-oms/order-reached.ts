import { map, type Observable } from 'rxjs';
import type { Data } from '@app/records/app';
import type { OmsOrderAnswer, OmsOrderDetail, OmsStatusUpdateRequest, OrderParty, OrderStatusAnswer } from '@app/records/orders';
import type { OrdersService } from '@app/services/orders.service';
import { type Side, SIDES } from './order-sides';

const AGREED = ['Order Confirmed', 'Amendment Pending'];
/** How an order may stand for whoever has changed its state. The other side may have gone on since. */
const REACHED: Record<string, readonly string[]> = {
  Accepted: [...AGREED, 'Closure Initiated', 'Closure Pending', 'Order Closed'],
  Rejected: ['Order Rejected'],
  Withdrawn: ['Order Withdrawn'],
  Initialized: ['Closure Initiated', 'Order Closed'],
  Closed: ['Order Closed'],
  Confirmed: AGREED,
};

type Change = Pick<OmsStatusUpdateRequest, 'id' | 'status'>;

/** An order as it stands now, on whichever side. */
export const readOrder = (orders: OrdersService, side: Side, id: string | number): Observable<OmsOrderAnswer> =>
  side === 'purchase' ? orders.omsPurchaseOrderDetail(id) : orders.omsSaleOrderDetail(id);

/** Whether an order has taken a state although that seemed to fail: what the answer would have said, or nothing. */
export function findChange(orders: OrdersService, side: Side, { id, status }: Change): Observable<OrderStatusAnswer | undefined> {
  return readOrder(orders, side, id).pipe(
    map(({ data }) => (REACHED[status]?.includes(data.order_data[SIDES[side].status]) ? answerOf(data, side) : undefined)),
  );
}

function answerOf(order: OmsOrderDetail, side: Side): OrderStatusAnswer {
  const { id, customerOrganizationId, vendorOrganizationId, customer_data, vendor_data, steps } = order;
  const { docNumber, tradeType, grandTotal, currencyCode } = order.order_data;
  const facts = { createdAt: steps?.at(-1)?.at ?? new Date().toISOString(), grandTotal, currencyCode };
  const copy = { order: { docNumber }, ...facts };
  const own = side === 'purchase' ? { purchaseOrderId: id } : { saleOrderId: id };
  const party = ({ business_name: organization_name }: OrderParty) => ({ organization_id: { organization_name } });
  return {
    ...own,
    ...(side === 'purchase'
      ? { purchaseOrder: { ...copy, vendor_data: vendor_data.business_name } }
      : { saleOrder: { ...copy, customer_data: customer_data.business_name } }),
    order: {
      docNumber,
      tradeType,
      customerOrganizationId,
      vendorOrganizationId,
      customer_data: party(customer_data),
      vendor_data: party(vendor_data),
      ...facts,
      ...own,
    },
  };
}

/** What one side says of a change of the order. */
export interface Decision<S = 'Approved' | 'Rejected'> {
  input: { id: number; amendmentStatus: S };
}
/** The same for that: each side's word stands with the change. */
export const findDecision = (orders: OrdersService, amendmentId: string, { input }: Decision): Observable<Data<unknown> | undefined> =>
  orders
    .getAmendment(amendmentId)
    .pipe(
      map(({ amendmentRequestStatusData: parts }) =>
        parts.some(({ id, status }) => id === input.id && status === input.amendmentStatus) ? { data: input } : undefined,
      ),
    );
