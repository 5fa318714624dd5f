// Tasks with money: what is to be paid, repaid, checked or collected.

import { routingURL } from '@app/services/routing-navigation.modal';
import { nameOf } from '../businesses/organizations';
import { drawdowns, isLate, isPaidOutToday, drawdownDebt, repaymentPage } from '../credit/drawdowns';
import { ACCOUNT_PAGE, accountRequestText } from '../credit/guarantee';
import { isPast } from '../credit/lender';
import { dueDateOf, loanPage, loanDebt, type TradeLoanRow } from '../credit/trade-loans';
import { moneyText } from '../lists/currencies';
import { mainAccount } from '../money/bank-accounts';
import { partDueDateOf } from '../money/instalments';
import { payableAmountOf, partyOf, payableAmountOfRequest } from '../money/ledger';
import { requestsTo } from '../money/movements';
import { unbookedRepaymentAmount, isPaidOnline, payments, paymentsOf, paymentCheckPage, totalOf } from '../money/payments';
import { walletOf } from '../money/wallets';
import { isAgreed, isLogistics, isRunning, orderNumberOf, orderPage, type OrderRow } from '../orders/orders';
import { dayText, fillSentence } from './notice-words';
import { hasShippingDocuments, type Trade } from './order-tasks';
import { isSoon, MAX_NAMED, type TaskGroup } from './task-groups';

const dueValues = (order: OrderRow, partner: string) => ({
  name: nameOf(partner),
  amount: moneyText(payableAmountOf(order), order.currencyCode),
  order: orderNumberOf(order),
  day: order.paymentDueDate ? dayText(order.paymentDueDate) : '',
});

/** Orders that the buyer still has to pay: the urgent ones, or all others. */
export function toPay(trades: Trade[], isUrgent: boolean): TaskGroup {
  // The buyer first decides whether their lender pays.
  const isWithLender = ({ _id }: OrderRow) => !!drawdowns.find(d => d.order === _id && d.contract.buyerDecision === 'PENDING');
  const due = trades.filter(
    ({ order, side }) =>
      side === 'buyer' &&
      order.state === 'confirmed' &&
      !isLogistics(order) &&
      isSoon(partDueDateOf(order) ?? order.paymentDueDate) === isUrgent &&
      payableAmountOf(order) > 0 &&
      !isWithLender(order),
  );
  return {
    title: isUrgent ? 'Payment due' : 'Pay for the order',
    open: due.map(({ order, side, partner }) => {
      const text = isPast(order.paymentDueDate)
        ? 'You should have paid {amount} to {name} for {order} by {day}.'
        : '{name} expects {amount} for {order}.';
      return { description: fillSentence(text, dueValues(order, partner)), path: orderPage(order, side) };
    }),
    many: isUrgent ? '{count} orders are to be paid now or soon.' : '{count} orders are still to be paid.',
    list: 'PaymentsListPage',
  };
}

/** Payments made elsewhere that the other side has recorded, and this one has to confirm. */
export function toCheck(trades: Trade[]): TaskGroup {
  const open = trades.flatMap(({ order, partner }) =>
    paymentsOf(order)
      .filter(
        ({ channel, status, recordedBy }) => isAgreed(order) && channel === 'outside' && status === 'Initiated' && recordedBy === partner,
      )
      .map(payment => ({
        description: fillSentence('{name} has recorded {amount} for {order}.', {
          name: nameOf(partner),
          amount: moneyText(payment.amount, payment.currencyCode),
          order: orderNumberOf(order),
        }),
        path: paymentCheckPage(payment),
      })),
  );
  return { title: 'Payment to check', open, many: '{count} payments wait for your answer.', list: 'OmsMyOrderListPage' };
}

/** The same for payments without an order. */
export function toCheckTransfers(own: string): TaskGroup {
  const open = payments
    .filter(p => p.kind === 'transfer' && p.channel === 'outside' && p.status === 'Initiated' && p.receiver === own && p.recordedBy !== own)
    .map(payment => ({
      description: fillSentence('{name} says that it has paid you {amount}.', {
        name: partyOf(payment, 'payer'),
        amount: moneyText(payment.amount, payment.currencyCode),
      }),
      path: paymentCheckPage(payment),
    }));
  return { title: 'Payment to check', open, many: '{count} payments wait for your answer.', list: 'TransactionListPage' };
}

/** A lender wants to pay this seller, or a buyer has paid online, but the seller has added no bank account. */
export function toAddAccount(trades: Trade[]): TaskGroup {
  const open = trades.flatMap(({ order, side, partner }) => {
    if (side !== 'seller') return [];
    if (isRunning(order) && order.lacksAccount && payableAmountOf(order) > 0)
      return { description: accountRequestText(order), path: ACCOUNT_PAGE };
    const paid = totalOf(paymentsOf(order).filter(isPaidOnline));
    if (!paid || mainAccount(order.seller)) return [];
    const values = { name: nameOf(partner), amount: moneyText(paid, order.currencyCode), order: orderNumberOf(order) };
    const description = fillSentence('{name} has paid {amount} for {order}. Add the bank account to which it goes.', values);
    return { description, path: ACCOUNT_PAGE };
  });
  return {
    title: 'Add your bank account',
    open,
    many: 'Add a bank account to get paid for {count} orders.',
    list: 'MenuPage',
  };
}

