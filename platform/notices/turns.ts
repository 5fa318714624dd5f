import type { TurnRecord } from '@app/records/app';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';
import { freightRow } from '@app/zoltra-oms/order-detail/order-freight';
import { connections } from '../businesses/connections';
import { nameOf } from '../businesses/organizations';
import { profileOf, reviewsPage } from '../businesses/profiles';
import { hasReviewed } from '../businesses/reviews';
import { messages } from '../chat/messages';
import { rooms } from '../chat/rooms';
import { drawings, isLate, isPaidOutToday, outstandingOf, repaymentPage } from '../credit/drawings';
import { ACCOUNT_PAGE, accountAsked } from '../credit/guarantee';
import { isPast } from '../credit/lender';
import { dueDateOf, loanPage, owedOf, type TradeLoanRow, tradeLoans } from '../credit/trade-loans';
import { moneyText } from '../lists/currencies';
import { answerPage, answersWhere, isAnswerWanted, type StoredAnswer } from '../market/answers';
import { items } from '../market/items';
import { requirements } from '../market/requirements';
import { mainAccount } from '../money/bank-accounts';
import { openOf, partyOf, stillAsked } from '../money/ledger';
import { requestsTo } from '../money/movements';
import { beingBooked, dueOf, isPaidOnline, payments, paymentsOf, paymentToCheck, totalOf } from '../money/payments';
import {
  isAgreed,
  isLogistics,
  isRunning,
  isToReceive,
  numberOf,
  orderPage,
  type OrderRow,
  orders,
  otherSide,
  type Side,
  sideOf,
} from '../orders/orders';
import { papersAddedTo } from '../orders/shipment-documents';
import { askedFor, freightFor, isPaymentPending, requestPage, serviceRequests, statusOfRequest } from '../services/service-requests';
import { newestFirst, world } from '../world';
import { dayText, say, type Sentence, type Text } from './notice-words';

/** Something that is up to a business now, and the page on which it is done. */
interface Turn {
  title: Sentence;
  description: Text;
  path: string;
  urgency: TurnRecord['urgency'];
}
/** All that is open of one kind. Up to two are named; more than that, or several on one page, are shown as a number and a list. */
interface Kind {
  title: Sentence;
  open: Pick<Turn, 'description' | 'path'>[];
  /** Where several share a page. */
  count?: number;
  many: Sentence;
  list: RouteKey;
}
const FEW = 2;

const DAY = 864e5;
/** Money is urgent from so long before it is due; a trade is reviewed so long after its end. */
const [SOON, FRESH] = [7 * DAY, 30 * DAY];
const isSoon = (due: string | undefined): boolean => !!due && Date.parse(due) < world.now() + SOON;

/**
 * What is up to a business in its trades, the most urgent first. Nothing of it is stored, so what is done disappears by itself.
 * Orders to answer, deliveries and contracts have lists of their own. Only whoever signs for the business repays loans for a trade.
 */
export function turnsOf(own: string, reader?: string): Turn[] {
  const trades = tradesOf(own);
  const mayRepay = !reader || profileOf(own).kycRequestedBy === reader;
  const loans = mayRepay ? tradeLoans.filter(l => l.organization === own && l.loanStatus === 'ACTIVE') : [];
  const answers = answersWhere(a => a.to === own && isAnswerWanted(a));
  const all: Record<Turn['urgency'], Kind[]> = {
    now: [
      toCheck(trades),
      toCheckAlone(own),
      toPay(trades, true),
      toEnd(trades),
      toRemind(trades),
      toRepay(own, true),
      toRepayLoans(loans, true),
      toOrder(answers),
      toBook(own),
      toNameAccount(trades),
      toShip(trades),
      toDecide(answers),
    ],
    open: [toReceive(trades), toQuote(answers, 'requirement'), toQuote(answers, 'item'), toSettle(own), toConnect(own)],
    later: [toPay(trades, false), toRepay(own, false), toRepayLoans(loans, false), toCollect(trades), toClose(trades), toReview(trades)],
  };
  return (['now', 'open', 'later'] as const).flatMap(urgency =>
    all[urgency].flatMap(({ title, open, count = open.length, many, list }) => {
      const isMuch = open.length > FEW || new Set(open.map(({ path }) => path)).size < open.length;
      const shown = isMuch ? [{ description: say(many, { count: String(count) }), path: routingURL[list] }] : open;
      return shown.map(one => ({ title, urgency, ...one }));
    }),
  );
}

