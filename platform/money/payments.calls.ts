// The payments of orders: those at the gateway, and those made elsewhere, which the other side confirms.

import type { GatewayPaymentBody, MadePayment, OrderPaymentRecord, PaymentReceivedRecord } from '@app/records/orders';
import { routingURL } from '@app/services/routing-navigation.modal';
import { businessOf } from '../callers';
import { lowerOffer } from '../credit/guarantee';
import type { Area, Call } from '../endpoint';
import { readPaymentProofs } from '../files';
import { moneyText } from '../lists/currencies';
import { fillSentence, type Sentence } from '../notices/notice-words';
import { notify, settleNotices } from '../notices/notices';
import {
  refuseAsChanged,
  documentId,
  isRunning,
  orderNumberOf,
  orders,
  ownOrder,
  type Side,
  sideOf,
  notifyOtherSide,
} from '../orders/orders';
import { goodsOf } from '../orders/orders.view';
import { readAmount, readPaymentDay, UNREADABLE } from '../read-input';
import { notFound, refuse, world } from '../world';
import { payAtGateway } from './gateway';
import { addPayment, checkRecordedPayment, partyOf, settle, settleRequests } from './ledger';
import { accountText, mainAccount } from './bank-accounts';
import { unpaidAmountOf, isOpenCheckout, isPaidOnline, type PaymentRow, payments, paymentCheckPage } from './payments';

/** Records a payment between two businesses that was made outside this platform. The other side has to confirm it. */
function recordPayment(call: Call<'recordPaymentMade'>, side: Side) {
  const { body } = call;
  const sent = body as OrderPaymentRecord;
  const order = ownOrder(call, sent.orderId);
  if (sideOf(order, businessOf(call.caller)) !== side || !isRunning(order)) refuseAsChanged();
  if ((sent.currencyCode ?? order.currencyCode) !== order.currencyCode) refuse(UNREADABLE);
  const amount = readAmount(sent.amount, order.currencyCode);
  checkRecordedPayment(order, order[side], amount);
  const { paymentModeId, paymentModeName, referenceNumber = '', media = [] } = sent;
  const payment = addPayment({
    kind: 'order',
    order: order._id,
    user: call.caller.userId,
    payer: order.buyer,
    receiver: order.seller,
    recordedBy: order[side],
    channel: 'outside',
    amount,
    currencyCode: order.currencyCode,
    paymentDate: readPaymentDay(sent.paymentDate),
    paymentModeId,
    paymentModeName,
    referenceNumber,
    media: readPaymentProofs(call, media),
  });
  // A payment that only the seller has recorded settles no request until the buyer confirms it.
  if (side === 'buyer') settleRequests(payment);
  const says = side === 'buyer' ? '{name} says that it has paid for {order}.' : '{name} says that it has received a payment for {order}.';
  notifyOtherSide(order, side, { title: 'Payment to check', says, page: paymentCheckPage(payment) });
  return {};
}

/** Reopens the requests that a failed payment had settled. A request that is still open needs no change. */
function reopenRequests(payment: PaymentRow): void {
  const settled = payment.settles ?? (payment.request ? { [payment.request]: payment.amount } : {});
  for (const [id, amount] of Object.entries(settled)) {
    const request = payments.need(id);
    if (request.status === 'Requested') continue;
    const { kind, payer, receiver, outsider, recordedBy, order, channel, currencyCode, paymentModeName, remarks, dueDate } = request;
    const same = { kind, payer, receiver, outsider, recordedBy, order, channel, currencyCode, paymentModeName, remarks, dueDate };
    addPayment({ ...same, amount, status: 'Requested' });
  }
}

/** The payment with that id; refuses businesses that are neither its payer nor its receiver. */
function ownPayment({ caller }: Call, id: unknown): PaymentRow {
  const payment = payments.get(id);
  if (!payment || ![payment.payer, payment.receiver].includes(businessOf(caller))) notFound('This payment does not exist');
  return payment;
}
/** Whether a business can undo its own record (until it is answered), or its confirmation of the other's (while the order is open). */
function canTakeBack({ channel, status, recordedBy, order: id }: PaymentRow, own: string): boolean {
  if (channel !== 'outside') return false;
  if (recordedBy === own) return status === 'Initiated';
  const order = orders.get(id);
  return status === 'Accepted' && (!order || isRunning(order));
}
/** The details of a payment. Payer and receiver have a route each. */
function viewPayment(call: Call, side: 'payer' | 'receiver'): PaymentReceivedRecord & { PaymentReceived: MadePayment } {
  const { caller } = call;
  const payment = ownPayment(call, call.params['id']);
  const isPayer = payment.payer === businessOf(caller);
  // Gateway payments look the same to both sides.
  if (payment.channel === 'outside' && isPayer !== (side === 'payer')) notFound('This payment does not exist');
  const order = orders.get(payment.order);
  const { amount, currencyCode, paymentDate, paymentModeName, referenceNumber, media, receiver } = payment;
  const account = order && isPaidOnline(payment) && mainAccount(receiver);
  const record: PaymentReceivedRecord & MadePayment = {
    id: Number(payment._id),
    amount,
    currencyCode,
    paymentDate,
    paymentModeName,
    referenceNumber,
    media,
    paidToAccount: account ? accountText(account) : payment.paidToAccount,
    orderId: order && Number(order._id),
    purchaseOrderId: order && documentId(order, 'buyer'),
    orderNumber: order && orderNumberOf(order),
    products: order && goodsOf(order),
    paymentStatus: payment.status,
    createdOrgId: payment.channel === 'outside' ? payment.recordedBy : undefined,
    createdOrgName: partyOf(payment, isPayer ? 'payer' : 'receiver'),
    organization_name: partyOf(payment, isPayer ? 'receiver' : 'payer'),
    paidToOrgId: receiver,
    paidToOrgName: partyOf(payment, 'receiver'),
    canTakeBack: canTakeBack(payment, businessOf(caller)),
  };
  // The app also reads the record from `PaymentReceived`.
  return { ...record, PaymentReceived: record };
}

