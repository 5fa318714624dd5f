import { Injectable } from '@angular/core';
import { environment } from '@env';
import { path } from '@app/core/address';
import { BackEnd, bases } from '@app/core/back-end';
import { whenIdle } from '@app/core/idle';
import { storage } from '@app/core/storage';
import type { ChatMessageRecord, ChatRoomRecord } from '@app/records/chat';
import type { ListQuery, Page } from '@app/records/lists';
import { ChatSocket } from './chat-socket';

const { social_network_base_url } = bases;

/** The chat between businesses: its rooms and messages, and the live connection of the business in use. */
@Injectable({ providedIn: 'root' })
export class ChatService extends BackEnd {
  /** Each opening puts a new one here, so a page registers its handlers whenever it is entered. */
  socket = new ChatSocket();

  constructor() {
    super();
    // A connection doesn't outlive its network, but it may take long to notice, or wait before it tries again.
    addEventListener('online', () => this.socket.renew());
  }

  readonly getRoomList = (filter: ListQuery) =>
    this.get<{ data: ChatRoomRecord[]; count: { count: number }[] }>(social_network_base_url, '/room/room', {
      type: 'organization',
      ...filter,
    });
  readonly getRoomDetail = (roomId: string) =>
    this.get<ChatRoomRecord>(social_network_base_url, path`/room/room-detail/${roomId}`, { type: 'organization' });
  /** Newest first. */
  readonly getMessagesByRoomID = (roomId: string, part: { skip: number; limit: number }) =>
    this.get<Page<ChatMessageRecord>>(social_network_base_url, path`/message/get-messages/${roomId}`, part);
  readonly deleteMessages = (messageId: string, type: 'All' | 'Me') =>
    this.delete<unknown>(social_network_base_url, path`/message/delete/${messageId}`, { type });
  readonly deleteRoom = (roomId: string) => this.delete<unknown>(social_network_base_url, path`/room/delete/${roomId}`);
  /** The room with another organisation. Without one, this call makes it. */
  readonly getChatRoom = (organizationId: string) =>
    this.post<{ room_id: string; is_new: boolean }>(social_network_base_url, path`/room/create-room/${organizationId}`);

  /** Connects the business that is stored now, in place of the one before. */
  enableSocketConnection(): void {
    this.closeSocketConnection();
    const query = withoutEmpty({
      token: storage.text('accessToken'),
      productkey: environment.product_key,
      org_portal_name: storage.record('organization')?.organization_portal_name,
      realm_identifier: storage.text('realmIdentifier'),
      system_user_id: storage.text('systemUserId'),
    });
    this.socket = new ChatSocket(async () => {
      // The first page comes before its messages.
      await new Promise<void>(whenIdle);
      const { io } = await import('socket.io-client');
      return () => io(server, { path: environment.websocket_path, transports: ['websocket'], forceNew: true, query });
    }, this.refused);
  }
  /** Maybe the session has ended: any other call learns that, too, and ends it in the app. */
  private readonly refused = (): void => {
    const { socket } = this;
    this.getRoomList({ skip: 0, limit: 1 }).subscribe({
      error: ({ status }: { status?: number }) => status === 401 && socket.disconnect(),
    });
  };
  closeSocketConnection(): void {
    this.socket.disconnect();
  }
}

// The address carries the session token, so it only ever travels encrypted outside development.
const server = environment.production ? environment.accounts_base_url.replace(/^http:/, 'https:') : environment.accounts_base_url;

const withoutEmpty = (values: Record<string, string | undefined>): Record<string, string> =>
  Object.fromEntries(Object.entries(values).filter((entry): entry is [string, string] => !!entry[1]));
