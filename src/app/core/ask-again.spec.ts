import { TestBed } from '@angular/core/testing';
import { delay, NEVER, type Observable, of, Subject } from 'rxjs';
import { AppLife } from '@app/device/app-life';
import { AskAgain } from './ask-again';

describe('what is decided elsewhere', () => {
  const resumed = new Subject<void>();
  const decided = vi.fn();
  const over = vi.fn();
  let answer: Observable<string | undefined>;
  const ask = vi.fn(() => answer);
  let asking: AskAgain<string>;

  beforeEach(() => {
    vi.useFakeTimers();
    answer = of(undefined);
    TestBed.configureTestingModule({ providers: [{ provide: AppLife, useValue: { resumed } }] });
    asking = TestBed.runInInjectionContext(() => new AskAgain({ ask, decided, over, within: 60_000 }));
    asking.start();
  });

  it('is asked for until it is, also over a slow line', async () => {
    await vi.advanceTimersByTimeAsync(4000);
    expect(ask).not.toHaveBeenCalled();
    await vi.advanceTimersByTimeAsync(6000);
    expect(ask).toHaveBeenCalledTimes(2);
    answer = of('paid').pipe(delay(12_000));
    await vi.advanceTimersByTimeAsync(20_000);
    expect(decided).toHaveBeenCalledExactlyOnceWith('paid');
    await vi.advanceTimersByTimeAsync(90_000);
    expect(over).not.toHaveBeenCalled();
  });

  it('is asked for at once when the phone wakes, and given up only after that', () => {
    vi.setSystemTime(Date.now() + 300_000);
    answer = of('paid');
    resumed.next();
    expect(decided).toHaveBeenCalledOnce();
    expect(over).not.toHaveBeenCalled();
  });

  it('ends after its time, or with its page', async () => {
    await vi.advanceTimersByTimeAsync(62_000);
    expect(over).toHaveBeenCalledOnce();
    asking.start();
    answer = NEVER;
    TestBed.resetTestingModule();
    ask.mockClear();
    resumed.next();
    await vi.advanceTimersByTimeAsync(90_000);
    expect([ask.mock.calls.length, over.mock.calls.length]).toEqual([0, 1]);
  });
});
