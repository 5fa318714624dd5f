import { Injectable } from '@angular/core';
import { query } from '@app/core/address';
import { BackEnd, bases, failIfEmpty } from '@app/core/back-end';
import type { NotificationPage } from '@app/records/app';

const { baseurl } = bases;

interface ReadMark {
  productKey: string;
  /** The ID of one notification, or "*" for all. */
  receiptId: string;
  isNew: false;
  isRead: true;
}

/** The notifications that the platform has sent to the user. */
@Injectable({ providedIn: 'root' })
export class NotificationService extends BackEnd {
  readonly getNotificationList = (skip: number, limit: number, device: string) =>
    this.post<NotificationPage>(baseurl, '/notification/get-notification-list' + query({ device }), { skip, limit }).pipe(failIfEmpty);
  /** The number of notifications since the user last tapped the bell. */
  readonly getNotificationMeta = () => this.get<{ new_count: number }>(baseurl, '/notification/get-notification-count');
  readonly clearNewNotification = () => this.post(baseurl, '/notification/update-new-notification');
  readonly notificationMarkAsRead = (mark: ReadMark) => this.patch(baseurl, '/notification', mark);
  readonly markAsRead = (body: object) => this.post(baseurl, '/notification/update-notification-status', body);
  readonly saveFCMToken = (body: object) => this.post(baseurl, '/user/fcm-token', body);
}
