import { Directive, type DoCheck, Input, type OnChanges, type OnDestroy, type OnInit, type SimpleChanges } from '@angular/core';
import { storage } from '@app/core/storage';
import type { WholeList } from '@app/core/whole-list';

/**
 * What waits for the business, as cards among the other parts of a page. Without any it takes no room; while it loads it
 * keeps room only if there was something last time, so that the parts around it stand still.
 */
@Directive({ host: { '[class.sec]': 'isShown' } })
export abstract class WaitingCards implements OnChanges, OnInit, DoCheck, OnDestroy {
  /** Turns false while the page refreshes. Back at true it loads again; what it shows stays until then. */
  @Input() isCurrent = true;

  protected abstract readonly name: 'consents' | 'debit-notes' | 'deliveries';
  protected abstract readonly list: WholeList<unknown>;
  private wasThere = false;

  ngOnChanges({ isCurrent }: SimpleChanges): void {
    if (!isCurrent.firstChange && this.isCurrent) this.load();
  }
  ngOnInit(): void {
    this.wasThere = remembered().includes(this.name);
    this.load();
  }
  ngOnDestroy(): void {
    this.list.stop();
  }
  /** A guest has no business that anything could wait for. */
  private load(): void {
    if (storage.has('organization')) this.list.restart();
  }

  get count(): number {
    return this.list.rows.length;
  }
  get isShown(): boolean {
    return this.count > 0 || this.list.state === 'failed' || (this.list.state === 'first' && this.wasThere);
  }

  ngDoCheck(): void {
    if (this.list.state !== 'ready' || this.wasThere === this.count > 0) return;
    this.wasThere = this.count > 0;
    const others = remembered().filter(name => name !== this.name);
    storage.setRecord('waitingLists', this.wasThere ? [...others, this.name] : others);
  }
}

const remembered = (): string[] => storage.record('waitingLists') ?? [];
