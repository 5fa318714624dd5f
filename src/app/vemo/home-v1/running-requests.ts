import { signal } from '@angular/core';
import type { Subscription } from 'rxjs';

/** The running requests of a part of the home, by key. A new request cancels the last one with the same key. */
export class RunningRequests {
  private readonly subscriptions = signal<ReadonlyMap<string, Subscription>>(new Map());

  track(key: string, subscription: Subscription): void {
    this.subscriptions().get(key)?.unsubscribe();
    this.subscriptions.update(open => new Map(open).set(key, subscription));
    subscription.add(() => this.subscriptions.update(open => new Map([...open].filter(([, other]) => other !== subscription))));
  }
  /** Whether a request with one of these keys is running. Without keys, whether any is. */
  isRunning(...keys: string[]): boolean {
    const subscriptions = this.subscriptions();
    return keys.length ? keys.some(key => subscriptions.has(key)) : subscriptions.size > 0;
  }
  stop(): void {
    for (const load of this.subscriptions().values()) load.unsubscribe();
  }
}
