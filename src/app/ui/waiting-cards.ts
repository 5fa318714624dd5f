import { computed, Directive, effect, inject, input, output, signal, untracked } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { WholeList } from '@app/core/whole-list';

/**
 * What waits for the business, as cards among the other parts of a page. Without any it takes no room; while it loads it
 * keeps room only if there was something last time, so that the parts around it stand still. The same goes for one that
 * fails: who never had any isn't told that none could be loaded.
 */
@Directive({ host: { '[class.sec]': 'isShown' } })
export abstract class WaitingCards {
  /** Turns false while the page refreshes. Back at true it loads again; what it shows stays until then. */
  readonly isCurrent = input(true);
  /** The page has no other part: a failure always shows. */
  readonly isAlone = input(false);
  /** The user has dealt with one of them, or only looked at it. */
  readonly changed = output<'answered' | 'read'>();

  protected readonly overlays = inject(Overlays);
  protected abstract readonly name: 'consents' | 'debit-notes' | 'deliveries' | 'loan-orders';
  protected abstract readonly list: WholeList<{ id: number }>;
  /** There was something to do when it last loaded. */
  private readonly wasThere = computed(() => remembered().includes(this.name));
  /** Shown in this visit: when nothing waits any more, its place says so until the next one. */
  private readonly isKept = signal(false);

  constructor() {
    effect(() => {
      if (this.isCurrent()) untracked(() => this.load());
    });
    effect(() => {
      if ((this.count || untracked(this.wasThere)) && !this.isAlone()) this.isKept.set(true);
    });
    effect(() => {
      if (this.list.state() === 'ready') this.remember(this.count > 0);
    });
  }
  private remember(isThere: boolean): void {
    if (isThere === untracked(this.wasThere)) return;
    const others = untracked(remembered).filter(name => name !== this.name);
    storage.setRecord('waitingLists', isThere ? [...others, this.name] : others);
  }
  /** What shows stays, even if it doesn't load again. A guest has no business that anything could wait for. */
  load(): void {
    if (!storage.has('organization')) return;
    if (this.count) this.list.renew();
    else this.list.restart();
  }

  /** Opens one of them. What was answered there waits no longer. */
  protected async open(id: number | undefined, ...modal: Parameters<Overlays['modal']>): Promise<void> {
    const isAnswered = await this.overlays.modal(...modal);
    if (isAnswered) this.list.rows.update(rows => rows.filter(row => row.id !== id));
    this.load();
    this.changed.emit(isAnswered ? 'answered' : 'read');
  }

  get count(): number {
    return this.list.rows().length;
  }
  get isShown(): boolean {
    const state = this.list.state();
    return this.count > 0 || this.isDone || (state !== 'ready' && this.wasThere()) || (state === 'failed' && this.isAlone());
  }
  get isDone(): boolean {
    return this.isKept() && !this.count && this.list.state() === 'ready';
  }
  /** Whether there is anything to show; nothing until that is known. */
  get shows(): boolean | undefined {
    const state = this.list.state();
    return this.isShown || (state === 'ready' || state === 'failed' || !storage.has('organization') ? false : undefined);
  }
  /** The user comes back to the page: no place is kept for what is done. */
  begin(): void {
    this.isKept.set(this.count > 0);
  }
}

const remembered = (): string[] => storage.record('waitingLists') ?? [];
