import type { Server as HttpServer } from 'node:http';
import { Server, type Socket } from 'socket.io';
import type { Caller } from './area';
import { callerOfToken } from './callers';

/** An event that a phone sent over its live connection. */
export interface LiveCall {
  origin: string;
  caller: Caller;
  socket: Socket;
  payload: Record<string, never>;
}
/** What an area does on live events: export it as `events` beside the area's calls. */
export type LiveEvents = Record<string, (call: LiveCall) => void>;

const room = (organizationId: string): string => `organization:${organizationId}`;
const chat = (id: string): string => `chat:${id}`;

/** The live connections of all phones, one group for each business. */
class Live {
  private io!: Server;

  open(http: HttpServer, here: { origin: string }, events: LiveEvents): void {
    this.io = new Server(http, { path: '/chat-socket', transports: ['websocket'], serveClient: false });
    this.io.use((socket, next) => {
      socket.data.caller = this.callerOf(socket);
      next(socket.data.caller ? undefined : new Error('Please sign in again'));
    });
    this.io.on('connection', socket => {
      const caller = socket.data.caller as Caller;
      if (caller.organizationId) void socket.join(room(caller.organizationId));
      const take = (name: string, payload: LiveCall['payload']) => {
        if (name !== 'disconnect' && !this.mayStay(socket)) return;
        try {
          events[name]?.({ origin: here.origin, caller, socket, payload: payload ?? {} });
        } catch (error) {
          console.error(name, error);
        }
      };
      for (const name of Object.keys(events)) socket.on(name, (payload: LiveCall['payload']) => take(name, payload));
      take('connection', {});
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
  /** Ends a connection whose session has ended, or whose user no longer works for the business. */
  private mayStay(phone: Socket): boolean {
    const may = !!this.callerOf(phone);
    if (!may) phone.disconnect();
    return may;
  }
  private phonesIn(group: string): Socket[] {
    return [...(this.io.sockets.adapter.rooms.get(group) ?? [])]
      .flatMap(phone => this.io.sockets.sockets.get(phone) ?? [])
      .filter(phone => this.mayStay(phone));
  }

  /** Sends an event to the phones that are connected for this business: to all of them, or to those that are meant. */
  send(organizationId: string, event: string, payload: unknown, isMeant: (phone: Socket) => boolean = () => true): void {
    for (const phone of this.phonesIn(room(organizationId))) if (isMeant(phone)) phone.emit(event, payload);
  }
  /** A phone looks at one chat at a time. */
  enter(socket: Socket, id: string): void {
    for (const other of socket.rooms) if (other.startsWith(chat(''))) void socket.leave(other);
    void socket.join(chat(id));
  }
  /** The phones of a business that have this chat open. */
  within(id: string, organizationId: string): Socket[] {
    return this.phonesIn(chat(id)).filter(phone => (phone.data.caller as Caller).organizationId === organizationId);
  }
  isOnline(organizationId: string): boolean {
    return !!this.io.sockets.adapter.rooms.get(room(organizationId))?.size;
  }
  async close(): Promise<void> {
    await this.io.close();
  }
}
export const live = new Live();
