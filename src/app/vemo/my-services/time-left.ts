import { DestroyRef, inject, signal } from '@angular/core';
import type { ServiceRequestRecord } from '@app/records/services';
import { UtilService } from '@app/services/util.service';

/** The countdown until a request's quotes expire, updated every second between `start` and `stop`. */
export class TimeLeft {
  private readonly util = inject(UtilService);
  private readonly now = signal(0);
  private ticker?: ReturnType<typeof setInterval>;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.stop());
  }
  start(): void {
    this.stop();
    this.ticker = setInterval(() => this.now.set(Date.now()), 1000);
  }
  stop(): void {
    clearInterval(this.ticker);
  }

  /** The remaining time; empty once no quote can be chosen any more. */
  of({ end_date, request_status, is_payment_pending }: ServiceRequestRecord): string {
    this.now();
    const isOpen = !is_payment_pending && ['Open', 'Awaiting Response'].includes(request_status);
    return isOpen && end_date ? this.util.getRunning(end_date, 'D') : '';
  }
}
