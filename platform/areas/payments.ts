import { named } from '@app/core/marks';
import { sharesNumber } from '@app/core/checked-name';
import { dayOf } from '@app/core/days';
import { sumText } from '@app/core/money';
import type { OrderPaymentRecord } from '@app/records/orders';
import { routingURL } from '@app/services/routing-navigation.modal';
import { isNear } from '@app/zoltra-oms/same-goods';
import { type Area, type Call, once } from '../area';
import { namesUs } from '../business-forms';
import { businessOf } from '../callers';
import { checkLeast, deniedAmong } from '../debts';
import { followPayment, hearDenial, isLenderOut, leaveTime, tellBuyer } from '../guarantee';
import { deed } from '../heard';
import { directingStaff, isLedByOthers } from '../invitations';
import { addPayment, nameOf, openOf, paymentToCheck, settle, settleRequests } from '../ledger';
import { goodsOf } from '../order-lines';
import { changed, checkStillThere, happened, isOfBoth, ownOrder, type Side, sideOf, tellOther, viewOtherPayments, vouch } from '../orders';
import { proofsHere } from '../seeds/files';
import { colleagueName } from '../seeds/people';
import { paymentModes } from '../seeds/master-lists';
import { notify } from '../seeds/notices';
import { isRunning, numberOf, type OrderRow, orders } from '../seeds/orders';
import { counts, dueOf, isUnderWay, payments, paymentsOf, type PaymentRow } from '../seeds/payments';
import { amountSent, dayPaid, textSent } from '../sent';
import { Refusal, refuse, type World } from '../world';
import { payAtGateway } from './payables';

/** Banks let only so much through at once, but nobody pays an order in more parts than that before the first is confirmed. */
const MOST_WAITING = 30;
/** As long as one of these waits, the buyer can record nothing, and has to deny them one by one. */
const MOST_CLAIMED = 10;
/** Whether one of the two sides may write down that this much of an order was paid elsewhere, whichever page it does so on. */
export function checkRecord(world: World, order: OrderRow, by: string, amount: number): void {
  if (amount > dueOf(world, order)) refuse('This is more than is due');
  const waiting = paymentsOf(world, order).filter(p => p.status === 'Initiated');
  if (waiting.some(p => p.way === 'gateway')) refuse('A payment is being processed');
  if (amount > openOf(world, order._id)) refuse('A payment that was recorded before waits for its answer first');
  // Each of them has to be read by the other side before it can do anything else with the order.
  if (waiting.filter(p => p.by === by).length >= (by === order.seller ? MOST_CLAIMED : MOST_WAITING))
    refuse('A payment that was recorded before waits for its answer first');
  // The same transfer, written down by both sides, would count twice. What banks have kept of it only its receiver knows.
  const theirs = waiting.filter(p => p.by !== by);
  if (theirs.some(p => isNear(p.amount, amount)))
    refuse('The other side has recorded this amount already. Please check that payment first');
  // Or they have written several transfers down as one.
  if (theirs.length) refuse('A payment that was recorded before waits for its answer first');
}

/** So many milliseconds after a colleague has written a payment down, no open form has asked its user about it yet. */
const UNSEEN = 20_000;
/**
 * Colleagues may write down one and the same transfer, the second from a form that was open before the first had saved. The other
 * side would say yes to both, and nobody would ask for what is still due. Of an order the forms ask whether it is another one, and
 * whoever has said so is believed: banks let only so much through at once, and two colleagues may each have paid as much.
 */
export function checkColleagues({ world, caller }: Call, claim: Pick<PaymentRow, 'order' | 'request' | 'amount' | 'paymentDate'>): void {
  const isTheirs = ({ by, user }: PaymentRow) => by === businessOf(caller) && !!user && user !== caller.userId;
  const isSame = (p: PaymentRow) =>
    p.way === 'outside' && p.amount === claim.amount && (claim.order ? p.order === claim.order : p.request === claim.request);
  const isOnRecord = (p: PaymentRow) => p.status === 'Initiated' || (counts(p) && dayOf(p.paymentDate) === dayOf(claim.paymentDate));
  const mayBeUnseen = ({ writtenAt = 0 }: PaymentRow) => !claim.order || world.now() - writtenAt < UNSEEN;
  if (payments(world).find(p => isTheirs(p) && isSame(p) && isOnRecord(p) && mayBeUnseen(p)))
    refuse('A colleague has recorded this payment already');
}

