import { addPayment, type NewPayment, settle } from './ledger';
import { sealed, unsealed } from './sealed';
import { counts, type PaymentRow, payments } from './seeds/payments';
import { Refusal, type World } from './world';

const ORDER = 'order_';
/** The gateway's name for a payment, which nobody can guess, and the key with which its checkout opens. */
export const gatewayIds = ({ _id }: PaymentRow) => ({ partnerOrderId: ORDER + sealed(_id), partnerKeyId: 'key_local' });

export function gatewayOrder(world: World, partnerOrderId: unknown): PaymentRow {
  const payment = payments(world).get(unsealed(String(partnerOrderId).slice(ORDER.length)));
  if (payment?.way !== 'gateway') throw new Refusal(404, 'This payment does not exist');
  return payment;
}

const CAUSES = ['order', 'loan', 'booking', 'payer'] as const;

/**
 * Opens an order at the gateway, for any area: what it is for stands in `order`, `loan` or `booking`, and `whenPaid` tells
 * when the money is there. An earlier one for the same thing is off, unless the bank has the money already.
 */
export function openAtGateway(world: World, payment: Omit<NewPayment, 'way' | 'paymentModeName'>): PaymentRow {
  for (const old of payments(world).filter(p => p.way === 'gateway' && p.status === 'Initiated' && !p.taken))
    if (CAUSES.every(cause => old[cause] === payment[cause])) old.status = 'Failed';
  const opened = addPayment(world, {
    ...payment,
    way: 'gateway',
    paymentModeName: 'Payment Gateway',
    paymentModeId: '667c06defdeb1b31c4011b5e',
  });
  // Whoever closes the app in the middle isn't kept from paying for good.
  world.later(900, () => void (opened.status === 'Initiated' && !opened.taken && (opened.status = 'Failed')));
  return opened;
}

/** What the user did at the checkout. Only this decides; what the app reports later changes nothing. */
export function takeOutcome(world: World, payment: PaymentRow, outcome: unknown): void {
  if (counts(payment) || payment.taken) return;
  if (outcome === 'paid') arrive(world, payment);
  else if (outcome === 'later') {
    Object.assign(payment, { taken: true, status: 'Initiated' });
    world.later(60, () => arrive(world, payment));
  } else payment.status = 'Failed';
}

function arrive(world: World, payment: PaymentRow): void {
  payment.taken = true;
  settle(world, payment, 'COMPLETED');
  world.later(10, () => settle(world, payment));
}
