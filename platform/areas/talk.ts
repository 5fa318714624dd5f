import { type Area, byApp, type Caller, open, page, run } from '../area';
import { ownOrganization } from '../business-forms';
import { businessOf } from '../callers';
import { isHiddenFrom, hasTwin, isSought } from '../partners';
import { sealed, unsealed } from '../sealed';
import { isFirstTrade } from '../seeds/orders';
import { accountManager, users, viewUser } from '../seeds/people';
import { profileOf } from '../seeds/profiles';
import { rooms, roomsOf, viewRoom } from '../seeds/rooms';
import { Refusal, refuse, type World } from '../world';

const MATRIX = 'MATRIX/_matrix/client';
/** Whose phone it is, and for which business it has that chat: it goes on only as long as its user works there. */
const chatToken = ({ organizationId = '', userId }: Caller): string => `matrix.${sealed(`chat_${organizationId}_${userId}`)}`;
function businessIn(world: World, authorization = ''): string | undefined {
  const token = authorization.split('matrix.')[1];
  const [, organization, user] = token ? unsealed(token).split('_') : [];
  return users(world)
    .get(user)
    ?.organizations.find(id => id === organization);
}
/** The room of a business with its account manager. */
const managerRoom = (organization: string): string => `!${organization}:local`;
const matrixUser = (id: string): string => `@${id}:local`;

const talk: Area = {
  'POST NET/room/unread-count': ({ world, caller }) => ({
    count: caller.organizationId
      ? roomsOf(world, caller.organizationId, caller.userId).reduce((sum, room) => sum + (room.unread[caller.organizationId!] ?? 0), 0)
      : 0,
  }),
  'GET NET/room/room': ({ platform, world, caller, query }) => {
    const own = businessOf(caller);
    const found = roomsOf(world, own, caller.userId)
      .filter(r => !r.is_new)
      .map(r => viewRoom(world, r, own, other => platform.live.isOnline(other), caller.userId))
      .filter(r => isSought(world, own, r.room_reciptant_id, query['search']));
    const { data, count } = page(found, query);
    return { data, count: count ? [{ count }] : [] };
  },
  'GET NET/room/room-detail/:id': ({ platform, world, caller, params }) => {
    const own = businessOf(caller);
    const room = rooms(world).need(params['id']);
    if (!room.organizations.includes(own)) throw new Refusal(404, 'This chat does not exist');
    const shown = viewRoom(world, room, own, other => platform.live.isOnline(other), caller.userId);
    const other = shown.room_reciptant_id;
    return { ...shown, has_namesake: hasTwin(world, own, other), is_first_trade: isFirstTrade(world, own, other) };
  },
  // A room that nobody has written in stays new, and so does the question whether the allowance lasts.
  'POST NET/room/create-room/:organization': ({ world, caller, params }) => {
    const own = businessOf(caller);
    const other = profileOf(world, params['organization']).organization;
    if (isHiddenFrom(world, caller, other)) throw new Refusal(404, 'This record does not exist');
    if (own === other) refuse('This is your own business');
    const room =
      rooms(world).find(r => r.organizations.includes(own) && r.organizations.includes(other)) ??
      rooms(world).add({
        organizations: [own, other],
        is_new: true,
        last_message: '',
        updated_at: new Date(world.now()).toISOString(),
        unread: {},
        seen: {},
        hidden_for: [],
      });
    return { room_id: room._id, is_new: room.is_new };
  },

  'GET ACC/account-managers/:organization': call => {
    const manager = accountManager(call.world);
    const { _id } = ownOrganization(call, call.params['organization']);
    return [
      {
        roomId: managerRoom(_id),
        systemUserId: manager.registry_user_id,
        kam: { userId: { ...viewUser(manager), languages_spoken: manager.languages_spoken, user_media: [] } },
      },
    ];
  },
  [run('vemo-td-create-bot-message')]: byApp(() => ({ data: {} })),

  'POST TRADE/user/save-user-token': ({ caller }) => ({
    token: chatToken(caller),
    mUserId: matrixUser(caller.user.registry_user_id),
  }),
  // What a chat client asks for before it calls itself ready, and then again and again.
  [`GET ${MATRIX}/versions`]: open(() => ({ versions: ['v1.1', 'v1.6', 'v1.11'] })),
  [`GET ${MATRIX}/v3/pushrules/`]: open(() => ({ global: {} })),
  [`GET ${MATRIX}/v3/capabilities`]: open(() => ({ capabilities: {} })),
  [`POST ${MATRIX}/v3/user/:id/filter`]: open(() => ({ filter_id: '1' })),
  // The client keeps its filter and looks, after a new start, whether it still holds.
  [`GET ${MATRIX}/v3/user/:id/filter/:filter`]: open(() => ({ room: { timeline: { limit: 20 } } })),
  [`GET ${MATRIX}/v3/sync`]: open(async ({ world, headers, query }) => {
    const organization = businessIn(world, headers.authorization);
    // A client that is up to date is kept waiting, or it would ask without a pause.
    if (query['since']) await new Promise(done => setTimeout(done, 20_000).unref());
    if (query['since'] || !organization) return { next_batch: '1' };
    const room = {
      timeline: { events: [], limited: false },
      state: { events: [] },
      account_data: { events: [] },
      ephemeral: { events: [] },
      unread_notifications: { notification_count: 1, highlight_count: 0 },
      summary: {},
    };
    return { next_batch: '1', rooms: { join: { [managerRoom(organization)]: room } } };
  }),
};
export default talk;
