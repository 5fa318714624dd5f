import { nextSteps, type PendingItems } from './next-step';

const nothing: PendingItems = {
  isGuest: false,
  tasks: 0,
  late: false,
  contracts: 0,
  papers: false,
  urgentTrades: false,
  news: false,
  check: false,
  openTrades: false,
};

it.each<[string, Partial<PendingItems>, string[]]>([
  ['nothing when nothing waits', {}, []],
  [
    'what is overdue first, then what others wait for',
    { tasks: 3, late: true, contracts: 2, papers: true, urgentTrades: true, news: true, check: true, openTrades: true },
    ['late', 'tasks', 'contracts', 'papers', 'urgentTrades', 'news', 'check', 'openTrades'],
  ],
  ['a missing check if nothing else is due', { check: true }, ['check']],
  ['nothing less urgent than data that is still loading', { contracts: undefined, papers: true }, []],
  ['only the login for a guest', { isGuest: true, tasks: 3 }, ['login']],
])('names %s', (_, waiting, steps) => {
  expect(nextSteps({ ...nothing, ...waiting }).steps).toEqual(steps);
});
