import { map, type Observable } from 'rxjs';
import { isSameAmount } from '@app/core/money';
import { SentOnce } from '@app/core/sent-once';
import type { OmsOrderBody, OmsOrderRecord } from '@app/records/orders';
import type { OrdersService } from '@app/services/orders.service';

type Deal = Pick<OmsOrderBody, 'tradeType' | 'organization_id' | 'proposal_id'>;

const DAY = 864e5;
const OFF = ['Order Rejected', 'Order Withdrawn', 'Order Cancelled'];

const newest = (orders: OrdersService, limit: number): Observable<OmsOrderRecord[]> =>
  orders
    .omsMyOrderList({ skip: 0, limit, order_status: '', payment_status: '', request_payment_guarentee: false })
    .pipe(map(({ data }) => data));

/**
 * An order of today that a new one is like. A colleague may have placed it, or the other side: whoever doesn't know that would buy
 * or sell the same goods twice.
 */
export const likeOfToday = (
  orders: OrdersService,
  order: Pick<OmsOrderBody, 'tradeType' | 'organization_id' | 'grandTotal' | 'currencyCode' | 'itemDocuments'>,
): Observable<OmsOrderRecord | undefined> => newest(orders, 50).pipe(map(records => records.find(record => isLike(record, order))));

function isLike(record: OmsOrderRecord, order: Parameters<typeof likeOfToday>[1]): boolean {
  const { grandTotal, currencyCode, createdAt = '', products = [], buyerStatus, vendorOrganizationId, customerOrganizationId } = record;
  const partner = order.tradeType === 'Buy' ? vendorOrganizationId : customerOrganizationId;
  return (
    partner === order.organization_id &&
    currencyCode === order.currencyCode &&
    isSameAmount(grandTotal, order.grandTotal, order.currencyCode) &&
    products.map(({ itemName }) => itemName).join() === order.itemDocuments.map(({ itemName }) => itemName).join() &&
    Date.now() - Date.parse(createdAt) < DAY &&
    !OFF.includes(buyerStatus)
  );
}

const LASTING = ['tradeType', 'organization_id', 'grandTotal', 'currencyCode'] as const;

/** New orders with one business, or after one proposal, none of which is placed twice. */
export const placedOnce = (orders: OrdersService, { tradeType, organization_id, proposal_id }: Deal) =>
  new SentOnce<OmsOrderBody, OmsOrderRecord, (typeof LASTING)[number]>('Order', [tradeType, proposal_id ?? organization_id].join(' '), {
    latest: () => newest(orders, 10),
    lasting: LASTING,
    madeOn: ({ createdAt }) => createdAt,
    isSame: (order, sent) =>
      order.tradeType === sent.tradeType &&
      isSameAmount(order.grandTotal, sent.grandTotal, sent.currencyCode) &&
      order.currencyCode === sent.currencyCode &&
      (!sent.organization_id || [order.customerOrganizationId, order.vendorOrganizationId].includes(sent.organization_id)),
  });
