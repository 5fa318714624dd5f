import { map, type Observable, of, switchMap } from 'rxjs';
import { isDayPast } from '@app/core/dates';
import { entriesOf } from '@app/core/entries';
import { isSameAmount } from '@app/core/money';
import { SentOnce } from '@app/core/sent-once';
import type { SalesDocumentRecord } from '@app/records/market';
import type { OmsOrderBody, OmsOrderDetail, OmsOrderRecord } from '@app/records/orders';
import type { OrdersService } from '@app/services/orders.service';
import type { RequirementsService } from '@app/services/requirements.service';
import { readOrder, rowStatus, type Side, sideOf } from './order-sides';

type OrderKey = Pick<OmsOrderBody, 'tradeType' | 'organization_id' | 'proposal_id'>;

const STORED_MEMBERS = ['tradeType', 'organization_id', 'grandTotal', 'currencyCode'] as const;

/** The newest orders of the business, whether it buys or sells. Some services name only the ids of an order's two documents. */
export const latestOrders = (orders: OrdersService): Observable<OmsOrderRecord[]> =>
  orders
    .omsMyOrderList({ skip: 0, limit: 20, order_status: '', payment_status: '', request_payment_guarentee: false })
    .pipe(map(({ data }) => entriesOf(data).map(order => ({ ...order, id: order.id ?? order.puchase_order?.id }))));

/** Whether an order in the list has this total. A list without totals can't rule it out. */
export const hasTotal = ({ grandTotal, currencyCode }: OmsOrderRecord, total?: number, currency?: string): boolean =>
  isSameAmount(grandTotal ?? total, total, currency) && (currencyCode ?? currency) === currency;

const isWith = ({ customerOrganizationId, vendorOrganizationId }: OmsOrderRecord, partner?: string): boolean =>
  [customerOrganizationId, vendorOrganizationId].includes(partner ?? '');

/** The last purchase from this partner, or the last sale to them. */
export const lastOrder = (orders: OrdersService, side: Side, partner?: string): Observable<OmsOrderDetail | undefined> =>
  latestOrders(orders).pipe(
    switchMap(all => {
      const isTrade = (order: OmsOrderRecord) => order.productKey !== 'logistics' && sideOf(order) === side && isWith(order, partner);
      // An order that the business has yet to accept isn't agreed.
      const last = all.find(order => isTrade(order) && rowStatus(order) !== 'Order Pending');
      const document = side === 'purchase' ? last?.puchase_order : last?.sale_order;
      return document ? readOrder(orders, side, document.id).pipe(map(({ data }) => data)) : of(undefined);
    }),
  );

/** The latest enquiry to this seller that is still valid. */
export const lastEnquiry = (requirements: RequirementsService, seller?: string): Observable<SalesDocumentRecord | undefined> =>
  requirements
    .myEnquiryList({ skip: 0, limit: 20 })
    .pipe(
      map(({ my_inquiry }) =>
        my_inquiry.find(
          ({ source_id, enquiry_valid_date }) => source_id?.organization_id?._id === seller && !isDayPast(enquiry_valid_date),
        ),
      ),
    );

/** Places orders with one business, or from one proposal, so that none is placed twice when a response is lost. */
export const idempotentOrder = (orders: OrdersService, { tradeType, organization_id, proposal_id }: OrderKey) =>
  new SentOnce<OmsOrderBody, OmsOrderRecord, (typeof STORED_MEMBERS)[number]>(
    'Order',
    [tradeType, proposal_id ?? organization_id].join(' '),
    {
      latest: () => latestOrders(orders),
      storedMembers: STORED_MEMBERS,
      createdAt: ({ createdAt }) => createdAt,
      isSame: (order, sent) =>
        order.tradeType === sent.tradeType &&
        hasTotal(order, sent.grandTotal, sent.currencyCode) &&
        (!sent.organization_id || isWith(order, sent.organization_id)),
    },
  );
