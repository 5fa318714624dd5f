import { Injectable } from '@angular/core';
import type { MatrixClient } from 'matrix-js-sdk';
import { firstValueFrom, Subject } from 'rxjs';
import { environment } from '@env';
import { BackEnd, bases } from '@app/core/back-end';
import { rememberSession } from '@app/core/session';
import { storage } from '@app/core/storage';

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
  client?: MatrixClient;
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
    return this.client?.getRoom(roomId)?.getUnreadNotificationCount();
  }

  private async start(): Promise<void> {
    if (!storage.has('matrixToken')) await this.exchangeToken();
    const isRunning = this.client?.clientRunning && this.client.getAccessToken() === storage.text('matrixToken');
    if (!isRunning) await this.createClient();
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

  private async createClient(): Promise<void> {
    const [{ ClientEvent, createClient, HttpApiEvent, MemoryStore, RoomEvent }, { logger }] = await Promise.all([
      import('matrix-js-sdk'),
      import('matrix-js-sdk/lib/logger'),
    ]);
    // It comments on every step otherwise, and on every moment without a network. Its types hide that the level can be set.
    (logger as unknown as { setLevel(level: string, keep: boolean): void }).setLevel('silent', false);
    const accessToken = storage.text('matrixToken');
    const userId = storage.text('matrixuserId');
    // Left to itself it writes the user's name into the phone's storage, where it would outlive them.
    const client = createClient({ baseUrl: environment.matrixServer, accessToken, userId, store: new MemoryStore() });
    // There are no calls here, so it needn't ask again and again how they would be connected.
    Object.assign(client, { canSupportVoip: false });
    const isCurrent = () => storage.text('matrixToken') === accessToken;
    // It asks for news as long as it lives, so it has to notice that its user is gone.
    client.on(ClientEvent.Sync, () => (isCurrent() ? this.news.next() : client.stopClient()));
    client.on(RoomEvent.Timeline, () => isCurrent() && this.news.next());
    client.on(HttpApiEvent.SessionLoggedOut, () => {
      client.stopClient();
      if (isCurrent()) storage.remove('matrixToken', 'matrixuserId');
    });
    await client.startClient();
    this.client = client;
  }
}
