// Reminders of what the other side of an order still has to do.

import { businessOf } from '../callers';
import type { Area, Call } from '../endpoint';
import { addPayment, payableAmountOf } from '../money/ledger';
import { requestsTo } from '../money/movements';
import { walletOf } from '../money/wallets';
import { refuseAsChanged, type OrderRow, ownOrder, sideOf, notifyOtherSide } from './orders';

const area: Area = {
  'POST OMS/order/reminders': remind,
};
export default area;

/** Reminds the other side of what it still has to do. */
function remind(call: Call<'postOrderReminder'>) {
  const order = ownOrder(call, call.body.orderId);
  const { state, placedBy, closureBy } = order;
  const side = sideOf(order, businessOf(call.caller));
  const isToPay = state === 'confirmed' && side === 'seller' && payableAmountOf(order) > 0;
  const says =
    (state === 'created' && placedBy === side && '{name} waits for your answer to {order}.') ||
    (state === 'closing' && closureBy === side && '{name} reminds you of {order}.') ||
    (isToPay && '{name} waits for your payment of {order}.') ||
    refuseAsChanged();
  notifyOtherSide(order, side, { title: 'Reminder', says });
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
