// Reading and deleting chat messages. Writing them goes over the live connection, in `events` below.

import type { Socket } from 'socket.io';
import type { ChatMedia, ChatUpload } from '@app/records/chat';
import { useAllowance } from '../businesses/tiers';
import { businessOf } from '../callers';
import { type Area, type Call, type Caller, type PlatformOrigin, pageOf } from '../endpoint';
import { fileUrl, files } from '../files';
import { live, type LiveCall, type LiveEvents } from '../live';
import { type RequirementMessage, requirementMessages } from '../market/requirement-messages';
import { refuse, world } from '../world';
import { type MessageRow, messages, viewMessage } from './messages';
import { isFirstMessage, ownRoom, type RoomRow, rooms, viewRoom } from './rooms';

const HOUR = 36e5;
const otherBusiness = (room: RoomRow, business: string): string => room.organizations.find(o => o !== business)!;
const messagesIn = (room: RoomRow): MessageRow[] => messages.filter(m => m.room === room._id);

const area: Area = {
  'GET NET/message/get-messages/:id': ({ params, query, caller }) => {
    const business = businessOf(caller);
    const visible = messagesIn(ownRoom(params['id'], business))
      .filter(m => !m.hidden_for.includes(caller.userId))
      .reverse();
    return pageOf(visible, query, viewMessage);
  },
  'DELETE NET/message/delete/:id': ({ params, query, caller }: Call) => {
    const business = businessOf(caller);
    const message = messages.need(params['id']);
    const room = ownRoom(message.room, business);
    if (query['type'] !== 'All') {
      message.hidden_for.push(caller.userId);
      const isCallersPhone = (phone: Socket) => (phone.data.caller as Caller).userId === caller.userId;
      live.send(business, 'delete-message', { message_id: message._id }, isCallersPhone);
      return {};
    }
    const isOld = world.now() - new Date(message.created_at).getTime() > HOUR;
    if (message.organization !== business || isOld) refuse('This message can no longer be deleted');
    const other = otherBusiness(room, business);
    if (message.status !== 'Read' && room.unread[other]) room.unread[other]--;
    messages.remove(message._id);
    // A requirement keeps a copy of each message in chats that were opened from it.
    const isCopy = ({ room: id, organization, text }: RequirementMessage) =>
      id === room._id && organization === business && text === (message.text ?? '');
    requirementMessages.remove(requirementMessages.all().findLast(isCopy)?._id);
    for (const side of room.organizations) live.send(side, 'delete-message', { message_id: message._id });
    return {};
  },
  'DELETE NET/room/delete/:id': ({ params, caller }) => {
    const business = businessOf(caller);
    const room = ownRoom(params['id'], business);
    room.hidden_for.push(caller.userId);
    room.unread[business] = 0;
    for (const message of messagesIn(room)) message.hidden_for.push(caller.userId);
    return {};
  },
};
export default area;

function emitToPhones(phones: Socket[], event: string, payload: object): void {
  for (const phone of phones) phone.emit(event, payload);
}
/** Moves a conversation to the top of the list on both sides. */
function sendRoom(here: PlatformOrigin, room: RoomRow): void {
  for (const side of room.organizations) {
    const seen = viewRoom(here, room, side, other => live.isOnline(other));
    live.send(side, 'get-room-data', { room_info: { ...seen, room_reciptant_id: side } });
  }
}
/** Tells everybody who has a chat with this business open that it went online or offline. */
function sendPresence(business: string): void {
  const profile_status = live.isOnline(business) ? 'Online' : 'Offline';
  const last_seen = world.isoNow();
  for (const room of rooms.filter(r => r.organizations.includes(business))) {
    room.last_seen[business] = last_seen;
    emitToPhones(live.phonesInChat(room._id, otherBusiness(room, business)), 'user-status', { profile_status, last_seen });
  }
}

