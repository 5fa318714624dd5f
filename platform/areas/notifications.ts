import { type Area, type Call, page } from '../area';
import { inLanguage } from '../seeds/notice-words';
import { notices } from '../seeds/notices';
import { organizations } from '../seeds/organizations';
import { turnsOf } from '../turns';
import { newestFirst } from '../world';

/** What somebody hears of themselves and of the businesses for which they work. Whoever has left one reads nothing more of it. */
const own = ({ world, caller }: Call) =>
  notices(world).filter(
    ({ user, organization }) => user === caller.userId && (!organization || caller.user.organizations.includes(organization)),
  );

const notifications: Area = {
  'POST ACC/notification/get-notification-list': call => {
    const { world, body, caller, headers } = call;
    const language = headers['accept-language'] ?? '';
    const all = own(call).sort(newestFirst);
    const { data, count } = page(all, body);
    return {
      data: data.map(({ _id, organization, title, description, created_at, notification_url, is_read, is_new }) => {
        // Its page is there only for whoever has chosen that business, and in another one it would pass for news of this one.
        const other = organization === caller.organizationId ? undefined : organizations(world).get(organization);
        const text = inLanguage(description, language);
        const path = other ? '' : notification_url;
        return {
          notification_id: _id,
          title: inLanguage(title, language),
          description: other ? `${other.organization_name}: ${text}` : text,
          created_at,
          notification_url: path,
          navigation_available: !!path,
          is_read,
          is_new,
        };
      }),
      total: count,
      unread_count: all.filter(n => !n.is_read).length,
      // What is still to be done, whether or not its news was read.
      turns: (caller.organizationId ? turnsOf(world, caller.organizationId, caller.userId) : []).map(
        ({ title, description, path, urgency }) => ({
          title: inLanguage(title, language),
          description: inLanguage(description, language),
          notification_url: `/${path}`,
          urgency,
        }),
      ),
    };
  },
  'GET ACC/notification/get-notification-count': call => ({
    new_count: own(call).filter(n => n.is_new).length,
  }),
  'POST ACC/notification/update-new-notification': ({ world, caller }) => {
    for (const notice of notices(world).filter(n => n.user === caller.userId)) notice.is_new = false;
    return {};
  },
  'PATCH ACC/notification': ({ world, body, caller }) => {
    const { receiptId, isNew, isRead } = body;
    for (const notice of notices(world).filter(n => n.user === caller.userId && (receiptId === '*' || n._id === receiptId)))
      Object.assign(notice, { is_new: !!isNew, is_read: !!isRead });
    return {};
  },
  'POST ACC/notification/update-notification-status': () => ({}),
};
export default notifications;
