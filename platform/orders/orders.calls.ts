// Reading an order: its page, its payments and its PDF.

import { hasReviewed } from '../businesses/reviews';
import { businessOf } from '../callers';
import { RawResponse, type Area, type Call, firstValue } from '../endpoint';
import { answerPage, answers, isSourceOpen } from '../market/answers';
import { settleNotices } from '../notices/notices';
import { orderPdf } from './order-pdf';
import { freightFor } from '../services/service-requests';
import { notFound } from '../world';
import { hasFailed, canConfirmDelivery, deliveryNoteId, orderPage, type OrderRow, otherSide, ownOrder, type Side } from './orders';
import { ORDER_STATUSES, PAYMENT_STATUSES, viewOrder, viewPayments } from './orders.view';
import { hasLeft } from './shipment-documents';

const area: Area = {
  'GET OMS/order/filter-statuses': ({ query }) =>
    (firstValue(query['type']) === 'payment' ? PAYMENT_STATUSES : ORDER_STATUSES).map((stateName, i) => ({
      _id: String(i + 1),
      stateName,
    })),
  'GET OMS/order/purchase-orders/:id': call => readOrder(call, 'buyer'),
  'GET OMS/order/sale-orders/:id': call => readOrder(call, 'seller'),
  'GET OMS/order/payments/:id': call => ({ data: viewPayments(ownOrder(call, call.params['id'])) }),
  'GET OMS/order/pdf-files/:id': call => {
    const order = ownOrder(call, call.params['id']);
    return new RawResponse(orderPdf(order), { 'content-type': 'application/pdf' });
  },
};
export default area;

/** An order as one side reads it. The caller's notifications that lead to its page then count as read. */
function readOrder(call: Call, side: Side) {
  const { caller } = call;
  const order = ownOrder(call, call.params['id']);
  if (order[side] !== businessOf(caller)) notFound('This order does not exist');
  settleNotices([caller.userId], orderPage(order, side));
  const isBuyer = side === 'buyer';
  const data = {
    ...viewOrder(call, order, side),
    freight: freightFor(order, side),
    orderAgain: isBuyer ? pageToOrderAgain(order) : undefined,
    deliveryNote: isBuyer && canConfirmDelivery(order) ? deliveryNoteId(order) : undefined,
    isReviewed: hasReviewed(order[side], order[otherSide(side)]),
    hasLeft: hasLeft(order),
  };
  return { data, dispute: order.dispute ?? null };
}
/** The page on which the buyer can order again, if the order has failed but the accepted answer behind it still holds. */
function pageToOrderAgain(order: OrderRow): string | undefined {
  const answer = hasFailed(order) ? answers.get(order.answer?._id) : undefined;
  const isStillAccepted = answer?.status === 'Accepted' && answer.to === order.buyer;
  return isStillAccepted && isSourceOpen(answer) ? answerPage(answer) : undefined;
}
