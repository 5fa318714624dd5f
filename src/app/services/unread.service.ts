import { inject, Injectable, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { numberOf } from '@app/core/numbers';
import { rememberSession } from '@app/core/session';
import { storage } from '@app/core/storage';
import type { ChatSocket } from './chat-socket';
import { ChatService } from './chat.service';
import { NotificationService } from './notification.service';
import { PostService } from './post.service';
import { UtilService } from './util.service';
import { WebService } from './web.service';

/** The counts of unseen items. */
@Injectable({ providedIn: 'root' })
export class UnreadService {
  private readonly chats = inject(ChatService);
  private readonly notifications = inject(NotificationService);
  private readonly web = inject(WebService);
  private readonly posts = inject(PostService);

  /** Notifications since the user last tapped the bell. */
  readonly new_count = signal(0);
  /** Unread chat messages. */
  readonly unreadCount = signal(0);
  /** The number of tasks that wait for the user. */
  readonly tasks = signal(Number(storage.text('homeTasks')));
  /** The feed has posts that are newer than those the user saw there. */
  readonly show_new_feed_batch = signal(false);
  private socket?: ChatSocket;

  constructor() {
    // Such a change mostly completes a task.
    inject(UtilService).isVirtualPage.subscribe(() => this.countTasks(Math.max(0, this.tasks() - 1)));
  }

  /** Clears the counts of the previous user. */
  reset(): void {
    this.new_count.set(0);
    this.unreadCount.set(0);
    this.tasks.set(Number(storage.text('homeTasks')));
    this.show_new_feed_batch.set(false);
  }

  countTasks(count: number): void {
    this.tasks.set(count);
    storage.setText('homeTasks', count);
  }

  getNotificationMeta(): void {
    if (storage.has('accessToken'))
      this.ask(this.notifications.getNotificationMeta(), answer => this.new_count.set(numberOf(answer.new_count) ?? 0));
  }
  clearNewNotification(): void {
    this.new_count.set(0);
    this.ask(this.notifications.clearNewNotification());
  }

  getUnreadCount(): void {
    // Guests have no chats.
    if (!storage.has('accessToken')) return;
    this.watchMessages();
    const reader = {
      organizationId: storage.text('realmIdentifier') || null,
      organizationName: storage.record('organization')?.organization_name ?? null,
      profileId: storage.record('sn-org-profile')?._id ?? null,
      systemUserId: storage.text('systemUserId') || null,
    };
    this.ask(this.web.getUnreadCount(reader), answer => this.unreadCount.set(numberOf(answer.count) ?? 0));
  }

  /** Updates the count when a message arrives, and after a reconnect, because messages may have been missed. */
  private watchMessages(): void {
    if (this.socket === this.chats.socket) return;
    this.socket = this.chats.socket;
    this.socket.on('get-room-data', () => this.getUnreadCount());
    this.socket.on('connect', () => this.getUnreadCount());
  }

  checkForNewFeed(): void {
    this.ask(this.posts.getPostFeed({ skip: 0, limit: 1, apply_preference: true }), ({ returnValue }) => {
      const newest = returnValue?.data?.[0];
      if (!newest) return;
      const seen = storage.text('last_loaded_post_created_at');
      this.show_new_feed_batch.set((seen ? Date.parse(seen) : 0) < Date.parse(newest.created_at));
    });
  }

  /** Keeps the old count when the request fails: that is not worth an error message. */
  private ask<T>(request: Observable<T>, take: (answer: T) => void = () => undefined): void {
    const isCurrent = rememberSession();
    request.subscribe({ next: answer => isCurrent() && take(answer), error: () => undefined });
  }
}
