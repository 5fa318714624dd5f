import { Injectable } from '@angular/core';

/** What the home loads only once and didn't get. It is asked for again when the user comes back or pulls the home down. */
@Injectable()
export class HomeMissed {
  private readonly loads = new Map<string, () => void>();

  /** For the `error` of a load: `error: missed.note('stories', () => this.testimonialVideo())`. */
  readonly note = (what: string, load: () => void) => (): void => void this.loads.set(what, load);

  again(): void {
    const loads = [...this.loads.values()];
    this.loads.clear();
    for (const load of loads) load();
  }
}
