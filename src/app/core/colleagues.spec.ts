import { defer, type Observable, of, throwError } from 'rxjs';
import { hearTime } from './clock';
import { isAnother, mayBeUnheard, newsFor } from './colleagues';
import { Patience } from './patience';
import { Failure } from './server-message';

const before = { number: '11', bank: 'A', country: { _id: 'in', cities: 4 } };
it.each([
  ['nobody has saved anything', { ...before, bank: 'B' }, before, undefined],
  ['another count in a chosen record is no change', before, { ...before, country: { _id: 'in', cities: 5 } }, undefined],
  ['what a colleague has changed comes along', { ...before, bank: 'B' }, { ...before, number: '22' }, { number: '22' }],
  ['what both have changed is for the user to decide', { ...before, number: '33' }, { ...before, number: '22' }, {}],
  ['both have typed the same', { ...before, number: '22' }, { ...before, number: '22' }, undefined],
])('%s', (_, typed, now, news) => expect(newsFor(typed, before, now)).toEqual(news));

it.each<[string, Observable<string[]>, answer: boolean, asked: number, isAnother: boolean]>([
  ['one like it is there, and another one is meant', of(['a', 'like']), true, 1, true],
  ['one like it is there, and that was meant', of(['like']), false, 1, false],
  ['there is none', of(['a']), false, 0, true],
  ['nobody can tell', throwError(() => new Error('offline')), false, 0, true],
])('sends it, or not, when %s', async (_, latest, answer, asked, expected) => {
  const ask = vi.fn(() => Promise.resolve(answer));
  const isMeant = isAnother({ ask } as never, new Patience(), latest, one => one === 'like', () => ({ title: '', yes: '' })); // prettier-ignore
  expect([await isMeant, ask.mock.calls.length]).toEqual([expected, asked]);
});

it('tells by the clock of the platform what is new, whatever date the phone has', () => {
  const daysAgo = (days: number) => new Date(Date.now() - days * 864e5);
  hearTime(daysAgo(10).toUTCString());
  expect([11, 15].map(days => mayBeUnheard(daysAgo(days).toISOString()))).toEqual([true, false]);
  hearTime(daysAgo(0).toUTCString());
  expect(mayBeUnheard(daysAgo(11).toISOString())).toBe(false);
});

it('lets nothing go out while the line is gone', async () => {
  const gone = throwError(() => new Failure(0));
  await expect(isAnother({} as never, new Patience(), gone, Boolean, () => ({ title: '', yes: '' }))).rejects.toBeInstanceOf(Failure);
});

it('asks again when another one like it has come while the question stood open', async () => {
  const sent = ['like 1'];
  const latest = defer(() => of([...sent]));
  const ask = vi.fn(() => Promise.resolve(sent.push('like 2') === 2));
  const isMeant = isAnother({ ask } as never, new Patience(), latest, one => one.startsWith('like'), one => ({ title: one, yes: '' })); // prettier-ignore
  expect(await isMeant).toBe(false);
  expect(ask.mock.calls).toEqual([[{ title: 'like 1', yes: '' }], [{ title: 'like 2', yes: '' }]]);
});
