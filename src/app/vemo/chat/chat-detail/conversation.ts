import { computed, inject, signal } from '@angular/core';
import { type Observable, of, retry, Subject, type Subscription, switchMap, throwError, timer } from 'rxjs';
import { clockTime } from '@app/core/dates';
import { isRefusedForGood, isRefused } from '@app/core/server-message';
import { storage } from '@app/core/storage';
import { translate } from '@app/core/words';
import type { ChatMessageRecord, ChatServerEvents, ChatRoomRecord } from '@app/records/chat';
import type { Page } from '@app/records/lists';
import { ChatService } from '@app/services/chat.service';
import { UnreadService } from '@app/services/unread.service';
import { chatDay, midnight } from '../chat-date.pipe';
import { ChatOutbox } from '../chat-outbox';

/** A message with its display values, computed once when it arrives instead of on every change detection. */
export interface MessageLine {
  message: ChatMessageRecord;
  time: string;
  isMine: boolean;
}
/** The messages of one day. */
interface Day {
  /** The start of the day, in milliseconds. */
  at: number;
  lines: MessageLine[];
}

/** The messages of one chat and the details of the other business. Its page calls `enter()` and `leave()`. */
export class Conversation {
  readonly messageslist = signal<ChatMessageRecord[]>([]);
  readonly days = computed(() => this.byDay(this.messageslist()));
  readonly message_count = signal(0);
  readonly limit = 10;
  readonly roomDetail = signal<ChatRoomRecord | undefined>(undefined);
  /** The server refused to say who the other business is, so its name stays unknown. */
  readonly isNameless = signal(false);
  readonly showLoader = signal(true);
  isLoadingOlder = false;
  readonly hasOlderFailed = signal(false);
  readonly error = signal<unknown>(undefined);
  /** The user is at the end of the list, so it keeps scrolling to new messages. */
  isAtEnd = true;
  /** A new message arrived while the user was scrolled up. */
  readonly hasNewMessages = signal(false);
  /** Tells the page to scroll to the latest message, or to keep its position because older messages were inserted above. */
  readonly changed = new Subject<'latest' | 'older'>();

  private readonly chats = inject(ChatService);
  private readonly outbox = inject(ChatOutbox);
  private readonly unread = inject(UnreadService);
  private readonly ownOrganizationId = storage.record('organization')?._id;
  private roomRequest?: Subscription;
  private newestRequest?: Subscription;
  /** The status of a message has changed while the newest messages were loading, so their response may hold the old one. */
  private isOutdated = false;
  private olderRequest?: Subscription;
  private cleanups: (() => void)[] = [];

  constructor(private readonly id: string) {}

  enter(): void {
    this.load();
    const stored = this.outbox.stored.subscribe(message => message.room_id === this.id && this.addMessage(message, true));
    this.cleanups.push(() => stored.unsubscribe());
    this.listen('get-message-data', ({ data }) => data?._id && data.room_id === this.id && this.addMessage(data));
    this.listen('delete-message', ({ message_id }) => this.removeMessage(message_id));
    this.listen('message-delivered', ({ profile_status }) => {
      this.roomDetail.update(room => room && { ...room, profile_status });
      // The other business is online, so it has received everything.
      this.promote('Sent', 'Delivered');
    });
    this.listen('user-status', ({ profile_status, last_seen }) =>
      this.roomDetail.update(room => room && { ...room, profile_status, last_seen }),
    );
    // The other business has this chat open, so it has read everything.
    this.listen('live-users', () => this.promote('Delivered', 'Read'));
    // After a reconnect the socket has to enter the room again, and messages may have been missed.
    this.listen('connect', () => this.load());
  }
  /** Stops listening. Messages that are loading still arrive, because the page may stay open under the next one. */
  leave(): void {
    this.roomRequest?.unsubscribe();
    for (const off of this.cleanups.splice(0)) off();
  }
  /** To be called when the page is destroyed: cancels the requests. */
  cancelRequests(): void {
    this.newestRequest?.unsubscribe();
    this.olderRequest?.unsubscribe();
  }
  private listen<E extends keyof ChatServerEvents>(event: E, handler: (what: ChatServerEvents[E]) => void): void {
    const { socket } = this.chats;
    socket.on(event, handler);
    this.cleanups.push(() => socket.off(event, handler));
  }

  private load(): void {
    this.chats.socket.emit('enter-room', { room_id: this.id });
    this.roomRequest?.unsubscribe();
    // The user must see whom they are writing to, so this retries while the chat is open, at growing intervals.
    const later = (failure: unknown, times: number) => (isRefused(failure) ? throwError(() => failure) : timer(Math.min(times, 10) * 3000));
    this.roomRequest = this.chats
      .getRoomDetail(this.id)
      .pipe(retry({ delay: later }))
      .subscribe({ next: room => this.roomDetail.set(room), error: () => this.isNameless.set(true) });
    this.loadNewest();
  }
  /** The room was deleted or belongs to others, so messages can't be sent here. */
  get isClosed(): boolean {
    return isRefusedForGood(this.error());
  }
  retry(): void {
    this.showLoader.set(true);
    this.load();
  }

