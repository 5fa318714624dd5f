import type { TaskRecord } from '@app/records/app';
import { type RouteKey, routingURL } from '@app/services/routing-navigation.modal';
import { freightRow } from '@app/zoltra-oms/order-detail/order-freight';
import { connections } from '../businesses/connections';
import { nameOf } from '../businesses/organizations';
import { profileOf, reviewsPage } from '../businesses/profiles';
import { hasReviewed } from '../businesses/reviews';
import { messages } from '../chat/messages';
import { rooms } from '../chat/rooms';
import { drawdowns, isLate, isPaidOutToday, drawdownDebt, repaymentPage } from '../credit/drawdowns';
import { ACCOUNT_PAGE, accountRequestText } from '../credit/guarantee';
import { isPast } from '../credit/lender';
import { dueDateOf, loanPage, loanDebt, type TradeLoanRow, tradeLoans } from '../credit/trade-loans';
import { moneyText } from '../lists/currencies';
import { answerPage, answersWhere, isSourceOpen, type AnswerRow } from '../market/answers';
import { items } from '../market/items';
import { requirements } from '../market/requirements';
import { mainAccount } from '../money/bank-accounts';
import { payableAmountOf, partyOf, payableAmountOfRequest } from '../money/ledger';
import { requestsTo } from '../money/movements';
import { unbookedRepaymentAmount, unpaidAmountOf, isPaidOnline, payments, paymentsOf, paymentCheckPage, totalOf } from '../money/payments';
import {
  isAgreed,
  isLogistics,
  isRunning,
  canConfirmDelivery,
  numberOf,
  orderPage,
  type OrderRow,
  orders,
  otherSide,
  type Side,
  sideOf,
} from '../orders/orders';
import { addedDocumentsOf } from '../orders/shipment-documents';
import { serviceText, freightFor, isPaymentPending, requestPage, serviceRequests, statusOfRequest } from '../services/service-requests';
import { newestFirst, world } from '../world';
import { dayText, fillSentence, type Sentence, type Text } from './notice-words';

/** A task of a business, and the page on which it is done. */
interface Task {
  title: Sentence;
  description: Text;
  path: string;
  urgency: TaskRecord['urgency'];
}
/** All open tasks of one kind. Up to two are named one by one. More than that, or several on one page, become a number and a list. */
interface TaskGroup {
  title: Sentence;
  open: Pick<Task, 'description' | 'path'>[];
  /** The number of tasks, if several share a page. */
  count?: number;
  many: Sentence;
  list: RouteKey;
}
const MAX_NAMED = 2;

const DAY = 864e5;
/** How long before its due day a payment becomes urgent. */
const URGENT_TIME = 7 * DAY;
/** How long after its end a trade can be reviewed. */
const REVIEW_TIME = 30 * DAY;
const isSoon = (due: string | undefined): boolean => !!due && Date.parse(due) < world.now() + URGENT_TIME;

/**
 * The tasks of a business in its trades, the most urgent first. They are worked out each time, so finished ones disappear by themselves.
 * Orders to accept, announced deliveries and contracts to decide on are listed elsewhere.
 */
