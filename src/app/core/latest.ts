import { DestroyRef, inject } from '@angular/core';
import type { Subscription } from 'rxjs';

/**
 * What a page asks for again and again, of which only the newest answer counts. It ends with its page, which makes it in a field:
 *
 *   private readonly loading = new Latest();
 *   this.loading.run = this.web.getProfile(id).subscribe(…);
 */
export class Latest {
  private current?: Subscription;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.stop());
  }

  set run(run: Subscription) {
    this.stop();
    this.current = run;
  }
  stop(): void {
    this.current?.unsubscribe();
  }
}