/**
 * The notification to the other side, by the new status. A payment is "Initiated" until it is confirmed, and again when the confirmation is
 * withdrawn; it is "Failed" when the business that recorded it withdraws the record.
 */
const NEWS_BY_STATUS: Partial<Record<string, readonly [ofOrder: Sentence, alone: Sentence]>> = {
  Accepted: ['{name} has accepted a payment for {order}.', '{name} has accepted your payment of {amount}.'],
  Rejected: ['{name} has rejected a payment for {order}.', '{name} has rejected your payment of {amount}.'],
  Initiated: [
    '{name} has withdrawn its acceptance of a payment for {order}.',
    '{name} has withdrawn its acceptance of your payment of {amount}.',
  ],
  Failed: ['{name} has taken back its record of a payment for {order}.', '{name} has taken back its record of a payment of {amount}.'],
};
function changeStatus(call: Call<'transactionUpdateStatus'>) {
  const { caller, body } = call;
  const own = businessOf(caller);
  const payment = ownPayment(call, body.id);
  const order = orders.get(payment.order);
  const [ofOrder, alone] = NEWS_BY_STATUS[String(body.status)] ?? refuse(UNREADABLE);
  const isTakenBack = body.status === (payment.recordedBy === own ? 'Failed' : 'Initiated');
  const isToAnswer = payment.channel === 'outside' && payment.status === 'Initiated' && payment.recordedBy !== own;
  if (isTakenBack ? !canTakeBack(payment, own) : !isToAnswer) refuse('This payment was decided already');
  const isAccepted = body.status === 'Accepted';
  if (isAccepted && order && payment.amount > unpaidAmountOf(order)) refuse('This is more than is due');
  if (isAccepted) settle(payment);
  else {
    Object.assign(payment, { status: body.status, settledAt: body.status === 'Rejected' ? world.isoNow() : undefined });
    if (body.status !== 'Initiated') reopenRequests(payment);
    lowerOffer(payment);
  }
  settleNotices(own, paymentCheckPage(payment));
  if (order) notifyOtherSide(order, sideOf(order, own), { title: 'Payment', says: ofOrder });
  else {
    const isPayer = payment.payer === own;
    const amount = moneyText(payment.amount, payment.currencyCode);
    const text = fillSentence(alone, { name: partyOf(payment, isPayer ? 'payer' : 'receiver'), amount });
    notify(isPayer ? payment.receiver : payment.payer, 'Payment', text, `${routingURL.TransactionListPage}?refId=${payment._id}`);
  }
  return {};
}

const recordMade = (call: Call<'recordPaymentMade'>) => recordPayment(call, 'buyer');
const recordReceived = (call: Call<'recordPaymentMade'>) => recordPayment(call, 'seller');

const area: Area = {
  'POST OMS/payment-made': recordMade,
  // Buyers pay through the gateway with this route, and sellers record payments made elsewhere.
  'POST OMS/payment-received': (call: Call<OrderPaymentRecord | GatewayPaymentBody>) =>
    call.body.paymentModeName === 'Payment Gateway' ? payAtGateway(call) : recordReceived(call),
  'PATCH OMS/payment-received/:id': (call: Call<'paymentUpdateValue'>) => {
    const payment = ownPayment(call, call.params['id']);
    const isOwn = payment.payer === businessOf(call.caller);
    // The app may report that nothing was paid. Only the gateway reports that something was.
    if (call.body.paymentStatus === 'Failed' && isOwn && isOpenCheckout(payment)) payment.status = 'Failed';
    return {};
  },
  'GET OMS/payment-made/:id': call => viewPayment(call, 'payer'),
  'GET OMS/payment-received/:id': call => viewPayment(call, 'receiver'),
  'PATCH OMS/payment-statuses': changeStatus,
};
export default area;
