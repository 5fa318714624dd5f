import { signal } from '@angular/core';
import type { Subscription } from 'rxjs';

/** What a part of the home has under way, by name. Of each only the newest may answer. */
export class Loads {
  private readonly open = signal<ReadonlyMap<string, Subscription>>(new Map());

  run(what: string, load: Subscription): void {
    this.open().get(what)?.unsubscribe();
    this.open.update(open => new Map(open).set(what, load));
    load.add(() => this.open.update(open => new Map([...open].filter(([, other]) => other !== load))));
  }
  /** Whether one of these hasn't ended yet; without a name, any. */
  isOpen(...names: string[]): boolean {
    const open = this.open();
    return names.length ? names.some(name => open.has(name)) : open.size > 0;
  }
  /** Drops what is under way. */
  stop(): void {
    for (const load of this.open().values()) load.unsubscribe();
  }
}
