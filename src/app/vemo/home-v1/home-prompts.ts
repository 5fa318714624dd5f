import { inject, Injectable, type OnDestroy } from '@angular/core';
import { NavigationEnd, NavigationStart, Router } from '@angular/router';
import { hasNavigationEnded } from '@app/core/history-nav';
import { Overlays } from '@app/core/overlays';

/** The dialogs that the home and the older home open by themselves, the most urgent first. */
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

/** Ignores taps on a new dialog for 800 ms: it opens by itself, so the user was aiming at the home. */
function ignoreEarlyTaps({ target }: Event): void {
  const { style } = (target as HTMLElement).firstElementChild as HTMLElement;
  style.pointerEvents = 'none';
  setTimeout(() => (style.pointerEvents = ''), 800);
}

const pathOf = (url: string): string => url.split(/[?#;]/)[0];

/** Opens the dialogs of the home one after the other, and only while the user is on the home. */
@Injectable()
export class HomePrompts implements OnDestroy {
  private readonly overlays = inject(Overlays);
  private readonly router = inject(Router);
  private readonly waiting = new Map<Prompt, () => Promise<unknown>>();
  private current?: Prompt;
  private reopenCurrent?: () => Promise<unknown>;
  private isBusy = false;
  private isAway = false;
  /** The path of the page that the user is leaving, while the next one is still loading. */
  private leavingPath?: string;
  private readonly navigation = this.router.events.subscribe(event => {
    const here = pathOf(this.router.url);
    if (event instanceof NavigationStart) this.setLeavingPath(pathOf(event.url) === here ? undefined : here);
    if (!hasNavigationEnded(event)) return;
    // The user stays if the next page fails to load or a guard rejects them.
    const hasFailed = !(event instanceof NavigationEnd);
    if (hasFailed || here === this.leavingPath) this.setLeavingPath(undefined);
  });

  /**
   * Opens a prompt as soon as nothing more urgent waits. `open` resolves once the user has closed it. Ignored if the prompt is already
   * open. If it still waits, the new `open` replaces the old one.
   */
  offer(prompt: Prompt, open: () => Promise<unknown>): void {
    if (prompt === this.current) return;
    this.waiting.set(prompt, open);
    void this.openNext();
  }

  /** Removes prompts that have not opened yet, before the data behind them loads again. */
  withdraw(...prompts: Prompt[]): void {
    for (const prompt of prompts) this.waiting.delete(prompt);
  }

  /** The user is on the home, so waiting prompts can open. */
  enter(): void {
    this.isAway = false;
    void this.openNext();
  }
  /** The user has left the home, so no prompt may open over the next page. One that was about to open waits until they return. */
  leave(): void {
    this.isAway = true;
    this.leavingPath = undefined;
    this.requeueCurrent();
  }
  ngOnDestroy(): void {
    this.navigation.unsubscribe();
    this.leave();
  }
  private setLeavingPath(from: string | undefined): void {
    // The navigation back to the home starts while the user is still away.
    if (this.isAway || from === this.leavingPath) return;
    this.leavingPath = from;
    if (from === undefined) void this.openNext();
    else this.requeueCurrent();
  }
  private requeueCurrent(): void {
    if (this.current && this.overlays.cancelOpening()) this.waiting.set(this.current, this.reopenCurrent!);
  }

  private async openNext(): Promise<void> {
    if (this.isBusy) return;
    this.isBusy = true;
    // Waits until the user has closed what they have opened themselves.
    await this.overlays.whenAllClosed();
    const isOnHome = !this.isAway && this.leavingPath === undefined;
    const prompt = isOnHome ? PROMPTS.find(name => this.waiting.has(name)) : undefined;
    if (prompt) await this.openPrompt(prompt);
    this.isBusy = false;
    if (prompt) void this.openNext();
  }
  private async openPrompt(prompt: Prompt): Promise<void> {
    const open = this.waiting.get(prompt);
    this.waiting.delete(prompt);
    this.current = prompt;
    this.reopenCurrent = open;
    const controller = new AbortController();
    document.addEventListener('ionModalWillPresent', ignoreEarlyTaps, { once: true, signal: controller.signal });
    try {
      await open?.();
    } catch (failure) {
      // The network failed before the code of the dialog had loaded. The dialog opens on a later visit.
      console.debug('Not asked', prompt, failure);
    }
    this.current = undefined;
    controller.abort();
  }
}
