import { toCoins } from '@app/core/money';
import { routingURL } from '@app/services/routing-navigation.modal';
import { organizations } from '../businesses/organizations';
import { moneyText } from '../lists/currencies';
import { say } from '../notices/notice-words';
import { notify } from '../notices/notices';
import { isRunning, numberOf, type OrderRow, orders, tellOther } from '../orders/orders';
import { refuse, world } from '../world';
import { dueOf, hasArrived, isUnderWay, type PaymentRow, payments, paymentsOf, totalOf } from './payments';
import { walletOf } from './wallets';

export type NewPayment = Pick<PaymentRow, 'kind' | 'payer' | 'way' | 'amount' | 'currencyCode' | 'paymentModeName'> & Partial<PaymentRow>;

/** Adds a movement of money, mostly recorded by its payer. It changes no balance until `settle` is called. */
export function addPayment(payment: NewPayment): PaymentRow {
  return payments.add({
    receiver: '',
    by: payment.payer,
    status: 'Initiated',
    paymentDate: world.isoNow(),
    paymentModeId: '',
    referenceNumber: '',
    media: [],
    ...payment,
    amount: toCoins(payment.amount, payment.currencyCode),
    _id: String(world.nextNumber('payment', 7501)),
  });
}

type Follow = (payment: PaymentRow) => void;
const followers: Follow[] = [];
/** Registers what an area does with each payment that arrives: a loan closes, a quote is booked. */
export const whenPaid = (follow: Follow): void => void followers.push(follow);

/** The money has arrived. Balances change here and nowhere else; dues and loans read the movements themselves. */
export function settle(payment: PaymentRow, status: 'Accepted' | 'COMPLETED' = 'Accepted'): void {
  const isNews = !hasArrived(payment);
  payment.status = status;
  if (!isNews) return;
  payment.settledAt = world.isoNow();
  settleRequests(payment);
  if (payment.way !== 'outside') {
    // At the gateway the day on which it took the money counts, not that on which the bank confirms it.
    if (!payment.taken) payment.paymentDate = payment.settledAt;
    payment.referenceNumber ||= `ZGWBN${27003118900 + Number(payment._id)}`;
  }
  if (payment.way === 'wallet') {
    const { payer, receiver, amount, currencyCode } = payment;
    const [from, to] = [walletOf(payer), walletOf(receiver)];
    if (from) from.total = toCoins(from.total - amount, currencyCode);
    if (to) to.total = toCoins(to.total + amount, currencyCode);
  }
  const wallet = payment.isIntoWallet && walletOf(payment.receiver);
  if (wallet) wallet.total = toCoins(wallet.total + payment.amount, payment.currencyCode);
  // The lender's money for an order has a notification of its own, in `guarantee.ts`.
  if (payment.way !== 'outside' && payment.payer && payment.receiver && !(payment.drawing && payment.order)) tellReceiver(payment);
  for (const follow of followers) follow(payment);
}

function tellReceiver(payment: PaymentRow): void {
  const order = orders.get(payment.order);
  const amount = moneyText(payment.amount, payment.currencyCode);
  if (payment.way === 'gateway' && order)
    return tellOther(order, 'buyer', { title: 'Payment received', says: '{name} has paid {amount} for {order}.', amount });
  const values = { name: partyOf(payment, 'payer'), amount, order: order ? numberOf(order) : '' };
  const text = say(order ? '{name} has paid you {amount} for {order}.' : '{name} has paid you {amount}.', values);
  notify(payment.receiver, 'Payment received', text, `${routingURL.TransactionListPage}?refId=${payment._id}`);
}

/** What is on its way out of a wallet. */
const heldOf = (organization: string): number =>
  totalOf(payments.filter(p => p.way === 'wallet' && p.payer === organization && p.status === 'Initiated'));

/** What a wallet can still pay. */
export const freeOf = (organization: string): number => toCoins((walletOf(organization)?.total ?? 0) - heldOf(organization), 'INR');

export const partyOf = (payment: PaymentRow, side: 'payer' | 'receiver'): string =>
  organizations.get(payment[side])?.organization_name ?? payment.outsider?.name ?? '';