/**
 * By what its receiver finds a payment on their bank statement. A sentence would read as the app's own, right where it asks whether the money
 * has come: "Confirmed by Zoltra. The money is held until you accept".
 */
function referenceSent(sent: unknown): string {
  const reference = textSent(sent)?.trim() ?? '';
  const words = reference.split(/\s+/).filter(word => !/\p{Nd}/u.test(word));
  return words.length > 4 || reference.length > 100 || namesUs(reference) ? refuse('Please enter the reference number alone') : reference;
}

/**
 * The gateway, a wallet and a lender number what goes through them. Nobody tells money that was paid to somebody else, or by them, as a transfer
 * of their own: its receiver finds the number at their bank. What a business has withdrawn it may have sent to anybody.
 */
function checkNumber(world: World, reference: string, { payer, receiver }: Parties): void {
  const isOfBoth = (p: PaymentRow) => p.payer === payer && (p.receiver === receiver || !!p.account);
  const isNumbered = (p: PaymentRow) => p.way !== 'outside' && !!p.referenceNumber && sharesNumber(p.referenceNumber, reference);
  if (payments(world).find(p => isNumbered(p) && !isOfBoth(p))) refuse('This reference number belongs to another payment');
}
type Parties = Pick<PaymentRow, 'payer' | 'receiver'>;

/**
 * How a payment was made elsewhere, as the other side reads it before saying that it has arrived. It can't pass for one that
 * went through the gateway or came from a lender: those need no answer.
 */
export function wayPaid(call: Call, sent: Partial<OrderPaymentRecord>, parties: Parties) {
  const name = textSent(sent.paymentModeName);
  const mode = paymentModes(call.world).find(m => m.payment_mode_name === name);
  if (name && (!mode || name === 'Payment Gateway')) refuse('Please choose how it was paid');
  const referenceNumber = referenceSent(sent.referenceNumber);
  checkNumber(call.world, referenceNumber, parties);
  return {
    paymentModeId: mode?._id ?? '',
    paymentModeName: name ?? '',
    referenceNumber,
    media: proofsHere(call, sent.media),
  };
}

/** Somebody who works for the buyer, too, says for no seller that its money has come. */
function checkWitness({ world, caller }: Call, other: string, writer?: string): void {
  if (isOfBoth(world, caller, other, writer))
    refuse('You work for the other side, too, or share a phone with it. Somebody else has to say whether this payment is right');
}

/**
 * While a seller's word waits for its answer, a buyer can write nothing down. Whoever claims a rupee again as soon as it is denied would keep
 * them from it until their lender pays once more what they have paid.
 */
function checkDenied(world: World, order: OrderRow): void {
  const isDenied = ({ status, by, takenBack, deniedAt = 0 }: PaymentRow) =>
    status === 'Rejected' && !takenBack && by === order.seller && deniedAt > world.now() - 864e5;
  // With a guarantee the buyer has this day to write down what they have really paid, before the lender pays it, too.
  if (paymentsOf(world, order).filter(isDenied).length >= (order.requestPaymentGuarentee ? 1 : 3))
    refuse('The buyer has rejected this today. Please talk to them first');
}

/** A payment that one side has made or got outside this platform. The other one has to say so, too. */
function recordPayment(call: Call, side: Side) {
  const { world, body } = call;
  const sent = body as OrderPaymentRecord;
  const order = ownOrder(call, sent.orderId);
  if (sideOf(order, businessOf(call.caller)) !== side || !isRunning(order)) changed();
  if (side === 'seller') {
    checkWitness(call, order.buyer);
    checkDenied(world, order);
  }
  const amount = amountSent(sent.amount, order.currencyCode);
  checkLeast(amount, [openOf(world, order._id)]);
  checkRecord(world, order, order[side], amount);
  const paymentDate = dayPaid(world, sent.paymentDate);
  checkColleagues(call, { order: order._id, amount, paymentDate });
  const payment = addPayment(world, {
    order: order._id,
    user: call.caller.userId,
    payer: order.buyer,
    receiver: order.seller,
    by: order[side],
    way: 'outside',
    amount,
    currencyCode: order.currencyCode,
    paymentDate,
    ...wayPaid(call, sent, { payer: order.buyer, receiver: order.seller }),
  });
  // What only the seller says to have got, the buyer has yet to confirm.
  if (side === 'buyer') settleRequests(world, payment);
  else tellDirectors(call, payment, order);
  const done = side === 'buyer' ? 'says that it has paid for' : 'says that it was paid for';
  tellOther(call, order, side, { title: 'Payment to check', done, doneHere: 'has recorded a payment for' });
  return {};
}

