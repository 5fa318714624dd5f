import { type Area, page } from '../area';
import { text } from '../business-forms';
import { invitedUsers } from '../seeds/invited-users';
import { refuse } from '../world';

const account: Area = {
  'GET ACC/user/invited-users': ({ world, caller, query }) =>
    page(
      invitedUsers(world)
        .filter(u => u.organization === caller.organizationId)
        .sort((a, b) => b.created_at.localeCompare(a.created_at)),
      query,
    ),
  'POST ACC/feature-requests': ({ body }) => {
    if (![body.email_id, body.title, body.description].every(text)) refuse('Tell us the title and what you wish for');
    return { message: 'Thank you' };
  },
};
export default account;
