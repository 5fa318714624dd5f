import { Injectable } from '@angular/core';
import { firstValueFrom, Subject } from 'rxjs';
import { BackEnd, bases } from '@app/core/back-end';
import { rememberSession } from '@app/core/session';
import { storage } from '@app/core/storage';
import { MatrixRooms } from './matrix-rooms';

const { tradeBaseUrl } = bases;

interface MatrixReader {
  organizationId: string;
  profileId?: string;
  systemUserId: string;
  organizationName?: string;
}

/** The unread counts of the Matrix rooms. */
@Injectable({ providedIn: 'root' })
export class MatrixService extends BackEnd {
  client?: MatrixRooms;
  /** Emits when messages arrive, or are read on any device. */
  readonly unreadChanged = new Subject<void>();
  private setup?: Promise<void>;

  readonly getMatrixToken = (reader: MatrixReader) =>
    this.post<{ token: string; mUserId: string }>(tradeBaseUrl, '/user/save-user-token', reader);

  /** True once the client has started. */
  async getInitialSetup(): Promise<boolean> {
    try {
      // Simultaneous calls share one request.
      await (this.setup ??= this.start().finally(() => (this.setup = undefined)));
      return true;
    } catch {
      return false;
    }
  }

  /** The number of unread messages in a room; `undefined` when the room is unknown or not loaded yet. */
  unreadCount(roomId: string): number | undefined {
    return this.client?.unreadCount(roomId);
  }

  private async start(): Promise<void> {
    if (!storage.has('matrixToken')) await this.exchangeToken();
    const isRunning = this.client?.isRunning && this.client.token === storage.text('matrixToken');
    if (!isRunning) this.createClient();
  }

  private async exchangeToken(): Promise<void> {
    const isCurrent = rememberSession();
    const { token, mUserId } = await firstValueFrom(
      this.getMatrixToken({
        organizationId: this.realm_identifier,
        profileId: storage.record('sn-org-profile')?._id,
        systemUserId: this.user_id,
        organizationName: storage.record('organization')?.organization_name,
      }),
    );
    if (!isCurrent()) throw new Error('The session has ended');
    storage.setText('matrixToken', token);
    storage.setText('matrixuserId', mUserId);
  }

  private createClient(): void {
    const token = storage.text('matrixToken');
    const isCurrent = () => storage.text('matrixToken') === token;
    const client = new MatrixRooms(token, {
      // The client polls until it is stopped, so it has to stop itself once the user has logged out.
      onNews: () => (isCurrent() ? this.unreadChanged.next() : client.stop()),
      onRefused: () => isCurrent() && storage.remove('matrixToken', 'matrixuserId'),
    });
    this.client = client;
    void client.startPolling();
  }
}
