import type { Socket } from 'socket.io';
import type { ChatMedia, ChatUpload } from '@app/records/chat';
import { type Area, type Call, type Caller, type Here, page } from '../area';
import { useAllowance } from '../businesses/tiers';
import { businessOf } from '../callers';
import { addressOf, files } from '../files';
import { live, type LiveCall, type LiveEvents } from '../live';
import { type RequirementMessage, requirementMessages } from '../market/requirement-messages';
import { refuse, world } from '../world';
import { type MessageRow, messages, viewMessage } from './messages';
import { isBeginning, ownRoom, type RoomRow, rooms, viewRoom } from './rooms';

const HOUR = 36e5;
const otherOf = (room: RoomRow, business: string): string => room.organizations.find(o => o !== business)!;
const inRoom = (room: RoomRow): MessageRow[] => messages.filter(m => m.room === room._id);

const area: Area = {
  'GET NET/message/get-messages/:id': ({ params, query, caller }) => {
    const business = businessOf(caller);
    const seen = inRoom(ownRoom(params['id'], business))
      .filter(m => !m.hidden_for.includes(caller.userId))
      .reverse();
    return page(seen, query, viewMessage);
  },
  'DELETE NET/message/delete/:id': ({ params, query, caller }: Call) => {
    const business = businessOf(caller);
    const message = messages.need(params['id']);
    const room = ownRoom(message.room, business);
    if (query['type'] !== 'All') {
      message.hidden_for.push(caller.userId);
      const isTheirs = (phone: Socket) => (phone.data.caller as Caller).userId === caller.userId;
      live.send(business, 'delete-message', { message_id: message._id }, isTheirs);
      return {};
    }
    const isOld = world.now() - new Date(message.created_at).getTime() > HOUR;
    if (message.organization !== business || isOld) refuse('This message can no longer be deleted');
    const other = otherOf(room, business);
    if (message.status !== 'Read' && room.unread[other]) room.unread[other]--;
    messages.remove(message._id);
    // A requirement also shows the messages of chats that were opened from it.
    const isIt = ({ room: id, organization, text }: RequirementMessage) =>
      id === room._id && organization === business && text === (message.text ?? '');
    requirementMessages.remove(requirementMessages.all().findLast(isIt)?._id);
    for (const side of room.organizations) live.send(side, 'delete-message', { message_id: message._id });
    return {};
  },
  'DELETE NET/room/delete/:id': ({ params, caller }) => {
    const business = businessOf(caller);
    const room = ownRoom(params['id'], business);
    room.hidden_for.push(caller.userId);
    room.unread[business] = 0;
    for (const message of inRoom(room)) message.hidden_for.push(caller.userId);
    return {};
  },
};
export default area;

function tell(phones: Socket[], event: string, payload: object): void {
  for (const phone of phones) phone.emit(event, payload);
}
/** Both lists of conversations move this one to the top. */
function tellRoom(here: Here, room: RoomRow): void {
  for (const side of room.organizations) {
    const seen = viewRoom(here, room, side, other => live.isOnline(other));
    live.send(side, 'get-room-data', { room_info: { ...seen, room_reciptant_id: side } });
  }
}
/** Everybody who talks with a business hears that it came or went. */
function tellPresence(business: string): void {
  const profile_status = live.isOnline(business) ? 'Online' : 'Offline';
  const last_seen = world.isoNow();
  for (const room of rooms.filter(r => r.organizations.includes(business))) {
    room.seen[business] = last_seen;
    tell(live.within(room._id, otherOf(room, business)), 'user-status', { profile_status, last_seen });
  }
}

/** The files of a message, by the ids under which they were uploaded. */
function mediaOf(here: Here, document: { media?: ChatUpload[] }): ChatMedia[] {
  return (document.media ?? []).map(({ media_id, type, name }) => {
    const file = files.get(media_id) ?? refuse('This file does not exist');
    const file_name = name ?? file.file_name;
    return { type, media_id: { location: addressOf(here, file._id), local_file_name: file_name }, file_name };
  });
}

export const events: LiveEvents = {
  connection: ({ caller }) => {
    const business = caller.organizationId;
    if (!business) return;
    tellPresence(business);
    for (const room of rooms.filter(r => r.organizations.includes(business))) {
      const waiting = inRoom(room).filter(m => m.organization !== business && m.status === 'Sent');
      if (!waiting.length) continue;
      for (const message of waiting) message.status = 'Delivered';
      tell(live.within(room._id, otherOf(room, business)), 'message-delivered', { profile_status: 'Online' });
    }
  },
  // A phone that only changes its network is back within half a second.
  disconnect: ({ caller }) => {
    const business = caller.organizationId;
    if (business) setTimeout(() => live.isOnline(business) || tellPresence(business), 500).unref();
  },

  'enter-room': ({ caller, socket, payload }) => {
    const business = businessOf(caller);
    const room = ownRoom(payload['room_id'], business);
    live.enter(socket, room._id);
    room.unread[business] = 0;
    for (const message of inRoom(room)) if (message.organization !== business) message.status = 'Read';
    const others = live.within(room._id, otherOf(room, business));
    tell(others, 'message-delivered', { profile_status: 'Online' });
    tell(others, 'live-users', {});
  },

  'add-message': ({ origin, caller, socket, payload }: LiveCall) => {
    const business = businessOf(caller);
    const { room_id, type, text, temp_id, document } = payload;
    const confirm = (data: object, media?: ChatMedia[]) =>
      socket.emit('message-created', { data, sender_id: business, temp_id, ...(media && { media }) });
    const room = ownRoom(room_id, business);
    // A phone that lost the answer may ask again.
    const known = inRoom(room).find(m => m.organization === business && m.temp_id === temp_id && m.text === text);
    if (known) return void confirm(viewMessage(known), known.document?.media);
    let media: ChatMedia[] | undefined;
    try {
      media = document && mediaOf({ origin }, document);
      if (isBeginning(room, business)) useAllowance(business, 'init_chat');
    } catch (refusal) {
      return void confirm({ message: (refusal as Error).message });
    }
    const other = otherOf(room, business);
    const message = messages.add({
      ...{ room: room._id, organization: business, type, text, temp_id, hidden_for: [] },
      ...(media ? { document: { ...(document as object), media } } : {}),
      status: 'Sent',
      created_at: world.isoNow(),
    });
    const isThere = live.within(room._id, other).length > 0;
    Object.assign(room, {
      is_new: false,
      hidden_for: [],
      last_message: text ?? (document as { caption?: string } | undefined)?.caption ?? '',
      updated_at: message.created_at,
    });
    if (!isThere) room.unread[other] = (room.unread[other] ?? 0) + 1;
    confirm(viewMessage(message), media);
    for (const side of room.organizations) live.send(side, 'get-message-data', { data: viewMessage(message) }, phone => phone !== socket);
    tellRoom({ origin }, room);
    if (!live.isOnline(other)) return;
    message.status = isThere ? 'Read' : 'Delivered';
    const own = live.within(room._id, business);
    tell(own, 'message-delivered', { profile_status: 'Online' });
    if (isThere) tell(own, 'live-users', {});
  },
};
