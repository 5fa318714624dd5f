import { routingURL } from '@app/services/routing-navigation.modal';
import { connections } from '../businesses/connections';
import { nameOf } from '../businesses/organizations';
import { profileOf } from '../businesses/profiles';
import { tradeLoans } from '../credit/trade-loans';
import { answersWhere, isSourceOpen } from '../market/answers';
import { serviceText, isPaymentPending, requestPage, serviceRequests, statusOfRequest } from '../services/service-requests';
import { newestFirst } from '../world';
import { toDecide, toOrder, toQuote } from './answer-tasks';
import { fillSentence } from './notice-words';
import { toAnswerClosure, toClose, toReceive, toReview, toShip, tradesOf } from './order-tasks';
import { toAddAccount, toCheck, toCheckTransfers, toCollect, toPay, toPayRequests, toRemind, toRepay, toRepayLoans } from './payment-tasks';
import { MAX_NAMED, type Task, type TaskGroup } from './task-groups';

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
      toPayRequests(own, true),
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
    open: [toReceive(trades), toQuote(answers, 'requirement'), toQuote(answers, 'item'), toPayRequests(own, false), toConnect(own)],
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
