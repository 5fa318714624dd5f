import { sumText, toCoins } from '@app/core/money';
import { isSameShipment } from '@app/vemo/service-form/asked-for';
import { statusOfRequest } from './areas/trade-services';
import { nameOf, openOf } from './ledger';
import { drawings, outstandingOf, penaltyOf } from './seeds/drawings';
import { isOff, isRunning, type OrderRow, orders } from './seeds/orders';
import { colleagueName, users } from './seeds/people';
import { BY_LENDER, counts, dueOf, isUnderWay, overpaidOf, paidOf, type PaymentRow, payments, paymentsOf, totalOf } from './seeds/payments';
import { quotes, serviceRequests } from './seeds/service-requests';
import { costOf, owedOf, tradeLoans } from './seeds/trade-loans';
import { Refusal, refuse, type World } from './world';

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
const UNANSWERED = 'A payment that was recorded before waits for its answer first';
const KINDS = Object.keys(DEBTS) as (keyof typeof DEBTS)[];

/** Whether two payments are for the same thing. Advances of one business are, too. */
export const isSameDebt = (one: Claim, other: Claim): boolean =>
  KINDS.every(kind => one[kind] === other[kind]) && (KINDS.some(kind => !!one[kind]) || one.payer === other.payer);

/**
 * Each payment is news that its receiver reads before they can do anything else: nobody keeps them busy with a paisa at a time. Only the last bit
 * of what is owed may be less than 1.
 */
export function checkLeast(amount: number, owed: readonly number[]): void {
  if (amount < 1 && !owed.includes(amount)) refuse('Please enter an amount of at least 1');
}

/** Its payer has paid it elsewhere, and its receiver has yet to say so: whatever they say, the rest is owed. */
const isRecorded = (p: PaymentRow): boolean => isUnderWay(p) && p.way === 'outside' && p.by === p.payer;
/** What of an order can be paid now: nothing while nobody knows what will be left. */
export const payableOf = (world: World, order: OrderRow): number =>
  paymentsOf(world, order).filter(isUnderWay).every(isRecorded) ? openOf(world, order._id) : 0;

/**
 * What of these a payer says to have paid elsewhere, and its receiver has not found. Several transfers may be denied one after the other; whoever
 * writes one down again, with a proof, means the same money. So does whoever writes down more together than is due. One alone counts also where
 * a part of its debt has been paid since, unless as much has come by now.
 */
export function deniedAmong(recorded: readonly PaymentRow[], due: number): number {
  const hasComeSince = ({ amount, deniedAt = 0 }: PaymentRow) =>
    totalOf(recorded.filter(p => (counts(p) || isUnderWay(p)) && (p.writtenAt ?? 0) > deniedAt)) >= amount;
  let denied: PaymentRow[] = [];
  for (const payment of recorded.filter(p => p.way === 'outside' && (p.by === p.payer || p.takenBack === 'accepted'))) {
    const before = denied.find(({ amount, deniedAt = 0 }) => amount === payment.amount && deniedAt < (payment.writtenAt ?? 0));
    denied = denied.filter(other => other !== before);
    if (payment.status === 'Rejected') denied.push(payment);
  }
  return denied
    .sort((a, b) => b.amount - a.amount)
    .reduce((sum, payment) => {
      const more = totalOf([{ ...payment, amount: sum }, payment]);
      return more <= due || (!sum && due > 0 && !hasComeSince(payment)) ? more : sum;
    }, 0);
}
/** The bank may only have been slow: a colleague who reads nothing of it would pay that once more, also where the rest was paid before that. */
export const deniedOf = (world: World, order: OrderRow): number => deniedAmong(paymentsOf(world, order), dueOf(world, order));

const MONTH = 30 * 864e5;
/** Of what was paid elsewhere only the day is known, and when somebody has written it down. */
const lastHeardOf = (p: PaymentRow): number => Math.max(Date.parse(p.paymentDate), p.writtenAt ?? 0);
/**
 * What a buyer has paid the seller of an order without naming any, since it was made or in the month before: be it an advance, or a deposit that the
 * seller has asked for in the wallet. It lowers no due, so that a colleague would pay that part once more.
 */
export function unnamedOf(world: World, { buyer, seller, currencyCode, createdAt }: OrderRow): number {
  const since = Date.parse(createdAt) - MONTH;
  const isSince = (p: PaymentRow) => lastHeardOf(p) > since;
  const unnamed = payments(world).filter(
    p => p.payer === buyer && p.receiver === seller && p.currencyCode === currencyCode && !p.order && isSince(p),
  );
  // A seller who doesn't answer, or denies it, may have it all the same.
  const denied = deniedAmong(unnamed, Infinity);
  return totalOf([...unnamed.filter(p => counts(p) || isUnderWay(p)), { amount: denied, currencyCode }]);
}

/**
 * What a business has paid another one lately, whatever for. A contract or a request that names no order may be for the same goods: in the last
 * month, or since that was asked for.
 */
export function paidLately(
  world: World,
  { _id, payer, receiver, currencyCode }: Pick<PaymentRow, 'payer' | 'receiver' | 'currencyCode'> & Partial<PaymentRow>,
  since = world.now() - MONTH,
): number {
  return totalOf(
    payments(world).filter(
      p =>
        [p.payer, p.receiver, p.currencyCode].join() === [payer, receiver, currencyCode].join() &&
        lastHeardOf(p) > since &&
        // What was paid of the request itself it no longer asks for.
        !(_id && p.request === _id) &&
        (counts(p) || isUnderWay(p)),
    ),
  );
}

