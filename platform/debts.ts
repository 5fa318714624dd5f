import { sumText, toCoins } from '@app/core/money';
import { statusOfRequest } from './areas/trade-services';
import { nameOf } from './ledger';
import { drawings, outstandingOf, penaltyOf } from './seeds/drawings';
import { isOff, isRunning, orders } from './seeds/orders';
import { users } from './seeds/people';
import { BY_LENDER, counts, dueOf, isUnderWay, overpaidOf, paidOf, type PaymentRow, payments, totalOf } from './seeds/payments';
import { quotes, serviceRequests } from './seeds/service-requests';
import { costOf, owedOf, tradeLoans } from './seeds/trade-loans';
import { refuse, type World } from './world';

/**
 * A debt is paid once, whoever pays it and whichever way. Several people may be about to: at checkouts that lie open, from a
 * wallet, through a lender. So there is one rule for all kinds of debt, and whoever takes money asks right before it does:
 *
 *   checkDebt(world, payment);   // refuses with what to tell the payer, and nothing has moved
 *
 * The gateway does so when a checkout opens and again when somebody pays there. What is on its way counts against the debt
 * (`isUnderWay`), a checkout that only lies open doesn't. A new kind of debt gets a line in `DEBTS`, and nothing else.
 */
type Claim = Pick<PaymentRow, 'order' | 'loan' | 'booking' | 'quote' | 'payer' | 'user' | 'amount' | 'currencyCode'> &
  Partial<Pick<PaymentRow, '_id' | 'paymentDate'>>;

interface Debt {
  /** What is still to be paid, with what is on its way. */
  owed(world: World, id: string, claim: Claim): number;
  /** Said while money is on its way: nobody knows yet what will be left. */
  busy: string;
}
const DEBTS: Record<'order' | 'loan' | 'booking', Debt> = {
  order: {
    owed: (world, id) => {
      const order = orders(world).need(id);
      return isRunning(order) ? dueOf(world, order) : 0;
    },
    busy: 'A payment is being processed',
  },
  // Loans for a trade and contracts with sellers.
  loan: {
    owed: (world, id) => {
      const [loan, drawing] = [tradeLoans(world).get(id), drawings(world).get(id)];
      return loan ? owedOf(world, loan) : drawing ? outstandingOf(world, drawing) : 0;
    },
    busy: 'Your last payment is being booked. Please try again later',
  },
  // Booked once, whatever the quotes cost.
  booking: {
    owed: (world, id, { quote, amount }) => {
      const isOpen = statusOfRequest(world, serviceRequests(world).need(id)) === 'Awaiting Response';
      return isOpen && quotes(world).need(quote).bid_status === 'Open' ? amount : 0;
    },
    busy: 'Your bank is still confirming a payment for this request',
  },
};
const KINDS = Object.keys(DEBTS) as (keyof typeof DEBTS)[];

/** Whether two payments are for the same thing. Advances of one business are, too. */
export const isSameDebt = (one: Claim, other: Claim): boolean =>
  KINDS.every(kind => one[kind] === other[kind]) && (KINDS.some(kind => !!one[kind]) || one.payer === other.payer);

/** Whether the debt still stands, and this much of it. */
export function checkDebt(world: World, claim: Claim): void {
  const kind = KINDS.find(one => !!claim[one]);
  const others = payments(world).filter(p => p._id !== claim._id && isSameDebt(p, claim));
  if (!kind) {
    // Nobody owes an advance, but whoever hasn't heard yet what became of one would pay it again.
    if (others.some(p => p.way === 'gateway' && isUnderWay(p) && p.amount === claim.amount)) refuse(DEBTS.order.busy);
    return;
  }
  const { owed, busy } = DEBTS[kind];
  const waiting = others.filter(isUnderWay);
  if (waiting.some(p => p.way !== 'outside')) refuse(busy);
  // While the seller has yet to say whether a part has come, the rest can be paid.
  const left = toCoins(owed(world, claim[kind]!, claim) - totalOf(waiting), claim.currencyCode);
  // A part that was paid while this checkout lay open may be the very one that its payer means.
  const isNews = (p: PaymentRow) => (p.way === 'outside' ? Number(p._id) > Number(claim._id) : p.arrivedAt! > claim.paymentDate!);
  const isLate = !!claim._id && others.some(p => (isUnderWay(p) || counts(p)) && isNews(p));
  if (claim.amount <= left && !isLate) return;
  if (waiting.length) refuse('A payment that was recorded before waits for its answer first');
  if (!claim._id) refuse('This is more than is due');
  // It was right when this payment began, so somebody has been quicker.
  const [last] = others.filter(counts).sort((a, b) => (b.arrivedAt ?? '').localeCompare(a.arrivedAt ?? ''));
  if (!last?.arrivedAt) return refuse('This is no longer to be paid. No money was taken from you.');
  const said = last.user && last.user === claim.user ? 'You have paid' : `${whoPaid(world, last)} has paid`;
  if (left <= 0) refuse(`${said} this already. No money was taken from you.`);
  refuse(
    `${said} a part of this already. ${sumText({ amount: left, currency: claim.currencyCode })} is still due. No money was taken from you.`,
  );
}

/** A colleague is named; of everybody else the business is. */
function whoPaid(world: World, payment: PaymentRow): string {
  if (payment.paymentModeName === BY_LENDER) return 'A lender';
  const user = users(world).get(payment.user);
  const name = [user?.first_name, user?.last_name].map(part => part?.[0]?.description).join(' ');
  return name.trim() || nameOf(world, payment, 'payer');
}

/**
 * What a business has paid and nothing needed: in advance, above what was due, or for what has come to nothing. It is kept for
 * the payer, who can use it or ask for it.
 */
export function unusedOf(world: World, organization: string, currencyCode: string): number {
  const own = payments(world).filter(p => p.payer === organization && p.currencyCode === currencyCode && counts(p));
  const advances = own.filter(p => p.way === 'gateway' && !p.drawing && KINDS.every(kind => !p[kind]));
  const ofOrders = orders(world)
    .filter(o => o.buyer === organization && o.currencyCode === currencyCode)
    .map(order => (isOff(order) ? paidOf(world, order) : overpaidOf(world, order)));
  const loans = new Map(own.filter(p => !!p.loan).map(p => [p.loan, costOfLoan(world, p.loan!)]));
  const ofLoans = [...loans].map(([id, cost]) => totalOf(own.filter(p => p.loan === id)) - cost);
  // The first payment has booked.
  const ofBookings = own.filter(p => !!p.booking && own.find(first => first.booking === p.booking) !== p);
  const all = [totalOf([...advances, ...ofBookings]), ...ofOrders, ...ofLoans.map(amount => Math.max(0, amount))];
  return toCoins(
    all.reduce((sum, amount) => sum + amount, 0),
    currencyCode,
  );
}
function costOfLoan(world: World, id: string): number {
  const [loan, drawing] = [tradeLoans(world).get(id), drawings(world).get(id)];
  return loan ? costOf(loan) : drawing ? drawing.principal + penaltyOf(world, drawing) : 0;
}
