import { inject, Injectable } from '@angular/core';
import { catchError, firstValueFrom, forkJoin, map, type Observable, of, timeout } from 'rxjs';
import { storage } from '@app/core/storage';
import type { ConnectionRecord } from '@app/records/network';
import { WebService } from './web.service';

const ALL = { skip: 0, limit: 100 };
/** So many milliseconds an answer counts as new. */
const FRESH = 60_000;
/** And so many after one that didn't come it is asked for again. */
const SOON = 5000;

const isWith = (id: string) => (request: ConnectionRecord) => request.organization_profile_data.organization_id._id === id;

/** The open requests for connections. The record of a business says only that there is one, not who has asked. */
@Injectable({ providedIn: 'root' })
export class ConnectionRequests {
  private readonly web = inject(WebService);
  private received: readonly ConnectionRecord[] = [];
  private asked?: { business?: string; at: number };

  /** What a business has asked of the user's own, as far as that is known; a first call finds out. */
  from(organizationId: string): ConnectionRecord | undefined {
    const business = storage.record('organization')?._id;
    if (this.asked?.business !== business) this.received = [];
    if (business && (this.asked?.business !== business || Date.now() - this.asked.at > FRESH)) {
      const asked = (this.asked = { business, at: Date.now() });
      this.load('Received').subscribe({
        next: received => (this.received = received),
        // What was known holds until then.
        error: () => (asked.at = Date.now() - FRESH + SOON),
      });
    }
    return this.received.find(isWith(organizationId));
  }
  /** One of them was answered. */
  changed(): void {
    this.asked = undefined;
  }

  /** Asks anew who has asked whom. */
  between(organizationId: string): Promise<{ sent?: ConnectionRecord; received?: ConnectionRecord }> {
    const find = (kind: 'Sent' | 'Received') =>
      this.load(kind).pipe(
        map(requests => requests.find(isWith(organizationId))),
        catchError(() => of(undefined)),
      );
    return firstValueFrom(forkJoin({ sent: find('Sent'), received: find('Received') }));
  }
  private load(kind: 'Sent' | 'Received'): Observable<readonly ConnectionRecord[]> {
    return this.web.getConnectionList(kind, ALL).pipe(
      timeout(5000),
      map(({ data }) => data),
    );
  }
}
