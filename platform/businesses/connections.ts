import type { Profile } from '@app/records/people';
import { type Row, table } from '../world';

export interface ConnectionRow extends Row {
  /** The business that sent the request. */
  from: string;
  to: string;
  status: 'Pending' | 'Connected';
  created_at: string;
}

export const connections = table<ConnectionRow>('connection', 5);

export const findConnection = (a: string, b: string): ConnectionRow | undefined =>
  connections.find(c => (c.from === a && c.to === b) || (c.from === b && c.to === a));

/** The connection status between two businesses, as profiles show it. */
export function connectionStatusBetween(a: string, b: string): NonNullable<Profile['connection_status']> {
  const found = findConnection(a, b);
  return found ? { _id: found._id, connection_status: found.status, receiver_org_id: found.to } : { connection_status: 'Not Connected' };
}

interface ContactRow extends Row {
  from: string;
  to: string;
}
/** The businesses whose e-mail address and phone number another one has opened. */
export const openedContacts = table<ContactRow>('contact', 6);
