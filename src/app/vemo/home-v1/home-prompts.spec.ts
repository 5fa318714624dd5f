import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { Overlays } from '@app/core/overlays';
import { settle } from '../../../test-session';
import { HomePrompts, type Prompt } from './home-prompts';

describe('what the home asks', () => {
  let prompts: HomePrompts;
  /** What was opened, and how the user ends it. */
  let opened: Prompt[];
  let close: (() => void)[];
  let clear: Promise<void>;
  let isLoading: boolean;
  const offer = (prompt: Prompt) =>
    prompts.offer(prompt, () => {
      opened.push(prompt);
      return new Promise<void>(done => close.push(done));
    });
  /** How the loading of the next page ends. */
  let load: (isThere: boolean) => void;
  const next = () => new Promise<[]>((done, fail) => (load = isThere => (isThere ? done([]) : fail(new Error('No network')))));
  const closeLast = async () => {
    close.at(-1)!();
    await settle();
  };

  beforeEach(() => {
    [opened, close, clear, isLoading] = [[], [], Promise.resolve(), false];
    TestBed.configureTestingModule({
      providers: [
        HomePrompts,
        provideRouter([
          { path: 'home', children: [] },
          { path: 'next', loadChildren: next },
        ]),
        { provide: Overlays, useValue: { untilClear: () => clear, drop: () => isLoading } },
      ],
    });
    prompts = TestBed.inject(HomePrompts);
  });

  it('comes one by one, the most urgent first, and what is open or waits not again', async () => {
    offer('documents-expired');
    offer('acknowledgements');
    await settle();
    expect(opened).toEqual(['acknowledgements']);
    offer('acknowledgements');
    offer('kyc-rejected');
    offer('kyc-rejected');
    await closeLast();
    expect(opened).toEqual(['acknowledgements', 'kyc-rejected']);
    await closeLast();
    await closeLast();
    expect(opened).toEqual(['acknowledgements', 'kyc-rejected', 'documents-expired']);
    offer('acknowledgements');
    await settle();
    expect(opened).toHaveLength(4);
  });

  it('waits while the user is elsewhere, and can be taken back there', async () => {
    prompts.leave();
    offer('terms');
    offer('kyc-rejected');
    await settle();
    expect(opened).toEqual([]);
    prompts.enter();
    prompts.withdraw('kyc-rejected');
    await settle();
    await closeLast();
    expect(opened).toEqual(['terms']);
  });

  it('opens nothing over the next page while that still loads, unless the user stays after all', async () => {
    const router = TestBed.inject(Router);
    await router.navigateByUrl('/home');
    const way = router.navigateByUrl('/next').catch(() => undefined);
    await settle();
    offer('terms');
    await settle();
    expect(opened).toEqual([]);
    load(false);
    await way;
    await settle();
    expect(opened).toEqual(['terms']);
  });

  it('opens as the user comes back, though the way there has not ended yet', async () => {
    const router = TestBed.inject(Router);
    await router.navigateByUrl('/home');
    prompts.leave();
    offer('terms');
    const way = router.navigateByUrl('/next');
    await settle();
    prompts.enter();
    await settle();
    expect(opened).toEqual(['terms']);
    load(true);
    await way;
  });

  it('never covers what the user has opened themselves', async () => {
    let finish!: () => void;
    clear = new Promise(done => (finish = done));
    offer('terms');
    await settle();
    expect(opened).toEqual([]);
    finish();
    await settle();
    expect(opened).toEqual(['terms']);
  });

  it('goes on after one that could not open', async () => {
    prompts.offer('terms', () => Promise.reject(new Error('No network')));
    offer('acknowledgements');
    await settle();
    expect(opened).toEqual(['acknowledgements']);
  });

  it('opens on the return what was still being loaded when the user went on', async () => {
    offer('terms');
    await settle();
    isLoading = true;
    prompts.leave();
    await closeLast();
    expect(opened).toEqual(['terms']);
    prompts.enter();
    await settle();
    expect(opened).toEqual(['terms', 'terms']);
  });
});
