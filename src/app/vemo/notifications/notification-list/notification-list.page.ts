import { Component, inject, signal } from '@angular/core';
import { ActionSheetController } from '@ionic/angular/action-sheet-controller';
import { NavController } from '@ionic/angular/nav-controller';
import { map } from 'rxjs';
import { environment } from '@env';
import { PagedList } from '@app/core/paged-list';
import { tapMessage } from '@app/core/server-message';
import { translate } from '@app/core/words';
import { Outside, webAddress } from '@app/device/outside';
import type { NotificationRecord } from '@app/records/app';
import { AwsEventService } from '@app/services/event/aws-event.service';
import { TraderEventType } from '@app/services/event/event-stream.config';
import { NotificationService } from '@app/services/notification.service';
import { routingURL } from '@app/services/routing-navigation.modal';
import { UnreadService } from '@app/services/unread.service';
import { UtilService } from '@app/services/util.service';
import { BaseModule } from '@app/ui/base.module';
import { ListFrameComponent } from '@app/ui/list-frame.component';
import { RefreshComponent } from '@app/ui/refresh.component';
import { DateAgoPipe } from '@app/services/date-ago.pipe';

/** The user's notifications, newest first. */
@Component({
  selector: 'app-notification-list',
  imports: [BaseModule, DateAgoPipe, ListFrameComponent, RefreshComponent],
  templateUrl: './notification-list.page.html',
  styleUrl: './notification-list.page.scss',
})
export class NotificationListPage {
  private readonly notifications = inject(NotificationService);
  private readonly util = inject(UtilService);
  private readonly _aws = inject(AwsEventService);
  private readonly outside = inject(Outside);
  private readonly nav = inject(NavController);
  private readonly sheets = inject(ActionSheetController);

  readonly notification_list = new PagedList<NotificationRecord>(({ skip, limit }) => this.loadData(skip, limit), 50);
  readonly unread_count = signal(0);
  readonly unread = inject(UnreadService);
  readonly tasksText = (count: number) => translate(count === 1 ? 'one-task-needs-your-answer' : 'tasks-need-your-answer', { count });

  readonly isExternal = (url?: string): boolean => !!webAddress(url);

  doRefresh(): void {
    this.notification_list.restart();
  }

  openTasks(): void {
    void this.nav.navigateForward(`/${routingURL.PendingTasksPage}`);
  }

  private loadData(skip: number, limit: number) {
    return this.notifications.getNotificationList(skip, limit, 'mobile').pipe(
      map(({ data, total, unread_count }) => {
        this.unread_count.set(unread_count);
        return { data, count: total };
      }),
    );
  }

  navigateToDetail(notification: NotificationRecord): void {
    if (notification.navigation_available) {
      this._aws.triggerTraderEvent(TraderEventType.Notification_Prompt);
      this.openLink(notification.notification_url ?? '');
    }
    if (!notification.is_read) this.unread_count.update(count => count - 1);
    notification.is_read = true;
    this.markAsRead(notification.notification_id);
  }
  private openLink(url: string): void {
    // Ignores URLs that are neither a web address nor a path of the app, such as "javascript:…".
    if (!this.outside.open(url) && !/^\s*[a-z][a-z\d+.-]*:/i.test(url)) void this.nav.navigateForward(url);
  }

  async notificationMarkasRead(): Promise<void> {
    const sheet = await this.sheets.create({
      buttons: [
        { text: translate('mark-as-read'), icon: 'checkmark-circle-outline', handler: () => this.markAsRead() },
        { text: translate('cancel'), icon: 'close-outline', role: 'cancel' },
      ],
    });
    await sheet.present();
  }

  /** Marks one notification as read, or all if there is no id. */
  markAsRead(id?: string): void {
    this.notifications
      .notificationMarkAsRead({ productKey: environment.product_key, receiptId: id ?? '*', isNew: false, isRead: true })
      .subscribe({
        next: () => this.notification_list.reload(),
        error: (failure: unknown) => {
          // No error message for a single notification: the user tapped it to open its link.
          if (!id) void this.util.presentToast(tapMessage(failure));
        },
      });
  }
}
