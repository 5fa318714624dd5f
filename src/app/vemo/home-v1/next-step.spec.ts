import { nextSteps, type Waiting } from './next-step';

const nothing: Waiting = {
  ...{ isGuest: false, tasks: 0, late: false, contracts: 0 },
  ...{ papers: false, turns: false, news: false, check: false, asked: false },
};

it.each<[string, Partial<Waiting>, string[]]>([
  ['nothing when nothing waits', {}, []],
  [
    'what is late first, then what others wait for',
    { tasks: 3, late: true, contracts: 2, papers: true, turns: true, news: true, check: true, asked: true },
    ['late', 'tasks', 'contracts', 'papers', 'turns', 'news', 'check', 'asked'],
  ],
  ['a missing proof when it is all there is', { check: true }, ['check']],
  ['nothing that something more urgent could still displace', { contracts: undefined, papers: true }, []],
  ['only the way in for a guest', { isGuest: true, tasks: 3 }, ['login']],
])('names %s', (_, waiting, steps) => {
  expect(nextSteps({ ...nothing, ...waiting }).steps).toEqual(steps);
});
