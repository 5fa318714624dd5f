import type { ChatRoomRecord } from '@app/records/chat';
import { organizations } from '../businesses/organizations';
import { isPartner } from '../businesses/partners';
import { profiles } from '../businesses/profiles';
import type { PlatformOrigin } from '../endpoint';
import { viewMedia } from '../files';
import { orders } from '../orders/orders';
import { notFound, type Row, table } from '../world';
import { messages } from './messages';

/** A conversation between two businesses. */
export interface RoomRow extends Row {
  organizations: [string, string];
  /** No message was sent yet. */
  is_new: boolean;
  last_message: string;
  updated_at: string;
  /** The number of messages that each business hasn't read. */
  unread: Record<string, number>;
  /** When each business was last connected. */
  last_seen: Record<string, string>;
  /** Users who have deleted this conversation for themselves. Their colleagues still need what was agreed in it. */
  hidden_for: string[];
}

export const rooms = table<RoomRow>('room', 60);

export const roomsOf = (organization: string, user: string): RoomRow[] =>
  rooms
    .filter(r => r.organizations.includes(organization) && !r.hidden_for.includes(user))
    .sort((a, b) => b.updated_at.localeCompare(a.updated_at));

/** Whether a message from this business would start a conversation, which uses up an allowance. Replying or writing to partners doesn't. */
export function isFirstMessage({ is_new, organizations }: RoomRow, own: string): boolean {
  const other = organizations.find(o => o !== own)!;
  return is_new && !isPartner(own, other) && !orders.find(o => organizations.includes(o.buyer) && organizations.includes(o.seller));
}

/** A conversation as one of its two sides sees it, named after the other. Messages that `user` has deleted aren't quoted. */
export function viewRoom(
  here: PlatformOrigin,
  room: RoomRow,
  reader: string,
  isOnline: (organization: string) => boolean,
  user = '',
): ChatRoomRecord {
  const other = room.organizations.find(o => o !== reader)!;
  const profile = profiles.find(p => p.organization === other);
  const last = messages.all().findLast(message => message.room === room._id && !message.hidden_for.includes(user));
  return {
    _id: room._id,
    room_name: organizations.need(other).organization_name,
    room_reciptant_id: other,
    room_reciptant_profile_id: profile?._id,
    org_detail: { media: viewMedia(here, profile?.media) },
    profile_status: isOnline(other) ? 'Online' : 'Offline',
    last_seen: room.last_seen[other],
    last_message: last?.text ?? last?.document?.caption ?? '',
    last_message_type: last?.type,
    unread: room.unread[reader] ?? 0,
    updated_at: room.updated_at,
  };
}

/** The conversation with that id; refuses businesses that aren't part of it. */
export function ownRoom(id: unknown, business: string): RoomRow {
  const room = rooms.get(id);
  if (!room?.organizations.includes(business)) notFound('This chat does not exist');
  return room;
}
