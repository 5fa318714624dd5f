import { type Row, table, world } from '../world';
import { accountOf } from './people';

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

const NAMES = [
  'Priya Selvam', 'Gokul Anbu', 'Revathi Mohan', 'Senthil Kumaran', 'Yamuna Devi', 'Bala Murugan',
  'Kalai Arasi', 'Dhanush Raja', 'Nandhini Velu', 'Prabhu Deva Sigamani Thirunavukkarasu', 'Sangeetha Ilango', 'Vetri Maran',
]; // prettier-ignore

/** People whom a business has asked to work with it here. */
export const invitedUsers = table<InvitedUserRow>('invited-user', 10, () =>
  NAMES.map((name, i) => ({
    organization: accountOf('meena').organizations[0],
    name,
    email: `${name.split(' ')[0].toLowerCase()}@kaveriagro.test`,
    created_at: world.at(-2 - i * 6, 'd'),
  })),
);
