import { INDIA } from '@app/core/ids';
import type { UserOrganization } from '@app/records/sign-in';
import type { Here } from '../area';
import { nameOf, organizations } from '../businesses/organizations';
import { profileOf } from '../businesses/profiles';
import { organizationFor } from '../businesses/profiles.view';
import { say } from '../notices/notice-words';
import { notify } from '../notices/notices';
import { directors } from '../verification/directors';
import { refuse } from '../world';
import { invitedUsers } from './invited-users';
import { fullName, type UserRow, users } from './people';

interface Invitation {
  organization: string;
  by?: string;
  isDirector: boolean;
}

/** Businesses that have asked whoever has this address to join, as a director or a colleague, and have no answer yet. */
function invitationsTo({ user_email, organizations: own }: UserRow): Invitation[] {
  const isOpen = ({ email, organization, toUser }: { email: string; organization: string; toUser?: string }): boolean =>
    !toUser && email.toLowerCase() === user_email.email && !own.includes(organization);
  const found = new Map<string, Invitation>();
  for (const { organization, by } of invitedUsers.filter(isOpen)) found.set(organization, { organization, by, isDirector: false });
  for (const { organization, by } of directors.filter(isOpen)) found.set(organization, { organization, by, isDirector: true });
  return [...found.values()];
}

/** Tells whoever has an account with that address. */
export function tellInvited(organization: string, email: string): void {
  const people = users.filter(u => u.user_email.email === email && !u.organizations.includes(organization));
  const said = say('{name} asks you to join. You can answer when you next log in.', { name: nameOf(organization) });
  notify(
    people.map(u => u._id),
    'Invitation to join',
    said,
  );
}

/** As a sign-in answers them, among the user's own businesses: who asks, and for what. */
export const viewInvitations = (here: Here, user: UserRow): UserOrganization[] =>
  invitationsTo(user).map(({ organization, by, isDirector }): UserOrganization => {
    const asks = users.get(by ?? organizations.need(organization).admin_id);
    return {
      organization_id: organizationFor(here, profileOf(organization)),
      invitation: { by: asks ? fullName(asks) : '', email: asks?.user_email.email ?? '', isDirector },
    };
  });

/** Lets the user into the business, or takes back what it has asked. */
export function answerInvitation(user: UserRow, organization: string, isAccepted: boolean): void {
  const invitation = invitationsTo(user).find(i => i.organization === organization);
  if (!invitation) {
    // The same answer came before, and its confirmation got lost.
    if (user.organizations.includes(organization) === isAccepted) return;
    return refuse(isAccepted ? 'This invitation is no longer open' : 'You have answered already');
  }
  const { email } = user.user_email;
  const isMeant = (row: { email: string; organization: string; toUser?: string }): boolean =>
    !row.toUser && row.organization === organization && row.email.toLowerCase() === email;
  for (const table of [directors, invitedUsers])
    for (const row of table.filter(isMeant))
      if (isAccepted) row.toUser = user._id;
      else table.remove(row._id);
  if (!isAccepted) {
    notify(organization, 'Invitation declined', say('{name} does not want to join your business.', { name: email }));
    return;
  }
  const { realm_identifier, organization_country } = organizations.need(organization);
  if (!user.organizations.length) user.default_realm_identifier = realm_identifier;
  user.organizations.push(organization);
  if (invitation.isDirector && organization_country !== INDIA) user.onfido_kyc_status ??= 'Pending';
}
