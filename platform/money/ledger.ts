import { roundAmount } from '@app/core/money';
import { routingURL } from '@app/services/routing-navigation.modal';
import { organizations } from '../businesses/organizations';
import { moneyText } from '../lists/currencies';
import { fillSentence } from '../notices/notice-words';
import { notify } from '../notices/notices';
import { isRunning, orderNumberOf, type OrderRow, orders, notifyOtherSide } from '../orders/orders';
import { refuse, world } from '../world';
import { unpaidAmountOf, hasArrived, isUnderWay, type PaymentRow, payments, paymentsOf, totalOf } from './payments';
import { walletOf } from './wallets';

export type NewPayment = Pick<PaymentRow, 'kind' | 'payer' | 'channel' | 'amount' | 'currencyCode' | 'paymentModeName'> &
  Partial<PaymentRow>;

/** Adds a payment, by default as recorded by its payer. No balance changes until `settle` is called. */
export function addPayment(payment: NewPayment): PaymentRow {
  return payments.add({
    receiver: '',
    recordedBy: payment.payer,
    status: 'Initiated',
    paymentDate: world.isoNow(),
    paymentModeId: '',
    referenceNumber: '',
    media: [],
    ...payment,
    amount: roundAmount(payment.amount, payment.currencyCode),
    _id: String(world.nextNumber('payment', 7501)),
  });
}

type PaymentListener = (payment: PaymentRow) => void;
const paymentListeners: PaymentListener[] = [];
/** Registers what an area does when a payment arrives: a loan closes, a quote is booked. */
export const whenPaid = (listener: PaymentListener): void => void paymentListeners.push(listener);

/** Marks a payment as arrived. Only this changes the balances of wallets. */
export function settle(payment: PaymentRow, status: 'Accepted' | 'COMPLETED' = 'Accepted'): void {
  const isNew = !hasArrived(payment);
  payment.status = status;
  if (!isNew) return;
  payment.settledAt = world.isoNow();
  settleRequests(payment);
  if (payment.channel !== 'outside') {
    // A gateway payment has the date on which the gateway took the money, not that of the bank's confirmation.
    if (!payment.isMoneyTaken) payment.paymentDate = payment.settledAt;
    payment.referenceNumber ||= `ZGWBN${27003118900 + Number(payment._id)}`;
  }
  if (payment.channel === 'wallet') {
    const { payer, receiver, amount, currencyCode } = payment;
    const [from, to] = [walletOf(payer), walletOf(receiver)];
    if (from) from.total = roundAmount(from.total - amount, currencyCode);
    if (to) to.total = roundAmount(to.total + amount, currencyCode);
  }
  const wallet = payment.isIntoWallet && walletOf(payment.receiver);
  if (wallet) wallet.total = roundAmount(wallet.total + payment.amount, payment.currencyCode);
  // A lender's payment for an order has a notification of its own, in `guarantee.ts`.
  if (payment.channel !== 'outside' && payment.payer && payment.receiver && !(payment.fundingLoan && payment.order))
    notifyReceiver(payment);
  for (const listener of paymentListeners) listener(payment);
}

function notifyReceiver(payment: PaymentRow): void {
  const order = orders.get(payment.order);
  const amount = moneyText(payment.amount, payment.currencyCode);
  if (payment.channel === 'gateway' && order)
    return notifyOtherSide(order, 'buyer', { title: 'Payment received', says: '{name} has paid {amount} for {order}.', amount });
  const values = { name: partyOf(payment, 'payer'), amount, order: order ? orderNumberOf(order) : '' };
  const text = fillSentence(order ? '{name} has paid you {amount} for {order}.' : '{name} has paid you {amount}.', values);
  notify(payment.receiver, 'Payment received', text, `${routingURL.TransactionListPage}?refId=${payment._id}`);
}

/** The money that is about to leave a wallet. */
const reservedAmount = (organization: string): number =>
  totalOf(payments.filter(p => p.channel === 'wallet' && p.payer === organization && p.status === 'Initiated'));

/** What a wallet can still pay. */
export const freeBalanceOf = (organization: string): number =>
  roundAmount((walletOf(organization)?.total ?? 0) - reservedAmount(organization), 'INR');

export const partyOf = (payment: PaymentRow, side: 'payer' | 'receiver'): string =>
  organizations.get(payment[side])?.organization_name ?? payment.outsider?.name ?? '';

