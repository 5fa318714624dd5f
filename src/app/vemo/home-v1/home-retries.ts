import { Injectable } from '@angular/core';

/** Keeps failed requests of the home until `retryAll` sends them again. */
@Injectable()
export class HomeRetries {
  private readonly loads = new Map<string, () => void>();

  /** Returns an error handler that stores the request for `retryAll`: `error: retries.retryLater('manager', () => this.getKamDetail())`. */
  readonly retryLater = (key: string, load: () => void) => (): void => void this.loads.set(key, load);

  retryAll(): void {
    const loads = [...this.loads.values()];
    this.loads.clear();
    for (const load of loads) load();
  }
}
