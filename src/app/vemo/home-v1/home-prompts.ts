import { inject, Injectable, type OnDestroy } from '@angular/core';
import { Overlays } from '@app/core/overlays';

/** What the home asks on its own account, the most urgent first. */
export const PROMPTS = [
  'trader-type',
  'terms',
  'tour',
  'kyc-rejected',
  'statement-rejected',
  'credit-questions',
  'acknowledgements',
  'documents-expired',
  'news',
] as const;
export type Prompt = (typeof PROMPTS)[number];

/** Which one opens next. */
export const nextPrompt = (waiting: Iterable<Prompt>): Prompt | undefined => {
  const offered = new Set(waiting);
  return PROMPTS.find(prompt => offered.has(prompt));
};

/** Lets the home ask one thing after the other, never two at once, and only while the user has the home before them. */
@Injectable()
export class HomePrompts implements OnDestroy {
  private readonly overlays = inject(Overlays);
  private readonly waiting = new Map<Prompt, () => Promise<unknown>>();
  private open?: Prompt;
  private openAgain?: () => Promise<unknown>;
  private isBusy = false;
  private isAway = false;

  /**
   * Opens it as soon as nothing more urgent waits. `open` ends when the user is done with it. What is open already isn't
   * asked again, and of what still waits the newest offer counts.
   */
  offer(prompt: Prompt, open: () => Promise<unknown>): void {
    if (prompt === this.open) return;
    this.waiting.set(prompt, open);
    void this.next();
  }

  /** Takes back what wasn't asked yet, for whoever looks up its reasons anew. */
  withdraw(...prompts: Prompt[]): void {
    for (const prompt of prompts) this.waiting.delete(prompt);
  }

  /** The user has come to the home: what waited for them opens. */
  enter(): void {
    this.isAway = false;
    void this.next();
  }
  /** The user has gone on: nothing may open where they are now. What was about to open waits for their return. */
  leave(): void {
    this.isAway = true;
    if (this.open && this.overlays.drop()) this.waiting.set(this.open, this.openAgain!);
  }
  ngOnDestroy(): void {
    this.leave();
  }

  private async next(): Promise<void> {
    if (this.isBusy) return;
    this.isBusy = true;
    // What they have opened themselves they may finish first.
    await this.overlays.untilClear();
    const prompt = this.isAway ? undefined : nextPrompt(this.waiting.keys());
    if (prompt) await this.ask(prompt);
    this.isBusy = false;
    if (prompt) void this.next();
  }
  private async ask(prompt: Prompt): Promise<void> {
    const open = this.waiting.get(prompt);
    this.waiting.delete(prompt);
    this.open = prompt;
    this.openAgain = open;
    try {
      await open?.();
    } catch (failure) {
      // The network went before its part of the app was loaded. It comes again with a later visit.
      console.debug('Not asked', prompt, failure);
    }
    this.open = undefined;
  }
}
