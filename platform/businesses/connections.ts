import type { Profile } from '@app/records/people';
import { type Row, table } from '../world';

export interface ConnectionRow extends Row {
  /** The business that asked. */
  from: string;
  to: string;
  status: 'Pending' | 'Connected';
  created_at: string;
}

export const connections = table<ConnectionRow>('connection', 5);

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
export const contacts = table<ContactRow>('contact', 6);
