import { firstValueFrom, NEVER, Observable, of, Subject, throwError } from 'rxjs';
import { type Arrivals, SentOnce, unheard } from './sent-once';
import { LOGOUT_WIPE, storage } from './storage';

interface Payment {
  id: number;
  amount: number;
}
type Fate = 'answered' | 'unheard' | 'lost' | 'refused' | 'left' | 'copied';

let there: Payment[];
const arrivals: Arrivals<{ amount: number }, Payment> = {
  latest: () => of([...there].reverse()),
  isSame: (payment, sent) => payment.amount === sent.amount,
};
/** A form that has just been opened: nothing but the storage remembers what was before. */
const open = () => new SentOnce('Payment', 'order 1', arrivals);

function post(fate: Fate, amount: number): Observable<string> {
  return new Observable(answer => {
    if (fate !== 'lost' && fate !== 'refused') there.push({ id: there.length + 1, amount });
    if (fate === 'answered') answer.next('thanks');
    else if (fate !== 'left') answer.error({ status: ['refused', 'copied'].includes(fate) ? 400 : 0 });
  });
}
async function send(fate: Fate, amount: number): Promise<string> {
  const once = open();
  const sending = once.send({ amount }, () => post(fate, amount));
  if (fate === 'left') setTimeout(() => once.waiting.leave());
  const sent = await sending.catch(() => ({ answer: 'failed', found: undefined, isOther: undefined }));
  return sent?.answer ?? (sent?.found ? `found ${sent.found.amount}${sent.isOther ? ', not this' : ''}` : 'left');
}

beforeEach(() => {
  localStorage.clear();
  storage.setText('accessToken', 'token');
  there = [{ id: 1, amount: 500 }];
});

it.each<[string, [Fate, number][], string[], number[]]>([
  ['sends the same on purpose', [['answered', 500], ['answered', 500]], ['thanks', 'thanks'], [500, 500]],
  ['finds what arrived unheard', [['unheard', 7], ['answered', 7], ['answered', 7]], ['failed', 'found 7', 'thanks'], [7, 7]],
  ['sends again what got lost', [['lost', 500], ['answered', 500]], ['failed', 'thanks'], [500]],
  ['finds what arrived after its user had left', [['left', 7], ['answered', 7]], ['left', 'found 7'], [7]],
  ['says that it stands as it was', [['unheard', 7], ['answered', 8], ['answered', 8]], ['failed', 'found 7, not this', 'thanks'], [7, 8]],
  ['finds the later of two tries', [['lost', 7], ['unheard', 8], ['answered', 8]], ['failed', 'failed', 'found 8'], [8]],
  ['finds what arrived though a copy of it was refused', [['copied', 7], ['answered', 7]], ['found 7', 'thanks'], [7, 7]],
  ['forgets what was refused', [['refused', 7], ['answered', 8]], ['failed', 'thanks'], [8]],
])('%s', async (_, tries, said, added) => {
  const heard: string[] = [];
  for (const [fate, amount] of tries) heard.push(await send(fate, amount));
  expect(heard).toEqual(said);
  expect(there.slice(1).map(({ amount }) => amount)).toEqual(added);
}); // prettier-ignore

it('names what it sends, and all of which nobody knows what became, whatever else goes out', async () => {
  const lasting = ['amount'] as const;
  const named: string[][] = [];
  const sendNamed = (about: string, fate: Fate) =>
    new SentOnce('Payment', about, { ...arrivals, lasting })
      .send({ amount: 7 }, () => (named.push(unheard()), post(fate, 7)))
      .catch(() => 0);
  for (const fate of ['lost', 'answered', 'lost'] as const) await sendNamed(`order ${named.length}`, fate);
  const [[first], [second, ...before], [third, ...both]] = named;
  expect(new Set(['', first, second, third]).size).toBe(4);
  expect([before, both]).toEqual([[first], [first]]);
  expect(unheard()).toEqual(['', first, third]);
});