/** What a request asks for is open again by itself, but not once its rest was paid or declined meanwhile. */
function askAgain(world: World, { request: id, amount, settles = id ? { [id]: amount } : {} }: PaymentRow): void {
  for (const [id, amount] of Object.entries(settles)) {
    const request = payments(world).need(id);
    request.denied = deniedAmong(
      payments(world).filter(p => p.request === id),
      request.amount,
    );
    if (request.status === 'Requested') continue;
    const { payer, receiver, outsider, by, order, way, currencyCode, paymentModeName, remarks, dueDate } = request;
    const same = { payer, receiver, outsider, by, order, way, currencyCode, paymentModeName, remarks, dueDate };
    addPayment(world, { ...same, amount, denied: amount, status: 'Requested' });
  }
}

/** A payment of the caller's. */
function ownPayment({ world, caller }: Call, id: unknown): PaymentRow {
  const payment = payments(world).get(id);
  if (!payment || ![payment.payer, payment.receiver].includes(businessOf(caller))) throw new Refusal(404, 'This payment does not exist');
  return payment;
}
/** What the same side has recorded besides over the same sum: whoever looks for one transfer at their bank looks for all of them. */
function alsoWaiting(world: World, payment: PaymentRow) {
  const isAlike = (p: PaymentRow) =>
    (['payer', 'receiver', 'by', 'way', 'amount', 'currencyCode'] as const).every(what => p[what] === payment[what]);
  return payments(world)
    .filter(p => p !== payment && p.status === 'Initiated' && isAlike(p))
    .map(({ _id, order, amount, currencyCode, paymentDate, paymentModeName, by }) => ({
      ...{ id: Number(_id), amount, currencyCode, paymentDate, paymentModeName, createdOrgId: by },
      orderNumber: order && numberOf(orders(world).need(order)),
    }));
}
/** Each side has its own call, so that nobody reads what they should have got as something that they have paid. */
function viewPayment(call: Call, side: 'payer' | 'receiver') {
  const { world, caller } = call;
  const payment = ownPayment(call, call.params['id']);
  const isPayer = payment.payer === businessOf(caller);
  // What goes through the gateway reads alike for both.
  const isOtherCall = payment.way === 'outside' && isPayer !== (side === 'payer');
  // Nobody hears that somebody has begun to pay them, or tried to in vain.
  const isAttempt = payment.way === 'gateway' && !isPayer && !isUnderWay(payment) && !counts(payment);
  if (isOtherCall || isAttempt) throw new Refusal(404, 'This payment does not exist');
  const order = orders(world).get(payment.order);
  const { status: paymentStatus, receiver, by, amount, currencyCode, paymentDate } = payment;
  const { paymentModeId, paymentModeName, referenceNumber, media, paidToAccount } = payment;
  const record = {
    ...{ amount, currencyCode, paymentDate, paymentModeId, paymentModeName, referenceNumber, media, paidToAccount },
    id: Number(payment._id),
    orderId: order && Number(order._id),
    orderNumber: order && numberOf(order),
    products: order && goodsOf(world, order),
    paymentStatus,
    createdOrgId: payment.way === 'outside' ? by : undefined,
    createdOrgName: nameOf(world, payment, isPayer ? 'payer' : 'receiver'),
    organization_name: nameOf(world, payment, isPayer ? 'receiver' : 'payer', businessOf(caller)),
    paidToOrgId: receiver,
    paidToOrgName: nameOf(world, payment, 'receiver', businessOf(caller)),
    mayTakeBack: mayTakeBack(call, payment) || undefined,
    endsGuarantee: (!isPayer && paymentStatus === 'Initiated' && !!order?.requestPaymentGuarentee && isRunning(order)) || undefined,
    isDenialForOwner: isDenialForOwner(call, payment) || undefined,
    isTakenBack: !!payment.takenBack || undefined,
    isLenderOut: (!!order && isLenderOut(world, order, payment)) || undefined,
    alsoWaiting: by === businessOf(caller) ? [] : alsoWaiting(world, payment),
    otherPayments: viewOtherPayments(world, businessOf(caller), { ...payment, order: undefined }, caller.user.organizations),
  };
  // Some pages look for it one level further down.
  return { ...record, PaymentReceived: record };
}

