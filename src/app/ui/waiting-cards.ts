import { Directive, type DoCheck, inject, Input, type OnChanges, type OnInit, output, type SimpleChanges } from '@angular/core';
import { Overlays } from '@app/core/overlays';
import { storage } from '@app/core/storage';
import type { WholeList } from '@app/core/whole-list';

/**
 * What waits for the business, as cards among the other parts of a page. Without any it takes no room; while it loads it
 * keeps room only if there was something last time, so that the parts around it stand still. The same goes for one that
 * fails: who never had any isn't told that none could be loaded.
 */
@Directive({ host: { '[class.sec]': 'isShown' } })
export abstract class WaitingCards implements OnChanges, OnInit, DoCheck {
  /** Turns false while the page refreshes. Back at true it loads again; what it shows stays until then. */
  @Input() isCurrent = true;
  /** The page has no other part: a failure always shows. */
  @Input() isAlone = false;
  /** The user has dealt with one of them, or looked at it. */
  readonly changed = output<void>();

  protected readonly overlays = inject(Overlays);
  protected abstract readonly name: 'consents' | 'debit-notes' | 'deliveries' | 'loan-orders';
  protected abstract readonly list: WholeList<unknown>;
  private wasThere = false;
  /** Shown in this visit: when nothing waits any more, its place says so until the next one. */
  private isKept = false;

  ngOnChanges({ isCurrent }: SimpleChanges): void {
    // The page is being drawn by what this list says now.
    if (isCurrent?.firstChange === false && this.isCurrent) void Promise.resolve().then(() => this.load());
  }
  ngOnInit(): void {
    this.wasThere = remembered().includes(this.name);
    this.isKept = this.wasThere && !this.isAlone;
    this.load();
  }
  /** A guest has no business that anything could wait for. */
  private load(): void {
    if (storage.has('organization')) this.list.restart();
  }

  /** Opens one of them. Afterwards it may no longer wait. */
  protected async open(...modal: Parameters<Overlays['modal']>): Promise<void> {
    await this.overlays.modal(...modal);
    this.load();
    this.changed.emit();
  }

  get count(): number {
    return this.list.rows.length;
  }
  get isShown(): boolean {
    const { state } = this.list;
    return this.count > 0 || this.isDone || (state !== 'ready' && this.wasThere) || (state === 'failed' && this.isAlone);
  }
  get isDone(): boolean {
    return this.isKept && !this.count && this.list.state === 'ready';
  }
  /** Whether there is anything to show; nothing until that is known. */
  get shows(): boolean | undefined {
    return (
      this.isShown || (this.list.state === 'ready' || this.list.state === 'failed' || !storage.has('organization') ? false : undefined)
    );
  }
  /** The user comes back to the page: no place is kept for what is done. */
  begin(): void {
    this.isKept = this.count > 0;
  }

  ngDoCheck(): void {
    this.isKept ||= this.count > 0 && !this.isAlone;
    if (this.list.state !== 'ready' || this.wasThere === this.count > 0) return;
    this.wasThere = this.count > 0;
    const others = remembered().filter(name => name !== this.name);
    storage.setRecord('waitingLists', this.wasThere ? [...others, this.name] : others);
  }
}

const remembered = (): string[] => storage.record('waitingLists') ?? [];
