import { TestBed } from '@angular/core/testing';
import { defer, delay, forkJoin, NEVER, of } from 'rxjs';
import { orElse, PagePendingRequest, PendingRequest } from './pending-request';

describe('a pending request', () => {
  beforeEach(() => void vi.useFakeTimers());

  it('reports a slow response, and fails after the timeout', async () => {
    const waiting = new PendingRequest();
    const late = waiting.send(of('here').pipe(delay(8000)));
    await vi.advanceTimersByTimeAsync(6000);
    expect(waiting.isSlow()).toBe(true);
    await vi.advanceTimersByTimeAsync(2000);
    await expect(late).resolves.toBe('here');
    expect(waiting.isSlow()).toBe(false);

    const never = expect(waiting.send(NEVER)).rejects.toMatchObject({ status: 0 });
    await vi.advanceTimersByTimeAsync(30_000);
    await never;
  });

  it('has no result once the user has left', async () => {
    const waiting = new PendingRequest();
    const late = waiting.send(of('here').pipe(delay(1000)));
    waiting.cancel();
    await expect(late).resolves.toBeUndefined();
  });

  it('is not sent from a page that was destroyed', async () => {
    const waiting = TestBed.runInInjectionContext(() => new PagePendingRequest());
    TestBed.resetTestingModule();
    const send = vi.fn(() => of('paid'));
    await expect(waiting.send(defer(send))).resolves.toBeUndefined();
    expect(send).not.toHaveBeenCalled();
  });

  it('lets a page load without an optional part that never responds', async () => {
    const page = new PendingRequest().send(forkJoin({ loan: of('3107'), help: orElse(NEVER, 'none') }));
    await vi.advanceTimersByTimeAsync(29_000);
    await expect(page).resolves.toEqual({ loan: '3107', help: 'none' });
  });
});
