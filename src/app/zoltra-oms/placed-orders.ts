import { map, type Observable, of, switchMap } from 'rxjs';
import { isSameAmount } from '@app/core/money';
import { SentOnce } from '@app/core/sent-once';
import type { OmsOrderBody, OmsOrderDetail, OmsOrderRecord } from '@app/records/orders';
import type { OrdersService } from '@app/services/orders.service';
import { readOrder, rowStatus, type Side, sideOf } from './order-sides';

type Deal = Pick<OmsOrderBody, 'tradeType' | 'organization_id' | 'proposal_id'>;

const LASTING = ['tradeType', 'organization_id', 'grandTotal', 'currencyCode'] as const;

export const latestOrders = (orders: OrdersService): Observable<OmsOrderRecord[]> =>
  orders
    .omsMyOrderList({ skip: 0, limit: 20, order_status: '', payment_status: '', request_payment_guarentee: false })
    .pipe(map(({ data }) => data));

const isWith = ({ customerOrganizationId, vendorOrganizationId }: OmsOrderRecord, partner?: string): boolean =>
  [customerOrganizationId, vendorOrganizationId].includes(partner ?? '');

/** Where the goods of a partner are loaded, or arrive. */
const THEIR_END = {
  purchase: { port_of_destination: [], destination_of_country: [] },
  sale: { port_of_arrival: [], destination_of_arrival: [] },
};

/** The last purchase or sale with this partner, else the last one at all, which says nothing of their end of the way. */
export const lastOrder = (orders: OrdersService, side: Side, partner?: string): Observable<OmsOrderDetail | undefined> =>
  latestOrders(orders).pipe(
    switchMap(all => {
      const isLike = (order: OmsOrderRecord) => order.productKey !== 'logistics' && sideOf(order) === side;
      // What still waits for the business isn't agreed yet.
      const agreed = all.filter(order => isLike(order) && rowStatus(order) !== 'Order Pending');
      const last = agreed.find(order => isWith(order, partner)) ?? agreed[0];
      const document = side === 'purchase' ? last?.puchase_order : last?.sale_order;
      if (!document) return of(undefined);
      const way = isWith(last, partner) ? {} : THEIR_END[side];
      return readOrder(orders, side, document.id).pipe(
        map(({ data }) => ({ ...data, shipping_details: { ...data.shipping_details, ...way } })),
      );
    }),
  );

/** New orders with one business, or after one proposal, none of which is placed twice. */
export const placedOnce = (orders: OrdersService, { tradeType, organization_id, proposal_id }: Deal) =>
  new SentOnce<OmsOrderBody, OmsOrderRecord, (typeof LASTING)[number]>('Order', [tradeType, proposal_id ?? organization_id].join(' '), {
    latest: () => latestOrders(orders),
    lasting: LASTING,
    madeOn: ({ createdAt }) => createdAt,
    isSame: (order, sent) =>
      order.tradeType === sent.tradeType &&
      isSameAmount(order.grandTotal, sent.grandTotal, sent.currencyCode) &&
      order.currencyCode === sent.currencyCode &&
      (!sent.organization_id || isWith(order, sent.organization_id)),
  });
