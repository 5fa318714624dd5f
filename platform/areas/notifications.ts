/*
 * Serves the notifications of the signed-in user and keeps their two marks, new and read. Notices
 * belong to a user, while the open tasks listed beside them belong to the user's current
 * organization. Texts are put into the request's language only when they are sent out, and the
 * stored notices are changed in place.
 */
import { type Area, page } from '../area';
import { inLanguage } from '../seeds/notice-words';
import { notices } from '../seeds/notices';
import { turnsOf } from '../turns';
import { newestFirst } from '../world';

const notifications: Area = {
  'POST ACC/notification/get-notification-list': ({ world, body, caller, headers }) => {
    const language = headers['accept-language'] ?? '';
    const own = notices(world)
      .filter(n => n.user === caller.userId)
      .sort(newestFirst);
    // Only the page is cut down: `own` stays whole, so the unread count covers all pages.
    const { data, count } = page(own, body);
    return {
      data: data.map(({ _id, title, description, created_at, notification_url, is_read, is_new }) => ({
        notification_id: _id,
        title: inLanguage(title, language),
        description: inLanguage(description, language),
        created_at,
        notification_url,
        navigation_available: !!notification_url,
        is_read,
        is_new,
      })),
      total: count,
      unread_count: own.filter(n => !n.is_read).length,
      // What is still to be done, whether or not its news was read.
      turns: (caller.organizationId ? turnsOf(world, caller.organizationId) : []).map(({ title, description, path, urgency }) => ({
        title: inLanguage(title, language),
        description: inLanguage(description, language),
        notification_url: `/${path}`,
        urgency,
      })),
    };
  },
  'GET ACC/notification/get-notification-count': ({ world, caller }) => ({
    new_count: notices(world).filter(n => n.user === caller.userId && n.is_new).length,
  }),
  'POST ACC/notification/update-new-notification': ({ world, caller }) => {
    // Clears the new mark alone, so the count of new ones drops to zero while unread ones stay
    // unread.
    for (const notice of notices(world).filter(n => n.user === caller.userId)) notice.is_new = false;
    return {};
  },
  'PATCH ACC/notification': ({ world, body, caller }) => {
    const { receiptId, isNew, isRead } = body;
    // A star means all of the caller's notices. The id of somebody else's matches nothing and
    // still gets the empty answer. Both marks are written together, so one left out of the body
    // becomes false.
    for (const notice of notices(world).filter(n => n.user === caller.userId && (receiptId === '*' || n._id === receiptId)))
      Object.assign(notice, { is_new: !!isNew, is_read: !!isRead });
    return {};
  },
  'POST ACC/notification/update-notification-status': () => ({}),
};
export default notifications;
