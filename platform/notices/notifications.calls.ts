// The notifications of a user, with the tasks that wait for the business.

import type { Paging } from '@app/records/lists';
import { type Area, type Call, languageOf, pageOf } from '../endpoint';
import { newestFirst } from '../world';
import { fillSentence, type Text } from './notice-words';
import { notices } from './notices';
import { tasksOf } from './tasks';

/** The notifications about the selected business, and those for the user alone. */
const ownNotices = ({ caller }: Call) =>
  notices.filter(n => n.user === caller.userId && (!n.organization || n.organization === caller.organizationId));

const notifications: Area = {
  'POST ACC/notification/get-notification-list': (call: Call<Paging>) => {
    const { body, caller } = call;
    const inOwnLanguage = (text: Text) => text[languageOf(call)] ?? text['en'];
    // Reversed first, so that the later of two notifications with the same time comes first.
    const own = ownNotices(call).toReversed().sort(newestFirst);
    const { data, count } = pageOf(own, body);
    return {
      data: data.map(({ _id, title, description, created_at, notification_url, is_read, is_new }) => ({
        notification_id: _id,
        title: inOwnLanguage(title),
        description: inOwnLanguage(description),
        created_at,
        notification_url,
        navigation_available: !!notification_url,
        is_read,
        is_new,
      })),
      total: count,
      unread_count: own.filter(n => !n.is_read).length,
      // The open tasks, whether or not their notifications were read.
      turns: (caller.organizationId ? tasksOf(caller.organizationId, caller.userId) : []).map(({ title, description, path, urgency }) => ({
        title: inOwnLanguage(fillSentence(title)),
        description: inOwnLanguage(description),
        notification_url: `/${path}`,
        urgency,
      })),
    };
  },
  'GET ACC/notification/get-notification-count': call => ({
    new_count: ownNotices(call).filter(n => n.is_new).length,
  }),
  'POST ACC/notification/update-new-notification': call => {
    for (const notice of ownNotices(call)) notice.is_new = false;
    return {};
  },
  'PATCH ACC/notification': (call: Call<'notificationMarkAsRead'>) => {
    const { receiptId, isNew, isRead } = call.body;
    for (const notice of ownNotices(call).filter(n => receiptId === '*' || n._id === receiptId))
      Object.assign(notice, { is_new: !!isNew, is_read: !!isRead });
    return {};
  },
  // No page calls this: `PATCH ACC/notification` marks what was read.
  'POST ACC/notification/update-notification-status': () => ({}),
};
export default notifications;
