import type { GatewayPaymentBody, MadePayment, OrderPaymentRecord, PaymentReceivedRecord } from '@app/records/orders';
import { routingURL } from '@app/services/routing-navigation.modal';
import type { Area, Call } from '../area';
import { businessOf } from '../callers';
import { lowerOffer } from '../credit/guarantee';
import { proofsHere } from '../files';
import { moneyText } from '../lists/currencies';
import { say, type Sentence } from '../notices/notice-words';
import { notify, settleNotices } from '../notices/notices';
import { changed, documentId, isRunning, numberOf, orders, ownOrder, type Side, sideOf, tellOther } from '../orders/orders';
import { goodsOf } from '../orders/orders.view';
import { amountSent, dayPaid, UNREADABLE } from '../sent';
import { notFound, refuse, world } from '../world';
import { payAtGateway } from './gateway';
import { addPayment, checkRecord, partyOf, settle, settleRequests } from './ledger';
import { accountText, mainAccount } from './bank-accounts';
import { dueOf, isOpenCheckout, isPaidOnline, type PaymentRow, payments, paymentToCheck } from './payments';

/** A payment that one side has made or got outside this platform. The other one has to say so, too. */
function recordPayment(call: Call<'recordPaymentMade'>, side: Side) {
  const { body } = call;
  const sent = body as OrderPaymentRecord;
  const order = ownOrder(call, sent.orderId);
  if (sideOf(order, businessOf(call.caller)) !== side || !isRunning(order)) changed();
  const amount = amountSent(sent.amount, order.currencyCode);
  checkRecord(order, order[side], amount);
  const { paymentModeId, paymentModeName, referenceNumber = '', media = [] } = sent;
  const payment = addPayment({
    kind: 'order',
    order: order._id,
    user: call.caller.userId,
    payer: order.buyer,
    receiver: order.seller,
    by: order[side],
    way: 'outside',
    amount,
    currencyCode: order.currencyCode,
    paymentDate: dayPaid(sent.paymentDate),
    paymentModeId,
    paymentModeName,
    referenceNumber,
    media: proofsHere(call, media),
  });
  // What only the seller says to have got, the buyer has yet to confirm.
  if (side === 'buyer') settleRequests(payment);
  const says = side === 'buyer' ? '{name} says that it has paid for {order}.' : '{name} says that it was paid for {order}.';
  tellOther(order, side, { title: 'Payment to check', says, page: paymentToCheck(payment) });
  return {};
}

/** The payment came to nothing. What it has settled of a request is asked for again; an open request does so by itself. */
function askAgain({ request: id, amount, settles = id ? { [id]: amount } : {} }: PaymentRow): void {
  for (const [id, amount] of Object.entries(settles)) {
    const request = payments.need(id);
    if (request.status === 'Requested') continue;
    const { kind, payer, receiver, outsider, by, order, way, currencyCode, paymentModeName, remarks, dueDate } = request;
    const same = { kind, payer, receiver, outsider, by, order, way, currencyCode, paymentModeName, remarks, dueDate };
    addPayment({ ...same, amount, status: 'Requested' });
  }
}

/** A payment of the caller's. */
function ownPayment({ caller }: Call, id: unknown): PaymentRow {
  const payment = payments.get(id);
  if (!payment || ![payment.payer, payment.receiver].includes(businessOf(caller))) notFound('This payment does not exist');
  return payment;
}
/** One's own record can be taken back until it is answered, and a yes to the other side's as long as the order runs. */
function canTakeBack({ way, status, by, order: id }: PaymentRow, own: string): boolean {
  const order = orders.get(id);
  return way === 'outside' && (by === own ? status === 'Initiated' : status === 'Accepted' && (!order || isRunning(order)));
}
/** Payer and receiver each have a call of their own. */
function viewPayment(call: Call, side: 'payer' | 'receiver'): PaymentReceivedRecord & { PaymentReceived: MadePayment } {
  const { caller } = call;
  const payment = ownPayment(call, call.params['id']);
  const isPayer = payment.payer === businessOf(caller);
  // What goes through the gateway reads alike for both.
  if (payment.way === 'outside' && isPayer !== (side === 'payer')) notFound('This payment does not exist');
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
    orderNumber: order && numberOf(order),
    products: order && goodsOf(order),
    paymentStatus: payment.status,
    createdOrgId: payment.way === 'outside' ? payment.by : undefined,
    createdOrgName: partyOf(payment, isPayer ? 'payer' : 'receiver'),
    organization_name: partyOf(payment, isPayer ? 'receiver' : 'payer'),
    paidToOrgId: receiver,
    paidToOrgName: partyOf(payment, 'receiver'),
    canTakeBack: canTakeBack(payment, businessOf(caller)),
  };
  // Some pages read it under `PaymentReceived`.
  return { ...record, PaymentReceived: record };
}