/** How much of a request a payment settles. */
export function settledBy({ request, settles, status, amount }: PaymentRow, { _id }: PaymentRow): number {
  if (status === 'Rejected' || status === 'Failed') return 0;
  return request === _id ? amount : (settles?.[_id] ?? 0);
}
const notSettled = (request: PaymentRow): number =>
  toCoins(
    payments.all().reduce((rest, payment) => rest - settledBy(payment, request), request.amount),
    request.currencyCode,
  );

/**
 * A payment on the page of an order, or at the gateway, also settles the requests for that order, so that nobody pays them again
 * from the wallet. First the request for exactly this amount, then those that are due first.
 */
export function settleRequests(payment: PaymentRow): void {
  const { order, payer, way, request, currencyCode } = payment;
  // In the wallet the request itself becomes the payment.
  if (!order || request || way === 'wallet' || payment.settles) return;
  const asked = payments
    .filter(r => r.status === 'Requested' && r.order === order && r.payer === payer && r.currencyCode === currencyCode)
    .map(r => ({ id: r._id, rest: notSettled(r), by: r.dueDate ?? '' }))
    .sort((a, b) => Number(b.rest === payment.amount) - Number(a.rest === payment.amount) || a.by.localeCompare(b.by));
  payment.settles = {};
  let left = payment.amount;
  for (const { id, rest } of asked) {
    const part = Math.min(left, rest);
    if (part > 0) payment.settles[id] = part;
    left = toCoins(left - part, currencyCode);
  }
}

/** What was sent for a request, or for its order, and isn't confirmed yet. */
export const sentFor = ({ _id, order }: PaymentRow): number =>
  totalOf(payments.filter(p => isUnderWay(p) && (p.request || !order ? p.request === _id : p.order === order)));

/** What a request still asks for, and never more than is open of its order. */
export function stillAsked(request: PaymentRow): number {
  const rest = notSettled(request);
  const order = orders.get(request.order);
  if (!order) return rest;
  if (!isRunning(order)) return 0;
  return Math.max(0, Math.min(rest, openOf(order)));
}

/** What requests ask for together: those for one order never more than is open there. */
export function askedTogether(requests: readonly PaymentRow[]): number {
  const asked = (some: readonly PaymentRow[]) => some.map(r => ({ amount: stillAsked(r), currencyCode: r.currencyCode }));
  const orderIds = new Set(requests.flatMap(({ order }) => order ?? []));
  const ofOrders = [...orderIds].map(id => {
    const same = requests.filter(({ order }) => order === id);
    return { amount: Math.min(totalOf(asked(same)), openOf(orders.need(id))), currencyCode: same[0].currencyCode };
  });
  return totalOf([...asked(requests.filter(({ order }) => !order)), ...ofOrders]);
}

/** What of an order is still to pay after all that is on its way. Every sum that somebody could pay comes from here. */
export function openOf(order: OrderRow): number {
  const underWay = totalOf(paymentsOf(order).filter(isUnderWay));
  return Math.max(0, toCoins(dueOf(order) - underWay, order.currencyCode));
}

/** Money that was only sent doesn't count as paid. */
export function paymentStatusOf(order: OrderRow): string {
  const [due, open] = [dueOf(order), openOf(order)];
  if (!due) return 'Paid';
  if (open && due < order.grandTotal) return 'Partially Paid';
  return open < due ? 'Payment sent' : 'Unpaid';
}

/** Refuses to record a payment made elsewhere that doesn't fit the order. */
export function checkRecord(order: OrderRow, by: string, amount: number): void {
  if (amount > dueOf(order)) refuse('This is more than is due');
  const waiting = paymentsOf(order).filter(p => p.status === 'Initiated');
  if (waiting.some(p => p.way === 'gateway')) refuse('A payment is being processed');
  if (amount > openOf(order)) refuse('A payment that was recorded before waits for its answer first');
  // The same transfer, written down by both sides, would count twice.
  if (waiting.some(p => p.by !== by && p.amount === amount))
    refuse('The other side has recorded this amount already. Please check that payment first');
}