it('knows whether something else may still arrive, until it can’t any more', async () => {
  expect(open().mayMeetOther({ amount: 8 })).toBe(false);
  await send('lost', 7);
  const expected = () => [7, 8].map(amount => open().mayMeetOther({ amount }));
  expect(expected()).toEqual([false, true]);
  vi.spyOn(Date, 'now').mockReturnValue(Date.now() + 21 * 60_000);
  expect(expected()).toEqual([false, false]);
  vi.restoreAllMocks();
});

it('sends the first of all where the service has no list yet', async () => {
  const once = new SentOnce('Payment', 'order 1', { ...arrivals, latest: () => of(null as unknown as Payment[]) });
  expect((await once.send({ amount: 7 }, () => post('answered', 7)))?.answer).toBe('thanks');
});

it('still finds what arrives late, after a second try was refused', async () => {
  await send('lost', 7);
  await send('refused', 7);
  there.push({ id: 2, amount: 7 });
  expect(await send('answered', 7)).toBe('found 7');
});

it('finds what a phone delivers only when it wakes, right after the app has looked for it', async () => {
  await send('lost', 7);
  vi.useFakeTimers({ now: Date.now() + 11 * 60_000, toFake: ['Date'] });
  expect(await open().arrived()).toBeUndefined();
  there.push({ id: 2, amount: 7 });
  expect(await send('answered', 7)).toBe('found 7');
  vi.useRealTimers();
});

it('takes nothing older for it that only came into sight, and nothing that was done much later', async () => {
  there = [{ id: 5, amount: 500 }];
  await send('lost', 7);
  there.unshift({ id: 3, amount: 7 });
  vi.useFakeTimers({ now: Date.now() + 3_600_000, toFake: ['Date'] });
  expect(await open().arrived()).toBeUndefined();
  there.push({ id: 6, amount: 7 });
  expect(await send('answered', 7)).toBe('thanks');
  vi.useRealTimers();
});

it('doesn’t take for it what was made in another way, or on a later day', async () => {
  await send('lost', 7);
  there.push({ id: 2, amount: 7 });
  open().leaveOut(2);
  expect(await send('lost', 7)).toBe('failed');
  vi.useFakeTimers({ now: Date.now() + 7 * 86_400_000, toFake: ['Date'] });
  there.push({ id: 3, amount: 7 });
  const madeOn = () => new Date(Date.now() - 86_400_000).toISOString();
  const once = new SentOnce('Payment', 'order 1', { ...arrivals, madeOn });
  expect(await once.send({ amount: 7 }, () => post('answered', 7))).toEqual({ answer: 'thanks' });
  vi.useRealTimers();
});

it('takes what a colleague has sent for nothing of its own, and its own for it although the clock was put right since', async () => {
  storage.setText('systemUserId', '7001');
  await send('lost', 7);
  vi.useFakeTimers({ now: Date.now() + 20 * 86_400_000, toFake: ['Date'] });
  const madeOn = () => new Date().toISOString();
  const sentBy = ({ id }: Payment) => (id === 2 ? '7002' : '7001');
  const once = () => new SentOnce('Payment', 'order 1', { ...arrivals, madeOn, sentBy });
  there.push({ id: 2, amount: 7 }, { id: 3, amount: 7 });
  expect((await once().arrived())?.id).toBe(3);
  vi.useRealTimers();
});

it('says also to whoever looks while they send something else that it stands as it was', async () => {
  for (const [sent, isOther] of [[7, false], [8, true]] as const) {
    await send('unheard', 7);
    expect(await firstValueFrom(open().lookFor({ amount: sent }))).toMatchObject({ found: { amount: 7 }, isOther });
  }
}); // prettier-ignore

it('remembers what is still unheard when nobody waits for it any more', async () => {
  await send('unheard', 7);
  const late = new Subject<Payment[]>();
  const once = new SentOnce<{ amount: number }, Payment>('Payment', 'order 1', { ...arrivals, latest: () => late });
  once.look().subscribe().unsubscribe();
  late.next(there);
  expect((await open().arrived())?.amount).toBe(7);
});

it('tells an opened form once what had arrived', async () => {
  expect(await open().arrived()).toBeUndefined();
  await send('unheard', 7);
  expect([open().isUnsure, (await open().arrived())?.amount, open().isUnsure]).toEqual([true, 7, false]);
  expect(await send('answered', 7)).toBe('thanks');
});

