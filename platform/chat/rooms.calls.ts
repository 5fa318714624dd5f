// The list of chats, and the chat with the account manager, which runs on a Matrix server of its own.

import { ownOrganization } from '../businesses/business-forms';
import { profileOf } from '../businesses/profiles';
import { businessOf } from '../callers';
import { type Area, allowAppCredential, matchesSearch, allowGuests, pageOf, workflowRoute } from '../endpoint';
import { live } from '../live';
import { accountOf, viewUser } from '../people/people';
import { sealed, unsealed } from '../sealed';
import { refuse, world } from '../world';
import { isFirstMessage, ownRoom, rooms, roomsOf, viewRoom } from './rooms';

const MATRIX = 'MATRIX/_matrix/client';
/** The room of a business with its account manager. */
const managerRoom = (organization: string): string => `!${organization}:local`;
const matrixUser = (id: string): string => `@${id}:local`;

const area: Area = {
  'POST NET/room/unread-count': ({ caller }) => ({
    count: caller.organizationId
      ? roomsOf(caller.organizationId, caller.userId).reduce((sum, room) => sum + (room.unread[caller.organizationId!] ?? 0), 0)
      : 0,
  }),
  'GET NET/room/room': call => {
    const { caller, query } = call;
    const own = businessOf(caller);
    const found = roomsOf(own, caller.userId)
      .filter(r => !r.is_new)
      .map(r => viewRoom(call, r, own, other => live.isOnline(other), caller.userId))
      .filter(r => [r.room_name, r.last_message].some(text => matchesSearch(text, query['search'])));
    const { data, count } = pageOf(found, query);
    return { data, count: count ? [{ count }] : [] };
  },
  'GET NET/room/room-detail/:id': call => {
    const { caller, params } = call;
    const own = businessOf(caller);
    return viewRoom(call, ownRoom(params['id'], own), own, other => live.isOnline(other), caller.userId);
  },
  // `is_new` warns that a message would start a conversation. It is false for businesses that already deal with each other.
  'POST NET/room/create-room/:organization': ({ caller, params }) => {
    const own = businessOf(caller);
    const other = profileOf(params['organization']).organization;
    if (own === other) refuse('This is your own business');
    const room =
      rooms.find(r => r.organizations.includes(own) && r.organizations.includes(other)) ??
      rooms.add({
        organizations: [own, other],
        is_new: true,
        last_message: '',
        updated_at: world.isoNow(),
        unread: {},
        last_seen: {},
        hidden_for: [],
      });
    return { room_id: room._id, is_new: isFirstMessage(room, own) };
  },

  'GET ACC/account-managers/:organization': call => {
    const manager = accountOf('farah');
    const { _id } = ownOrganization(call, call.params['organization']);
    return [
      {
        roomId: managerRoom(_id),
        systemUserId: manager.registry_user_id,
        kam: { userId: { ...viewUser(manager), languages_spoken: manager.languages_spoken, user_media: [] } },
      },
    ];
  },
  [workflowRoute('vemo-td-create-bot-message')]: allowAppCredential(() => ({ data: {} })),

  'POST TRADE/user/save-user-token': ({ caller }) => ({
    token: `matrix.${sealed(caller.organizationId ?? '')}`,
    mUserId: matrixUser(caller.user.registry_user_id),
  }),
  [`GET ${MATRIX}/v3/sync`]: allowGuests(async ({ headers, query }) => {
    const token = headers.authorization?.split('matrix.')[1];
    const organization = token && unsealed(token);
    const room = managerRoom(organization ?? '');
    const isRead = () => world.openedRooms.has(room);
    const syncToken = () => (isRead() ? '2' : '1');
    // Holds back the response while the client is up to date, since the client polls again after each response.
    for (let i = 0; i < 40 && query['since'] === syncToken(); i++) await new Promise(done => setTimeout(done, 500).unref());
    const next_batch = syncToken();
    if (query['since'] === next_batch || !organization) return { next_batch };
    const joinedRoom = {
      timeline: { events: [], limited: false },
      state: { events: [] },
      account_data: { events: [] },
      ephemeral: { events: [] },
      unread_notifications: { notification_count: isRead() ? 0 : 1, highlight_count: 0 },
      summary: {},
    };
    return { next_batch, rooms: { join: { [room]: joinedRoom } } };
  }),
};
export default area;
