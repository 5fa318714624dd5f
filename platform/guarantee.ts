import { dayOf, keptDay, lenderDay } from '@app/core/days';
import { sumText, toCoins } from '@app/core/money';
import { routingURL } from '@app/services/routing-navigation.modal';
import { latestDueDay, LONGEST_CREDIT } from '@app/zoltra-oms/guarantee';
import type { Caller } from './area';
import { phoneIn } from './codes';
import { addPayment, settle } from './ledger';
import { orderPage } from './orders';
import { creditLineOf, type CreditLineRow } from './seeds/credit-lines';
import { inLineCurrency, lineCurrency, useOf } from './seeds/credit-use';
import {
  addDrawing,
  arrivesOn,
  type DrawingRow,
  drawings,
  drawingsFor,
  type LenderAccount,
  lenderPays,
  repaymentPage,
  repaymentSoonest,
} from './seeds/drawings';
import { isPast } from './seeds/lender';
import { paysSellers } from './seeds/lender-papers';
import { nameOf, notify, settleNotices } from './seeds/notices';
import { isRunning, numberOf, type OrderRow, orders } from './seeds/orders';
import { organizations } from './seeds/organizations';
import {
  BY_LENDER,
  counts,
  coveredOf,
  dueOf,
  isDueOver,
  isUnderWay,
  type PaymentRow,
  payments,
  paymentsOf,
  waitingOf,
} from './seeds/payments';
import { staffOf, type UserRow, users } from './seeds/people';
import { refuse, type World } from './world';

const isoNow = (world: World): string => new Date(world.now()).toISOString();

/** Only a line whose agreement, mandate and documents are in order pays sellers. */
export function signedLine(world: World, buyer: string): CreditLineRow {
  const line = creditLineOf(world, buyer);
  return paysSellers(world, line) ? line : refuse('The payment guarantee is not ready yet');
}
/** The phone that lets money out of a wallet. */
function walletPhone(world: World, business: string): string | undefined {
  const phone = organizations(world).need(business).organization_transaction_phone_number;
  return phone?.verification ? phoneIn(phone.ext, phone.phone_number) : undefined;
}
/** Under whichever of their accounts: who gets the codes of both is one person. */
export function worksFor(world: World, { organizations: own, proven_phone }: UserRow, business: string): boolean {
  const phones = [proven_phone, ...own.map(id => walletPhone(world, id))];
  const theirs = [walletPhone(world, business), ...staffOf(world, business).map(id => users(world).need(id).proven_phone)];
  return own.includes(business) || theirs.some(phone => !!phone && phones.includes(phone));
}
/** Else somebody would let the lender of one business pay their other one, and nobody of the first would know. */
export function checkGuarantor(world: World, { user }: Caller, seller: string): void {
  if (worksFor(world, user, seller))
    refuse('You work for the seller, too, or share a phone with them. Somebody else has to agree to the payment guarantee');
}
/** It pays only as far as it reaches. */
export function checkGuarantee(
  world: World,
  buyer: string,
  orders: readonly Pick<OrderRow, 'grandTotal' | 'currencyCode'>[],
  refusal = 'The guarantee limit is too low',
): void {
  const line = signedLine(world, buyer);
  const asked = orders.reduce((sum, order) => sum + inLineCurrency(world, line, order.grandTotal, order.currencyCode), 0);
  if (toCoins(asked, lineCurrency(world, line)) > useOf(world, line).free) refuse(refusal);
}

/**
 * The lender pays after the day by which the buyer should have. Without such a day it never would, and once that day is over
 * the buyer could no longer pay themselves.
 */
export function checkDueDay(world: World, order: Pick<OrderRow, 'paymentDueDate'>): void {
  const due = order.paymentDueDate || refuse('A guaranteed order needs a day by which it is to be paid');
  if (isPast(world, due)) refuse('The day by which this order was to be paid is over. Please agree on a new order');
  checkCredit(world, due);
}
/** Else the lender could pay the seller today, and wait for its money for years. Where the buyer is, it may be tomorrow already. */
export function checkCredit(world: World, due: string): void {
  if (dayOf(due) > lenderDay(latestDueDay(world.now() + 864e5)))
    refuse(`With a payment guarantee an order has to be paid within ${LONGEST_CREDIT} days. Please agree on an earlier day`);
}

