import { map } from 'rxjs';
import { isSameAmount } from '@app/core/money';
import { SentOnce } from '@app/core/sent-once';
import type { OmsOrderBody, OmsOrderRecord } from '@app/records/orders';
import type { OrdersService } from '@app/services/orders.service';

type Deal = Pick<OmsOrderBody, 'tradeType' | 'organization_id' | 'proposal_id'>;

const LASTING = ['tradeType', 'organization_id', 'grandTotal', 'currencyCode'] as const;

/** New orders with one business, or after one proposal, none of which is placed twice. */
export const placedOnce = (orders: OrdersService, { tradeType, organization_id, proposal_id }: Deal) =>
  new SentOnce<OmsOrderBody, OmsOrderRecord, (typeof LASTING)[number]>('Order', [tradeType, proposal_id ?? organization_id].join(' '), {
    latest: () =>
      orders
        .omsMyOrderList({ skip: 0, limit: 10, order_status: '', payment_status: '', request_payment_guarentee: false })
        .pipe(map(({ data }) => data)),
    lasting: LASTING,
    madeOn: ({ createdAt }) => createdAt,
    isSame: (order, sent) =>
      order.tradeType === sent.tradeType &&
      isSameAmount(order.grandTotal, sent.grandTotal, sent.currencyCode) &&
      order.currencyCode === sent.currencyCode &&
      (!sent.organization_id || [order.customerOrganizationId, order.vendorOrganizationId].includes(sent.organization_id)),
  });
