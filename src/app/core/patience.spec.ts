import { TestBed } from '@angular/core/testing';
import { defer, delay, forkJoin, NEVER, of } from 'rxjs';
import { orElse, PagePatience, Patience } from './patience';

describe('waiting for an answer', () => {
  beforeEach(() => void vi.useFakeTimers());

  it('says when it takes long, and ends when nothing comes', async () => {
    const waiting = new Patience();
    const late = waiting.answer(of('here').pipe(delay(8000)));
    await vi.advanceTimersByTimeAsync(6000);
    expect(waiting.isSlow()).toBe(true);
    await vi.advanceTimersByTimeAsync(2000);
    await expect(late).resolves.toBe('here');
    expect(waiting.isSlow()).toBe(false);

    const never = expect(waiting.answer(NEVER)).rejects.toMatchObject({ status: 0 });
    await vi.advanceTimersByTimeAsync(30_000);
    await never;
  });

  it('brings nothing to a page that was left', async () => {
    const waiting = new Patience();
    const late = waiting.answer(of('here').pipe(delay(1000)));
    waiting.leave();
    await expect(late).resolves.toBeUndefined();
  });

  it('sends nothing from a page that is gone', async () => {
    const waiting = TestBed.runInInjectionContext(() => new PagePatience());
    TestBed.resetTestingModule();
    const send = vi.fn(() => of('paid'));
    await expect(waiting.answer(defer(send))).resolves.toBeUndefined();
    expect(send).not.toHaveBeenCalled();
  });

  it('lets a page show without a part that never comes', async () => {
    const page = new Patience().answer(forkJoin({ loan: of('3107'), help: orElse(NEVER, 'none') }));
    await vi.advanceTimersByTimeAsync(29_000);
    await expect(page).resolves.toEqual({ loan: '3107', help: 'none' });
  });
});
