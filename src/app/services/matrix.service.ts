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

/** Tells what is unread in the rooms whose talks open in the trades module. The app neither sends nor shows them itself. */
@Injectable({ providedIn: 'root' })
export class MatrixService extends BackEnd {
  /** The one of this session. */
  client?: MatrixRooms;
  /** Messages came, or were read somewhere. */
  readonly news = new Subject<void>();
  private setup?: Promise<void>;

  readonly getMatrixToken = (reader: MatrixReader) =>
    this.post<{ token: string; mUserId: string }>(tradeBaseUrl, '/user/save-user-token', reader);

  /** True once the client has started; without it, the unread counts just don't show. */
  async getInitialSetup(): Promise<boolean> {
    try {
      // Home and tabs begin at the same time and share what comes of it.
      await (this.setup ??= this.start().finally(() => (this.setup = undefined)));
      return true;
    } catch {
      return false;
    }
  }

  /** How much is unread in a room; nothing when the room isn't known, or not yet. */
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
      // It asks for news as long as it lives, so it has to notice that its user is gone.
      news: () => (isCurrent() ? this.news.next() : client.stop()),
      refused: () => isCurrent() && storage.remove('matrixToken', 'matrixuserId'),
    });
    this.client = client;
    void client.follow();
  }
}
