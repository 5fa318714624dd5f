// The chats about requirements.

import type { RequirementMessageBody } from '@app/records/market';
import { nameOf } from '../businesses/organizations';
import { businessOf } from '../callers';
import { ownRoom, rooms, viewRoom } from '../chat/rooms';
import type { Area, Call } from '../endpoint';
import { live } from '../live';
import { world } from '../world';
import { requirementMessages } from './requirement-messages';
import { requirements } from './requirements';

const area: Area = {
  // The chats that were opened from a requirement, each with its last message.
  'GET NET/sn-requirements/messages/:id': call => {
    const { params, caller } = call;
    const reader = businessOf(caller);
    const written = requirementMessages
      .filter(m => m.requirement === params['id'] && !!rooms.get(m.room)?.organizations.includes(reader))
      .sort((a, b) => a.created_at.localeCompare(b.created_at));
    // Later messages replace earlier ones of the same room.
    const lastMessages = new Map(written.map(m => [m.room, m]));
    return [...lastMessages.values()].reverse().map(message => {
      const room = viewRoom(call, rooms.need(message.room), reader, other => live.isOnline(other), caller.userId);
      return {
        room_id: room._id,
        room_name: room.room_name,
        room_reciptant_id: room.room_reciptant_id,
        room_reciptant_profile_id: room.room_reciptant_profile_id,
        org_detail: room.org_detail,
        room_data: room.room_reciptant_profile_id,
        sender_id: { business_name: nameOf(message.organization) },
        text: message.text,
        created_at: message.created_at,
      };
    });
  },
  'POST NET/sn-requirements/messages': ({ body, caller }: Call<'createRequirementMessage'>) => {
    const organization = businessOf(caller);
    const room = ownRoom(body.room_id, organization);
    const { _id } = requirements.need(body.source_id);
    const { type = 'Text', text = '', document } = body as Partial<RequirementMessageBody>;
    return requirementMessages.add({
      requirement: _id,
      room: room._id,
      organization,
      type,
      text,
      document,
      created_at: world.isoNow(),
    });
  },
};
export default area;
