import { world } from '../world';
import { invitedUsers } from './invited-users';
import { accountOf } from './people';

const NAMES = [
  'Priya Selvam', 'Gokul Anbu', 'Revathi Mohan', 'Senthil Kumaran', 'Yamuna Devi', 'Bala Murugan',
  'Kalai Arasi', 'Dhanush Raja', 'Nandhini Velu', 'Prabhu Deva Sigamani Thirunavukkarasu', 'Sangeetha Ilango', 'Vetri Maran',
]; // prettier-ignore

invitedUsers.seed(() =>
  NAMES.map((name, i) => ({
    organization: accountOf('meena').organizations[0],
    name,
    email: `${name.split(' ')[0].toLowerCase()}@kaveriagro.test`,
    created_at: world.at(-2 - i * 6, 'd'),
  })),
);