const orderSent = ({ body }: Call) => ({ order: String(body.orderId) });
const recordMade = once(deed(orderSent, call => recordPayment(call, 'buyer')));
const recordReceived = once(deed(orderSent, call => recordPayment(call, 'seller')));
const openCheckout = deed(orderSent, payAtGateway);

/** What orders are paid with. */
const area: Area = {
  'POST OMS/payment-made': recordMade,
  // Through the gateway the buyer pays; everything else is the seller's word.
  'POST OMS/payment-received': call => (call.body.paymentModeName === 'Payment Gateway' ? openCheckout(call) : recordReceived(call)),
  'PATCH OMS/payment-received/:id': call => {
    const payment = ownPayment(call, call.params['id']);
    if (payment.way !== 'gateway') refuse('This payment was not made here');
    // A seller doesn't end the checkout that a buyer has before them.
    if (payment.payer !== businessOf(call.caller)) throw new Refusal(404, 'This payment does not exist');
    // The app can say that nothing was paid. Whether something was, the gateway knows.
    if (call.body.paymentStatus === 'Failed' && payment.status === 'Initiated' && !payment.taken) payment.status = 'Failed';
    return {};
  },
  'GET OMS/payment-made/:id': call => viewPayment(call, 'payer'),
  'GET OMS/payment-received/:id': call => viewPayment(call, 'receiver'),
  'PATCH OMS/payment-statuses': once(deed(({ world, body }) => payments(world).get(body.id), answerPayment)),
};
export default area;

/** Nobody stands for the seller's word any more. So it is the buyer's from now on, and whoever stays at the seller says whether it is right. */
function takeOver(call: Call, payment: PaymentRow, order: OrderRow) {
  const { world, caller } = call;
  Object.assign(payment, { by: order.buyer, user: caller.userId, writtenAt: world.now(), isLeftOpen: undefined });
  settleRequests(world, payment);
  const doneHere = 'has recorded a payment for';
  tellOther(call, order, 'buyer', { title: 'Payment to check', done: 'says that it has paid for', doneHere });
  return {};
}

const sumOf = ({ amount, currencyCode: currency }: PaymentRow): string => sumText({ amount, currency });
interface PaymentNews {
  /** In words that the number of its order ends. */
  ofOrder: string;
  /** Of what was paid for none: to whoever has it open, and to its payer. */
  done: string;
  toPayer: string;
}
function tellAnswer(call: Call, payment: PaymentRow, order: OrderRow | undefined, { ofOrder, done, toPayer }: PaymentNews): void {
  const { world, caller } = call;
  if (order) return tellOther(call, order, sideOf(order, businessOf(caller)), { title: 'Payment', done: ofOrder });
  call.done = done;
  const text = `${named(nameOf(world, payment, 'receiver'))} ${toPayer}.`;
  notify(world, payment.payer, 'Payment', text, `${routingURL.TransactionListPage}?refId=${payment._id}`);
}

/**
 * What a seller denies of a guaranteed order its lender pays once more, and the buyer owes it. An employee doesn't say so alone. What they have
 * written down themselves, and no buyer has confirmed, they can still put right.
 */
function isDenialForOwner(call: Call, payment: PaymentRow): boolean {
  const { world, caller } = call;
  const { way, status, receiver, by, order: id } = payment;
  const order = orders(world).get(id);
  if (!order?.requestPaymentGuarentee || !isRunning(order) || way !== 'outside' || receiver !== businessOf(caller)) return false;
  const isOnRecord = status === 'Accepted' || (status === 'Initiated' && by !== receiver);
  return isOnRecord && !isLenderOut(world, order, payment) && isLedByOthers(call);
}
/**
 * Whoever gets the money may find out only weeks later that they have said yes to one transfer twice. What they have written down themselves
 * would hold back their lender for as long as its payer keeps silent.
 */
