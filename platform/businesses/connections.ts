import type { Profile } from '@app/records/people';
import { type Row, table, world } from '../world';
import { EXTRAS } from './companies';
import { organizationOf } from './organizations';

export interface ConnectionRow extends Row {
  /** The business that asked. */
  from: string;
  to: string;
  status: 'Pending' | 'Connected';
  created_at: string;
}

const KAVERI = 'Kaveri Agro Exports';
const CONNECTED: [string, string][] = [
  [KAVERI, 'Qasr Al Barakah Foodstuff Trading LLC'],
  [KAVERI, 'Selat Maju Trading Sdn Bhd'],
  [KAVERI, 'Najd Provisions Est.'],
  [KAVERI, 'Deccan Harvest Exports'],
  ['Palar Dry Fruit Imports', 'Malabar Crest Spices'],
  ['Palar Dry Fruit Imports', 'Deccan Harvest Exports'],
  ['Palar Dry Fruit Imports', 'Thirumalai Agro Mills'],
  ['Qasr Al Barakah Foodstuff Trading LLC', 'Malabar Crest Spices'],
  ['Deccan Harvest Exports', 'Qasr Al Barakah Foodstuff Trading LLC'],
  ['Deccan Harvest Exports', 'Najd Provisions Est.'],
];

export const connections = table<ConnectionRow>('connection', 5, () => {
  const row = ([from, to]: [string, string], i: number, status: ConnectionRow['status'], days: number) => ({
    from: organizationOf(from)._id,
    to: organizationOf(to)._id,
    status,
    created_at: world.at(-days - i, 'd'),
  });
  return [
    ...CONNECTED.map((pair, i) => row(pair, i, 'Connected', 30)),
    ...EXTRAS.slice(0, 22).map(({ name }, i) => row([KAVERI, name], i, 'Connected', 40)),
    ...['Wayanad Hill Produce', 'Trà Lĩnh Kernel Co., Ltd', 'Morgensiel Handelskontor GmbH'].map((name, i) =>
      row([name, KAVERI], i, 'Pending', 1),
    ),
    ...EXTRAS.slice(-12).map(({ name }, i) => row([KAVERI, name], i, 'Pending', 2)),
  ];
});

export const connectionOf = (a: string, b: string): ConnectionRow | undefined =>
  connections.find(c => (c.from === a && c.to === b) || (c.from === b && c.to === a));

/** How two businesses stand to each other, as profiles show it. */
export function connectionBetween(a: string, b: string): NonNullable<Profile['connection_status']> {
  const found = connectionOf(a, b);
  return found ? { _id: found._id, connection_status: found.status, receiver_org_id: found.to } : { connection_status: 'Not Connected' };
}

interface ContactRow extends Row {
  from: string;
  to: string;
}
/** Whose e-mail and phone a business has opened. */
export const contacts = table<ContactRow>('contact', 6, () => []);
