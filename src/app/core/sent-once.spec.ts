import { NEVER, Observable, of, Subject, throwError } from 'rxjs';
import { type ArrivalCheck, SentOnce, StoredAttempt } from './sent-once';
import { LOGOUT_WIPE, storage } from './storage';

interface Payment {
  id: number;
  amount: number;
}
/**
 * What happens to a payment that is sent:
 * - answered: it arrives, and so does the response;
 * - unheard: it arrives, but the response is lost;
 * - lost: it never arrives;
 * - refused: the server refuses it;
 * - left: it arrives, but the user leaves before the response;
 * - copied: it arrives, and the server refuses a copy that the browser has sent.
 */
type Fate = 'answered' | 'unheard' | 'lost' | 'refused' | 'left' | 'copied';

/** The payments on the server. */
let onServer: Payment[];
const arrivals: ArrivalCheck<{ amount: number }, Payment> = {
  latest: () => of([...onServer].reverse()),
  storedMembers: ['amount'],
  isSame: (payment, sent) => payment.amount === sent.amount,
};
/** The `SentOnce` of a newly opened form, which knows earlier attempts only from the storage. */
const open = () => new SentOnce('Payment', 'order 1', arrivals);

function post(fate: Fate, amount: number): Observable<string> {
  return new Observable(answer => {
    if (fate !== 'lost' && fate !== 'refused') onServer.push({ id: onServer.length + 1, amount });
    if (fate === 'answered') answer.next('thanks');
    else if (fate !== 'left') answer.error({ status: ['refused', 'copied'].includes(fate) ? 400 : 0 });
  });
}
async function send(fate: Fate, amount: number): Promise<string> {
  const once = open();
  const sending = once.send({ amount }, () => post(fate, amount));
  if (fate === 'left') setTimeout(() => once.waiting.cancel());
  const sent = await sending.catch(() => ({ answer: 'failed', found: undefined, isOther: undefined }));
  return sent?.answer ?? (sent?.found ? `found ${sent.found.amount}${sent.isOther ? ', not this' : ''}` : 'left');
}

beforeEach(() => {
  storage.setText('accessToken', 'token');
  onServer = [{ id: 1, amount: 500 }];
});

it.each<[string, [Fate, number][], string[], number[]]>([
  ['sends the same payment twice if the first was answered', [['answered', 500], ['answered', 500]], ['thanks', 'thanks'], [500, 500]],
  ['finds a payment whose response was lost', [['unheard', 7], ['answered', 7], ['answered', 7]], ['failed', 'found 7', 'thanks'], [7, 7]],
  ['resends a payment that never arrived', [['lost', 500], ['answered', 500]], ['failed', 'thanks'], [500]],
  ['finds a payment that arrived after the user had left', [['left', 7], ['answered', 7]], ['left', 'found 7'], [7]],
  ['says that the found payment differs from the new one', [['unheard', 7], ['answered', 8], ['answered', 8]], ['failed', 'found 7, not this', 'thanks'], [7, 8]],
  ['finds the second of two attempts', [['lost', 7], ['unheard', 8], ['answered', 8]], ['failed', 'failed', 'found 8'], [8]],
  ['finds a payment although a copy of its request was refused', [['copied', 7], ['answered', 7]], ['found 7', 'thanks'], [7, 7]],
  ['forgets a refused payment', [['refused', 7], ['answered', 8]], ['failed', 'thanks'], [8]],
])('%s', async (_, tries, said, added) => {
  const heard: string[] = [];
  for (const [fate, amount] of tries) heard.push(await send(fate, amount));
  expect(heard).toEqual(said);
  expect(onServer.slice(1).map(({ amount }) => amount)).toEqual(added);
}); // prettier-ignore

it('sends the first payment when the service has no list yet', async () => {
  const once = new SentOnce('Payment', 'order 1', { ...arrivals, latest: () => of(null as unknown as Payment[]) });
  expect((await once.send({ amount: 7 }, () => post('answered', 7)))?.answer).toBe('thanks');
});

it('finds a payment that arrives late, after a second attempt was refused', async () => {
  await send('lost', 7);
  await send('refused', 7);
  onServer.push({ id: 2, amount: 7 });
  expect(await send('answered', 7)).toBe('found 7');
});

