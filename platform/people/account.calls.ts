import { type Area, type Call, page } from '../area';
import { text } from '../sent';
import { newestFirst, refuse, table } from '../world';
import { invitedUsers } from './invited-users';

interface Wish {
  _id: string;
  user: string;
  title: string;
  description: string;
}
const wishes = table<Wish>('feature-request', 46);

const account: Area = {
  // Also those who have joined since: here they can be removed.
  'GET ACC/user/invited-users': ({ caller, query }) =>
    page(invitedUsers.filter(u => u.organization === caller.organizationId).sort(newestFirst), query),
  'POST ACC/feature-requests': ({ body, caller }: Call<'createReqFeature'>) => {
    const [address, title, description] = [body.email_id, body.title, body.description].map(text);
    if (!address || !title || !description) refuse('Please write something');
    wishes.add({ user: caller.userId, title, description });
    return { message: 'Thank you' };
  },
};
export default account;