function mayTakeBack(call: Call, payment: PaymentRow): boolean {
  const { way, status, receiver, by, order: id } = payment;
  const hasSaid = status === 'Accepted' || (status === 'Initiated' && by === receiver);
  if (way !== 'outside' || receiver !== businessOf(call.caller) || !hasSaid || isDenialForOwner(call, payment)) return false;
  // A closed order takes no other record of what was really paid, so that an employee's slip would stay.
  const order = orders(call.world).get(id);
  return !order || isRunning(order) || !isLedByOthers(call);
}
/**
 * The seller has asked to close an order that was paid, as they thought. By a yes to that its buyer would end the guarantee for what has never come,
 * whichever side has found so.
 */
function keepOpen({ world, caller }: Call, order: OrderRow): void {
  if (order.state !== 'closing' || order.closureBy !== 'seller') return;
  Object.assign(order, { state: 'confirmed', closureBy: undefined });
  happened(world, order, sideOf(order, businessOf(caller)), 'kept');
}
function takeBack(call: Call, payment: PaymentRow, order?: OrderRow) {
  const { world } = call;
  const takenBack = counts(payment) ? 'accepted' : 'recorded';
  const isUncovered = !!order && isLenderOut(world, order, payment);
  Object.assign(payment, { status: 'Rejected', deniedAt: world.now(), takenBack, isUncovered });
  askAgain(world, payment);
  if (order) {
    keepOpen(call, order);
    tellBuyer(world, order);
    if (!isUncovered) leaveTime(world, order);
    followPayment(world, payment);
  }
  const sum = sumOf(payment);
  const news = 'now says that it never got';
  tellAnswer(call, payment, order, { ofOrder: `${news} ${sum} for`, done: 'never got', toPayer: `${news} your payment of ${sum}` });
  return {};
}

/** A colleague's word takes the place of the lender's money after a while. Whoever speaks for the business looks before that. */
function tellDirectors({ world, caller }: Call, payment: PaymentRow, order: OrderRow): void {
  const { receiver } = payment;
  const directing = directingStaff(world, receiver);
  const isOthers = receiver !== businessOf(caller) || directing.includes(caller.userId);
  if (isOthers || !order.requestPaymentGuarentee) return;
  const done = `${colleagueName(caller.user)} says that you have got ${sumOf(payment)} for ${numberOf(order)}.`;
  const text = `${done} If it never came, take that back at once: later no lender may stand in for it.`;
  notify(world, directing, 'Check a payment', text, paymentToCheck(payment), receiver);
}

function answerPayment(call: Call) {
  const { world, caller, body } = call;
  const payment = ownPayment(call, body.id);
  const order = payment.order ? ownOrder(call, payment.order) : undefined;
  if (body.status === 'Rejected' && isDenialForOwner(call, payment))
    refuse('A lender still stands in for this order. Only your owner or a director can say that this money never came.');
  if (body.status === 'Rejected' && mayTakeBack(call, payment)) return takeBack(call, payment, order);
  if (payment.way !== 'outside') refuse('This payment needs no answer');
  if (payment.by === businessOf(caller)) refuse('The other side has to say whether this is right');
  if (payment.status !== 'Initiated') refuse('This payment was decided already');
  if (!['Accepted', 'Rejected'].includes(body.status)) refuse('Please choose what to do');
  const isRight = body.status === 'Accepted';
  if (isRight && order && payment.isLeftOpen) return takeOver(call, payment, order);
  if (isRight && order && payment.amount > dueOf(world, order)) refuse('This is more than is due');
  if (isRight) checkWitness(call, payment.by, payment.user);
  // What a buyer has paid has come, whoever has written it down.
  if (isRight && payment.by === payment.receiver) checkStillThere(world, payment.user, payment.by);
  if (isRight && order && payment.receiver === businessOf(caller)) vouch(call, order, 'money');
  if (isRight) {
    settle(world, payment);
    if (order) tellDirectors(call, payment, order);
  } else {
    Object.assign(payment, { status: 'Rejected', deniedAt: world.now() });
    askAgain(world, payment);
    if (order) {
      keepOpen(call, order);
      tellBuyer(world, order);
      hearDenial(world, order, payment);
    }
  }
  const done = isRight ? 'has accepted' : 'has rejected';
  const sum = sumOf(payment);
  tellAnswer(call, payment, order, { ofOrder: `${done} a payment for`, done, toPayer: `${done} your payment of ${sum}` });
  return {};
}