it('ignores an older payment that wasn’t listed before, and one made much later', async () => {
  onServer = [{ id: 5, amount: 500 }];
  await send('lost', 7);
  onServer.unshift({ id: 3, amount: 7 });
  vi.useFakeTimers({ now: Date.now() + 3_600_000, toFake: ['Date'] });
  expect(await open().arrived()).toBeUndefined();
  onServer.push({ id: 6, amount: 7 });
  expect(await send('answered', 7)).toBe('thanks');
});

it('ignores an excluded payment, and one created days later', async () => {
  await send('lost', 7);
  onServer.push({ id: 2, amount: 7 });
  open().exclude(2);
  expect(await send('lost', 7)).toBe('failed');
  vi.useFakeTimers({ now: Date.now() + 7 * 86_400_000, toFake: ['Date'] });
  onServer.push({ id: 3, amount: 7 });
  const createdAt = () => new Date(Date.now() - 86_400_000).toISOString();
  const once = new SentOnce('Payment', 'order 1', { ...arrivals, createdAt });
  expect(await once.send({ amount: 7 }, () => post('answered', 7))).toEqual({ answer: 'thanks' });
});

it('keeps an attempt if the search for it was cancelled', async () => {
  await send('unheard', 7);
  const late = new Subject<Payment[]>();
  const once = new SentOnce<{ amount: number }, Payment>('Payment', 'order 1', { ...arrivals, latest: () => late });
  once.findArrived().subscribe().unsubscribe();
  late.next(onServer);
  expect((await open().arrived())?.amount).toBe(7);
});

it('returns an arrived payment once to a newly opened form', async () => {
  expect(await open().arrived()).toBeUndefined();
  await send('unheard', 7);
  expect([open().isUnsure, (await open().arrived())?.amount, open().isUnsure]).toEqual([true, 7, false]);
  expect(await send('answered', 7)).toBe('thanks');
});

it('finds a payment that was answered in the background, where the phone may have closed the app, until the user is back', async () => {
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  expect(await send('answered', 7)).toBe('thanks');
  expect((await open().arrived())?.amount).toBe(7);
  hidden.mockRestore();
  document.dispatchEvent(new Event('visibilitychange'));
  expect(await send('answered', 7)).toBe('thanks');
});

it('keeps an attempt that was stored after an earlier one ended in the background', () => {
  const attempt = new StoredAttempt<{ at: number }>('Checkout');
  attempt.save({ at: Date.now() });
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
  attempt.remove();
  const newer = { at: Date.now() + 1 };
  attempt.save(newer);
  hidden.mockRestore();
  document.dispatchEvent(new Event('visibilitychange'));
  expect(attempt.read()).toEqual(newer);
});

it('finds a payment that another window has found first', async () => {
  const [first, other] = [open(), open()];
  await expect(first.send({ amount: 7 }, () => post('unheard', 7))).rejects.toEqual({ status: 0 });
  expect((await other.arrived())?.amount).toBe(7);
  await expect(other.send({ amount: 8 }, () => post('unheard', 8))).rejects.toEqual({ status: 0 });
  expect((await first.send({ amount: 7 }, () => post('answered', 7)))?.found?.amount).toBe(7);
  expect((await other.arrived())?.amount).toBe(8);
});

it('sends nothing if the existing payments can’t be loaded', async () => {
  const asked = vi.fn(() => NEVER);
  const broken = new SentOnce('Payment', '', { ...arrivals, latest: () => throwError(() => ({ status: 0 })) });
  await expect(broken.send({ amount: 7 }, asked)).rejects.toEqual({ status: 0 });
  expect(asked).not.toHaveBeenCalled();
});

it('finds a payment after its user signs in again, stores no secrets, and hides it from other users', async () => {
  const signIn = (user: string, organization: string) => {
    storage.remove(...LOGOUT_WIPE);
    storage.setText('accessToken', 'token');
    storage.setText('systemUserId', user);
    storage.setRecord('organization', { _id: organization } as never);
    return new SentOnce<{ amount: number; account: string }, Payment, 'amount'>('Money', '', { ...arrivals, storedMembers: ['amount'] });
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
