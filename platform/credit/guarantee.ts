import { keptDay, lenderDay } from '@app/core/days';
import { toCoins } from '@app/core/money';
import { routingURL } from '@app/services/routing-navigation.modal';
import { nameOf } from '../businesses/organizations';
import { moneyText } from '../lists/currencies';
import { accountText } from '../money/bank-accounts';
import { addPayment, openOf, settle } from '../money/ledger';
import { BY_LENDER, dueOf, type PaymentRow, payments } from '../money/payments';
import { say, type Text } from '../notices/notice-words';
import { notify, settleNotices } from '../notices/notices';
import { isRunning, numberOf, orderPage, type OrderRow, orders } from '../orders/orders';
import { refuse, world } from '../world';
import { creditLineOf, type CreditLineRow, inLineCurrency, isSigned, lineCurrency } from './credit-lines';
import { useOf } from './credit-use';
import {
  addDrawing,
  type DrawingRow,
  drawings,
  drawingsFor,
  type LenderAccount,
  lenderPays,
  repaymentPage,
  repaymentSoonest,
} from './drawings';
import { isPast } from './lender';

/** Refuses a guarantee for these orders unless the buyer's credit line is signed and large enough. */
export function checkGuarantee(buyer: string, orders: readonly Pick<OrderRow, 'grandTotal' | 'currencyCode'>[]): void {
  const line = creditLineOf(buyer);
  if (!line || !isSigned(line)) return refuse('The payment guarantee is not ready yet');
  const asked = orders.reduce((sum, order) => sum + inLineCurrency(line, order.grandTotal, order.currencyCode), 0);
  if (toCoins(asked, lineCurrency(line)) > useOf(line).free) refuse('The guarantee limit is too low');
}

/** The lender pays once the due day is over, so a guaranteed order needs one that is still to come. */
export function checkDueDay(order: Pick<OrderRow, 'paymentDueDate'>): void {
  if (!order.paymentDueDate) refuse('A guaranteed order needs a day by which it is to be paid');
  if (isPast(order.paymentDueDate)) refuse('The day by which this order was to be paid is over. Please agree on a new order');
}

/** Where a buyer decides on a contract. */
export const consentPage = (contract: string): string => `${routingURL.BnplLoanConsentPage}?contractId=${contract}`;

/**
 * The lender offers to pay a guaranteed order before its due day, if the buyer agrees. Until then the offer shrinks with whatever
 * the buyer pays, and it ends with the order.
 */
export function offerLoan(order: OrderRow): void {
  const line = creditLineOf(order.buyer);
  if (!order.requestPaymentGuarentee || !line) return;
  const due = isRunning(order) ? dueOf(order) : 0;
  if (order.state === 'closed') endGuarantee(order);
  const known = drawingsFor(order);
  const open = known.find(d => d.contract.buyer === 'PENDING');
  if (open) return updateOffer(line, open, due, order.currencyCode);
  if (known.length || !due) return;
  if (!accountFor(order)) return;
  const { contract } = addDrawing(order, inLineCurrency(line, due, order.currencyCode));
  // Without the sum, which may be lower by the time that this is read.
  const values = { name: nameOf(order.seller), order: numberOf(order), contract: contract.id };
  const text = say('A lender can pay {name} for {order}. Please decide.', values);
  notify(order.buyer, say('Contract {contract}', values), text, consentPage(contract.id));
}
function updateOffer(line: CreditLineRow, drawing: DrawingRow, due: number, currency: string): void {
  const principal = inLineCurrency(line, due, currency);
  if (principal === drawing.principal) return;
  // The buyer has to read the new costs.
  if (principal) Object.assign(drawing, { principal, contract: { ...drawing.contract, statements: [] } });
  else endOffer(drawing);
}
/** The loan isn't needed any more. */
function endOffer(drawing: DrawingRow): void {
  Object.assign(drawing, { loanStatus: 'NOT_UTILISED' });
  Object.assign(drawing.contract, { buyer: 'REJECTED', isOver: true });
  settleNotices(drawing.organization, consentPage(drawing.contract.id));
}
/** A payment of the buyer lowers what the lender offers to pay. */
export function lowerOffer({ order: id }: PaymentRow): void {
  const order = orders.get(id);
  if (order && isRunning(order) && drawingsFor(order).length) offerLoan(order);
}

/** Tells both sides if they have closed the order with money open. */
function endGuarantee(order: OrderRow): void {
  const amount = openOf(order);
  if (!amount) return;
  const values = { amount: moneyText(amount, order.currencyCode), order: numberOf(order) };
  const text = say('{amount} of {order} is not paid, and no lender pays it any more.', values);
  for (const side of ['buyer', 'seller'] as const) notify(order[side], 'The payment guarantee has ended', text, orderPage(order, side));
}

export const accountAsked = (order: OrderRow): Text =>
  say('A lender stands in for {name}. Add the bank account to which it can pay you for {order}.', {
    name: nameOf(order.buyer),
    order: numberOf(order),
  });