it('still finds it when another window has found it first, and sent something else since', async () => {
  const [first, other] = [open(), open()];
  await expect(first.send({ amount: 7 }, () => post('unheard', 7))).rejects.toEqual({ status: 0 });
  expect((await other.arrived())?.amount).toBe(7);
  await expect(other.send({ amount: 8 }, () => post('unheard', 8))).rejects.toEqual({ status: 0 });
  expect((await first.send({ amount: 7 }, () => post('answered', 7)))?.found?.amount).toBe(7);
  expect((await other.arrived())?.amount).toBe(8);
});

it('leaves to the next window what another one has sent, whatever becomes of its own', async () => {
  const [first, other] = [open(), open()];
  await expect(first.send({ amount: 7 }, () => post('lost', 7))).rejects.toEqual({ status: 0 });
  await expect(other.send({ amount: 8 }, () => post('lost', 8))).rejects.toEqual({ status: 0 });
  expect((await first.send({ amount: 9 }, () => post('answered', 9)))?.answer).toBe('thanks');
  there.push({ id: 9, amount: 8 });
  expect((await open().arrived())?.amount).toBe(8);
});

it('still knows what was under way while another window has sent something', async () => {
  const late = new Subject<string>();
  const sending = open().send({ amount: 8 }, () => late);
  await new Promise(done => setTimeout(done));
  expect(await send('answered', 7)).toBe('thanks');
  late.error({ status: 0 });
  await expect(sending).rejects.toEqual({ status: 0 });
  there.push({ id: 9, amount: 8 });
  expect((await open().arrived())?.amount).toBe(8);
});

it('sends nothing before it knows what is there', async () => {
  const asked = vi.fn(() => NEVER);
  const broken = new SentOnce('Payment', '', { ...arrivals, latest: () => throwError(() => ({ status: 0 })) });
  await expect(broken.send({ amount: 7 }, asked)).rejects.toEqual({ status: 0 });
  expect(asked).not.toHaveBeenCalled();
});

it('leaves nothing to whoever comes next', async () => {
  await send('unheard', 7);
  storage.remove(...LOGOUT_WIPE);
  storage.setText('accessToken', 'another');
  expect(open().isUnsure).toBe(false);
});

it('knows money again once its user is back, keeps nothing else of it, and tells nobody else', async () => {
  const signIn = (user: string, organization: string) => {
    storage.remove(...LOGOUT_WIPE);
    storage.setText('accessToken', 'token');
    storage.setText('systemUserId', user);
    storage.setRecord('organization', { _id: organization } as never);
    return new SentOnce<{ amount: number; account: string }, Payment, 'amount'>('Money', '', { ...arrivals, lasting: ['amount'] });
  };
  const lose = (once: ReturnType<typeof signIn>, amount: number) =>
    once.send({ amount, account: '30440091' }, () => post('unheard', amount)).catch(() => undefined);
  await lose(signIn('meena', 'kaveri'), 7);
  expect(signIn('meena', 'palar').isUnsure).toBe(false);
  const other = signIn('divya', 'kaveri');
  expect(other.isUnsure).toBe(false);
  await lose(other, 9);
  storage.remove(...LOGOUT_WIPE);
  expect(JSON.stringify({ ...localStorage })).not.toMatch(/30440091|meena|divya|kaveri/);
  const again = signIn('meena', 'kaveri');
  const found = { found: { id: 2, amount: 7 }, isOther: true };
  expect(await again.send({ amount: 7, account: 'another' }, () => NEVER)).toEqual(found);
  expect([again.isUnsure, signIn('divya', 'kaveri').isUnsure]).toEqual([false, true]);
});

it.each<[Fate, number]>([
  ['lost', 1],
  ['unheard', 0],
])('asks whether another one is meant where the last was %s only if nothing of it has arrived', async (fate, asked) => {
  await send(fate, 7);
  let count = 0;
  const isMeant = () => Promise.resolve(!++count);
  const sent = await open().send({ amount: 7 }, () => post('answered', 7), isMeant);
  expect([count, !!sent?.found, there.length]).toEqual([asked, !asked, 2 - asked]);
});
