import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { Overlays } from '@app/core/overlays';
import { settle } from '../../../test-session';
import { HomePrompts, type Prompt } from './home-prompts';

describe('the prompts of the home', () => {
  let prompts: HomePrompts;
  /** The prompts that have opened, and the functions that close them. */
  let opened: Prompt[];
  let close: (() => void)[];
  let allClosed: Promise<void>;
  let isLoading: boolean;
  const offer = (prompt: Prompt) =>
    prompts.offer(prompt, () => {
      opened.push(prompt);
      return new Promise<void>(done => close.push(done));
    });
  /** Finishes the loading of the next page, or lets it fail. */
  let load: (isThere: boolean) => void;
  const loadNextPage = () => new Promise<[]>((done, fail) => (load = isThere => (isThere ? done([]) : fail(new Error('No network')))));
  const closeLast = async () => {
    close.at(-1)!();
    await settle();
  };

  beforeEach(() => {
    [opened, close, allClosed, isLoading] = [[], [], Promise.resolve(), false];
    TestBed.configureTestingModule({
      providers: [
        HomePrompts,
        provideRouter([
          { path: 'home', children: [] },
          { path: 'next', loadChildren: loadNextPage },
        ]),
        { provide: Overlays, useValue: { whenAllClosed: () => allClosed, cancelOpening: () => isLoading } },
      ],
    });
    prompts = TestBed.inject(HomePrompts);
  });

  it('open one by one, the most urgent first, and only once while they are open or waiting', async () => {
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

  it('wait while the user is on another page, and can be withdrawn meanwhile', async () => {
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

  it('wait while the next page is loading, and open if it fails and the user stays', async () => {
    const router = TestBed.inject(Router);
    await router.navigateByUrl('/home');
    const navigation = router.navigateByUrl('/next').catch(() => undefined);
    await settle();
    offer('terms');
    await settle();
    expect(opened).toEqual([]);
    load(false);
    await navigation;
    await settle();
    expect(opened).toEqual(['terms']);
  });

  it('open when the user comes back, even before the navigation has ended', async () => {
    const router = TestBed.inject(Router);
    await router.navigateByUrl('/home');
    prompts.leave();
    offer('terms');
    const navigation = router.navigateByUrl('/next');
    await settle();
    prompts.enter();
    await settle();
    expect(opened).toEqual(['terms']);
    load(true);
    await navigation;
  });

  it('never cover a dialog that the user has opened', async () => {
    let finish!: () => void;
    allClosed = new Promise(done => (finish = done));
    offer('terms');
    await settle();
    expect(opened).toEqual([]);
    finish();
    await settle();
    expect(opened).toEqual(['terms']);
  });

  it('continue after one that has failed to open', async () => {
    prompts.offer('terms', () => Promise.reject(new Error('No network')));
    offer('acknowledgements');
    await settle();
    expect(opened).toEqual(['acknowledgements']);
  });

  it('open on the return if they were still loading when the user left', async () => {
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
