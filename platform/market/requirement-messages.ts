import { organizationOf } from '../businesses/organizations';
import { ASKED, rooms } from '../chat/rooms';
import { table, world } from '../world';
import { requirements } from './requirements';

/** A message of a chat that was opened from a requirement, kept with that requirement. */
export interface RequirementMessage {
  _id: string;
  requirement: string;
  room: string;
  organization: string;
  type: string;
  text: string;
  document?: object;
  created_at: string;
}

export const requirementMessages = table<RequirementMessage>('requirement-message', 56, () => {
  const cumin = requirements.find(r => r.title === 'Cumin seed')!;
  return ASKED.map((name, i) => {
    const organization = organizationOf(name)._id;
    return {
      requirement: cumin._id,
      room: rooms.find(r => r.organizations.includes(organization) && r.organizations.includes(cumin.organization))!._id,
      organization,
      type: 'Text',
      text: i ? 'Do you need the seed sortex cleaned?' : 'Can we load in two lots of 12 MT?',
      created_at: world.at(-20 - i * 9, 'h'),
    };
  });
});
