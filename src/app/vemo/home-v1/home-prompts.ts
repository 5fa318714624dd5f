import { Injectable } from '@angular/core';

/** What the home asks on its own account, the most urgent first. */
export const PROMPTS = [
  'trader-type',
  'terms',
  'kyc-rejected',
  'statement-rejected',
  'credit-questions',
  'acknowledgements',
  'documents-expired',
] as const;
export type Prompt = (typeof PROMPTS)[number];

/** Which one opens next. */
export const nextPrompt = (waiting: Iterable<Prompt>): Prompt | undefined => {
  const offered = new Set(waiting);
  return PROMPTS.find(prompt => offered.has(prompt));
};

/** Lets the home ask one thing after the other, never two at once. */
@Injectable()
export class HomePrompts {
  private readonly waiting = new Map<Prompt, () => Promise<unknown>>();
  private isOpen = false;

  /** Opens it as soon as nothing more urgent waits. `open` ends when the user is done with it. */
  offer(prompt: Prompt, open: () => Promise<unknown>): void {
    this.waiting.set(prompt, open);
    void this.next();
  }

  private async next(): Promise<void> {
    const prompt = nextPrompt(this.waiting.keys());
    if (this.isOpen || !prompt) return;
    const open = this.waiting.get(prompt)!;
    this.waiting.delete(prompt);
    this.isOpen = true;
    try {
      await open();
    } finally {
      this.isOpen = false;
    }
    return this.next();
  }
}