/**
 * What the other side reads of an answer. A payment is "Initiated" until it is answered, and again when a yes is taken back; it
 * is "Failed" when whoever has recorded it takes that back.
 */
const SAID: Partial<Record<string, readonly [ofOrder: Sentence, alone: Sentence]>> = {
  Accepted: ['{name} has accepted a payment for {order}.', '{name} has accepted your payment of {amount}.'],
  Rejected: ['{name} has rejected a payment for {order}.', '{name} has rejected your payment of {amount}.'],
  Initiated: ['{name} no longer accepts a payment for {order}.', '{name} no longer accepts your payment of {amount}.'],
  Failed: ['{name} has taken back its record of a payment for {order}.', '{name} has taken back its record of a payment of {amount}.'],
};
function changeStatus(call: Call<'transactionUpdateStatus'>) {
  const { caller, body } = call;
  const own = businessOf(caller);
  const payment = ownPayment(call, body.id);
  const order = orders.get(payment.order);
  const [ofOrder, alone] = SAID[String(body.status)] ?? refuse(UNREADABLE);
  const isBack = body.status === (payment.by === own ? 'Failed' : 'Initiated');
  const isToAnswer = payment.way === 'outside' && payment.status === 'Initiated' && payment.by !== own;
  if (isBack ? !canTakeBack(payment, own) : !isToAnswer) refuse('This payment was decided already');
  const isRight = body.status === 'Accepted';
  if (isRight && order && payment.amount > dueOf(order)) refuse('This is more than is due');
  if (isRight) settle(payment);
  else {
    Object.assign(payment, { status: body.status, settledAt: body.status === 'Rejected' ? world.isoNow() : undefined });
    if (body.status !== 'Initiated') askAgain(payment);
    lowerOffer(payment);
  }
  settleNotices(own, paymentToCheck(payment));
  if (order) tellOther(order, sideOf(order, own), { title: 'Payment', says: ofOrder });
  else {
    const isPayer = payment.payer === own;
    const amount = moneyText(payment.amount, payment.currencyCode);
    const text = say(alone, { name: partyOf(payment, isPayer ? 'payer' : 'receiver'), amount });
    notify(isPayer ? payment.receiver : payment.payer, 'Payment', text, `${routingURL.TransactionListPage}?refId=${payment._id}`);
  }
  return {};
}

const recordMade = (call: Call<'recordPaymentMade'>) => recordPayment(call, 'buyer');
const recordReceived = (call: Call<'recordPaymentMade'>) => recordPayment(call, 'seller');

/** What orders are paid with. */
const area: Area = {
  'POST OMS/payment-made': recordMade,
  // The buyer pays through the gateway with this call, and the seller records payments made elsewhere.
  'POST OMS/payment-received': (call: Call<OrderPaymentRecord | GatewayPaymentBody>) =>
    call.body.paymentModeName === 'Payment Gateway' ? payAtGateway(call) : recordReceived(call),
  'PATCH OMS/payment-received/:id': (call: Call<'paymentUpdateValue'>) => {
    const payment = ownPayment(call, call.params['id']);
    const isOwn = payment.payer === businessOf(call.caller);
    // The app can say that nothing was paid. Whether something was, the gateway knows.
    if (call.body.paymentStatus === 'Failed' && isOwn && isOpenCheckout(payment)) payment.status = 'Failed';
    return {};
  },
  'GET OMS/payment-made/:id': call => viewPayment(call, 'payer'),
  'GET OMS/payment-received/:id': call => viewPayment(call, 'receiver'),
  'PATCH OMS/payment-statuses': changeStatus,
};
export default area;