/** What its lender has yet to pay of an order, unless its buyer does. */
export const toCover = (world: World, order: OrderRow): number => coveredOf(world, order, p => counts(p) || isUnderWay(p));

/** Whoever has said yes by mistake hears so within two weeks, be it from their bank that returns a cheque. */
const TWO_WEEKS = 14 * 864e5;
/**
 * Whether no lender stands in any more for what a seller says now never to have got. The buyer has gone by their word since, and may have borrowed
 * with what that has left free.
 */
export function isLenderOut(world: World, order: OrderRow, payment: PaymentRow): boolean {
  const line = creditLineOf(world, order.buyer);
  if (!order.requestPaymentGuarentee || !counts(payment)) return false;
  const isLate = isDueOver(world, order) && world.now() > (Date.parse(payment.arrivedAt ?? '') || 0) + TWO_WEEKS;
  // As far as it has paid what no lender stood in for, none does so now.
  const more = coveredOf(world, order, p => p !== payment && counts(p)) - coveredOf(world, order);
  return (
    !isRunning(order) || isLate || more <= 0 || !line || inLineCurrency(world, line, more, payment.currencyCode) > useOf(world, line).free
  );
}

/** Where a buyer decides on a contract. */
export const consentPage = (contract: string): string => `${routingURL.BnplLoanConsentPage}?contractId=${contract}`;

/**
 * While a guaranteed order runs, the lender offers to pay what is due of it already now, and asks the buyer for their consent.
 * Until the buyer has decided, the offer follows what they pay themselves. It ends with the order, as the guarantee does.
 */
export function offerLoan(world: World, order: OrderRow): void {
  const line = creditLineOf(world, order.buyer);
  if (!order.requestPaymentGuarentee || !line) return;
  const due = isRunning(order) ? coveredOf(world, order) : 0;
  if (order.state === 'closed') endGuarantee(world, order);
  const known = drawingsFor(world, order);
  const open = known.find(d => d.contract.buyer === 'PENDING');
  if (open) return follow(world, line, open, due, order.currencyCode);
  const principal = inLineCurrency(world, line, due, order.currencyCode);
  if (known.some(d => !d.contract.isOver) || !principal) return;
  if (!accountFor(world, order)) return;
  const { contract } = addDrawing(world, order, principal);
  // No sum: what the buyer pays themselves meanwhile lowers it.
  const text = `A lender can pay ${nameOf(world, order.seller, order.buyer)} for ${numberOf(order)}. Please decide.`;
  notify(world, order.buyer, `Contract ${contract.id}`, text, consentPage(contract.id));
}
function follow(world: World, line: CreditLineRow, drawing: DrawingRow, due: number, currency: string): void {
  const principal = inLineCurrency(world, line, due, currency);
  if (principal === drawing.principal) return;
  // What they have read of the costs no longer holds.
  if (principal) Object.assign(drawing, { principal, contract: { ...drawing.contract, statements: [] } });
  else drop(world, drawing);
}
/** Whoever is about to let the lender pay hears first of a dispute, or of a payment that the seller has yet to find. */
export function tellBuyer(world: World, order: OrderRow): void {
  for (const { contract } of drawingsFor(world, order).filter(d => d.contract.buyer === 'PENDING')) contract.statements = [];
}
/** Nobody owes anything for a loan that isn't needed any more. */
function drop(world: World, drawing: DrawingRow): void {
  Object.assign(drawing, { loanStatus: 'NOT_UTILISED' });
  Object.assign(drawing.contract, { buyer: 'REJECTED', isOver: true });
  settleNotices(world, staffOf(world, drawing.organization), consentPage(drawing.contract.id));
}
/** What the buyer pays themselves, no lender has to pay. */
export function followPayment(world: World, { order: id }: PaymentRow): void {
  const order = orders(world).get(id);
  // With a closed order its guarantee has ended, and both sides have heard so.
  if (order && isRunning(order) && drawingsFor(world, order).length) offerLoan(world, order);
}

