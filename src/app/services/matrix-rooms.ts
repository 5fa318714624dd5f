import { environment } from '@env';

interface Sync {
  next_batch: string;
  rooms?: { join?: Record<string, { unread_notifications?: { notification_count?: number } }> };
}

/** Only the unread counts are needed, so the filter excludes everything else. */
const nothing = { types: [] };
const FILTER = JSON.stringify({
  presence: nothing,
  account_data: nothing,
  room: { state: nothing, ephemeral: nothing, account_data: nothing, timeline: { limit: 1 } },
});
/** How long the server holds a request open without news, and the delay after a failed one, in milliseconds. */
const POLL_TIMEOUT = 30_000;
const RETRY_DELAY = 10_000;

/** The unread counts of a user's rooms on the Matrix server, updated by long polling. */
export class MatrixRooms {
  private readonly unread = new Map<string, number>();
  private readonly controller = new AbortController();

  /** `onRefused` is called when the server no longer accepts the token. */
  constructor(
    readonly token: string,
    private readonly callbacks: { onNews: () => void; onRefused: () => void },
  ) {}

  unreadCount(roomId: string): number | undefined {
    return this.unread.get(roomId);
  }
  get isRunning(): boolean {
    return !this.controller.signal.aborted;
  }
  stop(): void {
    this.controller.abort();
  }

  async startPolling(since = ''): Promise<void> {
    while (this.isRunning)
      try {
        since = await this.poll(since);
      } catch {
        if (this.isRunning) await new Promise(done => setTimeout(done, RETRY_DELAY));
      }
  }
  private async poll(since: string): Promise<string> {
    const query = new URLSearchParams({ filter: FILTER, timeout: String(since ? POLL_TIMEOUT : 0), ...(since && { since }) });
    const answer = await fetch(`${environment.matrixServer}/_matrix/client/v3/sync?${query}`, {
      headers: { authorization: `Bearer ${this.token}` },
      signal: this.controller.signal,
    });
    if (answer.status === 401) {
      this.stop();
      this.callbacks.onRefused();
    }
    if (!answer.ok) throw new Error(answer.statusText);
    const { next_batch, rooms } = (await answer.json()) as Sync;
    for (const [id, room] of Object.entries(rooms?.join ?? {})) this.unread.set(id, room.unread_notifications?.notification_count ?? 0);
    this.callbacks.onNews();
    return next_batch;
  }
}
