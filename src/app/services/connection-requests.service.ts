import { inject, Injectable, signal } from '@angular/core';
import { catchError, firstValueFrom, forkJoin, map, type Observable, of, timeout } from 'rxjs';
import { storage } from '@app/core/storage';
import type { ConnectionRecord } from '@app/records/network';
import { WebService } from './web.service';

const ALL = { skip: 0, limit: 100 };
/** In milliseconds: how long a response counts as fresh, and how long to wait before retrying a failed request. */
const CACHE_TIME = 5000;

/** The connection requests that a business has received, and when they were loaded. */
interface LoadedRequests {
  business?: string;
  at: number;
  received: readonly ConnectionRecord[];
}
const NOTHING: LoadedRequests = { at: 0, received: [] };

const isWith = (id: string) => (request: ConnectionRecord) => request.organization_profile_data.organization_id._id === id;

/** The pending connection requests between the user's business and others. */
@Injectable({ providedIn: 'root' })
export class ConnectionRequests {
  private readonly web = inject(WebService);
  private readonly loaded = signal(NOTHING);

  /** The request that another business has sent to the user's, if it is loaded. */
  receivedFrom(organizationId: string): ConnectionRecord | undefined {
    const { business, received } = this.loaded();
    return business === storage.record('organization')?._id ? received.find(isWith(organizationId)) : undefined;
  }
  /** Loads the received requests. Call this in an effect: it reads the signal, so the effect runs again after a failure. */
  refresh(): void {
    const business = storage.record('organization')?._id;
    const known = this.loaded();
    const isSame = known.business === business;
    if (!business || (isSame && Date.now() - known.at < CACHE_TIME)) return;
    this.loaded.set({ business, at: Date.now(), received: isSame ? known.received : [] });
    this.load('Received').subscribe({
      next: received => this.loaded.set({ business, at: Date.now(), received }),
      // Keeps the earlier requests until the retry.
      error: () => setTimeout(() => this.loaded.update(known => ({ ...known, at: 0 })), CACHE_TIME),
    });
  }
  /** Discards the loaded requests, so that the next `refresh` loads them again. */
  invalidate(): void {
    this.loaded.set(NOTHING);
  }

  /** Loads the requests between the user's business and another one, in both directions. */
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