/** The buyer has agreed that the lender pays the seller now, which it hasn't done yet. */
export const isLenderPaying = (world: World, order: OrderRow): boolean =>
  paymentsOf(world, order).some(p => !!p.drawing && p.status === 'Initiated');

/**
 * Between the due day and the hour in which the lender pays nobody ends a guarantee that was to be used. Nor does whoever holds the lender back
 * with a payment that its seller has yet to find.
 */
export function checkStandIn(world: World, order: OrderRow): void {
  const { requestPaymentGuarentee, lacksAccount } = order;
  const isDue = coveredOf(world, order) > 0 && isDueOver(world, order);
  if (!requestPaymentGuarentee || lacksAccount || !isDue) return;
  const isRecorded = paymentsOf(world, order).some(p => p.way === 'outside' && p.status === 'Initiated');
  refuse(
    isRecorded
      ? 'First the recorded payment has to be accepted or rejected. If it has not come, the lender pays for this order'
      : 'The lender pays for this order by tomorrow. Please close it after that',
  );
}

/** Both sides have closed the order with money open: from now on that is between the two of them. */
function endGuarantee(world: World, order: OrderRow): void {
  for (const side of ['buyer', 'seller'] as const) {
    // What is on its way arrives all the same: nobody sends once more what a colleague has sent.
    const amount = toCoins(dueOf(world, order) - waitingOf(world, order, order[side]), order.currencyCode);
    if (amount <= 0) continue;
    const text = `${sumText({ amount, currency: order.currencyCode })} of ${numberOf(order)} is not paid, and no lender pays it any more.`;
    notify(world, order[side], 'The payment guarantee has ended', text, orderPage(order, side));
  }
}

export const accountAsked = (buyer: string, order: string): string =>
  `A lender stands in for ${buyer}. Add the bank account to which it can pay you for ${order}.`;
/** Where it is added. */
export const ACCOUNT_PAGE = `${routingURL.MenuPage}?show=bank-accounts`;
/** Where the lender pays the seller of an order. Who has named no account is asked for one, and has to be paid later. */
export function accountFor(world: World, order: OrderRow): LenderAccount | undefined {
  const account = lenderPays(world, order.seller, order.currencyCode);
  if (!account && !order.lacksAccount) {
    const text = accountAsked(nameOf(world, order.buyer, order.seller), numberOf(order));
    notify(world, order.seller, 'Add your bank account', text, ACCOUNT_PAGE);
  }
  if (account && order.lacksAccount) settleNotices(world, staffOf(world, order.seller), ACCOUNT_PAGE);
  order.lacksAccount = !account;
  return account;
}

/** The buyer has agreed that the lender pays. Nobody can pay the same again meanwhile. */
export function agreeToLoan(world: World, drawing: DrawingRow, acceptedAt = isoNow(world)): void {
  Object.assign(drawing, { loanStatus: 'BLOCKED' });
  Object.assign(drawing.contract, { buyer: 'APPROVED', acceptedAt });
  const order = orders(world).get(drawing.order);
  addPayment(world, {
    order: order?._id,
    drawing: drawing._id,
    payer: drawing.organization,
    receiver: drawing.contract.seller,
    by: drawing.organization,
    way: 'gateway',
    taken: true,
    amount: order ? toCover(world, order) : drawing.principal,
    currencyCode: order?.currencyCode ?? 'INR',
    paymentModeName: BY_LENDER,
  });
}

