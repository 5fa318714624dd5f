import type { Socket } from 'socket.io-client';
import { straight } from '@app/core/direction.interceptor';
import type { ChatNews, ChatRequests } from '@app/records/chat';

/** So long it waits before it calls a server again that has turned it away. */
const AWAY = 5000;

/**
 * A connection to the chat server that can be used at once. What a page asks of it before the connection's library is
 * there is done as soon as it is; what is said while the network is away is said when it is back.
 */
export class ChatSocket {
  private socket?: Socket;
  private ended = false;
  private waiting: ((socket: Socket) => void)[] = [];

  /**
   * `load` fetches the library and answers with what opens the connection. Without it this stands for the time before
   * anybody has signed in. `refused` hears that the server has turned the phone away.
   */
  constructor(
    load?: () => Promise<() => Socket>,
    private readonly refused?: () => void,
  ) {
    if (!load) this.ended = true;
    else void load().then(
      open => this.begin(open),
      () => this.disconnect(),
    ); // prettier-ignore
  }

  on<E extends keyof ChatNews>(news: E, handler: (what: ChatNews[E]) => void): void {
    this.use(socket => socket.on(news as string, handler));
  }
  /** Ends one handler, or all that listen to this. */
  off<E extends keyof ChatNews>(news: E, handler?: (what: ChatNews[E]) => void): void {
    this.use(socket => socket.off(news as string, handler));
  }
  emit<E extends keyof ChatRequests>(request: E, what: ChatRequests[E]): void {
    this.use(socket => socket.emit(request, what));
  }
  /** Whether what is said now goes out at once. */
  get isConnected(): boolean {
    // A connection notices only after a while that its network is gone.
    return !!this.socket?.connected && navigator.onLine;
  }
  /** There is no word for leaving a chat: a new connection has entered none. */
  renew(): void {
    if (!this.ended) this.socket?.disconnect().connect();
  }
  disconnect(): void {
    this.ended = true;
    this.waiting = [];
    this.socket?.disconnect();
  }

  private begin(open: () => Socket): void {
    if (this.ended) return;
    const socket = (this.socket = open());
    // Before anybody else hears of it.
    socket.onAny((_name, ...news: unknown[]) => void straight(news));
    // The library comes back by itself from a lost network only.
    const again = () => {
      if (socket.active) return;
      this.refused?.();
      setTimeout(() => this.ended || socket.connect(), AWAY);
    };
    socket.on('connect_error', again);
    socket.on('disconnect', reason => reason === 'io server disconnect' && again());
    for (const use of this.waiting) use(socket);
    this.waiting = [];
  }
  private use(what: (socket: Socket) => void): void {
    if (this.socket) what(this.socket);
    else if (!this.ended) this.waiting.push(what);
  }
}
