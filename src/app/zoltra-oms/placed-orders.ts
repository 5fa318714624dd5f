import { forkJoin, map, type Observable } from 'rxjs';
import { isAnother, isOwnBefore, mayBeUnheard, NEWEST, STILL_OPEN } from '@app/core/colleagues';
import { isNamesake } from '@app/core/checked-name';
import { entriesOf } from '@app/core/entries';
import { fullDate } from '@app/core/dates';
import { isSameAmount, type Sum, sumsOf } from '@app/core/money';
import type { Overlays } from '@app/core/overlays';
import type { Patience } from '@app/core/patience';
import { SentOnce } from '@app/core/sent-once';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { OmsOrderBody, OmsOrderQuery, OmsOrderRecord, SoldGoods } from '@app/records/orders';
import type { OrdersService } from '@app/services/orders.service';
import { goodsText } from './order-terms';
import { isAsMuch, isNear, mayBeSameGoods, shareGoods } from './same-goods';

type Deal = Pick<OmsOrderBody, 'tradeType' | 'organization_id' | 'proposal_id'>;

const OFF = ['Order Rejected', 'Order Withdrawn', 'Order Cancelled'];
const UNANSWERED = ['Order Initiated', 'Order Pending'];

const newest = (orders: OrdersService, limit: number, more: Pick<OmsOrderQuery, 'placed_or_accepted'> = {}): Observable<OmsOrderRecord[]> =>
  orders
    .omsMyOrderList({ skip: 0, limit, order_status: '', payment_status: '', request_payment_guarentee: false, ...more })
    .pipe(map(({ data }) => data));
/** However many orders others send meanwhile, those of this business are among them. */
const ownNewest = (orders: OrdersService, limit: number) => newest(orders, limit, { placed_or_accepted: true });
/** Among them is what was sent last, if it has arrived. */
export const lastPlaced = (orders: OrdersService) => ownNewest(orders, 10);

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
  (buys ? buyerStatus : sellerStatus) === 'Order Initiated' && shareGoods(goods, entriesOf(products));

/** Whether an order may be the very one that is about to be sent. */
export function isLike(record: OmsOrderRecord, trade: Trade, reader = storage.text('systemUserId')): boolean {
  const { buys, partner, name, sum, goods } = trade;
  const { grandTotal, currencyCode, createdAt = '', acceptedAt = createdAt, buyerStatus, createdUserId, tradeType } = record;
  const products = entriesOf(record.products);
  const [id, known = ''] = buys
    ? [record.vendorOrganizationId, record.vendorOrganizationName]
    : [record.customerOrganizationId, record.customerOrganizationName];
  if ((id !== partner && !(name && isNamesake(known, name))) || OFF.includes(buyerStatus)) return false;
  if (isUnanswered(record, trade)) return mayBeUnheard(createdAt, STILL_OPEN);
  if (isOwnBefore(reader, createdUserId, createdAt, shareGoods(goods, products))) return false;
  // A colleague may have agreed on another price, or on a little less.
  const costsAsMuch = currencyCode === sum.currency && isNear(grandTotal, sum.amount);
  // What the partner has sent in place of what was agreed may have another price and another name, but is no sample of it.
  const size = Number(grandTotal) / sum.amount;
  const isOfThatSize = currencyCode !== sum.currency || (size >= 0.5 && size <= 2);
  const isTheirs = tradeType === (buys ? 'Sell' : 'Buy') && isOfThatSize;
  const isAlike = ((costsAsMuch || isTheirs) && mayBeSameGoods(goods, products)) || isAsMuch(goods, products);
  // What was sent last week a colleague may have agreed to today.
  return isAlike && mayBeUnheard(acceptedAt, UNANSWERED.includes(buyerStatus) ? STILL_OPEN : undefined);
}

function textOf(record: OmsOrderRecord, trade: Trade): string {
  const isOwn = !!record.createdUserId && record.createdUserId === storage.text('systemUserId');
  const key = isUnanswered(record, trade) ? 'both-orders-count' : isOwn ? 'you-have-ordered-this' : 'is-it-another-order-text';
  return translate(key, { number: record.docNumber ?? record.id });
}
/** Asks whether an order is meant besides one like it of the last days, which a colleague may have placed, or the other side. */
export const isAnotherOrder = (orders: OrdersService, overlays: Overlays, waiting: Patience, trade: Trade): Promise<boolean> =>
  isAnother(
    overlays,
    waiting,
    // The partner may have sent the same, too.
    forkJoin([ownNewest(orders, NEWEST.limit), newest(orders, NEWEST.limit)]).pipe(map(both => both.flat())),
    record => isLike(record, trade),
    record => ({
      title: translate('is-it-another-order'),
      text: textOf(record, trade),
      sums: sumsOf([{ amount: record.grandTotal, currency: record.currencyCode }]),
      facts: [
        { label: translate('goods'), value: goodsText(record.products) },
        { label: translate('ordered-on'), value: fullDate(record.createdAt) },
      ],
      yes: translate('new-order'),
      no: translate('cancel'),
    }),
  );

const LASTING = ['tradeType', 'organization_id', 'grandTotal', 'currencyCode'] as const;

/** New orders with one business, or after one proposal, none of which is placed twice. */
export const placedOnce = (orders: OrdersService, { tradeType, organization_id, proposal_id }: Deal) =>
  new SentOnce<OmsOrderBody, OmsOrderRecord, (typeof LASTING)[number]>('Order', [tradeType, proposal_id ?? organization_id].join(' '), {
    latest: () => lastPlaced(orders),
    lasting: LASTING,
    madeOn: ({ createdAt }) => createdAt,
    isSame: (order, sent) =>
      order.tradeType === sent.tradeType &&
      isSameAmount(order.grandTotal, sent.grandTotal, sent.currencyCode) &&
      order.currencyCode === sent.currencyCode &&
      (!sent.organization_id || [order.customerOrganizationId, order.vendorOrganizationId].includes(sent.organization_id)),
  });