/** The lender pays, and from now on the buyer owes exactly that. */
export function payOut(world: World, drawing: DrawingRow): void {
  const payment = payments(world).find(p => p.drawing === drawing._id && p.status === 'Initiated');
  if (!payment) return drop(world, drawing);
  if (!paySeller(world, drawing, payment)) return;
  const paidOutOn = isoNow(world);
  // The last small coins of another currency may be less than one of the loan's: nobody could ever repay that.
  if (!drawing.principal) return void Object.assign(drawing, { loanStatus: 'CLOSED_OBLIGATIONS_MET', paidOutOn, closedOn: paidOutOn });
  Object.assign(drawing, { loanStatus: 'ACTIVE', paidOutOn });
  const seller = nameOf(world, drawing.contract.seller, drawing.organization);
  const text = `A lender has paid ${sumText({ amount: drawing.principal, currency: 'INR' })} to ${seller} for you. See when to repay it.`;
  notify(world, drawing.organization, `Contract ${drawing.contract.id}`, text, repaymentPage(drawing));
}
/** The seller has deleted their account since: the buyer would think that they are paid, and can decide anew once there is one. */
function reopen(world: World, drawing: DrawingRow): void {
  const { organization, contract } = drawing;
  drawing.loanStatus = 'DRAFT';
  Object.assign(contract, { buyer: 'PENDING', acceptedAt: undefined, statements: [] });
  const text = `${nameOf(world, contract.seller, organization)} has no bank account here now, so the lender has not paid them.`;
  notify(world, organization, `Contract ${contract.id}`, text, consentPage(contract.id));
}
/** Whether anything was left to pay: the order may be closed by now, and money that was on its way may have arrived. */
function paySeller(world: World, drawing: DrawingRow, payment: PaymentRow): boolean {
  const { currencyCode: currency, payer, receiver } = payment;
  const order = orders(world).get(payment.order);
  const due = !order ? payment.amount : isRunning(order) ? coveredOf(world, order) : 0;
  const amount = Math.min(payment.amount, due);
  // Who has deleted theirs since is asked for one.
  const account = amount ? (order ? accountFor(world, order) : lenderPays(world, receiver, currency)) : undefined;
  const line = creditLineOf(world, payer);
  if (!account || !line) {
    payment.status = 'Failed';
    if (amount) reopen(world, drawing);
    else drop(world, drawing);
    return false;
  }
  Object.assign(drawing, { principal: inLineCurrency(world, line, amount, currency), paidTo: account });
  Object.assign(payment, { amount, ...arrivesOn(account) });
  settle(world, payment);
  if (!order) return true;
  const where = account.isWallet ? 'your wallet' : `your account ending ${account.accountNumber.slice(-4)}`;
  const text = `${nameOf(world, payer, receiver)} has paid ${sumText({ amount, currency })} through a lender for ${numberOf(order)}, to ${where}.`;
  notify(world, order.seller, 'Payment received', text, orderPage(order, 'seller'));
  return true;
}

/** What only somebody has written down for the seller who was removed since. */
const leftOpen = (world: World, order: OrderRow): PaymentRow[] =>
  paymentsOf(world, order).filter(p => !!p.isLeftOpen && p.status === 'Initiated');
/**
 * A seller who denies only now what was written down in time would be paid by the lender in the same second. The buyer has a day to prove it, but
 * none for what they write down later: else they could go on so for ever.
 */
export function hearDenial(world: World, order: OrderRow, { by, writtenAt = 0 }: PaymentRow): void {
  // As long as the seller's word waited, the buyer couldn't write down what they have really paid.
  if (by === order.seller || lenderDay(writtenAt) <= dayOf(order.paymentDueDate)) leaveTime(world, order);
}
/** A buyer who has believed until the last day that their payment is on record has another one to say so. */
export function leaveTime(world: World, order: OrderRow): void {
  if (!order.requestPaymentGuarentee || !isRunning(order) || dayOf(order.paymentDueDate) > lenderDay(world.now())) return;
  Object.assign(order, { lenderPaysAt: world.now() + NOTICE, remindedFor: undefined });
  remind(world, order);
}

export const LENDER_PAYS = 'Your lender pays tomorrow';
/** Once for each order, however often its seller denies what was paid. */
const tellLastDay = (world: World, order: OrderRow, text: string): void =>
  notify(world, order.buyer, LENDER_PAYS, text, orderPage(order, 'buyer'), order.buyer, { topic: `lender pays for ${order._id}` });
