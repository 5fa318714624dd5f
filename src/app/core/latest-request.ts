import { DestroyRef, inject } from '@angular/core';
import type { Subscription } from 'rxjs';

/**
 * Runs the requests that a page repeats, of which only the newest response counts: each new one cancels the one before.
 * The last one is cancelled when the page is destroyed. Create it in a field:
 *
 *   private readonly loading = new LatestRequest();
 *   this.loading.latest = this.web.getProfileDetail(id).subscribe(…);
 */
export class LatestRequest {
  private current?: Subscription;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.stop());
  }

  set latest(run: Subscription) {
    this.stop();
    this.current = run;
  }
  stop(): void {
    this.current?.unsubscribe();
  }
}
