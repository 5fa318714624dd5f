import { roundAmount } from '@app/core/money';
import { drawdowns, drawdownDebt, penaltyOf } from '../credit/drawdowns';
import { costOf, loanDebt, tradeLoans } from '../credit/trade-loans';
import { hasFailed, isRunning, orders } from '../orders/orders';
import { quotes, serviceRequests, statusOfRequest } from '../services/service-requests';
import { type Reason, refuse } from '../world';
import { unpaidAmountOf, hasArrived, isUnderWay, overpaidAmountOf, paidAmountOf, type PaymentRow, payments, totalOf } from './payments';

// Guards against paying a debt twice, since several people may be about to pay it. Each kind of debt has an entry in `DEBTS`.

/** A payment that somebody is about to make, or has made. */
type Claim = Pick<PaymentRow, 'kind' | 'order' | 'repaidLoan' | 'booking' | 'quote' | 'payer' | 'amount' | 'currencyCode'> & {
  _id?: string;
};

interface Debt {
  /** The amount that hasn't arrived yet, including payments in progress. */
  owed(id: string, claim: Claim): number;
  /** The refusal while a payment is in progress. */
  busy: Reason;
}
const BUSY = 'A payment is being processed';
const DEBTS: Partial<Record<PaymentRow['kind'], Debt>> = {
  order: {
    owed: id => {
      const order = orders.need(id);
      return isRunning(order) ? unpaidAmountOf(order) : 0;
    },
    busy: BUSY,
  },
  // Trade loans, and contracts with sellers.
  repayment: {
    owed: id => {
      const [loan, drawdown] = [tradeLoans.get(id), drawdowns.get(id)];
      return loan ? loanDebt(loan) : drawdown ? drawdownDebt(drawdown) : 0;
    },
    busy: 'Your last payment is still being processed. Please try again later',
  },
  // A service request has several quotes, but is booked only once.
  booking: {
    owed: (id, { quote, amount }) => {
      const isOpen = statusOfRequest(serviceRequests.need(id)) === 'Awaiting Response';
      return isOpen && quotes.need(quote).bid_status === 'Open' ? amount : 0;
    },
    busy: 'Your bank is still confirming a payment for this request',
  },
};
const idOf = ({ order, repaidLoan, booking, payer }: Claim): string => order ?? repaidLoan ?? booking ?? payer;

/** Whether two payments are for the same debt. All advances of a business count as one. */
export const isSameDebt = (one: Claim, other: Claim): boolean => one.kind === other.kind && idOf(one) === idOf(other);

/** The reason why this amount of a debt can't be paid now; undefined if it can. */
export function debtObjection(claim: Claim): Reason | undefined {
  const debt = DEBTS[claim.kind];
  const onTheirWay = payments.filter(p => p._id !== claim._id && isSameDebt(p, claim) && isUnderWay(p));
  // An advance is never owed. But a user who doesn't know yet that it arrived would pay it again.
  if (!debt) return onTheirWay.some(p => p.amount === claim.amount) ? BUSY : undefined;
  if (onTheirWay.some(p => p.channel !== 'outside')) return debt.busy;
  // While the seller still has to confirm one part, the rest can be paid.
  const left = roundAmount(debt.owed(idOf(claim), claim) - totalOf(onTheirWay), claim.currencyCode);
  if (claim.amount <= left) return undefined;
  if (onTheirWay.length) return 'An earlier payment must be accepted or rejected first';
  return claim._id ? 'This is paid already, or no longer due. No money was taken from you.' : 'This is more than is due';
}
export function checkDebt(claim: Claim): void {
  const objection = debtObjection(claim);
  if (objection) refuse(objection);
}

/** Money that a business has paid without settling anything: advances, overpayments, and payments for something that was cancelled. */
export function unusedOf(organization: string, currencyCode: string): number {
  const own = payments.filter(p => p.payer === organization && p.currencyCode === currencyCode && hasArrived(p));
  const advances = own.filter(p => p.kind === 'advance');
  const ofOrders = orders
    .filter(o => o.buyer === organization && o.currencyCode === currencyCode)
    .map(order => (hasFailed(order) ? paidAmountOf(order) : overpaidAmountOf(order)));
  const loanIds = new Set(own.flatMap(p => p.repaidLoan ?? []));
  const ofLoans = [...loanIds].map(id => Math.max(0, totalOf(own.filter(p => p.repaidLoan === id)) - costOfLoan(id)));
  // Only the first payment for a booking counts.
  const ofBookings = own.filter(p => !!p.booking && own.find(first => first.booking === p.booking) !== p);
  const all = [totalOf([...advances, ...ofBookings]), ...ofOrders, ...ofLoans];
  return roundAmount(
    all.reduce((sum, amount) => sum + amount, 0),
    currencyCode,
  );
}
function costOfLoan(id: string): number {
  const [loan, drawdown] = [tradeLoans.get(id), drawdowns.get(id)];
  return loan ? costOf(loan) : drawdown ? drawdown.principal + penaltyOf(drawdown) : 0;
}
