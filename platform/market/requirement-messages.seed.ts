import { organizationOf } from '../businesses/companies';
import { rooms } from '../chat/rooms';
import { ENQUIRERS } from '../chat/rooms.seed';
import { world } from '../world';
import { requirementMessages } from './requirement-messages';
import { requirements } from './requirements';

requirementMessages.seed(() => {
  const cumin = requirements.find(r => r.title === 'Cumin seed')!;
  return ENQUIRERS.map((name, i) => {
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