/** Where it is added. */
export const ACCOUNT_PAGE = `${routingURL.MenuPage}?show=bank-accounts`;
/** Where the lender pays the seller of an order. A seller without an account is asked for one, and paid once it is there. */
function accountFor(order: OrderRow): LenderAccount | undefined {
  const account = lenderPays(order.seller, order.currencyCode);
  if (!account && !order.lacksAccount) notify(order.seller, 'Add your bank account', accountAsked(order), ACCOUNT_PAGE);
  order.lacksAccount = !account;
  return account;
}

/** The buyer has agreed that the lender pays: the payment is on its way from now on. */
export function agreeToLoan(drawing: DrawingRow, acceptedAt = world.isoNow()): void {
  Object.assign(drawing, { loanStatus: 'BLOCKED' });
  Object.assign(drawing.contract, { buyer: 'APPROVED', acceptedAt });
  const order = orders.get(drawing.order);
  addPayment({
    kind: order ? 'order' : 'contract',
    order: order?._id,
    drawing: drawing._id,
    payer: drawing.organization,
    receiver: drawing.contract.seller,
    way: 'gateway',
    taken: true,
    amount: order ? openOf(order) : drawing.principal,
    currencyCode: order?.currencyCode ?? 'INR',
    paymentModeName: BY_LENDER,
  });
}

/** The lender pays, and from now on the buyer owes exactly that. */
export function payOut(drawing: DrawingRow): void {
  const payment = payments.find(p => p.drawing === drawing._id && p.status === 'Initiated');
  if (!payment || !paySeller(drawing, payment)) return endOffer(drawing);
  Object.assign(drawing, { loanStatus: 'ACTIVE', paidOutOn: world.isoNow() });
  const { id, seller } = drawing.contract;
  const values = { contract: id, name: nameOf(seller), amount: moneyText(drawing.principal, 'INR') };
  const text = say('A lender has paid {amount} to {name} for you. See when to repay it.', values);
  notify(drawing.organization, say('Contract {contract}', values), text, repaymentPage(drawing));
}
/** Pays what is still due by now. Says whether anything was. */
function paySeller(drawing: DrawingRow, payment: PaymentRow): boolean {
  const { currencyCode: currency, payer, receiver } = payment;
  const order = orders.get(payment.order);
  const due = !order ? payment.amount : isRunning(order) ? dueOf(order) : 0;
  const amount = Math.min(payment.amount, due);
  const account = lenderPays(receiver, currency);
  const line = creditLineOf(payer);
  if (!amount || !account || !line) {
    payment.status = 'Failed';
    return false;
  }
  drawing.principal = inLineCurrency(line, amount, currency);
  Object.assign(payment, {
    amount,
    paidToAccount: accountText(account),
    isIntoWallet: account.isWallet,
  });
  settle(payment);
  if (!order) return true;
  const values = {
    ...{ name: nameOf(payer), amount: moneyText(amount, currency), order: numberOf(order) },
    end: account.accountNumber.slice(-4),
  };
  const text = account.isWallet
    ? '{name} has paid {amount} through a lender for {order}, to your wallet.'
    : '{name} has paid {amount} through a lender for {order}, to your account ending {end}.';
  notify(order.seller, 'Payment received', say(text, values), orderPage(order, 'seller'));
  return true;
}

/** The due day is over: the lender pays the rest, as the buyer has agreed to with the order. */
function standIn(order: OrderRow): void {
  if (!openOf(order) || !accountFor(order)) return;
  const line = creditLineOf(order.buyer);
  if (!line) return;
  const principal = inLineCurrency(line, openOf(order), order.currencyCode);
  const drawing = drawingsFor(order).find(d => d.contract.buyer === 'PENDING') ?? addDrawing(order, principal);
  // An earlier offer becomes a loan only now, and its time begins now.
  Object.assign(drawing, { due: repaymentSoonest(), submittedOn: world.isoNow() });
  settleNotices(order.buyer, consentPage(drawing.contract.id));
  const consent = order.steps.find(({ action, organizationId }) => organizationId === order.buyer && /^(created|accepted)$/.test(action));
  agreeToLoan(drawing, consent?.at);
  payOut(drawing);
}
/** Called before every answer: renews old offers, and pays for orders whose due day is over. */
export function keepGuarantees(): void {
  // A loan can't be repaid on the day of its payment, so an offer that is due tomorrow gets a new day.
  const tomorrow = keptDay(lenderDay(world.now() + 864e5));
  for (const offer of drawings.filter(d => d.contract.buyer === 'PENDING' && d.due <= tomorrow))
    Object.assign(offer, { due: repaymentSoonest(), contract: { ...offer.contract, statements: [] } });
  for (const order of orders.filter(o => o.requestPaymentGuarentee && isRunning(o)))
    if (isPast(order.paymentDueDate)) standIn(order);
    else if (order.lacksAccount) offerLoan(order);
}