/** Payments that are late. The seller can remind the buyer, and for three days raise a dispute. */
export function toRemind(trades: Trade[]): TaskGroup {
  const late = trades.filter(trade => isPaymentLate(trade));
  return {
    title: 'Payment is late',
    open: late.map(({ order, side, partner }) => ({
      description: fillSentence('{name} should have paid {amount} for {order} by {day}.', dueValues(order, partner)),
      path: orderPage(order, side),
    })),
    many: '{count} orders should have been paid to you by now.',
    list: 'OmsMyOrderListPage',
  };
}
const isPaymentLate = ({ order, side }: Trade): boolean =>
  side === 'seller' && order.state === 'confirmed' && !isLogistics(order) && isPast(order.paymentDueDate) && payableAmountOf(order) > 0;

/** Payments that are still to come for goods that have left. */
export function toCollect(trades: Trade[]): TaskGroup {
  const open = trades.filter(trade => {
    const { order, side } = trade;
    const isToCome = side === 'seller' && order.state === 'confirmed' && payableAmountOf(order) > 0;
    return isToCome && hasShippingDocuments(order) && !isPaymentLate(trade);
  });
  return {
    title: 'Payment expected',
    open: open.map(({ order, side, partner }) => ({
      description: fillSentence('{name} still has to pay {amount} for {order}.', dueValues(order, partner)),
      path: orderPage(order, side),
    })),
    many: '{count} orders are still to be paid to you.',
    list: 'OmsMyOrderListPage',
  };
}

/** Payment requests without an order. They stay together, and are urgent as soon as one of them is. */
export function toPayRequests(own: string, isUrgent: boolean): TaskGroup {
  const requests = requestsTo(own);
  const all = requests.some(({ dueDate }) => isSoon(dueDate)) === isUrgent ? requests : [];
  const alone = all.filter(request => !request.order);
  // The wallet's list can also decline requests, and pay several at once.
  const list = walletOf(own) ? 'VirtualAccountDetailPage' : 'MyPaymentRequestListPage';
  return {
    title: 'Payment request',
    // The list that opens also has the requests for orders.
    open: (alone.length > MAX_NAMED ? all : alone).map(request => ({
      description: fillSentence('{name} asks you for {amount}.', {
        name: partyOf(request, 'receiver'),
        amount: moneyText(payableAmountOfRequest(request), request.currencyCode),
      }),
      path: routingURL[list],
    })),
    many: '{count} payment requests wait for you.',
    list,
  };
}

/** Contracts to repay that aren't late, unless a repayment is being booked. */
export function toRepay(own: string, isUrgent: boolean): TaskGroup {
  return {
    title: isUrgent ? 'Repayment due' : 'Repay your lender',
    open: drawdowns
      .filter(d => d.organization === own && isSoon(d.due) === isUrgent && drawdownDebt(d) > 0 && !unbookedRepaymentAmount(d) && !isLate(d))
      .filter(d => !isPaidOutToday(d))
      .map(d => {
        const values = { amount: moneyText(drawdownDebt(d), 'INR'), name: nameOf(d.contract.seller), day: dayText(d.due) };
        const description = fillSentence('You owe {amount} that a lender has paid to {name}. Repay it by {day}.', values);
        return { description, path: repaymentPage(d) };
      }),
    many: isUrgent ? '{count} loans are to be repaid soon.' : '{count} loans are still to be repaid.',
    list: 'LoanRepaymentListPage',
  };
}

/** Trade loans to repay, also late ones. */
export function toRepayLoans(loans: TradeLoanRow[], isUrgent: boolean): TaskGroup {
  const due = loans
    .map(loan => ({ loan, by: dueDateOf(loan)!, owed: loanDebt(loan) }))
    .filter(({ loan, by, owed }) => owed > 0 && !unbookedRepaymentAmount(loan) && isSoon(by) === isUrgent)
    .sort((a, b) => a.by.localeCompare(b.by));
  return {
    title: isUrgent ? 'Repayment due' : 'Repay your lender',
    open: due.map(({ loan, by, owed }) => {
      const text = isPast(by)
        ? 'You should have repaid loan {number} by {day}. You owe {amount}.'
        : 'Loan {number} is to be repaid by {day}. You owe {amount}.';
      const values = { number: loan._id, day: dayText(by), amount: moneyText(owed, loan.currencyCode) };
      return { description: fillSentence(text, values), path: loanPage(loan) };
    }),
    many: isUrgent
      ? '{count} loans for your trades are to be repaid now or soon.'
      : '{count} loans for your trades are still to be repaid.',
    list: 'ZgLoanDashboardPage',
  };
}
