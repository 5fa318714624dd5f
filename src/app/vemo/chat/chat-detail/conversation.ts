import { computed, inject, signal } from '@angular/core';
import { type Observable, of, retry, Subject, type Subscription, switchMap, throwError, timer } from 'rxjs';
import { clockTime } from '@app/core/dates';
import { isForbidden, isRefused } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { ChatMessageRecord, ChatNews, ChatRoomRecord } from '@app/records/chat';
import type { Page } from '@app/records/lists';
import { ChatService } from '@app/services/chat.service';
import { UnreadService } from '@app/services/unread.service';
import { chatDay, midnight } from '../chat-date.pipe';
import { ChatOutbox } from '../chat-outbox';

/** A message as it shows: worked out when it comes, not whenever the page looks. */
export interface Line {
  message: ChatMessageRecord;
  time: string;
  isMine: boolean;
}
interface Day {
  at: number;
  lines: Line[];
}

/** The messages of one chat, and who is on the other side. A page makes one for itself, enters it and leaves it. */
export class Conversation {
  readonly messageslist = signal<ChatMessageRecord[]>([]);
  readonly days = computed(() => this.byDay(this.messageslist()));
  readonly message_count = signal(0);
  readonly limit = 10;
  readonly roomDetail = signal<ChatRoomRecord | undefined>(undefined);
  /** Nobody will say any more with whom this is. */
  readonly isNameless = signal(false);
  readonly showLoader = signal(true);
  isLoadingOlder = false;
  readonly hasOlderFailed = signal(false);
  readonly error = signal<unknown>(undefined);
  /** The latest message is in sight; whoever reads it goes on seeing the latest one. */
  readsAlong = true;
  /** Something came below while the user reads further up. */
  readonly hasNews = signal(false);
  /** The latest message is to be shown, or older ones have come above what the user reads. */
  readonly changed = new Subject<'latest' | 'older'>();

  private readonly chats = inject(ChatService);
  private readonly outbox = inject(ChatOutbox);
  private readonly unread = inject(UnreadService);
  private readonly own = storage.record('organization')?._id;
  private room?: Subscription;
  private newest?: Subscription;
  private isOutdated = false;
  private older?: Subscription;
  private off: (() => void)[] = [];

  constructor(private readonly id: string) {}

  enter(): void {
    this.load();
    const stored = this.outbox.stored.subscribe(message => message.room_id === this.id && this.take(message, true));
    this.off.push(() => stored.unsubscribe());
    this.listen('get-message-data', ({ data }) => data?._id && data.room_id === this.id && this.take(data));
    this.listen('delete-message', ({ message_id }) => this.forget(message_id));
    this.listen('message-delivered', ({ profile_status }) => {
      this.roomDetail.update(room => room && { ...room, profile_status });
      this.promote('Sent', 'Delivered');
    });
    this.listen('user-status', ({ profile_status, last_seen }) =>
      this.roomDetail.update(room => room && { ...room, profile_status, last_seen }),
    );
    this.listen('live-users', () => this.promote('Delivered', 'Read'));
    // A new connection has entered no room and has missed what came meanwhile.
    this.listen('connect', () => this.load());
  }
  leave(): void {
    this.room?.unsubscribe();
    for (const off of this.off.splice(0)) off();
  }
  /** The page is gone. */
  end(): void {
    this.newest?.unsubscribe();
    this.older?.unsubscribe();
  }
  private listen<E extends keyof ChatNews>(news: E, handler: (what: ChatNews[E]) => void): void {
    const { socket } = this.chats;
    socket.on(news, handler);
    this.off.push(() => socket.off(news, handler));
  }

  private load(): void {
    this.chats.socket.emit('enter-room', { room_id: this.id });
    this.room?.unsubscribe();
    // Nobody should write without seeing to whom, so it is asked for as long as the chat is open, less and less often.
    const later = (failure: unknown, times: number) => (isRefused(failure) ? throwError(() => failure) : timer(Math.min(times, 10) * 3000));
    this.room = this.chats
      .getRoomDetail(this.id)
      .pipe(retry({ delay: later }))
      .subscribe({ next: room => this.roomDetail.set(room), error: () => this.isNameless.set(true) });
    this.loadNewest();
  }
  /** It is gone, or somebody else's: what is written here would reach nobody. */
  get isClosed(): boolean {
    return isForbidden(this.error());
  }
  retry(): void {
    this.showLoader.set(true);
    this.load();
  }

