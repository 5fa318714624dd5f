import { toCoins } from '@app/core/money';
import { drawings, outstandingOf, penaltyOf } from '../credit/drawings';
import { costOf, owedOf, tradeLoans } from '../credit/trade-loans';
import { isOff, isRunning, orders } from '../orders/orders';
import { quotes, serviceRequests, statusOfRequest } from '../services/service-requests';
import { type Reason, refuse } from '../world';
import { dueOf, hasArrived, isUnderWay, overpaidOf, paidOf, type PaymentRow, payments, totalOf } from './payments';

/**
 * A debt is paid once, though several people may be about to: at open checkouts, from a wallet, through a lender. Whoever takes
 * money asks `checkDebt` right before. A new kind of debt gets an entry in `DEBTS`, and nothing else.
 */
type Claim = Pick<PaymentRow, 'kind' | 'order' | 'loan' | 'booking' | 'quote' | 'payer' | 'amount' | 'currencyCode'> & { _id?: string };

interface Debt {
  /** What hasn't arrived yet, whether or not it is on its way. */
  owed(id: string, claim: Claim): number;
  /** The refusal while money is on its way. */
  busy: Reason;
}
const BUSY = 'A payment is being processed';
const DEBTS: Partial<Record<PaymentRow['kind'], Debt>> = {
  order: {
    owed: id => {
      const order = orders.need(id);
      return isRunning(order) ? dueOf(order) : 0;
    },
    busy: BUSY,
  },
  // Loans for a trade and contracts with sellers.
  loan: {
    owed: id => {
      const [loan, drawing] = [tradeLoans.get(id), drawings.get(id)];
      return loan ? owedOf(loan) : drawing ? outstandingOf(drawing) : 0;
    },
    busy: 'Your last payment is being booked. Please try again later',
  },
  // A request has several quotes, and is booked once.
  booking: {
    owed: (id, { quote, amount }) => {
      const isOpen = statusOfRequest(serviceRequests.need(id)) === 'Awaiting Response';
      return isOpen && quotes.need(quote).bid_status === 'Open' ? amount : 0;
    },
    busy: 'Your bank is still confirming a payment for this request',
  },
};
const idOf = ({ order, loan, booking, payer }: Claim): string => order ?? loan ?? booking ?? payer;

/** Whether two payments are for the same thing. All advances of a business count as one. */
export const isSameDebt = (one: Claim, other: Claim): boolean => one.kind === other.kind && idOf(one) === idOf(other);

/** Why this much of a debt can't be paid now, if it can't. */
export function objectionToPay(claim: Claim): Reason | undefined {
  const debt = DEBTS[claim.kind];
  const onTheirWay = payments.filter(p => p._id !== claim._id && isSameDebt(p, claim) && isUnderWay(p));
  // Nobody owes an advance. But whoever hasn't heard yet that it arrived would pay it again.
  if (!debt) return onTheirWay.some(p => p.amount === claim.amount) ? BUSY : undefined;
  if (onTheirWay.some(p => p.way !== 'outside')) return debt.busy;
  // While the seller has yet to say whether a part has come, the rest can be paid.
  const left = toCoins(debt.owed(idOf(claim), claim) - totalOf(onTheirWay), claim.currencyCode);
  if (claim.amount <= left) return undefined;
  if (onTheirWay.length) return 'A payment that was recorded before waits for its answer first';
  return claim._id ? 'This is paid already, or no longer due. No money was taken from you.' : 'This is more than is due';
}
export function checkDebt(claim: Claim): void {
  const objection = objectionToPay(claim);
  if (objection) refuse(objection);
}

/**
 * What a business has paid and nothing needed: in advance, above what was due, or for what has come to nothing. It is kept for
 * the payer, who can use it or ask for it.
 */
export function unusedOf(organization: string, currencyCode: string): number {
  const own = payments.filter(p => p.payer === organization && p.currencyCode === currencyCode && hasArrived(p));
  const advances = own.filter(p => p.kind === 'advance');
  const ofOrders = orders
    .filter(o => o.buyer === organization && o.currencyCode === currencyCode)
    .map(order => (isOff(order) ? paidOf(order) : overpaidOf(order)));
  const loans = new Map(own.filter(p => !!p.loan).map(p => [p.loan, costOfLoan(p.loan!)]));
  const ofLoans = [...loans].map(([id, cost]) => totalOf(own.filter(p => p.loan === id)) - cost);
  // The first payment for a booking is the one that counts.
  const ofBookings = own.filter(p => !!p.booking && own.find(first => first.booking === p.booking) !== p);
  const all = [totalOf([...advances, ...ofBookings]), ...ofOrders, ...ofLoans.map(amount => Math.max(0, amount))];
  return toCoins(
    all.reduce((sum, amount) => sum + amount, 0),
    currencyCode,
  );
}
function costOfLoan(id: string): number {
  const [loan, drawing] = [tradeLoans.get(id), drawings.get(id)];
  return loan ? costOf(loan) : drawing ? drawing.principal + penaltyOf(drawing) : 0;
}