const RECORD_IT = 'If you have paid them already, record it today. If they deny it, the lender pays all the same.';
/** For so many milliseconds whoever has paid a seller without an account directly can say so, before the lender pays them, too. */
const NOTICE = 864e5;
function announce(world: World, order: OrderRow): void {
  order.lenderPaysAt = world.now() + NOTICE;
  order.remindedFor = order.paymentDueDate;
  const text = `${nameOf(world, order.seller, order.buyer)} has a bank account now. Tomorrow a lender pays them for ${numberOf(order)}. ${RECORD_IT}`;
  tellLastDay(world, order, text);
}
/**
 * What a buyer hears on the last day before a lender pays in their place. Whoever has paid directly, and on time, but writes it down only the
 * day after, would owe as much to the lender, too.
 */
export function lastDayText(world: World, order: OrderRow): string | undefined {
  const { paymentDueDate, lenderPaysAt = 0, lacksAccount, seller, buyer } = order;
  const isLastDay = lenderPaysAt > world.now() || dayOf(paymentDueDate) === lenderDay(world.now());
  if (!order.requestPaymentGuarentee || !isRunning(order) || !isLastDay || lacksAccount) return undefined;
  if (!toCover(world, order) && !leftOpen(world, order).length) return undefined;
  return `Tomorrow a lender pays ${nameOf(world, seller, buyer)} for ${numberOf(order)}. ${RECORD_IT}`;
}
function remind(world: World, order: OrderRow): void {
  const text = lastDayText(world, order);
  if (!text || order.remindedFor === order.paymentDueDate) return;
  order.remindedFor = order.paymentDueDate;
  tellLastDay(world, order, text);
}
/** What the buyer hasn't paid by the due day the lender pays, as they have agreed to with the order. */
function standIn(world: World, order: OrderRow): void {
  const { lacksAccount } = order;
  const left = leftOpen(world, order);
  if ((!toCover(world, order) && !left.length) || !accountFor(world, order)) return;
  if (lacksAccount) announce(world, order);
  if (world.now() < (order.lenderPaysAt ?? 0)) return;
  for (const claim of left) Object.assign(claim, { status: 'Rejected', deniedAt: world.now() });
  const line = creditLineOf(world, order.buyer);
  if (!line) return;
  const principal = inLineCurrency(world, line, toCover(world, order), order.currencyCode);
  const drawing = drawingsFor(world, order).find(d => d.contract.buyer === 'PENDING') ?? addDrawing(world, order, principal);
  // An offer of weeks ago becomes a loan only now.
  Object.assign(drawing, { due: repaymentSoonest(world), submittedOn: isoNow(world) });
  settleNotices(world, staffOf(world, order.buyer), consentPage(drawing.contract.id));
  const consent = order.steps.find(({ action, organizationId }) => organizationId === order.buyer && /^(created|accepted)$/.test(action));
  agreeToLoan(world, drawing, consent?.at);
  payOut(world, drawing);
}
/** West of India it is still the day on which a buyer has read "Record it today". */
export const isOverEverywhere = (world: World, due: string | undefined): boolean =>
  !!due && world.now() >= Date.parse(keptDay(dayOf(due))) + 864e5;
/** Looks after all guaranteed orders, and after what lenders offer. */
export function keepGuarantees(world: World): void {
  // Nobody can pay back on the day on which the lender pays: so near to its day a loan would be late, and cost more, whatever its
  // buyer does. Who decides then reads a new one.
  const tomorrow = keptDay(lenderDay(world.now() + 864e5));
  for (const offer of drawings(world).filter(d => d.contract.buyer === 'PENDING' && d.due <= tomorrow))
    Object.assign(offer, { due: repaymentSoonest(world), contract: { ...offer.contract, statements: [] } });
  for (const order of orders(world).filter(o => o.requestPaymentGuarentee && isRunning(o)))
    if (isOverEverywhere(world, order.paymentDueDate)) standIn(world, order);
    else if (order.lacksAccount && accountFor(world, order)) {
      offerLoan(world, order);
      // On the last day they have read until now that no lender can pay.
      if (toCover(world, order) && dayOf(order.paymentDueDate) === lenderDay(world.now())) announce(world, order);
    } else remind(world, order);
}