// Orders

interface Trade {
  order: OrderRow;
  side: Side;
  partner: string;
}
const tradesOf = (own: string): Trade[] =>
  orders
    .filter(order => [order.buyer, order.seller].includes(own))
    .map(order => ({ order, side: sideOf(order, own), partner: order[otherSide(sideOf(order, own))] }));

const stepAt = (order: OrderRow, ...actions: string[]): string | undefined =>
  order.steps.findLast(({ action }) => actions.includes(action))?.at;

const stillDue = (order: OrderRow, partner: string) => ({
  name: nameOf(partner),
  amount: moneyText(openOf(order), order.currencyCode),
  order: numberOf(order),
  day: order.paymentDueDate ? dayText(order.paymentDueDate) : '',
});

function toPay(trades: Trade[], isUrgent: boolean): Kind {
  // The buyer first decides whether their lender pays.
  const isWithLender = ({ _id }: OrderRow) => !!drawings.find(d => d.order === _id && d.contract.buyer === 'PENDING');
  const due = trades.filter(
    ({ order, side }) =>
      side === 'buyer' &&
      order.state === 'confirmed' &&
      // Payments to carriers aren't recorded here, so it would never count as paid.
      !isLogistics(order) &&
      isSoon(order.paymentDueDate) === isUrgent &&
      openOf(order) > 0 &&
      !isWithLender(order),
  );
  return {
    title: isUrgent ? 'Payment due' : 'Pay for the order',
    open: due.map(({ order, side, partner }) => {
      const text = isPast(order.paymentDueDate)
        ? '{name} expects {amount} for {order} since {day}.'
        : '{name} expects {amount} for {order}.';
      return { description: say(text, stillDue(order, partner)), path: orderPage(order, side) };
    }),
    many: isUrgent ? '{count} orders are to be paid now or soon.' : '{count} orders are still to be paid.',
    list: 'PaymentsListPage',
  };
}

/** A payment made elsewhere that the other side has recorded, and this one has to confirm. */
function toCheck(trades: Trade[]): Kind {
  const open = trades.flatMap(({ order, partner }) =>
    paymentsOf(order)
      .filter(({ way, status, by }) => isAgreed(order) && way === 'outside' && status === 'Initiated' && by === partner)
      .map(payment => ({
        description: say('{name} has recorded {amount} for {order}.', {
          name: nameOf(partner),
          amount: moneyText(payment.amount, payment.currencyCode),
          order: numberOf(order),
        }),
        path: paymentToCheck(payment),
      })),
  );
  return { title: 'Payment to check', open, many: '{count} payments wait for your answer.', list: 'OmsMyOrderListPage' };
}

/** The same for what was paid without an order. */
function toCheckAlone(own: string): Kind {
  const open = payments
    .filter(p => p.kind === 'transfer' && p.way === 'outside' && p.status === 'Initiated' && p.receiver === own && p.by !== own)
    .map(payment => ({
      description: say('{name} says that it has paid you {amount}.', {
        name: partyOf(payment, 'payer'),
        amount: moneyText(payment.amount, payment.currencyCode),
      }),
      path: paymentToCheck(payment),
    }));
  return { title: 'Payment to check', open, many: '{count} payments wait for your answer.', list: 'TransactionListPage' };
}

/** The other side asks to close an order. */
function toEnd(trades: Trade[]): Kind {
  const asked = trades.filter(({ order, side }) => order.state === 'closing' && order.closureBy !== side && !isLogistics(order));
  return {
    title: 'Close the order or keep it open',
    open: asked.map(({ order, side, partner }) => ({
      description: say('{name} asks to close {order}.', { name: nameOf(partner), order: numberOf(order) }),
      path: orderPage(order, side),
    })),
    many: '{count} orders are to be closed or kept open.',
    list: 'PendingTasksPage',
  };
}

