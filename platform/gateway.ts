import { checkDebt, isSameDebt } from './debts';
import { addPayment, type NewPayment, settle, settleRequests } from './ledger';
import { sealed, unsealed } from './sealed';
import { counts, type PaymentRow, payments } from './seeds/payments';
import { Refusal, refuse, type World } from './world';

const ORDER = 'order_';
/** The gateway's name for a payment, which nobody can guess, and the key with which its checkout opens. */
export const gatewayIds = ({ _id }: PaymentRow) => ({ partnerOrderId: ORDER + sealed(_id), partnerKeyId: 'key_local' });

export function gatewayOrder(world: World, partnerOrderId: unknown): PaymentRow {
  const payment = payments(world).get(unsealed(String(partnerOrderId).slice(ORDER.length)));
  if (payment?.way !== 'gateway') throw new Refusal(404, 'This payment does not exist');
  return payment;
}

/** So many seconds a checkout stays open. */
const PATIENCE = 900;
const isOnlyOpen = (p: PaymentRow): boolean => p.way === 'gateway' && p.status === 'Initiated' && !p.taken;

/**
 * Opens an order at the gateway, for any area: what it is for stands in `order`, `loan` or `booking`, and `whenPaid` tells
 * when the money is there. An earlier one for the same thing is off, unless the bank has the money already. One whose answer
 * got lost, so that nobody has seen its checkout, is the same as this.
 */
export function openAtGateway(world: World, payment: Omit<NewPayment, 'way' | 'paymentModeName'>): PaymentRow {
  checkDebt(world, payment);
  const before = payments(world).filter(old => isOnlyOpen(old) && isSameDebt(old, payment));
  const isSame = (old: PaymentRow) =>
    !old.isShown && (['user', 'quote', 'discount', 'amount'] as const).every(what => old[what] === payment[what]);
  const unseen = before.find(isSame);
  for (const old of before) if (old !== unseen) old.status = 'Failed';
  const opened =
    unseen ??
    addPayment(world, { ...payment, way: 'gateway', paymentModeName: 'Payment Gateway', paymentModeId: '667c06defdeb1b31c4011b5e' });
  opened.paymentDate = new Date(world.now()).toISOString();
  // Whoever closes the app in the middle isn't kept from paying for good.
  const isLeft = () => isOnlyOpen(opened) && world.now() - Date.parse(opened.paymentDate) >= PATIENCE * 1000 - 1;
  world.later(PATIENCE, () => void (isLeft() && (opened.status = 'Failed')));
  return opened;
}

const OVER = 'This payment is over. Please begin a new one.';

/**
 * Why nothing may be taken at this checkout any more: it has run out, a newer one has taken its place, or somebody has paid
 * what it is for.
 */
export function objectionTo(world: World, payment: PaymentRow): string | undefined {
  if (counts(payment) || payment.taken) return 'This was paid already.';
  try {
    checkDebt(world, payment);
  } catch (refusal) {
    if (refusal instanceof Refusal) return refusal.message;
    throw refusal;
  }
  return isOnlyOpen(payment) ? undefined : OVER;
}

/** What the user did at the checkout. Only this decides; what the app reports later changes nothing. */
export function takeOutcome(world: World, payment: PaymentRow, outcome: unknown): void {
  if (counts(payment) || payment.taken) return;
  const objection = objectionTo(world, payment);
  if (objection || !['paid', 'later'].includes(String(outcome))) payment.status = 'Failed';
  if (objection && outcome !== 'failed') refuse(objection);
  if (!['paid', 'later'].includes(String(outcome))) return;
  Object.assign(payment, { taken: true, paymentDate: new Date(world.now()).toISOString() });
  settleRequests(world, payment);
  if (outcome === 'paid') arrive(world, payment);
  else world.later(60, () => arrive(world, payment));
}

function arrive(world: World, payment: PaymentRow): void {
  settle(world, payment, 'COMPLETED');
  world.later(10, () => settle(world, payment));
}
