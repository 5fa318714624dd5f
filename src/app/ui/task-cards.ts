import { computed, Directive, effect, inject, input, output, signal, untracked } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { WholeList } from '@app/core/whole-list';

/**
 * The base class for cards with tasks of the business, among the other parts of a page. Without tasks it takes no
 * space. While it loads, it reserves space only if there were tasks last time, so that the parts around it don't move.
 * For the same reason an error shows only to users who had tasks last time.
 */
@Directive({ host: { '[class.sec]': 'isShown' } })
export abstract class TaskCards {
  /** False while the page refreshes. When it turns true again, the list reloads; the old cards stay until then. */
  readonly isCurrent = input(true);
  /** The page has no other part, so an error always shows. */
  readonly isAlone = input(false);
  /** The user has answered a task, or only opened it. */
  readonly changed = output<'answered' | 'read'>();

  protected readonly overlays = inject(Overlays);
  protected abstract readonly name: 'consents' | 'debit-notes' | 'deliveries' | 'loan-orders';
  protected abstract readonly list: WholeList<{ id: number }>;
  /** There were tasks when the list last loaded. */
  private readonly hadTasks = computed(() => listsWithTasks().includes(this.name));
  /** During this visit, cards or the space for them were shown. Once all tasks are done, their place says so until the next visit. */
  private readonly hasTakenSpace = signal(false);

  constructor() {
    effect(() => {
      if (this.isCurrent()) untracked(() => this.load());
    });
    effect(() => {
      if ((this.count || untracked(this.hadTasks)) && !this.isAlone()) this.hasTakenSpace.set(true);
    });
    effect(() => {
      if (this.list.state() === 'ready') this.remember(this.count > 0);
    });
  }
  private remember(isThere: boolean): void {
    if (isThere === untracked(this.hadTasks)) return;
    const others = untracked(listsWithTasks).filter(name => name !== this.name);
    storage.setRecord('waitingLists', isThere ? [...others, this.name] : others);
  }
  /** Cards stay visible even if they don't load again. Guests have no business, so there is nothing to load. */
  load(): void {
    if (!storage.has('organization')) return;
    if (this.count) this.list.reload();
    else this.list.restart();
  }

  /** Removes the old cards and loads new ones. */
  restart(): void {
    this.list.rows.set([]);
    this.list.restart();
  }

  /** Opens a task. If the user answered it there, its card is removed. */
  protected async open(id: number | undefined, ...modal: Parameters<Overlays['modal']>): Promise<boolean> {
    const isAnswered = await this.overlays.modal(...modal);
    if (isAnswered) this.list.rows.update(rows => rows.filter(row => row.id !== id));
    this.load();
    this.changed.emit(isAnswered ? 'answered' : 'read');
    return !!isAnswered;
  }

  get count(): number {
    return this.list.rows().length;
  }
  get isShown(): boolean {
    if (this.count > 0 || this.isDone) return true;
    const state = this.list.state();
    return (state !== 'ready' && this.hadTasks()) || (state === 'failed' && this.isAlone());
  }
  get isDone(): boolean {
    return this.hasTakenSpace() && !this.count && this.list.state() === 'ready';
  }
  /** Whether there is anything to show; undefined until that is known. */
  get hasContent(): boolean | undefined {
    if (this.isShown) return true;
    const state = this.list.state();
    const isLoading = state !== 'ready' && state !== 'failed' && storage.has('organization');
    return isLoading ? undefined : false;
  }
  /** Call this when the user comes back to the page: no space is reserved for tasks that are done. */
  startVisit(): void {
    this.hasTakenSpace.set(this.count > 0);
  }
}

const listsWithTasks = (): string[] => storage.record('waitingLists') ?? [];
