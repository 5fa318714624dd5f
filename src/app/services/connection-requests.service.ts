import { inject, Injectable, signal } from '@angular/core';
import { catchError, firstValueFrom, forkJoin, map, type Observable, of, timeout } from 'rxjs';
import { storage } from '@app/core/storage';
import type { ConnectionRecord } from '@app/records/network';
import { WebService } from './web.service';

const ALL = { skip: 0, limit: 100 };
/** So many milliseconds an answer counts as new, and so many after one that didn't come it is asked for again. */
const FRESH = 5000;

/** What was asked of a business, and when that was asked for. */
interface Known {
  business?: string;
  at: number;
  received: readonly ConnectionRecord[];
}
const NOTHING: Known = { at: 0, received: [] };

const isWith = (id: string) => (request: ConnectionRecord) => request.organization_profile_data.organization_id._id === id;

/** The open requests for connections. The record of a business says only that there is one, not who has asked. */
@Injectable({ providedIn: 'root' })
export class ConnectionRequests {
  private readonly web = inject(WebService);
  private readonly known = signal(NOTHING);

  /** What a business has asked of the user's own, as far as that is known. */
  from(organizationId: string): ConnectionRecord | undefined {
    const { business, received } = this.known();
    return business === storage.record('organization')?._id ? received.find(isWith(organizationId)) : undefined;
  }
  /** Finds that out. Whoever shows it calls this in an effect, which runs again when no answer came. */
  find(): void {
    const business = storage.record('organization')?._id;
    const known = this.known();
    const isSame = known.business === business;
    if (!business || (isSame && Date.now() - known.at < FRESH)) return;
    this.known.set({ business, at: Date.now(), received: isSame ? known.received : [] });
    this.load('Received').subscribe({
      next: received => this.known.set({ business, at: Date.now(), received }),
      // What was known holds until then.
      error: () => setTimeout(() => this.known.update(known => ({ ...known, at: 0 })), FRESH),
    });
  }
  /** One of them was answered. */
  changed(): void {
    this.known.set(NOTHING);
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
