// The page, shown in a frame, on which a business invites somebody to join it.

import { businessOf } from '../callers';
import type { Area, Call } from '../endpoint';
import { readText } from '../read-input';
import { refuse, world } from '../world';
import { isOpenFor, notifyInvited } from './invitations';
import { invitedUsers } from './invited-users';
import { users } from './people';
import { userInvitePage } from './user-invite.page';

const area: Area = {
  'GET PARTNER/transactions/user-invite': userInvitePage,
  'POST PARTNER/transactions/user-invite': ({ body, caller }: Call<{ name: string; email: string }>) => {
    const name = readText(body.name);
    const email = readText(body.email);
    if (!name || !/^\S+@\S+\.\S+$/.test(email)) refuse('Please enter a name and an e-mail address');
    const organization = businessOf(caller);
    if (users.find(u => u.user_email.email === email.toLowerCase() && u.organizations.includes(organization)))
      refuse('This person works for your business already');
    if (invitedUsers.find(u => u.organization === organization && isOpenFor(email.toLowerCase(), u)))
      refuse('This person is invited already');
    notifyInvited(organization, email.toLowerCase());
    return invitedUsers.add({
      organization,
      by: caller.userId,
      name,
      email: email.toLowerCase(),
      created_at: world.isoNow(),
    });
  },
};
export default area;
