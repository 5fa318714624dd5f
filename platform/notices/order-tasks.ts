// Tasks in orders: shipping and receiving the goods, closing the order, and the review.

import { freightRow } from '@app/zoltra-oms/order-detail/order-freight';
import { nameOf } from '../businesses/organizations';
import { reviewsPage } from '../businesses/profiles';
import { hasReviewed } from '../businesses/reviews';
import { isPast } from '../credit/lender';
import { unpaidAmountOf } from '../money/payments';
import {
  isLogistics,
  canConfirmDelivery,
  orderNumberOf,
  orderPage,
  type OrderRow,
  orders,
  otherSide,
  type Side,
  sideOf,
} from '../orders/orders';
import { addedDocumentsOf } from '../orders/shipment-documents';
import { freightFor } from '../services/service-requests';
import { world } from '../world';
import { dayText, fillSentence } from './notice-words';
import type { TaskGroup } from './task-groups';

export interface Trade {
  order: OrderRow;
  side: Side;
  partner: string;
}
export const tradesOf = (own: string): Trade[] =>
  orders
    .filter(order => [order.buyer, order.seller].includes(own))
    .map(order => ({ order, side: sideOf(order, own), partner: order[otherSide(sideOf(order, own))] }));

const stepTime = (order: OrderRow, ...actions: string[]): string | undefined =>
  order.steps.findLast(({ action }) => actions.includes(action))?.at;

/** Orders that the other side asks to close. */
export function toAnswerClosure(trades: Trade[]): TaskGroup {
  const asked = trades.filter(({ order, side }) => order.state === 'closing' && order.closureBy !== side && !isLogistics(order));
  return {
    title: 'Close the order or keep it open',
    open: asked.map(({ order, side, partner }) => ({
      description: fillSentence('{name} asks to close {order}.', { name: nameOf(partner), order: orderNumberOf(order) }),
      path: orderPage(order, side),
    })),
    many: 'Decide whether to close {count} orders or keep them open.',
    list: 'PendingTasksPage',
  };
}

/** Whether the seller has added shipping documents. An invoice doesn't count, since it is written before the goods leave. */
export const hasShippingDocuments = (order: OrderRow): boolean =>
  addedDocumentsOf(order).some(({ by, documentType }) => by === order.seller && documentType !== 'Commercial invoice');

/**
 * Goods that haven't left yet. The incoterm decides which side books the freight; the seller gets the goods ready. They count as gone once
 * the seller has added shipping documents.
 */
export function toShip(trades: Trade[]): TaskGroup {
  const open = trades.flatMap(({ order, side, partner }) => {
    if (order.state !== 'confirmed' || isLogistics(order) || hasShippingDocuments(order) || stepTime(order, 'arrived', 'delivered'))
      return [];
    const freight = freightFor(order, side);
    const shown = { freight, steps: order.steps, shipping_details: order.form?.shipping_details };
    // This row of the order's page books the freight. The side that doesn't book it has no such row.
    const row = freightRow(shown, side === 'buyer' ? 'purchase' : 'sale', true);
    const values = { order: orderNumberOf(order), name: nameOf(partner) };
    if (!row || freight?.request_status === 'Booked') {
      if (side === 'buyer') return [];
      const description = fillSentence('Get it ready, and add its papers: {order} with {name}', values);
      return [{ description, path: `${orderPage(order, side)}?tab=documents` }];
    }
    // Quotes have been asked for already.
    if (row.requestId) return [];
    const text =
      side === 'buyer'
        ? 'Ask for freight quotes: {order} with {name}'
        : 'Ask for freight quotes, or ship it yourself and add its papers: {order} with {name}';
    return [{ description: fillSentence(text, values), path: orderPage(order, side) }];
  });
  return { title: 'Ship the goods', open, many: '{count} orders are to be shipped.', list: 'OmsMyOrderListPage' };
}

/** Goods that should have arrived, but that no carrier has announced: only the buyer can say whether they have. */
export function toReceive(trades: Trade[]): TaskGroup {
  const open = trades.flatMap(({ order, side, partner }) => {
    const arrival = order.form?.shipping_details?.expected_date_of_arrival ?? undefined;
    const isAwaited = side === 'buyer' && order.state === 'confirmed' && order.deliveryPending === undefined && canConfirmDelivery(order);
    if (!isAwaited || !isPast(arrival)) return [];
    const values = { name: nameOf(partner), order: orderNumberOf(order), day: dayText(arrival!) };
    const description = fillSentence('{name} was to deliver {order} by {day}. Confirm it once you have the goods.', values);
    return [{ description, path: orderPage(order, side) }];
  });
  return { title: 'Have the goods arrived?', open, many: '{count} orders should have arrived by now.', list: 'OmsMyOrderListPage' };
}

const IGNORED_STEPS = ['changed', 'unchanged', 'debited'];
/** Orders that are paid, received and undisputed. A business that has kept such an order open isn't asked again. */
export function toClose(trades: Trade[]): TaskGroup {
  const isDone = ({ order }: Trade) =>
    order.state === 'confirmed' &&
    !order.dispute &&
    !isLogistics(order) &&
    order.steps.findLast(({ action }) => !IGNORED_STEPS.includes(action))?.action === 'delivered' &&
    unpaidAmountOf(order) <= 0;
  return {
    title: 'Close the order',
    open: trades.filter(isDone).map(({ order, side, partner }) => ({
      description: fillSentence('{order} with {name} is paid, and the goods are there.', {
        order: orderNumberOf(order),
        name: nameOf(partner),
      }),
      path: orderPage(order, side),
    })),
    many: '{count} orders are paid, and the goods are there.',
    list: 'OmsMyOrderListPage',
  };
}

/** How long after its end a trade can be reviewed. */
const REVIEW_TIME = 30 * 864e5;
/** Whether this side can review: the buyer once the goods have arrived, the seller once they are also paid, both after the closing. */
function isToReview({ order, side, partner }: Trade): boolean {
  const isSettled = side === 'buyer' || unpaidAmountOf(order) <= 0;
  const end = stepTime(order, 'closed') ?? (isSettled ? stepTime(order, 'delivered') : undefined);
  const isFresh = !!end && Date.parse(end) > world.now() - REVIEW_TIME;
  return isFresh && !isLogistics(order) && !hasReviewed(order[side], partner);
}
/** Partners to review, each only once. */
export const toReview = (trades: Trade[]): TaskGroup => ({
  title: 'Write a review',
  open: [...new Set(trades.filter(trade => isToReview(trade)).map(({ partner }) => partner))].map(partner => ({
    description: fillSentence('How was your trade with {name}?', { name: nameOf(partner) }),
    path: reviewsPage(partner),
  })),
  many: '{count} partners have no review from you yet.',
  list: 'OmsMyOrderListPage',
});