  /** Loads the newest messages. Of those on screen only the older ones stay, and those that arrive while it is loading. */
  private loadNewest(): void {
    if (this.error()) this.showLoader.set(true);
    this.error.set(undefined);
    const known = this.messageslist();
    const isKnown = ({ _id }: ChatMessageRecord) => known.some(old => old._id === _id);
    // A user who is scrolled up keeps the messages on screen, so all newer ones have to load, or there would be a gap.
    const isComplete = this.isAtEnd ? () => true : (data: ChatMessageRecord[]) => !data.length || data.some(isKnown);
    this.newestRequest?.unsubscribe();
    this.isOutdated = false;
    this.newestRequest = this.loadUntil(isComplete).subscribe({
      next: ({ data, count }) => {
        const arrivedMeanwhile = this.messageslist().filter(message => !known.includes(message));
        const firstLoaded = known.findIndex(old => data.some(({ _id }) => _id === old._id));
        // Without an overlap there may be a gap between old and new messages, so the old ones are dropped and load again on scrolling.
        let older = firstLoaded < 0 ? [] : known.slice(0, firstLoaded);
        // The response holds the whole room, so messages missing from it were deleted.
        if (data.length >= count) older = [];
        const messages = mergeMessages(older, [...data.toReversed(), ...arrivedMeanwhile]);
        this.messageslist.set(messages);
        this.message_count.set(Math.max(count, messages.length));
        this.showLoader.set(false);
        this.unread.getUnreadCount();
        if (this.isAtEnd) this.changed.next('latest');
        else if (data.length && !isKnown(data[0])) this.hasNewMessages.set(true);
        if (this.isOutdated) this.loadNewest();
      },
      error: (failure: unknown) => {
        if (this.showLoader()) this.error.set(failure);
        this.showLoader.set(false);
      },
    });
  }
  /** The newest messages, newest first, loaded page by page until `isComplete`. */
  private loadUntil(
    isComplete: (data: ChatMessageRecord[]) => boolean,
    loaded: ChatMessageRecord[] = [],
  ): Observable<Page<ChatMessageRecord>> {
    return this.chats.getMessagesByRoomID(this.id, { skip: loaded.length, limit: this.limit }).pipe(
      switchMap(({ data, count }) => {
        const all = [...loaded, ...data];
        return isComplete(data) ? of({ data: all, count }) : this.loadUntil(isComplete, all);
      }),
    );
  }

  get hasOlder(): boolean {
    return this.messageslist().length < this.message_count();
  }
  /** Whether older messages should load when the user scrolls near the top. */
  canLoadOlder(): boolean {
    return this.hasOlder && !this.isLoadingOlder && !this.hasOlderFailed() && !this.showLoader();
  }
  loadOlder(): void {
    this.isLoadingOlder = true;
    this.hasOlderFailed.set(false);
    this.olderRequest = this.chats.getMessagesByRoomID(this.id, { skip: this.messageslist().length, limit: this.limit }).subscribe({
      next: ({ data, count }) => {
        const messages = mergeMessages(data.toReversed(), this.messageslist());
        this.messageslist.set(messages);
        // An empty page means that the list is complete, whatever count the server gives.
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

  private addMessage(message: ChatMessageRecord, isOwn = false): void {
    const known = this.messageslist();
    const isNew = !known.some(old => old._id === message._id);
    this.messageslist.set(mergeMessages(known, [message]));
    if (isNew) this.message_count.update(count => count + 1);
    if (isOwn || this.isAtEnd) this.changed.next('latest');
    else if (isNew) this.hasNewMessages.set(true);
    // An incoming message shows that the network is back, so the failed load is repeated.
    if (this.error()) this.load();
  }
  removeMessage(id: string | undefined): void {
    const known = this.messageslist();
    const without = known.filter(message => message._id !== id);
    if (!id || without.length === known.length) return;
    this.messageslist.set(without);
    this.message_count.update(count => count - 1);
  }
  /** Moves the messages with one status on to the next. */
  private promote(from: ChatMessageRecord['status'], to: ChatMessageRecord['status']): void {
    const messages = this.messageslist();
    for (const message of messages) if (message.status === from) message.status = to;
    this.messageslist.set([...messages]);
    this.isOutdated = !!this.newestRequest && !this.newestRequest.closed;
  }

  private byDay(messages: readonly ChatMessageRecord[]): Day[] {
    const days = new Map<number, Day>();
    for (const message of messages) {
      const date = new Date(message.created_at);
      const at = midnight(date);
      const day = days.get(at) ?? { at, lines: [] };
      days.set(at, day);
      day.lines.push({ message, time: clockTime(date), isMine: message.sender_id?._id === this.ownOrganizationId });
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

const STATUS_ORDER: readonly ChatMessageRecord['status'][] = ['New', 'Sent', 'Delivered', 'Read'];

/**
 * Merges both lists: each message once, in its newest version, sorted by time. Status updates may arrive late, so a status never goes back:
 * a read message stays read.
 */
export function mergeMessages(old: readonly ChatMessageRecord[], newer: readonly ChatMessageRecord[]): ChatMessageRecord[] {
  const byId = new Map<ChatMessageRecord['_id'], ChatMessageRecord>();
  for (const message of [...old, ...newer]) {
    const known = byId.get(message._id);
    if (known && STATUS_ORDER.indexOf(known.status) > STATUS_ORDER.indexOf(message.status)) message.status = known.status;
    byId.set(message._id, message);
  }
  return [...byId.values()].sort((a, b) => Date.parse(a.created_at) - Date.parse(b.created_at));
}
