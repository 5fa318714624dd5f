import type { Server as HttpServer } from 'node:http';
import { Server, type Socket } from 'socket.io';
import { callerOfToken } from './callers';
import type { Caller } from './endpoint';

/** An event that a phone sent over its live connection. */
export interface LiveCall {
  origin: string;
  caller: Caller;
  socket: Socket;
  payload: Record<string, never>;
}
/** An area's handlers of live events, exported as `events` beside the area's routes. */
export type LiveEvents = Record<string, (call: LiveCall) => void>;

const organizationRoom = (organizationId: string): string => `organization:${organizationId}`;
const chatRoom = (id: string): string => `chat:${id}`;

/** The live connections of all phones, with one room for each business, and one for each chat. */
class Live {
  private io!: Server;

  /** `here` gets its origin only after the start, so it is read at each event. */
  open(http: HttpServer, here: { origin: string }, events: LiveEvents): void {
    this.io = new Server(http, { path: '/chat-socket', transports: ['websocket'], serveClient: false });
    this.io.use((socket, next) => {
      socket.data.caller = this.callerOf(socket);
      next(socket.data.caller ? undefined : new Error('Please sign in again'));
    });
    this.io.on('connection', socket => {
      const caller = socket.data.caller as Caller;
      if (caller.organizationId) void socket.join(organizationRoom(caller.organizationId));
      const handle = (name: string, payload: LiveCall['payload']) => {
        if (name !== 'disconnect' && !this.canStay(socket)) return;
        try {
          events[name]?.({ origin: here.origin, caller, socket, payload: payload ?? {} });
        } catch (error) {
          console.error(name, error);
        }
      };
      for (const name of Object.keys(events)) socket.on(name, (payload: LiveCall['payload']) => handle(name, payload));
      handle('connection', {});
    });
  }

  private callerOf({ handshake }: Socket): Caller | undefined {
    const { token, realm_identifier } = handshake.query;
    try {
      return callerOfToken(String(token ?? ''), String(realm_identifier ?? ''));
    } catch {
      // The user doesn't work for that business.
      return undefined;
    }
  }
  /** Whether a phone's session is still valid for its business; disconnects the phone if not. */
  private canStay(phone: Socket): boolean {
    const isValid = !!this.callerOf(phone);
    if (!isValid) phone.disconnect();
    return isValid;
  }
  private phonesIn(room: string): Socket[] {
    return [...(this.io.sockets.adapter.rooms.get(room) ?? [])]
      .flatMap(phone => this.io.sockets.sockets.get(phone) ?? [])
      .filter(phone => this.canStay(phone));
  }

  /** Sends an event to all connected phones of this business, or only to those that `isMeant` selects. */
  send(organizationId: string, event: string, payload: unknown, isMeant: (phone: Socket) => boolean = () => true): void {
    for (const phone of this.phonesIn(organizationRoom(organizationId))) if (isMeant(phone)) phone.emit(event, payload);
  }
  /** Joins a chat and leaves all others, since a phone shows one chat at a time. */
  enterChat(socket: Socket, id: string): void {
    for (const other of socket.rooms) if (other.startsWith(chatRoom(''))) void socket.leave(other);
    void socket.join(chatRoom(id));
  }
  /** The phones of a business that have this chat open. */
  phonesInChat(id: string, organizationId: string): Socket[] {
    return this.phonesIn(chatRoom(id)).filter(phone => (phone.data.caller as Caller).organizationId === organizationId);
  }
  isOnline(organizationId: string): boolean {
    return this.phonesIn(organizationRoom(organizationId)).length > 0;
  }
  async close(): Promise<void> {
    await this.io.close();
  }
}
export const live = new Live();
