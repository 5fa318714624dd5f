import { inject, Injectable, type OnDestroy } from '@angular/core';
import { NavigationEnd, NavigationStart, Router } from '@angular/router';
import { isEnd } from '@app/core/history-nav';
import { Overlays } from '@app/core/overlays';

/** What the home asks on its own account, the most urgent first. */
const PROMPTS = [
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
const nextPrompt = (waiting: Iterable<Prompt>): Prompt | undefined => {
  const offered = new Set(waiting);
  return PROMPTS.find(prompt => offered.has(prompt));
};

/** It opens by itself: a tap in its first moment was meant for the home. */
function letItBeRead({ target }: Event): void {
  const { style } = (target as HTMLElement).firstElementChild as HTMLElement;
  style.pointerEvents = 'none';
  setTimeout(() => (style.pointerEvents = ''), 800);
}

const pathOf = (url: string): string => url.split(/[?#;]/)[0];

/** Lets the home ask one thing after the other, never two at once, and only while the user has the home before them. */
@Injectable()
export class HomePrompts implements OnDestroy {
  private readonly overlays = inject(Overlays);
  private readonly router = inject(Router);
  private readonly waiting = new Map<Prompt, () => Promise<unknown>>();
  private open?: Prompt;
  private openAgain?: () => Promise<unknown>;
  private isBusy = false;
  private isAway = false;
  /** The page from which the user has just gone on, while the next one is still loading. */
  private leaving?: string;
  private readonly ways = this.router.events.subscribe(event => {
    const here = pathOf(this.router.url);
    if (event instanceof NavigationStart) this.goOn(pathOf(event.url) === here ? undefined : here);
    // They stay when the next page didn't load or doesn't let them in.
    else if (isEnd(event) && (!(event instanceof NavigationEnd) || here === this.leaving)) this.goOn(undefined);
  });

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
    this.leaving = undefined;
    this.putBack();
  }
  ngOnDestroy(): void {
    this.ways.unsubscribe();
    this.leave();
  }
  private goOn(from: string | undefined): void {
    // The way back to the home begins while they are away.
    if (this.isAway || from === this.leaving) return;
    this.leaving = from;
    if (from === undefined) void this.next();
    else this.putBack();
  }
  private putBack(): void {
    if (this.open && this.overlays.drop()) this.waiting.set(this.open, this.openAgain!);
  }

  private async next(): Promise<void> {
    if (this.isBusy) return;
    this.isBusy = true;
    // What they have opened themselves they may finish first.
    await this.overlays.untilClear();
    const prompt = this.isAway || this.leaving !== undefined ? undefined : nextPrompt(this.waiting.keys());
    if (prompt) await this.ask(prompt);
    this.isBusy = false;
    if (prompt) void this.next();
  }
  private async ask(prompt: Prompt): Promise<void> {
    const open = this.waiting.get(prompt);
    this.waiting.delete(prompt);
    this.open = prompt;
    this.openAgain = open;
    const asked = new AbortController();
    document.addEventListener('ionModalWillPresent', letItBeRead, { once: true, signal: asked.signal });
    try {
      await open?.();
    } catch (failure) {
      // The network went before its part of the app was loaded. It comes again with a later visit.
      console.debug('Not asked', prompt, failure);
    }
    this.open = undefined;
    asked.abort();
  }
}
