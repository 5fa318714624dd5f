import { toStoredDay, lenderDay } from '@app/core/days';
import { roundAmount } from '@app/core/money';
import { routingURL } from '@app/services/routing-navigation.modal';
import { nameOf } from '../businesses/organizations';
import { moneyText } from '../lists/currencies';
import { accountText } from '../money/bank-accounts';
import { addPayment, payableAmountOf, settle } from '../money/ledger';
import { BY_LENDER, unpaidAmountOf, type PaymentRow, payments } from '../money/payments';
import { fillSentence, type Text } from '../notices/notice-words';
import { notify, settleNotices } from '../notices/notices';
import { isRunning, orderNumberOf, orderPage, type OrderRow, orders } from '../orders/orders';
import { refuse, world } from '../world';
import { creditLineOf, type CreditLineRow, inLineCurrency, isSigned, lineCurrency } from './credit-lines';
import { usageOf } from './credit-use';
import {
  addDrawdown,
  type DrawdownRow,
  drawdowns,
  drawdownsFor,
  type PayoutAccount,
  payoutAccount,
  repaymentPage,
  earliestDueDay,
} from './drawdowns';
import { isPast } from './lender';

// The payment guarantee: if a buyer hasn't paid an order by its due day, the lender pays the seller, and the buyer owes the lender. The
// lender also offers to pay earlier.

/** Refuses a guarantee for these orders unless the buyer's credit line is signed and large enough. */
export function checkGuarantee(buyer: string, guaranteed: readonly Pick<OrderRow, 'grandTotal' | 'currencyCode'>[]): void {
  const line = creditLineOf(buyer);
  if (!line || !isSigned(line)) return refuse('The payment guarantee is not ready yet');
  const asked = guaranteed.reduce((sum, order) => sum + inLineCurrency(line, order.grandTotal, order.currencyCode), 0);
  if (roundAmount(asked, lineCurrency(line)) > usageOf(line).free) refuse('The guarantee limit is too low');
}

/** Refuses an order whose due day is missing or over: the lender pays a guaranteed order once that day has passed. */
export function checkDueDay(order: Pick<OrderRow, 'paymentDueDate'>): void {
  if (!order.paymentDueDate) refuse('An order with payment guarantee needs a payment due date');
  if (isPast(order.paymentDueDate)) refuse('The payment due date of this order has passed. Please agree on a new order');
}

/** The page where a buyer accepts or rejects a contract. */
export const consentPage = (contract: string): string => `${routingURL.BnplLoanConsentPage}?contractId=${contract}`;

/**
 * The lender offers to pay a guaranteed order before its due day, if the buyer agrees. Until then the offer shrinks with every payment by
 * the buyer, and it ends with the order.
 */
export function updateLoanOffer(order: OrderRow): void {
  const line = creditLineOf(order.buyer);
  if (!order.requestPaymentGuarentee || !line) return;
  const due = isRunning(order) ? unpaidAmountOf(order) : 0;
  if (order.state === 'closed') notifyGuaranteeEnd(order);
  const offers = drawdownsFor(order);
  const undecided = offers.find(d => d.contract.buyerDecision === 'PENDING');
  if (undecided) return changeOfferAmount(line, undecided, due, order.currencyCode);
  if (offers.length || !due) return;
  if (!accountFor(order)) return;
  const { contract } = addDrawdown(order, inLineCurrency(line, due, order.currencyCode));
  // The notification leaves out the amount, which may be lower by the time it is read.
  const values = { name: nameOf(order.seller), order: orderNumberOf(order), contract: contract.id };
  const text = fillSentence('Your lender offers to pay {name} for {order} now. You can say no.', values);
  notify(order.buyer, fillSentence('Contract {contract}', values), text, consentPage(contract.id));
}
function changeOfferAmount(line: CreditLineRow, drawdown: DrawdownRow, due: number, currency: string): void {
  const principal = inLineCurrency(line, due, currency);
  if (principal === drawdown.principal) return;
  // The statements that the buyer has read show the old costs, so they no longer count.
  if (principal) Object.assign(drawdown, { principal, contract: { ...drawdown.contract, statements: [] } });
  else endOffer(drawdown);
}
/** Withdraws an offer that isn't needed any more. */
function endOffer(drawdown: DrawdownRow): void {
  Object.assign(drawdown, { loanStatus: 'NOT_UTILISED' });
  Object.assign(drawdown.contract, { buyerDecision: 'REJECTED', isOver: true });
  settleNotices(drawdown.organization, consentPage(drawdown.contract.id));
}
/** Adapts the lender's offer to what the buyer has paid. */
export function lowerOffer({ order: id }: PaymentRow): void {
  const order = orders.get(id);
  if (order && isRunning(order) && drawdownsFor(order).length) updateLoanOffer(order);
}

/** Notifies both sides if they closed the order before it was fully paid. */
function notifyGuaranteeEnd(order: OrderRow): void {
  const amount = payableAmountOf(order);
  if (!amount) return;
  const values = { amount: moneyText(amount, order.currencyCode), order: orderNumberOf(order) };
  const text = fillSentence('{amount} of {order} is not paid, and no lender pays it any more.', values);
  for (const side of ['buyer', 'seller'] as const) notify(order[side], 'The payment guarantee has ended', text, orderPage(order, side));
}