/** A lender wants to pay this seller, or a buyer has paid online, and the seller has named no account. */
function toNameAccount(trades: Trade[]): Kind {
  const open = trades.flatMap(({ order, side, partner }) => {
    if (side !== 'seller') return [];
    if (isRunning(order) && order.lacksAccount && openOf(order) > 0) return { description: accountAsked(order), path: ACCOUNT_PAGE };
    const paid = totalOf(paymentsOf(order).filter(isPaidOnline));
    if (!paid || mainAccount(order.seller)) return [];
    const values = { name: nameOf(partner), amount: moneyText(paid, order.currencyCode), order: numberOf(order) };
    const description = say('{name} has paid {amount} for {order}. Add the bank account to which it goes.', values);
    return { description, path: ACCOUNT_PAGE };
  });
  return {
    title: 'Add your bank account',
    open,
    many: '{count} orders are paid to you once you have named an account.',
    list: 'MenuPage',
  };
}

/** An invoice is written before the goods go; any other paper of the seller goes with them. */
const hasPapers = (order: OrderRow): boolean =>
  papersAddedTo(order).some(({ by, documentType }) => by === order.seller && documentType !== 'Commercial invoice');

/** Money that should have come by now. The seller can remind the buyer, and for three days raise a dispute. */
function toRemind(trades: Trade[]): Kind {
  const late = trades.filter(trade => isLateToCome(trade));
  return {
    title: 'Payment is late',
    open: late.map(({ order, side, partner }) => ({
      description: say('{name} was to pay {amount} for {order} by {day}.', stillDue(order, partner)),
      path: orderPage(order, side),
    })),
    many: '{count} orders should have been paid to you by now.',
    list: 'OmsMyOrderListPage',
  };
}
const isLateToCome = ({ order, side }: Trade): boolean =>
  side === 'seller' && order.state === 'confirmed' && !isLogistics(order) && isPast(order.paymentDueDate) && openOf(order) > 0;

/** The goods have gone, and money is still to come. */
function toCollect(trades: Trade[]): Kind {
  const open = trades.filter(trade => {
    const { order, side } = trade;
    const isToCome = side === 'seller' && order.state === 'confirmed' && openOf(order) > 0;
    return isToCome && hasPapers(order) && !isLateToCome(trade);
  });
  return {
    title: 'Money to come',
    open: open.map(({ order, side, partner }) => ({
      description: say('{name} has still to pay {amount} for {order}.', stillDue(order, partner)),
      path: orderPage(order, side),
    })),
    many: '{count} orders are still to be paid to you.',
    list: 'OmsMyOrderListPage',
  };
}

/**
 * Goods that aren't on their way yet. One side asks for freight, as the incoterm says; the seller gets the goods ready. They count
 * as gone once the seller has added papers.
 */
function toShip(trades: Trade[]): Kind {
  const open = trades.flatMap(({ order, side, partner }) => {
    if (order.state !== 'confirmed' || isLogistics(order) || hasPapers(order) || stepAt(order, 'arrived', 'delivered')) return [];
    const known = { freight: freightFor(order, side), steps: order.steps, shipping_details: order.form?.shipping_details };
    const row = freightRow(known, side === 'buyer' ? 'purchase' : 'sale', true);
    const isReady = known.freight?.request_status === 'Booked' || !row;
    if (isReady ? side === 'buyer' : row?.request) return [];
    const ask =
      side === 'buyer'
        ? 'Ask for freight quotes: {order} with {name}'
        : 'Ask for freight quotes, or ship it yourself and add its papers: {order} with {name}';
    const todo = isReady ? 'Get it ready, and add its papers: {order} with {name}' : ask;
    const path = orderPage(order, side) + (isReady ? '?tab=documents' : '');
    return [{ description: say(todo, { order: numberOf(order), name: nameOf(partner) }), path }];
  });
  return { title: 'Ship the goods', open, many: '{count} orders are to be shipped.', list: 'OmsMyOrderListPage' };
}

/** The goods should be there, and no carrier has announced them: only the buyer can say whether they are. */
function toReceive(trades: Trade[]): Kind {
  const open = trades.flatMap(({ order, side, partner }) => {
    const arrival = order.form?.shipping_details?.expected_date_of_arrival ?? undefined;
    const isAwaited = side === 'buyer' && order.state === 'confirmed' && order.deliveryPending === undefined && isToReceive(order);
    if (!isAwaited || !isPast(arrival)) return [];
    const values = { name: nameOf(partner), order: numberOf(order), day: dayText(arrival!) };
    const description = say('{name} was to deliver {order} by {day}. Confirm it once you have the goods.', values);
    return [{ description, path: orderPage(order, side) }];
  });
  return { title: 'Have the goods arrived?', open, many: '{count} orders should have arrived by now.', list: 'OmsMyOrderListPage' };
}

