import type { GatewayPaymentBody } from '@app/records/orders';
import { businessOf } from '../callers';
import type { Call } from '../endpoint';
import { refuseAsChanged, isRunning, type OrderRow, ownOrder } from '../orders/orders';
import { sealed, unsealed } from '../sealed';
import { readAmount, readObjects, requireValues } from '../read-input';
import { type Reason, notFound, refuse, world } from '../world';
import { checkDebt, isSameDebt, debtObjection } from './debts';
import { addPayment, type NewPayment, settle, settleRequests } from './ledger';
import { payeeOf } from './payees';
import { hasArrived, isOpenCheckout, type PaymentRow, payments } from './payments';

const ORDER = 'order_';
/** The gateway's own id of a payment, and the key that opens its checkout. */
export const gatewayIds = ({ _id }: PaymentRow) => ({ partnerOrderId: ORDER + sealed(_id), partnerKeyId: 'key_local' });

export function gatewayPayment(partnerOrderId: unknown): PaymentRow {
  const payment = payments.get(unsealed(String(partnerOrderId).slice(ORDER.length)));
  if (payment?.channel !== 'gateway') notFound('This payment does not exist');
  return payment;
}

/** How many seconds a checkout stays open. */
const CHECKOUT_SECONDS = 900;

/**
 * Opens a checkout for an order, a loan, a booking or an advance. A new checkout closes older ones for the same debt; a repeated request
 * gets the checkout that is already open.
 */
export function openCheckout(payment: Omit<NewPayment, 'channel' | 'paymentModeName'>): PaymentRow {
  checkDebt(payment);
  const before = payments.filter(old => isOpenCheckout(old) && isSameDebt(old, payment));
  const same = before.find(old => (['user', 'quote', 'discount', 'amount'] as const).every(what => old[what] === payment[what]));
  for (const old of before) if (old !== same) old.status = 'Failed';
  const opened =
    same ?? addPayment({ ...payment, channel: 'gateway', paymentModeName: 'Payment Gateway', paymentModeId: '667c06defdeb1b31c4011b5e' });
  opened.paymentDate = world.isoNow();
  world.later(CHECKOUT_SECONDS, () => {
    // A repeated request keeps the checkout open for longer.
    const hasExpired = world.now() - Date.parse(opened.paymentDate) >= CHECKOUT_SECONDS * 1000 - 1;
    if (hasExpired && isOpenCheckout(opened)) opened.status = 'Failed';
  });
  return opened;
}

/** The reason why this checkout can't take a payment any more; undefined if it can. */
export function checkoutObjection(payment: PaymentRow): Reason | undefined {
  if (hasArrived(payment) || payment.isMoneyTaken) return 'This was paid already.';
  return debtObjection(payment) ?? (isOpenCheckout(payment) ? undefined : 'This payment is over. Please begin a new one.');
}

/** Applies what the user did at the checkout, or returns the reason why that came too late. */
export function applyOutcome(payment: PaymentRow, outcome: unknown): string | undefined {
  if (hasArrived(payment) || payment.isMoneyTaken) return undefined;
  const isPaid = outcome === 'paid' || outcome === 'later';
  const objection = isPaid ? checkoutObjection(payment) : undefined;
  if (!isPaid || objection) {
    payment.status = 'Failed';
    return objection;
  }
  Object.assign(payment, { isMoneyTaken: true, paymentDate: world.isoNow() });
  settleRequests(payment);
  if (outcome === 'paid') completePayment(payment);
  else world.later(60, () => completePayment(payment));
  return undefined;
}

function completePayment(payment: PaymentRow): void {
  settle(payment, 'COMPLETED');
  world.later(10, () => settle(payment));
}

/** Refuses a payment unless it names its invoice and the payee of that invoice. */
function checkPayee({ body, headers }: Call<GatewayPaymentBody>, order?: OrderRow): void {
  const { id, name, branch, unit, account } = payeeOf(order?.seller);
  const [invoice] = readObjects(body.invoices);
  requireValues(body, { paidToOrgId: id, paidToOrgName: name, accountId: account.id, branchId: branch.id });
  requireValues({ ...headers, ...invoice }, { 'x-business-unit-id': unit.id, invoiceId: body.orderId });
}

/** Opens a checkout for an order, which pays its seller, or for an advance, which goes to the operator. */
export function payAtGateway(call: Call<GatewayPaymentBody>) {
  const { caller, body } = call;
  const payer = businessOf(caller);
  const order = body.orderId ? ownOrder(call, body.orderId) : undefined;
  const amount = readAmount(body.amount, 'INR');
  if (order && (order.buyer !== payer || !isRunning(order))) refuseAsChanged();
  if (order && order.currencyCode !== 'INR') refuse('Only orders in rupees can be paid here');
  checkPayee(call, order);
  const payment = openCheckout({
    ...(order ? { kind: 'order', order: order._id, receiver: order.seller } : { kind: 'advance', outsider: { name: payeeOf().name } }),
    payer,
    user: caller.userId,
    amount,
    currencyCode: 'INR',
  });
  const id = Number(payment._id);
  return {
    paymentReceivedData: { id },
    tqPaymentOrder: { data: { ...gatewayIds(payment), partnerKeyName: 'Tovalo Payments', cashTransactionId: id } },
  };
}