/** The part of a request that a payment settles. */
export function settledBy({ request, settles, status, amount }: PaymentRow, { _id }: PaymentRow): number {
  if (status === 'Rejected' || status === 'Failed') return 0;
  return request === _id ? amount : (settles?.[_id] ?? 0);
}
const unsettledAmount = (request: PaymentRow): number =>
  roundAmount(
    payments.all().reduce((rest, payment) => rest - settledBy(payment, request), request.amount),
    request.currencyCode,
  );

/**
 * A payment on an order's page or at the gateway also settles the requests for that order, so that nobody pays them again from the wallet.
 * A request for exactly this amount comes first, then those that are due first.
 */
export function settleRequests(payment: PaymentRow): void {
  const { order, payer, channel, request, currencyCode } = payment;
  // In the wallet the request itself becomes the payment.
  if (!order || request || channel === 'wallet' || payment.settles) return;
  const asked = payments
    .filter(r => r.status === 'Requested' && r.order === order && r.payer === payer && r.currencyCode === currencyCode)
    .map(r => ({ id: r._id, rest: unsettledAmount(r), dueDate: r.dueDate ?? '' }))
    .sort((a, b) => Number(b.rest === payment.amount) - Number(a.rest === payment.amount) || a.dueDate.localeCompare(b.dueDate));
  payment.settles = {};
  let left = payment.amount;
  for (const { id, rest } of asked) {
    const part = Math.min(left, rest);
    if (part > 0) payment.settles[id] = part;
    left = roundAmount(left - part, currencyCode);
  }
}

/** The sum of the payments for a request, or for its order, that aren't confirmed yet. */
export const pendingAmountOf = ({ _id, order }: PaymentRow): number =>
  totalOf(payments.filter(p => isUnderWay(p) && (p.request || !order ? p.request === _id : p.order === order)));

/** What can still be paid of a request, never more than of its order. */
export function payableAmountOfRequest(request: PaymentRow): number {
  const rest = unsettledAmount(request);
  const order = orders.get(request.order);
  if (!order) return rest;
  if (!isRunning(order)) return 0;
  return Math.max(0, Math.min(rest, payableAmountOf(order)));
}

/** The total that several requests ask for. Requests for the same order never count for more than can be paid of it. */
export function totalRequested(requests: readonly PaymentRow[]): number {
  const asked = (some: readonly PaymentRow[]) => some.map(r => ({ amount: payableAmountOfRequest(r), currencyCode: r.currencyCode }));
  const orderIds = new Set(requests.flatMap(({ order }) => order ?? []));
  const ofOrders = [...orderIds].map(id => {
    const same = requests.filter(({ order }) => order === id);
    return { amount: Math.min(totalOf(asked(same)), payableAmountOf(orders.need(id))), currencyCode: same[0].currencyCode };
  });
  return totalOf([...asked(requests.filter(({ order }) => !order)), ...ofOrders]);
}

/** What can still be paid of an order: what is unpaid and not on its way. */
export function payableAmountOf(order: OrderRow): number {
  const underWay = totalOf(paymentsOf(order).filter(isUnderWay));
  return Math.max(0, roundAmount(unpaidAmountOf(order) - underWay, order.currencyCode));
}

/** The payment status of an order. What was sent counts, too, or the buyer would pay it again. */
export function paymentStatusOf(order: OrderRow): string {
  if (!unpaidAmountOf(order)) return 'Paid';
  const payable = payableAmountOf(order);
  if (!payable) return 'Payment sent';
  return payable < order.grandTotal ? 'Partially Paid' : 'Unpaid';
}

/** Refuses to record a payment made elsewhere that doesn't fit the order. */
export function checkRecordedPayment(order: OrderRow, recordedBy: string, amount: number): void {
  if (amount > unpaidAmountOf(order)) refuse('This is more than is due');
  const waiting = paymentsOf(order).filter(p => p.status === 'Initiated');
  if (waiting.some(p => p.channel === 'gateway')) refuse('A payment is being processed');
  if (amount > payableAmountOf(order)) refuse('An earlier payment must be accepted or rejected first');
  // Both sides may have recorded the same transfer, which would then count twice.
  if (waiting.some(p => p.recordedBy !== recordedBy && p.amount === amount))
    refuse('The other side has recorded this amount already. Please check that payment first');
}