export const accountRequestText = (order: OrderRow): Text =>
  fillSentence('A lender guarantees the payment by {name}. Add your bank account so that it can pay you for {order}.', {
    name: nameOf(order.buyer),
    order: orderNumberOf(order),
  });
/** The page where a seller adds that account. */
export const ACCOUNT_PAGE = `${routingURL.MenuPage}?show=bank-accounts`;
/** The account to which the lender pays the seller of an order. A seller without one is asked to add it, and is paid afterwards. */
function accountFor(order: OrderRow): PayoutAccount | undefined {
  const account = payoutAccount(order.seller, order.currencyCode);
  if (!account && !order.lacksAccount) notify(order.seller, 'Add your bank account', accountRequestText(order), ACCOUNT_PAGE);
  order.lacksAccount = !account;
  return account;
}

/** The buyer has agreed that the lender pays. Adds the payment, which is in progress from now on. */
export function agreeToLoan(drawdown: DrawdownRow, acceptedAt = world.isoNow()): void {
  Object.assign(drawdown, { loanStatus: 'BLOCKED' });
  Object.assign(drawdown.contract, { buyerDecision: 'APPROVED', acceptedAt });
  const order = orders.get(drawdown.order);
  addPayment({
    kind: order ? 'order' : 'contract',
    order: order?._id,
    fundingLoan: drawdown._id,
    payer: drawdown.organization,
    receiver: drawdown.contract.seller,
    channel: 'gateway',
    isMoneyTaken: true,
    amount: order ? payableAmountOf(order) : drawdown.principal,
    currencyCode: order?.currencyCode ?? 'INR',
    paymentModeName: BY_LENDER,
  });
}

/** The lender pays the seller. From now on the buyer owes exactly that amount. */
export function payOut(drawdown: DrawdownRow): void {
  const payment = payments.find(p => p.fundingLoan === drawdown._id && p.status === 'Initiated');
  if (!payment || !paySeller(drawdown, payment)) return endOffer(drawdown);
  Object.assign(drawdown, { loanStatus: 'ACTIVE', paidOutOn: world.isoNow() });
  const { id, seller } = drawdown.contract;
  const values = { contract: id, name: nameOf(seller), amount: moneyText(drawdown.principal, 'INR') };
  const text = fillSentence('A lender has paid {amount} to {name} for you. See when to repay it.', values);
  notify(drawdown.organization, fillSentence('Contract {contract}', values), text, repaymentPage(drawdown));
}
/** Pays what is still due at this moment. Returns whether anything was. */
function paySeller(drawdown: DrawdownRow, payment: PaymentRow): boolean {
  const { currencyCode: currency, payer, receiver } = payment;
  const order = orders.get(payment.order);
  let { amount } = payment;
  if (order) amount = isRunning(order) ? Math.min(amount, unpaidAmountOf(order)) : 0;
  const account = payoutAccount(receiver, currency);
  const line = creditLineOf(payer);
  if (!amount || !account || !line) {
    payment.status = 'Failed';
    return false;
  }
  drawdown.principal = inLineCurrency(line, amount, currency);
  Object.assign(payment, {
    amount,
    paidToAccount: accountText(account),
    isIntoWallet: account.isWallet,
  });
  settle(payment);
  if (!order) return true;
  const values = {
    name: nameOf(payer),
    amount: moneyText(amount, currency),
    order: orderNumberOf(order),
    end: account.accountNumber.slice(-4),
  };
  const text = account.isWallet
    ? '{name} has paid {amount} through a lender for {order}, to your wallet.'
    : '{name} has paid {amount} through a lender for {order}, to your account ending {end}.';
  notify(order.seller, 'Payment received', fillSentence(text, values), orderPage(order, 'seller'));
  return true;
}

/** The due day has passed, so the lender pays the rest. The buyer agreed to this with the order. */
function payOverdueOrder(order: OrderRow): void {
  if (!payableAmountOf(order) || !accountFor(order)) return;
  const line = creditLineOf(order.buyer);
  if (!line) return;
  const principal = inLineCurrency(line, payableAmountOf(order), order.currencyCode);
  const drawdown = drawdownsFor(order).find(d => d.contract.buyerDecision === 'PENDING') ?? addDrawdown(order, principal);
  // An earlier offer only becomes a loan now, so its term starts now.
  Object.assign(drawdown, { due: earliestDueDay(), submittedOn: world.isoNow() });
  settleNotices(order.buyer, consentPage(drawdown.contract.id));
  const consent = order.steps.find(({ action, organizationId }) => organizationId === order.buyer && /^(created|accepted)$/.test(action));
  agreeToLoan(drawdown, consent?.at);
  payOut(drawdown);
}
/** Runs before each request: renews old offers, and pays for orders whose due day has passed. */
export function updateGuarantees(): void {
  // A loan can't be repaid on the day of its payment, so an offer that is due tomorrow gets a new due day.
  const tomorrow = toStoredDay(lenderDay(world.now() + 864e5));
  for (const offer of drawdowns.filter(d => d.contract.buyerDecision === 'PENDING' && d.due <= tomorrow))
    Object.assign(offer, { due: earliestDueDay(), contract: { ...offer.contract, statements: [] } });
  for (const order of orders.filter(o => o.requestPaymentGuarentee && isRunning(o)))
    if (isPast(order.paymentDueDate)) payOverdueOrder(order);
    else if (order.lacksAccount) updateLoanOffer(order);
}
