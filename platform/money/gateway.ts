import type { GatewayPaymentBody } from '@app/records/orders';
import { environment } from '@env';
import type { Call } from '../area';
import { businessOf } from '../callers';
import { changed, isRunning, ownOrder } from '../orders/orders';
import { sealed, unsealed } from '../sealed';
import { amountSent } from '../sent';
import { type Reason, notFound, refuse, world } from '../world';
import { checkDebt, isSameDebt, objectionToPay } from './debts';
import { addPayment, type NewPayment, settle, settleRequests } from './ledger';
import { hasArrived, isOpenCheckout, type PaymentRow, payments } from './payments';

const ORDER = 'order_';
/** The gateway's own name for a payment, and the key with which its checkout opens. */
export const gatewayIds = ({ _id }: PaymentRow) => ({ partnerOrderId: ORDER + sealed(_id), partnerKeyId: 'key_local' });

export function gatewayOrder(partnerOrderId: unknown): PaymentRow {
  const payment = payments.get(unsealed(String(partnerOrderId).slice(ORDER.length)));
  if (payment?.way !== 'gateway') notFound('This payment does not exist');
  return payment;
}

/** So many seconds a checkout stays open. */
const PATIENCE = 900;

/**
 * Opens a checkout, for any area: what it is for stands in `order`, `loan` or `booking`, and `whenPaid` tells when the money is
 * there. Of those for one thing only the newest stays open; whoever asks again for the same gets the same.
 */
export function openAtGateway(payment: Omit<NewPayment, 'way' | 'paymentModeName'>): PaymentRow {
  checkDebt(payment);
  const before = payments.filter(old => isOpenCheckout(old) && isSameDebt(old, payment));
  const same = before.find(old => (['user', 'quote', 'discount', 'amount'] as const).every(what => old[what] === payment[what]));
  for (const old of before) if (old !== same) old.status = 'Failed';
  const opened =
    same ?? addPayment({ ...payment, way: 'gateway', paymentModeName: 'Payment Gateway', paymentModeId: '667c06defdeb1b31c4011b5e' });
  opened.paymentDate = world.isoNow();
  // A checkout that was left open runs out.
  const isLeft = () => isOpenCheckout(opened) && world.now() - Date.parse(opened.paymentDate) >= PATIENCE * 1000 - 1;
  world.later(PATIENCE, () => void (isLeft() && (opened.status = 'Failed')));
  return opened;
}

/** Why nothing can be paid at this checkout any more. */
export function objectionTo(payment: PaymentRow): Reason | undefined {
  if (hasArrived(payment) || payment.taken) return 'This was paid already.';
  return objectionToPay(payment) ?? (isOpenCheckout(payment) ? undefined : 'This payment is over. Please begin a new one.');
}

/** What the user did at the checkout, or why that came too late. Only this decides; what the app reports later changes nothing. */
export function takeOutcome(payment: PaymentRow, outcome: unknown): string | undefined {
  if (hasArrived(payment) || payment.taken) return undefined;
  const isPaid = outcome === 'paid' || outcome === 'later';
  const objection = isPaid ? objectionTo(payment) : undefined;
  if (!isPaid || objection) {
    payment.status = 'Failed';
    return objection;
  }
  Object.assign(payment, { taken: true, paymentDate: world.isoNow() });
  settleRequests(payment);
  if (outcome === 'paid') arrive(payment);
  else world.later(60, () => arrive(payment));
  return undefined;
}

function arrive(payment: PaymentRow): void {
  settle(payment, 'COMPLETED');
  world.later(10, () => settle(payment));
}

/** A payment through the gateway: whom it goes to stands in the order, or it is an advance to the operator. */
export function payAtGateway(call: Call<GatewayPaymentBody>) {
  const { caller, body } = call;
  const payer = businessOf(caller);
  const order = body.orderId ? ownOrder(call, body.orderId) : undefined;
  const amount = amountSent(body.amount, 'INR');
  if (order && (order.buyer !== payer || !isRunning(order))) changed();
  if (order && order.currencyCode !== 'INR') refuse('Only orders in rupees can be paid here');
  const payment = openAtGateway({
    ...(order
      ? { kind: 'order', order: order._id, receiver: order.seller }
      : { kind: 'advance', outsider: { name: environment.default_payee_organization_name } }),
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
