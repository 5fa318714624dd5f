import { type Area, open } from '../area';
import { businessOf } from '../callers';
import { partnerPage } from '../partner-pages/partner-page';
import { text } from '../sent';
import { refuse, world } from '../world';
import { tellInvited } from './invitations';
import { invitedUsers } from './invited-users';
import { users } from './people';

/** The maker's module with which a business asks somebody to join it. The app shows it in a frame. */
const area: Area = {
  'GET PARTNER/transactions/user-invite': open(() =>
    partnerPage({
      title: 'Invite somebody',
      body: `<form><p id="about"></p>
<label for="name">Name</label><input id="name" required autocomplete="off">
<label for="email">E-mail</label><input id="email" type="email" required autocomplete="off">
<p class="wrong" role="alert"></p><button>Send invitation</button></form>`,
      script: `
const name = person.organizationName ?? t('your business');
document.getElementById('about').textContent =
  t('Only for people who work for {name}. After logging in with this address they see its orders and bank accounts, and trade in its name.', { name });
const form = document.querySelector('form');
form.onsubmit = async event => {
  event.preventDefault();
  const button = form.querySelector('button');
  button.disabled = true;
  const answer = await call('/partner/transactions/user-invite', { name: form.name.value, email: form.email.value }).catch(() => null);
  if (answer?.ok) return tell({ close: true });
  button.disabled = false;
  form.querySelector('.wrong').textContent = t((await answer?.json())?.message ?? 'The connection dropped. Please try again.');
};`,
    }),
  ),
  'POST PARTNER/transactions/user-invite': ({ body, caller }) => {
    const [name, email] = [body.name, body.email].map(text);
    if (!name || !/^\S+@\S+\.\S+$/.test(email)) refuse('Please enter a name and an e-mail address');
    const organization = businessOf(caller);
    if (users.find(u => u.user_email.email === email.toLowerCase() && u.organizations.includes(organization)))
      refuse('This person works for your business already');
    if (invitedUsers.find(u => u.organization === organization && u.email === email.toLowerCase() && !u.toUser))
      refuse('This person is invited already');
    tellInvited(organization, email.toLowerCase());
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
