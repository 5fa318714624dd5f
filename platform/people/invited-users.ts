import { type Row, table } from '../world';

interface InvitedUserRow extends Row {
  organization: string;
  name: string;
  email: string;
  created_at: string;
  /** The user who invited them. */
  by?: string;
  /** Their account, once they have accepted. */
  toUser?: string;
}

/** People whom a business has invited to work for it on this platform. */
export const invitedUsers = table<InvitedUserRow>('invited-user', 10);
