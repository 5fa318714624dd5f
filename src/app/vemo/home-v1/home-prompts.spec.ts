import { TestBed } from '@angular/core/testing';
import { Overlays } from '@app/core/overlays';
import { settle } from '../../../test-session';
import { HomePrompts, type Prompt } from './home-prompts';

describe('what the home asks', () => {
  let prompts: HomePrompts;
  /** What was opened, and how the user ends it. */
  let opened: Prompt[];
  let close: (() => void)[];
  let clear: Promise<void>;
  let isLoading = false;
  const offer = (prompt: Prompt) =>
    prompts.offer(prompt, () => {
      opened.push(prompt);
      return new Promise<void>(done => close.push(done));
    });
  const closeLast = async () => {
    close.at(-1)!();
    await settle();
  };

  beforeEach(() => {
    [opened, close, clear] = [[], [], Promise.resolve()];
    TestBed.configureTestingModule({
      providers: [HomePrompts, { provide: Overlays, useValue: { untilClear: () => clear, drop: () => isLoading } }],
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
    isLoading = false;
  });
});
