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

/** The chat between businesses: its rooms, its messages, and the live connection of the current business. */
@Injectable({ providedIn: 'root' })
export class ChatService extends BackEnd {
  /** Replaced by each `enableSocketConnection`, after which handlers must be registered again. */
  socket = new ChatSocket();

  constructor() {
    super();
    // When the network changes, the old connection is dead, but the socket may take long to notice or to retry.
    addEventListener('online', () => this.socket.reconnect());
  }

  readonly getRoomList = (filter: ListQuery) =>
    this.get<{ data: ChatRoomRecord[]; count: { count: number }[] }>(social_network_base_url, '/room/room', {
      type: 'organization',
      ...filter,
    });
  readonly getRoomDetail = (roomId: string) =>
    this.get<ChatRoomRecord>(social_network_base_url, path`/room/room-detail/${roomId}`, { type: 'organization' });
  /** The newest messages first. */
  readonly getMessagesByRoomID = (roomId: string, part: { skip: number; limit: number }) =>
    this.get<Page<ChatMessageRecord>>(social_network_base_url, path`/message/get-messages/${roomId}`, part);
  readonly deleteMessages = (messageId: string, type: 'All' | 'Me') =>
    this.delete<unknown>(social_network_base_url, path`/message/delete/${messageId}`, { type });
  readonly deleteRoom = (roomId: string) => this.delete<unknown>(social_network_base_url, path`/room/delete/${roomId}`);
  /** The room with another organisation. The server creates it if there is none yet. */
  readonly getChatRoom = (organizationId: string) =>
    this.post<{ room_id: string; is_new: boolean }>(social_network_base_url, path`/room/create-room/${organizationId}`);

  /** Connects the business that is in storage now and closes the previous connection. */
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
      // Loading the first page has priority over the chat.
      await new Promise<void>(whenIdle);
      const { io } = await import('socket.io-client');
      return () => io(server, { path: environment.websocket_path, transports: ['websocket'], forceNew: true, query });
    }, this.refused);
  }
  /** The refusal may mean that the session has expired. Any other request then fails with 401, which logs the user out. */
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

// The URL contains the session token, so the connection must be encrypted outside development.
const server = environment.production ? environment.accounts_base_url.replace(/^http:/, 'https:') : environment.accounts_base_url;

const withoutEmpty = (values: Record<string, string | undefined>): Record<string, string> =>
  Object.fromEntries(Object.entries(values).filter((entry): entry is [string, string] => !!entry[1]));