const LATER = ['changed', 'unchanged', 'debited'];
/** Paid, received and undisputed. Whoever has kept such an order open isn't asked again. */
function toClose(trades: Trade[]): Kind {
  const isDone = ({ order }: Trade) =>
    order.state === 'confirmed' &&
    !order.dispute &&
    !isLogistics(order) &&
    order.steps.findLast(({ action }) => !LATER.includes(action))?.action === 'delivered' &&
    dueOf(order) <= 0;
  return {
    title: 'Close the order',
    open: trades.filter(isDone).map(({ order, side, partner }) => ({
      description: say('{order} with {name} is paid, and the goods are there.', { order: numberOf(order), name: nameOf(partner) }),
      path: orderPage(order, side),
    })),
    many: '{count} orders are paid, and the goods are there.',
    list: 'OmsMyOrderListPage',
  };
}

/** The buyer reviews once the goods are there, the seller once they are also paid, and both once the order is closed. */
function isToReview({ order, side, partner }: Trade): boolean {
  const end = stepAt(order, 'closed') ?? (side === 'seller' && dueOf(order) > 0 ? undefined : stepAt(order, 'delivered'));
  const isFresh = !!end && Date.parse(end) > world.now() - FRESH;
  return isFresh && !isLogistics(order) && !hasReviewed(order[side], partner);
}
const toReview = (trades: Trade[]): Kind => ({
  title: 'Write a review',
  open: [...new Set(trades.filter(trade => isToReview(trade)).map(({ partner }) => partner))].map(partner => ({
    description: say('How was your trade with {name}?', { name: nameOf(partner) }),
    path: reviewsPage(partner),
  })),
  many: '{count} partners have no review from you yet.',
  list: 'OmsMyOrderListPage',
});

/** Money that somebody has asked for without an order. */
function toSettle(own: string): Kind {
  const all = requestsTo(own);
  const alone = all.filter(request => !request.order);
  return {
    title: 'Payment request',
    // Their list has those for orders, too.
    open: (alone.length > FEW ? all : alone).map(request => ({
      description: say('{name} asks you for {amount}.', {
        name: partyOf(request, 'receiver'),
        amount: moneyText(stillAsked(request), request.currencyCode),
      }),
      path: routingURL.MyPaymentRequestListPage,
    })),
    many: '{count} payment requests wait for you.',
    list: 'MyPaymentRequestListPage',
  };
}

/** Contracts to repay, unless a repayment is being booked. Those that are late stand in the list of contracts on the home. */
function toRepay(own: string, isUrgent: boolean): Kind {
  return {
    title: isUrgent ? 'Repayment due' : 'Repay your lender',
    open: drawings
      .filter(d => d.organization === own && isSoon(d.due) === isUrgent && outstandingOf(d) > 0 && !beingBooked(d) && !isLate(d))
      .filter(d => !isPaidOutToday(d))
      .map(d => {
        const values = { amount: moneyText(outstandingOf(d), 'INR'), name: nameOf(d.contract.seller), day: dayText(d.due) };
        const description = say('You owe {amount} that a lender has paid to {name}. Repay it by {day}.', values);
        return { description, path: repaymentPage(d) };
      }),
    many: isUrgent ? '{count} loans are to be repaid soon.' : '{count} loans are still to be repaid.',
    list: 'LoanRepaymentListPage',
  };
}

/** Loans for a trade, also those that are late. */
function toRepayLoans(loans: TradeLoanRow[], isUrgent: boolean): Kind {
  const due = loans
    .map(loan => ({ loan, by: dueDateOf(loan)!, owed: owedOf(loan) }))
    .filter(({ loan, by, owed }) => owed > 0 && !beingBooked(loan) && isSoon(by) === isUrgent)
    .sort((a, b) => a.by.localeCompare(b.by));
  return {
    title: isUrgent ? 'Repayment due' : 'Repay your lender',
    open: due.map(({ loan, by, owed }) => {
      const text = isPast(by)
        ? 'Loan {number} was to be repaid by {day}. You owe {amount}.'
        : 'Loan {number} is to be repaid by {day}. You owe {amount}.';
      const values = { number: loan._id, day: dayText(by), amount: moneyText(owed, loan.currencyCode) };
      return { description: say(text, values), path: loanPage(loan) };
    }),
    many: isUrgent
      ? '{count} loans for your trades are to be repaid now or soon.'
      : '{count} loans for your trades are still to be repaid.',
    list: 'ZgLoanDashboardPage',
  };
}

