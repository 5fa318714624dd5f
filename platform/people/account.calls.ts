// Two pages of the account menu: the people whom a business has invited, and suggestions for the app.

import { type Area, type Call, pageOf } from '../endpoint';
import { readText } from '../read-input';
import { newestFirst, refuse, table } from '../world';
import { invitedUsers } from './invited-users';

interface FeatureRequest {
  _id: string;
  user: string;
  title: string;
  description: string;
}
const featureRequests = table<FeatureRequest>('feature-request', 46);

const account: Area = {
  // Includes people who have joined since, so that they can be removed.
  'GET ACC/user/invited-users': ({ caller, query }) =>
    pageOf(invitedUsers.filter(u => u.organization === caller.organizationId).sort(newestFirst), query),
  'POST ACC/feature-requests': ({ body, caller }: Call<'createReqFeature'>) => {
    const title = readText(body.title);
    const description = readText(body.description);
    if (!readText(body.email_id) || !title || !description) refuse('Please write something');
    featureRequests.add({ user: caller.userId, title, description });
    return { message: 'Thank you' };
  },
};
export default account;
