import type { Socket } from 'socket.io-client';
import { settle } from '../../test-session';
import { ChatSocket } from './chat-socket';

/** A fake socket that records the calls made to it. */
function connection() {
  const calls: string[] = [];
  const record = (method: string) => (name?: string) => void calls.push([method, name].filter(Boolean).join(' '));
  const socket = { on: record('on'), off: record('off'), emit: record('emit'), disconnect: record('disconnect'), onAny: () => undefined };
  return { calls, socket: socket as unknown as Socket };
}

describe('ChatSocket', () => {
  it('runs earlier calls in order once the library has loaded', async () => {
    const { calls, socket } = connection();
    const chat = new ChatSocket(() => Promise.resolve(() => socket));
    chat.on('message-created', () => undefined);
    chat.emit('enter-room', { room_id: 'r1' });
    expect(calls).toEqual([]);
    await settle();
    chat.off('message-created');
    expect(calls.slice(-3)).toEqual(['on message-created', 'emit enter-room', 'off message-created']);
  });
  it('reconnects after the server refused the connection, unless it was closed meanwhile', async () => {
    vi.useFakeTimers();
    const handlers: Record<string, (why?: string) => void> = {};
    const socket = {
      active: false,
      on: (name: string, handler: () => void) => (handlers[name] = handler),
      onAny: vi.fn(),
      connect: vi.fn(),
      disconnect: vi.fn(),
    };
    const refused = vi.fn();
    const chat = new ChatSocket(() => Promise.resolve(() => socket as unknown as Socket), refused);
    await vi.advanceTimersByTimeAsync(0);
    handlers['connect_error']();
    await vi.advanceTimersByTimeAsync(10_000);
    handlers['disconnect']('io server disconnect');
    await vi.advanceTimersByTimeAsync(10_000);
    expect([socket.connect.mock.calls.length, refused.mock.calls.length]).toEqual([2, 2]);
    handlers['disconnect']('io client disconnect');
    handlers['connect_error']();
    chat.disconnect();
    await vi.advanceTimersByTimeAsync(10_000);
    expect(socket.connect).toHaveBeenCalledTimes(2);
  });
  it('removes direction overrides from received events', async () => {
    let receive!: (name: string, message: unknown) => void;
    const { socket } = connection();
    Object.assign(socket, { onAny: (listener: typeof receive) => (receive = listener) });
    new ChatSocket(() => Promise.resolve(() => socket));
    await settle();
    const message = { data: { text: 'Paid\u202E 001' } };
    receive('get-message-data', message);
    expect(message).toEqual({ data: { text: 'Paid 001' } });
  });
  it('never opens after it was closed', async () => {
    const open = vi.fn();
    const chat = new ChatSocket(() => Promise.resolve(open));
    chat.disconnect();
    await settle();
    expect(open).not.toHaveBeenCalled();
  });
});
