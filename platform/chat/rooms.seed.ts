import { organizationOf } from '../businesses/companies';
import { connections } from '../businesses/connections';
import { accountOf } from '../people/people';
import { world } from '../world';
import { rooms } from './rooms';

/** Exporters that have asked an importer about its requirements. */
export const ENQUIRERS = ['Kabini Grain Exports', 'Kabini Husk Exports'];

/** Written by the buyers. */
const LAST_MESSAGES = [
  'Can you load before January 15?',
  'Thank you, the sample arrived today.',
  'Please send the curcumin report again.',
  'We confirm 48 MT at USD 1,720.',
  'Which port do you ship from?',
];

rooms.seed(() => {
  const kaveri = organizationOf('Kaveri Agro Exports')._id;
  const partners = connections
    .filter(c => c.status === 'Connected' && c.from === kaveri)
    .slice(0, 13)
    .map(c => c.to);
  const [spent] = accountOf('spent').organizations;
  const qasr = organizationOf('Qasr Al Barakah Foodstuff Trading LLC')._id;
  const pairs: [seller: string, buyer: string][] = [
    ...[...partners, spent].map((other): [string, string] => [kaveri, other]),
    ...ENQUIRERS.map((name): [string, string] => [organizationOf(name)._id, qasr]),
  ];
  return pairs.map((organizations, i) => {
    const updated_at = world.at(-2 - i * 11, 'h');
    return {
      organizations,
      is_new: false,
      last_message: LAST_MESSAGES[i % LAST_MESSAGES.length],
      updated_at,
      unread: { [kaveri]: i < 2 ? 1 : 0 },
      last_seen: Object.fromEntries(organizations.map(organization => [organization, updated_at])),
      hidden_for: [],
    };
  });
});