/** Whether the debt still stands, and this much of it. */
export function checkDebt(world: World, claim: Claim): void {
  const kind = KINDS.find(one => !!claim[one]);
  const others = payments(world).filter(p => p._id !== claim._id && isSameDebt(p, claim));
  // What was on record before is no news when its receiver says yes to it.
  const knownAt = (p: PaymentRow) => (p.way === 'outside' ? (p.writtenAt ?? 0) : Date.parse(p.arrivedAt ?? ''));
  const isSince = (p: PaymentRow) => !!claim._id && (counts(p) || isRecorded(p)) && knownAt(p) > Date.parse(claim.paymentDate!);
  const who = (p: PaymentRow) => (p.user && p.user === claim.user ? 'You have paid' : `${whoPaid(world, p)} has paid`);
  if (!kind) {
    // Nobody owes an advance, but whoever hasn't heard yet what became of one would pay it again.
    const same = others.filter(p => p.way === 'gateway' && p.amount === claim.amount);
    if (same.some(isUnderWay)) refuse(DEBTS.order.busy);
    const paid = same.find(isSince);
    if (paid) refuse(`${who(paid)} this already. No money was taken from you.`);
    return;
  }
  const { owed, busy } = DEBTS[kind];
  const twin = payments(world).find(p => isTwin(world, p, claim));
  if (twin) refuse(`${who(twin)} this already. No money was taken from you.`);
  const recorded = others.filter(isRecorded);
  const waiting = others.filter(p => isUnderWay(p) && !isRecorded(p));
  if (waiting.some(p => p.way === 'outside')) refuse(UNANSWERED);
  if (waiting.length) refuse(busy);
  const left = toCoins(owed(world, claim[kind]!, claim) - totalOf(recorded), claim.currencyCode);
  // A part that was paid while this checkout lay open may be the very one that its payer means.
  if (claim.amount <= left && !others.some(isSince)) return;
  if (recorded.length && !others.some(p => counts(p) && isSince(p))) refuse(UNANSWERED);
  if (!claim._id) refuse('This is more than is due');
  // It was right when this payment began, so somebody has been quicker, or has closed the order though it isn't paid.
  const [last] = others.filter(p => counts(p) && isSince(p)).sort((a, b) => (b.arrivedAt ?? '').localeCompare(a.arrivedAt ?? ''));
  const rest = sumText({ amount: left, currency: claim.currencyCode });
  if (!last?.arrivedAt)
    return refuse(`${left > 0 ? `Only ${rest} is still to be paid.` : 'This is no longer to be paid.'} No money was taken from you.`);
  const said = who(last);
  if (left <= 0) refuse(`${said} this already. No money was taken from you.`);
  refuse(`${said} a part of this already. ${rest} is still due. No money was taken from you.`);
}

/**
 * Two colleagues may have asked for the same service for the same goods, each on their own. Whoever accepts a quote is told so, but not whoever
 * had this checkout before them already when the other one paid.
 */
function isTwin(world: World, payment: PaymentRow, claim: Claim): boolean {
  const isLater = !!claim._id && !!payment.taken && payment.paymentDate > claim.paymentDate!;
  if (!isLater || !claim.booking || !payment.booking || payment.booking === claim.booking || payment.payer !== claim.payer) return false;
  const [one, other] = [payment, claim].map(({ booking }) => serviceRequests(world).need(booking));
  // The same goods may go twice, for two orders.
  const isOfOther = !!one.order && !!other.order && one.order !== other.order;
  return !isOfOther && one.navigation === other.navigation && isSameShipment(one, other);
}

/** Money from a wallet or into it: nobody owes it, so that only its users know whether it is to move again. */
type Going = Pick<PaymentRow, 'payer' | 'receiver' | 'amount'> & Partial<PaymentRow>;
/**
 * Whoever sends as much the same way once more has been asked by the app whether they mean it, for all that had moved by then. Of what
 * has moved since, in another window or by a colleague, they know nothing.
 */
export function checkAlike(world: World, going: readonly Going[], readAt: number): void {
  const isAlike = (p: PaymentRow, one: Going) =>
    p._id !== one._id &&
    (['payer', 'receiver', 'account', 'amount'] as const).every(what => p[what] === one[what]) &&
    // Whoever adds money does so from any account.
    (!one.payer || p.outsider?.name === one.outsider?.name) &&
    (!p.order || !one.order || p.order === one.order);
  // A withdrawal can be read of as soon as it has left, as can what was paid elsewhere or at the gateway; everything else once it has arrived.
  const movedAt = (p: PaymentRow) =>
    p.account || p.way === 'outside' ? (p.writtenAt ?? 0) : Date.parse(p.taken ? p.paymentDate : (p.arrivedAt ?? ''));
  // What a request asks for may just have been paid as an invoice. Wallets have rupees only.
  const isNews = (p: PaymentRow) => p.currencyCode === 'INR' && !['Failed', 'Rejected'].includes(p.status) && movedAt(p) > readAt;
  if (payments(world).find(p => isNews(p) && going.some(one => isAlike(p, one))))
    throw new Refusal(409, 'The same amount has just moved the same way. Please look at your transactions');
}

/** A colleague is named; of everybody else the business is. */
function whoPaid(world: World, payment: PaymentRow): string {
  if (payment.paymentModeName === BY_LENDER) return 'A lender';
  const user = users(world).get(payment.user);
  return user ? colleagueName(user) : nameOf(world, payment, 'payer');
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