// Proposals, quotations and enquiries

/** Several answers to one requirement share a page, and are named once. */
function answersAs(answers: StoredAnswer[], text: (values: { name: string; goods: string }, answer: StoredAnswer) => Text) {
  const goodsOf = ({ source }: StoredAnswer) => requirements.get(source)?.title ?? items.need(source).item_name;
  const all = answers.map(a => ({
    description: text({ name: nameOf(a.organization), goods: goodsOf(a) }, a),
    path: answerPage(a),
  }));
  return { open: all.filter((one, i) => all.findIndex(({ path }) => path === one.path) === i), count: all.length };
}
/** Both have agreed on an order that the seller has sent later. */
const isTakenUp = ({ organization, to, created_at }: StoredAnswer): boolean =>
  !!orders.find(
    o => o.by === 'seller' && o.seller === organization && o.buyer === to && !o.answer && isAgreed(o) && o.createdAt > created_at,
  );
const toOrder = (answers: StoredAnswer[]): Kind => ({
  title: 'Place your order',
  ...answersAs(
    answers.filter(a => a.status === 'Accepted' && !isTakenUp(a)),
    (values, { _id }) => {
      const last = orders.filter(o => o.answer?._id === _id).at(-1);
      return last?.state === 'rejected'
        ? say('{name} has rejected {order}. Their proposal for {goods} still holds.', { ...values, order: numberOf(last) })
        : say('You have accepted the proposal of {name} for {goods}.', values);
    },
  ),
  many: '{count} proposals that you have accepted can be ordered.',
  list: 'MyRequirementsListPage',
});
/** Not answered yet, and still valid. */
const isOpen = ({ status, valid_until }: StoredAnswer): boolean => status === 'Open' && !isPast(valid_until ?? undefined);
function toDecide(answers: StoredAnswer[]): Kind {
  const isTaken = ({ source, source_kind }: StoredAnswer) =>
    source_kind === 'requirement' && answers.some(a => a.source === source && ['Accepted', 'Ordered'].includes(a.status));
  return {
    title: 'Decide on a proposal',
    ...answersAs(
      answers.filter(a => isOpen(a) && a.kind !== 'enquiry' && !isTaken(a)),
      values => say('{name} has sent you a proposal for {goods}.', values),
    ),
    many: '{count} proposals wait for your decision.',
    list: 'MyRequirementsListPage',
  };
}
/** An enquiry about a product was answered in the chat. */
function isTalkedOver({ source_kind, organization, to, created_at }: StoredAnswer): boolean {
  const room = source_kind === 'item' && rooms.find(r => [organization, to].every(one => r.organizations.includes(one)));
  return !!room && !!messages.find(m => m.room === room._id && m.organization === to && m.created_at > created_at);
}
const toQuote = (answers: StoredAnswer[], about: StoredAnswer['source_kind']): Kind => ({
  title: 'Answer an enquiry',
  ...answersAs(
    answers.filter(a => isOpen(a) && a.kind === 'enquiry' && a.source_kind === about && !isTalkedOver(a)),
    values => say('{name} asks about {goods}.', values),
  ),
  many: '{count} enquiries wait for your answer.',
  list: about === 'item' ? 'EnquiryReceivedProductsListPage' : 'MyRequirementsListPage',
});

// Services and partners

const toBook = (own: string): Kind => ({
  title: 'Choose a quote',
  open: serviceRequests
    .filter(r => r.organization === own && statusOfRequest(r) === 'Awaiting Response' && !isPaymentPending(r._id))
    .sort(newestFirst)
    .map(r => ({ description: say('Quotes have come for: {service}', { service: askedFor(r) }), path: requestPage(r) })),
  many: '{count} requests have quotes to choose from.',
  list: 'MyServiceListPage',
});
const toConnect = (own: string): Kind => ({
  title: 'Connection request',
  open: connections
    .filter(c => c.to === own && c.status === 'Pending')
    .map(c => ({ description: say('{name} would like to connect.', { name: nameOf(c.from) }), path: routingURL.ManageMyNetworkPage })),
  many: '{count} businesses would like to connect.',
  list: 'ManageMyNetworkPage',
});
