// Reminders of what the other side of an order still has to do.

import { businessOf } from '../callers';
import type { Area, Call } from '../endpoint';
import { addPayment, payableAmountOf } from '../money/ledger';
import { requestsTo } from '../money/movements';
import { walletOf } from '../money/wallets';
import { requireValues } from '../read-input';
import { refuseAsChanged, type OrderRow, ownOrder, sideOf, notifyOtherSide } from './orders';

const area: Area = {
  'POST OMS/order/reminders': remind,
};
export default area;

/** What the other side reads, by the kind of reminder that the app sends. */
const REMINDERS = {
  'order-acceptance': '{name} waits for your answer to {order}.',
  'order-closure': '{name} reminds you of {order}.',
  'order-payment': '{name} waits for your payment of {order}.',
} as const;

/** Reminds the other side of what it still has to do. */
function remind(call: Call<'postOrderReminder'>) {
  const order = ownOrder(call, call.body.orderId);
  const { state, placedBy, closureBy } = order;
  const side = sideOf(order, businessOf(call.caller));
  const isToPay = state === 'confirmed' && side === 'seller' && payableAmountOf(order) > 0;
  const notificationType =
    (state === 'created' && placedBy === side && 'order-acceptance') ||
    (state === 'closing' && closureBy === side && 'order-closure') ||
    (isToPay && 'order-payment') ||
    refuseAsChanged();
  requireValues(call.body, { orderId: Number(order._id), notificationType });
  notifyOtherSide(order, side, { title: 'Reminder', says: REMINDERS[notificationType] });
  if (isToPay) requestPayment(order);
  return { message: 'Reminder sent' };
}
/** Adds a payment request, which the buyer can pay from their wallet into the seller's. Wallets hold only rupees. */
function requestPayment(order: OrderRow): void {
  const { _id, buyer, seller, currencyCode, paymentDueDate: dueDate } = order;
  if (currencyCode !== 'INR' || !walletOf(seller) || requestsTo(buyer).some(request => request.order === _id)) return;
  const asked = { kind: 'order', channel: 'wallet', status: 'Requested', paymentModeName: 'Wallet' } as const;
  addPayment({
    ...asked,
    order: _id,
    payer: buyer,
    receiver: seller,
    recordedBy: seller,
    amount: payableAmountOf(order),
    currencyCode,
    dueDate,
  });
}
