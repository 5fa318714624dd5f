import type { Socket } from 'socket.io-client';
import { removeDirectionOverrides } from '@app/core/direction.interceptor';
import type { ChatServerEvents, ChatClientEvents } from '@app/records/chat';

/** The delay in milliseconds before reconnecting to a server that refused or closed the connection. */
const RECONNECT_DELAY = 5000;

/**
 * A connection to the chat server that can be used before it is open. Calls made while the socket library still loads run once it has
 * loaded; messages sent while offline go out after the reconnect.
 */
export class ChatSocket {
  private socket?: Socket;
  private isEnded = false;
  private queue: ((socket: Socket) => void)[] = [];

  /**
   * `load` imports the library and resolves to a function that opens the connection. Without `load`, this is the placeholder used before
   * sign-in. `onRefused` is called when the server refuses the connection.
   */
  constructor(
    load?: () => Promise<() => Socket>,
    private readonly onRefused?: () => void,
  ) {
    if (!load) this.isEnded = true;
    else void load().then(
      open => this.connect(open),
      () => this.disconnect(),
    ); // prettier-ignore
  }

  on<E extends keyof ChatServerEvents>(event: E, handler: (what: ChatServerEvents[E]) => void): void {
    this.withSocket(socket => socket.on(event as string, handler));
  }
  /** Removes one handler, or all handlers of this event. */
  off<E extends keyof ChatServerEvents>(event: E, handler?: (what: ChatServerEvents[E]) => void): void {
    this.withSocket(socket => socket.off(event as string, handler));
  }
  emit<E extends keyof ChatClientEvents>(event: E, data: ChatClientEvents[E]): void {
    this.withSocket(socket => socket.emit(event, data));
  }
  /** Whether a message sent now goes out at once. */
  get isConnected(): boolean {
    // The socket notices a lost network only after a while, so this also checks the browser's own state.
    return !!this.socket?.connected && navigator.onLine;
  }
  /** Reconnects. The server has no event for leaving a chat, and a new connection has joined none. */
  reconnect(): void {
    if (!this.isEnded) this.socket?.disconnect().connect();
  }
  disconnect(): void {
    this.isEnded = true;
    this.queue = [];
    this.socket?.disconnect();
  }

  private connect(open: () => Socket): void {
    if (this.isEnded) return;
    const socket = (this.socket = open());
    // Registered first, so that every other handler gets texts without direction override characters.
    socket.onAny((_name, ...news: unknown[]) => void removeDirectionOverrides(news));
    // The library reconnects by itself only after a lost network, not after a refusal by the server.
    const again = () => {
      if (socket.active) return;
      this.onRefused?.();
      setTimeout(() => this.isEnded || socket.connect(), RECONNECT_DELAY);
    };
    socket.on('connect_error', again);
    socket.on('disconnect', reason => reason === 'io server disconnect' && again());
    for (const use of this.queue) use(socket);
    this.queue = [];
  }
  private withSocket(call: (socket: Socket) => void): void {
    if (this.socket) call(this.socket);
    else if (!this.isEnded) this.queue.push(call);
  }
}