  private loadNewest(): void {
    if (this.error()) this.showLoader.set(true);
    this.error.set(undefined);
    const known = this.messageslist();
    const isKnown = ({ _id }: ChatMessageRecord) => known.some(old => old._id === _id);
    // Whoever reads further up keeps what they read, so everything since then has to be there, too.
    const isComplete = this.readsAlong ? () => true : (data: ChatMessageRecord[]) => !data.length || data.some(isKnown);
    this.newest?.unsubscribe();
    this.isOutdated = false;
    this.newest = this.since(isComplete).subscribe({
      next: ({ data, count }) => {
        const live = this.messageslist().filter(message => !known.includes(message));
        // Without a common message there may be others between: the older ones are loaded again when the user goes there.
        const older = data.some(isKnown)
          ? known.slice(
              0,
              known.findIndex(old => data.some(({ _id }) => _id === old._id)),
            )
          : [];
        // In a room that came whole, what isn't there was deleted.
        const messages = merged(data.length < count ? older : [], [...data.toReversed(), ...live]);
        this.messageslist.set(messages);
        this.message_count.set(Math.max(count, messages.length));
        this.showLoader.set(false);
        this.unread.getUnreadCount();
        if (this.readsAlong) this.changed.next('latest');
        else if (data.length && !isKnown(data[0])) this.hasNews.set(true);
        if (this.isOutdated) this.loadNewest();
      },
      error: (failure: unknown) => {
        if (this.showLoader()) this.error.set(failure);
        this.showLoader.set(false);
      },
    });
  }
  /** The newest messages, newest first, page by page until there are enough. */
  private since(isComplete: (data: ChatMessageRecord[]) => boolean, later: ChatMessageRecord[] = []): Observable<Page<ChatMessageRecord>> {
    return this.chats.getMessagesByRoomID(this.id, { skip: later.length, limit: this.limit }).pipe(
      switchMap(({ data, count }) => {
        const all = [...later, ...data];
        return isComplete(data) ? of({ data: all, count }) : this.since(isComplete, all);
      }),
    );
  }

  get hasOlder(): boolean {
    return this.messageslist().length < this.message_count();
  }
  /** The user comes near the first message that is there. */
  wantsOlder(): boolean {
    return this.hasOlder && !this.isLoadingOlder && !this.hasOlderFailed() && !this.showLoader();
  }
  getMessagesByRoomID(): void {
    this.isLoadingOlder = true;
    this.hasOlderFailed.set(false);
    this.older = this.chats.getMessagesByRoomID(this.id, { skip: this.messageslist().length, limit: this.limit }).subscribe({
      next: ({ data, count }) => {
        const messages = merged(data.toReversed(), this.messageslist());
        this.messageslist.set(messages);
        // Without an older message the list is whole, whatever its count says.
        this.message_count.set(data.length ? count : messages.length);
        this.isLoadingOlder = false;
        this.changed.next('older');
      },
      error: () => {
        this.isLoadingOlder = false;
        this.hasOlderFailed.set(true);
      },
    });
  }

  private take(message: ChatMessageRecord, isOwn = false): void {
    const known = this.messageslist();
    const isNew = !known.some(old => old._id === message._id);
    this.messageslist.set(merged(known, [message]));
    if (isNew) this.message_count.update(count => count + 1);
    if (isOwn || this.readsAlong) this.changed.next('latest');
    else if (isNew) this.hasNews.set(true);
    // What didn't load for want of a network can be had now.
    if (this.error()) this.load();
  }
  forget(id: string | undefined): void {
    const known = this.messageslist();
    const without = known.filter(message => message._id !== id);
    if (!id || without.length === known.length) return;
    this.messageslist.set(without);
    this.message_count.update(count => count - 1);
  }
  private promote(from: ChatMessageRecord['status'], to: ChatMessageRecord['status']): void {
    const messages = this.messageslist();
    for (const message of messages) if (message.status === from) message.status = to;
    this.messageslist.set([...messages]);
    // An answer that is still on its way may not know it yet.
    this.isOutdated = !!this.newest && !this.newest.closed;
  }

  private byDay(messages: readonly ChatMessageRecord[]): Day[] {
    const days = new Map<number, Day>();
    for (const message of messages) {
      const date = new Date(message.created_at);
      const at = midnight(date);
      const day = days.get(at) ?? { at, lines: [] };
      days.set(at, day);
      day.lines.push({ message, time: clockTime(date), isMine: message.sender_id?._id === this.own });
    }
    return [...days.values()];
  }

  get presence(): string {
    const { profile_status, last_seen } = this.roomDetail() ?? {};
    if (profile_status === 'Online') return translate('online');
    if (!last_seen) return '';
    const date = new Date(last_seen);
    const isToday = midnight(date) === midnight(new Date());
    return translate('last-seen', { when: isToday ? clockTime(date) : chatDay(date) });
  }
}

const STEPS: readonly ChatMessageRecord['status'][] = ['New', 'Sent', 'Delivered', 'Read'];

/**
 * Both lists in one, each message once and in its newest state, in the order in which they were written. How far it has come
 * may be told late: what was read stays read.
 */
export function merged(old: readonly ChatMessageRecord[], news: readonly ChatMessageRecord[]): ChatMessageRecord[] {
  const byId = new Map<ChatMessageRecord['_id'], ChatMessageRecord>();
  for (const message of [...old, ...news]) {
    const known = byId.get(message._id);
    if (known && STEPS.indexOf(known.status) > STEPS.indexOf(message.status)) message.status = known.status;
    byId.set(message._id, message);
  }
  return [...byId.values()].sort((a, b) => Date.parse(a.created_at) - Date.parse(b.created_at));
}
