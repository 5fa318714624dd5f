import { TestBed } from '@angular/core/testing';
import { delay, NEVER, type Observable, of, Subject } from 'rxjs';
import { AppLife } from '@app/device/app-life';
import { Poller } from './poller';

describe('Poller', () => {
  const resumed = new Subject<void>();
  const onDecision = vi.fn();
  const onTimeUp = vi.fn();
  let answer: Observable<string | undefined>;
  const request = vi.fn(() => answer);
  let poller: Poller<string>;

  beforeEach(() => {
    vi.useFakeTimers();
    answer = of(undefined);
    TestBed.configureTestingModule({ providers: [{ provide: AppLife, useValue: { resumed } }] });
    poller = TestBed.runInInjectionContext(() => new Poller({ request, onDecision, onTimeUp, stopAfter: 60_000 }));
    poller.start();
  });

  it('polls until there is a decision, also on a slow connection', async () => {
    await vi.advanceTimersByTimeAsync(4000);
    expect(request).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(6000);
    expect(request).toHaveBeenCalledTimes(2);
    answer = of('paid').pipe(delay(12_000));
    await vi.advanceTimersByTimeAsync(20_000);
    expect(onDecision).toHaveBeenCalledExactlyOnceWith('paid');
    await vi.advanceTimersByTimeAsync(90_000);
    expect(onTimeUp).not.toHaveBeenCalled();
  });

  it('polls at once when the app comes back, not in the background, and only then gives up', async () => {
    answer = of('paid');
    const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true);
    await vi.advanceTimersByTimeAsync(300_000);
    expect(onDecision).not.toHaveBeenCalled();
    hidden.mockRestore();
    resumed.next();
    expect(onDecision).toHaveBeenCalledOnce();
    expect(onTimeUp).not.toHaveBeenCalled();
  });

  it('ends when its time is up or its page is destroyed', async () => {
    await vi.advanceTimersByTimeAsync(62_000);
    expect(onTimeUp).toHaveBeenCalledOnce();
    poller.start();
    answer = NEVER;
    TestBed.resetTestingModule();
    request.mockClear();
    resumed.next();
    await vi.advanceTimersByTimeAsync(90_000);
    expect([request.mock.calls.length, onTimeUp.mock.calls.length]).toEqual([0, 1]);
  });
});