export function tasksOf(own: string, reader?: string): Task[] {
  const trades = tradesOf(own);
  const canRepay = !reader || profileOf(own).kycRequestedBy === reader;
  const loans = canRepay ? tradeLoans.filter(l => l.organization === own && l.loanStatus === 'ACTIVE') : [];
  const answers = answersWhere(a => a.to === own && isSourceOpen(a));
  const all: Record<Task['urgency'], TaskGroup[]> = {
    now: [
      toCheck(trades),
      toCheckTransfers(own),
      toPay(trades, true),
      toAnswerClosure(trades),
      toRemind(trades),
      toRepay(own, true),
      toRepayLoans(loans, true),
      toOrder(answers),
      toBook(own),
      toAddAccount(trades),
      toShip(trades),
      toDecide(answers, 'proposal'),
      toDecide(answers, 'quotation'),
    ],
    open: [toReceive(trades), toQuote(answers, 'requirement'), toQuote(answers, 'item'), toPayRequests(own), toConnect(own)],
    later: [toPay(trades, false), toRepay(own, false), toRepayLoans(loans, false), toCollect(trades), toClose(trades), toReview(trades)],
  };
  return (['now', 'open', 'later'] as const).flatMap(urgency =>
    all[urgency].flatMap(({ title, open, count = open.length, many, list }) => {
      const isGrouped = open.length > MAX_NAMED || new Set(open.map(({ path }) => path)).size < open.length;
      const shown = isGrouped ? [{ description: fillSentence(many, { count: String(count) }), path: routingURL[list] }] : open;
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

const stepTime = (order: OrderRow, ...actions: string[]): string | undefined =>
  order.steps.findLast(({ action }) => actions.includes(action))?.at;

const dueValues = (order: OrderRow, partner: string) => ({
  name: nameOf(partner),
  amount: moneyText(payableAmountOf(order), order.currencyCode),
  order: numberOf(order),
  day: order.paymentDueDate ? dayText(order.paymentDueDate) : '',
});

/** Orders that the buyer still has to pay: the urgent ones, or all others. */
function toPay(trades: Trade[], isUrgent: boolean): TaskGroup {
  // The buyer first decides whether their lender pays.
  const isWithLender = ({ _id }: OrderRow) => !!drawdowns.find(d => d.order === _id && d.contract.buyerDecision === 'PENDING');
  const due = trades.filter(
    ({ order, side }) =>
      side === 'buyer' &&
      order.state === 'confirmed' &&
      !isLogistics(order) &&
      isSoon(order.paymentDueDate) === isUrgent &&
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
function toCheck(trades: Trade[]): TaskGroup {
  const open = trades.flatMap(({ order, partner }) =>
    paymentsOf(order)
      .filter(
        ({ channel, status, recordedBy }) => isAgreed(order) && channel === 'outside' && status === 'Initiated' && recordedBy === partner,
      )
      .map(payment => ({
        description: fillSentence('{name} has recorded {amount} for {order}.', {
          name: nameOf(partner),
          amount: moneyText(payment.amount, payment.currencyCode),
          order: numberOf(order),
        }),
        path: paymentCheckPage(payment),
      })),
  );
  return { title: 'Payment to check', open, many: '{count} payments wait for your answer.', list: 'OmsMyOrderListPage' };
}

/** The same for payments without an order. */
function toCheckTransfers(own: string): TaskGroup {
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

/** Orders that the other side asks to close. */
function toAnswerClosure(trades: Trade[]): TaskGroup {
  const asked = trades.filter(({ order, side }) => order.state === 'closing' && order.closureBy !== side && !isLogistics(order));
  return {
    title: 'Close the order or keep it open',
    open: asked.map(({ order, side, partner }) => ({
      description: fillSentence('{name} asks to close {order}.', { name: nameOf(partner), order: numberOf(order) }),
      path: orderPage(order, side),
    })),
    many: 'Decide whether to close {count} orders or keep them open.',
    list: 'PendingTasksPage',
  };
}

/** A lender wants to pay this seller, or a buyer has paid online, but the seller has added no bank account. */
function toAddAccount(trades: Trade[]): TaskGroup {
  const open = trades.flatMap(({ order, side, partner }) => {
    if (side !== 'seller') return [];
    if (isRunning(order) && order.lacksAccount && payableAmountOf(order) > 0)
      return { description: accountRequestText(order), path: ACCOUNT_PAGE };
    const paid = totalOf(paymentsOf(order).filter(isPaidOnline));
    if (!paid || mainAccount(order.seller)) return [];
    const values = { name: nameOf(partner), amount: moneyText(paid, order.currencyCode), order: numberOf(order) };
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

/** Whether the seller has added shipping documents. An invoice doesn't count, since it is written before the goods leave. */
const hasShippingDocuments = (order: OrderRow): boolean =>
  addedDocumentsOf(order).some(({ by, documentType }) => by === order.seller && documentType !== 'Commercial invoice');

/** Payments that are late. The seller can remind the buyer, and for three days raise a dispute. */
function toRemind(trades: Trade[]): TaskGroup {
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
function toCollect(trades: Trade[]): TaskGroup {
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

/**
 * Goods that haven't left yet. The incoterm decides which side books the freight; the seller gets the goods ready. They count as gone once
 * the seller has added shipping documents.
 */
function toShip(trades: Trade[]): TaskGroup {
  const open = trades.flatMap(({ order, side, partner }) => {
    if (order.state !== 'confirmed' || isLogistics(order) || hasShippingDocuments(order) || stepTime(order, 'arrived', 'delivered'))
      return [];
    const freight = freightFor(order, side);
    const shown = { freight, steps: order.steps, shipping_details: order.form?.shipping_details };
    // This row of the order's page books the freight. The side that doesn't book it has no such row.
    const row = freightRow(shown, side === 'buyer' ? 'purchase' : 'sale', true);
    const values = { order: numberOf(order), name: nameOf(partner) };
    if (!row || freight?.request_status === 'Booked') {
      if (side === 'buyer') return [];
      const description = fillSentence('Get it ready, and add its papers: {order} with {name}', values);
      return [{ description, path: `${orderPage(order, side)}?tab=documents` }];
    }
    // Quotes have been asked for already.
    if (row.requestId) return [];
    const text =
      side === 'buyer'
        ? 'Ask for freight quotes: {order} with {name}'
        : 'Ask for freight quotes, or ship it yourself and add its papers: {order} with {name}';
    return [{ description: fillSentence(text, values), path: orderPage(order, side) }];
  });
  return { title: 'Ship the goods', open, many: '{count} orders are to be shipped.', list: 'OmsMyOrderListPage' };
}

/** Goods that should have arrived, but that no carrier has announced: only the buyer can say whether they have. */
function toReceive(trades: Trade[]): TaskGroup {
  const open = trades.flatMap(({ order, side, partner }) => {
    const arrival = order.form?.shipping_details?.expected_date_of_arrival ?? undefined;
    const isAwaited = side === 'buyer' && order.state === 'confirmed' && order.deliveryPending === undefined && canConfirmDelivery(order);
    if (!isAwaited || !isPast(arrival)) return [];
    const values = { name: nameOf(partner), order: numberOf(order), day: dayText(arrival!) };
    const description = fillSentence('{name} was to deliver {order} by {day}. Confirm it once you have the goods.', values);
    return [{ description, path: orderPage(order, side) }];
  });
  return { title: 'Have the goods arrived?', open, many: '{count} orders should have arrived by now.', list: 'OmsMyOrderListPage' };
}

const IGNORED_STEPS = ['changed', 'unchanged', 'debited'];
/** Orders that are paid, received and undisputed. A business that has kept such an order open isn't asked again. */
function toClose(trades: Trade[]): TaskGroup {
  const isDone = ({ order }: Trade) =>
    order.state === 'confirmed' &&
    !order.dispute &&
    !isLogistics(order) &&
    order.steps.findLast(({ action }) => !IGNORED_STEPS.includes(action))?.action === 'delivered' &&
    unpaidAmountOf(order) <= 0;
  return {
    title: 'Close the order',
    open: trades.filter(isDone).map(({ order, side, partner }) => ({
      description: fillSentence('{order} with {name} is paid, and the goods are there.', { order: numberOf(order), name: nameOf(partner) }),
      path: orderPage(order, side),
    })),
    many: '{count} orders are paid, and the goods are there.',
    list: 'OmsMyOrderListPage',
  };
}

/** Whether this side can review: the buyer once the goods have arrived, the seller once they are also paid, both after the closing. */
function isToReview({ order, side, partner }: Trade): boolean {
  const isSettled = side === 'buyer' || unpaidAmountOf(order) <= 0;
  const end = stepTime(order, 'closed') ?? (isSettled ? stepTime(order, 'delivered') : undefined);
  const isFresh = !!end && Date.parse(end) > world.now() - REVIEW_TIME;
  return isFresh && !isLogistics(order) && !hasReviewed(order[side], partner);
}
/** Partners to review, each only once. */
const toReview = (trades: Trade[]): TaskGroup => ({
  title: 'Write a review',
  open: [...new Set(trades.filter(trade => isToReview(trade)).map(({ partner }) => partner))].map(partner => ({
    description: fillSentence('How was your trade with {name}?', { name: nameOf(partner) }),
    path: reviewsPage(partner),
  })),
  many: '{count} partners have no review from you yet.',
  list: 'OmsMyOrderListPage',
});

/** Payment requests without an order. */
function toPayRequests(own: string): TaskGroup {
  const all = requestsTo(own);
  const alone = all.filter(request => !request.order);
  return {
    title: 'Payment request',
    // The list that opens also has the requests for orders.
    open: (alone.length > MAX_NAMED ? all : alone).map(request => ({
      description: fillSentence('{name} asks you for {amount}.', {
        name: partyOf(request, 'receiver'),
        amount: moneyText(payableAmountOfRequest(request), request.currencyCode),
      }),
      path: routingURL.MyPaymentRequestListPage,
    })),
    many: '{count} payment requests wait for you.',
    list: 'MyPaymentRequestListPage',
  };
}

/** Contracts to repay that aren't late, unless a repayment is being booked. */
function toRepay(own: string, isUrgent: boolean): TaskGroup {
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
function toRepayLoans(loans: TradeLoanRow[], isUrgent: boolean): TaskGroup {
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

// Proposals, quotations and enquiries

/** Names one task for all answers to the same requirement, since they share a page. */
function answerTasks(answers: AnswerRow[], text: (values: { name: string; goods: string }, answer: AnswerRow) => Text) {
  const goodsOf = ({ source }: AnswerRow) => requirements.get(source)?.title ?? items.need(source).item_name;
  const all = answers.map(a => ({
    description: text({ name: nameOf(a.organization), goods: goodsOf(a) }, a),
    path: answerPage(a),
  }));
  return { open: all.filter((one, i) => all.findIndex(({ path }) => path === one.path) === i), count: all.length };
}
/** Whether both sides have agreed on an order that the seller sent later, so that the buyer needn't order any more. */
const hasLaterOrder = ({ organization, to, created_at }: AnswerRow): boolean =>
  !!orders.find(
    o => o.placedBy === 'seller' && o.seller === organization && o.buyer === to && !o.answer && isAgreed(o) && o.createdAt > created_at,
  );
/** Proposals that the buyer has accepted, but not ordered yet. */
const toOrder = (answers: AnswerRow[]): TaskGroup => ({
  title: 'Place your order',
  ...answerTasks(
    answers.filter(a => a.status === 'Accepted' && !hasLaterOrder(a)),
    (values, { _id }) => {
      const last = orders.filter(o => o.answer?._id === _id).at(-1);
      return last?.state === 'rejected'
        ? fillSentence('{name} has rejected {order}. Their proposal for {goods} still holds.', { ...values, order: numberOf(last) })
        : fillSentence('You have accepted the proposal of {name} for {goods}.', values);
    },
  ),
  many: '{count} proposals that you have accepted can be ordered.',
  list: 'MyRequirementsListPage',
});
/** Whether an answer is undecided and still valid. */
const isOpen = ({ status, valid_until }: AnswerRow): boolean => status === 'Open' && !isPast(valid_until ?? undefined);
/** Proposals for the business's own requirements, or quotations for its enquiries: each kind has a list of its own. */
function toDecide(answers: AnswerRow[], kind: AnswerRow['kind']): TaskGroup {
  const isTaken = ({ source, source_kind }: AnswerRow) =>
    source_kind === 'requirement' && answers.some(a => a.source === source && ['Accepted', 'Ordered'].includes(a.status));
  return {
    title: 'Decide on a proposal',
    ...answerTasks(
      answers.filter(a => isOpen(a) && a.kind === kind && !isTaken(a)),
      values => fillSentence('{name} has sent you a proposal for {goods}.', values),
    ),
    many: '{count} proposals wait for your decision.',
    list: kind === 'proposal' ? 'MyRequirementsListPage' : 'MyProposalListPage',
  };
}
/** Whether an enquiry about a product was answered in the chat. */
function isAnsweredInChat({ source_kind, organization, to, created_at }: AnswerRow): boolean {
  const room = source_kind === 'item' && rooms.find(r => [organization, to].every(one => r.organizations.includes(one)));
  return !!room && !!messages.find(m => m.room === room._id && m.organization === to && m.created_at > created_at);
}
/** Enquiries to answer with a quotation, about requirements or about products. */
const toQuote = (answers: AnswerRow[], about: AnswerRow['source_kind']): TaskGroup => ({
  title: 'Answer an enquiry',
  ...answerTasks(
    answers.filter(a => isOpen(a) && a.kind === 'enquiry' && a.source_kind === about && !isAnsweredInChat(a)),
    values => fillSentence('{name} asks about {goods}.', values),
  ),
  many: '{count} enquiries wait for your answer.',
  list: about === 'item' ? 'EnquiryReceivedProductsListPage' : 'MyRequirementsListPage',
});

// Services and partners

/** Service requests that have quotes to choose from. */
const toBook = (own: string): TaskGroup => ({
  title: 'Choose a quote',
  open: serviceRequests
    .filter(r => r.organization === own && statusOfRequest(r) === 'Awaiting Response' && !isPaymentPending(r._id))
    .sort(newestFirst)
    .map(r => ({ description: fillSentence('Quotes have come for: {service}', { service: serviceText(r) }), path: requestPage(r) })),
  many: '{count} requests have quotes to choose from.',
  list: 'MyServiceListPage',
});
/** Connection requests to answer. */
const toConnect = (own: string): TaskGroup => ({
  title: 'Connection request',
  open: connections
    .filter(c => c.to === own && c.status === 'Pending')
    .map(c => ({
      description: fillSentence('{name} would like to connect.', { name: nameOf(c.from) }),
      path: routingURL.ManageMyNetworkPage,
    })),
  many: '{count} businesses would like to connect.',
  list: 'ManageMyNetworkPage',
});