/** The files of a message, by the ids under which they were uploaded. */
function mediaOf(here: PlatformOrigin, document: { media?: ChatUpload[] }): ChatMedia[] {
  return (document.media ?? []).map(({ media_id, type, name }) => {
    const file = files.get(media_id) ?? refuse('This file does not exist');
    const file_name = name ?? file.file_name;
    return { type, media_id: { location: fileUrl(here, file._id), local_file_name: file_name }, file_name };
  });
}

/** What phones send over the live connection. */
export const events: LiveEvents = {
  connection: ({ caller }) => {
    const business = caller.organizationId;
    if (!business) return;
    sendPresence(business);
    for (const room of rooms.filter(r => r.organizations.includes(business))) {
      const undelivered = messagesIn(room).filter(m => m.organization !== business && m.status === 'Sent');
      if (!undelivered.length) continue;
      for (const message of undelivered) message.status = 'Delivered';
      emitToPhones(live.phonesInChat(room._id, otherBusiness(room, business)), 'message-delivered', { profile_status: 'Online' });
    }
  },
  // A phone that switches networks reconnects soon, so its business shouldn't appear offline at once.
  disconnect: ({ caller }) => {
    const business = caller.organizationId;
    if (business) setTimeout(() => live.isOnline(business) || sendPresence(business), 500).unref();
  },

  'enter-room': ({ caller, socket, payload }) => {
    const business = businessOf(caller);
    const room = ownRoom(payload['room_id'], business);
    live.enterChat(socket, room._id);
    room.unread[business] = 0;
    for (const message of messagesIn(room)) if (message.organization !== business) message.status = 'Read';
    const others = live.phonesInChat(room._id, otherBusiness(room, business));
    emitToPhones(others, 'message-delivered', { profile_status: 'Online' });
    emitToPhones(others, 'live-users', {});
  },

  'add-message': ({ origin, caller, socket, payload }: LiveCall) => {
    const business = businessOf(caller);
    const { room_id, type, text, temp_id, document } = payload;
    const confirm = (data: object, media?: ChatMedia[]) =>
      socket.emit('message-created', { data, sender_id: business, temp_id, ...(media && { media }) });
    const room = ownRoom(room_id, business);
    // A phone retries a message whose confirmation was lost.
    const duplicate = messagesIn(room).find(m => m.organization === business && m.temp_id === temp_id && m.text === text);
    if (duplicate) return void confirm(viewMessage(duplicate), duplicate.document?.media);
    let media: ChatMedia[] | undefined;
    try {
      media = document && mediaOf({ origin }, document);
      if (isFirstMessage(room, business)) useAllowance(business, 'init_chat');
    } catch (refusal) {
      return void confirm({ message: (refusal as Error).message });
    }
    const other = otherBusiness(room, business);
    const message = messages.add({
      room: room._id,
      organization: business,
      type,
      text,
      temp_id,
      hidden_for: [],
      ...(media ? { document: { ...(document as object), media } } : {}),
      status: 'Sent',
      created_at: world.isoNow(),
    });
    const isChatOpen = live.phonesInChat(room._id, other).length > 0;
    Object.assign(room, {
      is_new: false,
      hidden_for: [],
      last_message: text ?? (document as { caption?: string } | undefined)?.caption ?? '',
      updated_at: message.created_at,
    });
    if (!isChatOpen) room.unread[other] = (room.unread[other] ?? 0) + 1;
    confirm(viewMessage(message), media);
    for (const side of room.organizations) live.send(side, 'get-message-data', { data: viewMessage(message) }, phone => phone !== socket);
    sendRoom({ origin }, room);
    if (!live.isOnline(other)) return;
    message.status = isChatOpen ? 'Read' : 'Delivered';
    const own = live.phonesInChat(room._id, business);
    emitToPhones(own, 'message-delivered', { profile_status: 'Online' });
    if (isChatOpen) emitToPhones(own, 'live-users', {});
  },
};
