import { environment } from '@env';

interface Sync {
  next_batch: string;
  rooms?: { join?: Record<string, { unread_notifications?: { notification_count?: number } }> };
}

/** Only the numbers are wanted, no messages. */
const nothing = { types: [] };
const FILTER = JSON.stringify({
  presence: nothing,
  account_data: nothing,
  room: { state: nothing, ephemeral: nothing, account_data: nothing, timeline: { limit: 1 } },
});
/** How long the server keeps a question without news, and how long to wait after one that failed. */
const WAIT = 30_000;
const PAUSE = 10_000;

/** What is unread in a user's rooms on the Matrix server, for as long as it follows them. */
export class MatrixRooms {
  private readonly unread = new Map<string, number>();
  private readonly ended = new AbortController();

  /** `refused`: the token is good for nothing any more. */
  constructor(
    readonly token: string,
    private readonly told: { news: () => void; refused: () => void },
  ) {}

  unreadCount(roomId: string): number | undefined {
    return this.unread.get(roomId);
  }
  get isRunning(): boolean {
    return !this.ended.signal.aborted;
  }
  stop(): void {
    this.ended.abort();
  }

  async follow(since = ''): Promise<void> {
    while (this.isRunning)
      try {
        since = await this.ask(since);
      } catch {
        if (this.isRunning) await new Promise(done => setTimeout(done, PAUSE));
      }
  }
  private async ask(since: string): Promise<string> {
    const query = new URLSearchParams({ filter: FILTER, timeout: String(since ? WAIT : 0), ...(since && { since }) });
    const answer = await fetch(`${environment.matrixServer}/_matrix/client/v3/sync?${query}`, {
      headers: { authorization: `Bearer ${this.token}` },
      signal: this.ended.signal,
    });
    if (answer.status === 401) {
      this.stop();
      this.told.refused();
    }
    if (!answer.ok) throw new Error(answer.statusText);
    const { next_batch, rooms } = (await answer.json()) as Sync;
    for (const [id, room] of Object.entries(rooms?.join ?? {})) this.unread.set(id, room.unread_notifications?.notification_count ?? 0);
    this.told.news();
    return next_batch;
  }
}
