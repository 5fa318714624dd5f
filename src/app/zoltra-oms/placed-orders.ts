import { map, type Observable } from 'rxjs';
import { isAnother, mayBeUnheard, NEWEST, STILL_OPEN } from '@app/core/colleagues';
import { isNamesake } from '@app/core/checked-name';
import { entriesOf } from '@app/core/entries';
import { isSameAmount, type Sum } from '@app/core/money';
import type { Overlays } from '@app/core/overlays';
import type { Patience } from '@app/core/patience';
import { SentOnce } from '@app/core/sent-once';
import { translate } from '@app/core/words';
import type { OmsOrderBody, OmsOrderRecord, SoldGoods } from '@app/records/orders';
import type { OrdersService } from '@app/services/orders.service';
import { isNear } from './order-detail/progress';
import { isAsMuch } from './same-goods';

type Deal = Pick<OmsOrderBody, 'tradeType' | 'organization_id' | 'proposal_id'>;

const OFF = ['Order Rejected', 'Order Withdrawn', 'Order Cancelled'];
const UNANSWERED = ['Order Initiated', 'Order Pending'];

const newest = (orders: OrdersService, limit: number): Observable<OmsOrderRecord[]> =>
  orders
    .omsMyOrderList({ skip: 0, limit, order_status: '', payment_status: '', request_payment_guarentee: false })
    .pipe(map(({ data }) => data));

interface Trade {
  buys: boolean;
  partner?: string;
  /** What the partner is called. Two colleagues may both have entered one that wasn't here yet. */
  name?: string;
  sum: Sum;
  goods: readonly SoldGoods[];
}
/** The partner has yet to answer it, and may say yes to both: whoever sends another quantity often only wants to correct the first. */
const isUnanswered = ({ buyerStatus, sellerStatus, products }: OmsOrderRecord, { buys, goods }: Trade): boolean =>
  (buys ? buyerStatus : sellerStatus) === 'Order Initiated' &&
  entriesOf(products).some(({ itemName }) => goods.some(one => one.itemName === itemName));

function isLike(record: OmsOrderRecord, trade: Trade): boolean {
  const { buys, partner, name, sum, goods } = trade;
  const { grandTotal, currencyCode, products, createdAt = '', acceptedAt = createdAt, buyerStatus } = record;
  const [id, known = ''] = buys
    ? [record.vendorOrganizationId, record.vendorOrganizationName]
    : [record.customerOrganizationId, record.customerOrganizationName];
  return (
    (id === partner || (!!name && isNamesake(known, name))) &&
    // A colleague may have agreed on another price, or on a little less.
    ((currencyCode === sum.currency && isNear(grandTotal, sum.amount)) ||
      isAsMuch(goods, entriesOf(products)) ||
      isUnanswered(record, trade)) &&
    // What was sent last week a colleague may have agreed to today.
    mayBeUnheard(acceptedAt, UNANSWERED.includes(buyerStatus) ? STILL_OPEN : undefined) &&
    !OFF.includes(buyerStatus)
  );
}

/** Asks whether an order is meant besides one like it of the last days, which a colleague may have placed, or the other side. */
export const isAnotherOrder = (orders: OrdersService, overlays: Overlays, waiting: Patience, trade: Trade): Promise<boolean> =>
  isAnother(
    overlays,
    waiting,
    newest(orders, NEWEST.limit),
    record => isLike(record, trade),
    record => ({
      title: translate('is-it-another-order'),
      text: translate(isUnanswered(record, trade) ? 'both-orders-count' : 'is-it-another-order-text', {
        number: record.docNumber ?? record.id,
      }),
      sums: [trade.sum],
      yes: translate('new-order'),
      no: translate('cancel'),
    }),
  );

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
