import { type Row, table } from '../world';

interface InvitedUserRow extends Row {
  organization: string;
  name: string;
  email: string;
  created_at: string;
  /** Who has invited them. */
  by?: string;
  /** Their account, once they have agreed. */
  toUser?: string;
}

/** People whom a business has asked to work with it here. */
export const invitedUsers = table<InvitedUserRow>('invited-user', 10);
